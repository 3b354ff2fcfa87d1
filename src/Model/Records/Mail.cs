namespace Model;

/// <summary>A letter with up to five rewards; an item id of 0 is none.</summary>
public sealed class p_mail(Row row)
{
    /// <summary>An empty letter with the id of another, to say what was taken out of it.</summary>
    public p_mail(p_mail other) : this(Row.Blank) => mail_uid = other.mail_uid;

    public int mail_uid = row.Int();
    public string mail_title = row.Text();
    public int[] arr_reward_id = row.Ints(5, "reward#_id"); public int[] Arr_Reward_Id => arr_reward_id;
    public string[] arr_reward_amount = row.Texts(5, "reward#_amount"); public string[] Arr_Reward_Amount => arr_reward_amount;
    public DateTime send_time = row.Date();
    public DateTime expire_time = row.Date();
}

/// <summary>The reward of a day of attendance.</summary>
public sealed class r_attendance(Row row)
{
    public int attendance_day = row.Int(); public int Attendance_Day => attendance_day;
    public int reward_id = row.Int(); public int Reward_Id => reward_id;
    public int reward_amount = row.Int(); public int Reward_Amount => reward_amount;
}

/// <summary>The player's attendance.</summary>
public sealed class p_attendance(Row row)
{
    public int attendance_day = row.Int(); public int Attendance_Day => attendance_day;
    public int send_reward = row.Int(); public int Send_Reward => send_reward;
    public DateTime send_reward_time = row.Date(); public DateTime Send_Reward_Time => send_reward_time;
    public int isNew = row.Int(); // 1: today's was not seen yet
}
