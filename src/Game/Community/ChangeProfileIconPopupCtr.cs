/*
 * Offers the costumes of the player's gender as profile faces, with the one in use shown above the
 * list. OpenPopup draws everything anew each time, and EQUIP_CHAR_ICON closes the popup again.
 */
namespace Game;

/// <summary>All faces that the player can have: those of the costumes for his hero.</summary>
public sealed class ChangeProfileIconPopupCtr : ScreenPopup
{
    protected override void OnCreated()
    {
        OnClick("Panel/BtnClose", Close);
        OnClick("BlackBG", Close);
        // The listener is added once, at creation, and also hears the event while the popup is
        // hidden, hence the check.
        Events.AddListener((_, _, _) => { if (Node.IsShown) Close(null); }, EVENT_TYPE.EQUIP_CHAR_ICON);
    }

    public void OpenPopup()
    {
        Sound.Click();
        Show();
        ProfileIcon.Show(Child<Sprite>("Panel/Icon/Sprite"), Child<Sprite>("Panel/Icon"));
        // Stays null when char_icon matches no costume of this gender.
        r_costume? worn = Costumes.FirstOrDefault(c => c.origin_id == Data.p_account.char_icon);
        Child<Label>("Panel/Name").Text = Message.GetMessage(worn?.costume_name_tk);
        Child<Label>("Panel/Info").Text = Message.GetMessage(worn?.frame_text_tk);
        RefreshCharIconList();
    }

    /// <summary>
    /// The filter runs anew at each use, so it follows the gender in p_account at that moment.
    /// </summary>
    static IEnumerable<r_costume> Costumes => Data.r_costume_list.Where(c => c.gender == Data.p_account.gender);

    void RefreshCharIconList()
    {
        Child<Table>("Panel/ScrollView/Grid").Fill(Costumes, (row, costume) => row.Get<ProfileIconListCtr>().SetData(costume));
        Child<Scroll>("Panel/ScrollView").Reset();
    }
}
