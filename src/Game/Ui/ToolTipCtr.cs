using System.Numerics;

namespace Game;

/// <summary>The box that explains an item beside its icon. There is one for all icons.</summary>
public sealed class ToolTipCtr : Component
{
    const float FromIcon = 10, TitleAndEdges = 86, High = 0.2f;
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

        int order = 0;
        for (Node? at = pos; at != null && order == 0; at = at.Parent) order = at.TryGet<Panel>()?.SortingOrder ?? 0;
        Node.Get<Panel>().SortingOrder = order + AbovePanel;
        box.Alpha = 0;
        box.FadeTo(1, 0.1).RealTime();
    }

    // Above the icon, or below one that stands high; always within the screen.
    static void Place(Node box, Vector2 icon, float half)
    {
        box.WorldPosition = icon;
        float side = (Screen.Width - box.Width) / 2;
        bool isTop = icon.Y > High * Host.Screen.Height;
        box.Position = new(Math.Clamp(box.X, -side, side), box.Y + (isTop ? -half - FromIcon : half + box.Height + FromIcon));
    }

    public void CloseToolTip() => Node.Active = false;
}

/// <summary>Makes an icon explain itself while it is held. The icon's picture is named by its item.</summary>
public sealed class ToolTipItem : Component
{
    const float Patience = 0.5f;

    /// <summary>The icon; none is the first child's first child, else the first child, else the node itself, whichever is a picture.</summary>
    public Sprite? itemImg;

    float pressCount;
    bool currentPress;

    protected override void OnCreated()
    {
        Node? child = Node.Children.FirstOrDefault();
        itemImg ??= child?.Children.FirstOrDefault()?.TryGet<Sprite>() ?? child?.TryGet<Sprite>() ?? Node.Get<Sprite>();
        Node.Pressed = (_, down) => Press(down);
    }

    void Press(bool down)
    {
        (currentPress, pressCount) = (down, 0);
        if (!down) Scene.uiManager?.toolTipCtr?.CloseToolTip();
    }

    protected override void OnStep()
    {
        if (!currentPress || (pressCount += Host.Clock.RealDelta) < Patience) return;
        currentPress = false;
        if (!int.TryParse(itemImg!.Image, out int id)) return;
        Scene.uiManager?.toolTipCtr?.OnToolTip(Data.r_item_list.Find(r => r.item_id == id), itemImg.Node, itemImg.Node.Height * itemImg.Node.Scale.Y);
    }

    protected override void OnHidden()
    {
        if (pressCount > 0) Press(false);
    }
}
