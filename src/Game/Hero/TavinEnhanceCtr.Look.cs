/*
 * Draws the hero's enhance page: the rows of lit blocks, the cost buttons, the attack before and
 * after, and the effects. FindWidgets has to run first, since the rest uses the nodes it stores.
 * Levels and balances are read fresh at each drawing, but the costs come from fields that Refresh
 * fills, so Refresh works them out before it draws. The attack is drawn apart, when an event
 * brings the player's unit.
 */
using System.Collections;
using System.Numerics;
using SkiaSharp;

namespace Game;

public sealed partial class TavinEnhanceCtr
{
    static readonly SKColor colorButtonOn = new(92, 50, 15), colorButtonOff = new(52, 52, 52), colorButtonOff_lack = new(226, 64, 75);
    static readonly SKColor colorEffectButton = new(255, 255, 255), colorEffectButtonOff_lack = new(246, 246, 246);

    static readonly Wait wts = Wait.Seconds(0.5);

    Node buttonEnhance = null!, buttonEvolution = null!, deco = null!;
    Label beforeAttack = null!, afterAttack = null!;
    IReadOnlyList<Node> levelBlocks = [], evolutionBlocks = [];
    Effect? enhanceEffect;

    void FindWidgets()
    {
        (buttonEnhance, buttonEvolution, deco) = (Child("Enhance/ButtonEnhance"), Child("Evolution/ButtonEvolution"), Child("Attack/Deco"));
        (beforeAttack, afterAttack) = (Child<Label>("Attack/BeforeAttackLabel"), Child<Label>("Attack/AfterAttackLabel"));
        (levelBlocks, evolutionBlocks) = (Child("Enhance/Enhance/Level").Children, Child("Evolution/Evolution/Level").Children);
    }

    public void GetSoulStoneUpdate() => Child<Label>("Goods/SoulStone/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Items.SoulStone));
    public void GetEssenceUpdate() => Child<Label>("Goods/Essence/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Items.Essence));

    /// <summary>The lanterns of the present ten enhances. They all burn while an evolution is due.</summary>
    void TavinEnhanceInfoUpdate()
    {
        // At +23 the row runs from 20 to 30. At +30 with an evolution due, least falls back to 20,
        // so the full row stays in view; once the hero has evolved, it becomes 30 and a new row
        // begins. The maximum keeps least from going below zero at +0.
        int ten = Enhance / 10 * 10, least = IsEvolutionDue ? Math.Max(ten - 10, 0) : ten;
        Child<Label>("Enhance/Enhance/CurLevelLabel").Text = $"+{Enhance}";
        Child<Label>("Enhance/Enhance/MinLevelLabel").Text = $"+{least}";
        Child<Label>("Enhance/Enhance/MaxLevelLabel").Text = $"+{least + 10}";
        // The first block stands for least itself, hence the one more: +23 lights 4 blocks, +30
        // with an evolution due lights 11, and a fresh row lights 1.
        Light(levelBlocks, Enhance - least + 1, "gaugeBlock_yellow");

        bool isMax = Evolution >= HeroGrowth.HighestEvolution;
        (Child("Evolution/Max").Active, buttonEvolution.Active, Child("Evolution/LabelAbleEvolution").Active) = (isMax, !isMax, !isMax);
        // The end of the shown row is the level named as the condition, so at +23 it asks for 30.
        if (!isMax) Child<LabelTranslationCtr>("Evolution/LabelAbleEvolution").SetTranslation("EVOlUTION_CONDITION", [$"{least + 10}"]);
    }

    void TavinEvolutionInfoUpdate()
    {
        Light(evolutionBlocks, Evolution, "gaugeBlock_purple");
        Child<Sprite>("Evolution/Evolution/CurEveolutuinSprite").Image = "rare_" + HeroRank.Of(Evolution);
        Child("Evolution/Evolution/Next").Active = Evolution < HeroGrowth.HighestEvolution;
        // At the highest evolution this picture is hidden. HeroRank.Of answers numbers outside its
        // table with the first rank, so asking for one more can't fail.
        Child<Sprite>("Evolution/Evolution/Next/Sprite").Image = "rare_" + HeroRank.Of(Evolution + 1);
    }

    static void Light(IReadOnlyList<Node> blocks, int count, string lit)
    {
        // A count beyond the row simply lights all of it, and zero lights none.
        for (int i = 0; i < blocks.Count; i++) blocks[i].Get<Sprite>().Image = i < count ? lit : "gaugeBlock_off";
    }

    void EnhanceCostUIInfoUpdate()
    {
        // Having enough stones isn't sufficient: while an evolution is due the button stays off
        // although the cost could be paid.
        bool isMax = Enhance >= HeroGrowth.HighestEnhance, enough = SoulStones >= enhanceNeedSoulStone, on = enough && CanEnhance;
        (Child("Enhance/Max").Active, buttonEnhance.Active) = (isMax, !isMax);
        // At the highest enhance the cost field is no longer updated, so nothing is drawn from it.
        if (isMax) return;
        ShowButton(buttonEnhance, on, "Cost");
        Label cost = buttonEnhance.Child<Label>("Cost/Label");
        cost.Text = Num.MarkNum(enhanceNeedSoulStone);
        (cost.Colour, cost.Outline) = (on ? colorButtonOn : colorButtonOff_lack, enough ? colorEffectButton : colorEffectButtonOff_lack);
    }

    void EvolutionCostUIInfoUpdate()
    {
        // The button is already hidden by TavinEnhanceInfoUpdate here, and the cost fields are no
        // longer updated.
        if (Evolution >= HeroGrowth.HighestEvolution) return;
        bool stones = SoulStones >= evolutionNeedSoulStone, essence = Essence >= evolutionNeedEssence;
        ShowButton(buttonEvolution, CanEvolve && stones && essence, "Cost1", "Cost2");
        ShowCost("Cost1", evolutionNeedSoulStone, stones);
        ShowCost("Cost2", evolutionNeedEssence, essence);
    }

    void ShowCost(string plate, BigInteger amount, bool enough)
    {
        // Each plate follows its own balance and not the button's state, so with enough stones but
        // too little essence only the essence figure turns red.
        Label cost = buttonEvolution.Child<Label>(plate + "/Label");
        cost.Text = Num.MarkNum(amount);
        (cost.Colour, cost.Outline) = enough ? (colorButtonOn, colorEffectButton) : (colorButtonOff_lack, colorEffectButtonOff_lack);
    }

    static void ShowButton(Node button, bool on, params ReadOnlySpan<string> plates)
    {
        button.Touchable = on;
        button.Get<Sprite>().Image = on ? "btn_up_on" : "btn_up_off";
        foreach (string plate in plates) button.Child<Sprite>(plate).Image = on ? "panel_btn_strength_on" : "panel_btn_strength_off";
        Label caption = button.Child<Label>("Label");
        (caption.Colour, caption.Outline) = (on ? colorButtonOn : colorButtonOff, colorEffectButton);
    }

    /// <summary>The attack now and after the next step.</summary>
    void TavinAttackInfoUpdate(battle_unit hero)
    {
        bool isMax = Enhance >= HeroGrowth.HighestEnhance;
        beforeAttack.Text = Num.MarkNum(hero.Attack);
        afterAttack.Text = isMax ? "Max" : Num.MarkNum(hero.nextAttack);
        // At the highest enhance there is no next value: the word Max takes the place of the
        // present attack, and the arrows go.
        beforeAttack.Node.Active = deco.Active = !isMax;
        afterAttack.Node.Position = isMax ? beforeAttack.Node.Position : new(190, 0);
    }

    /// <summary>
    /// An index past either end gives the nearest block. The row mustn't be empty, because
    /// Math.Clamp throws when the upper bound is below the lower.
    /// </summary>
    static Node NextBlock(IReadOnlyList<Node> blocks, int at) => blocks[Math.Clamp(at, 0, blocks.Count - 1)];

    /// <summary>Lights fly to the block that has just been lit.</summary>
    void Celebrate(IReadOnlyList<Node> blocks, int at)
    {
        Node block = NextBlock(blocks, at);
        // The effect is made at its first use and then kept, so later steps only move it to their
        // block and play it again.
        enhanceEffect ??= PrefabManager.Ins.PF_EnhanceEffect2!.Make(Node).Get<Effect>();
        enhanceEffect.Node.WorldPosition = block.WorldPosition;
        EffectManager.EffectLayerSettingInPanel(enhanceEffect.Node, 1);
        enhanceEffect.Play();
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_ENHANCE_EFFECT);
        block.Bounce();
    }

    protected override void OnShown() => Run(DecoEffect());

    /// <summary>A sparkle runs over the arrows, again and again.</summary>
    IEnumerator DecoEffect()
    {
        // The order of the children matters: 0 to 2 are the places the sparkle visits in turn, and
        // 3 is the sparkle itself.
        Node sparkle = deco.Children[3];
        for (int i = 0; ; i = (i + 1) % 3)
        {
            // The last round's fade is stopped before the sparkle moves, so it can't go on
            // changing the alpha at the new place. A fade in and out takes half a second of each
            // one-second round.
            Host.Tweens.Kill(sparkle);
            sparkle.Position = deco.Children[i].Position;
            sparkle.Alpha = 0;
            sparkle.FadeTo(1, 0.25).Eased(Ease.OutSine).Loops(2, Loop.Yoyo);
            yield return wts;
            yield return wts;
        }
    }
}
