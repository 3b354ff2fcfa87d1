namespace Game;

/// <summary>
/// Everything that can be asked of the server. Each feature adds its actions as a part of this class in its own folder
/// (<c>Hero/CostumeRequests.cs</c>). Requests go on when the scene changes.
/// </summary>
public sealed partial class DataUpdateManager : Manager<DataUpdateManager>
{
    int covers;
    bool isAway;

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

    /// <summary>Covers the scene while any request wants it covered.</summary>
    internal void Cover(bool on)
    {
        covers += on ? 1 : -1;
        Cover();
    }

    // While the server is away, all that needs no answer goes on. Somebody may only be slow, though, and about to answer.
    void Cover() => Scene.SetClickPrevention(covers > 0 && (!isAway || Awaited.Exists(request => request.Travels)));

    /// <summary>Whether the server answers. When it is back, nothing is asked any more for a player who has gone elsewhere.</summary>
    void Reached(bool answers)
    {
        if (answers && !isAway) return;
        isAway = !answers;
        if (answers) foreach (ServerRequest request in Awaited.Where(request => request is { IsAsked: false, IsOutOfSight: true })) request.Leave();
        Cover();
    }

    /// <summary>Those for which the player waits.</summary>
    List<ServerRequest> Awaited => UnderWay.FindAll(request => request.Covers);

    /// <summary>The player wants to leave what he has tapped. False when the server has been asked already: then its answer is waited for.</summary>
    internal bool Leave()
    {
        List<ServerRequest> awaited = Awaited;
        if (awaited.Exists(request => request.IsAsked)) return false;
        awaited.ForEach(request => request.Leave());
        return true;
    }

    /// <summary>Back to the first scene.</summary>
    public void MoveStart() => Scene.LoadScene(SceneManager.S_START_SCENE);

    public void GameQuit() => Host.Quit();
}
