namespace Studio;

/// <summary>"tables": writes <c>build/data</c>, the numbers and texts that game and server load.</summary>
static class TablesCommand
{
    public static int Run(string[] _)
    {
        string folder = Project.Build("data");
        bool ran = Step.Run(folder, [Project.Content("tables"), Project.Content("texts"), Project.Source("Studio/Tables"), Project.Source("Model/ReferenceData.cs")], () =>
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
