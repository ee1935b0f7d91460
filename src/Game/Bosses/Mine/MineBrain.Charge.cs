using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Mine;

// The charge into a wall, and the rocks that fall from the ceiling then.
public sealed partial class MineBrain
{
    private const float AgainWarn = 0.6f, ChargeDamage = 1, DebrisDamage = 0.6f, DebrisGap = 0.09f, DebrisGone = 0.6f;

    /// <summary>Area in which the mole moves.</summary>
    private static readonly Rect Move = Rect.FromEdges(152, 674, 1064, 1950);

    private static readonly int[] Charges = [1, 1, 2], DebrisN = [0, 5, 8];

    private static readonly float[] Warn = [1.2f, 0.95f, 0.7f], ChargeSpeed = [1233, 1363, 1525], Stun = [2, 1.6f, 1.2f],
        DebrisWarn = [0, 0.9f, 0.75f], DebrisRadius = [0, 65, 78];

    private readonly List<Debris> debris = [];
    private readonly List<Vector2> spots = [];
    private int charges;
    private float running;
    private bool hitDone;
    private Vector2 way = Vector2.UnitY, end;

    /// <summary>Area that the body hits while the mole runs.</summary>
    private Disc Charging => new(Here, B.Def.Foot.X + 9.7f);

    /// <summary>
    /// Aims at the hero. The charge leads past him to the wall. If the hero stands at a wall outside of the mole's area, the mole aims at the
    /// nearest point of that area. If it is already there, it aims at the hero himself, so that it doesn't run into the wall beside him.
    /// </summary>
    private void Aim(float sec)
    {
        var (here, there) = (Here, Clamp(Hero, Move));
        if (Vector2.Distance(here, there) < 1) there = Hero;
        way = (there - here) / MathF.Max((there - here).Length(), 0.0001f);
        end = here + way * GetDistanceToEdge(here, way, Move);
        Await("aim", sec);
        hitDone = false;
        B.FaceBoss(10 * way.X);
        B.Anim("Idle");
        GameSfx.Play("snort");
    }

    private void TrailDust()
    {
        if (B.DustT > 0) return;
        B.DustT = 0.12f;
        B.Puff(B.X - 114 * way.X + Loose(-32, 32), B.Y - 49 * way.Y + Loose(-9.7f, 9.7f), 89, 0.45f, -81 * way.X, -41 * way.Y);
    }

    private void Charge()
    {
        B.State = "charge";
        running = 0;
        B.Anim("Move", 2.4f);
        GameSfx.Play("dash");
    }

    private void Run(float dt)
    {
        running += dt;
        if (B.DustT <= 0)
        {
            B.DustT = 0.04f;
            B.Puff(B.X + Loose(-49, 49), B.Y + Loose(-13, 13), 105, 0.4f);
        }
        var left = end - Here;
        var step = ChargeSpeed[D] * dt;
        var there = left.Length() <= step;
        var next = there ? end : Here + left * (step / left.Length());
        (B.X, B.Y) = (next.X, next.Y);
        if (!hitDone) hitDone = Strike(Charging, ChargeDamage);
        if (there) HitWall();
    }

    private void HitWall()
    {
        B.Shake(0.3f);
        GameSfx.Play("break_stone");
        charges--;
        B.Bump = 0.25f;
        var (x, y) = (B.X + 0.8f * B.Def.Foot.X * way.X, B.Y + 0.8f * B.Def.Foot.Y * way.Y);
        B.Burst(x, y, 65, 32, 6, 162);
        B.Chips(x, y, 7, 1.1f);
        DropDebris();
        if (charges > 0) Aim(AgainWarn);
        else Dizzy(Stun[D]);
    }

    /// <summary>Lets rocks fall: one at the hero's position, the others at random positions.</summary>
    private void DropDebris()
    {
        if (DebrisN[D] <= 0) return;
        spots.Clear();
        spots.Add(Hero);
        PickSpots(spots, DebrisN[D], 2.4f * DebrisRadius[D], 100, static () => new Vector2(
            Rand(FloorArea.Left + 30, FloorArea.Right - 30), Rand(FloorArea.Bottom + 20, FloorArea.Top - 25)));
        for (var i = 0; i < spots.Count; i++)
            debris.Add(new Debris { Impact = new(spots[i], DebrisRadius[D]), T = -DebrisGap * i, Tall = i % 2 == 0 });
    }

    private void StepDebris(float dt)
    {
        var lasts = DebrisWarn[D];
        foreach (var rock in debris)
        {
            rock.T += dt;
            if (rock.Hit || rock.T < lasts) continue;
            rock.Hit = true;
            B.Shake(0.12f);
            GameSfx.Play("mine_stone", 0.8f);
            Strike(rock.Impact, DebrisDamage);
        }
        for (var i = debris.Count - 1; i >= 0; i--)
            if (debris[i].T > lasts + DebrisGone) debris.RemoveAt(i);
    }

    private sealed class Debris
    {
        public Disc Impact;

        /// <summary>Seconds since the warning began. It is below 0 while the rock waits for its turn.</summary>
        public float T;

        /// <summary>True after the rock has hit the ground.</summary>
        public bool Hit;

        public bool Tall;
    }
}
