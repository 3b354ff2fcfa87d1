namespace Game;

/// <summary>The ranks of the hero's evolutions, as pictures name them: n at first, sss at last.</summary>
static class HeroRank
{
    static readonly string[] Names = ["n", "nr", "r", "sr", "ssr", "ur", "uur", "s", "ss", "sss"];

    public static string Of(int evolution) => Names[evolution >= 0 && evolution < Names.Length ? evolution : 0];
}
