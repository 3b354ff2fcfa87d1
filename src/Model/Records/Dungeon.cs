/*
 * Carries the fixed data of golem dungeons and expedition steps beside the player's own standing
 * in them. Each record fills its fields from one Row while it is constructed, and the properties
 * hand out the fields' current values. A player's best result is matched to its dungeon by
 * dungeon_id, and the step he may fight to its description by expedition_id. Apart from HasKills
 * nothing is worked out here: hit points and attack stay in the form the row gave, and whoever
 * reads them has to convert them.
 */
namespace Model;

/// <summary>A golem dungeon.</summary>
public sealed class r_dungeon(Row row)
{
    public int continent_id = row.Int(); // the map
    public int dungeon_id = row.Int();
    public int need_chapter_id = row.Int(); public int Need_Chapter_Id => need_chapter_id;
    public int battle_time = row.Int(); public int Battle_Time => battle_time; // seconds
    public int boss_appear_probability = row.Int(); public int Boss_Appear_Probability => boss_appear_probability; // percent
    public int background = row.Int();
    /// <summary>
    /// Means nothing without its mark: 2.5 with a foe_hp_mark of 2 stands for 2.5 * 1,000 * 1,000 =
    /// 2,500,000, and with a mark of 0 for just 2.5.
    /// </summary>
    public float foe_hp = row.Float(); public float Foe_Hp => foe_hp; // times 1,000 to the power of foe_hp_mark
    public int foe_hp_mark = row.Int(); public int Foe_Hp_Mark => foe_hp_mark;
    public float foeboss_hp = row.Float(); public float Foeboss_Hp => foeboss_hp; // likewise
    public int foeboss_hp_mark = row.Int(); public int Foeboss_Hp_Mark => foeboss_hp_mark;
    public int get_reward_1 = row.Int(); public int Get_Reward_1 => get_reward_1;
    public int get_reward_1_count = row.Int(); public int Get_Reward_1_Count => get_reward_1_count;
    public int get_reward_2 = row.Int(); public int Get_Reward_2 => get_reward_2;
    public int get_reward_2_count = row.Int(); public int Get_Reward_2_Count => get_reward_2_count;
    public int get_reward_3 = row.Int(); public int Get_Reward_3 => get_reward_3;
    public int get_reward_3_count = row.Int(); public int Get_Reward_3_Count => get_reward_3_count;
    public int foe1 = row.Int();
    public int foe2 = row.Int();
    public int foe3 = row.Int();
    public int foe4 = row.Int();
    public int foeboss1 = row.Int();
    public int foeboss2 = row.Int();
    public int sound_no = row.Int();
    public string dungeon_name_tk = row.Text();
}

/// <summary>The player's best result in a golem dungeon.</summary>
public sealed class p_dungeon(Row row)
{
    public int dungeon_id = row.Int();
    /// <summary>
    /// Either count alone is enough for HasKills: no monster and one boss give 0 + 1 &gt; 0, while
    /// 0 and 0 give false.
    /// </summary>
    public int max_monster_kill = row.Int(); public int Max_Monster_Kill => max_monster_kill;
    public int max_boss_kill = row.Int(); public int Max_Boss_Kill => max_boss_kill;

    /// <summary>Whether there is anything that could be repeated without fighting.</summary>
    public bool HasKills => max_monster_kill + max_boss_kill > 0;
}

/// <summary>A step of the expedition: three bosses, one after the other.</summary>
public sealed class r_expedition(Row row)
{
    public int continent_id = row.Int(); // the map
    public int expedition_id = row.Int(); public int Expedition_Id => expedition_id;
    public int battle_time = row.Int(); public int Battle_Time => battle_time; // seconds
    public int background = row.Int();
    /// <summary>
    /// Text can hold a number beyond the 2,147,483,647 at which an int ends. It has to be parsed
    /// before it is compared or reckoned with: as text, "9" sorts after "10".
    /// </summary>
    public string foe_atk = row.Text(); public string Foe_Atk => foe_atk; // decimal text
    public string foe_hp = row.Text(); public string Foe_Hp => foe_hp; // decimal text
    public int get_reward_1 = row.Int(); public int Get_Reward_1 => get_reward_1;
    public int get_reward_1_count = row.Int(); public int Get_Reward_1_Count => get_reward_1_count;
    public int get_reward_2 = row.Int(); public int Get_Reward_2 => get_reward_2;
    public int get_reward_2_count = row.Int(); public int Get_Reward_2_Count => get_reward_2_count;
    public int get_reward_3 = row.Int(); public int Get_Reward_3 => get_reward_3;
    public int get_reward_3_count = row.Int(); public int Get_Reward_3_Count => get_reward_3_count;
    public int foe1 = row.Int();
    public int foe2 = row.Int();
    public int foe3 = row.Int();
    public int sound_no = row.Int();
    public string expedition_name_tk = row.Text();
}

/// <summary>The step of the expedition that the player may fight now.</summary>
public sealed class p_expedition(Row row)
{
    /// <summary>
    /// Just the id is kept here; time, bosses and rewards stand in the r_expedition with the same
    /// id.
    /// </summary>
    public int expedition_id = row.Int(); public int Expedition_Id => expedition_id;
}
