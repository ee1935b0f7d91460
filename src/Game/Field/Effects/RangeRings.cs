using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Field.Effects;

/// <summary>
/// Turns a sprite into a ring that lies on the ground: ranges, warnings, spreading waves. Sizes are design pixels.
/// </summary>
public static class RangeRings
{
    public const float DefaultWidthPx = 3;

    private const string ShaderName = "Lampwarren/RangeRing";
    private const float CellPx = GameUnits.HtmlCellPx;

    private static readonly StaticReset Resets = new(() => mat = null);
    private static readonly Sprite Quad = new("range-ring-quad", Texture.White, new Vector2(0.5f), 1);
    private static Material? mat;

    /// <summary>A plain line around nothing.</summary>
    public static void Apply(SpriteView sr, float rPx) => Apply(sr, rPx, DefaultWidthPx, 0, 0, 0, Color.Clear);

    /// <param name="sr">Its colour is that of the line.</param>
    /// <param name="rPx">The radius across; up and down it is shorter.</param>
    /// <param name="widthPx">Of the line.</param>
    /// <param name="dashPx">0 draws no dashes.</param>
    /// <param name="gapPx">Between two dashes.</param>
    /// <param name="offPx">Where the dashes begin: let it grow and they run.</param>
    /// <param name="fill">The ground inside.</param>
    public static void Apply(SpriteView sr, float rPx, float widthPx, float dashPx, float gapPx, float offPx, Color fill)
    {
        if (!SetUp()) return;
        var r = MathF.Max(rPx, 0.5f) / CellPx;
        var w = widthPx / 2 / CellPx;
        var room = w + 3 / CellPx;
        var size = 2 * new Vector2(r + room, GameUnits.GroundYScale * r + room);
        sr.Material = mat;
        sr.Sprite = Quad;
        sr.Object.Scale = size;
        sr.Values.Set("_Size", size);
        sr.Values.Set("_Ring", new Vector4(r, GameUnits.GroundYScale * r, w, 0));
        sr.Values.Set("_Dash", new Vector4(dashPx, gapPx, offPx, 0) / CellPx);
        sr.Values.Set("_Fill", fill);
    }

    /// <summary>Makes a ring an ordinary sprite again; leaves others alone.</summary>
    public static void Release(SpriteView sr)
    {
        if (mat == null || sr.Material != mat) return;
        sr.Values.Clear();
        sr.Material = null;
    }

    private static bool SetUp()
    {
        if (mat != null) return true;
        if (Shader.Find(ShaderName) is { } shader) mat = new Material(shader, "RangeRing");
        else Log.Error("[RangeRings] Lampwarren/RangeRing 셰이더가 없습니다.");
        return mat != null;
    }
}
