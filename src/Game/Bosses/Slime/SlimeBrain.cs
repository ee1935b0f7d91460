using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Slime;

// In a normal round, the slime king jumps at the hero and then spits seeds, which burst, and goo, which slows the hero. In a rage, he hops
// three times, and thorns grow where he lands. On hard, every second round in a rage is one large jump that splashes goo over the arena.

/// <summary>The slime king.</summary>
public sealed partial class SlimeBrain : BossBrain
{
    // Times are seconds, lengths are pixels of the arena, and damage is a share of his attack value. Arrays are indexed by difficulty.
    private const float Breather = 1.8f, Inflate = 0.65f;
    private const int Jumps = 2, Hops = 3;

    private static readonly float[] Rest = [1.6f, 1.4f, 1.2f];

    private static readonly Leap Jump = new("jump")
    {
        Warn = [1, 0.8f, 0.65f], Time = 0.6f, Height = 373, Pause = 0.35f, Damage = 0.8f,
        Shake = 0.28f, Power = 1, Puffs = 7, PuffSize = 178,
    };

    private static readonly Leap Hop = new("hop")
    {
        Warn = [0, 0.55f, 0.45f], Time = 0.5f, Height = 260, Pause = 0.32f, Damage = 0.8f,
        Shake = 0.22f, Power = 0.8f, Puffs = 7, PuffSize = 178,
    };

    private static readonly Leap Big = new("big")
    {
        Warn = [1.1f, 1.1f, 1.1f], Time = 0.9f, Height = 560, Pause = 0.55f, Damage = 1.2f, Foot = 1.6f,
        Shake = 0.45f, Power = 1, Puffs = 12, PuffSize = 240,
    };

    private Leap leap = Jump;
    private int left, rages;
    private float warn = 1, landT = 9;
    private Vector2 from, to;

    /// <summary>Share of the present warning that has passed.</summary>
    private float Warned => 1 - B.T / warn;

    private bool Warning => B.State == leap.WarnState;

    private bool Flying => B.State == leap.State;

    /// <summary>Area that his landing hits.</summary>
    private Disc Landing => new(to, leap.Foot * Foot.X);

    public override BossDef Def() => new()
    {
        Id = "slime",
        NameKey = "bossname_slime",
        AreaKey = "bossname_area_slime",
        Light = C("#e6f7b8"),
        Smoke = C("#d6e6b8"),
        Chip0 = C("#8aa864"),
        Chip1 = C("#3f5a2e"),
        Height = 341,
        Foot = new Vector2(198, 144),
        Shadow = new Vector3(191, 71, 0),
        Hp = 1200,
        Attack = 14,
        JumpHeight = Jump.Height,
    };

    public override void Cycle()
    {
        left = Jumps;
        WarnOf(Jump);
    }

    public override void Phase2()
    {
        if (D == 2 && rages++ % 2 == 1)
        {
            WarnOf(Big);
            return;
        }
        left = Hops;
        WarnOf(Hop);
    }

    public override bool Busy() => Flying || B.State is "spit" or "gooUp";

    public override bool Ghost() => Flying;

    public override void OnRoar()
    {
        B.View.Angry = true;
        seeds.Clear();
        blobs.Clear();
    }

    public override void OnDead()
    {
        Forget();
        DismissMinions();
    }

    public override void OnRetreat()
    {
        B.View.Angry = false;
        rages = 0;
        Forget();
        DismissMinions();
    }

    public override void OnDispose() => DismissMinions();

    public override void Update(float dt)
    {
        if (Flying)
        {
            var k = 1 - MathF.Max(B.T, 0) / leap.Time;
            (B.X, B.Y) = (Lerp(from.X, to.X, k), Lerp(from.Y, to.Y, k));
            B.Z = leap.Height * MathF.Sin(MathF.PI * k);
        }
        if (B.T > 0) return;
        if (Warning) TakeOff();
        else if (Flying) Land();
        else if (B.State == leap.LandState) AfterLanding();
        else
        {
            switch (B.State)
            {
                case "spit":
                    SpitSeeds();
                    Go("spitRest", Seeds[D] * SeedGap + SeedFlight + 0.35f);
                    break;
                case "spitRest":
                    Swell("gooUp");
                    break;
                case "gooUp":
                    SpitGoo();
                    Go("gooRest", Goo[D] * GooGap + GooFlight + 0.25f);
                    break;
                case "gooRest":
                    B.Breath(Rest[D]);
                    break;
                default:
                    UnknownState();
                    break;
            }
        }
    }

    /// <summary>The king crouches before a jump, stretches while he rises, and wobbles after the landing.</summary>
    public override void Pose(ref float sx, ref float sy)
    {
        var great = leap == Big;
        if (Warning)
        {
            var k = Clamp(1 - B.T / (great ? warn : MathF.Min(warn, 0.45f)), 0, 1);
            (sx, sy) = great ? (1 + 0.24f * k, 1 - 0.28f * k) : (1 + 0.16f * k, 1 - 0.2f * k);
        }
        else if (Flying)
        {
            var rise = MathF.Max(0, 1 - 2 * (1 - MathF.Max(B.T, 0) / leap.Time));
            (sx, sy) = great ? (1 - 0.14f * rise, 1 + 0.26f * rise) : (1 - 0.1f * rise, 1 + 0.18f * rise);
        }
        else if (landT >= 0.7f && B.State is "spit" or "gooUp")
        {
            var full = MathF.Sin(MathF.PI * Clamp(1 - B.T / Inflate, 0, 1));
            (sx, sy) = (1 + 0.1f * full, 1 + 0.07f * full);
        }
        else
        {
            var w = landT < 0.7f ? 0.2f * MathF.Exp(-5 * landT) * MathF.Cos(13 * landT) : 0.03f * Time.GetWave(5.3f);
            (sx, sy) = (1 + w, 1 - w);
        }
    }

    private void Go(string state, float t) => (B.State, B.T) = (state, t);

    private void WarnOf(Leap next)
    {
        leap = next;
        warn = next.Warn[D];
        Go(next.WarnState, warn);
        to = Clamp(Hero, BossArea);
        B.FaceBoss(to.X - B.X);
        B.Anim("Idle");
    }

    private void TakeOff()
    {
        Go(leap.State, leap.Time);
        from = Here;
        GameSfx.Play("boing");
        B.Puff(B.X - 97, B.Y, 114, 0.45f, -97);
        B.Puff(B.X + 97, B.Y, 114, 0.45f, 97);
    }

    private void Land()
    {
        B.X = to.X;
        B.Y = to.Y;
        B.Z = 0;
        landT = 0;
        var r = Landing.R;
        B.Shake(leap.Shake);
        GameSfx.Play(leap == Big ? "slamBig" : "slam", leap.Power);
        B.Ring(B.X, B.Y);
        B.Burst(B.X, B.Y, 0.9f * r, 0.9f * r * FloorY, leap.Puffs, leap.PuffSize);
        Strike(Landing, leap.Damage);
        if (leap == Hop) GrowThorns();
        if (leap == Big) Splash();
        else left--;
        Go(leap.LandState, leap.Pause);
    }

    private void AfterLanding()
    {
        if (leap != Big && left > 0) WarnOf(leap);
        else if (leap == Jump) Swell("spit");
        else B.Breath(Breather);
    }

    private void Swell(string state)
    {
        Go(state, Inflate);
        B.FaceBoss(Hx - B.X);
        GameSfx.Play("inflate");
    }

    private Vector2 Foot => B.Def.Foot;

    /// <summary>
    /// One kind of jump. Its states are named after it: <see cref="State"/> while he flies, the others before and after that.
    /// </summary>
    private sealed record Leap(string State)
    {
        public string WarnState { get; } = State + "Warn";
        public string LandState { get; } = State == "jump" ? "land" : State + "Land";

        /// <summary>Seconds of warning by difficulty.</summary>
        public required float[] Warn { get; init; }
        public float Time { get; init; }
        public float Height { get; init; }

        /// <summary>Seconds between the landing and the next action.</summary>
        public float Pause { get; init; }
        public float Damage { get; init; }

        /// <summary>Size of the area that the landing hits, compared with the ground that he covers.</summary>
        public float Foot { get; init; } = 1;
        public float Shake { get; init; }
        public float Power { get; init; }
        public int Puffs { get; init; }
        public float PuffSize { get; init; }
    }
}
