namespace Game;

/// <summary>The pages of a tab: children of its panel, each opened by the button of its name. One is open, and stays so while the tab is closed.</summary>
sealed class Pages
{
    public static readonly TabLook Look = new(new(239, 66, 0), new(231, 232, 234), new(40, 45, 51));

    readonly Node panel;
    readonly string[] names;

    /// <summary>Opens the first page.</summary>
    public Pages(Node panel, params string[] names)
    {
        (this.panel, this.names) = (panel, names);
        foreach (string name in names) panel.Child("Button/" + name).Clicked = Click;
        Open(names[0]);
    }

    ITab Page(string name) => panel.Find<ITab>(name)!;

    void Click(Node? button)
    {
        Sound.Click();
        Open(button!.Name);
    }

    string open = "";

    /// <summary>Shows the open page as it is now.</summary>
    public void Refresh() => Page(open).Open();

    void Open(string chosen)
    {
        open = chosen;
        foreach ((int i, string name) in names.Index())
        {
            bool on = name == chosen;
            Look.Show(panel.Child("Button/" + name), on, i == 0 ? "btn_head_on_L" : "btn_head_on_R");
            if (!on) Page(name).Close();
        }
        Page(chosen).Open();
    }
}
