using System.Globalization;
using System.Numerics;

namespace Model;

public enum MISSION_TYPE { DAILY_MISSION = 1, ACHIEVEMENTS }

public enum REWARD_STATE { INCOMPLETE, COMPLETE, GET_REWARD }

/// <summary>A level of a daily mission or an achievement.</summary>
public sealed class r_mission(Row row)
{
    public int mission_rid = row.Int(); public int Mission_rid => mission_rid;
    public int mission_id = row.Int();
    public string mission_name = row.Text(); // with "#value" for the target
    public MISSION_TYPE mission_type = row.Enum<MISSION_TYPE>();
    public int mission_level = row.Int(); public int Mission_level => mission_level;
    public int target_count = row.Int(); public int Target_count => target_count; // times 1,000 to the power of target_count_unit
    public int target_count_unit = row.Int(); public int Target_count_unit => target_count_unit;
    public int item_id = row.Int(); public int Item_id => item_id;
    public int item_count = row.Int(); public int Item_count => item_count;
    public string mission_name_tk = row.Text();
}

/// <summary>The player's state of a mission level.</summary>
public sealed class p_mission(Row row)
{
    public int mission_uid = row.Int(); public int Mission_uid => mission_uid;
    public int player_uid = row.Int(); public int Player_Uid => player_uid;
    public int mission_rid = row.Int(); public int Mission_rid => mission_rid;
    public int mission_id = row.Int();
    public MISSION_TYPE mission_type = row.Enum<MISSION_TYPE>(); public MISSION_TYPE Mission_type => mission_type;
    public int mission_level = row.Int(); public int Mission_level => mission_level;
    public int target_count = row.Int(); public int Target_count => target_count;
    public int target_count_unit = row.Int(); public int Target_count_unit => target_count_unit;
    public string current_count = row.Text(); public string Current_count => current_count; // decimal text
    public int item_id = row.Int(); public int Item_id => item_id;
    public int item_count = row.Int(); public int Item_count => item_count;
    public REWARD_STATE get_reward = row.Enum<REWARD_STATE>(); public REWARD_STATE Get_reward => get_reward;
    public DateTime get_date = row.Date(); public DateTime Get_date => get_date;

    /// <summary>Fulfils the mission at once.</summary>
    public void ClearCount()
    {
        current_count = $"{target_count}";
        if (get_reward == REWARD_STATE.INCOMPLETE) get_reward = REWARD_STATE.COMPLETE;
    }

    /// <summary>How much of the target is reached, in hundredths; more than 1 when it is passed, and 1 when there is no target.</summary>
    public float GetProgressRatio()
    {
        var target = target_count * BigInteger.Pow(1000, Math.Max(target_count_unit, 0));
        return target.IsZero ? 1 : (float)(BigInteger.Parse(current_count, CultureInfo.InvariantCulture) * 100 / target) * 0.01f;
    }
}

/// <summary>A step of the tutorial.</summary>
public sealed class r_tutorial_mission(Row row)
{
    public int tutorial_mission_id = row.Int();
    public int target_count = row.Int(); public int Target_Count => target_count;
    public int reward = row.Int(); public int Reward => reward;
    public int reward_count = row.Int(); public int Reward_Count => reward_count;
    public string name_tk = row.Text();
}

/// <summary>The player's progress in a step of the tutorial.</summary>
public sealed class p_tutorial_mission(Row row)
{
    /// <summary>How far a goal is: when it is reached, its reward waits.</summary>
    public const int Running = 0, Reached = 1, Taken = 2;

    public int tutorial_mission_id = row.Int();
    public int cur_count = row.Int(); public int Cur_count => cur_count;
    public void SetCur_count(int value) => cur_count = value;
    public int complete = row.Int(); public int Complete => complete; // Running, Reached or Taken
    public void SetComplete(int value) => complete = value;
}
