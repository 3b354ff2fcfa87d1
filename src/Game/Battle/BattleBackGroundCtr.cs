namespace Game;

/// <summary>The land in which is fought. It passes by while the hero walks, and changes behind the curtain.</summary>
public sealed class BattleBackGroundCtr : Component
{
    /// <summary>What the ground passes with every field, and after how many units the whole land looks the same again.</summary>
    const float Field = 1024, Round = 100 * Scenery.Width;
    SceneryView[] land = [];
    Node goBackGround1 = null!, goBackGround2 = null!;
    Node? goBgEffect;
    Tween? tweenerMove;
    float moveSpeed, walked;

    /// <summary>Name of the picture that is shown: a land's id, or "arena".</summary>
    public string Picture { get; private set; } = "";

    /// <summary>Damage numbers lie in it: they stay where the hit was while the land passes by.</summary>
    public Node damagePanel { get; private set; } = null!;

    protected override void OnCreated()
    {
        land = [.. Node.All<SceneryView>()];
        goBackGround1 = Child("BackGound1");
        goBackGround2 = Child("BackGound2");
        damagePanel = Child("DamagePanel");
        Events.AddListener(OnEvent,
            EVENT_TYPE.BOSS_KILL_CHANGE, EVENT_TYPE.NEXT_CONTINENT, EVENT_TYPE.NEXT_STAGE, EVENT_TYPE.MAP_CHANGE, EVENT_TYPE.STAGE_REFRESH,
            EVENT_TYPE.GOLEMDUNGEON_JOIN, EVENT_TYPE.GOLEMDUNGEON_BATTLE_END, EVENT_TYPE.ARENA_BATTLE_JOIN, EVENT_TYPE.EXPEDITION_JOIN,
            EVENT_TYPE.GOLEMDUNGEON_MAP_CHANGE, EVENT_TYPE.GOLEMDUNGEON_END_MAP_CHANGE, EVENT_TYPE.ARENA_BATTLE_MAP_CHANGE,
            EVENT_TYPE.ARENA_BATTLE_END_MAP_CHANGE, EVENT_TYPE.EXPEDITION_MAP_CHANGE, EVENT_TYPE.EXPEDITION_END_MAP_CHANGE);
    }

    /// <summary>What is shown now.</summary>
    public Scenery? Land => land[0].Land;

    /// <summary>The ground, which coins travel with.</summary>
    public Node GetBgTrn() => goBackGround2;

    /// <summary>Lets a field pass by in so many seconds.</summary>
    public void MapMove(float seconds)
    {
        MapMoveStop();
        moveSpeed = seconds;
        float from = walked >= Round ? walked - Round : walked;
        tweenerMove = Host.Tweens.Run(this, seconds, part => Walk(from + Field * part)).Eased(Ease.Linear);
    }

    /// <summary>The land stands still where it is.</summary>
    public void MapMoveStop() => tweenerMove?.Kill();

    void Walk(float to)
    {
        walked = to;
        goBackGround2.X = -to;
        foreach (SceneryView view in land) view.Walked = to;
    }

    /// <summary>Shows another land and plays its music. Nothing changes while the screen saves power.</summary>
    /// <param name="picture">What is shown in place of the land of that id.</param>
    public void MapChange(int map, string? picture = null)
    {
        if (Scene.uiManager?.savingCtr is { isSavingOn: true }) return;
        int music = map < Ids.FirstQuarry ? Data.r_stage_list.First(s => s.continent_id == map).sound_no
            : map == Ids.ExpeditionLand ? Data.r_expedition_list[0].sound_no
            : Data.r_dungeon_list[0].sound_no;
        Sound.PlayBGM(music == 0 ? SoundManager.BGM_STATE.BGM_921002 : (SoundManager.BGM_STATE)music);

        picture ??= $"{map}";
        if (picture == Picture) return;
        Picture = picture;
        Scenery? before = Land, scenery = Load(picture) ?? Load(Ids.FirstLand);
        foreach (SceneryView view in land) view.Land = scenery;
        before?.Release();
        goBgEffect?.Destroy();
        goBgEffect = PrefabManager.Ins.LoadBgEffect(picture, goBackGround1);
    }

    /// <summary>A land by its id; none when there is no such picture.</summary>
    public static Scenery? Load(int map) => Load($"{map}");

    static Scenery? Load(string picture) => Scenery.Load(LoadAssetBundle.Ins.GetAssetBundle("BattleBackground"), picture);

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.NEXT_CONTINENT or EVENT_TYPE.NEXT_STAGE:
                MapMove(moveSpeed);
                break;
            case EVENT_TYPE.STAGE_REFRESH when BattleSceneManager.Ins.IsElsewhere:
                break; // the way back leads there
            case EVENT_TYPE.STAGE_REFRESH:
                MapChange((int)values[0]!);
                MapMove(moveSpeed);
                Host.Service<Bundles>().ReleaseUnused();
                break;
            case EVENT_TYPE.BOSS_KILL_CHANGE or EVENT_TYPE.GOLEMDUNGEON_JOIN or EVENT_TYPE.GOLEMDUNGEON_BATTLE_END
                or EVENT_TYPE.ARENA_BATTLE_JOIN or EVENT_TYPE.EXPEDITION_JOIN:
                MapMoveStop();
                break;
            default:
                MapMoveStop();
                if (type == EVENT_TYPE.ARENA_BATTLE_MAP_CHANGE) Walk(0); // its sun stands between the two
                MapChange((int)values[0]!, type == EVENT_TYPE.ARENA_BATTLE_MAP_CHANGE ? "arena" : null);
                Host.Service<Bundles>().ReleaseUnused();
                break;
        }
    }
}
