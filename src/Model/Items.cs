namespace Model;

/// <summary>Items that rules name.</summary>
public static class Items
{
    public const int Dia = 710101, Elixir = 710102, Gold = 710103, HighElixir = 710106, GuildCoin = 710112, Waffle = 710118, Cake = 710119;
}
