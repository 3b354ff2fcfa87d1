/*
 * Makes one card for each companion when the tab is created, and afterwards only hides, refreshes
 * and reorders those cards. The two buttons flip one flag, and ShowClass shows the cards whose
 * class fits it. Open goes through Renew, which updates the cards before Arrange sorts them by
 * their Place. The card list keeps the order of the companions' table, while the order on screen
 * is that of the table node's children.
 */
namespace Game;

/// <summary>The companions' tab: everyone there is, attackers and defenders apart.</summary>
public sealed partial class UnitListCtr : Component, IPanel, ITab, IRenewed
{
    const int Attacker = 1;

    static readonly TabLook TabLook = new(new(239, 77, 13), new(222, 222, 222), new(33, 37, 46)) { On = new(254, 255, 248) };

    /// <summary>In the order of the table of companions.</summary>
    readonly List<UnitInfoCtr> unitCtrList = [];

    bool isAttack = true;

    Table Table => Child<Table>("ScrollView/Table");

    protected override void OnCreated()
    {
        OnClick("Button/ButtonAttack", TabClick);
        OnClick("Button/ButtonDeffence", TabClick);
        Child<UnitPopupCtr>("UnitPopup").UISetting();
        foreach ((int i, r_unit unit) in Data.r_unit_list.Index())
        {
            unitCtrList.Add(Table.Row(i).Get<UnitInfoCtr>());
            unitCtrList[i].Init(unit);
        }
        ShowClass();
    }

    public void Open()
    {
        Node.Active = true;
        Renew();
        DecodeAhead();
    }

    public void Close() => Node.Active = false;

    /// <summary>Those at the hero's side come first, then the others who are here, the best before; those who are awaited close the list.</summary>
    void Arrange()
    {
        // The sort is stable, so cards of equal Place keep the order of the companions' table.
        List<Node> order = [.. unitCtrList.OrderByDescending(card => card.Place).Select(card => card.Node)];
        if (order.SequenceEqual(Table.Node.Children)) return;
        foreach (Node card in order) Table.Node.Add(card);
        Table.LayOut();
    }

    void TabClick(Node? button)
    {
        Sound.Click();
        // True when the pressed tab is the one already shown: nothing but the click is heard then.
        if (isAttack == (button!.Name == "ButtonAttack")) return;
        isAttack = !isAttack;
        ShowClass();
        Child<Scroll>("ScrollView").Reset();
        DecodeAhead();
    }

    void DecodeAhead() => Sprite.DecodeAhead(Table.Node.Children.Where(card => card.Active).SelectMany(card => card.All<Sprite>()));

    void ShowClass()
    {
        TabLook.Show(Child("Button/ButtonAttack"), isAttack, "btn_head_on_L");
        TabLook.Show(Child("Button/ButtonDeffence"), !isAttack, "btn_head_on_R");
        // Compares twice: with isAttack false, a card of class 1 gives true == false and is
        // hidden, while one of another class is shown.
        foreach (UnitInfoCtr card in unitCtrList) card.Node.Active = card.Unit.unit_class == Attacker == isAttack;
        Table.LayOut();
    }

    public void Renew()
    {
        foreach (UnitInfoCtr card in unitCtrList) card.InfoUpdate();
        Arrange();
    }
}
