using System.Collections;
using System.Numerics;

namespace Game;

// The bonuses on quests. A change of one reaches a row each step: working out its prices takes a while.
public sealed partial class QuestManagerCtr
{
    Routine? cAddOptionSetting, cReuceOptionSetting;

    /// <summary>The bonuses that the rows have, or are being given. Most of what changes the hero's values leaves them alone.</summary>
    (BigInteger AddReward, BigInteger ReduceCost, int ReduceTime) given;

    static BigInteger AddReward => Common.OptionValueSum(OPTION.QUEST_REWARD_UP);
    static BigInteger ReduceCost => Common.OptionValueSum(OPTION.QUEST_UPGRADE_COST_DOWN);
    static int ReduceTime => Num.OptionValueConversionInt(Common.OptionValueSum(OPTION.QUEST_TIME_DOWN));

    void EventRegister() => Events.AddListener(OnEvent,
        EVENT_TYPE.TAVIN_INFO_UPDATE, EVENT_TYPE.TAVIN_INFO_UPDATE2, EVENT_TYPE.UNIT_OPTION_CAL_COMPLETE, EVENT_TYPE.GUILD_TREASURE_UPDATE,
        EVENT_TYPE.EQUIP_REMODELING_CAL_COMPLETE, EVENT_TYPE.ANCIENT_EQUIP_SET_CAL_COMPLETE, EVENT_TYPE.QUESET_LEVEL_UP,
        EVENT_TYPE.TAVIN_INFO_UPDATE_OPTION);

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.QUESET_LEVEL_UP:
                GetGoldPS();
                break;
            case EVENT_TYPE.TAVIN_INFO_UPDATE_OPTION:
                OptionCal((OPTION)values[1]!);
                break;
            case EVENT_TYPE.TAVIN_INFO_UPDATE when trnQuest != null:
                if (given.AddReward != AddReward) OptionCal(OPTION.QUEST_REWARD_UP);
                if (given.ReduceCost != ReduceCost) OptionCal(OPTION.QUEST_UPGRADE_COST_DOWN);
                if (given.ReduceTime != ReduceTime) OptionCal(OPTION.QUEST_TIME_DOWN);
                break;
            default:
                PublicOptionCal();
                GetGoldPS();
                break;
        }
    }

    /// <summary>Builds the panel if need be, and gives all rows all bonuses anew.</summary>
    public void PublicOptionCal()
    {
        if (trnQuest == null) UISetting();
        else OptionCal();
    }

    public void OptionCal()
    {
        (BigInteger addReward, BigInteger reduceCost, int reduceTime) = given = (AddReward, ReduceCost, ReduceTime);
        foreach (QuestCtr quest in questCtrList) quest.SetOption(addReward, reduceCost, reduceTime);
    }

    /// <summary>Gives all rows one bonus anew. When the quests' gold changes with it, everybody is told once the last row has it.</summary>
    public void OptionCal(OPTION option)
    {
        UISetting();
        switch (option)
        {
            case OPTION.QUEST_REWARD_UP:
                cAddOptionSetting?.Stop();
                cAddOptionSetting = Run(AddOptionSetting(given.AddReward = AddReward));
                break;
            case OPTION.QUEST_UPGRADE_COST_DOWN:
                cReuceOptionSetting?.Stop();
                cReuceOptionSetting = Run(ReuceOptionSetting(given.ReduceCost = ReduceCost));
                break;
            case OPTION.QUEST_TIME_DOWN:
                int reduceTime = given.ReduceTime = ReduceTime;
                foreach (QuestCtr quest in questCtrList) quest.SetOption_ReduceTime(reduceTime);
                GetGoldPS();
                break;
        }
    }

    IEnumerator AddOptionSetting(BigInteger addReward)
    {
        foreach (QuestCtr quest in questCtrList)
        {
            quest.SetOption_AddReward(addReward);
            yield return null;
        }
        GetGoldPS();
    }

    IEnumerator ReuceOptionSetting(BigInteger reduceCost)
    {
        foreach (QuestCtr quest in questCtrList)
        {
            quest.SetOption_ReduceCost(reduceCost);
            yield return null;
        }
    }
}
