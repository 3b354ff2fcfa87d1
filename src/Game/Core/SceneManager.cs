namespace Game;

/// <summary>
/// What the running scene offers to all its screens: the way to other scenes, the click cover, the back key's stack and the parent of
/// popups. Each scene has its own.
/// </summary>
public sealed partial class SceneManager : Manager<SceneManager>
{
    public const string S_START_SCENE = "StartScene", S_MAIN_SCENE = "MainScene";

    sealed class Journey
    {
        public int Reason = 1;
        public string? Target;
        public Action? Arrived;
    }

    protected override bool Lasts => false;

    static Journey Way => Host.Service<Journey>();

    /// <summary>Why the game went back to the start scene: -1 another device logged in, 0 maintenance, 5 banned; else 1.</summary>
    public static int serviceState { get => Way.Reason; set => Way.Reason = value; }

    /// <summary>The main scene's interface; none in the start scene.</summary>
    public UIManager? uiManager { get; private set; }

    /// <summary>Parent of popups.</summary>
    public Node popup_top { get; private set; } = null!;

    /// <summary>Close actions of the open screens, the newest last. The back key runs that one with no node.</summary>
    public List<Action<Node?>> BackButtonList { get; } = [];

    protected override void OnCreated()
    {
        popup_top = Find("UI") ?? Node;
        uiManager = popup_top.TryGet<UIManager>();
        clickPreventionObj = Find("ClickPrevention");
        if (clickPreventionObj == null) return;
        clickPreventionObj.Pressed = (_, down) => touchedCover = down ? Host.Input.Position : touchedCover;
        clickPreventionObj.Clicked = TouchThrough;
    }

    /// <summary>Puts a screen's close action on top of the back key's stack. What opens under something else closes after it.</summary>
    public void PushBack(Action<Node?> close)
    {
        BackButtonList.Remove(close);
        BackButtonList.Insert(BackButtonList.FindLastIndex(open => Height(open) <= Height(close)) + 1, close);
    }

    // An answer that comes late, a gift or the end of a fight may open something under a popup.
    static int Height(Action<Node?> close) => close.Target switch
    {
        PopupManager or ToyStore or Interlude => int.MaxValue,
        Component screen => Panel.OrderOf(screen.Node),
        _ => 0,
    };

    /// <summary>What opens a screen later, unless the player has opened or closed something by then.</summary>
    public Action Later(Action open)
    {
        Action<Node?>[] before = [.. BackButtonList];
        return () =>
        {
            if (!IsDestroyed && BackButtonList.SequenceEqual(before) && !BattleSceneManager.Ins.InMode) open();
        };
    }

    /// <summary>A countdown's text: 08:05:00.</summary>
    public static string GetTimeString(double hour, int minute, int second) => $"{(int)hour:00}:{minute:00}:{second:00}";

    /// <summary>Goes to another scene at the next step. The last call of a step counts.</summary>
    /// <param name="arrived">Runs once, when the new scene is there.</param>
    public void LoadScene(string name, Action? arrived = null)
    {
        Journey way = Way;
        if (way.Target == null) Host.OnMainThread(Travel);
        way.Target = name;
        way.Arrived = arrived ?? way.Arrived;
    }

    static void Travel()
    {
        Journey way = Way;
        (string name, Action? arrived) = (way.Target!, way.Arrived);
        (way.Target, way.Arrived) = (null, null);
        Host.Service<Layouts>().ShowScene(name);
        arrived?.Invoke();
    }
}
