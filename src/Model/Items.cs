namespace Model;

/// <summary>Items that rules name.</summary>
public static class Items
{
    public const int Dia = 710101, Elixir = 710102, Gold = 710103, SoulStone = 710104, Essence = 710105, HighElixir = 710106, MemoryStone = 710107, GuildCoin = 710112, Waffle = 710118, Cake = 710119;

    /// <summary>Whether only the server changes the item's balance: the game sends what came in, not what there is now.</summary>
    public static bool IsCountedByServer(int item) => item is Dia or Waffle or Cake;
}
