namespace Game;

/// <summary>The shop tab: four pages of offers, and what the player holds of what they cost. It can be raised over the fight.</summary>
public sealed class ShopCtr : Component, IRisingTab, IRenewed
{
    public enum BTNSTATE { DIA, ITEM, COIN, ELIXIR, NONE }

    static readonly TabLook TabLook = new(new(237, 77, 0), new(226, 227, 231), new(36, 40, 51));

    /// <summary>The pages: their buttons' names and places, the kind of their offers, and what these cost.</summary>
    static readonly (string Name, char Place, int SubCategory, int[] Paid)[] Pages =
    [
        ("Dia", 'L', 11, []), ("Item", 'C', 14, [Items.Dia, Items.MemoryStone]), ("Coin", 'C', 12, [Items.ArenaCoin, Items.HalfSilver]), ("Elixir", 'R', 13, [Items.Elixir]),
    ];

    BTNSTATE btn_state = BTNSTATE.NONE;

    Fold Fold => field ??= new(Child("ShopObjs"));

    protected override void OnCreated()
    {
        foreach (var page in Pages) OnClick("ShopObjs/Button/" + page.Name, TabClick);
        Events.AddListener((_, _, _) => { if (Node.IsShown) Refresh(); }, EVENT_TYPE.SHOP_BUY_END, EVENT_TYPE.LANGUAGE_CHANGE);
        // It comes in with every monster.
        Events.AddListener((_, _, _) => { if (Node.IsShown && btn_state == BTNSTATE.ELIXIR) Refresh(); }, EVENT_TYPE.GET_ELIXIR);
    }

    public void Renew() => Refresh();

    public void Open() => Open(0);

    /// <param name="page">0 for dia, else things.</param>
    public void Open(int page)
    {
        Node.Active = true;
        ShowList(page == 0 ? BTNSTATE.DIA : BTNSTATE.ITEM);
    }

    public void Close()
    {
        if (btn_state == BTNSTATE.NONE) return;
        Node.Active = false;
        Fold.Lower(null);
    }

    public void SetChatBtnAnchorTarget(Sprite chatBtn) => Fold.Hold(chatBtn);

    void TabClick(Node? button)
    {
        Sound.Click();
        var page = (BTNSTATE)Array.FindIndex(Pages, p => p.Name == button!.Name);
        if (page != btn_state) ShowList(page);
    }

    void ShowList(BTNSTATE state)
    {
        btn_state = state;
        foreach ((int i, var page) in Pages.Index())
        {
            bool on = i == (int)state;
            TabLook.Show(Child("ShopObjs/Button/" + page.Name), on, $"btn_head_on_{page.Place}");
            Child($"ShopObjs/{page.Name}ScrollView").Active = on;
        }
        Refresh();
        Child<Scroll>($"ShopObjs/{Pages[(int)state].Name}ScrollView").Reset();
    }

    /// <summary>Shows the page's offers as they stand now.</summary>
    public void Refresh()
    {
        if (btn_state == BTNSTATE.NONE) return;
        var page = Pages[(int)btn_state];
        PF_Shop_Item_List_Ctr.Show(Child<Table>($"ShopObjs/{page.Name}ScrollView/Grid"),
            btn_state == BTNSTATE.DIA ? PrefabManager.Ins.PF_Dia_Shop_Item : PrefabManager.Ins.PF_Shop_Item, page.SubCategory);
        SetHaveItems();
    }

    void SetHaveItems()
    {
        int[] paid = Pages[(int)btn_state].Paid;
        for (int i = 0; i < 2; i++)
            Child<Shop_Item_Ctr>($"ShopObjs/Head/HaveItem/Item{i + 1}").SetData(i < paid.Length ? Data.r_item_list.Find(item => item.item_id == paid[i]) : null);
    }
}
