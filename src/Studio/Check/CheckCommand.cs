namespace Studio;

/// <summary>"check": looks over everything in <c>content/</c> without starting the game and prints what is wrong.</summary>
static class CheckCommand
{
    public static int Run(string[] _)
    {
        ContentBuild.UpdateForTests();
        var tables = Tables.Build();
        List<string> faults = [.. DataCheck.Faults(tables), .. SoundCheck.Faults(tables), .. ArtCheck.Faults(), .. LayoutCheck.Faults(tables)];
        foreach (string fault in faults) Console.WriteLine(fault);
        Console.WriteLine(faults.Count == 0 ? "check: all well" : $"check: {faults.Count} faults");
        return faults.Count == 0 ? 0 : 1;
    }
}
