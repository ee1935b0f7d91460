using Lampwarren.Game.Art.Audio;

namespace Lampwarren.Game.Bosses.Queen;

// Bees that wait at the edge and then dash right through the place where the hero stood.
public sealed partial class QueenBrain
{
    private const float BeeGap = 0.4f, BeeSpeed = 1168, BeeR = 39, BeeDamage = 0.6f, BeeFar = 357, BeeApart = 227;

    private static readonly int[] Bees = [2, 3, 4];
    private static readonly float[] BeeWarn = [1.05f, 0.9f, 0.75f];

    private readonly List<Bee> bees = [];
    private int beeLeft;

    private void ToCall()
    {
        Thrust();
        beeLeft = Bees[D];
        (B.State, B.T) = ("call", 0);
    }

    private void CallBees()
    {
        if (beeLeft > 0 && B.T <= 0)
        {
            SpawnBee();
            beeLeft--;
            B.T = BeeGap;
        }
        if (beeLeft == 0 && bees.Count == 0) After("bee");
    }

    private void SpawnBee()
    {
        var p = EdgePoint();
        var (sin, cos) = MathF.SinCos(Angle(p.X, p.Y, Hx, Hy));
        bees.Add(new Bee { Start = p, X = p.X, Y = p.Y, Dx = cos, Dy = sin });
        B.Burst(p.X, p.Y, 32, 16, 3, 81);
        GameSfx.Play("beeBuzz");
    }

    /// <summary>Just outside the arena, away from the hero and from the other bees.</summary>
    private Vector2 EdgePoint()
    {
        float low = Area.Left - 65, high = Area.Right + 65, bottom = Area.Bottom - 65, top = Area.Top + 81;
        for (var i = 0; i < 30; i++)
        {
            var p = (int)Rand(0, 4) switch
            {
                0 => new Vector2(Rand(low, high), bottom),
                1 => new Vector2(high, Rand(bottom, top)),
                2 => new Vector2(Rand(low, high), top),
                _ => new Vector2(low, Rand(bottom, top)),
            };
            if (Flat(p, Hero) > BeeFar && bees.TrueForAll(bee => Flat(bee.Start, p) > BeeApart)) return p;
        }
        return new Vector2(low, Rand(bottom, top));
    }

    private void StepBees(float dt)
    {
        for (var i = bees.Count - 1; i >= 0; i--)
        {
            var bee = bees[i];
            bee.T += dt;
            if (bee.T < BeeWarn[D]) continue;
            if (!bee.Go)
            {
                bee.Go = true;
                GameSfx.Play("beeDash");
            }
            var (x, y) = (bee.X, bee.Y);
            bee.X += bee.Dx * BeeSpeed * dt;
            bee.Y += bee.Dy * FloorY * BeeSpeed * dt;
            if (!bee.Hit && SegDist(Hx, Hy, x, y, bee.X, bee.Y) < BeeR + HeroFoot)
            {
                bee.Hit = true;
                B.Hurt(B.Atk * BeeDamage, bee.X, bee.Y);
            }
            if (!Bounds(bee.X, bee.Y, 97)) bees.RemoveAt(i);
        }
    }

    private sealed class Bee
    {
        public Vector2 Start;
        public float X, Y, T;

        /// <summary>Its direction on the ground.</summary>
        public float Dx, Dy;

        public bool Hit, Go;
    }
}
