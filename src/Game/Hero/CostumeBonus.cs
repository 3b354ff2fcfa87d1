using System.Numerics;

namespace Game;

/// <summary>What owned costumes give: more elixir, and whatever their frames bring.</summary>
public static class CostumeBonus
{
    /// <summary>The bonus that costumes raise. Its row also marks what their frames bring.</summary>
    public static r_option ElixirOption => Data.r_option_list.Single(o => o.option_id == OPTION.ELIXIR_GET_UP);

    /// <summary>Works out both from the player's costumes of the hero's gender.</summary>
    public static void Refill()
    {
        Data.p_costume_option_list.Clear();
        Data.p_costume_profile_option_list.Clear();
        r_option elixir = ElixirOption;
        foreach (r_costume costume in Data.r_costume_list)
        {
            if (costume.gender != Data.p_account.gender || !Data.p_costume_list.TryGetValue(costume.costume_id, out p_costume? owned)) continue;
            Data.p_costume_option_list.Add(new(elixir.option_id, Of(costume, owned.Costume_Level), elixir.option_value, elixir.option_battle));
            Data.p_costume_profile_option_list.Add(
                new(costume.frame_effect, (BigInteger)costume.frame_effect_value * Num.division, elixir.option_value, elixir.option_battle));
        }
    }

    /// <summary>The elixir that a costume of this level brings, as a fixed-point number.</summary>
    public static BigInteger Of(r_costume costume, int level) => Num.OptionValueConversionBigInt_Multiply(costume.costume_reward)
        + Num.OptionValueConversionBigInt_Multiply(costume.costume_reward_glowth) * (level - 1);
}
