/*
 * Spends arena and expedition tickets, one fight or sweep for each turn of a loop, once the
 * account's level is high enough. Each turn opens the contents page anew and at its end compares
 * the tickets with the count from its start; if none was spent, the loop stops instead of trying
 * the same thing forever. End waits for a result and goes back to the fight, for MeetGolems as
 * well.
 */
namespace Tests;

// The fights that tickets open, once a visit. Golems are met whenever there are tickets.
public sealed partial class SimplePlayer
{
    const int ArenaLevel = 100, ExpeditionLevel = 150, LongestFight = 240;

    /// <summary>Challenges whoever stands just above him.</summary>
    void FightInArena()
    {
        while (Data.p_account.Player_Level >= ArenaLevel && Data.GetMarkItemAmount(Items.ArenaTicket) is var tickets && tickets > 0)
        {
            Ui.ContentsOpen();
            Press(Ui.Child("Contents/List/Arena"), 0.5);
            List<Node> rows = [.. Ui.Child("Arena/Battle/ScrollView/Table").Children.Where(row => row.Active)];
            // Without a place of his own he counts as last, so everybody in the list is better.
            int own = Data.p_arena_ranking_list.Find(place => place.player_uid == Data.player_uid)?.Ranking ?? int.MaxValue;
            int better = Data.p_arena_ranking_list.Count(place => place.Ranking < own);
            // With rankings 3, 5 and 8 and his own 8, two are better and row 1 is taken, the one
            // ranked 5. The clamp gives row 0 to whoever leads. This needs rows sorted from the
            // best down, and at least one of them.
            Press(rows[Math.Clamp(better - 1, 0, rows.Count - 1)].Child("BattleButton"));
            Press(Ui.Child("Arena/BattlePopup/Popup/BattleButton"), 0.5);
            End(Ui.Child("ArenaBattle/Win"), Ui.Child("ArenaBattle/Lose"), "Result/OkButton");
            if (Data.GetMarkItemAmount(Items.ArenaTicket) == tickets) break;
        }
    }

    /// <summary>Climbs while he can, and repeats the last step for the other tickets.</summary>
    void Climb()
    {
        bool wins = true;
        while (Data.p_account.Player_Level >= ExpeditionLevel && Data.GetMarkItemAmount(Items.ExpeditionTicket) is var tickets && tickets > 0)
        {
            Ui.ContentsOpen();
            Press(Ui.Child("Contents/List/Expedition"), 0.5);
            int step = Data.p_expedition.Expedition_Id;
            // After a lost fight wins stays false, so the remaining tickets go into sweeps of the
            // step before. Where there is no such step he tries the current one again.
            if (Ui.Child("Expedition/CurExpedition").IsShown && (wins || !Ui.Child("Expedition/BeforeExpedition").IsShown))
            {
                Press(Ui.Child("Expedition/CurExpedition/ButtonJoin"));
                Press(Ui.Child("Expedition/Popup/ExpeditionJoin/ButtonJoin"), 0.5);
                Node result = Ui.Child("ExpeditionBattle/Popup/ExpeditionResult");
                End(result, result, "ButtonConfirm");
                wins = Data.p_expedition.Expedition_Id != step;
            }
            else
            {
                Press(Ui.Child("Expedition/BeforeExpedition/ButtonSweep"));
                Press(Ui.Child("Expedition/Popup/ExpeditionSweep/ButtonSweep"), 0.5);
                Close();
            }
            if (Data.GetMarkItemAmount(Items.ExpeditionTicket) == tickets) break;
        }
    }

    void End(Node one, Node other, string button)
    {
        // Looks once a second, at most 240 times. If neither result has come by then, Press
        // ignores the hidden button and Close still leaves the page. Fights with a single result
        // page pass it twice.
        for (int seconds = 0; !one.IsShown && !other.IsShown && seconds < LongestFight; seconds++) fight.Rest(1);
        Press((one.IsShown ? one : other).Child(button), 5);
        Close();
    }
}
