/*
 * Shows the effects of the guild's own level beside those of a level picked with the arrows. Open
 * clears guildLevel so that Renew fills both halves; a later Renew changes nothing until the
 * guild's level differs from the one shown. Both halves take their texts from
 * Data.r_guild_level_list.
 */
namespace Game;

/// <summary>What the guild's level brings, and what another would.</summary>
public sealed class GuildLevelEffectPopupCtr : GuildPanel, IRenewed
{
    int guildLevel, skillLevel;

    protected override void OnCreated()
    {
        base.OnCreated();
        OnClick("Panel/CloseButton", Close);
        OnClick("Panel/Main/LevelSelecter/LeftButton", _ => Choose(skillLevel - 1));
        OnClick("Panel/Main/LevelSelecter/RightButton", _ => Choose(skillLevel + 1));
    }

    public void Open()
    {
        Show();
        guildLevel = 0;
        Renew();
    }

    /// <summary>What the player has chosen to see stays until the guild rises.</summary>
    public void Renew()
    {
        if (Data.Guild is not { } guild || guild.guild_level == guildLevel) return;
        guildLevel = skillLevel = guild.guild_level;
        SetLevelEffect("CurrentEffect", guildLevel);
        UpdateTargetEffect();
    }

    void Choose(int level)
    {
        Sound.Click();
        // Kept between the lowest and the highest level of the list, since Single in
        // SetLevelEffect throws for a level without a row. With levels 1 to 10, a step left from 1
        // stays at 1.
        skillLevel = Math.Clamp(level, Data.r_guild_level_list.Min(l => l.guild_level), Data.r_guild_level_list.Max(l => l.guild_level));
        UpdateTargetEffect();
    }

    void UpdateTargetEffect()
    {
        Child<Label>("Panel/Main/TargetEffect/Title").Text = Message.GetMessage("GUILD_LEVEL_EFFECT_LEVEL", [$"{skillLevel:D2}"]);
        Child<Label>("Panel/Main/LevelSelecter/LevelLabel").SetText($"Lv.{skillLevel:D2}");
        SetLevelEffect("TargetEffect", skillLevel);
    }

    void SetLevelEffect(string part, int level)
    {
        r_guild_level rule = Data.r_guild_level_list.Single(l => l.guild_level == level);
        string[] texts = [rule.member_count_ex, rule.vice_guild_master_count_ex, rule.make_box_count_ex, rule.box_make_support_ex, rule.guild_coin_ratio_bonus_ex];
        // Zip pairs texts and labels by position and stops at the shorter side, so the array has
        // to follow the order of the children.
        foreach ((Node label, string text) in Child($"Panel/Main/{part}/Info/EffectText").Children.Zip(texts)) label.Get<Label>().Text = Message.GetMessage(text);
    }
}
