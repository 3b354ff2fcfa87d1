using System.Collections;

namespace Game;

/// <summary>
/// Everything that can be asked of the server. Each feature adds its actions as a part of this class in its own folder
/// (<c>Hero/CostumeRequests.cs</c>). Requests go on when the scene changes.
/// </summary>
public sealed partial class DataUpdateManager : Manager<DataUpdateManager>
{
    /// <summary>Seconds after which the player sees again where he is, however long the answer takes.</summary>
    const double LongestStay = 3;

    int animations;

    /// <summary>Keeps profile, chat report, coupon, account and chapter actions single.</summary>
    public BusyFlag is_commu { get; } = new(atOnce: true);

    public BusyFlag isGacha { get; } = new(atOnce: true);
    public BusyFlag isQuestLevelupWeb { get; } = new();
    public BusyFlag isUnitWeb { get; } = new();
    public BusyFlag isTreasureLevelupWeb { get; } = new();
    public BusyFlag isSkillLevelupWeb { get; } = new();
    public BusyFlag isCostumeEnhanceWeb { get; } = new();
    public BusyFlag isEquipLevelupWeb { get; } = new();

    /// <summary>All that is asked at present.</summary>
    internal List<ServerRequest> UnderWay { get; } = [];

    /// <summary>The first key of nearly every request.</summary>
    static int player_uid => Data.player_uid;

    /// <summary>Asks the server.</summary>
    /// <param name="path">Such as "api/Costume/CostumeWearEX".</param>
    /// <param name="failed">What <paramref name="done"/> gets when no reply comes, or when <paramref name="busy"/> is set already; none doesn't call it.</param>
    /// <param name="done">Gets the result code: 1 is success.</param>
    /// <param name="keys">What is asked, each value under its own name: <c>new() { player_uid, costume_id }</c>.</param>
    /// <param name="accepted">Applies the reply's tables when the result is success.</param>
    /// <param name="replied">Applies the reply's tables whatever the result is.</param>
    /// <param name="busy">Keeps requests of this kind single.</param>
    /// <param name="covers">The player can't tap anything meanwhile.</param>
    ServerRequest Request(string path, int? failed, Action<int>? done, Fields keys, Action<Row>? accepted = null,
        Action<Row>? replied = null, BusyFlag? busy = null, bool covers = false) => Ask(new(path)
    {
        Failed = failed,
        Done = done,
        Keys = () => keys,
        Purse = new(),
        Accepted = accepted,
        Replied = replied,
        Busy = busy,
        Covers = covers,
    });

    /// <summary>Asks with all that a request can be told.</summary>
    internal ServerRequest Ask(ServerRequest request) => request.Start(this);

    /// <summary>The server didn't answer when it was last looked for.</summary>
    internal bool IsAway { get; private set; }

    /// <summary>Those for which the player waits.</summary>
    List<ServerRequest> Awaited => UnderWay.FindAll(request => request.Covers);

    /// <summary>An animation takes hold of the cover, or lets it go.</summary>
    internal void Cover(bool on)
    {
        animations += on ? 1 : -1;
        UpdateCover();
    }

    /// <summary>
    /// Closes what has made the player wait, as soon as he has his answer; at once when he doesn't wait. The screen below it would flash up before the
    /// popup with the result.
    /// </summary>
    internal void AfterWaiting(Action close)
    {
        Run(Wait());

        IEnumerator Wait()
        {
            for (double end = Host.Clock.Real + LongestStay; Awaited.Count > 0 && Host.Clock.Real < end;) yield return null;
            close();
        }
    }

    internal void UpdateCover() => Scene.SetClickPrevention(Awaited.Count > 0 || animations > 0, waits: Awaited.Count > 0);

    /// <summary>Ends all that the player waits for, unless the server may have heard of it or an animation holds the cover.</summary>
    internal void GiveUp()
    {
        if (animations == 0 && !Awaited.Exists(request => request.IsAsked)) Awaited.ForEach(request => request.GiveUp());
    }

    /// <summary>Back to the first scene.</summary>
    public void MoveStart() => Scene.LoadScene(SceneManager.S_START_SCENE);

    public void GameQuit() => Host.Quit();
}
