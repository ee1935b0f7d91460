using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Assets;

/// <summary>The pictures of one atlas file, ready to draw.</summary>
public sealed class Atlas
{
    private readonly Dictionary<string, Sprite> sprites = [];

    public Atlas(AtlasFile file)
    {
        Name = file.Name;
        var pages = new Texture[file.Pages.Count];
        for (var i = 0; i < pages.Length; i++)
        {
            pages[i] = Texture.Over(file.Pages[i], AtlasFile.PageSize, $"{Name} {i}");
            pages[i].Smooth = false;
            pages[i].Expect();
        }
        foreach (var e in file.Entries)
        {
            var area = new Rect(e.X, e.Y, e.Width, e.Height);
            sprites[e.Name] = new Sprite(e.Name, pages[e.Page], area, e.Pivot / area.Size, e.PixelsPerUnit, e.Border);
        }
    }

    public string Name { get; }

    public IReadOnlyCollection<Sprite> Sprites => sprites.Values;

    public Sprite? Find(string name) => sprites.GetValueOrDefault(name);

    /// <summary>Makes every baked atlas known to the asset loader; a second time changes nothing.</summary>
    public static void AddAll(string label)
    {
        if (!Directory.Exists(BakedFiles.Folder)) return;
        foreach (var path in Directory.EnumerateFiles(BakedFiles.Folder, "*.atlas").Order(StringComparer.Ordinal))
        {
            var address = "Atlas/" + Path.GetFileNameWithoutExtension(path);
            if (!AssetLoader.Has(address)) AssetLoader.Add(address, () => new Atlas(AtlasFile.Read(path)), label);
        }
    }
}
