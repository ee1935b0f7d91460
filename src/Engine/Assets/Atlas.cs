using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Assets;

/// <summary>The sprites of one atlas file, ready to be drawn.</summary>
public sealed class Atlas
{
    private readonly Dictionary<string, Sprite> sprites = [];
    private readonly Texture[] textures;
    private readonly AtlasUseFrequency useFrequency;

    public Atlas(AtlasFile file, AtlasUseFrequency useFrequency = AtlasUseFrequency.Always)
    {
        Name = file.Name;
        this.useFrequency = useFrequency;
        // Shared pages are large textures that stay on the graphics card. A seldom shown atlas is kept off them, so that it can be unloaded.
        textures = [.. file.Pages.Select((page, i) => new Texture(AtlasFile.PageWidth, page.Height, $"{Name} {i}")
        {
            IsSmooth = false, OpenSource = page.OpenPixels, IsKeptOffSharedPages = useFrequency == AtlasUseFrequency.Seldom,
        })];
        if (useFrequency == AtlasUseFrequency.Always)
            foreach (var texture in textures) texture.UploadSoon();
        foreach (var e in file.Entries)
        {
            var area = new Rect(e.X, e.Y, e.Width, e.Height);
            sprites[e.Name] = new Sprite(e.Name, textures[e.Page], area, e.PivotPx / area.Size, e.PixelsPerUnit, e.BorderWidthsPx);
        }
    }

    public string Name { get; }

    public IReadOnlyCollection<Sprite> Sprites => sprites.Values;

    public Sprite? Find(string name) => sprites.GetValueOrDefault(name);

    /// <summary>Frees the sprites' memory on the graphics card until they are drawn again. Does nothing for atlases that are always in use.</summary>
    public void UnloadFromDevice()
    {
        if (useFrequency == AtlasUseFrequency.Always) return;
        foreach (var texture in textures) texture.UnloadFromDevice();
    }

    /// <summary>Registers all baked atlases in the <see cref="AssetLoader"/>. Calling it again changes nothing.</summary>
    /// <param name="sharedLabel">Label with which all of them can be loaded together.</param>
    /// <param name="getUseFrequency">Returns how often the sprites of the atlas with the given name are shown.</param>
    public static void AddBakedAtlasesToLoader(string sharedLabel, Func<string, AtlasUseFrequency> getUseFrequency)
    {
        if (!Directory.Exists(BakedFiles.Folder)) return;
        foreach (var path in Directory.EnumerateFiles(BakedFiles.Folder, "*.atlas").Order(StringComparer.Ordinal))
        {
            var name = Path.GetFileNameWithoutExtension(path);
            var address = "Atlas/" + name;
            if (AssetLoader.Has(address)) continue;
            AssetLoader.Add(address, () => new Atlas(AtlasFile.Read(path), useFrequency: getUseFrequency(name)), sharedLabel);
        }
    }
}
