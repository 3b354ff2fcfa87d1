/*
 * Runs one fighter of an arena fight, from his looks and values to his answers to events. SetUnit
 * prepares him afresh for each fight, and the first Attack comes from outside. After that the
 * fighters drive each other by events: a strike of one damages the other, and the end of either's
 * swing makes both strike again. A death is turned into ARENA_BATTLE_RESULT, which sets battleEnd,
 * and from then on OnEvent ignores everything until the next SetUnit.
 */
using System.Numerics;

namespace Game;

/// <summary>One side of an arena fight: a recorded player's hero with his companions. Both strike on their own until one falls.</summary>
public sealed partial class ArenaUnitCtr : UnitCtr
{
    const int BehindAll = -71;

    /// <summary>How far behind the hero his companions stand, and how much higher.</summary>
    static readonly Vector2[] Behind = [new(165, 0), new(290, 26)];

    /// <summary>
    /// Set by SetUnit before anything reads it, as is p_tavin.
    /// </summary>
    p_account_arena p_account = null!;

    /// <summary>The fight is over: nothing that still happens counts.</summary>
    bool battleEnd;

    /// <summary>
    /// Held so that the next SetUnit can stop a rise that the last fight left running.
    /// </summary>
    Tween? rising;

    /// <summary>The player whom this fighter fights for.</summary>
    public p_tavin p_tavin { get; private set; } = null!;

    protected override void OnCreated() => FindParts();

    // The group is hidden until the first fight: then this happens when the fighter is set up.
    void FindParts()
    {
        // Both OnCreated and SetUnit come here, in whichever order; only the first call finds the
        // parts and registers for events, so no event is heard twice.
        if (skelAni != null) return;
        UISetting();
        (friendAnimation1, friendAnimation2) = (Child<FigureView>("Unit1"), Child<FigureView>("Unit2"));
        foreach (FigureView friend in (ReadOnlySpan<FigureView>)[friendAnimation2, friendAnimation1]) friend.Node.Add<Panel>().SortingOrder = BehindAll;
        EventRegister();
    }

    /// <summary>Makes the fighter ready for a new fight.</summary>
    public void SetUnit(PlAYER_TYPE _playerType, p_account_arena _p_account, p_account_arena _opponentAccount)
    {
        p_account = _p_account;
        int uid = _p_account.player_uid;
        FindParts();
        battleEnd = false;
        if (animariseEffect != null) animariseEffect.Node.Active = false;
        // A rise left from the last fight would otherwise end in the middle of this one, and its
        // end heals the fighter.
        rising?.Kill();
        battle_unit = new battle_unit(_playerType);
        Node.Active = true;

        bool mirrored = _playerType == PlAYER_TYPE.DEFFENDER;
        Show(skelAni, Costume(_p_account), "default", 0.53f, mirrored);
        AddSkeletonEvent();
        // Companions, options and skills of both players lie in common lists, so each is picked
        // out by the player's uid.
        p_unit_list = Data.p_arena_unit_list.FindAll(u => u.player_uid == uid);
        ShowFriend(friendAnimation1!, 0, mirrored);
        ShowFriend(friendAnimation2!, 1, mirrored);

        // The attacker's hero is the player's own present record, the defender's the one loaded
        // for the arena; the options below come from the arena's list for both.
        p_tavin = _playerType == PlAYER_TYPE.ATTACKER ? Data.p_tavin : Data.p_arena_tavin!;
        p_option_list = Data.p_arena_option_list.FindAll(o => o.player_uid == uid);
        opponent_option_list = Data.p_arena_option_list.FindAll(o => o.player_uid == _opponentAccount.player_uid);
        (isAnimaRise, isAnimaRiseReady) = (false, Data.p_arena_tavin_skill_list.Exists(s => s.player_uid == uid));
        AttackEffectSet();
        // Comes last, since it reads the unit, the hero and both option lists set above.
        BasicStatCal();
    }

    /// <summary>The player's hero in what he wears.</summary>
    public static SkeletonData Costume(p_account_arena player) =>
        CostumeLook.Of(player.gender, Data.p_arena_costume_list.Find(c => c.player_uid == player.player_uid));

    void ShowFriend(FigureView figure, int number, bool mirrored)
    {
        // A player may have fewer than two companions; the figure left over is hidden and loads
        // nothing.
        figure.Node.Active = number < p_unit_list.Count;
        // Behind depends on where the fighter looks: the first companion stands at x = -165, or at
        // 165 when mirrored.
        figure.Node.Position = Behind[number] * new Vector2(mirrored ? 1 : -1, 1);
        if (figure.Node.Active) Show(figure, Load("Unit", p_unit_list[number].Unit_Id), p_unit_list[number].Link == 1 ? "Char_2" : "Char_1", 0.4f, mirrored);
    }

    static SkeletonData? Load(string bundle, int id) => LoadAssetBundle.GetSkeletonData(bundle, $"{id}");

    static void Show(FigureView figure, SkeletonData? data, string skin, float scale, bool mirrored)
    {
        figure.Show(data ?? StandIn.New(), skin, scale);
        (figure.Mirrored, figure.TimeScale) = (mirrored, 1);
        figure.Enabled = true;
        figure.Play("Idle", loop: true);
    }

    protected override void EventRegister() => Events.AddListener(OnEvent, EVENT_TYPE.UNIT_ATTACK, EVENT_TYPE.UNIT_ATTACK_END, EVENT_TYPE.ANIMARISE_USE,
        EVENT_TYPE.UNIT_DEAD, EVENT_TYPE.ARENA_BATTLE_RESULT, EVENT_TYPE.ARENA_BATTLE_JOIN);

    protected override void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        if (battle_unit == null || battleEnd) return;
        switch (type)
        {
            // Both fighters hear every strike; a fighter's own is left out, so that it hurts only
            // the opponent.
            case EVENT_TYPE.UNIT_ATTACK when sender is ArenaUnitCtr other && other != this:
                Damage(other, false);
                break;
            // The faster one sets the pace of both.
            case EVENT_TYPE.UNIT_ATTACK_END when sender is ArenaUnitCtr && battle_unit.Hp > 0:
                Attack();
                break;
            case EVENT_TYPE.ANIMARISE_USE when sender == this:
                AnimaRiseOptionCal();
                // The tween changes nothing and serves as a clock: when its time has passed,
                // EndAnimaRise takes the bonus back.
                rising = Host.Tweens.Run(this, AnimaRiseSeconds(), static _ => { }).OnDone(EndAnimaRise);
                break;
            // Only the death of an arena fighter decides the fight; units of other kinds die under
            // the same event.
            case EVENT_TYPE.UNIT_DEAD when values[0] is battle_unit { playerType: PlAYER_TYPE.ATTACKER or PlAYER_TYPE.DEFFENDER }:
                Events.PostNotification(EVENT_TYPE.ARENA_BATTLE_RESULT, this);
                break;
            case EVENT_TYPE.ARENA_BATTLE_RESULT:
                battleEnd = true;
                break;
            // SetUnit must have run before this arrives. Otherwise the check at the top drops the
            // event, as there is no battle_unit yet or battleEnd still stands from the last fight.
            case EVENT_TYPE.ARENA_BATTLE_JOIN:
                p_arenaBuff = battle_unit.playerType == PlAYER_TYPE.ATTACKER ? Data.p_buff : (p_buff?)values[4];
                break;
        }
    }

    /// <summary>
    /// Working the values out anew from the record removes what AnimaRiseOptionCal added. The
    /// effect goes out in any case, also when the fighter is dead or the fight is over.
    /// </summary>
    void EndAnimaRise()
    {
        isAnimaRise = false;
        if (battle_unit!.Hp > 0 && !battleEnd) // who is falling stays dead
        {
            BasicStatCal(); // which heals him
            TellHitPoints();
        }
        AnimaRiseEffect(false);
    }
}
