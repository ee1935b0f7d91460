namespace Lampwarren.Bake;

/// <summary>Writes the icon that Windows shows for the program: an ICO file that contains the window's icons.</summary>
public static class IconFile
{
    private const int HeaderBytes = 6, EntryBytes = 16;

    /// <param name="path">The file to write.</param>
    /// <param name="icons">Paths of square PNG files, and the length of their sides in pixels, at most 256.</param>
    public static void Write(string path, params (int Side, string PngPath)[] icons)
    {
        using var file = new BinaryWriter(File.Create(path));
        const short reserved = 0, typeIcon = 1, colourPlanes = 1, bitsPerPixel = 32;
        file.Write(reserved);
        file.Write(typeIcon);
        file.Write((short)icons.Length);
        var images = Array.ConvertAll(icons, static icon => File.ReadAllBytes(icon.PngPath));
        var offset = HeaderBytes + EntryBytes * icons.Length;
        for (var i = 0; i < images.Length; i++)
        {
            // Width and height. The format stores 256 as 0.
            file.Write((byte)icons[i].Side);
            file.Write((byte)icons[i].Side);
            file.Write(reserved);
            file.Write(colourPlanes);
            file.Write(bitsPerPixel);
            file.Write(images[i].Length);
            file.Write(offset);
            offset += images[i].Length;
        }
        foreach (var image in images) file.Write(image);
    }
}
