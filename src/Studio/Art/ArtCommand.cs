using System.Diagnostics;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Engine;

namespace Studio;

/// <summary>
/// "art [BUNDLE…]": makes the bundles with all pictures and figures, or only those named, as far as something has changed.
/// "skeletons": makes the same bundles without pictures, into a folder of their own, for tests.
/// </summary>
static class ArtCommand
{
    public static int Run(string[] bundles) => Make(bundles, pictures: true, Project.Build("assetbundle"), Project.Build("packaged"));

    public static int Skeletons(string[] bundles) => Make(bundles, pictures: false, Project.Build("skeletons"), Project.Build("skeletons"));

    static int Make(string[] bundles, bool pictures, string folder, string packaged)
    {
        var watch = Stopwatch.StartNew();
        string tools = Step.Hash([Project.Source("Studio/Art"), Project.Source("Engine/Bundles/BundleFile.cs"), Project.Source("Engine/Bundles/Atlas.cs"), Project.Source("Engine/Figures/SkeletonFile.cs")]);
        bool large = pictures && ContentBuild.IsLarge;
        if (large) tools += " large";
        var recipes = new ArtRecipes(new ArtLibrary(Project.Content("art/lib")), pictures, large).All()
            .Where(r => bundles.Length == 0 || bundles.Contains(r.Bundle)).ToList();
        int made = Progress.Make("pictures", recipes, recipe => recipe.Run(tools));
        lock (BundleList.Turn)
        {
            Parallel.ForEach(recipes.GroupBy(r => r.Bundle), bundle =>
            {
                string target = Path.Combine(bundle.Key == ArtRecipes.Packaged ? packaged : folder, bundle.Key + Bundle.Suffix);
                Step.Run(target, Step.Hash(bundle.Select(r => r.File + ".stamp")), () => Recipe.Join(bundle.Select(r => r.File), target));
            });
            if (pictures) BundleList.Write();
        }
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(pictures ? "art" : "skeletons")}: {made} of {recipes.Count} made in {watch.Elapsed.TotalSeconds:0.0} s"));
        return 0;
    }
}

/// <summary>The list of all bundles that the server tells its clients, with a version that changes with the contents.</summary>
static class BundleList
{
    /// <summary>Pictures and sounds are made side by side; one at a time puts its bundles there and lists them.</summary>
    public static readonly Lock Turn = new();

    // One without a stamp was left half made: whoever makes it now lists it afterwards.
    public static void Write()
    {
        var rows = Directory.EnumerateFiles(Project.Build("assetbundle"), "*" + Bundle.Suffix).Where(file => File.Exists(file + ".stamp")).Order(StringComparer.Ordinal).Select(file =>
        {
            int version = BitConverter.ToInt32(SHA256.HashData(Encoding.UTF8.GetBytes(File.ReadAllText(file + ".stamp")))) & int.MaxValue;
            return string.Create(CultureInfo.InvariantCulture, $$"""{"assetbundle_name":"{{Path.GetFileNameWithoutExtension(file)}}","version_no":{{version}}}""");
        });
        Directory.CreateDirectory(Project.Build("data"));
        File.WriteAllText(Project.Build("data/bundles.json"), $$"""{"lx_assetbundle":[{{string.Join(',', rows)}}]}""");
    }
}
