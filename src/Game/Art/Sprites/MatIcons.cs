using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Art.Sprites;

/// <summary>Pictures of materials: the painted one, else a square in the material's colour.</summary>
public static class MatIcons
{
    public static readonly Color Edge = Color.FromBytes(42, 32, 40);

    private static readonly Color Unknown = new(0.8f, 0.8f, 0.8f);

    public enum Square
    {
        /// <summary>Lies in the field.</summary>
        Ground = 0,
        /// <summary>Flies to the bag.</summary>
        Fly = 1,
        /// <summary>Stands in screens and lists.</summary>
        Ui = 2,
    }

    /// <summary>The painted picture; null for what has none: then take <see cref="Get"/>.</summary>
    public static Sprite? Icon(string? key)
    {
        var icon = MaterialCatalog.Get(key)?.Icon;
        return string.IsNullOrEmpty(icon) || !AtlasManager.Instance.IsLoaded ? null : AtlasManager.Instance.GetSprite(icon);
    }

    public static Sprite Get(string key, Square kind) =>
        FxSprites.Get($"mat-sq-{key}-{Suffix(kind)}", (key, kind), static s => MakeSquare(s.key, s.kind));

    public static string SquareName(string key, Square kind) => $"mat-sq-{key}-{Suffix(kind)}";

    public static Sprite MakeSquare(string key, Square kind)
    {
        var fill = MaterialCatalog.Get(key)?.Color ?? Unknown;
        return kind switch
        {
            Square.Ground => Make(30, 8, fill, highlight: true, pad: 4, stroke: 3, GameUnits.HtmlCellPx),
            Square.Fly => Make(18, 5, fill, highlight: false, pad: 4, stroke: 3, GameUnits.HtmlCellPx),
            _ => Make(40, 10, fill, highlight: true, pad: 24, stroke: 4, 2 * GameUnits.HtmlCellPx),
        };
    }

    private static string Suffix(Square kind) => kind switch
    {
        Square.Ground => "g",
        Square.Fly => "f",
        _ => "ui",
    };

    private static Sprite Make(int w, float r, Color fill, bool highlight, int pad, float stroke, float ppu)
    {
        var n = w + pad;
        var texture = new Texture(n, n, "square");
        var o = w / 30f;
        for (var y = 0; y < n; y++)
        {
            for (var x = 0; x < n; x++)
            {
                // From the middle, downwards.
                var p = new Vector2(x + 0.5f, n - 1 - y + 0.5f) - new Vector2(n / 2f);
                var q = Vector2.Abs(p) - new Vector2(w / 2f - r);
                var distance = MathF.Min(MathF.Max(q.X, q.Y), 0) + Vector2.Max(q, Vector2.Zero).Length() - r;
                var cover = Math.Clamp(0.5f - distance, 0, 1);
                var color = fill;
                if (highlight && p.Y >= -10 * o && p.Y < -6 * o && p.X >= -9 * o && p.X < 0)
                {
                    color = Color.Lerp(fill, Color.White, 0.35f);
                    cover += (1 - cover) * 0.35f;
                }
                var rim = Math.Clamp(stroke / 2 + 0.5f - MathF.Abs(distance), 0, 1);
                texture[x, y] = Color.Lerp(color, Edge, rim).WithAlpha(rim + (1 - rim) * cover).ToPixel();
            }
        }
        return new Sprite("square", texture, new Vector2(0.5f), ppu);
    }
}
