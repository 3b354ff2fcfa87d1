/*
 * Shows one companion in a popup that is driven by events. UNIT_POPUP_OPEN brings the companion;
 * the close button only posts UNIT_POPUP_CLOSE, and the node is hidden when that event arrives.
 * The other events refill the popup while it is shown. Fill hands the companion to all pages, the
 * hidden ones too, so a change of tab only switches which page is active.
 */
namespace Game;

/// <summary>One of the popup's pages.</summary>
interface IUnitPage
{
    /// <param name="p_unit">The player's one; none when he isn't owned.</param>
    void Init(r_unit r_unit, p_unit? p_unit);
}

/// <summary>A companion over the list, on three pages: enhance, exchange copies, see copies off. It keeps the page that was left.</summary>
public sealed class UnitPopupCtr : ScreenPopup
{
    static readonly TabLook TabLook = new(new(219, 56, 0), new(225, 224, 229), new(34, 40, 54));

    static readonly string[] Pages = ["Enhance", "Change", "GoodBye"];

    r_unit r_unit = null!;

    /// <summary>
    /// Called by UnitListCtr while it is created: the popup opens by an event, so it must be
    /// listening before its first opening.
    /// </summary>
    public void UISetting()
    {
        Events.AddListener(OnEvent, EVENT_TYPE.UNIT_POPUP_OPEN, EVENT_TYPE.UNIT_POPUP_CLOSE, EVENT_TYPE.UNIT_ENHANCE, EVENT_TYPE.UNIT_LINK,
            EVENT_TYPE.UNIT_CHANGE, EVENT_TYPE.UNIT_GOODBYE);
    }

    protected override void OnCreated()
    {
        foreach (string page in Pages) OnClick("Button/Button" + page, TabClick);
        OnClick("ButtonClose", Close);
        Show(Pages[0]);
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        if (type == EVENT_TYPE.UNIT_POPUP_OPEN) Open((r_unit)values[0]!);
        else if (type == EVENT_TYPE.UNIT_POPUP_CLOSE) Node.Active = false;
        else if (Node.IsShown) Fill();
    }

    void Open(r_unit unit)
    {
        r_unit = unit;
        Show();
        Fill();
    }

    void Fill()
    {
        Child<Label>("LabelName").Text = Message.GetMessage(r_unit.unit_name_tk);
        // Looked up at each fill, so a companion gained or changed since the last one is shown as
        // he is now.
        p_unit? p_unit = Data.p_unit_list.GetValueOrDefault(r_unit.unit_id);
        foreach (string page in Pages) Find<IUnitPage>(page)!.Init(r_unit, p_unit);
    }

    void TabClick(Node? button)
    {
        Sound.Click();
        // "ButtonChange" gives "Change". What is left must be one of Pages, or no page would be
        // active.
        Show(button!.Name["Button".Length..]);
    }

    void Show(string chosen)
    {
        foreach (string page in Pages)
        {
            TabLook.Show(Child("Button/Button" + page), page == chosen, "btn_division_on");
            Child(page).Active = page == chosen;
        }
    }

    protected override void Close(Node? clicked)
    {
        Sound.Click();
        Events.PostNotification(EVENT_TYPE.UNIT_POPUP_CLOSE, this);
    }
}
