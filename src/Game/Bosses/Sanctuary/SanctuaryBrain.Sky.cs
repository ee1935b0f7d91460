using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Sanctuary;

// The judgement from the sky. A card shows three cells in their order and fades: who remembers it runs from one to the next.
public sealed partial class SanctuaryBrain
{
    private const int SkyBlows = 3;

    private const float SkyVanish = 0.8f, SkyGrid = 0.5f, SkyMemo = 5, SkyFadeFrom = 2, SkyFadeTo = 4, SkyGap = 3.5f, SkyCharge = 0.5f,
        SkyFlash = 0.7f, SkyScorch = 1.4f, SkyLandDelay = 0.6f, SkyLandWarn = 1.1f, SkyLandR = 1.25f, SkyLandDmg = 1;

    private static readonly (int X, int Y) Middle = (1, 1);

    private static readonly float CW = Area.Width / 3, CH = Area.Height / 3;

    private SkyState? sky;

    /// <summary>The card over the hero's head must be seen whole.</summary>
    public override bool IsOutOfSight() => B.State is "skyOut" or "sky";

    /// <summary>What it strikes when it comes back.</summary>
    private Disc Landing => new(Center, SkyLandR * B.Def.Foot.X);

    private bool InSky => B.State is "skyOut" or "sky" or "skyIn";

    internal static (int X, int Y) CellOf(float x, float y) =>
        (Math.Clamp((int)MathF.Floor((x - Area.Left) / CW), 0, 2), Math.Clamp((int)MathF.Floor((y - Area.Bottom) / CH), 0, 2));

    internal static Vector2 CellMid((int X, int Y) c) => new(Area.Left + (c.X + 0.5f) * CW, Area.Bottom + (c.Y + 0.5f) * CH);

    /// <summary>The cells that will be spared, or null while it judges nobody.</summary>
    internal IReadOnlyList<(int X, int Y)>? SkyPlan => sky?.Plan;

    /// <summary>How many blows have fallen.</summary>
    internal int SkyDone => sky?.Done ?? 0;

    private static float FireAt(int blow) => SkyGrid + SkyMemo + blow * SkyGap;

    /// <summary>Two cells away, but not the opposite corner: just in reach.</summary>
    private static bool Apart((int X, int Y) a, (int X, int Y) b)
    {
        var (dx, dy) = (Math.Abs(a.X - b.X), Math.Abs(a.Y - b.Y));
        return Math.Max(dx, dy) == 2 && Math.Min(dx, dy) < 2;
    }

    private void ToSkyOut()
    {
        (B.State, B.T) = ("skyOut", SkyVanish);
        B.Anim("Idle");
        Sparkle(B.X, B.Y + 0.5f * B.Def.Height, 14);
        B.Shake(0.1f);
        GameSfx.Play("blinkOut");
        GameSfx.Play("darkDrone");
    }

    private void StepSkyOut()
    {
        var k = 1 - B.T / SkyVanish;
        B.Bury = Clamp(k * k, 0, 1);
        if (B.T <= 0) StartSky();
    }

    private (float X, float Y) SkyScale()
    {
        if (B.State == "skyOut") return Thinning(1 - B.T / SkyVanish);
        var size = Growing(Clamp(1 - B.T / BlinkIn, 0, 1));
        return (size, size);
    }

    private void StartSky()
    {
        (int X, int Y)[] cells = [.. Enumerable.Range(0, 9).Select(static i => (i / 3, i % 3))];
        var me = CellOf(Hx, Hy);
        var first = Pick(c => c != me && c != Middle);
        var second = Pick(c => Apart(c, first));
        sky = new SkyState { Plan = [first, second, Pick(c => Apart(c, second) && c != first)] };
        (B.State, B.T, B.Bury) = ("sky", 99, 1);

        (int X, int Y) Pick(Func<(int X, int Y), bool> may)
        {
            (int X, int Y)[] left = [.. cells.Where(may)];
            return left[RandInt(0, left.Length)];
        }
    }

    private void UpdateSky(SkyState s, float dt)
    {
        StepLight(s, dt);
        if (s.Done < SkyBlows) AwaitBlow(s);
        if (B.State == "skyIn") StepSkyIn();
        else if (s.LandAt > 0 && s.T >= s.LandAt) Land();
    }

    private static void StepLight(SkyState s, float dt)
    {
        s.T += dt;
        foreach (var mark in s.Fx) mark.T += dt;
    }

    private void AwaitBlow(SkyState s)
    {
        var left = FireAt(s.Done) - s.T;
        if (s.T >= SkyGrid && (int)MathF.Ceiling(left) is var n && n != s.LastN)
        {
            s.LastN = n;
            GameSfx.Play("tick");
        }
        if (left <= 0) Judge(s);
        else if (left < SkyCharge)
        {
            B.Shake(0.12f);
            if (s.Charged == s.Done) return;
            s.Charged = s.Done;
            GameSfx.Play("rumble", 0.8f);
        }
    }

    private void Judge(SkyState s)
    {
        var spared = s.Plan[s.Done++];
        s.Fired = s.T;
        B.Shake(1);
        GameSfx.Play("judgeBeam");
        for (var x = 0; x < 3; x++)
            for (var y = 0; y < 3; y++)
                if ((x, y) != spared) Burn(s, (x, y));
        if (s.Done == SkyBlows) s.LandAt = s.T + SkyLandDelay + SkyLandWarn;
        if (!B.HeroOff && CellOf(Hx, Hy) != spared) GameField.Instance?.HeroHealth?.Smite(ToWorld(Hx, Hy));
    }

    private void Burn(SkyState s, (int X, int Y) cell)
    {
        var m = CellMid(cell);
        B.Burst(m.X, m.Y, 0.4f * CW, 0.3f * CH, 8, 230);
        B.Chips(m.X, m.Y, 7, 1.5f);
        B.Puff(m.X + RandForLooks(-60, 60), m.Y + RandForLooks(-40, 40), 200, 0.8f, RandForLooks(-60, 60), 80);
        s.Fx.Add(new SkyState.Scorch { Cell = cell, Cracks = [.. Enumerable.Range(0, 4).Select(_ => Crack(m))] });
    }

    private static Vector2[] Crack(Vector2 from)
    {
        var a = RandForLooks(0, MathF.Tau);
        return [.. Enumerable.Range(0, 5).Select(k =>
            from + new Vector2(38 * k * MathF.Cos(a + RandForLooks(-0.4f, 0.4f)), 30 * k * MathF.Sin(a + RandForLooks(-0.4f, 0.4f))))];
    }

    /// <summary>It comes down heavily in the middle.</summary>
    private void Land()
    {
        (B.State, B.T) = ("skyIn", BlinkIn);
        (B.X, B.Y) = (Center.X, Center.Y);
        B.FaceBoss(Hx - B.X);
        Sparkle(B.X, B.Y + 0.5f * B.Def.Height, 18);
        B.Shake(0.5f);
        B.Ring(B.X, B.Y);
        var r = Landing.R;
        B.Burst(B.X, B.Y, 0.9f * r, 0.9f * r * GroundYScale, 10, 200);
        B.Chips(B.X, B.Y, 8, 1.2f);
        GameSfx.Play("blinkIn");
        GameSfx.Play("slam");
        HitHeroIn(Landing, SkyLandDmg);
    }

    private void StepSkyIn()
    {
        B.Bury = Clamp(1 - SkyScale().X, 0, 1);
        if (B.T > 0) return;
        B.Bury = 0;
        sky = null;
        EndCast();
    }
}
