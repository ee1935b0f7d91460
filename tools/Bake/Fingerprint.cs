using System.Reflection.Metadata;
using System.Text;

namespace Lampwarren.Bake;

/// <summary>Tells whether the code behind a baked file has changed since it was made.</summary>
public static class Fingerprint
{
    /// <summary>The prints of all sources as they were compiled: whoever saved one since will see it in the next build.</summary>
    private static readonly Dictionary<string, byte[]> Compiled = Read();

    /// <summary>Of all code in these folders of the solution; where the compiler left no word of it every call differs.</summary>
    public static string Of(params IEnumerable<string> folders)
    {
        var all = new StringBuilder();
        foreach (var folder in folders)
        {
            var files = Compiled.Where(f => Path.GetDirectoryName(f.Key)!.Replace('\\', '/').EndsWith("/" + folder, StringComparison.Ordinal))
                .OrderBy(static f => Path.GetFileName(f.Key), StringComparer.Ordinal).ToArray();
            if (files.Length == 0) return Guid.NewGuid().ToString();
            foreach (var (path, print) in files) all.Append(Path.GetFileName(path)).Append(' ').AppendLine(Convert.ToHexString(print));
        }
        return all.ToString();
    }

    private static Dictionary<string, byte[]> Read()
    {
        var found = new Dictionary<string, byte[]>();
        foreach (var file in Directory.GetFiles(AppContext.BaseDirectory, "Lampwarren.*.pdb"))
        {
            using var symbols = MetadataReaderProvider.FromPortablePdbStream(File.OpenRead(file));
            var reader = symbols.GetMetadataReader();
            foreach (var handle in reader.Documents)
            {
                var source = reader.GetDocument(handle);
                found[reader.GetString(source.Name)] = reader.GetBlobBytes(source.Hash);
            }
        }
        return found;
    }
}
