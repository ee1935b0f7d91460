using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.World.Light;

// Draws the darkness. All of it is soft, so it is drawn into a small texture, layer over layer, and shown enlarged. Combining the layers first is three times
// as fast as drawing each of them over the screen. Additive light can be part of the same texture, because its colours are premultiplied by their alpha.
public sealed partial class FieldDarkness
{
    /// <summary>Size of a texel of the small textures. The view is always <see cref="GameUnits.ReferenceWidth"/> design pixels wide.</summary>
    private const int DesignPxPerTexel = 4;

    private const float DuskOpacity = 0.58f;
    private const float CampGlowRadiusPx = 330, CampGlowAlpha = 0.2f;
    /// <summary>The glow of the hero's lantern on walls and figures. HeroLantern draws its light on the ground.</summary>
    private const float LanternGlowRadiusPx = 190, LanternGlowAlpha = 0.07f;

    /// <summary>The light of an arena fades out over this width, which is 48 design pixels. Half of it lies outside the arena.</summary>
    private const float LitArenaSoftEdgeCells = 0.5555556f;

    private const int SoftEdgedRectPx = 32;

    private static readonly Vector2 CampGlowOffset = new(0.5f, -0.2f);
    private static readonly Material EraseMaterial = new("Lampwarren/StampErase");

    private RenderTarget? wholeDarknessTarget, nightWithLightsTarget;
    private MeshView darknessQuad = null!;
    private Sprite? nightSprite;

    private float nightSpriteClearRadiusShare = -1;

    private static Color NightColor => FogColor.ToColor();

    private static Sprite SoftEdgedRect => FxSprites.Get("fx-soft-rect", CreateSoftEdgedRect);

    private float UnitsPerDesignPx => camera!.View.Width / GameUnits.ReferenceWidth;

    private void DrawDarkness()
    {
        // The darkness consists of several layers, which are drawn one over the other into a small texture.
        var height = camera!.PixelHeight * GameUnits.ReferenceWidth / Math.Max(camera.PixelWidth, 1);
        EnsureRenderTargets((int)MathF.Ceiling(GameUnits.ReferenceWidth / DesignPxPerTexel), (int)MathF.Ceiling(height / DesignPxPerTexel));
        var view = camera.View;
        // Lights cut holes into the night. Where they do, the night is first drawn into a texture of its own.
        var nightLightsArea = isNightShown ? GrowToWholeTexels(GetAreaOfNightLights(), view) : default;
        if (!nightLightsArea.IsEmpty) PrepareNightWithLights(nightLightsArea, view);

        // 1. Dusk, a dark tint that lights brighten. Draw it only in the visible area: the rest of the view is plain black.
        var tint = field.Region.Tint;
        var list = wholeDarknessTarget!.BeginDrawing(view, new Color(0.06f * tint.R, 0.04f * tint.G, 0.08f * tint.B, DuskOpacity));
        list.ClipRect = visibleArea;
        DrawLightsIntoDusk(list);
        // 2. Fog over everything that the hero never saw.
        list.DrawTexture(fogTexture, FogArea, Matrix3x2.Identity, Color.White);
        // 3. The black night around the light of the hero's lantern.
        if (!nightLightsArea.IsEmpty) DrawNightWithLights(list, nightLightsArea, view);
        else if (isNightShown) DrawNight(list, view);
        list.ClipRect = null;
        FillAreaAround(list, view, visibleArea, NightColor);
        // 4. Tints, which are seen even where it is black.
        DrawWeatherAndAilmentTints(list, view);
        wholeDarknessTarget.EndDrawing();

        // Show the finished texture over the whole view.
        darknessQuad.Object.WorldPosition = camera.Object.WorldPosition;
        darknessQuad.Object.Scale = view.Size;
    }

    private void DrawLightsIntoDusk(DrawList list)
    {
        // Cut holes into the dusk where lights are.
        list.Material = EraseMaterial;
        foreach (var light in CollectionsMarshal.AsSpan(duskLights)) DrawLight(list, FxSprites.Hole, light);
        // Add the glow of the campfire.
        list.Material = Material.Additive;
        var campGlow = new Light(WorldGenerator.CampCenter + CampGlowOffset, CampGlowRadiusPx * UnitsPerDesignPx, CampGlowAlpha);
        DrawLight(list, FxSprites.TorchGlow, campGlow);
        // Add the glow of the hero's lantern.
        var hero = field.Hero!.Object.WorldPosition;
        if (LanternBalance.Worn is { } lantern && !field.InCampArea(hero))
        {
            var area = Rect.Around(hero + HeroTorsoOffset, new Vector2(2 * LanternGlowRadiusPx * UnitsPerDesignPx));
            list.DrawSprite(FxSprites.SoftGlow, area, Matrix3x2.Identity, lantern.Color.WithAlpha(LanternGlowAlpha));
        }
        // Add the glow of ores and lava.
        field.Object.Get<FieldEmissive>()?.DrawGlows(list);
        list.Material = null;
    }

    /// <summary>Draws the night with a hole for each light. In a texture of its own, so that the lights cut no holes into dusk and fog.</summary>
    private void PrepareNightWithLights(Rect nightLightsArea, Rect view)
    {
        var list = nightWithLightsTarget!.BeginDrawing(view, Color.Clear);
        list.ClipRect = nightLightsArea;
        DrawNight(list, view);
        CutLightsIntoNight(list);
        nightWithLightsTarget.EndDrawing();
    }

    private void DrawNightWithLights(DrawList list, Rect nightLightsArea, Rect view)
    {
        // Lights brighten the night only within nightLightsArea. Around it, up to the edge of visibleArea, draw the night without lights.
        Span<Rect> areasAround = stackalloc Rect[4];
        GetAreasAround(nightLightsArea, visibleArea, areasAround);
        foreach (var part in areasAround)
        {
            list.ClipRect = part;
            if (!part.IsEmpty) DrawNight(list, view);
        }
        // Within nightLightsArea, show the texture that PrepareNightWithLights has drawn: the night with a hole for each light.
        list.ClipRect = nightLightsArea;
        list.DrawTexture(nightWithLightsTarget!, view, Matrix3x2.Identity, Color.White);
    }

    private void DrawWeatherAndAilmentTints(DrawList list, Rect view)
    {
        foreach (var (color, shape, size) in CollectionsMarshal.AsSpan(viewTints))
        {
            if (shape == null) list.DrawRectangle(view, Matrix3x2.Identity, color);
            else list.DrawSprite(shape, new Rect(view.Center.X - size / 2, view.Center.Y - size / 2, size, size), Matrix3x2.Identity, color);
        }
        viewTints.Clear();
    }

    private Rect GetAreaOfNightLights()
    {
        // Begin with the arena of a boss fight, which is lit completely, and the outer half of its soft edge. Then add the area of each light.
        var lit = litArena.IsEmpty ? default : litArena.Grow(LitArenaSoftEdgeCells / 2);
        foreach (var light in CollectionsMarshal.AsSpan(nightLights))
        {
            var (center, radius, strength) = light;
            var nearestVisiblePoint = Vector2.Clamp(center, visibleArea.Min, visibleArea.Max);
            if (strength <= 0 || Vector2.Distance(center, nearestVisiblePoint) >= radius) continue;
            var area = Rect.Around(center, new Vector2(2 * radius));
            lit = lit.IsEmpty ? area : lit.Union(area);
        }
        return lit.Intersect(visibleArea);
    }

    /// <summary>Grows an area to the edges of the small textures' texels, so that no seam is seen where two areas meet.</summary>
    private Rect GrowToWholeTexels(Rect area, Rect view)
    {
        if (area.IsEmpty) return default;
        var pixel = view.Size / new Vector2(wholeDarknessTarget!.Width, wholeDarknessTarget.Height);
        var (low, high) = ((area.Min - view.Min) / pixel, (area.Max - view.Min) / pixel);
        return Rect.FromEdges(view.Left + MathF.Floor(low.X) * pixel.X, view.Bottom + MathF.Floor(low.Y) * pixel.Y,
            view.Left + MathF.Ceiling(high.X) * pixel.X, view.Bottom + MathF.Ceiling(high.Y) * pixel.Y);
    }

    private void DrawNight(DrawList list, Rect view)
    {
        // The sprite covers a square around the hero. Its middle is clear, and the night begins towards its edges. Beyond the square, everything is night.
        DrawLight(list, GetNightSprite(), lanternLight with { Strength = NightOpacity });
        FillAreaAround(list, view, lanternLight.Area, NightColor.WithAlpha(NightOpacity));
    }

    private static void FillAreaAround(DrawList list, Rect view, Rect middle, Color color)
    {
        Span<Rect> parts = stackalloc Rect[4];
        GetAreasAround(middle, view, parts);
        foreach (var part in parts)
            if (!part.IsEmpty) list.DrawRectangle(part, Matrix3x2.Identity, color);
    }

    private static void GetAreasAround(Rect middle, Rect area, Span<Rect> parts)
    {
        // An area minus the rectangle in its middle consists of four parts: below, above, left and right. Those on the left and right get exactly the
        // height of the middle, because a rounding error would leave a gap.
        parts[0] = new Rect(area.Left, area.Bottom, area.Width, middle.Bottom - area.Bottom);
        parts[1] = new Rect(area.Left, middle.Top, area.Width, area.Top - middle.Top);
        parts[2] = new Rect(area.Left, middle.Bottom, middle.Left - area.Left, middle.Height);
        parts[3] = new Rect(middle.Right, middle.Bottom, area.Right - middle.Right, middle.Height);
    }

    private void CutLightsIntoNight(DrawList list)
    {
        list.Material = EraseMaterial;
        foreach (var light in CollectionsMarshal.AsSpan(nightLights)) DrawLight(list, FxSprites.Hole, light);
        if (litArena.IsEmpty) return;
        var borderScale = LitArenaSoftEdgeCells / (SoftEdgedRectPx / 2);
        list.DrawNineSlices(SoftEdgedRect, litArena.Grow(LitArenaSoftEdgeCells / 2), borderScale, Matrix3x2.Identity, Color.White);
    }

    private static void DrawLight(DrawList list, Sprite sprite, Light light)
    {
        if (light.Radius <= 0 || light.Strength <= 0) return;
        list.DrawSprite(sprite, light.Area, Matrix3x2.Identity, Color.White.WithAlpha(light.Strength));
    }

    private Sprite GetNightSprite()
    {
        // The clear middle of the sprite must fit the lantern. Rounding avoids new sprites for tiny changes.
        var clearRadiusShare = MathF.Round(Math.Clamp(ClearRadiusPx / MathF.Max(FullNightStartRadiusPx, 1), 0, 0.98f) * 100) / 100;
        // For the usual clear area of 60 %, use the vignette that exists anyway.
        if (MathF.Abs(clearRadiusShare - 0.6f) < 0.001f) return FxSprites.Vignette;
        if (clearRadiusShare == nightSpriteClearRadiusShare && nightSprite != null) return nightSprite;
        nightSprite?.Texture.Dispose();
        nightSpriteClearRadiusShare = clearRadiusShare;
        nightSprite = FxSprites.MakeVignette(clearRadiusShare);
        return nightSprite;
    }

    private static Sprite CreateSoftEdgedRect()
    {
        var texture = new Texture(SoftEdgedRectPx, SoftEdgedRectPx, "SoftRect");
        for (var y = 0; y < SoftEdgedRectPx; y++)
            for (var x = 0; x < SoftEdgedRectPx; x++)
                texture[x, y] = Pixel.White with { A = (byte)(GetEdgeAlpha(x) * GetEdgeAlpha(y) * 255 + 0.5f) };
        // The border is what keeps its shape when the sprite is enlarged. Here it reaches to the middle, so that only the middle is stretched.
        var (pivot, border) = (new Vector2(0.5f), new Vector4(SoftEdgedRectPx / 2));
        return new Sprite("SoftRect", texture, pivot, SoftEdgedRectPx, border);

        // The alpha rises smoothly from the edge to the middle.
        static float GetEdgeAlpha(int i)
        {
            var share = MathF.Min(i + 0.5f, SoftEdgedRectPx - (i + 0.5f)) / (SoftEdgedRectPx / 2);
            return share * share * (3 - 2 * share);
        }
    }

    private void EnsureRenderTargets(int width, int height)
    {
        if (wholeDarknessTarget != null && wholeDarknessTarget.Width == width && wholeDarknessTarget.Height == height) return;
        wholeDarknessTarget?.Dispose();
        nightWithLightsTarget?.Dispose();
        darknessQuad.Texture = wholeDarknessTarget = new RenderTarget(width, height, "FieldDark");
        nightWithLightsTarget = new RenderTarget(width, height, "FieldVignette");
    }
}
