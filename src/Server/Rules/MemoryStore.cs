using System.Numerics;
using Model;
using static Model.State;

namespace Server;

/// <summary>The store in which memory stones gather while the player owns the notebook. It knows when it will be full.</summary>
static class MemoryStore
{
    /// <summary>The game's clock may be this much ahead.</summary>
    const int Tolerance = 2;

    /// <summary>Begins to fill it.</summary>
    public static void Empty(Session s) => Fill(s, FillingTime(s));

    /// <summary>The stones in it now.</summary>
    public static BigInteger Gathered(Session s)
    {
        int all = FillingTime(s);
        return EquipRule.Stones(Math.Clamp(all - Left(s) + Tolerance, 0, all), s.Option(OPTION.MEMORYSTONE_GET_UP_PS));
    }

    /// <summary>Counts a bonus at once that the game will report a moment later. A larger store stays as full as it was.</summary>
    public static void Raise(Session s, OPTION option, BigInteger by)
    {
        if (option is not (OPTION.MEMORYSTONE_STORAGE_UP or OPTION.MEMORYSTONE_GET_UP_PS) || by.IsZero) return;
        int before = FillingTime(s);
        s.Save(s.New("p_option", (int)option), ("value", s.Option(option) + by));
        if (option == OPTION.MEMORYSTONE_STORAGE_UP) Fill(s, (int)((long)Left(s) * FillingTime(s) / before));
    }

    /// <summary>It was emptied while the clock was ahead: it fills from now on.</summary>
    public static void SetRight(Session s)
    {
        if (Left(s) > FillingTime(s)) Empty(s);
    }

    static int FillingTime(Session s) => EquipRule.FillingTime(s.Option(OPTION.MEMORYSTONE_STORAGE_UP));

    static int Left(Session s) => (int)Math.Max(0, (s.Get("p_equip_memorystone").Date("max_time") - s.Now).TotalSeconds);

    static void Fill(Session s, int seconds) => s.Save(s.Get("p_equip_memorystone"), ("max_time", s.Now.AddSeconds(seconds)));
}
