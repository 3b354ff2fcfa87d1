/*
 * Lists the player's fights, each told from his side whether he attacked or defended. OnShown
 * fills the table, returns it to the top and sets up the onlooking figures; Fill alone renews the
 * rows and keeps the scroll position. The records and the opponents' accounts come from separate
 * lists in Data and are matched by player_uid.
 */
using System.Globalization;

namespace Game;

/// <summary>The arena's second page: the player's fights, also those that others began.</summary>
public sealed class ArenaRecordCtr : Component, IArenaPage
{
    protected override void OnShown()
    {
        Fill();
        Child<Scroll>("ScrollView").Reset();
        foreach (FigureView figure in Node.All<FigureView>()) ShowFriend(figure);
    }

    public void Fill()
    {
        List<p_arena_record> records = Data.p_arena_record_list;
        Child("Empty").Active = records.Count == 0;
        Child<Table>("ScrollView/Table").Fill(records, Show);
    }

    // Two of the companions look on. They are named by their ids.
    static void ShowFriend(FigureView figure)
    {
        // A figure that has its data keeps it, so showing the page again doesn't load it twice.
        if (figure.Data != null) return;
        figure.Show(LoadAssetBundle.GetSkeletonData("Unit", figure.Node.Name) ?? StandIn.New(), "Char_1", 1);
        figure.Play("Idle", loop: true);
    }

    static void Show(Node row, p_arena_record record)
    {
        // A battle_result of 1 is a win for the attacker, and the comparisons run from left to
        // right. Result 1 while defending gives true == false, a loss; another result while
        // defending gives false == false, a win.
        bool attacked = record.attacker_player_uid == Data.player_uid, won = record.battle_result == 1 == attacked;
        int other = attacked ? record.deffender_player_uid : record.attacker_player_uid;
        p_account_arena? opponent = Data.p_arenarecord_account_list.Find(p => p.player_uid == other);
        // Without the opponent's account there is nobody to draw, so the row is hidden.
        row.Active = opponent != null;
        if (opponent == null) return;
        row.ShowPlayer(opponent);
        row.Get<Sprite>().Image = won ? "arena_list3_title1" : "arena_list3_title2";
        row.Child<Sprite>("RankBG").Image = won ? "arena_rank_5" : "arena_rank_6";
        row.Child<Sprite>("RankBG/Type").Image = attacked ? "attack_icon" : "defense_icon";
        row.Child<Sprite>("Result").Image = won ? "win" : "lose";
        row.Child<Label>("RankBG/Rank").Text = $"{record.after_ranking}";
        row.Child<Label>("RankBG/RankChange").Text = record.after_ranking + Change(record.before_ranking - record.after_ranking);
        row.Child<Label>("Time").Text = record.battle_time.ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// A smaller rank is better, so the caller passes before minus after: from 12 to 9 is 3 and
    /// shows "+3", from 9 to 12 is -3 and shows "-3". No change adds nothing.
    /// </summary>
    static string Change(int risen) => risen > 0 ? $"([7fff29]+{risen})" : risen < 0 ? $"([e2282d]-{-risen})" : "";
}
