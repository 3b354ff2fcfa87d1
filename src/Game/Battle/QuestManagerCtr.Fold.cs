using Engine;

namespace Game;

// The list can be raised over the fight. The rows' window and the chat button hold on to the panel's upper edge.
public sealed partial class QuestManagerCtr
{
    const float FoldedHeight = 1060, ChatAbove = 30, ChatBeside = 12;
    const double Folding = 0.2;
    const string Folded = "btn_scroll_up", Unfolded = "btn_scroll_down";

    Sprite fold = null!;
    Node backSprite = null!;

    /// <summary>It is on its way up or down.</summary>
    bool isSceneUpDown;

    void FindFold(Node panel)
    {
        backSprite = panel.Child("BackSprite");
        fold = panel.Child<Sprite>("SceneUpDown");
        fold.Node.Clicked = SceneUpDown;
    }

    void SceneUpDown(Node? clicked)
    {
        if (isSceneUpDown) return;
        isSceneUpDown = true;
        Sound.Click();
        bool rises = fold.Image == Folded;
        if (rises) Scene.PushBack(SceneDown);
        else Scene.BackButtonList.Remove(SceneDown);
        Scene.uiManager!.StandAbove(rises ? UIManager.RaisedTop : Screen.LeastHeight - FoldedHeight);
        backSprite.HeightTo(rises ? Host.Screen.Height - UIManager.RaisedTop : FoldedHeight, Folding).RealTime().OnDone(() =>
        {
            fold.Image = rises ? Unfolded : Folded;
            isSceneUpDown = false;
        });
    }

    /// <summary>Folds the list at once, also one that is on its way.</summary>
    void SceneDown(Node? clicked)
    {
        if (backSprite.Height > FoldedHeight) Scene.uiManager!.StandAbove(Screen.LeastHeight - FoldedHeight);
        Host.Tweens.Kill(backSprite);
        backSprite.Height = FoldedHeight;
        fold.Image = Folded;
        isSceneUpDown = false;
        Scene.BackButtonList.Remove(SceneDown);
    }

    public void SetChatBtnAnchorTarget(Sprite chatBtn)
    {
        UISetting();
        Anchors place = chatBtn.Node.Get<Anchors>();
        (place.Top, place.Bottom, place.Right) = (null, new Edge(fold.Node, Side.Bottom, ChatAbove), new Edge(fold.Node, Side.Left, -ChatBeside));
    }
}
