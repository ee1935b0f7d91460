namespace Lampwarren.Bake;

/// <summary>The icon that Windows shows for the program itself: the window's icons in one file.</summary>
public static class IconFile
{
    private const int HeaderSize = 6, EntrySize = 16;

    /// <param name="path">The file to write.</param>
    /// <param name="pictures">Square PNG files by the length of their side, at most 256.</param>
    public static void Write(string path, params (int Side, string Png)[] pictures)
    {
        using var file = new BinaryWriter(File.Create(path));
        const short reserved = 0, icon = 1, planes = 1, bits = 32;
        file.Write(reserved);
        file.Write(icon);
        file.Write((short)pictures.Length);
        var images = Array.ConvertAll(pictures, static p => File.ReadAllBytes(p.Png));
        var offset = HeaderSize + EntrySize * pictures.Length;
        for (var i = 0; i < images.Length; i++)
        {
            file.Write((byte)pictures[i].Side);
            file.Write((byte)pictures[i].Side);
            file.Write(reserved);
            file.Write(planes);
            file.Write(bits);
            file.Write(images[i].Length);
            file.Write(offset);
            offset += images[i].Length;
        }
        foreach (var image in images) file.Write(image);
    }
}
