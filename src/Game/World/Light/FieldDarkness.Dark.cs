using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.World.Light;

// All of it is soft, so it's drawn small, layer over layer, and shown large: one picture over the screen costs a third of
// three. Light that adds up goes into it like everything else, since the picture's colours are multiplied already.
public sealed partial class FieldDarkness
{
    /// <summary>Design pixels for each pixel of the small pictures.</summary>
    private const int DK = 4;

    private const float Dusk = 0.58f;
    private const float CampGlowPx = 330, CampGlowAlpha = 0.2f;
    /// <summary>What the lantern adds to walls and figures; the ground has a pool of its own.</summary>
    private const float LanternPx = 190, LanternAlpha = 0.07f;

    /// <summary>How soft the edges of a lit arena are, in cells.</summary>
    private const float VgRectSoft = 0.5555556f;

    private const int SoftRectPx = 32;

    private static readonly Vector2 GlowSpot = new(0.5f, -0.2f);
    private static readonly Material Erase = new("Lampwarren/StampErase");

    private RenderTarget? darkRT, vigRT;
    private MeshView quad = null!;
    private Sprite? vigSprite;

    /// <summary>How much of the generated sprite's radius is clear.</summary>
    private float vigK = -1;

    /// <summary>What the night looks like.</summary>
    private static Color VigCol => FogCol.ToColor();

    /// <summary>Takes a rectangle out of the night; its borders are the soft edges.</summary>
    private static Sprite SoftRect => FxSprites.Get("fx-soft-rect", MakeSoftRect);

    /// <summary>World units for each design pixel.</summary>
    private float UnitsPerPx => cam!.View.Width / GameUnits.ReferenceWidth;

    private void UpdateDark()
    {
        var height = cam!.PixelHeight * GameUnits.ReferenceWidth / Math.Max(cam.PixelWidth, 1);
        EnsureTargets((int)MathF.Ceiling(GameUnits.ReferenceWidth / DK), (int)MathF.Ceiling(height / DK));
        var view = cam.View;
        // Lights cut holes into the night alone, so there it needs a picture of its own.
        var holes = night ? WholePixels(Holes(), view) : default;
        if (!holes.IsEmpty)
        {
            var nightList = vigRT!.Begin(view, Color.Clear);
            nightList.Clip = holes;
            DrawNight(nightList, view);
            OpenNight(nightList);
            vigRT.End();
        }

        var tint = field.Region.Tint;
        var list = darkRT!.Begin(view, new Color(0.06f * tint.R, 0.04f * tint.G, 0.08f * tint.B, Dusk));
        list.Clip = shown;
        list.Material = Erase;
        foreach (var light in CollectionsMarshal.AsSpan(darkLights)) Stamp(list, FxSprites.Hole, light);
        list.Material = Material.Additive;
        Stamp(list, FxSprites.TorchGlow, Light(WorldGenerator.CampCenter + GlowSpot, CampGlowPx * UnitsPerPx, CampGlowAlpha));
        var hero = field.Hero!.Object.WorldPosition;
        if (LanternBalance.Worn is { } lantern && !field.InCampArea(hero))
        {
            var around = Rect.Around(hero + HeroChest, new Vector2(2 * LanternPx * UnitsPerPx));
            list.Sprite(FxSprites.SoftGlow, around, Matrix3x2.Identity, lantern.Color.WithAlpha(LanternAlpha));
        }
        field.Object.Get<FieldEmissive>()?.Shine(list);
        list.Material = null;
        list.Picture(fogTex, FogArea, Matrix3x2.Identity, Color.White);
        if (!holes.IsEmpty)
        {
            Span<Rect> others = stackalloc Rect[4];
            Around(holes, shown, others);
            foreach (var part in others)
            {
                list.Clip = part;
                if (!part.IsEmpty) DrawNight(list, view);
            }
            list.Clip = holes;
            list.Picture(vigRT!, view, Matrix3x2.Identity, Color.White);
        }
        else if (night) DrawNight(list, view);
        list.Clip = null;
        FillAround(list, view, shown, VigCol);
        DrawVeils(list, view);
        darkRT.End();

        quad.Object.WorldPosition = cam.Object.WorldPosition;
        quad.Object.Scale = view.Size;
    }

    private void DrawVeils(DrawList list, Rect view)
    {
        foreach (var (color, shape, size) in CollectionsMarshal.AsSpan(veils))
        {
            if (shape == null) list.Rectangle(view, Matrix3x2.Identity, color);
            else list.Sprite(shape, new Rect(view.Center.X - size / 2, view.Center.Y - size / 2, size, size), Matrix3x2.Identity, color);
        }
        veils.Clear();
    }

    /// <summary>Where lights open the night, of what is seen; empty when none does.</summary>
    private Rect Holes()
    {
        var all = bossRect.IsEmpty ? default : bossRect.Grow(VgRectSoft / 2);
        foreach (var light in CollectionsMarshal.AsSpan(vgLights))
        {
            var at = new Vector2(light.X, light.Y);
            if (light.W <= 0 || Vector2.Distance(at, Vector2.Clamp(at, shown.Min, shown.Max)) >= light.Z) continue;
            var area = Rect.Around(at, new Vector2(2 * light.Z));
            all = all.IsEmpty ? area : all.Union(area);
        }
        return all.Intersect(shown);
    }

    /// <summary>Grown to the edges of the small pictures' pixels: what meets there leaves no seam.</summary>
    private Rect WholePixels(Rect area, Rect view)
    {
        if (area.IsEmpty) return default;
        var pixel = view.Size / new Vector2(darkRT!.Width, darkRT.Height);
        var (low, high) = ((area.Min - view.Min) / pixel, (area.Max - view.Min) / pixel);
        return Rect.FromEdges(view.Left + MathF.Floor(low.X) * pixel.X, view.Bottom + MathF.Floor(low.Y) * pixel.Y,
            view.Left + MathF.Ceiling(high.X) * pixel.X, view.Bottom + MathF.Ceiling(high.Y) * pixel.Y);
    }

    private void DrawNight(DrawList list, Rect view)
    {
        Stamp(list, VignetteSprite(), vignette with { W = VigA });
        var (left, bottom, size) = (vignette.X - vignette.Z, vignette.Y - vignette.Z, 2 * vignette.Z);
        FillAround(list, view, new Rect(left, bottom, size, size), VigCol.WithAlpha(VigA));
    }

    private static void FillAround(DrawList list, Rect view, Rect middle, Color color)
    {
        Span<Rect> parts = stackalloc Rect[4];
        Around(middle, view, parts);
        foreach (var part in parts)
            if (!part.IsEmpty) list.Rectangle(part, Matrix3x2.Identity, color);
    }

    /// <summary>The rest of an area. The corners are the same sums as those of a stamp, so that no seam opens between them.</summary>
    private static void Around(Rect middle, Rect area, Span<Rect> parts)
    {
        var (left, bottom) = (middle.X, middle.Y);
        var (right, top) = (left + middle.Width, bottom + middle.Height);
        parts[0] = new Rect(area.Left, area.Bottom, area.Width, bottom - area.Bottom);
        parts[1] = new Rect(area.Left, top, area.Width, area.Top - top);
        parts[2] = new Rect(area.Left, bottom, left - area.Left, middle.Height);
        parts[3] = new Rect(right, bottom, area.Right - right, middle.Height);
    }

    private void OpenNight(DrawList list)
    {
        list.Material = Erase;
        foreach (var light in CollectionsMarshal.AsSpan(vgLights)) Stamp(list, FxSprites.Hole, light);
        if (!bossRect.IsEmpty)
            list.Sliced(SoftRect, bossRect.Grow(VgRectSoft / 2), VgRectSoft / (SoftRectPx / 2), Matrix3x2.Identity, Color.White);
    }

    private static void Stamp(DrawList list, Sprite sprite, Vector4 light)
    {
        if (light.Z <= 0 || light.W <= 0) return;
        var area = new Rect(light.X - light.Z, light.Y - light.Z, 2 * light.Z, 2 * light.Z);
        list.Sprite(sprite, area, Matrix3x2.Identity, Color.White.WithAlpha(light.W));
    }

    private Sprite VignetteSprite()
    {
        var k = MathF.Round(Math.Clamp(VigR0 / MathF.Max(VigR1, 1), 0, 0.98f) * 100) / 100;
        if (MathF.Abs(k - 0.6f) < 0.001f) return FxSprites.Vignette;
        if (k == vigK && vigSprite != null) return vigSprite;
        vigSprite?.Texture.Dispose();
        vigK = k;
        return vigSprite = FxSprites.MakeVignette(k);
    }

    private static Sprite MakeSoftRect()
    {
        var texture = new Texture(SoftRectPx, SoftRectPx, "SoftRect");
        for (var y = 0; y < SoftRectPx; y++)
            for (var x = 0; x < SoftRectPx; x++)
                texture[x, y] = Pixel.White with { A = (byte)(Edge(x) * Edge(y) * 255 + 0.5f) };
        return new Sprite("SoftRect", texture, new Vector2(0.5f), SoftRectPx, new Vector4(SoftRectPx / 2));

        static float Edge(int i)
        {
            var u = MathF.Min(i + 0.5f, SoftRectPx - (i + 0.5f)) / (SoftRectPx / 2);
            return u * u * (3 - 2 * u);
        }
    }

    private void EnsureTargets(int width, int height)
    {
        if (darkRT != null && darkRT.Width == width && darkRT.Height == height) return;
        darkRT?.Dispose();
        vigRT?.Dispose();
        quad.Texture = darkRT = new RenderTarget(width, height, "FieldDark");
        vigRT = new RenderTarget(width, height, "FieldVignette");
    }
}
