using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Mine;

// Three slams in the middle of the arena. Each sends a shock wave through a ring. The rings lie one around the other.
public sealed partial class MineBrain
{
    private const float SlamTime = 0.55f, SlamHeight = 146, SlamPause = 0.25f, SlamDamage = 0.9f, SlamRest = 1.5f;
    private const float NearCenter = 49, WaveLife = 0.45f, Endless = 3245;

    private static readonly float[] SlamWarn = [0, 0.9f, 0.7f];
    private static readonly (float From, float To)[] SlamRings = [(0, 276), (276, 487), (487, Endless)];

    private readonly List<Wave> waves = [];
    private int slams;

    /// <summary>Ring that the next slam will hit.</summary>
    private Ring Shaken => new(Here, SlamRings[slams].From, SlamRings[slams].To);

    private void BeginSlams()
    {
        slams = 0;
        if (Flat(B.X, B.Y, Center.X, Center.Y) <= NearCenter) WarnSlam();
        else WarnJump(Center, slam: true);
    }

    private void WarnSlam()
    {
        Await("slamWarn", SlamWarn[D]);
        B.FaceBoss(Hx - B.X);
        B.Anim("Idle");
    }

    private void Leap()
    {
        (B.State, B.T) = ("slam", SlamTime);
        GameSfx.Play("jump", 0.8f);
    }

    private void Slam()
    {
        var ring = Shaken;
        slams++;
        B.Z = 0;
        B.Shake(0.3f);
        GameSfx.Play(slams == SlamRings.Length ? "slamBig" : "slam");
        waves.Add(new Wave(ring, 0));
        Thud(6, 162);
        RaiseDust(ring);
        Strike(ring, SlamDamage);
        (B.State, B.T) = ("slamLand", SlamPause);
    }

    private void RaiseDust(in Ring ring)
    {
        for (int i = 0, puffs = 0; i < 80 && puffs < 9; i++)
        {
            var (x, y) = (Loose(FloorArea.Left, FloorArea.Right), Loose(FloorArea.Bottom, FloorArea.Top));
            if (!ring.Strikes(new(x, y))) continue;
            B.Puff(x, y, Loose(130, 178), 0.6f, Loose(-49, 49), Loose(-24, 24));
            puffs++;
        }
    }

    private void StepWaves(float dt)
    {
        for (var i = waves.Count - 1; i >= 0; i--)
        {
            if (waves[i].T + dt > WaveLife) waves.RemoveAt(i);
            else waves[i] = waves[i] with { T = waves[i].T + dt };
        }
    }

    /// <summary>A shock wave that is still visible in its ring.</summary>
    private readonly record struct Wave(Ring Ring, float T);
}
