using System.Security.Cryptography;
using System.Text;

namespace Studio;

/// <summary>One step of the content build: runs only when a file it depends on has changed since it last succeeded.</summary>
public static class Step
{
    /// <summary>
    /// Runs <paramref name="make"/> unless <paramref name="output"/> (a file or folder) exists and was made from the
    /// very same <paramref name="inputs"/> (files or folders, also the sources of the code that makes it). True when it ran.
    /// </summary>
    public static bool Run(string output, IEnumerable<string> inputs, Action make) => Run(output, Hash(inputs), make);

    /// <summary>The same for a step whose inputs are no files of their own: <paramref name="stamp"/> changes whenever they do.</summary>
    public static bool Run(string output, string stamp, Action make)
    {
        string stampFile = output.TrimEnd('/', '\\') + ".stamp";
        bool there = File.Exists(output) || Directory.Exists(output);
        if (there && File.Exists(stampFile) && File.ReadAllText(stampFile) == stamp) return false;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(output))!);
        File.Delete(stampFile);
        make();
        File.WriteAllText(stampFile, stamp);
        return true;
    }

    /// <summary>A stamp for files and folders.</summary>
    public static string Hash(IEnumerable<string> inputs)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (string file in inputs.SelectMany(Files).Order(StringComparer.Ordinal))
        {
            hash.AppendData(Encoding.UTF8.GetBytes(Path.GetRelativePath(Project.Root, file)));
            hash.AppendData(SHA256.HashData(File.ReadAllBytes(file)));
        }
        return Convert.ToHexString(hash.GetHashAndReset());
    }

    static IEnumerable<string> Files(string path) =>
        Directory.Exists(path) ? Directory.EnumerateFiles(path, "*", SearchOption.AllDirectories) : [path];
}
