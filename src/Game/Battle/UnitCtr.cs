using System.Numerics;

namespace Game;

/// <summary>
/// A fighter: its figure, its values, and for the hero the two companions that follow him. One fighter serves for all monsters.
/// </summary>
public partial class UnitCtr : Component
{
    const string Plain = "Char_1";
    const int Skins = 4;

    /// <summary>Figures drawn higher than this are giants. They are shown smaller than drawn, or the hero would hide their faces.</summary>
    const float GiantHeight = 600, Giant = 0.7f;

    /// <summary>A boss who is no giant towers over others of its kind.</summary>
    const float Leader = 1.5f;

    protected FigureView skelAni = null!;
    protected battle_unit? battle_unit;
    protected FigureView? friendAnimation1, friendAnimation2;
    protected List<p_unit> p_unit_list = [];

    /// <summary>The buffs of the player whom an arena fighter fights for.</summary>
    protected p_buff? p_arenaBuff;

    /// <summary>The expedition is fought.</summary>
    protected bool isExpedition;

    /// <summary>The fighter's values; none before it was first set up.</summary>
    public battle_unit? GetBattleUnit() => battle_unit;

    public bool isMonster() => battle_unit?.playerType is PlAYER_TYPE.MONSTER or PlAYER_TYPE.BOSS or PlAYER_TYPE.GOLDGIA or PlAYER_TYPE.EXPEDITION_BOSS;

    public bool isArena() => battle_unit?.playerType is PlAYER_TYPE.ATTACKER or PlAYER_TYPE.DEFFENDER;

    bool isPlayer => battle_unit?.playerType == PlAYER_TYPE.PLAYER;

    protected override void OnCreated()
    {
        UISetting();
        friendAnimation1 = Node.Parent!.Find<FigureView>("Friend_0");
        friendAnimation2 = Node.Parent.Find<FigureView>("Friend_1");
        EventRegister();
    }

    /// <summary>Finds what every fighter is made of.</summary>
    protected void UISetting()
    {
        skelAni = Node.Get<FigureView>();
        trnDmage = Child("Damage");
        goTxtDamage = Child("Damage/LabelDamage");
        damageNumberCtrList.Add(goTxtDamage.Get<DamageNumberCtr>());
        deadEffect = Child<Effect>("PF_DeadEffect");
        foreach (Effect dust in deadEffect.Node.All<Effect>()) dust.Space = BattleSceneManager.Ins.battleBackGroundCtr.GetBgTrn();
    }

    /// <summary>The number of a monster's figure, which is also that of its name.</summary>
    public int FigureId { get; private set; }

    /// <summary>The hero, with all his bonuses. His figure is the worn costume's.</summary>
    public void SetUnit()
    {
        battle_unit = new battle_unit(Data.p_tavin);
        SetFriend();
        AttackEffectSet();
        StatCal(false);
        SaveStrength();
    }

    /// <summary>A monster that only takes hits.</summary>
    /// <param name="skeleton_id">Its figure; 0 keeps the one before.</param>
    /// <param name="_isDungeon">An ordinary monster then wears any of its skins.</param>
    public void SetUnit(BigInteger _hp, PlAYER_TYPE _playerType, int skeleton_id, bool _isDungeon)
    {
        string skin = !_isDungeon ? Plain : _playerType == PlAYER_TYPE.MONSTER ? $"Char_{Host.Random.Next(Skins) + 1}" : skelAni.Skin;
        Dress(skeleton_id, skin, 0.4f, _playerType == PlAYER_TYPE.MONSTER ? 1 : Leader);
        Become(new battle_unit(_hp), _playerType);
    }

    /// <summary>A boss that strikes back. Like all monsters it is drawn facing the hero.</summary>
    public void SetUnit(BigInteger _attack, BigInteger _hp, PlAYER_TYPE _playerType, int skeleton_id)
    {
        Dress(skeleton_id, Plain, isExpedition ? 0.6f : 0.4f, Leader);
        Become(new battle_unit(_attack, _hp), _playerType);
    }

    /// <summary>Takes over the present party.</summary>
    public void SetFriend() => p_unit_list = BattleSceneManager.Ins.joinUnitList;

    /// <param name="leader">How much larger it is shown if it is no giant.</param>
    void Dress(int skeleton_id, string skin, float scale, float leader)
    {
        if (skeleton_id <= 0) return;
        FigureId = skeleton_id;
        SkeletonData figure = LoadAssetBundle.GetSkeletonData("Unit", $"{skeleton_id}") ?? StandIn.New();
        figure.Scale = 0.4f;
        skelAni.Show(figure, skin, scale * (figure.Frame.Height > GiantHeight ? Giant : leader));
        AddSkeletonEvent();
    }

    // Whoever was dying here is forgotten: the new one must not end with his death.
    void Become(battle_unit unit, PlAYER_TYPE type)
    {
        dying?.Stop();
        unit.playerType = type;
        battle_unit = unit;
        if (isMonster()) Events.PostNotification(EVENT_TYPE.MONSTER_HP_UPDATE, this, unit.Hp, unit.MaxHp);
    }
}
