using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Queen;

// The second attack of a normal round: bees wait at the edge of the arena and then dash through the place where the hero stood.
public sealed partial class QueenBrain
{
    private const float BeeIntervalSeconds = 0.4f;
    private const float BeePxPerSecond = 1168;
    private const float BeeRadiusPx = 39;
    private const float BeeDamageFactor = 0.6f;

    /// <summary>Bees may fly this much farther out of the arena than needles before they are removed.</summary>
    private const float BeeRemovalMarginPx = 97;

    private const float MinBeeDistanceToHeroPx = 357;
    private const float MinDistanceBetweenBeesPx = 227;

    private static readonly int[] BeesByDifficulty = [2, 3, 4];
    private static readonly float[] BeeWarningSecondsByDifficulty = [1.05f, 0.9f, 0.75f];

    private readonly List<Bee> bees = [];
    private int beesToCall;

    private void BeginCallingBees()
    {
        PlayAttackAnimation();
        beesToCall = BeesByDifficulty[Difficulty];
        SetState("call", seconds: 0);
    }

    private void ContinueCallingBees()
    {
        if (beesToCall > 0 && StateSecondsLeft <= 0)
        {
            CallBee();
            beesToCall--;
            SetState("call", BeeIntervalSeconds);
        }
        if (beesToCall == 0 && bees.Count == 0) BeginNextAttack();
    }

    private void CallBee()
    {
        var start = PickBeeStart();
        bees.Add(new Bee { StartPosition = start, Position = start, FlightAngle = GetAngle(start.X, start.Y, HeroPosition.X, HeroPosition.Y) });
        Boss.Burst(start.X, start.Y, radiusX: 32, radiusY: 16, count: 3, size: 81);
        GameSfx.Play("beeBuzz");
    }

    /// <summary>Returns a random point just outside the arena, away from the hero and from the other bees.</summary>
    private Vector2 PickBeeStart()
    {
        // The bee waits this many pixels outside of the arena: OutTop above the upper edge, Out beyond the other three.
        const float Out = 65, OutTop = 81;
        float left = Area.Left - Out, right = Area.Right + Out, bottom = Area.Bottom - Out, top = Area.Top + OutTop;
        for (var i = 0; i < 30; i++)
        {
            var start = (int)Rand(0, 4) switch
            {
                0 => new Vector2(Rand(left, right), bottom),
                1 => new Vector2(right, Rand(bottom, top)),
                2 => new Vector2(Rand(left, right), top),
                _ => new Vector2(left, Rand(bottom, top)),
            };
            var isFarFromHero = GroundGeometry.GetDistance(start, HeroPosition) > MinBeeDistanceToHeroPx;
            if (isFarFromHero && bees.TrueForAll(bee => GroundGeometry.GetDistance(bee.StartPosition, start) > MinDistanceBetweenBeesPx)) return start;
        }
        // All 30 random points were too near to the hero or to another bee. So use any point beyond the left edge.
        return new Vector2(left, Rand(bottom, top));
    }

    private void UpdateBees(float dt)
    {
        for (var i = bees.Count - 1; i >= 0; i--)
        {
            var bee = bees[i];
            bee.SecondsSinceCalled += dt;
            if (bee.SecondsSinceCalled < BeeWarningSecondsByDifficulty[Difficulty]) continue;
            if (!bee.IsDashing)
            {
                bee.IsDashing = true;
                GameSfx.Play("beeDash");
            }
            var flown = Band.FromAngle(bee.Position, bee.FlightAngle, BeePxPerSecond * dt, BeeRadiusPx);
            bee.Position = flown.To;
            if (!bee.HasHitHero && IsHeroIn(flown))
            {
                bee.HasHitHero = true;
                HurtHero(Boss.Atk * BeeDamageFactor, bee.Position.X, bee.Position.Y);
            }
            if (!IsNearArena(bee.Position, BeeRemovalMarginPx)) bees.RemoveAt(i);
        }
    }

    private sealed class Bee
    {
        public Vector2 StartPosition, Position;
        public float SecondsSinceCalled, FlightAngle;
        public bool HasHitHero, IsDashing;
    }
}
