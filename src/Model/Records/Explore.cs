namespace Model;

/// <summary>How one of the explore rewards is worked out. The first row gives the three durations.</summary>
public sealed class r_explore(Row row)
{
    public int reward_type = row.Int(); // 1 main, 2 second, 3 and 4 extra
    public int lv_weight = row.Int();
    public float[] rare_weight = row.Floats(8, "rare#_weight");
    public int[] time = row.Ints(3, "time#"); public int[] Time => time; // minutes
    public float[] time_weight = row.Floats(3, "time#_weight");
}

/// <summary>A slot from which a companion goes exploring.</summary>
public sealed class p_explore(Row row)
{
    public int player_uid = row.Int();
    public int explore_type = row.Int(); // 1 attack, 2 defence, 3 both
    public int unit_id = row.Int();
    public int unit_level = row.Int();
    public int explore_time = row.Int(); // minutes
    public int explore = row.Int(); // 0: idle
    public DateTime end_explore = row.Date();
    public int islock = row.Int(); // 1: must be bought first
}
