using System.Reflection.Metadata;
using System.Text;

namespace Lampwarren.Bake;

/// <summary>Tells whether the source code behind a baked file has changed since that file was made.</summary>
public static class Fingerprint
{
    private static readonly Dictionary<string, byte[]> SourceHashesByPath = ReadSourceHashesFromDebugSymbols();

    /// <summary>Returns a text that changes with any source file in these folders of the solution, without their subfolders.</summary>
    public static string Of(params IEnumerable<string> folders)
    {
        var fingerprint = new StringBuilder();
        foreach (var folder in folders)
        {
            var files = SourceHashesByPath.Where(f => IsInFolder(f.Key, folder)).OrderBy(static f => Path.GetFileName(f.Key), StringComparer.Ordinal).ToArray();
            // Without sources there is nothing to compare. Return a text that no other call returns, so that everything is made again.
            if (files.Length == 0) return Guid.NewGuid().ToString();
            foreach (var (path, hash) in files) fingerprint.Append(Path.GetFileName(path)).Append(' ').AppendLine(Convert.ToHexString(hash));
        }
        return fingerprint.ToString();
    }

    private static bool IsInFolder(string path, string folder) =>
        Path.GetDirectoryName(path)!.Replace('\\', '/').EndsWith("/" + folder, StringComparison.Ordinal);

    private static Dictionary<string, byte[]> ReadSourceHashesFromDebugSymbols()
    {
        var hashesByPath = new Dictionary<string, byte[]>();
        // The debug symbols contain the hashes of the sources that were built. The files themselves may have changed since then.
        foreach (var file in Directory.GetFiles(AppContext.BaseDirectory, "Lampwarren.*.pdb"))
        {
            using var symbols = MetadataReaderProvider.FromPortablePdbStream(File.OpenRead(file));
            var reader = symbols.GetMetadataReader();
            foreach (var handle in reader.Documents)
            {
                var source = reader.GetDocument(handle);
                hashesByPath[reader.GetString(source.Name)] = reader.GetBlobBytes(source.Hash);
            }
        }
        return hashesByPath;
    }
}
