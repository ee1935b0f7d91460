using System.Runtime.CompilerServices;
using System.Security.Cryptography;

namespace Lampwarren.Bake;

/// <summary>Tells whether the sources behind a baked file have changed since it was made.</summary>
public static class Fingerprint
{
    /// <summary>Of all code in these folders of the solution; without the sources at hand every call differs.</summary>
    public static string Of(params IEnumerable<string> folders)
    {
        var root = Root();
        if (!Directory.Exists(Path.Combine(root, "src"))) return Guid.NewGuid().ToString();
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var folder in folders)
            foreach (var file in Directory.GetFiles(Path.Combine(root, folder), "*.cs").Order(StringComparer.Ordinal))
                hash.AppendData(File.ReadAllBytes(file));
        return Convert.ToHexString(hash.GetHashAndReset());
    }

    private static string Root([CallerFilePath] string here = "") =>
        Path.GetFullPath(Path.Combine(Path.GetDirectoryName(here)!, "..", ".."));
}
