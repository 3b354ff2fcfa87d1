using System.Numerics;

namespace Game;

/// <summary>The bar at the top: level and name, the balances with what they just gained or lost, and the ways to profile, shop and help.</summary>
public sealed partial class TopInfoCtr : Component, IPanel
{
    BalanceLabel labelGoldAmount = null!, labelElixirAmount = null!, labelDiaAmount = null!;
    GainLabel labelGoldGet = null!, labelElixirGet = null!, labelDiaGet = null!, labelExpGet = null!;
    Label? labelAccountLevel;
    Sprite spriteAccountExp = null!;

    /// <summary>Shows everything as it is now. The first call sets the bar up.</summary>
    public void Init()
    {
        if (labelAccountLevel == null) SetUp();
        UpdateNickname();
        UpdateGoldInfo();
        UpdateLevelExpInfo();
        UpdateElixirInfo();
        UpdateDiaInfo();
        UpdateProfileIcon();
    }

    void SetUp()
    {
        labelAccountLevel = Child<Label>("LabelAccountLevel");
        spriteAccountExp = Child<Sprite>("AccountExp/ForeSprite");
        labelGoldAmount = new(Child<Label>("Gold/LabelAmount"));
        labelElixirAmount = new(Child<Label>("Elixir/LabelAmount"));
        labelDiaAmount = new(Child<Label>("Dia/LabelAmount"));
        labelGoldGet = new(Child<Label>("Gold/LabelGet"));
        labelElixirGet = new(Child<Label>("Elixir/LabelGet"));
        labelDiaGet = new(Child<Label>("Dia/LabelGet"));
        labelExpGet = new(Child<Label>("AccountExp/LabelGet"));
        Buttons();
        EventRegister();
    }

    public void UpdateGoldInfo() => labelGoldAmount.Show(Data.GetMarkItemAmount(Items.Gold));
    public void UpdateDiaInfo() => labelDiaAmount.Show(Data.GetMarkItemAmount(Items.Dia));

    public void UpdateElixirInfo()
    {
        if (labelAccountLevel != null) labelElixirAmount.Show(Data.GetMarkItemAmount(Items.Elixir));
    }

    public void UpdateResourceInfo()
    {
        UpdateGoldInfo();
        UpdateElixirInfo();
        UpdateDiaInfo();
    }

    public void UpdateLevelExpInfo()
    {
        p_account account = Data.p_account;
        labelAccountLevel!.SetText($"Lv.{account.Player_Level}");
        // The guild's treasure has brought this level nearer, as it does the next one.
        long begins = account.cur_exp - (Data.p_guild_treasure_list.Find(t => t.treasure_id == p_account.ExpTreasure)?.treasure_value ?? 0);
        long gained = account.player_exp - begins;
        spriteAccountExp.FillSmoothly(gained <= 0 ? 0 : (float)gained / (account.next_exp - begins));
    }

    public void UpdateNickname() => Child<Label>("LabelNickname").Text = Data.p_account.nickname;

    public void UpdateProfileIcon() => ProfileIcon.Show(Child<Sprite>("TavinIconSprite/Sprite"), Child<Sprite>("TavinIconSprite"));

    // Without a quest monsters have no gold.
    public void GetGoldEffect(BigInteger amount, bool isPlus)
    {
        if (!amount.IsZero) labelGoldGet.Show(Num.MarkNum(amount), isPlus);
    }

    public void GetElixirEffect(BigInteger amount, bool isPlus) => labelElixirGet.Show(Num.MarkNum(amount), isPlus);
    public void GetDiaEffect(BigInteger amount, bool isPlus) => labelDiaGet.Show($"{amount}", isPlus);
    public void GetExpEffect(int exp) => labelExpGet.Show($"{exp}", isPlus: true);
}
