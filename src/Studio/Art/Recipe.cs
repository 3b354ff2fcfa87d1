using System.Security.Cryptography;
using System.Text;
using Engine;

namespace Studio;

/// <summary>One part of a bundle, made and kept by itself so that a change makes anew only what it touches.</summary>
/// <param name="Sources">All that it is made from, as text.</param>
sealed record Recipe(string Bundle, string Name, string Sources, Action<BundleWriter> Make, string Folder = "art")
{
    public string File => Project.Build($"{Folder}/{Bundle}/{Name}{Engine.Bundle.Suffix}");

    /// <param name="tools">Stamp of the code that makes it.</param>
    public bool Run(string tools) =>
        Step.Run(File, Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(tools + Sources))), () =>
        {
            var writer = new BundleWriter();
            try { Make(writer); }
            catch (Exception e) when (e is FormatException or ArgumentException) { throw new FormatException($"{Name}: {e.Message}", e); }
            writer.Save(File);
        });

    /// <summary>Puts the parts of a bundle together. Atlases that several parts share become one.</summary>
    public static void Join(IEnumerable<string> parts, string target)
    {
        var writer = new BundleWriter();
        var atlases = new Dictionary<string, List<byte[]>>();
        foreach (string file in parts)
        {
            using var part = Engine.Bundle.Open(file);
            foreach (var kind in Enum.GetValues<AssetKind>())
                foreach (string name in part.Names(kind))
                {
                    byte[] content = part.Bytes(kind, name)!;
                    if (kind != AssetKind.Atlas) writer.Add(kind, name, content);
                    else if (atlases.TryGetValue(name, out var others)) others.Add(content);
                    else atlases[name] = [content];
                }
        }
        foreach (var (name, contents) in atlases) writer.Add(AssetKind.Atlas, name, Atlas.Write([.. contents.SelectMany(Atlas.Entries)]));
        writer.Save(target);
    }
}
