using System.Numerics;

namespace Game;

// The purse. Gold and elixir come in small gains many times a second; they reach the balance once they count for something there.
public sealed partial class DataManager
{
    const int Visible = 10_000;

    /// <summary>Gained, but too little yet to show in the balance.</summary>
    BigInteger getGold, getElixir;

    /// <param name="effect">Shows the gain, each time.</param>
    public void AddGold(BigInteger amount, bool effect = true)
    {
        if (HotTime is { } hot) amount = Num.MultiplyRound(amount, hot.Increase_Value1);
        getGold += amount;
        if (GetMarkItemAmount(Items.Gold) < getGold * Visible)
        {
            BigInteger gain = getGold;
            getGold = 0;
            Change(Items.Gold, gain, EVENT_TYPE.GET_GOLD);
            mission_count.CountGoldGet(gain);
            GoldDataSave();
        }
        if (effect) Events.PostNotification(EVENT_TYPE.GET_GOLD_EFFECT, null, amount);
    }

    /// <inheritdoc cref="AddGold"/>
    public void AddElixir(BigInteger amount, bool effect = true)
    {
        if (HotTime is { } hot) amount = Num.MultiplyRound(amount, hot.Increase_Value2);
        getElixir += amount;
        if (GetMarkItemAmount(Items.Elixir) < getElixir * Visible)
        {
            BigInteger gain = getElixir;
            getElixir = 0;
            Change(Items.Elixir, gain, EVENT_TYPE.GET_ELIXIR);
            mission_count.CountElixirGet(gain);
            ElixirDataSave();
        }
        if (effect) Events.PostNotification(EVENT_TYPE.GET_ELIXIR_EFFECT, null, amount);
    }

    public void AddHighElixir(BigInteger amount, bool effect = true)
    {
        Change(Items.HighElixir, amount, EVENT_TYPE.GET_HIGH_ELIXIR);
        if (effect) Events.PostNotification(EVENT_TYPE.GET_HIGH_ELIXIR_EFFECT, null, true);
        HighElixirDataSave();
    }

    public void AddDia(BigInteger amount, bool effect = true)
    {
        Change(Items.Dia, amount, EVENT_TYPE.GET_DIA);
        if (effect) Events.PostNotification(EVENT_TYPE.GET_DIA_EFFECT, null, amount);
        mission_count.CountDiaGet(amount);
        DiaDataSave();
    }

    /// <summary>Takes gold. Callers have checked the balance.</summary>
    public void MinusGold(BigInteger amount, bool effect = true)
    {
        Spend(Items.Gold, amount, EVENT_TYPE.GET_GOLD, effect ? EVENT_TYPE.CONSUM_GOLD_EFFECT : null);
        GoldDataSave();
    }

    /// <inheritdoc cref="MinusGold"/>
    public void MinusElixir(BigInteger amount, bool effect = true)
    {
        Spend(Items.Elixir, amount, EVENT_TYPE.GET_ELIXIR, effect ? EVENT_TYPE.CONSUM_ELIXIR_EFFECT : null);
        ElixirDataSave();
    }

    /// <inheritdoc cref="MinusGold"/>
    public void MinusHighElixir(BigInteger amount, bool effect = true)
    {
        Spend(Items.HighElixir, amount, EVENT_TYPE.GET_HIGH_ELIXIR, effect ? EVENT_TYPE.CONSUM_HIGH_ELIXIR_EFFECT : null);
        HighElixirDataSave();
    }

    /// <inheritdoc cref="MinusGold"/>
    public void MinusDia(BigInteger amount, bool effect = true)
    {
        Spend(Items.Dia, amount, EVENT_TYPE.GET_DIA, effect ? EVENT_TYPE.CONSUM_DIA_EFFECT : null);
        DiaDataSave();
    }

    /// <summary>Drops gold that didn't reach the balance.</summary>
    public void ClearGold() => getGold = 0;

    /// <summary>Drops elixir that didn't reach the balance.</summary>
    public void ClearElixer() => getElixir = 0;

    /// <summary>The hours in which more is earned, while they last. Of several, those that began last.</summary>
    public r_hot_time? HotTime
    {
        get
        {
            r_hot_time? open = null;
            foreach (r_hot_time time in r_hot_time_list)
                if (time.open_time <= serverTime.Reset_Time && serverTime.Reset_Time < time.close_time && !(open?.open_time > time.open_time)) open = time;
            return open;
        }
    }

    void Spend(int item, BigInteger amount, EVENT_TYPE changed, EVENT_TYPE? spent)
    {
        Change(item, -amount, changed);
        if (spent is EVENT_TYPE type) Events.PostNotification(type, null, amount);
    }

    // A balance that the server never sent can't be changed here: it would not survive.
    void Change(int item, BigInteger by, EVENT_TYPE changed)
    {
        if (!item_list.TryGetValue(item, out p_item? held)) throw new InvalidOperationException($"The player has no balance of {item}.");
        held.SetAmountList(held.AmountList + by);
        Events.PostNotification(changed, null);
        if (item is not (Items.Gold or Items.Elixir)) Scene.uiManager?.Renew(); // those come many times a second
    }
}
