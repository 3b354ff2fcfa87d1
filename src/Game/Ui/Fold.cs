namespace Game;

/// <summary>Raises a tab's panel over the fight, and lowers it again. What lies in the panel holds on to its upper edge, "BackSprite".</summary>
public sealed class Fold
{
    const float FoldedHeight = 1060, ChatAbove = 30, ChatBeside = 12;
    const double Folding = 0.2;
    const string Folded = "btn_scroll_up", Unfolded = "btn_scroll_down";

    readonly Sprite handle;
    readonly Node backSprite;

    /// <summary>It is on its way up or down.</summary>
    bool isMoving;

    /// <param name="panel">Holds "BackSprite" and the handle, "SceneUpDown".</param>
    public Fold(Node panel)
    {
        backSprite = panel.Child("BackSprite");
        handle = panel.Child<Sprite>("SceneUpDown");
        handle.Node.Clicked = SceneUpDown;
    }

    void SceneUpDown(Node? clicked)
    {
        if (isMoving) return;
        isMoving = true;
        Sound.Click();
        bool rises = handle.Image == Folded;
        if (rises) Scene.PushBack(Lower);
        else Scene.BackButtonList.Remove(Lower);
        Scene.uiManager!.StandAbove(rises ? UIManager.RaisedTop : Screen.LeastHeight - FoldedHeight);
        backSprite.HeightTo(rises ? Host.Current.Screen.Height - UIManager.RaisedTop : FoldedHeight, Folding).RealTime().OnDone(() =>
        {
            handle.Image = rises ? Unfolded : Folded;
            isMoving = false;
        });
    }

    /// <summary>Lowers the panel at once, also one that is on its way.</summary>
    public void Lower(Node? clicked)
    {
        if (backSprite.Height > FoldedHeight) Scene.uiManager!.StandAbove(Screen.LeastHeight - FoldedHeight);
        Host.Current.Tweens.Kill(backSprite);
        backSprite.Height = FoldedHeight;
        handle.Image = Folded;
        isMoving = false;
        Scene.BackButtonList.Remove(Lower);
    }

    /// <summary>Lets the chat button stand on the handle.</summary>
    public void Hold(Sprite chatBtn)
    {
        Anchors place = chatBtn.Node.Get<Anchors>();
        (place.Top, place.Bottom, place.Right) = (null, new Edge(handle.Node, Side.Bottom, ChatAbove), new Edge(handle.Node, Side.Left, -ChatBeside));
    }
}
