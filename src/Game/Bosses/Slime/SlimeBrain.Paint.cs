using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Hazards;

namespace Lampwarren.Game.Bosses.Slime;

// Paints everything except the slime king himself.
public sealed partial class SlimeBrain
{
    private const int ThornsAround = 14;

    private static readonly Color ThornGround = C("#e0484860");

    private static readonly string[] GooNames = ["boss-goo-0", "boss-goo-1", "boss-goo-2"];

    public override void Under(BossPaint.Layer layer)
    {
        foreach (var pool in goos) PaintGoo(layer, pool);
    }

    public override void Floor(BossPaint.Layer layer)
    {
        if (Warning || Flying)
        {
            var k = Flying ? 1 : Warned;
            if (leap == Hop) Warn(layer, Thorns, 0);
            Warn(layer, Landing, k);
        }
        foreach (var seed in seeds)
            if (seed.T >= 0) WarnFall(layer, seed.Burst, seed.T / SeedFlight, seed.Hatches ? HelperRim : null);
        foreach (var thorn in thorns) PaintThorns(layer, thorn);
    }

    public override void Actors(BossPaint painter)
    {
        foreach (var seed in seeds) PaintShot(painter, seed, "boss-seed", SeedFlight, 276, 48);
        foreach (var blob in blobs) PaintShot(painter, blob, "boss-goo-blob", GooFlight, 195, 56);
    }

    /// <summary>Paints a puddle of goo. It spreads when the goo lands, and fades at the end.</summary>
    private static void PaintGoo(BossPaint.Layer layer, in Pool pool)
    {
        var alpha = MathF.Min(pool.T / 0.15f, 1) * Clamp(1 - (pool.T - GooLife) / GooGone, 0, 1);
        var width = 2 * GooRadius * (0.6f + 0.4f * MathF.Min(pool.T / 0.2f, 1));
        layer.Sprite(Find(GooNames[pool.Shape]), pool.At.X, pool.At.Y, width, Color.White.WithAlpha(alpha), ay: 0.5f);
    }

    private static void PaintThorns(BossPaint.Layer layer, in Thorn thorn)
    {
        var fade = Clamp(1 - (thorn.T - ThornLife) / ThornGone, 0, 1);
        var rise = MathF.Min(thorn.T / 0.12f, 1);
        var ring = thorn.Ring;
        ClipOn(layer);
        ring.Fill(layer, ThornGround.Fade(rise * fade));
        ClipOff(layer);
        for (var i = 0; i < 2; i++)
        {
            var far = Lerp(ring.R0, ring.R1, i == 0 ? 0.38f : 0.67f);
            for (var j = 0; j < ThornsAround; j++)
            {
                var at = GetPointAt(ring.At.X, ring.At.Y, MathF.Tau * (j + 0.5f * i) / ThornsAround, far);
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
