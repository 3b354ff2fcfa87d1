/*
 * Writes one line of the stage ranking, from somebody's entry or from the player's own place. Both
 * Init methods share the helpers for place, player and stage. The own line takes name, level and
 * guild from Data.p_account, because p_stage_my_rank is read only for place and progress.
 */
namespace Game;

/// <summary>A line of the stage ranking: somebody's place, or the player's own.</summary>
public sealed class StageRankingItemCtr : Component
{
    const int Medals = 3;

    public void Init(p_stage_ranking entry)
    {
        ShowPlace(entry.rank);
        ShowPlayer(entry.nickname, entry.player_level, entry.guild_name);
        Child<Label>("Stage").Text = SetStageName(entry.continent_id, entry.chapter, entry.stage);
        ProfileIcon.Show(Child<Sprite>("Face/Sprite"), Child<Sprite>("Face"), entry.char_icon, entry.gender);
    }

    /// <summary>Shows the player's own place.</summary>
    public void Init(p_stage_my_rank own)
    {
        // With nobody ranked the place becomes 0, which ShowPlace prints as a dash.
        ShowPlace(own.Total_Ranking_Count == 0 ? 0 : own.My_Ranking_Count);
        ShowPlayer(Data.p_account.nickname, Data.p_account.Player_Level, Data.p_account.guild_name);
        Child<Label>("Stage").Text = SetStageName(own.My_Continent, own.My_Chapter, own.My_Stage);
        ProfileIcon.Show(Child<Sprite>("Face/Sprite"), Child<Sprite>("Face"));
    }

    void ShowPlace(int place)
    {
        // Place 2 shows Top with arena_rank_2 and rank2_icon, place 4 shows Standard with its
        // number. A higher Medals needs images named the same way.
        bool medal = place is >= 1 and <= Medals;
        (Child("Top").Active, Child("Standard").Active) = (medal, !medal);
        Child<Label>("Standard/Label").Text = place == 0 ? "-" : $"{place}";
        if (!medal) return;
        Child<Sprite>("Top").Image = $"arena_rank_{place}";
        Sprite icon = Child<Sprite>("Top/Icon");
        icon.Image = $"rank{place}_icon";
        icon.MakePixelPerfect();
    }

    void ShowPlayer(string name, int level, string guild)
    {
        Child<Label>("Name").Text = name;
        Child<Label>("Level").Text = Message.GetMessage("TREASURE_LEVEL", [$"{level}"]);
        Child<Label>("Guild").Text = Message.Guild(guild);
    }

    /// <param name="chapter">A chapter_id.</param>
    static string SetStageName(int continent, int chapter, int stage)
    {
        // Turns the chapter_id into the number shown to players. An unknown chapter gives 0 and so
        // a dash, as does stage 0; number 3 and stage 12 end in "3 - 12".
        int number = Data.r_stage_list.Find(r => r.continent_id == continent && r.chapter_id == chapter)?.chapter ?? 0;
        return number == 0 || stage == 0 ? "-" : $"{Message.GetMessage(Data.r_continent_list.Find(c => c.continent_id == continent)?.continent_name_tk)} {number} - {stage}";
    }
}
