using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Hazards;

// Drawing: everything is painted anew in every frame. What has the order of the things stands among the figures.
public sealed partial class FieldHazards
{
    /// <summary>Stains, marks and rings on the ground, up to −2.</summary>
    private const int OrderBlob = -4, OrderGround = -3;
    private const int OrderShadow = 0;
    private const int OrderThing = DrawOrders.Figures;
    /// <summary>Marks over things, and beams, up to 62.</summary>
    private const int OrderTop = 60;
    private const int OrderParts = 63;

    /// <summary>Pixels for each dot of the pictures written as text.</summary>
    private const float Dot = 5;
    private const float RingPx = 3, BeamRim = 15;
    private const float ShownX = 9 * CellPx, ShownY = 14 * CellPx;
    /// <summary>Half the opening of a cone, in radians.</summary>
    private const float ConeHalf = 0.45f;

    private readonly List<BossPaint.Layer> planes = [];
    private BossPaint paint = null!;
    private Sprite? mossVine, mossBush, mossFissure, mossStump, frostStatue, laserTower;

    protected override void OnLateUpdate()
    {
        if (field?.Hero == null) return;
        planes.Clear();
        paint.BeginFrame();
        DrawClouds();
        foreach (var h in list)
        {
            if (InView(h)) Draw(h);
        }
        DrawParts();
        DrawScreen();
        paint.EndFrame();
    }

    private void InitPaint()
    {
        paint ??= BossPaint.Create("VentPaint", Object);
        var atlas = AtlasManager.Instance;
        mossVine = atlas.Find("Field/MossHazards/moss-vine");
        mossBush = atlas.Find("Field/MossHazards/moss-spore-bush");
        mossFissure = atlas.Find("Field/MossHazards/moss-gas-fissure");
        mossStump = atlas.Find("Field/MossHazards/moss-cleared-bush");
        frostStatue = atlas.Find("Field/frost-statue-illustrated");
        laserTower = atlas.Find("Field/laser-tower-illustrated");
    }

    private void Draw(Hz h)
    {
        switch (h.Kind)
        {
            case K.Vine: DrawVine(h); break;
            case K.Spore: DrawSpore(h); break;
            case K.Gas: DrawGas(h); break;
            case K.Comb: DrawComb(h); break;
            case K.Honey: DrawHoney(h); break;
            case K.Sand: DrawSand(h); break;
            case K.Thin: DrawThin(h); break;
            case K.Roll: DrawRoll(h); break;
            case K.Statue: DrawStatue(h); break;
            case K.Tower: DrawTower(h); break;
            case K.Vent: DrawVent(h); break;
            case K.Tiles: DrawTiles(h); break;
            case K.HBeam: DrawHBeam(h); break;
        }
    }

    internal bool InView(Hz h)
    {
        var (x, shoots) = (NearestX(h), h.Kind == K.Tower ? TowerBeam : h.Kind == K.Statue ? BreathReach : 0);
        if (MathF.Abs(x - hx) > ShownX + shoots || MathF.Abs(h.Y - hy) > ShownY) return false;
        // A floor comes out of the fog cell by cell.
        return h.Kind == K.Tiles || IsSeen(CellPos.FromPoint(new Vector2(x, h.Y) / CellPx));
    }

    private bool IsSeen(CellPos cell) => field!.Sight?.IsSeen(cell.X, cell.Y) != false;

    private bool Shown(float x, float y) => MathF.Abs(x - hx) <= ShownX && MathF.Abs(y - hy) <= ShownY;

    /// <summary>What is painted there in this order.</summary>
    /// <param name="order">That of things stands among the figures.</param>
    /// <param name="x">Its foot.</param>
    /// <param name="footY">Its foot.</param>
    private BossPaint.Layer At(int order, float x = 0, float footY = 0)
    {
        if (order == OrderThing) return paint.Actor(x, footY);
        foreach (var known in planes)
            if (known.BaseOrder == order) return known;
        var plane = paint.AddLayer(order);
        planes.Add(plane);
        return plane;
    }

    /// <summary>A picture at its own size times the scale.</summary>
    /// <param name="s">Null draws nothing.</param>
    /// <param name="u">Where its pivot goes, in world units.</param>
    /// <param name="scale">Across and up.</param>
    /// <param name="c">Multiplies it.</param>
    /// <param name="order">See <see cref="At"/>.</param>
    /// <param name="rotDeg">Anticlockwise.</param>
    /// <param name="flip">Mirrored.</param>
    private void Quad(Sprite? s, Vector2 u, Vector2 scale, Color c, int order, float rotDeg = 0, bool flip = false)
    {
        var (x, y) = (u.X * CellPx, u.Y * CellPx);
        if (At(order, x, y).Sprite(s, x, y, 1, c) is not { } painted) return;
        painted.Position = u;
        painted.Scale = scale;
        painted.Rotation = rotDeg * MathF.PI / 180;
        painted.FlipX = flip;
    }

    /// <param name="x">Its lower left corner.</param>
    /// <param name="y">Its lower left corner.</param>
    private void Rect(float x, float y, float w, float h, Color c, int order) =>
        At(order, x, y).Quad(new(x, y), new(x + w, y), new(x + w, y + h), new(x, y + h), c);

    /// <summary>A filled oval.</summary>
    private void Disc(float x, float y, float w, float h, Color c, int order) =>
        Quad(PixelSprites.Disc, new Vector2(x, y) / CellPx, new Vector2(w, h) / CellPx, c, order);

    /// <summary>A filled circle on the ground.</summary>
    private void Blob(float x, float y, float r, Color col, float a, int order) =>
        Disc(x, y, 2 * r, 2 * r * FY, col.WithAlpha(a), order);

    /// <summary>A light stain on the ground that fades towards its rim.</summary>
    private void Glow(float x, float y, float w, float h, Color col, int order) =>
        Quad(FxSprites.SoftGlow, new Vector2(x, y) / CellPx, new Vector2(w, h) / CellPx, col, order);

    /// <summary>A circle on the ground.</summary>
    private void Ring(float x, float y, float r, Color col) => At(OrderGround).StrokeZone(x, y, r, RingPx, col);

    /// <summary>A picture written as text; see <see cref="Art"/>.</summary>
    private void Spr(string k, float x, float footY, float scale = 1, bool flip = false, float alpha = 1, int order = OrderThing) =>
        Quad(Glyph(k), new Vector2(x, footY) / CellPx, new Vector2(scale), Color.White.WithAlpha(alpha), order, flip: flip);

    private void Spr2(Sprite? sp, float x, float footY, float alpha = 1, int order = OrderThing) =>
        Quad(sp, new Vector2(x, footY) / CellPx, Vector2.One, Color.White.WithAlpha(alpha), order);

    private void MossBush(float x, float y, float scale, float alpha = 1, int order = OrderThing) =>
        Quad(mossBush, new Vector2(x, y) / CellPx, new Vector2(scale), Color.White.WithAlpha(alpha), order);

    /// <param name="x">Its middle.</param>
    /// <param name="y">Its middle.</param>
    /// <param name="w">In dots.</param>
    private void ShadowAt(float x, float y, float w) =>
        At(OrderShadow).Oval(x, y, w * Dot / 2, 1.5f * Dot, Color.Black.WithAlpha(0.32f));

    /// <summary>An exclamation mark: beware.</summary>
    private void WarnMark(float x, float y) => Spr("warn", x, y - 45, order: OrderTop);

    private void Line(float x0, float y0, float x1, float y1, float w, Color c, int order) => At(order, x0, y0).Line(x0, y0, x1, y1, w, c);

    private void Dashed(float x0, float y0, float x1, float y1, float w, Color c, int order, float on, float off) =>
        At(order, x0, y0).DashLine(x0, y0, x1, y1, w, c, on, off);

    /// <param name="x0">Its start.</param>
    /// <param name="y0">Its start.</param>
    /// <param name="x1">Its end.</param>
    /// <param name="y1">Its end.</param>
    /// <param name="w">How wide it is.</param>
    /// <param name="on">Else it only warns, as a dashed line.</param>
    /// <param name="hot">Looks like hell.</param>
    private void Beam(float x0, float y0, float x1, float y1, float w, bool on, bool hot)
    {
        if (!on)
        {
            var warn = hot ? Color.FromBytes(255, 140, 60) : Color.FromBytes(255, 90, 150);
            Dashed(x0, y0, x1, y1, Dot, warn.WithAlpha(Blink(12) ? 0.95f : 0.4f), OrderTop, 2 * Dot, 2 * Dot);
            return;
        }
        Line(x0, y0, x1, y1, w + BeamRim, (hot ? Color.FromBytes(255, 110, 40) : Color.FromBytes(255, 74, 138)).WithAlpha(0.45f), OrderTop);
        Line(x0, y0, x1, y1, w, hot ? Color.FromBytes(255, 106, 42) : Color.FromBytes(255, 74, 138), OrderTop + 1);
        Line(x0, y0, x1, y1, MathF.Max(5, 0.4f * w), hot ? Color.FromBytes(255, 244, 208) : Color.FromBytes(255, 240, 248), OrderTop + 2);
    }

    /// <summary>What a statue's breath reaches, on the ground.</summary>
    private void Cone(float bx, float by, float ang, float reach, Color c)
    {
        const int Steps = 8;
        Span<Vector2> fan = stackalloc Vector2[Steps + 2];
        fan[0] = new Vector2(bx, by);
        for (var i = 0; i <= Steps; i++)
        {
            var (sin, cos) = MathF.SinCos(ang + (2f * i / Steps - 1) * ConeHalf);
            fan[i + 1] = new Vector2(bx + cos * reach, by + sin * reach * FY);
        }
        At(OrderGround).Poly(fan, c);
    }
}
