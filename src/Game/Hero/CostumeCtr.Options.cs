using System.Numerics;
using Model;

namespace Game;

// What owned costumes give: more elixir, and whatever their frame brings.
public sealed partial class CostumeCtr
{
    const int BaseCostume = 1000011;

    /// <summary>The bonus that costumes raise. Its row also marks what their frames bring.</summary>
    public static r_option ElixirOption => Data.r_option_list.Single(o => o.option_id == OPTION.ELIXIR_GET_UP);

    /// <summary>Works out both anew for the hero's gender. Who changes the gender calls it too.</summary>
    public void init()
    {
        Data.p_costume_option_list.Clear();
        Data.p_costume_profile_option_list.Clear();
        r_option elixir = ElixirOption;
        foreach (r_costume costume in Data.r_costume_list)
        {
            if (costume.gender != Data.p_account.gender || !Data.p_costume_list.TryGetValue(costume.costume_id, out p_costume? owned)) continue;
            BigInteger value = (BigInteger)costume.costume_reward * Num.division
                + Num.OptionValueConversionBigInt_Multiply(costume.costume_reward_glowth * (owned.Costume_Level - 1));
            Data.p_costume_option_list.Add(new(elixir.option_id, value, elixir.option_value, elixir.option_battle));
            AddFrame(costume, elixir);
        }
    }

    public static void AddFrame(r_costume costume, r_option elixir) => Data.p_costume_profile_option_list.Add(
        new(costume.frame_effect, (BigInteger)costume.frame_effect_value * Num.division, elixir.option_value, elixir.option_battle));

    // The rows count in whole percent.
    void OptionUpdate()
    {
        Data.p_costume_option_list.Clear();
        foreach (CostumeInfoCtr costume in costumeInfoCtrList)
            if (costume.GetOption() is { } option) Data.p_costume_option_list.Add(option);
    }
}
