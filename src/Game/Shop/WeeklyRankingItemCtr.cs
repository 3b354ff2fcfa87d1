/*
 * Fills one row of the ranking list, either from another player's entry or from the player's own
 * standing joined with the account in Data. Both Init overloads go through ShowPlace, which
 * chooses between medal and number, and ShowPlayer, which fills in name, level, guild and
 * portrait. Only the player's own row writes a percentile, and there a place of 0 turns place,
 * count and percentile into dashes.
 */
using System.Globalization;

namespace Game;

/// <summary>A line of the frog's weekly ranking: somebody's place, or the player's own.</summary>
public sealed class WeeklyRankingItemCtr : Component
{
    public void Init(p_account_frogshop player)
    {
        ShowPlace(player.rank);
        ShowPlayer(player.nickname, player.player_level, player.guild_name, player.char_icon, player.gender);
        Child<Label>("Count").Text = Num.MarkNum(player.current_count);
    }

    /// <summary>Shows the player's own place.</summary>
    public void Init(p_mission_my_rank own)
    {
        p_account me = Data.p_account;
        int place = own.My_Ranking_Count, total = own.Total_Ranking_Count;
        ShowPlace(place);
        ShowPlayer(me.nickname, me.Player_Level, me.guild_name, me.char_icon, me.gender);
        Child<Label>("Count").Text = place == 0 ? "-" : Num.MarkNum(own.My_Mission_Count);
        // G7 keeps at most seven significant digits, and the invariant culture a decimal point on
        // every device.
        string percent = place == 0 ? "-" : p_mission_my_rank.Percent(place, total).ToString("G7", CultureInfo.InvariantCulture);
        Child<Label>("Percent").Text = Message.GetMessage("FROGSHOP_PERCENTILE", [percent]);
    }

    void ShowPlace(int place)
    {
        bool medal = place is >= 1 and <= r_frog_shop_rank.LastMedal;
        (Child("Medal").Active, Child("Number").Active) = (medal, !medal);
        // Place 2 gives arena_rank_2; 0 and places after LastMedal share the one picture numbered
        // LastMedal + 1.
        Child<Sprite>("RankBG").Image = $"arena_rank_{(medal ? place : r_frog_shop_rank.LastMedal + 1)}";
        Child<Label>("Number/Label").Text = place <= 0 ? "-" : $"{place}";
        if (!medal) return;
        Sprite icon = Child<Sprite>("Medal/Icon");
        icon.Image = $"rank{place}_icon";
        icon.MakePixelPerfect();
    }

    void ShowPlayer(string name, int level, string guild, int char_icon, int gender)
    {
        Child<Label>("Name").Text = name;
        Child<Label>("Level").Text = Message.GetMessage("TREASURE_LEVEL", [$"{level}"]);
        Child<Label>("Guild").Text = Message.Guild(guild);
        ProfileIcon.Show(Child<Sprite>("Portrait/Sprite"), Child<Sprite>("Portrait"), char_icon, gender);
    }
}
