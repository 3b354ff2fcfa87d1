using System.Numerics;

namespace Game;

/// <summary>A skill in the list: what it gives, and the button that sells its next levels.</summary>
public sealed partial class TavinSkillInfoCtr : Component
{
    readonly LevelPrices prices = new();
    readonly EnhanceStars stars = new();

    r_tavin_skill r_tavin_skill = null!;
    r_option r_option = null!;

    /// <summary>The player's level of it; none until it is learned.</summary>
    p_tavin_skill? p_tavin_skill;

    /// <summary>The levels that the player would like to buy at once, and those that the button offers.</summary>
    int LevelUp = 1, AbleLevelUp = 1;

    BigInteger CostValue;

    /// <summary>The hero is far enough for it; the purse is full enough too.</summary>
    bool IsBuy, IsLevelUpAble;

    int Level => p_tavin_skill?.Skill_Level ?? 0;
    bool IsMax => Level >= r_tavin_skill.skill_effect_max_level;
    BigInteger Balance => Data.GetMarkItemAmount(r_tavin_skill.Cost_Num);

    /// <summary>Shows a skill as it is now.</summary>
    public void init(r_tavin_skill skill)
    {
        if (r_tavin_skill == null) UISetting();
        r_tavin_skill = skill;
        p_tavin_skill = Data.p_tavin_skill_list.GetValueOrDefault(skill.skill_id);
        r_option = SkillBonus.OptionOf(skill);
        RefInfoUpdate();
        PlayerInfoUpdate();
        CostInfoUpdate();
        Node.Active = !IsMax || TavinSkillCtr.ShowsMax;
    }

    void UISetting()
    {
        FindWidgets();
        OnClick("UpButton", SkillLevelUp);
        button.Node.Add<Repeating>();
        Events.AddListener(OnEvent, EVENT_TYPE.GET_ITEM, EVENT_TYPE.GET_ELIXIR, EVENT_TYPE.TAVIN_SKILL_LEVEL_UP);
    }

    // A bonus of one skill can show in another's time.
    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        if (sender == this) return;
        if (type == EVENT_TYPE.TAVIN_SKILL_LEVEL_UP) PlayerInfoUpdate();
        if (Node.IsShown) CostInfoUpdate();
    }

    protected override void OnShown()
    {
        if (r_tavin_skill != null) CostInfoUpdate();
    }

    /// <summary>Hides the row when the skill is at its highest level and the player doesn't want to see such skills.</summary>
    public void MaxOnOff()
    {
        if (p_tavin_skill != null) Node.Active = !IsMax || TavinSkillCtr.ShowsMax;
    }

    /// <summary>Chooses the step: 1, 10 or 100 levels at once.</summary>
    public void LevelUpInfoUpdate(int step)
    {
        LevelUp = step;
        CostInfoUpdate();
    }

    /// <summary>Chooses how many levels the balance buys, one at least, and shows their price.</summary>
    void CostInfoUpdate()
    {
        prices.Set(r_tavin_skill, Level, r_tavin_skill.skill_effect_max_level, r_tavin_skill.CostAt, r_tavin_skill.Cost_Glowth);
        (IsLevelUpAble, AbleLevelUp, CostValue) = prices.Offer(LevelUp, Balance);
        CostInfoUIUpdate();
    }

    void SkillLevelUp(Node? button)
    {
        if (button == null || !IsLevelUpAble || !IsBuy || IsMax) return;
        Sound.Click();
        icon.Node.Parent!.Bounce();
        Requests.TavinSkillLevelUp(r_tavin_skill.skill_id, AbleLevelUp, Balance - CostValue, Level, SkillLevelUpResult).Frees(button, keepsTap: true);
    }

    void SkillLevelUpResult(int code)
    {
        if (code != 1) return;
        p_tavin_skill = Data.p_tavin_skill_list.GetValueOrDefault(r_tavin_skill.skill_id);
        if (r_tavin_skill.skill_id == Ids.AnimaRise) Events.PostNotification(EVENT_TYPE.TUTORIAL_CHECK, this, TUTORIAL.ANIMARISE_SKILL_LEVEL_UP, 0);
        PlayerInfoUpdate();
        CostInfoUpdate();
        Events.PostNotification(EVENT_TYPE.TAVIN_SKILL_LEVEL_UP, this, r_option.option_id);
        stars.Play(icon.Node.Parent!);
    }
}
