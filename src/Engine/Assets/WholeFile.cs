using System.Text;

namespace Lampwarren.Engine.Assets;

/// <summary>Replaces a file as a whole: who reads the old one goes on undisturbed, and nobody ever meets half a file.</summary>
public static class WholeFile
{
    public static void Write(string path, Action<BinaryWriter> content)
    {
        var fresh = path + ".tmp";
        using (var writer = new BinaryWriter(File.Create(fresh), Encoding.UTF8)) content(writer);
        File.Move(fresh, path, true);
    }
}
