namespace Studio;

/// <summary>"tables": writes <c>build/data</c>, the numbers and texts that game and server load.</summary>
static class TablesCommand
{
    public static int Run(string[] _)
    {
        string folder = Project.Build("data");
        // The program that runs counts, not its sources: they may be younger.
        string program = $"{typeof(TablesCommand).Module.ModuleVersionId} {typeof(Model.ReferenceData).Module.ModuleVersionId} ";
        bool ran = Step.Run(folder, program + Step.Hash([Project.Content("tables"), Project.Content("texts")]), () =>
        {
            var tables = Tables.Build();
            Texts.Write(Path.Combine(folder, "texts"));
            File.WriteAllText(Path.Combine(folder, "reference.json"), tables.Reference);
            File.WriteAllText(Path.Combine(folder, "server.json"), tables.Server);
        });
        Console.WriteLine(ran ? "tables: made" : "tables: unchanged");
        return 0;
    }
}
