/*
 * Turns the arena's events into what is seen over the fight. A join fills both fighters' cards and
 * hides the bottom bar, a win or loss opens the matching result, and the end brings the bar back.
 * Init has to run first, as it subscribes the handler.
 */
namespace Game;

/// <summary>Over an arena fight: the season and who fights. The panels with the result are its children.</summary>
public sealed class ArenaBattleInfoCtr : OtherFightCtr, IPanel
{
    public void Init() => Events.AddListener(OnEvent, EVENT_TYPE.ARENA_BATTLE_JOIN, EVENT_TYPE.ARENA_BATTLE_END, EVENT_TYPE.ARENA_BATTLE_WIN, EVENT_TYPE.ARENA_BATTLE_LOSE);

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.ARENA_BATTLE_JOIN:
                Begin();
                Scene.uiManager!.Child("BottomUI").Active = false;
                // The values come in fixed order: attacker's account and ranking, then the
                // defender's. A ranking may be null, an account may not.
                ArenaInfoUpdate("Attacker", (p_account_arena)values[0]!, (p_arena_ranking?)values[1]);
                ArenaInfoUpdate("Deffender", (p_account_arena)values[2]!, (p_arena_ranking?)values[3]);
                Child<Label>("Title").Text = Message.GetMessage("ARENA_SEASON_TITLE", [$"{Data.b_arena_season?.Season}"]);
                // Hides a result still open from an earlier fight.
                Child("Win").Active = Child("Lose").Active = false;
                break;
            case EVENT_TYPE.ARENA_BATTLE_WIN:
                Child<ArenaWinResultCtr>("Win").Open(values);
                break;
            case EVENT_TYPE.ARENA_BATTLE_LOSE:
                Child<ArenaLoseResultCtr>("Lose").Open(values);
                break;
            case EVENT_TYPE.ARENA_BATTLE_END:
                Scene.uiManager!.Child("BottomUI").Active = true;
                End();
                break;
        }
    }

    void ArenaInfoUpdate(string side, p_account_arena account, p_arena_ranking? place)
    {
        Node card = Child(side);
        card.ShowPlayer(account);
        card.Child<Label>("Guild").Text = account.guild_name;
        card.Child<Label>("Power").Text = ArenaPieces.Power(account.attack_power);
        // Without a ranking this gives an empty text, so no earlier fighter's rank stays on the
        // card.
        card.Child<Label>("Rank").Text = $"{place?.Ranking}";
    }
}
