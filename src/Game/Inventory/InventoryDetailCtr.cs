/*
 * Shows one item of the bag and, when it is usable, a panel to choose how many to use. Init takes
 * the item, wires the buttons, picks the starting number and fills the popup through Renew before
 * showing it. Renew runs again when gold or elixir arrives while the popup is shown. Closing it
 * posts INVENTORY_OPEN_REFRESH, at which the cells of the bag rewrite their counts.
 */
using System.Numerics;

namespace Game;

/// <summary>What an item of the bag is. Tickets summon and boxes open here, several at once.</summary>
public sealed partial class InventoryDetailCtr : ScreenPopup, IRenewed
{
    const int min = 1, max = 100, MostBoxes = 1_000_000;

    r_item r_item = null!;

    /// <summary>How many are used.</summary>
    int num = 1;

    /// <summary>A ticket pays summons of its own; everything else that can be used is a box.</summary>
    r_gacha? Call => Data.r_gacha_list.Find(g => g.gacha_origin_id == r_item.box_reward_id);

    BigInteger Held => Data.GetMarkItemAmount(r_item.item_id);

    /// <summary>
    /// The event can come before the first Init, when r_item is still null. The check on IsShown
    /// keeps Renew from running then.
    /// </summary>
    protected override void OnCreated() => Events.AddListener((_, _, _) => { if (Node.IsShown) Renew(); }, EVENT_TYPE.GET_GOLD, EVENT_TYPE.GET_ELIXIR);

    public void Init(r_item item)
    {
        r_item = item;
        foreach (string step in (ReadOnlySpan<string>)["MinBG", "MinusBG", "PlusBG", "MaxBG"]) OnClick("UsePanel/Count/" + step, ClickButton);
        OnClick("UsePanel/Use", Use);
        OnClick("CloseButton", Close);
        // Starts with as many as may go at once: of 250 tickets 100, of 250 boxes all 250. The
        // cast to int throws above int.MaxValue, hence the check before it.
        if (Held <= int.MaxValue) num = Call != null ? Math.Min((int)Held, max) : Math.Min((int)Held, MostBoxes);
        Renew();
        Show();
    }

    public void Renew()
    {
        Child<Label>("Title/Label").Text = Message.GetMessage(r_item.item_name_tk);
        Child<Label>("Info/Count").Text = Message.GetMessage("COMMON_COUNT", [Num.MarkNum(Held)]);
        Child<Label>("Info/Explanation").Text = Message.GetMessage(r_item.item_explaination_tk);
        InventoryItemCtr.ShowItem(Child("Info/Item"), r_item);

        // Without something to use the paper is lower.
        bool isUsable = r_item.IsUsable;
        // Half of the 190 by which the backdrop shrinks, from 770 to 580. Title and close button
        // come down by it and the line goes up: 359 becomes 264, and -120 becomes -25.
        float shift = isUsable ? 0 : 95;
        Child("UsePanel").Active = isUsable;
        Child("Info").Y = isUsable ? 0 : -120;
        Child("Title").Y = 359 - shift;
        Child("Line").Y = -120 + shift;
        Child("CloseButton").Y = 348 - shift;
        Child("Backdrop").Height = isUsable ? 770 : 580;
        Child("Decoration").Height = isUsable ? 674 : 488;
        ShowNum();
    }

    void ShowNum() => Child<Label>("UsePanel/Count/Amount/Label").Text = Held <= int.MaxValue ? $"{num}" : Num.MarkNum(Held);

    void ClickButton(Node? button)
    {
        Sound.Click();
        // Plus stops at what is held, and for tickets at max as well; minus stops at min. The last
        // case is MaxBG, where the smaller number is taken before the cast, so that a huge amount
        // can't overflow it.
        num = button!.Name switch
        {
            "PlusBG" when Call != null && num >= max => max,
            "PlusBG" => Held > num ? num + 1 : num,
            "MinusBG" => Math.Max(num - 1, min),
            "MinBG" => min,
            _ => (int)BigInteger.Min(Held, max),
        };
        Child<Label>("UsePanel/Count/Amount/Label").Text = $"{num}";
    }

    protected override void Close(Node? clicked)
    {
        // A use ends here too, through Close(null), and so the bag shows what is left.
        Events.PostNotification(EVENT_TYPE.INVENTORY_OPEN_REFRESH, this);
        base.Close(clicked);
    }
}
