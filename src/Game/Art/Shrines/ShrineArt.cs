using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Art.Shrines;

/// <summary>The pictures of the shrine puzzles, painted dot by dot at their first request.</summary>
public static partial class ShrineArt
{
    /// <summary>Design pixels of one dot.</summary>
    public const float Dot = 5;

    private const string PalShrine =
        "s#8d9886 S#66705f l#b4bea8 m#6aa84a M#3f7a2c k#4e5a4c K#3a4438 v#8a3a98 V#3a2048 p#e070f0 w#7a6a48 W#5a4c34 L#2e3a30";
    private const string PalCrystal = "s#8a86a0 S#5a566e l#b4b0c8 c#c8a0ff C#8a5ad8 w#f4e8ff d#3a2a58 r#ff9af0";
    private const string PalHell = "s#5a4a4a S#3a2c2e l#86706a d#1e1416 e#ff7a3a";

    private const string Wood = "#1c2418", Ice = "#14243a", Gem = "#1e1430", Ash = "#1a0c0a";

    private static readonly Dictionary<string, Func<Art>> Makers = new()
    {
        ["shrine-sleep"] = () => Make(36, 38, Shrine("sleep"), PalShrine, Wood),
        ["shrine-clean"] = () => Make(36, 38, Shrine("clean"), PalShrine, Wood),
        ["shrine-touch"] = () => Make(36, 38, Shrine("touch"), PalShrine, Wood),
        ["shrine-awake"] = () => Make(36, 38, Shrine("awake"), PalShrine, Wood),
        ["rune"]         = () => Make(36, 38, Rune, "r#9dffb8"),
        ["spirit"]       = () => Make(17, 19, Spirit(frost: false), "b#b8ffcf B#7fe0a0 h#eafff2 e#123a22 g#3fae5a G#7ff09a", "#1c4a2c"),
        ["stump"]        = () => Make(14, 6, Stump, "b#6a4a2a l#9a7448 g#3a7028", "#1e3a14"),
        ["leaf"]         = () => Make(12, 12, SmallLeaf, "l#9dffb8 d#5fd07a"),
        ["pedestal"]     = () => Make(30, 16, Pedestal, "s#8fa6b8 S#647a8c l#c4d6e2 i#eaffff", "#1a2a3a"),
        ["heart-0"]      = () => Make(14, 20, Heart, "a#c8d4dc b#93a8b8 c#6a8296 d#4a5e70", Ice),
        ["heart-1"]      = () => Make(14, 20, Heart, "a#ffffff b#bfeeff c#7cc8ff d#3a8ad0", Ice),
        ["frost-spirit"] = () => Make(17, 19, Spirit(frost: true), "b#e2f6ff B#a9dcf0 h#ffffff e#1a3050 c#7cc8ff C#eaffff", "#1a3a5a"),
        ["flake"]        = () => Make(11, 11, Flake, "l#dff6ff d#7cc8ff"),
        ["altar"]        = () => Make(32, 42, Altar, PalCrystal, Gem),
        ["altar-broken"] = () => Make(32, 42, BrokenAltar, PalCrystal, Gem),
        ["altar-ped"]    = () => Make(32, 14, AltarPedestal, PalCrystal, Gem),
        ["ctorch"]       = () => Make(14, 24, CrystalTorch, PalCrystal, Gem),
        ["cspike"]       = () => Make(7, 9, CrystalSpike, PalCrystal, Gem),
        ["torch-icon"]   = () => Make(10, 12, TorchIcon, PalCrystal + " f#a050ff y#f0c8ff"),
        ["htorch"]       = () => Make(18, 22, HellTorch, PalHell, Ash),
        ["hspirit-ped"]  = () => Make(30, 14, HellPedestal, PalHell, Ash),
        ["htorch-icon"]  = () => Make(10, 12, TorchIcon, PalHell + " f#ff6a2a y#ffe08a"),
    };

    public static IReadOnlyCollection<string> Names => Makers.Keys;

    public static Sprite Get(string key) => FxSprites.Get($"px-glyph-sa-{key}", key, MakeSprite);

    /// <param name="st">"sleep", "clean", "touch" or "awake".</param>
    public static Sprite ShrineState(string st) =>
        FxSprites.Get($"px-glyph-sa-shrine-{st}", st, static s => MakeSprite("shrine-" + s));

    public static string SpriteName(string key) => "px-glyph-sa-" + key;

    public static Sprite MakeSprite(string key)
    {
        var art = Makers[key]();
        return PixelSprites.MakeGlyph(art.Rows, art.Pal);
    }

    private static Art Make(int w, int h, Action<Grid> paint, string pal, string? outline = null)
    {
        var grid = new Grid(w, h);
        paint(grid);
        if (outline != null) grid.Outline();
        return new Art(grid.Rows(), Pal(pal, outline));
    }

    private static Dictionary<char, Color> Pal(string s, string? outline)
    {
        var palette = PixelSprites.Palette(s);
        if (outline != null) palette[Grid.Edge] = Color.Parse(outline);
        return palette;
    }

    /// <summary>A finished picture: rows from the top, and the colours of their characters.</summary>
    private sealed record Art(string[] Rows, Dictionary<char, Color> Pal);
}
