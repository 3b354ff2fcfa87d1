/*
 * Draws a quest's row: its level, its payment, the button that sells levels and the effect after a
 * purchase. FindWidgets fills the fields that the other methods write to, so it runs before them.
 * The amounts are worked out elsewhere in the class: QuestCostInfoUpdate sets LevelUp, costGold
 * and AddrewardGold, and only then may QuestCostUIUpdate show them. QuestRewardUIUpdate likewise
 * relies on rewardGold being up to date.
 */
using System.Numerics;
using SkiaSharp;

namespace Game;

public sealed partial class QuestCtr
{
    static readonly SKColor colorCostOn = new(93, 43, 1), colorCostOff = new(216, 61, 69), colorAddRewardOff = new(52, 52, 52);
    static readonly SKColor colorAddRewardLineOn = new(255, 255, 255), colorAddRewardLineOff = new(255, 255, 255);

    Sprite icon = null!, frame = null!, bar = null!, button = null!, costPlate = null!;
    Label level = null!, rewardText = null!, timeText = null!, gainText = null!, costText = null!;
    LabelTranslationCtr questName = null!;
    Node levelMax = null!, coin = null!;
    Effect? enhanceEffect;

    /// <summary>What the button says now: texts are made only when their numbers change.</summary>
    (BigInteger Gain, int Levels, BigInteger Cost)? said;

    /// <summary>
    /// Runs once for a row, at its first init; a second run would add another translation component
    /// to the name.
    /// </summary>
    void FindWidgets()
    {
        frame = Child<Sprite>("SpriteQuestBG");
        icon = Child<Sprite>("SpriteQuestBG/SpriteQuest");
        level = Child<Label>("SpriteLevel/Label");
        questName = Child("LabelName").Add<LabelTranslationCtr>();
        rewardText = Child<Label>("TimeBar/LabelGetGold");
        coin = Child("TimeBar/Coin");
        timeText = Child<Label>("TimeBar/LabelTime");
        bar = Child<Sprite>("TimeBar/ForeSprite");
        button = Child<Sprite>("ButtonLevelUp");
        gainText = Child<Label>("ButtonLevelUp/LabelAddLevelGold");
        costPlate = Child<Sprite>("ButtonLevelUp/Cost");
        costText = Child<Label>("ButtonLevelUp/Cost/Label");
        levelMax = Child("LevelMax");
    }

    /// <summary>
    /// For a quest without a level, the first level pays the present reward, so place k of the list
    /// belongs to k + 1 levels: buying 10 shows place 9, and buying 1 shows rewardGold itself.
    /// </summary>
    void QuestCostUIUpdate()
    {
        levelMax.Active = IsMax;
        button.Node.Active = !IsMax;
        // What it pays more than now. Before its first level it pays nothing, and shows what the first one will pay.
        BigInteger gain = Level > 0 ? AddrewardGold - rewardGold : LevelUp > 1 ? addRewardGoldList[LevelUp - 1] : rewardGold;
        var now = (gain, LevelUp, costGold);
        if (said != now)
        {
            said = now;
            gainText.Text = Message.GetMessage("QUEST_LEVEL_GAIN", [$"{LevelUp}", Num.MarkNum(gain)]);
            costText.Text = Num.MarkNum(costGold);
        }
        // Until prices are there costGold is 0, which any amount of gold would cover; the first
        // test keeps the button off. ClickLevelUp relies on this flag too.
        isLevelUpAble = prices > 0 && Gold >= costGold;
        button.Image = isLevelUpAble ? "btn_up_on" : "btn_up_off";
        costPlate.Image = isLevelUpAble ? "panel_btn_strength_on" : "panel_btn_strength_off";
        gainText.Colour = isLevelUpAble ? colorCostOn : colorAddRewardOff;
        gainText.Outline = isLevelUpAble ? colorAddRewardLineOn : colorAddRewardLineOff;
        costText.Colour = isLevelUpAble ? colorCostOn : colorCostOff;
    }

    void QuestLevelUpdate()
    {
        level.Text = $"Lv.{Level}";
        frame.Colour = icon.Colour = Level == 0 ? SKColors.Gray : SKColors.White;
    }

    void QuestRewardUIUpdate() => rewardText.Text = Num.MarkNum(rewardGold);

    void EnhanceEffectPlay()
    {
        // Made at the first purchase and kept, so later ones only play it again.
        if (enhanceEffect == null)
        {
            Node effect = PrefabManager.Ins.PF_EnhanceEffect2!.Make(Node);
            effect.Position = frame.Node.Position;
            enhanceEffect = effect.Get<Effect>();
            EffectManager.EffectLayerSettingInPanel(effect, 1);
        }
        enhanceEffect.Play();
    }
}
