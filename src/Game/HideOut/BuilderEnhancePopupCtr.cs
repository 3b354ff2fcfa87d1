/*
 * Shows a builder's current level beside the next one and buys the next on request. Opening and
 * Renew both go through Fill, which looks up both level rows and leaves the next one in a field
 * for Cost and Enhance. After a successful purchase the builder's row is fetched again, the popup
 * filled anew and BUILDER_ENHANCE_RESULT posted, so that the list of builders follows.
 */
using System.Numerics;

namespace Game;

/// <summary>A builder's level: what it gives now, and what the next one gives and costs.</summary>
public sealed class BuilderEnhancePopupCtr : ScreenPopup, IBuildPopup, IRenewed
{
    p_builder p_builder = null!;
    EnhanceLights? lights;

    /// <summary>None at the highest level.</summary>
    r_builder_effect? r_next_builder_effect;

    public void Init() => Events.AddListener(EVENT_TYPE.BUILDER_ENHANCE_POPUP_OPEN, (_, _, values) =>
    {
        p_builder = (p_builder)values[0]!;
        Show();
        Fill();
        Sound.Click();
    });

    protected override void OnCreated()
    {
        lights = new(this);
        OnClick("Close", Close);
        OnClick("Builder/ButtonConfirm", Close);
        OnClick("Builder/ButtonEnhance", Enhance);
    }

    public void Renew() => Fill();

    /// <summary>
    /// The price is worked out at each use with the player's current cost reduction. There must be
    /// a next level.
    /// </summary>
    BigInteger Cost => BuildRule.LevelPrice(r_next_builder_effect!, Common.OptionValueSum(OPTION.BUILDER_COST_REDUCE));

    void Fill()
    {
        r_builder_effect now = BuildPieces.Level(p_builder.enhance_lv)!;
        r_next_builder_effect = BuildPieces.Level(p_builder.enhance_lv + 1);
        // The builder's place in r_builder_list also picks his figure, so that list and
        // BuildPieces.Figures have to be in the same order.
        int place = Data.r_builder_list.FindIndex(row => row.builder_id == p_builder.builder_id);
        string figure = BuildPieces.Figures[place];
        Child<Label>("Builder/TitleLabel").Text = $"Lv.{p_builder.enhance_lv} {Message.GetMessage(Data.r_builder_list[place].builder_name_tk)}";
        Child<Sprite>("Builder/Unit/Sprite").Atlas = LoadAssetBundle.Ins.GetAtlas("Card_M", $"{figure}_MAtlas");
        Child<Sprite>("Builder/Unit/Sprite").Image = $"{figure}_M";
        Child<Sprite>("Cost1/Sprite").Image = $"{now.enhance_cost}";
        Child<Label>("Cost1/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(now.enhance_cost));

        ShowEffects("CurEffect", BuildPieces.Effects(now));
        // At the highest level the effects' names are followed by MAX instead of a value.
        ShowEffects("NextEffect", r_next_builder_effect != null ? BuildPieces.Effects(r_next_builder_effect)
            : ($"{BuildPieces.Effect(now.effect_1, 0).Name} MAX", $"{BuildPieces.Effect(now.effect_2, 0).Name} MAX"));
        // One of the two buttons is shown, never both. Enhance relies on this, as it reads the
        // next level without checking for null.
        Child("Builder/ButtonEnhance").Active = r_next_builder_effect != null;
        Child("Builder/ButtonConfirm").Active = r_next_builder_effect == null;
        if (r_next_builder_effect != null) Child("Builder/ButtonEnhance").ShowPrice(r_next_builder_effect.enhance_cost, Cost, Num.MarkNum(Cost));
    }

    void ShowEffects(string where, (string First, string Second) lines) =>
        (Child<Label>($"Builder/{where}/EffectLabel1").Text, Child<Label>($"Builder/{where}/EffectLabel2").Text) = lines;

    void Enhance(Node? button)
    {
        var left = Data.GetMarkItemAmount(r_next_builder_effect!.enhance_cost) - Cost;
        // Holding exactly the price leaves 0 and is enough; with 90 held and a price of 100 the
        // result is -10 and nothing is sent.
        if (left < 0) return;
        Sound.Click();
        Requests.EnhanceBuilder(p_builder.builder_id, left, p_builder.enhance_lv, code =>
        {
            if (code != 1) return;
            // The reply may have put a new row into the list, and the old one would still show the
            // level before.
            p_builder = Data.p_builder_list.Find(builder => builder.builder_id == p_builder.builder_id)!;
            Fill();
            Events.PostNotification(EVENT_TYPE.BUILDER_ENHANCE_RESULT, this);
            if (Node.IsShown) lights!.Play(button!, Child("Builder/Unit"), 1);
        }).Frees(button!);
    }
}
