namespace Model;

/// <summary>Rows of the world's tables that rules name. <see cref="Items"/>, <see cref="MissionId"/> and <see cref="State.OPTION"/> are the other such lists.</summary>
public static class Ids
{
    /// <summary>The hero's active skill.</summary>
    public const int AnimaRise = 261001;

    /// <summary>What every hero owns from the start. The costume's id is that of the family, which both genders share.</summary>
    public const int BaseCostume = 1000011, FirstCompanion = 111001;

    /// <summary>The costume whose face stands for players who have chosen none.</summary>
    public const int UsualFace = 100011;

    /// <summary>Equipment that acts by itself: takes gift boxes, strikes with the hero, pays for twenty bosses.</summary>
    public const int GiftNet = 751101, FistOfPatience = 752101, NotebookOfTwenty = 753101;

    /// <summary>Lands. Those of golems are counted from the first quarry.</summary>
    public const int FirstLand = 310101, ArenaLand = 310103, FirstQuarry = 320001, ExpeditionLand = 320102;

    /// <summary>The guild's treasure that adds places for members.</summary>
    public const int LongTable = 7103;

    /// <summary>The shop's offer that spares advertisements for a time.</summary>
    public const int AdFreeOffer = 7811001;
}

/// <summary>Missions that the game or the server counts for.</summary>
public static class MissionId
{
    // Each day.
    public const int AllDone = 810101, AttackersToday = 810102, GolemVisits = 810103, Waffles = 810104, MemoryBoxes = 810106, KillsToday = 810107;

    // For good.
    public const int CommunityVisit = 810201, GoldGained = 810206, DiaGained = 810207, ElixirGained = 810208, GolemKills = 810211;
    public const int AttackerSummons = 810215, DefenderSummons = 810216, AncientSummons = 810217;
    public const int HornsUsed = 810220, HornsGained = 810221, AttackersCalled = 810222;
    public const int NameplatesUsed = 810224, NameplatesGained = 810225, DefendersCalled = 810226;

    // The guild's.
    public const int GuildGiftBoxes = 7302, GuildWaffles = 7303, GuildParcels = 7304, GuildKills = 7306;

    /// <summary>Those that count calls of this family of summons, by whatever is given for them.</summary>
    public static ReadOnlySpan<int> OfSummons(int family) => family switch
    {
        Summons.Attackers => [AttackersToday, AttackerSummons, AttackersCalled],
        Summons.Defenders => [DefenderSummons, DefendersCalled],
        Summons.Ancient => [AncientSummons],
        _ when Summons.IsByHorn(family) => [AttackersCalled, HornsUsed],
        _ when Summons.IsByNameplate(family) => [DefendersCalled, NameplatesUsed],
        _ => [],
    };

    /// <summary>Those that count how much of an item comes in.</summary>
    public static ReadOnlySpan<int> OfGains(int item) => item switch
    {
        Items.Gold => [GoldGained],
        Items.Elixir => [ElixirGained],
        Items.Dia => [DiaGained],
        Items.Waffle => [Waffles, GuildWaffles],
        _ when Items.IsHorn(item) => [HornsGained],
        _ when Items.IsNameplate(item) => [NameplatesGained],
        _ when Items.IsParcel(item) => [GuildParcels],
        _ => [],
    };

    public static bool IsGuilds(int mission) => mission is GuildGiftBoxes or GuildWaffles or GuildParcels or GuildKills;
}

/// <summary>Families of summons.</summary>
public static class Summons
{
    /// <summary>Those that are sold.</summary>
    public const int Attackers = 9000, Defenders = 9100, Ancient = 9200;

    /// <summary>The offers for an advertisement, one of each family.</summary>
    public static readonly int[] ForAds = [9004, 9104, 9204];

    /// <summary>From one of them to the next of its family.</summary>
    public static readonly TimeSpan AdPause = TimeSpan.FromHours(3);

    /// <summary>Those of horns and of nameplates, one for each rank.</summary>
    public static bool IsByHorn(int family) => family / 100 == 81;

    /// <inheritdoc cref="IsByHorn"/>
    public static bool IsByNameplate(int family) => family / 100 == 82;
}
