using System.Numerics;

namespace Model;

/// <summary>A chapter of a continent: its stages, monsters and what they pay.</summary>
public sealed class r_stage(Row row)
{
    public int continent_id = row.Int();
    public int chapter = row.Int();
    public int chapter_id = row.Int(); // rises over all continents
    public int stage = row.Int(); // how many there are
    public int field = row.Int(); // monsters before the boss
    public int foe_hp = row.Int(); public int Foe_Hp => foe_hp;
    public float hoe_hpup = row.Float(); public float Hoe_Hpup => hoe_hpup;
    public int foeboss_hp = row.Int(); public int Foeboss_Hp => foeboss_hp;
    public int hp_mark = row.Int();
    public int boss_time = row.Int(); public int Boss_Time => boss_time; // seconds
    public int get_soulstone = row.Int(); public int Get_Soulstone => get_soulstone; // elixir of a kill in the first stage
    public int get_gold = row.Int(); public int Get_Gold => get_gold;
    public int get_account_exp = row.Int(); public int Get_Account_Exp => get_account_exp;
    public int[] foe = row.Ints(10, "foe#");
    public int[] foeboss = row.Ints(3, "foeboss#");
    public int sound_no = row.Int();
}

/// <summary>A continent.</summary>
public sealed class r_continent(Row row)
{
    public string continent_name = row.Text();
    public int continent_id = row.Int();
    public string continent_name_tk = row.Text();
}

/// <summary>How strong the monsters of the player's stage are, which the server works out.</summary>
public sealed class r_stage_hp(Row row)
{
    public BigInteger hp = row.Big(); public BigInteger Hp => hp;
}

/// <summary>Where the player fights.</summary>
public sealed class p_stage(Row row) : IWritten
{
    public int continent_id = row.Int(row.Either("continent_id", "Continent_Id")); public int Continent_Id => continent_id;
    public void SetContinent_Id(int value) => continent_id = value;
    public int chapter = row.Int(row.Either("chapter", "Chapter")); public int Chapter => chapter;
    public void SetChapter(int value) => chapter = value;
    public int cur_stage = row.Int(row.Either("cur_stage", "Cur_Stage")); public int Cur_Stage => cur_stage;
    public void SetCur_Stage(int value) => cur_stage = value;
    public int boss_kill = row.Int(); // 1: stages end with their boss; 0: the stage goes on for ever
    public int player_uid; // set on the copy that the device keeps

    public Fields Written => new() { Continent_Id, Chapter, Cur_Stage, boss_kill, player_uid };
}

/// <summary>Whether the player has taken the reward of a chapter.</summary>
public sealed class p_stage_reward(Row row)
{
    public int player_uid = row.Int();
    public int continent_id = row.Int(); public int Continent_id => continent_id;
    public int chapter_id = row.Int(); public int Chapter_id => chapter_id;
    public int get_reward = row.Int(); public int Get_reward => get_reward; // above 0: taken
}

/// <summary>How often an item drops, in percent: in battle (1) or while the player is away (2).</summary>
public sealed class r_drop_rate(Row row)
{
    public r_drop_rate() : this(Row.Blank) => drop_rate = 2;

    public int drop_type = row.Int();
    public float drop_rate = row.Float(); public float Drop_rate => drop_rate;
}

/// <summary>An item that may drop, and its weight in percent.</summary>
public sealed class r_offline_reward(Row row)
{
    public int reward_id = row.Int(); public int Reward_id => reward_id;
    public float percentage = row.Float(); public float Percentage => percentage;
    public int count = row.Int(); public int Count => count;
}
