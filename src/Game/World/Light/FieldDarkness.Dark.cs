using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Light;

// Dusk and night are drawn small and shown large: they are soft anyway.
public sealed partial class FieldDarkness
{
    /// <summary>Design pixels for each pixel of the small pictures.</summary>
    private const int DK = 4;

    private const float Dusk = 0.58f;
    private const float CampGlowPx = 260, CampGlowAlpha = 0.22f;
    private const int SoftRectPx = 32;

    private static readonly Vector2 GlowSpot = new(0.5f, -0.2f);
    private static readonly Mesh Quad = Mesh.UnitQuad("FxQuad");
    private static readonly Material Erase = new("Lampwarren/StampErase");

    private RenderTarget? darkRT, vigRT;
    private MeshView darkQuad = null!, vigQuad = null!;
    private Sprite? vigSprite;

    /// <summary>How much of the generated sprite's radius is clear.</summary>
    private float vigK = -1;

    /// <summary>Takes a rectangle out of the night; its borders are the soft edges.</summary>
    private static Sprite SoftRect => FxSprites.Get("fx-soft-rect", MakeSoftRect);

    /// <summary>What the night looks like.</summary>
    public static Color VigCol => FogCol.ToColor();

    private void UpdateDark()
    {
        const float RefW = GameUnits.ReferenceWidth;
        var refH = cam!.PixelHeight * RefW / Math.Max(cam.PixelWidth, 1);
        EnsureTargets((int)MathF.Ceiling(RefW / DK), (int)MathF.Ceiling(refH / DK));
        var c = field.FieldCamera?.UnitsPerRefPx ?? 0.01f;
        var hero = field.Hero!.Object.WorldPosition;
        CollectLights(hero, Clock.Time, 1 / MathF.Max(c, 0.0001f), RefW, refH);

        var screen = new Rect(0, 0, RefW, refH);
        var tint = field.Region.Tint;
        var dusk = new Color(0.06f * tint.R, 0.04f * tint.G, 0.08f * tint.B, Dusk);
        var list = darkRT!.Begin(screen, dusk, yDown: true);
        foreach (var light in darkLights) Stamp(list, FxSprites.Hole, light, Erase);
        darkRT.End();

        if (vigQuad.Enabled)
        {
            list = vigRT!.Begin(screen, Color.Clear, yDown: true);
            DrawVignette(list, Light(hero + HeroChest, VigR1, VigA, RefW, refH), RefW, refH);
            foreach (var light in vgLights) Stamp(list, FxSprites.Hole, light, Erase);
            if (bossRect) EraseRect(list, bossRectPx, bossRectSoft);
            vigRT.End();
        }

        darkQuad.Object.WorldPosition = vigQuad.Object.WorldPosition = cam.Object.WorldPosition;
        darkQuad.Object.Scale = vigQuad.Object.Scale = cam.View.Size;
        campGlow.Object.WorldPosition = WorldGenerator.CampCenter + GlowSpot;
        campGlow.Object.Scale = new Vector2(2 * CampGlowPx * c / campGlow.Sprite!.Size.X);
    }

    private void DrawVignette(DrawList list, Vector4 around, float refW, float refH)
    {
        Stamp(list, VignetteSprite(), around, null);
        // Written with the same sums as the stamp, so that no seam opens between them.
        var (x0, y0, size) = (around.X - around.Z, around.Y - around.Z, 2 * around.Z);
        var (x1, y1) = (x0 + size, y0 + size);
        var night = VigCol.WithAlpha(VigA);
        if (y0 > 0) list.Rectangle(new Rect(0, 0, refW, y0), Matrix3x2.Identity, night);
        if (y1 < refH) list.Rectangle(new Rect(0, y1, refW, refH - y1), Matrix3x2.Identity, night);
        if (x0 > 0) list.Rectangle(new Rect(0, y0, x0, size), Matrix3x2.Identity, night);
        if (x1 < refW) list.Rectangle(new Rect(x1, y0, refW - x1, size), Matrix3x2.Identity, night);
    }

    private static void Stamp(DrawList list, Sprite sprite, Vector4 light, Material? material)
    {
        if (light.Z <= 0 || light.W <= 0) return;
        list.Material = material;
        list.Sprite(sprite, new Rect(light.X - light.Z, light.Y - light.Z, 2 * light.Z, 2 * light.Z), Matrix3x2.Identity,
            Color.White.WithAlpha(light.W));
    }

    private static void EraseRect(DrawList list, Vector4 r, float soft)
    {
        var (low, high) = (new Vector2(MathF.Min(r.X, r.Z), MathF.Min(r.Y, r.W)), new Vector2(MathF.Max(r.X, r.Z), MathF.Max(r.Y, r.W)));
        soft = MathF.Min(soft, MathF.Min(high.X - low.X, high.Y - low.Y) / 2);
        var area = Rect.FromEdges(low.X, low.Y, high.X, high.Y).Grow(soft / 2);
        list.Material = Erase;
        list.Sliced(SoftRect, area, soft / (SoftRectPx / 2), Matrix3x2.Identity, Color.White);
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

    private MeshView ShowingQuad(string name, int order) => new SceneObject(name, Object).Add<MeshView>(q =>
    {
        q.Mesh = Quad;
        q.Order = order;
    });

    private void EnsureTargets(int width, int height)
    {
        if (darkRT != null && darkRT.Width == width && darkRT.Height == height) return;
        darkRT?.Dispose();
        vigRT?.Dispose();
        darkQuad.Texture = darkRT = new RenderTarget(width, height, "FieldDark");
        vigQuad.Texture = vigRT = new RenderTarget(width, height, "FieldVignette");
    }
}
