using System.Numerics;

namespace Model;

/// <summary>How a bonus is shown.</summary>
public sealed class r_option(Row row)
{
    public State.OPTION option_id = row.Option();
    public int option_value = row.Int(); // 1: in percent
    public int option_battle = row.Int(); // 1: listed among the battle values
    public int option_mark = row.Int(); public int Option_Mark => option_mark;
    public string option_text_tk = row.Text();
}

/// <summary>A bonus that a feature gives the player, or that another player has.</summary>
public sealed class p_option(Row row)
{
    public p_option(State.OPTION option_id, BigInteger valueList, int option_value, int option_battle) : this(Row.Blank) =>
        SetOption(option_id, valueList, option_value, option_battle);

    public int player_uid = row.Int(); // 0 for the player's own
    public State.OPTION option_id = row.Option();
    public BigInteger valueList = row.Big("value"); public BigInteger ValueList => valueList; public BigInteger valueList2 => valueList; // 1,000,000 is 1, or 1 percent
    public int option_value, option_battle; // as in r_option

    public void SetOption(State.OPTION id, BigInteger value, int percent, int battle) =>
        (option_id, valueList, option_value, option_battle) = (id, value, percent, battle);
}
