namespace Game;

/// <summary>Shows the terms of service or the privacy policy.</summary>
public sealed class PF_Long_Text_PopupCtr : ScreenPopup
{
    // Set by the layout.
    public Label titleTxt = null!, labelTxt_Term = null!, labelTxt_Privacy = null!;
    public Scroll scrollView = null!;

    protected override void OnCreated()
    {
        OnClick("BG/CloseBtn", Close);
        labelTxt_Term.Text = PackagedPage.Read("terms").Text;
        labelTxt_Privacy.Text = PackagedPage.Read("privacy").Text;
    }

    public void OpenPopup(TERM_STATE _state)
    {
        bool terms = _state == TERM_STATE.TERM;
        titleTxt.Text = Message.GetMessage(terms ? "SUPPORT_TERMS" : "SUPPORT_PRIVACY");
        labelTxt_Term.Node.Active = terms;
        labelTxt_Privacy.Node.Active = !terms;
        Show();
        scrollView.Content.Get<Table>().LayOut();
        scrollView.Reset();
    }

    /// <summary>Puts the page above the popup that opens it.</summary>
    public void SetDepth(int depth, int sortingOrder)
    {
        Node.Depth = depth;
        Node.Get<Panel>().SortingOrder = sortingOrder;
    }
}
