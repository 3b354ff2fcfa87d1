/*
 * Checks the bonuses that BonusRule.OfCompanions works out for one companion from his level, his
 * link and his place in the party. The constructor sets up a single rule with each kind of growth,
 * and the cases compare the resulting options and values, given in millionths, as text.
 */
using static Model.State;

namespace Tests;

/// <summary>What companions give, by level, link and place.</summary>
public sealed class UnitBonusTests : CoreTest
{
    public UnitBonusTests()
    {
        Data.r_option_list = [.. Enum.GetValues<OPTION>().Select(o => new r_option(Row.Blank) { option_id = o, option_value = 1 })];
        Data.r_unit_list =
        [
            new r_unit(Row.Blank)
            {
                // Growth type 0 adds per level (10 + 2 × 1 = 12 at level 3), type 2 does so only
                // up to level 100 (5 + 99 × 0.5 = 54.5), and type 1 multiplies. The fourth effect
                // needs the link and grows from level 100: 2 × 1.1 × 1.1 = 2.42 at 102.
                unit_id = 111001,
                get_effect = [OPTION.ATTACK_UP, OPTION.QUEST_REWARD_UP, OPTION.NONE, OPTION.CRITICAL_UP],
                get_effect_value = [10, 5, 9, 2], get_effect_glowth = [1, 0.5f, 9, 1.1f], get_effect_glowth_type = [0, 2, 0, 1], get_effect_exceed = [0, 0, 0, 1],
                join_effect = [OPTION.MOVE_SPEED_UP, OPTION.NONE, OPTION.NONE, OPTION.NONE, OPTION.NONE],
                join_effect_value = [20, 0, 0, 0, 0], join_effect_glowth = [1, 0, 0, 0, 0], join_effect_glowth_type = [1, 0, 0, 0, 0],
            },
        ];
    }

    [Theory]
    [InlineData(1, 0, 0, "ATTACK_UP 10000000, QUEST_REWARD_UP 5000000")]
    [InlineData(3, 0, 2, "ATTACK_UP 12000000, QUEST_REWARD_UP 6000000, MOVE_SPEED_UP 20000002")] // a factor of 1 still adds 1
    [InlineData(100, 1, 0, "ATTACK_UP 109000000, QUEST_REWARD_UP 54500000, CRITICAL_UP 2000000")]
    [InlineData(102, 1, 0, "ATTACK_UP 111000000, QUEST_REWARD_UP 54500000, CRITICAL_UP 2420000")]
    [InlineData(150, 0, 0, "ATTACK_UP 159000000, QUEST_REWARD_UP 54500000")]
    public void A_companion_gives_more_with_its_level_its_link_and_its_company(int level, int link, int joined, string given)
    {
        p_unit owned = new(Row.Blank) { unit_id = 111001, enhance_lv = level, link = link, is_join = joined };
        Assert.Equal(given, string.Join(", ", BonusRule.OfCompanions(Data, [owned]).Select(bonus => $"{bonus.Option} {bonus.Value}")));
    }
}
