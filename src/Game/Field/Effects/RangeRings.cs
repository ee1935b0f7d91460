using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Field.Effects;

/// <summary>Turns sprites into rings on the ground, for ranges, warnings and spreading waves. Sizes are in design pixels.</summary>
public static class RangeRings
{
    public const float DefaultWidthPx = 3;

    private const string ShaderName = "Lampwarren/RangeRing";
    private const float PxPerCell = GameUnits.HtmlCellPx;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => material = null);
    private static readonly Sprite Quad = new("range-ring-quad", Texture.White, new Vector2(0.5f), 1);
    private static Material? material;

    /// <summary>Shows a ring with a continuous line and no tint inside.</summary>
    public static void Apply(SpriteView view, float rPx) => Apply(view, rPx, DefaultWidthPx, dashPx: 0, gapPx: 0, dashOffsetPx: 0, Color.Clear);

    /// <summary>Shows a ring with a continuous or dashed line, and a tint on the ground inside.</summary>
    /// <param name="view">The sprite. Its colour is that of the line.</param>
    /// <param name="rPx">Radius to the left and right. Up and down the screen it's shorter.</param>
    /// <param name="dashPx">Length of a dash; 0 draws a continuous line.</param>
    /// <param name="dashOffsetPx">Where the first dash begins. If it grows in each frame, the dashes run along the line.</param>
    /// <param name="fill">Colour of the ground inside.</param>
    public static void Apply(SpriteView view, float rPx, float widthPx, float dashPx, float gapPx, float dashOffsetPx, Color fill)
    {
        if (!EnsureMaterial()) return;
        var radius = MathF.Max(rPx, 0.5f) / PxPerCell;
        var halfWidth = widthPx / 2 / PxPerCell;
        // Three more pixels leave room for the soft edge of the line.
        var margin = halfWidth + 3 / PxPerCell;
        var size = 2 * new Vector2(radius + margin, GameUnits.GroundYScale * radius + margin);
        view.Material = material;
        view.Sprite = Quad;
        view.Object.Scale = size;
        view.ShaderValues.Set("_Size", size);
        // The shader ignores the 0 at the end of _Ring and _Dash.
        view.ShaderValues.Set("_Ring", new Vector4(radius, GameUnits.GroundYScale * radius, halfWidth, 0));
        view.ShaderValues.Set("_Dash", new Vector4(dashPx, gapPx, dashOffsetPx, 0) / PxPerCell);
        view.ShaderValues.Set("_Fill", fill);
    }

    /// <summary>Turns a ring back into an ordinary sprite. Does nothing to other sprites.</summary>
    public static void Release(SpriteView view)
    {
        if (material == null || view.Material != material) return;
        view.ShaderValues.Clear();
        view.Material = null;
    }

    private static bool EnsureMaterial()
    {
        if (material != null) return true;
        if (Shader.Find(ShaderName) is { } shader) material = new Material(shader, "RangeRing");
        else Log.Error("[RangeRings] Lampwarren/RangeRing 셰이더가 없습니다.");
        return material != null;
    }
}
