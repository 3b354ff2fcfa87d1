using Engine;
using SkiaSharp;

namespace Game;

/// <summary>The pages of a tab: children of its panel, each opened by the button of its name. One is open, and stays so while the tab is closed.</summary>
sealed class Pages
{
    static readonly SKColor On = new(255, 255, 255), Off = new(231, 232, 234), LineOn = new(239, 66, 0), LineOff = new(40, 45, 51);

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
            panel.Child<Sprite>("Button/" + name).Image = $"btn_head_{(on ? "on" : "off")}_{(i == 0 ? 'L' : 'R')}";
            Label label = panel.Child<Label>($"Button/{name}/Label");
            (label.Colour, label.Outline) = on ? (On, LineOn) : (Off, LineOff);
            if (!on) Page(name).Close();
        }
        Page(chosen).Open();
    }
}
