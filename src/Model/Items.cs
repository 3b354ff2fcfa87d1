namespace Model;

/// <summary>Items that rules name.</summary>
public static class Items
{
    public const int Dia = 710101, Elixir = 710102, Gold = 710103, SoulStone = 710104, Essence = 710105, HighElixir = 710106, MemoryStone = 710107;
    public const int GolemTicket = 710108, ExpeditionTicket = 710109, ArenaTicket = 710110;
    public const int ArenaCoin = 710111, GuildCoin = 710112, HalfSilver = 710113, Plank = 710115, Nail = 710116, Brick = 710117, Waffle = 710118, Cake = 710119;
    public const int Ladder = 710120, CompanionTicket = 710127, AncientTicket = 710128;
    public const int RoadsideBox = 710220;
    public const int AttackCandy = 710308, SpringHeel = 710309, GoldPurse = 710310, SummonAdPass = 710311, GiftAdPass = 710312, ExploreShortcut = 710313;

    /// <summary>Whether only the server changes the item's balance: the game sends what came in, not what there is now.</summary>
    public static bool IsCountedByServer(int item) => item is Dia or Waffle or Cake;

    /// <summary>Horns, which call attacking companions.</summary>
    public static bool IsHorn(int item) => item is >= 710201 and <= 710207;

    /// <summary>Nameplates, which defending companions move in behind.</summary>
    public static bool IsNameplate(int item) => item is >= 710208 and <= 710214;

    /// <summary>Parcels that guilds collect; the empty one doesn't count.</summary>
    public static bool IsParcel(int item) => item is >= 710218 and <= 710226 and not 710223;
}
