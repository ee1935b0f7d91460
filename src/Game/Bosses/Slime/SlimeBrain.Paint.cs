using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Hazards;

namespace Lampwarren.Game.Bosses.Slime;

// What all of it looks like.
public sealed partial class SlimeBrain
{
    private const int ThornsAround = 14;

    private static readonly Color BigEdge = C("#ffb3a6ee"), BigGround = C("#e0484840"),
        BigFill = C("#e0484899"), HatchEdge = C("#9be06add"), HatchFill = C("#6ea84988"), ThornGround = C("#e0484860");

    private static readonly string[] GooNames = ["boss-goo-0", "boss-goo-1", "boss-goo-2"];

    public override void Floor(BossPaint.Layer layer)
    {
        if (Warning || Flying) PaintTarget(layer);
        foreach (var pool in goos) PaintGoo(layer, pool);
        foreach (var seed in seeds) PaintSeedWarning(layer, seed);
        foreach (var ring in thorns) PaintThorns(layer, ring);
    }

    public override void Actors(BossPaint painter)
    {
        foreach (var seed in seeds) PaintShot(painter, seed, "boss-seed", SeedFlight, 276, 48);
        foreach (var blob in blobs) PaintShot(painter, blob, "boss-goo-blob", GooFlight, 195, 56);
    }

    private void PaintTarget(BossPaint.Layer layer)
    {
        var k = Flying ? 1 : Warned;
        if (leap == Hop) PaintReach(layer, ThornR[D] + HeroFoot);
        if (leap != Big)
        {
            LandZone(layer, to.X, to.Y, Foot.X, Foot.Y, k, Flying);
            return;
        }
        var r = new Vector2(1, FloorY) * (leap.Foot * Foot.X + HeroFoot);
        layer.Oval(to.X, to.Y, r.X, r.Y, Flying ? Danger.WithAlpha(0.5f + 0.15f * MathF.Sin(40 * Time)) : BigGround);
        layer.Oval(to.X, to.Y, k * r.X, k * r.Y, BigFill);
        layer.StrokeOval(to.X, to.Y, r.X, r.Y, 6, BigEdge, 20, 12);
    }

    /// <summary>So far will thorns grow around him.</summary>
    private void PaintReach(BossPaint.Layer layer, float r)
    {
        ClipOn(layer);
        layer.Zone(to.X, to.Y, 0, r, Danger);
        ClipOff(layer);
        layer.StrokeZone(to.X, to.Y, r, 4.9f, DangerEdge, 13, 13);
    }

    /// <summary>It spreads where it fell, and dries up.</summary>
    private static void PaintGoo(BossPaint.Layer layer, in Pool pool)
    {
        var alpha = MathF.Min(pool.T / 0.15f, 1) * Clamp(1 - (pool.T - GooLife) / GooGone, 0, 1);
        var width = 2 * GooRadius * (0.6f + 0.4f * MathF.Min(pool.T / 0.2f, 1));
        layer.Sprite(Find(GooNames[pool.Shape]), pool.At.X, pool.At.Y, width, Color.White.WithAlpha(alpha), ay: 0.5f);
    }

    private static void PaintSeedWarning(BossPaint.Layer layer, in Shot seed)
    {
        if (seed.T < 0) return;
        var k = seed.T / SeedFlight;
        if (seed.Hatches) DropWarn(layer, seed.To, SeedRadius, k, HatchEdge, HatchFill);
        else DropWarn(layer, seed.To, SeedRadius, k);
    }

    private static void PaintThorns(BossPaint.Layer layer, in Thorn ring)
    {
        var fade = Clamp(1 - (ring.T - ThornLife) / ThornGone, 0, 1);
        var rise = MathF.Min(ring.T / 0.12f, 1);
        ClipOn(layer);
        layer.Zone(ring.At.X, ring.At.Y, ring.R0 - HeroFoot, ring.R1 + HeroFoot, ThornGround.Fade(rise * fade));
        ClipOff(layer);
        for (var i = 0; i < 2; i++)
        {
            var far = Lerp(ring.R0 + HeroFoot, ring.R1 - 13, i == 0 ? 0.25f : 0.75f);
            for (var j = 0; j < ThornsAround; j++)
            {
                var at = Off(ring.At.X, ring.At.Y, MathF.Tau * (j + 0.5f * i) / ThornsAround, far);
                ThornRiseArt.Draw(layer, at.X, at.Y, 46, rise, fade);
            }
        }
    }

    private static void PaintShot(BossPaint painter, in Shot shot, string picture, float flight, float height, float width)
    {
        if (shot.T < 0) return;
        var s = shot.T / flight;
        var at = Vector2.Lerp(shot.From, shot.To, s);
        painter.Actor(at.X, at.Y).Sprite(Find(picture), at.X, at.Y + height * MathF.Sin(MathF.PI * s), width, Color.White, ay: 0.5f);
    }

    private static Sprite? Find(string name) => AtlasManager.Instance.Find(name);
}
