using System.Text;

namespace Engine;

/// <summary>What an asset of a bundle is. A getter finds only assets of its own kind.</summary>
public enum AssetKind : byte { Text, Data, Sound, Picture, Atlas }

/// <summary>The layout of a bundle on disk: a table of assets, then their contents one after the other.</summary>
static class BundleFile
{
    const uint Mark = 0x31425254; // "TRB1"

    public readonly record struct Place(long Offset, int Length);

    public static void Write(Stream stream, IReadOnlyCollection<KeyValuePair<(AssetKind Kind, string Name), byte[]>> assets)
    {
        var table = new MemoryStream();
        using var writer = new BinaryWriter(table, Encoding.UTF8);
        foreach (var ((kind, name), content) in assets)
        {
            writer.Write((byte)kind);
            writer.Write(name);
            writer.Write(content.Length);
        }
        writer.Flush();
        using var head = new BinaryWriter(stream, Encoding.UTF8, leaveOpen: true);
        head.Write(Mark);
        head.Write((int)table.Length);
        head.Write(table.GetBuffer(), 0, (int)table.Length);
        foreach (var (_, content) in assets) head.Write(content);
    }

    /// <summary>Where each asset lies, by its kind and then its name. Whatever is wrong with the table is an <see cref="InvalidDataException"/>.</summary>
    public static Dictionary<string, Place>[] ReadTable(Stream stream)
    {
        try { return ReadEntries(stream); }
        catch (Exception e) when (IsDamage(e)) { throw new InvalidDataException("The bundle's table is damaged.", e); }
    }

    /// <summary>What a file's damaged content makes its reader throw.</summary>
    public static bool IsDamage(Exception e) => e is IOException or ArgumentException or FormatException or IndexOutOfRangeException or OverflowException;

    static Dictionary<string, Place>[] ReadEntries(Stream stream)
    {
        using var reader = new BinaryReader(stream, Encoding.UTF8, leaveOpen: true);
        if (stream.Length < 8 || reader.ReadUInt32() != Mark) throw new InvalidDataException("This file is no bundle.");
        long end = 8L + reader.ReadInt32(), offset = end;
        if (end < 8 || end > stream.Length) throw new InvalidDataException("The bundle's table is cut off.");
        var places = new Dictionary<string, Place>[Enum.GetValues<AssetKind>().Length];
        for (int kind = 0; kind < places.Length; kind++) places[kind] = [];
        while (stream.Position < end)
        {
            int kind = reader.ReadByte();
            string name = reader.ReadString();
            int length = reader.ReadInt32();
            if (length < 0 || offset + length > stream.Length) throw new InvalidDataException($"The bundle ends within '{name}'.");
            places[kind].Add(name, new(offset, length));
            offset += length;
        }
        return places;
    }
}

/// <summary>Collects assets and writes them as one bundle.</summary>
public sealed class BundleWriter
{
    readonly SortedDictionary<(AssetKind Kind, string Name), byte[]> assets =
        new(Comparer<(AssetKind Kind, string Name)>.Create((a, b) => a.Kind != b.Kind ? a.Kind.CompareTo(b.Kind) : string.CompareOrdinal(a.Name, b.Name)));

    /// <summary>A second asset of the same kind and name is an error.</summary>
    public void Add(AssetKind kind, string name, byte[] content) => assets.Add((kind, name), content);

    public void Add(string name, string text) => Add(AssetKind.Text, name, Encoding.UTF8.GetBytes(text));

    /// <summary>Writes the bundle beside its place and moves it there, so that a reader never meets half a file.</summary>
    public void Save(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        string part = file + ".part";
        using (var stream = File.Create(part)) BundleFile.Write(stream, assets);
        try { File.Move(part, file, overwrite: true); }
        catch (UnauthorizedAccessException) when (File.Exists(file))
        {
            // Windows replaces no file that a game has open, but lets it be moved aside. There it may stay until that game ends, so each has a name of its own.
            string former = $"{file}.{Guid.NewGuid():N}";
            File.Move(file, former);
            try { File.Move(part, file); }
            catch
            {
                File.Move(former, file);
                throw;
            }
            File.Delete(former);
        }
    }
}
