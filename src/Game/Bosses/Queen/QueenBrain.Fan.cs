using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Queen;

// Fans of needles, the middle one straight at the hero.
public sealed partial class QueenBrain
{
    private const float FlyDist0 = 373, FlyDist1 = 438, FanSpeed = 844, FanR = 23, FanDamage = 0.7f, FanGap = 0.45f, Muzzle = 65;

    private static readonly int[] Fans = [1, 1, 2], FanN = [3, 5, 5];
    private static readonly float[] FanDeg = [26, 22, 20], FanWarn = [1, 0.85f, 0.7f];

    private readonly List<Needle> needles = [];
    private float warn = 1, aim;
    private int left;

    /// <summary>How much of her aim has passed.</summary>
    private float Warned => 1 - B.T / warn;

    /// <summary>Where she lands to shoot: a little away from the hero, whatever corner he stands in.</summary>
    private Vector2 Spot()
    {
        for (var i = 0; i < 40; i++)
        {
            var p = PickSpotAroundHero(FlyDist0, FlyDist1);
            if (BossArea.Contains(p)) return p;
        }
        return Clamp(new Vector2(Hx < Center.X ? Hx + FlyDist0 : Hx - FlyDist0, Hy + 243), BossArea);
    }

    private void BeginFans()
    {
        left = Fans[D];
        ToFanWarn();
    }

    private void ToFanWarn()
    {
        aim = GetAngle(B.X, B.Y, Hx, Hy);
        B.FaceBoss(Hx - B.X);
        (B.State, B.T, warn) = ("fanWarn", FanWarn[D], FanWarn[D]);
        B.Anim("Idle");
        GameSfx.Play("buzzWarn");
    }

    private float NeedleAngle(int i) => aim + (i - (FanN[D] - 1) / 2f) * float.DegreesToRadians(FanDeg[D]);

    private void Fire()
    {
        B.Replay("Skill");
        B.Shake(0.1f);
        GameSfx.Play("stingShot");
        for (var i = 0; i < FanN[D]; i++)
        {
            var angle = NeedleAngle(i);
            needles.Add(new Needle(GetPointAt(B.X, B.Y, angle, Muzzle), angle));
        }
        left--;
        (B.State, B.T) = ("fanGap", FanGap);
    }

    private void StepNeedles(float dt)
    {
        for (var i = needles.Count - 1; i >= 0; i--)
        {
            var (at, way) = needles[i];
            var flown = Band.FromAngle(at, way, FanSpeed * dt, FanR);
            var hit = IsHeroIn(flown);
            if (hit) B.Hurt(B.Atk * FanDamage, flown.To.X, flown.To.Y);
            if (hit || !Bounds(flown.To, 0)) needles.RemoveAt(i);
            else needles[i] = new(flown.To, way);
        }
    }

    /// <param name="At">The ground under it.</param>
    /// <param name="Way">Its direction on the ground.</param>
    private readonly record struct Needle(Vector2 At, float Way);
}
