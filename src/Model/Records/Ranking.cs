namespace Model;

/// <summary>A place of the stage ranking.</summary>
public sealed class p_stage_ranking(Row row)
{
    public int rank = row.Int();
    public string nickname = row.Text();
    public int player_level = row.Int();
    public int char_icon = row.Int();
    public int gender = row.Int();
    public string guild_name = row.Text();
    public int continent_id = row.Int();
    public int chapter = row.Int(); // a chapter_id
    public int stage = row.Int();
}

/// <summary>The player's own place in the stage ranking; 0 is none.</summary>
public sealed class p_stage_my_rank(Row row)
{
    public int my_ranking_count = row.Int(); public int My_Ranking_Count => my_ranking_count;
    public int total_ranking_count = row.Int(); public int Total_Ranking_Count => total_ranking_count;
    public int my_continent = row.Int(); public int My_Continent => my_continent;
    public int my_chapter = row.Int(); public int My_Chapter => my_chapter; // a chapter_id
    public int my_stage = row.Int(); public int My_Stage => my_stage;
}
