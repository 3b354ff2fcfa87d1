using System.Globalization;
using System.Numerics;
using Engine;
using Model;

namespace Game;

/// <summary>
/// A fighter: its figure, its values, and for the hero the two companions that follow him. One fighter serves for all monsters.
/// </summary>
public partial class UnitCtr : Component
{
    const string Plain = "Char_1";
    const int Skins = 4;

    /// <summary>The share of their drawn size at which giants stand beside the hero without hiding their own faces behind him.</summary>
    const float Giant = 0.7f;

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
        foreach (Effect dust in deadEffect.Node.All<Effect>()) dust.Space = BattleSceneManager.Ins.damagePanel();
    }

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
        Dress(skeleton_id, skin, 0.4f * (_playerType == PlAYER_TYPE.MONSTER ? 1 : Giant));
        Become(new battle_unit(_hp), _playerType);
    }

    /// <summary>A boss that strikes back. Like all monsters it is drawn facing the hero.</summary>
    public void SetUnit(BigInteger _attack, BigInteger _hp, PlAYER_TYPE _playerType, int skeleton_id)
    {
        Dress(skeleton_id, Plain, (isExpedition ? 0.6f : 0.4f) * Giant);
        Become(new battle_unit(_attack, _hp), _playerType);
    }

    /// <summary>Takes over the present party.</summary>
    public void SetFriend() => p_unit_list = BattleSceneManager.Ins.joinUnitList;

    void Dress(int skeleton_id, string skin, float scale)
    {
        if (skeleton_id <= 0) return;
        skelAni.Show(LoadAssetBundle.GetSkeletonData("Unit", skeleton_id.ToString(CultureInfo.InvariantCulture)) ?? StandIn.New(), skin, scale);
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
