using System.Numerics;

namespace Game;

/// <summary>The box that explains an item beside its icon. There is one for all icons.</summary>
public sealed class ToolTipCtr : Component
{
    const float FromIcon = 10, FromEdge = 8, TitleAndEdges = 86, High = 0.2f;
    const int AbovePanel = 5;

    /// <summary>Shows the box for an item; none shows nothing.</summary>
    /// <param name="pos">The icon.</param>
    /// <param name="height">How high the icon is in its parent.</param>
    public void OnToolTip(r_item? item, Node pos, float height)
    {
        if (item != null) OnToolTip(Message.GetMessage(item.item_name_tk), Message.GetMessage(item.item_explaination_tk), pos, height);
    }

    public void OnToolTip(string title, string txt, Node pos, float height)
    {
        Node.Active = true;
        var explanation = Child<Label>("ToolTip/Label");
        (Child<Label>("ToolTip/Title_Label").Text, explanation.Text) = (title, txt);
        Node box = Child("ToolTip");
        box.Height = explanation.PrintedSize.Y + TitleAndEdges;
        Place(box, pos.WorldPosition, height / 2);

        Node.Get<Panel>().SortingOrder = Panel.OrderOf(pos) + AbovePanel;
        box.Alpha = 0;
        box.FadeTo(1, 0.1).RealTime();
    }

    // Above the icon, or below one that stands high; always within the screen.
    static void Place(Node box, Vector2 icon, float half)
    {
        box.WorldPosition = icon;
        float side = (Screen.Width - box.Width) / 2 - FromEdge;
        bool isTop = icon.Y > High * Host.Screen.Height;
        box.Position = new(Math.Clamp(box.X, -side, side), box.Y + (isTop ? -half - FromIcon : half + box.Height + FromIcon));
    }

    public void CloseToolTip() => Node.Active = false;
}

/// <summary>Makes an icon explain itself while it is held. The icon's picture is named by its item. Taps go to what it lies on.</summary>
public sealed class ToolTipItem : Component
{
    const float Patience = 0.5f;

    /// <summary>The icon; none is the first child's first child, else the first child, else the node itself, whichever is a picture.</summary>
    public Sprite? itemImg;

    float pressCount;
    bool currentPress, isExplained;
    Button? button;

    protected override void OnCreated()
    {
        Node? child = Node.Children.FirstOrDefault();
        itemImg ??= child?.Children.FirstOrDefault()?.TryGet<Sprite>() ?? child?.TryGet<Sprite>() ?? Node.Get<Sprite>();
        Node.Pressed = (_, down) => Press(down);
    }

    protected override void OnFirstStep()
    {
        Node? under = Node.Parent;
        while (under is { Clicked: null, Blocks: false } && under.TryGet<Button>() == null) under = under.Parent;
        button = under?.TryGet<Button>();
        if (button != null || under?.Clicked != null) Node.Clicked = _ => Tap(under!);
    }

    void Tap(Node under)
    {
        if (!isExplained && under.Touchable) under.Clicked?.Invoke(under);
    }

    void Press(bool down)
    {
        (currentPress, pressCount) = (down, 0);
        if (!down || button is { Node.Touchable: true }) button?.Give(down);
        if (down) isExplained = false;
        else Scene.uiManager?.toolTipCtr?.CloseToolTip();
    }

    protected override void OnStep()
    {
        if (!currentPress || (pressCount += Host.Clock.RealDelta) < Patience) return;
        currentPress = false;
        Explain();
    }

    // What looks for the item takes memory from its first line on, and a step must take none.
    void Explain()
    {
        if (!int.TryParse(itemImg!.Image, out int id) || Data.r_item_list.Find(r => r.item_id == id) is not { } item) return;
        isExplained = true;
        Scene.uiManager?.toolTipCtr?.OnToolTip(item, itemImg.Node, itemImg.Node.Height * itemImg.Node.Scale.Y);
    }

    protected override void OnHidden()
    {
        if (pressCount > 0) Press(false);
    }
}
