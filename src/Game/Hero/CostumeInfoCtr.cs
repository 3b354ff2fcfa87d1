using System.Numerics;

namespace Game;

/// <summary>A costume in the list: bought for dia, then worn, and raised with elixir or high elixir.</summary>
public sealed partial class CostumeInfoCtr : Component
{
    readonly LevelPrices prices = new();

    r_costume r_costume = null!;
    r_option r_option = null!;

    /// <summary>The player's one; none until it is bought.</summary>
    p_costume? p_costume;

    /// <summary>The levels that the player would like to buy at once, and those that each button offers.</summary>
    int levelUp = 1, ableLevelUp, ableHighLevelUp;

    BigInteger cost;
    bool isBuy, isLevelup, isHighLevelup;

    public r_costume Costume => r_costume;
    public bool IsMine => p_costume != null;
    public bool CanBuy => isBuy;
    public bool IsWorn => p_costume is { Wear: 1 };

    /// <summary>The elixir that it brings, as a fixed-point number; before it is bought, that of its first level.</summary>
    public BigInteger Gift => BonusRule.Of(r_costume, Math.Max(Level, 1));

    int Level => p_costume?.Costume_Level ?? 0;
    bool isWearAble => p_costume is { Wear: 0 };

    static BigInteger Elixir => Data.GetMarkItemAmount(Items.Elixir);
    static BigInteger HighElixir => Data.GetMarkItemAmount(Items.HighElixir);

    public void init(r_costume costume)
    {
        r_option = Data.r_option_list.Single(o => o.option_id == OPTION.ELIXIR_GET_UP);
        UISetting();
        SetCostume(costume);
    }

    void UISetting()
    {
        FindWidgets();
        OnClick("ButtonBuy", BuyCostume);
        OnClick("ButtonWear", CostumeWear);
        OnClick("ButtonElixirEnhance", CostumeEnhance);
        OnClick("ButtonHighElixirEnhance", CostumeEnhanceHigh);
        OnClick("ButtonView", ViewSkeleton);
        Events.AddListener(OnEvent, EVENT_TYPE.COSTUME_WEAR, EVENT_TYPE.GET_ELIXIR, EVENT_TYPE.GET_DIA, EVENT_TYPE.GET_ITEM, EVENT_TYPE.GET_HIGH_ELIXIR);
    }

    void SetCostume(r_costume costume)
    {
        r_costume = costume;
        Child<LabelTranslationCtr>("LabelName").SetTranslation(costume.costume_name_tk);
        Child<LabelTranslationCtr>("LabelOption").SetTranslation(r_option.option_text_tk);
        Child("LabelValue").StandBehind(Child<Label>("LabelOption"));
        InfoUpdate();
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        if (type == EVENT_TYPE.COSTUME_WEAR)
            SetCostume(Data.r_costume_list.Single(c => c.origin_id == r_costume.origin_id && c.gender == Data.p_account.gender));
        else if (Node.IsShown) CostInfoUpdate();
    }

    protected override void OnShown()
    {
        if (r_costume != null) CostInfoUpdate();
    }

    /// <summary>Shows the costume as it is now.</summary>
    public void InfoUpdate()
    {
        p_costume = Data.p_costume_list.GetValueOrDefault(r_costume.costume_id);
        PlayerInfoUpdate();
        CostInfoUpdate();
    }

    /// <summary>Chooses the step: 1, 10 or 100 levels at once.</summary>
    public void TabClick(int step)
    {
        levelUp = step;
        CostInfoUpdate();
    }

    /// <summary>Works out what the purse allows. Of high elixir a level costs one.</summary>
    void CostInfoUpdate()
    {
        isBuy = p_costume == null && Data.GetMarkItemAmount(r_costume.item_id) >= r_costume.costume_amount;
        if (p_costume != null)
        {
            prices.Set(r_costume, Level, r_costume.HighestLevel, r_costume.CostAt, r_costume.costume_cost_glowth);
            (isLevelup, ableLevelUp, cost) = prices.Offer(levelUp, Elixir);
            (isHighLevelup, ableHighLevelUp) = prices.OfferForHighElixir(levelUp);
        }
        CostUIUpdate();
    }
}
