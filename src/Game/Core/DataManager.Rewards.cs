using System.Numerics;

namespace Game;

// Rules about rewards and texts that several screens share.
public sealed partial class DataManager
{
    /// <summary>Counts received rewards for all missions of the player and his guild that ask for them.</summary>
    public void CountMission(List<reward_item> rewards)
    {
        if (Sum(id => id == Items.Dia) is { } dia) mission_count.CountDiaGet(dia);
        if (Sum(id => id == Items.Elixir) is { } elixir) mission_count.CountElixirGet(elixir);
        if (Sum(id => id == Items.Gold) is { } gold) mission_count.CountGoldGet(gold);
        if (Sum(id => id == Items.Waffle) is { } waffles)
        {
            Requests.MissionCheckPlus(MissionId.Waffles, (int)waffles);
            Requests.GuildMissionCheck(MissionId.GuildWaffles, (int)waffles);
        }
        if (Sum(Items.IsHorn) is { } horns) Requests.MissionCheckPlus(MissionId.HornsGained, (int)horns);
        if (Sum(Items.IsNameplate) is { } plates) Requests.MissionCheckPlus(MissionId.NameplatesGained, (int)plates);
        if (Sum(Items.IsParcel) is { } parcels) Requests.GuildMissionCheck(MissionId.GuildParcels, (int)parcels);

        BigInteger? Sum(Func<int, bool> counts)
        {
            BigInteger? sum = null;
            foreach (reward_item reward in rewards)
                if (counts(reward.item_id)) sum = (sum ?? 0) + reward.item_count;
            return sum;
        }
    }

    /// <summary>What tells that the player has got some of an item.</summary>
    public static EVENT_TYPE EventOf(int item_id) => item_id switch
    {
        Items.Dia => EVENT_TYPE.GET_DIA,
        Items.Elixir => EVENT_TYPE.GET_ELIXIR,
        Items.Gold => EVENT_TYPE.GET_GOLD,
        _ => EVENT_TYPE.GET_ITEM,
    };

    /// <summary>Whether a chat or profile text may be used.</summary>
    public bool CheckNGWord(string text) => ChatRule.Allows(text, r_ng_word_chat_list);

    /// <summary>Draws which of its goods a shop item with random goods gives; the first when no rate fits.</summary>
    public int GetRandomShopItemReward(r_shop shop)
    {
        int roll = Host.Random.Next(100_001);
        if (!r_shop_reward_rate_list.TryGetValue(shop.shop_id, out var rates)) return 0;
        for (int i = 0; i < shop.random_goods_range; i++)
        {
            if (rates.Find(r => r.item_id == shop.item_id[i] && r.item_amount == shop.item_amount[i]) is not { } rate) continue;
            float weight = rate.rate * 1000;
            if (weight >= roll) return i;
            roll -= (int)weight;
        }
        return 0;
    }

    /// <summary>The gold of a gift or a shop item that gives seconds of income.</summary>
    public BigInteger CalcGoldShopItem(int amount) => FightRule.GoldOf(amount, QuestIncome, Common.OptionValueSum);

    /// <summary>The gold that all quests bring in a second.</summary>
    public BigInteger QuestIncome => FightRule.QuestIncome(
        from quest in r_quest_list
        where p_quest_list.TryGetValue(quest.quest_id, out p_quest? taken) && taken.quest_level > 0
        select (quest, r_quest_cost_list[quest.quest_id].reward), Common.OptionValueSum);
}
