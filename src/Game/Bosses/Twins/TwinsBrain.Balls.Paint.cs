using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Twins;

// Fire in the air. The dragon that fights alone throws burning rocks, which burst on the ground.
public sealed partial class TwinsBrain
{
    private readonly DragonFireArt? dragonProjectileArt = solo == "dragon" ? new DragonFireArt() : null;

    private readonly Sprite? ballArt = AtlasManager.Instance.Find("boss-fire-ball");

    private void PaintShots(BossPaint painter)
    {
        foreach (var shot in now.Shots)
        {
            if (shot.T < 0) continue;
            if (shot.Hit)
            {
                if (dragonProjectileArt != null) PaintImpact(painter, shot, dragonProjectileArt);
                continue;
            }
            var (p, high, r) = (shot.T / shot.Flight, shot.Big ? 519 : 292, shot.Big ? 75 : 39);
            var (at, ground) = (BallAt(shot, p, high), Vector2.Lerp(shot.Ground, shot.To, p));
            // In front of the dragon that threw it.
            var layer = painter.Actor(ground.X, ground.Y - 1);
            if (dragonProjectileArt?.Ball != null) PaintBall(layer, shot, at, p, high, r, dragonProjectileArt.Ball);
            else FireBlob(layer, at.X, at.Y, r);
        }
    }

    /// <summary>On its way through the air.</summary>
    private static Vector2 BallAt(in Shot shot, float p, float high) =>
        Vector2.Lerp(shot.From, shot.To, p) + new Vector2(0, MathF.Sin(MathF.PI * p) * high);

    private void FireBlob(BossPaint.Layer layer, float x, float y, float r)
    {
        layer.RadialOval(x, y, 1.5f * r, 1.5f * r, BlobGlow, BlobGlow.Fade(0));
        layer.Sprite(ballArt, x, y, 2 * r, Color.White, Time.GetAngle(9), anchorY: 0.5f);
    }

    private static void PaintBall(BossPaint.Layer layer, in Shot shot, Vector2 at, float p, float high, float r, Sprite ball)
    {
        for (var n = 3; n > 0; n--)
        {
            var before = p - 0.036f * n;
            if (before <= 0) continue;
            var (dot, size) = (BallAt(shot, before, high), (0.19f - 0.032f * n) * r);
            layer.Oval(dot.X, dot.Y, size, size,
                BossPaint.Rgba(255, 213 - 21 * n, 64, (1 - 0.23f * n) * (0.73f + 0.27f * MathF.Sin(2 * n + 43 * shot.T))));
        }
        var way = shot.To - shot.From;
        var rot = MathF.Atan2(way.Y + MathF.PI * high * MathF.Cos(MathF.PI * p), way.X) + MathF.PI / 2 + 0.07f * MathF.Sin(39 * shot.T);
        layer.Sprite(ball, at.X, at.Y, (3.2f + 0.15f * MathF.Sin(31 * shot.T)) * r, Color.White, rot, 0.49f, 0.27f);
    }

    private static void PaintImpact(BossPaint painter, in Shot shot, DragonFireArt art)
    {
        const float Lasts = 0.27f;
        var a = shot.T - shot.Flight;
        if (a >= Lasts) return;
        var frame = Math.Min((int)(a / Lasts * art.Impacts.Length), art.Impacts.Length - 1);
        painter.Actor(shot.To.X, shot.To.Y).Sprite(art.Impacts[frame], shot.To.X, shot.To.Y, 1.85f * shot.R,
            Color.White.Fade(a < 0.15f ? 1 : 1 - (a - 0.15f) / 0.12f), anchorY: 0.094f);
    }

    private void PaintRain(BossPaint painter)
    {
        foreach (var drop in now.Drops)
        {
            var k = (drop.T - (RainWarn - RainFall)) / RainFall;
            if (k >= 0) FireBlob(painter.Actor(drop.At.X, drop.At.Y), drop.At.X, drop.At.Y + 584 * (1 - k * k), 32);
        }
    }

    private sealed class DragonFireArt
    {
        private const string Path = "Boss/Dragon/";

        public Sprite? Ball { get; } = AtlasManager.Instance.Find(Path + "dragon-fireball");

        public Sprite?[] Impacts { get; } =
            [.. Enumerable.Range(0, 4).Select(static i => AtlasManager.Instance.Find($"{Path}dragon-fire-animation/impact-{i}"))];
    }
}
