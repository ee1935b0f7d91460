using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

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
        if (beeLeft == 0 && bees.Count == 0) After();
    }

    private void SpawnBee()
    {
        var p = EdgePoint();
        bees.Add(new Bee { Start = p, At = p, Way = GetAngle(p.X, p.Y, Hx, Hy) });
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
            if (Flat(p, HeroPosition) > BeeFar && bees.TrueForAll(bee => Flat(bee.Start, p) > BeeApart)) return p;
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
            var flown = Band.FromAngle(bee.At, bee.Way, BeeSpeed * dt, BeeR);
            bee.At = flown.To;
            if (!bee.Hit && IsHeroIn(flown))
            {
                bee.Hit = true;
                B.Hurt(B.Atk * BeeDamage, bee.At.X, bee.At.Y);
            }
            if (!Bounds(bee.At, 97)) bees.RemoveAt(i);
        }
    }

    private sealed class Bee
    {
        public Vector2 Start, At;
        public float T;

        /// <summary>Its direction on the ground.</summary>
        public float Way;

        public bool Hit, Go;
    }
}
