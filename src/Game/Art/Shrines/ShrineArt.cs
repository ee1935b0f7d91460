using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Art.Shrines;

/// <summary>
/// Sprites for the puzzles at the shrines. They are shown where the atlas contains no painted sprite. Each is painted when it is first needed.
/// </summary>
public static partial class ShrineArt
{
    /// <summary>Width and height of a sprite's pixel in design pixels. A world unit has 86.4 design pixels.</summary>
    public const float Dot = 5;
    private const string SpriteNamePrefix = "px-glyph-sa-";

    // The sprites are painted with these letters. A palette says which colour each of them has, see PixelSprites.ParsePalette.
    private const char Stone = 's', Shadow = 'S', Light = 'l', Dark = 'd', Glow = 'r',
        Moss = 'm', MossShadow = 'M', Carving = 'k', CarvingShadow = 'K', Vine = 'V', VineLight = 'v', Flower = 'p', Lamp = 'L',
        Wood = 'w', WoodShadow = 'W', Grass = 'g', Bark = 'b',
        Body = 'b', BodyShadow = 'B', BodyLight = 'h', Eye = 'e', Stem = 'g', Leaf = 'G', Icicle = 'c', IcicleTip = 'C',
        Ice = 'i', Crystal = 'c', CrystalShadow = 'C', CrystalLight = 'w', Ember = 'e', Flame = 'f', FlameCore = 'y';
    private const string ShrinePalette = "s#8d9886 S#66705f l#b4bea8 m#6aa84a M#3f7a2c k#4e5a4c K#3a4438 v#8a3a98 V#3a2048 p#e070f0 w#7a6a48 W#5a4c34 L#2e3a30";
    private const string CrystalPalette = "s#8a86a0 S#5a566e l#b4b0c8 c#c8a0ff C#8a5ad8 w#f4e8ff d#3a2a58 r#ff9af0";
    private const string HellPalette = "s#5a4a4a S#3a2c2e l#86706a d#1e1416 e#ff7a3a";

    private const string WoodOutline = "#1c2418", IceOutline = "#14243a", CrystalOutline = "#1e1430", HellOutline = "#1a0c0a";

    private static readonly Dictionary<string, Func<Art>> ArtMakerByName = new()
    {
        ["shrine-sleep"] = () => Make(36, 38, GetShrinePainter("sleep"), ShrinePalette, WoodOutline),
        ["shrine-clean"] = () => Make(36, 38, GetShrinePainter("clean"), ShrinePalette, WoodOutline),
        ["shrine-touch"] = () => Make(36, 38, GetShrinePainter("touch"), ShrinePalette, WoodOutline),
        ["shrine-awake"] = () => Make(36, 38, GetShrinePainter("awake"), ShrinePalette, WoodOutline),
        ["rune"]         = () => Make(36, 38, PaintLeafAndLampGlow, "r#9dffb8"),
        ["spirit"]       = () => Make(17, 19, GetSpiritPainter(isFrost: false), "b#b8ffcf B#7fe0a0 h#eafff2 e#123a22 g#3fae5a G#7ff09a", "#1c4a2c"),
        ["stump"]        = () => Make(14, 6, PaintStump, "b#6a4a2a l#9a7448 g#3a7028", "#1e3a14"),
        ["leaf"]         = () => Make(12, 12, PaintSmallLeaf, "l#9dffb8 d#5fd07a"),
        ["pedestal"]     = () => Make(30, 16, PaintFrostPedestal, "s#8fa6b8 S#647a8c l#c4d6e2 i#eaffff", "#1a2a3a"),
        ["heart-0"]      = () => Make(14, 20, PaintHeartJewel, "a#c8d4dc b#93a8b8 c#6a8296 d#4a5e70", IceOutline),
        ["heart-1"]      = () => Make(14, 20, PaintHeartJewel, "a#ffffff b#bfeeff c#7cc8ff d#3a8ad0", IceOutline),
        ["frost-spirit"] = () => Make(17, 19, GetSpiritPainter(isFrost: true), "b#e2f6ff B#a9dcf0 h#ffffff e#1a3050 c#7cc8ff C#eaffff", "#1a3a5a"),
        ["flake"]        = () => Make(11, 11, PaintFlake, "l#dff6ff d#7cc8ff"),
        ["altar"]        = () => Make(32, 42, PaintAltar, CrystalPalette, CrystalOutline),
        ["altar-broken"] = () => Make(32, 42, PaintBrokenAltar, CrystalPalette, CrystalOutline),
        ["altar-ped"]    = () => Make(32, 14, PaintAltarPedestal, CrystalPalette, CrystalOutline),
        ["ctorch"]       = () => Make(14, 24, PaintCrystalTorch, CrystalPalette, CrystalOutline),
        ["cspike"]       = () => Make(7, 9, PaintCrystalSpike, CrystalPalette, CrystalOutline),
        ["torch-icon"]   = () => Make(10, 12, PaintTorchIcon, CrystalPalette + " f#a050ff y#f0c8ff"),
        ["htorch"]       = () => Make(18, 22, PaintHellTorch, HellPalette, HellOutline),
        ["hspirit-ped"]  = () => Make(30, 14, PaintHellPedestal, HellPalette, HellOutline),
        ["htorch-icon"]  = () => Make(10, 12, PaintTorchIcon, HellPalette + " f#ff6a2a y#ffe08a"),
    };

    public static IReadOnlyCollection<string> Names => ArtMakerByName.Keys;

    public static Sprite Get(string key) => FxSprites.Get($"{SpriteNamePrefix}{key}", key, MakeSprite);

    /// <param name="state">"sleep" (overgrown), "clean" (a few vines left), "touch" (no vines, ready to be woken) or "awake".</param>
    public static Sprite ShrineState(string state) => FxSprites.Get($"{SpriteNamePrefix}shrine-{state}", state, static s => MakeSprite("shrine-" + s));

    public static string SpriteName(string key) => SpriteNamePrefix + key;

    public static Sprite MakeSprite(string key)
    {
        var art = ArtMakerByName[key]();
        return PixelSprites.MakeGlyph(art.Rows, art.Palette);
    }

    /// <param name="outline">Colour of the outline. Null draws none.</param>
    private static Art Make(int w, int h, Action<Grid> paint, string palette, string? outline = null)
    {
        var grid = new Grid(w, h);
        paint(grid);
        if (outline != null) grid.Outline();
        return new Art(grid.Rows(), ParsePalette(palette, outline));
    }

    private static Dictionary<char, Color> ParsePalette(string text, string? outline)
    {
        var palette = PixelSprites.ParsePalette(text);
        if (outline != null) palette[Grid.OutlinePixel] = Color.Parse(outline);
        return palette;
    }

    /// <summary>A finished image: its rows from the top, and the colours of their characters.</summary>
    private sealed record Art(string[] Rows, Dictionary<char, Color> Palette);
}
