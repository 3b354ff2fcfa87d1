/*
 * Fills one row of the treasure list with a treasure's name, effect, level and price, and decides
 * which of three buttons it shows. Init must come first: it pairs the treasure with its rule by
 * treasure_id, and the drawing reads both. A tap only calls the delegate given to Init; the popup
 * does the asking and sending, and calls EnhanceEffectPlay once a raise has succeeded.
 */
using SkiaSharp;

namespace Game;

/// <summary>One of the guild's treasures: what it does, and what its next level costs.</summary>
public sealed class TreasureItemCtr : Component
{
    static readonly SKColor Red = new(205, 51, 51), Grey = new(56, 56, 56);

    readonly EnhanceStars stars = new();

    p_guild_treasure treasure = null!;
    r_guild_treasure rule = null!;

    /// <param name="raise">Called when its button is tapped.</param>
    public void Init(p_guild_treasure treasure, Action<TreasureItemCtr, p_guild_treasure> raise)
    {
        (this.treasure, rule) = (treasure, Data.r_guild_treasure_list.Single(r => r.treasure_id == treasure.treasure_id));
        OnClick("UseableButton", _ =>
        {
            Sound.Click();
            raise(this, treasure);
        });
        UpdateItem();
    }

    void UpdateItem()
    {
        int level = treasure.treasure_level;
        string effect = Message.GetMessage(Data.r_guild_effect_list.Single(e => e.effect_id == (int)rule.effect_id).effect_text);
        Child<Label>("Line/Top/NameLabel").Text = Message.GetMessage(rule.treasure_name);
        Child<Label>("Line/Bottom/Effect2").Text = $"{effect} + {Num.MarkNum(rule.ValueAt(level))}{GuildTreasurePopupCtr.Unit(rule)}";
        Child<Label>("Box/LevelLabel").SetText($"Lv.{level}");
        Child<Sprite>("Box/Sprite").Image = $"{rule.treasure_id}";
        // Both buttons get the same texts and icon, as either may be the one that shows.
        foreach (string button in (ReadOnlySpan<string>)["UseableButton", "DisableButton"])
        {
            Child<Label>(button + "/EffectLabel").SetText($"+{rule.glowth_value}(1)");
            Child<Label>(button + "/Price/Label").Text = level < rule.max_level ? $"{treasure.next_level_cost}" : Message.GetMessage("COMMON_MAX_LEVEL");
            Child<Sprite>(button + "/Price/Icon").Image = $"{rule.cost_item_id}";
        }
        // Guild coins are counted in the guild's own flags, any other item in the player's
        // balance.
        var has = rule.cost_item_id == Items.GuildCoin ? Data.Guild!.guild_flag : Data.GetMarkItemAmount(rule.cost_item_id);
        // With a price of 500 and 300 at hand, DisableButton shows its price in red. With 800, a
        // master or vice master gets UseableButton, a plain member DisableButton in grey. At the
        // highest level only MaxLevelButton shows, whatever the balance.
        bool isMax = level >= rule.max_level, isShort = has < treasure.next_level_cost, able = !isMax && !isShort && GuildCtr.Me.tier != GUILD_TIER.MEMBER;
        Child<Label>("DisableButton/Price/Label").Colour = isShort ? Red : Grey; // a plain member may not raise it, however much there is
        (Child("UseableButton").Active, Child("DisableButton").Active, Child("MaxLevelButton").Active) = (able, !able && !isMax, isMax);
    }

    public void EnhanceEffectPlay() => stars.Play(Child("Box/Sprite"), scale: 0.8f);
}
