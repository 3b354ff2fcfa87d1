/*
 * Switches between the equipment and costume pages, which are looked up by name as ITab. The
 * public Open chooses a page only the first time; tab clicks go to the private Open, which
 * restyles both buttons, closes the other page and opens the chosen one.
 */
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>The equipment tab: equipment and costumes.</summary>
public sealed class TavinEquipCtr : Component, ITab
{
    static readonly SKColor COR_BUTTON_ON = new(255, 255, 255), COR_BUTTON_OFF = new(231, 232, 234);
    static readonly SKColor COR_BUTTON_LINE_ON = new(239, 66, 0), COR_BUTTON_LINE_OFF = new(40, 45, 51);

    static readonly (string Name, char Side)[] Tabs = [("Equip", 'L'), ("Costume", 'R')];

    bool wasOpen;

    public float Top => UIManager.RaisedTop;

    protected override void OnCreated()
    {
        foreach ((string name, _) in Tabs)
        {
            OnClick("Button/" + name, TabClick);
            // A tab whose page can't be found is locked.
            Child("Button/" + name).SetLocked(Find<ITab>(name) == null, beside: true);
        }
    }

    /// <summary>Opens at the page that was left, at first the first one that there is.</summary>
    public void Open()
    {
        // First throws if neither page exists. Later openings only show the node again, without
        // calling the page's own Open.
        if (!wasOpen) Open(Tabs.First(tab => Find<ITab>(tab.Name) != null).Name);
        wasOpen = true;
        Node.Active = true;
    }

    public void Close() => Node.Active = false;

    void TabClick(Node? button)
    {
        Sound.Click();
        Open(button!.Name);
    }

    void Open(string chosen)
    {
        foreach ((string name, char side) in Tabs)
        {
            bool on = name == chosen;
            Child<Sprite>("Button/" + name).Image = $"btn_head_{(on ? "on" : "off")}_{side}";
            Label label = Child<Label>($"Button/{name}/Label");
            (label.Colour, label.Outline) = on ? (COR_BUTTON_ON, COR_BUTTON_LINE_ON) : (COR_BUTTON_OFF, COR_BUTTON_LINE_OFF);
            if (!on) Find<ITab>(name)?.Close();
        }
        // Opened after the loop, when the other page has been closed, so the two never overlap.
        Find<ITab>(chosen)?.Open();
    }
}
