/*
 * Drives the panel above an arena fight purely from events. ARENA_BATTLE_JOIN shows it with full
 * bars, ARENA_BATTLE_START begins the countdown, hit point updates redraw one side, and
 * ARENA_BATTLE_END hides it. The clock calls itself once a second; at zero it posts
 * ARENA_BATTLE_RESULT, which this panel also hears and which sets isArenaEnd.
 */
using System.Globalization;
using System.Numerics;

namespace Game;

/// <summary>The top of an arena fight: the seconds left, and both sides' hit points. When the time is over, so is the fight.</summary>
public sealed class ArenaBattleTopInfoCtr : Component, IPanel
{
    const int Longest = 30, LastSeconds = 5;

    /// <summary>
    /// Set by ARENA_BATTLE_RESULT, whoever posts it, and cleared only by the next start. A tick
    /// still waiting then returns without planning another.
    /// </summary>
    bool isArenaEnd;
    Tween? tweener;

    public void Init() => Events.AddListener(OnEvent, EVENT_TYPE.ARENA_BATTLE_JOIN, EVENT_TYPE.ARENA_BATTLE_HP_INFO_UPDATE, EVENT_TYPE.ARENA_BATTLE_END,
        EVENT_TYPE.ARENA_BATTLE_RESULT, EVENT_TYPE.ARENA_BATTLE_START);

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.ARENA_BATTLE_JOIN:
                Node.Active = true;
                Child<Label>("Time/Label").Text = $"{Longest}";
                Reset("Attacker", (p_account_arena)values[0]!);
                Reset("Deffender", (p_account_arena)values[2]!);
                break;
            case EVENT_TYPE.ARENA_BATTLE_START:
                isArenaEnd = false;
                TimerUpdate(Longest);
                break;
            case EVENT_TYPE.ARENA_BATTLE_HP_INFO_UPDATE:
                // The sender must be a UnitCtr that has a battle unit. A playerType other than
                // ATTACKER is drawn on the Deffender side.
                bool attacker = ((UnitCtr)sender!).GetBattleUnit()!.playerType == PlAYER_TYPE.ATTACKER;
                HpInfoUpdate(attacker ? "Attacker" : "Deffender", (BigInteger)values[0]!, (BigInteger)values[1]!);
                break;
            case EVENT_TYPE.ARENA_BATTLE_RESULT:
                isArenaEnd = true;
                break;
            case EVENT_TYPE.ARENA_BATTLE_END:
                Node.Active = false;
                break;
        }
    }

    void Reset(string side, p_account_arena account)
    {
        Node.ShowFace(side, account);
        // 1 of 1 gives a full bar with "100%", and no bounce because the part isn't below 1.
        HpInfoUpdate(side, 1, 1);
    }

    /// <summary>
    /// Works in whole numbers until the quotient is small enough for decimal: 1234 of 5000 gives
    /// 12340000 / 5000 = 2468, so "24.68%", while the bar gets 24 * 0.01 = 0.24. The two outer
    /// cases come first, so a maxHp of 0 never reaches the division.
    /// </summary>
    void HpInfoUpdate(string side, BigInteger hp, BigInteger maxHp)
    {
        (string text, float part) = hp.Sign <= 0 ? ("0%", 0) : hp >= maxHp ? ("100%", 1)
            : ($"{(((decimal)(hp * 10000 / maxHp)) * 0.01m).ToString("0.00", CultureInfo.InvariantCulture)}%", (int)(hp * 100 / maxHp) * 0.01f);
        Child<Label>(side + "Hp/Label").Text = text;
        Child<Sprite>(side + "Hp/Fore").FillSmoothly(part);
        if (part < 1) Child(side).Bounce(0.1f);
    }

    // The clock runs with the game's time, as the fight does.
    void TimerUpdate(int time)
    {
        if (isArenaEnd) return;
        Node clock = Child("Time");
        clock.Child<Label>("Label").Text = $"{time}";
        if (time <= LastSeconds) clock.Bounce(0.2f, 0.3);
        if (time <= 0)
        {
            Events.PostNotification(EVENT_TYPE.ARENA_BATTLE_RESULT, this);
            return;
        }
        // Drops a tick that is still waiting, so a new start leaves only one clock running.
        tweener?.Kill();
        tweener = Moves.After(this, 1, () => TimerUpdate(time - 1));
    }
}
