using System.Globalization;
using System.Numerics;

namespace Model;

/// <summary>How a request stands: 1 means that it may go on.</summary>
public sealed class Return_status
{
    public int rt_type;
    public string rt_desc = "";
}

public sealed class reward(int item_id, BigInteger item_count)
{
    public int item_id = item_id; public int Item_Id => item_id;
    public BigInteger item_count = item_count; public BigInteger Item_Count => item_count;
    public void SetItem_Count(BigInteger value) => item_count = value;
}

/// <summary>A reward as the player is shown it; <see cref="first"/> marks what the player never had before.</summary>
public sealed class reward_item(int item_id, BigInteger item_count, bool first)
{
    public reward_item(p_item item, bool first) : this(item.item_id, item.amountList, first) { }

    public reward_item(reward_item other) : this(other.item_id, other.item_count, false) { }

    public reward_item(Row row) : this(row.Int("reward_id"), row.Int("reward_amount"), false) { }

    public int item_id = item_id; public int Item_Id => item_id;
    public BigInteger item_count = item_count; public BigInteger Item_Count => item_count;
    public void SetItem_Count(BigInteger value) => item_count = value;
    public bool first = first;
}

/// <summary>An item as the progress upload reports it.</summary>
public sealed class ADD_ITEM_LIST_TABLE(p_item item)
{
    public int item_id = item.item_id;
    public int item_mark = item.item_mark;
    public int item_category = item.item_category;
    public string amount = $"{(item.item_mark == 1 ? item.amountList : item.amount)}";
}

/// <summary>A gain as a request reports it: a number gained when the server keeps the balance, else the new total.</summary>
public sealed class ADD_MAIL_LIST_TABLE(int reward_id, string reward_amount, string log_reward_amount, int reward_amount_dia)
{
    public int reward_id = reward_id;
    public int reward_amount_dia = reward_amount_dia;
    public string reward_amount = reward_amount;
    public string log_reward_amount = log_reward_amount; // the total as short text

    /// <summary>Shortens the total when it was given in full.</summary>
    public void LogMarkNum() => log_reward_amount = Num.MarkNum(BigInteger.Parse(log_reward_amount, CultureInfo.InvariantCulture));
}

/// <summary>A companion or an ancient piece that a summon brought.</summary>
public sealed class gacha_unit_result(Row row)
{
    public int unit_id = row.Int();
    public bool isNew;
}
