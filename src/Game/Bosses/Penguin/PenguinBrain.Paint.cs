using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Penguin;

// What falls, stands and rolls between the figures, and the walls of snow above them.
public sealed partial class PenguinBrain
{
    private const int BallFrames = 12;
    private const float FallTime = 0.3f, PillarWidth = 92, TrapWidth = 72, CrestStep = 58;

    private static readonly Color IceShadow = C("#00000026"), BallShadow = C("#00000030"),
        Crest = BossPaint.Rgba(240, 250, 255, 0.95f), Front = BossPaint.Rgba(200, 230, 250, 0.9f);

    private readonly Sprite? pillarArt = Art("Boss/Penguin/ice-barrier"), icicleArt = Art("Boss/Penguin/falling-icicle"),
        bombArt = Art("Boss/Penguin/falling-icicle-big"), flakeArt = Art("boss-flake");

    private readonly Sprite?[] ballArt = Frames("boss-snowball/", BallFrames), gustArt = Frames("boss-snowball-small/", BallFrames),
        trapArt = Frames("boss-ice-trap/", 3);

    public override void Actors(BossPaint painter)
    {
        foreach (var pillar in pillars) PaintPillar(painter.Actor(pillar.At.X, pillar.At.Y), pillar);
        foreach (var drop in drops)
            PaintFall(painter, icicleArt, drop.At, drop.T - IcicleWarn[D], 552, 46);
        foreach (var bomb in bombs)
            PaintFall(painter, bombArt, bomb.At, bomb.T - BombWarn, 620, 60);
        foreach (var trap in traps) PaintTrap(painter.Actor(trap.At.X, trap.At.Y), trap);
        foreach (var flake in flakes)
            painter.Actor(flake.At.X, flake.At.Y)
                .Oval(flake.At.X, flake.At.Y + 65, 6.5f, 6.5f, Color.White.WithAlpha(1 - flake.T / flake.Life));
        foreach (var ball in balls) PaintBall(painter, ballArt, ball.At, BallR, ball.Lane.Dir > 0 ? ball.Rot : -ball.Rot);
        foreach (var gust in gusts)
            if (gust.T > 0) PaintBall(painter, gustArt, gust.At, GustR, gust.Speed.X < 0 ? -gust.Rot : gust.Rot);
        if (B.State == "gale") PaintGaleIcicles(painter);
        PaintCrystals(painter);
        if (heldT > 0 || B.HeroOff) return;
        for (var i = 0; i < frost; i++) painter.Over.Sprite(flakeArt, Hx - 23 + 23 * i, Hy + 156, 26, Color.White, anchorY: 0.5f);
    }

    public override void Over(BossPaint.Layer layer)
    {
        ClipOn(layer);
        foreach (var wall in walls)
        {
            if (!wall.Go) continue;
            PaintWall(layer, wall);
            PaintCrest(layer, wall);
        }
        ClipOff(layer);
        if (B.State is "galeIce" or "gale") PaintSigns(layer);
        PaintWords(layer);
    }

    private static Sprite? Art(string name) => AtlasManager.Instance.Find(name);

    private static Sprite?[] Frames(string name, int n) => [.. Enumerable.Range(0, n).Select(i => Art(name + i))];

    private void PaintPillar(BossPaint.Layer layer, Pillar pillar)
    {
        var (x, y) = (pillar.At.X, pillar.At.Y);
        layer.Alpha = Blink(pillar.T > PillarLife - 1);
        layer.Oval(x, y, 55.5f, 28.4f, IceShadow);
        // The hero is seen through it.
        if (Hy > y && Hy < y + 1.5f * PillarWidth && MathF.Abs(Hx - x) < 0.8f * PillarWidth) layer.Alpha *= 0.5f;
        layer.Sprite(pillarArt, x, y, (0.55f + 0.45f * pillar.Up) * PillarWidth, Color.White);
    }

    /// <summary>About to break.</summary>
    private float Blink(bool on) => on ? 0.5f + 0.5f * Time.GetWave(20) : 1;

    /// <param name="painter">Gives the layer.</param>
    /// <param name="art">What falls.</param>
    /// <param name="to">Where it lands.</param>
    /// <param name="t">Up to 0, when it lands.</param>
    /// <param name="high">From where.</param>
    /// <param name="wide">Its size.</param>
    private static void PaintFall(BossPaint painter, Sprite? art, Vector2 to, float t, float high, float wide)
    {
        var k = 1 + t / FallTime;
        if (k >= 0) painter.Actor(to.X, to.Y).Sprite(art, to.X, to.Y - 12 + (1 - k * k) * high, wide, Color.White);
    }

    /// <summary>Pale until it bites.</summary>
    private float TrapSeen(Trap trap) => trap.T < TrapArm ? 0.55f : Blink(trap.T > TrapLife - 1);

    private void PaintTrap(BossPaint.Layer layer, Trap trap)
    {
        var (x, y) = (trap.At.X, trap.At.Y);
        layer.Alpha = TrapSeen(trap);
        layer.Oval(x, y, 46, 23.5f, IceShadow);
        layer.Sprite(trapArt[Math.Min((int)(trap.T / 0.05f), trapArt.Length - 1)], x, y - 8, TrapWidth, Color.White);
    }

    private static void PaintBall(BossPaint painter, Sprite?[] art, Vector2 at, float r, float turned)
    {
        var layer = painter.Actor(at.X, at.Y);
        layer.Oval(at.X, at.Y, 0.9f * r, 0.54f * GroundYScale * r, BallShadow);
        var frame = (int)(GetFraction(turned / MathF.Tau) * BallFrames) % BallFrames;
        layer.Sprite(art[frame], at.X, at.Y + 0.95f * r, 2 * r + 4, Color.White, anchorY: 0.5f);
    }

    /// <summary>Thick at its front, thin behind.</summary>
    private static void PaintWall(BossPaint.Layer layer, Wall wall)
    {
        var clear = Color.White.WithAlpha(0);
        if (wall.Vert)
        {
            Band(wall.Pos + 195, clear, wall.Pos + 24.9f, Crest);
            Band(wall.Pos + 24.9f, Crest, wall.Pos - 49, Front);
        }
        else
        {
            Band(wall.Pos - 227 * wall.Dir, clear, wall.Pos - 33.8f * wall.Dir, Crest);
            Band(wall.Pos - 33.8f * wall.Dir, Crest, wall.Pos + 49 * wall.Dir, Front);
        }

        void Band(float from, Color a, float to, Color b)
        {
            var f = FloorArea;
            if (wall.Vert) layer.QuadG(new(f.Left, from), new(f.Right, from), new(f.Right, to), new(f.Left, to), a, a, b, b);
            else layer.QuadG(new(from, f.Bottom), new(from, f.Top), new(to, f.Top), new(to, f.Bottom), a, a, b, b);
        }
    }

    /// <summary>Snow tumbles along the front.</summary>
    private void PaintCrest(BossPaint.Layer layer, Wall wall)
    {
        if (B.Art is not { } art) return;
        var (from, to) = wall.Vert ? (FloorArea.Left, FloorArea.Right) : (FloorArea.Bottom, FloorArea.Top);
        for (var i = 0; from + CrestStep * i < to + CrestStep; i++)
        {
            var (along, front) = (from + CrestStep * i, wall.Pos + wall.Dir * (20 + 9 * Time.GetWave(9, 2.4f * i)));
            layer.Sprite(art.Smoke[i % 3], wall.Vert ? along : front, wall.Vert ? front : along, 100 + 16 * (i % 3), Crest, anchorY: 0.5f);
        }
    }
}
