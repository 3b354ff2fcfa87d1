using System.Numerics;

namespace Game;

/// <summary>A quest in the quest tab. It pays gold again and again, whether it is seen or not, and its button sells levels.</summary>
public sealed partial class QuestCtr : Component
{
    r_quest r_quest = null!;

    /// <summary>The player's level of it; none until the first was bought.</summary>
    p_quest? p_quest;

    int Level => p_quest?.quest_level ?? 0;
    bool IsMax => Level >= r_quest.quest_maxLevel;
    static BigInteger Gold => Data.GetMarkItemAmount(Items.Gold);

    /// <summary>Shows a quest. Its amounts follow with <see cref="SetOption"/>.</summary>
    public void init(r_quest row)
    {
        if (r_quest == null) UISetting();
        r_quest = row;
        p_quest = Data.p_quest_list.GetValueOrDefault(row.quest_id);
        MaxOnOff();
        questName.SetTranslation(row.quest_name_tk);
        icon.Image = $"{row.quest_id}";
    }

    void UISetting()
    {
        FindWidgets();
        OnClick("ButtonLevelUp", ClickLevelUp);
        Child("ButtonLevelUp").Add<Repeating>();
        Events.AddListener(OnEvent, EVENT_TYPE.GET_GOLD, EVENT_TYPE.QUESET_LEVEL_UP);
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        if (Node.IsShown) Refresh();
    }

    protected override void OnShown()
    {
        if (r_quest != null && prices > 0) Refresh();
    }

    void Refresh()
    {
        QuestCostInfoUpdate();
        QuestCostUIUpdate();
    }

    /// <summary>Takes over all bonuses: a percentage on the payment, one off the price, and seconds off the interval.</summary>
    public void SetOption(BigInteger addReward, BigInteger reduceCost, int reduceTime)
    {
        (AddRewardOpiton, ReduceOpiton) = (addReward, reduceCost);
        TimeInfoUpdate(reduceTime);
        QuestLevelUpdate();
        QuestCostValueUpdate();
        Refresh();
        QuestRewardUIUpdate();
        StartPaying();
    }

    public void SetOption_AddReward(BigInteger addReward)
    {
        AddRewardOpiton = addReward;
        QuestCostValueUpdate();
        Refresh();
        QuestRewardUIUpdate();
    }

    public void SetOption_ReduceCost(BigInteger reduceCost)
    {
        ReduceOpiton = reduceCost;
        QuestCostValueUpdate();
        Refresh();
    }

    public void SetOption_ReduceTime(int reduceTime)
    {
        TimeInfoUpdate(reduceTime);
        StartPaying();
    }

    /// <summary>Hides the row when the quest is at its highest level and the player doesn't want to see such quests.</summary>
    public void MaxOnOff() => Node.Active = !IsMax || QuestManagerCtr.ShowsMax;

    void ClickLevelUp(Node? button)
    {
        BigInteger cost = costGold, left = Gold - cost;
        if (button == null || !isLevelUpAble || left < 0) return;
        Sound.Click();
        icon.Node.Parent!.Bounce();
        int levels = LevelUp;
        Requests.QuestLevelUp(r_quest.quest_id, Level, levels, left, code => LevelUpResult(code, levels, cost)).Frees(button, keepsTap: true);
    }

    void LevelUpResult(int code, int levels, BigInteger cost)
    {
        if (code != 1) return;
        Events.PostNotification(EVENT_TYPE.CONSUM_GOLD_EFFECT, this, cost);
        p_quest = Data.p_quest_list.GetValueOrDefault(r_quest.quest_id);
        QuestLevelUpdate();
        QuestCostValueUpdate();
        LevelUp = 0;
        StartPaying();
        Events.PostNotification(EVENT_TYPE.QUESET_LEVEL_UP, this);
        Events.PostNotification(EVENT_TYPE.TUTORIAL_CHECK, this, TUTORIAL.QUEST_LEVEL_UP, levels);
        QuestRewardUIUpdate();
        EnhanceEffectPlay();
    }
}
