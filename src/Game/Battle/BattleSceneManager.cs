using System.Collections;

namespace Game;

/// <summary>
/// The fight that never ends. The hero walks from field to field and strikes one monster after the other; the last one of a stage is its
/// boss. Every step is an event of the scene's bus, and the next step follows from it.
/// </summary>
public sealed partial class BattleSceneManager : Manager<BattleSceneManager>
{
    /// <summary>Before the reward for the time away is offered, and while it pours into the counters.</summary>
    static readonly Wait BeforeOffer = Wait.Seconds(0.5), Pouring = Wait.Seconds(4);

    /// <summary>Seconds without a touch after which a question disturbs nobody.</summary>
    const double Watching = 30;

    protected override bool Lasts => false;

    protected override void OnCreated() => VoiceRegister();

    /// <summary>Which fight runs instead of the stage's.</summary>
    public bool isArena, isDungeon, isExpedition;

    /// <summary>A companion speaks, and which one.</summary>
    public bool isSpeaking;
    public int speaker;

    /// <summary>The chapter that is fought in. The player's place may be further already.</summary>
    r_stage r_stage = null!;

    UnitCtr unitCtr_Monster = null!;
    Node goUnit = null!, goArenaUnit = null!;

    public bool InMode => isArena || isDungeon || isExpedition;

    /// <summary>The hero isn't back from another kind of fight.</summary>
    public bool IsElsewhere => InMode || isOver;

    protected override void OnFirstStep()
    {
        if (Find("Unit") != null) Run(Begin()); // else the scene has no fighters
    }

    IEnumerator Begin()
    {
        goUnit = Child("Unit");
        goArenaUnit = Child("ArenaUnit");
        unitCtr_Monster = Child<UnitCtr>("Unit/Monster");
        FindGift();
        FitScreen();
        if (Data.r_stage_list.Find(IsHere) is not { } here)
        {
            Host.Log.Error($"no stage {Data.p_stage.continent_id}-{Data.p_stage.chapter}: there is no fight");
            yield break;
        }
        r_stage = here;
        Events.PostNotification(EVENT_TYPE.MAP_CHANGE, this, here.continent_id);
        EventRegister();

        // A new player names himself first; then the companions must know what they are worth.
        if (IsNameless())
        {
            AdsManager.Ins.EndLoadingEffect();
            Scene.uiManager?.changeCharNickCtr?.CharPopUpSetting(first: true);
        }
        while (IsNameless()) yield return null;
        SetFollowers();

        AdsManager.Ins.EndLoadingEffect();
        Data.p_account.NextExpSettingAddTreasure(Data.r_account_level_list, Data.p_guild_treasure_list);
        DressPlayer();
        unitCtr_Player.SetUnit();
        unitCtr_Player.VectorInit();
        Scene.uiManager?.GameStart();
        MakeCoins();
        FieldCountSetting();
        curfieldCount = 0;
        StartFields(0.5);

        yield return BeforeOffer;
        if (Data.offline_time > SceneManager.LongAway)
        {
            Scene.uiManager?.OpenOfflinePopup();
            while (Scene.BackButtonList.Count > 0) yield return null;
            yield return Pouring;
        }
        if (!Data.IsReviewDue) yield break;
        yield return OnlyWatched();
        Data.OfferReview();
    }

    /// <summary>Ends when the player has done nothing but look at the fight for a while, and no boss stands there.</summary>
    IEnumerator OnlyWatched()
    {
        for (double since = Host.Clock.Now; Host.Clock.Now - since < Watching;)
        {
            yield return null;
            if (Host.Input.IsDown || Scene.BackButtonList.Count > 0 || InMode || !Host.IsSeen) since = Host.Clock.Now;
        }
        while (unitCtr_Monster.GetBattleUnit() is { playerType: PlAYER_TYPE.BOSS, Hp.Sign: > 0 }) yield return null;
    }

    static bool IsHere(r_stage row) => row.continent_id == Data.p_stage.Continent_Id && row.chapter == Data.p_stage.Chapter;

    /// <summary>A new player who hasn't named himself yet.</summary>
    internal static bool IsNameless() => Data.p_account.nickname == Data.p_account.player_id;
}
