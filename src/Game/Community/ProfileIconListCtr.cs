/*
 * Shows one costume in the icon list and lets the player take its face. SetData must come before a
 * click, since the request reads the costume stored there. On success the row only posts
 * EQUIP_CHAR_ICON, and listeners such as ProfileCtr redraw themselves.
 */
using SkiaSharp;

namespace Game;

/// <summary>A costume whose face the player can show to others.</summary>
public sealed class ProfileIconListCtr : Component
{
    static readonly SKColor Now = new(255, 114, 0), Able = new(93, 43, 1), Lacking = new(91, 109, 198);

    r_costume costumeData = null!;

    protected override void OnCreated() => OnClick("Button", ClickEquipBtn);

    public void SetData(r_costume costume)
    {
        costumeData = costume;
        ProfileIcon.Show(Child<Sprite>("Portrait/Sprite"), Child<Sprite>("Portrait"), costume.origin_id, costume.gender);
        Child<Label>("Name").Text = Message.GetMessage(costume.costume_name_tk);
        // A costume whose Frame_effect matches no option gets an empty second line.
        string gain = Data.r_option_list.Find(o => o.option_id == costume.Frame_effect) is { } option ? Message.GetOptionMsg(option, costume.Frame_effect_value) : "";
        Child<Label>("Info").Text = $"{Message.GetMessage(costume.frame_text_tk)}\n{gain}";
        SetBtnState();
    }

    void SetBtnState()
    {
        // Ownership goes by costume_id, the worn face by origin_id. A face counts as worn only if
        // this costume is owned too.
        bool owned = Data.p_costume_list.ContainsKey(costumeData.costume_id), now = owned && Data.p_account.char_icon == costumeData.origin_id;
        Node button = Child("Button");
        // Only an owned face that isn't worn yet can be pressed.
        button.Touchable = button.Get<Sprite>().Enabled = owned && !now;
        Label label = button.Child<Label>("Label");
        (label.Text, label.Colour) = now ? (Message.GetMessage("장착중"), Now) : owned ? (Message.GetMessage("장착"), Able) : (Message.GetMessage("미보유"), Lacking);
    }

    void ClickEquipBtn(Node? button) => Requests.EquipCharIcon(costumeData.origin_id, code =>
    {
        if (code == 1) Events.PostNotification(EVENT_TYPE.EQUIP_CHAR_ICON, this);
    }).Frees(button!);
}
