using System.Numerics;

namespace Model;

/// <summary>An item or a currency: both share one range of ids.</summary>
public sealed class r_item(Row row)
{
    public int item_id = row.Int();
    public int item_mark = row.Int(); // 1: amounts without bound
    public int item_category = row.Int();
    public int box_reward_id = row.Int(); // what opening it gives
    public int itembox_minvalue = row.Int();
    public int itembox_maxvalue = row.Int();
    public string item_name_tk = row.Text();
    public string item_explaination_tk = row.Text();
    public int item_rare = row.Int(); // 1 is plain

    /// <summary>A box or a ticket, to be opened in the bag.</summary>
    public bool IsUsable => item_category == 2;
}

/// <summary>How much of an item the player has: <see cref="amountList"/> when item_mark is 1, else <see cref="amount"/>.</summary>
public sealed class p_item(Row row)
{
    public int item_id = row.Int(); public int Item_Id => item_id;
    public int item_mark = row.Int();
    public int item_category = row.Int();
    public int amount = row.Int("item_mark") == 0 ? row.Int() : 0; public int Amount => amount;
    public BigInteger amountList = Unbounded(row); public BigInteger AmountList => amountList;
    public void SetAmountList(BigInteger value) => amountList = value;

    public void SetItem(Row row)
    {
        var before = amountList;
        Record.Refill(this, new p_item(row));
        if (item_mark == 0) amountList = before;
    }

    static BigInteger Unbounded(Row row)
    {
        var amount = row.Big("amount");
        return row.Int("item_mark") == 0 ? 0 : row.Has("amountList") ? row.Big("amountList") : amount;
    }
}

/// <summary>The copy of a <see cref="p_item"/> that the device keeps.</summary>
public sealed class p_item_save(p_item item)
{
    public int item_id = item.item_id;
    public int item_mark = item.item_mark;
    public int amount = item.amount;
    public int item_category = item.item_category;
    public string amountList = $"{item.amountList}";
}
