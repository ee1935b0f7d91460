using System.Text;

namespace Lampwarren.Engine.Assets;

/// <summary>
/// Writes a file under a temporary name and then replaces the old one in a single step. Other programs never see a half-written
/// file, and those that are reading the old one can continue.
/// </summary>
public static class AtomicFile
{
    public static void Write(string path, Action<BinaryWriter> writeContent)
    {
        var temporary = path + ".tmp";
        using (var writer = new BinaryWriter(File.Create(temporary), Encoding.UTF8)) writeContent(writer);
        File.Move(temporary, path, true);
    }
}
