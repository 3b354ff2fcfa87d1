namespace Model;

/// <summary>An entry of the story.</summary>
public sealed class r_story(Row row)
{
    public int story_id = row.Int(); public int Story_Id => story_id;
    public int story_type = row.Int(); // 1 main, 2 side
    public int story_order = row.Int();
    public int reward_id = row.Int(); public int Reward_Id => reward_id;
    public int reward_count = row.Int(); public int Reward_Count => reward_count;
    public int need_stage_id = row.Int(); // a chapter_id, or 0
    public string story_name_tk = row.Text();
}

/// <summary>The player's state of a story entry.</summary>
public sealed class p_story(Row row)
{
    /// <summary>How far a story is: when it has opened, its reward waits.</summary>
    public const int Closed = 0, Open = 1, Taken = 2;

    public int story_id = row.Int(); public int Story_Id => story_id;
    public int reward_type = row.Int(); public int Reward_Type => reward_type; // Closed, Open or Taken
    public void SetReward_Type(int value) => reward_type = value;
}
