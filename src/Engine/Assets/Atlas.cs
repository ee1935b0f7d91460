using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Assets;

/// <summary>The pictures of one atlas file, ready to draw.</summary>
public sealed class Atlas
{
    private readonly Dictionary<string, Sprite> sprites = [];
    private readonly Texture[] pages;
    private readonly AtlasUse use;

    /// <param name="file">What was painted.</param>
    public Atlas(AtlasFile file, AtlasUse use = AtlasUse.Always)
    {
        Name = file.Name;
        this.use = use;
        pages = [.. file.Pages.Select((page, i) =>
            new Texture(AtlasFile.PageWidth, page.Height, $"{Name} {i}") { Smooth = false, Source = page.Open, Apart = use == AtlasUse.Seldom })];
        if (use == AtlasUse.Always)
            foreach (var page in pages) page.Expect();
        foreach (var e in file.Entries)
        {
            var area = new Rect(e.X, e.Y, e.Width, e.Height);
            sprites[e.Name] = new Sprite(e.Name, pages[e.Page], area, e.Pivot / area.Size, e.PixelsPerUnit, e.Border);
        }
    }

    public string Name { get; }

    public IReadOnlyCollection<Sprite> Sprites => sprites.Values;

    public Sprite? Find(string name) => sprites.GetValueOrDefault(name);

    /// <summary>Pictures that aren't shown all the time leave the device until they are drawn again.</summary>
    public void Rest()
    {
        if (use == AtlasUse.Always) return;
        foreach (var page in pages) page.Rest();
    }

    /// <summary>Makes every baked atlas known to the asset loader; a second time changes nothing.</summary>
    /// <param name="label">By which they are loaded together.</param>
    /// <param name="use">Tells for each name how often its pictures are shown.</param>
    public static void AddAll(string label, Func<string, AtlasUse> use)
    {
        if (!Directory.Exists(BakedFiles.Folder)) return;
        foreach (var path in Directory.EnumerateFiles(BakedFiles.Folder, "*.atlas").Order(StringComparer.Ordinal))
        {
            var name = Path.GetFileNameWithoutExtension(path);
            if (!AssetLoader.Has("Atlas/" + name))
                AssetLoader.Add("Atlas/" + name, () => new Atlas(AtlasFile.Read(path), use(name)), label);
        }
    }
}
