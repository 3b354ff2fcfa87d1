/*
 * Shows place, fields and hit points by listening to events. Init finds the nodes, registers
 * OnEvent and draws the first texts; from then on OnEvent passes each event to the method that
 * redraws its part, and those of dungeon, arena and expedition to OnOtherFight. NEXT_CONTINENT
 * only marks a new land; the next BOSS_KILL_CHANGE of a stage fight starts the curtain and uses
 * the mark up.
 */
using System.Numerics;

namespace Game;

/// <summary>
/// The panel over the fight: where the player is, the monster's hit points and the clocks of bosses, dungeon and expedition. Its curtain
/// hides every change of the land.
/// </summary>
public sealed partial class StageInfoCtr : Component, IPanel
{
    Label continent = null!, stage = null!, hp = null!;
    Sprite hpBar = null!;
    Node hpPanel = null!, bossTime = null!, continentLine = null!;
    /// <summary>
    /// The bar's Y at rest, read once in Init. ShowBoss aims from it, so repeated calls don't add
    /// up.
    /// </summary>
    float barPlace;
    Table fields = null!;
    /// <summary>
    /// The -1 matches no count, so the first ShowLanterns fills the table even for 0.
    /// </summary>
    int curFieldCount = 1, maxFieldCount = 10, lanterns = -1;

    /// <summary>What the monster has left.</summary>
    public int percentLeft { get; private set; }

    /// <summary>
    /// Needs Data.p_stage, from which the texts are drawn at the end. FindClocks looks inside
    /// bossTime, so that must be found before it.
    /// </summary>
    public void Init()
    {
        continentLine = Child("Continent");
        continent = Child<Label>("Continent/Label");
        stage = Child<Label>("StageLabel");
        fields = Child<Table>("Fields");
        hpPanel = Child("BossInfoCtr");
        hp = hpPanel.Child<Label>("BossHp/Label");
        hpBar = hpPanel.Child<Sprite>("BossHp/ForeSprite");
        bossTime = hpPanel.Child("BossTime");
        barPlace = hpBar.Node.Parent!.Y;
        bossTime.Active = false;
        FindClocks();
        EventRegister();
        ContinentInfoUpdate();
        StageInfoUpdate(curFieldCount, maxFieldCount);
    }

    void EventRegister() => Events.AddListener(OnEvent,
        EVENT_TYPE.UNIT_DEAD, EVENT_TYPE.UNIT_DEAD_EFFECT, EVENT_TYPE.MONSTER_APPEAR, EVENT_TYPE.BOSS_APPEAR, EVENT_TYPE.MONSTER_HP_UPDATE, EVENT_TYPE.BOSS_KILL_CHANGE,
        EVENT_TYPE.NEXT_CONTINENT, EVENT_TYPE.NEXT_FILED, EVENT_TYPE.GOLEMDUNGEON_JOIN, EVENT_TYPE.GOLEMDUNGEON_END, EVENT_TYPE.ARENA_BATTLE_JOIN,
        EVENT_TYPE.ARENA_BATTLE_END, EVENT_TYPE.EXPEDITION_JOIN, EVENT_TYPE.EXPEDITION_END, EVENT_TYPE.EXPEDITION_BATTLE_END, EVENT_TYPE.STAGE_REFRESH);

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.UNIT_DEAD_EFFECT:
                cBossTime?.Stop(); // his time can't run out while he falls
                break;
            case EVENT_TYPE.UNIT_DEAD:
                // Only now do name and clock go; UNIT_DEAD_EFFECT stopped the countdown but left
                // them in sight.
                StopBossTime();
                break;
            case EVENT_TYPE.MONSTER_APPEAR:
                StopBossTime();
                HpInfoUpdate((UnitCtr)values[0]!);
                break;
            case EVENT_TYPE.BOSS_APPEAR:
                StartBossTime((int)values[0]!);
                HpInfoUpdate((UnitCtr)values[1]!);
                Announce((UnitCtr)values[1]!);
                break;
            case EVENT_TYPE.MONSTER_HP_UPDATE:
                HpInfoUpdate((BigInteger)values[0]!, (BigInteger)values[1]!);
                break;
            // In another fight the guard lets it fall to OnOtherFight, which has no case for it:
            // neither curtain nor stage text changes.
            case EVENT_TYPE.BOSS_KILL_CHANGE when !IsOtherFight:
                StopBossTime();
                BossKillChangeEffect();
                StageInfoUpdate(curFieldCount, maxFieldCount);
                break;
            case EVENT_TYPE.NEXT_CONTINENT:
                ContinentInfoUpdate();
                isNewLand = true;
                CheckStory();
                break;
            case EVENT_TYPE.NEXT_FILED:
                StageInfoUpdate((int)values[0]!, (int)values[1]!);
                // Comes after StageInfoUpdate, so that the field passed on is the capped one.
                Scene.uiManager!.savingCtr?.SetField(curFieldCount, maxFieldCount);
                break;
            case EVENT_TYPE.STAGE_REFRESH:
                ContinentInfoUpdate();
                break;
            default:
                OnOtherFight(type, values);
                break;
        }
    }

    static bool IsOtherFight => BattleSceneManager.Ins is { isArena: true } or { isDungeon: true } or { isExpedition: true };

    void ContinentInfoUpdate()
    {
        p_stage place = Data.p_stage;
        continent.Text = $"{Message.GetMessage(Data.r_continent_list.Find(c => c.continent_id == place.Continent_Id)?.continent_name)}-{place.Chapter}";
    }

    void StageInfoUpdate(int field, int count)
    {
        // After another fight the count may have run past the last field.
        (curFieldCount, maxFieldCount) = (Math.Min(field, count), count);
        // With boss_kill at 1, field 3 of 10 reads 3/10 and gets ten signs; otherwise the place is
        // ∞ and the count of signs is 0.
        bool advances = Data.p_stage.boss_kill == 1;
        string place = advances ? $"{curFieldCount}/{maxFieldCount}" : "∞";
        stage.Text = $"{Data.p_stage.Cur_Stage}{Message.GetMessage("COMMON_STAGE")} {place}";
        ShowLanterns(advances ? maxFieldCount : 0);
    }

    // One lantern for each field, lit so far, and the boss at the end.
    void ShowLanterns(int count)
    {
        // The table is filled anew only when the count changes, the images are set each time. At
        // field 3 of 10, children 0 to 2 are lit, 3 to 8 are dark and 9 is the boss.
        if (lanterns != count) fields.Fill(Enumerable.Range(0, lanterns = count), (_, _) => { });
        for (int i = 0; i < count; i++)
            fields.Node.Children[i].Get<Sprite>().Image = i == count - 1 ? "ui_sign_boss" : i < curFieldCount ? "ui_lantern_on" : "ui_lantern_off";
    }

    // While the boss comes, his name, his sign, his strength and his time call the eye.
    void Announce(UnitCtr boss)
    {
        bossTime.Child<Label>("Name").Text = Message.GetMessage($"FOE_{boss.FigureId}");
        if (maxFieldCount > 0) fields.Node.Children[maxFieldCount - 1].Bounce(0.9f, 0.6);
        hpBar.Node.Parent!.Bounce(0.08f, 0.4);
        bossTime.Bounce(0.08f, 0.4);
    }

    // The bar makes room for the boss's name above it.
    void ShowBoss(bool shown)
    {
        const float down = 33;
        bossTime.Active = shown;
        Node bar = hpBar.Node.Parent!;
        // A move still under way would pull against the new one, as when StartBossTime hides and
        // shows in one go.
        Host.Tweens.Kill(bar);
        bar.MoveYTo(shown ? barPlace - down : barPlace, 0.15).RealTime();
    }

    void HpInfoUpdate(UnitCtr monster)
    {
        if (monster.GetBattleUnit() is { } unit) HpInfoUpdate(unit.Hp, unit.MaxHp);
    }

    void HpInfoUpdate(BigInteger now, BigInteger most)
    {
        hp.Text = $"{Num.MarkNum(now)}/{Num.MarkNum(most)}";
        // Whole percents drive the bar, 25 filling 0.25, and the card after a boss's time has run
        // out reads the same number.
        percentLeft = Hud.Percent(now, most);
        hpBar.FillSmoothly(percentLeft * 0.01f);
    }

    // The chapter just left may open a story.
    void CheckStory()
    {
        p_stage place = Data.p_stage;
        // The place is already the new one. Chapter 4 looks for chapter 3 of the same continent,
        // chapter 1 for the highest chapter of the continent before. Where no stage matches, the
        // result is null and no request is made.
        r_stage? left = place.Chapter > 1
            ? Data.r_stage_list.Find(s => s.continent_id == place.Continent_Id && s.chapter == place.Chapter - 1)
            : Data.r_stage_list.Where(s => s.continent_id == place.Continent_Id - 1).MaxBy(s => s.chapter);
        if (left != null) Requests.CheckStoryOpen(left.chapter_id);
    }
}
