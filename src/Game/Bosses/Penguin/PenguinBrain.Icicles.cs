using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Penguin;

// Icicles from the ceiling, and the pillars they leave.
public sealed partial class PenguinBrain
{
    private const string Minion = "Monster_Slime_Snow";
    private const float IcicleGap = 0.18f, IcicleNear = 178, IcicleSpread = 373, IcicleR = 68, IcicleApart = 2.6f * IcicleR,
        IcicleDamage = 0.8f;
    private const float PillarR = 49, PillarLife = 10, PillarRise = 0.15f;
    private const int PillarMax = 4;

    /// <summary>How far a pillar has risen when it shelters.</summary>
    private const float Shelters = 0.6f;

    private static readonly int[] Icicles = [4, 5, 6], SnowIce = [1, 1, 2], MinionMax = [3, 3, 4];
    private static readonly float[] IcicleWarn = [1, 0.85f, 0.72f];

    private readonly List<Drop> drops = [];
    private readonly List<Pillar> pillars = [];
    private readonly List<Vector2> spots = [];

    private void ToIcicles()
    {
        Cast("iceCast", 0.1f);
        spots.Clear();
        AddRandomSpots(spots, Icicles[D], IcicleApart, 150, () => PickSpotAroundHero(IcicleNear, IcicleSpread), static p => p == InDropArea(p));
        var first = drops.Count;
        for (var i = 0; i < spots.Count; i++) AddDrop(spots[i], i);
        // Some bring a helper instead of a pillar, never all.
        for (var i = 0; i < SnowIce[D] && spots.Count - i >= 2; i++)
        {
            Drop one;
            do one = drops[RandInt(first, drops.Count)];
            while (one.Minion);
            one.Minion = true;
        }
        (B.State, B.T) = ("iceCall", IcicleWarn[D] + IcicleGap * spots.Count + 0.35f);
    }

    private static Vector2 InDropArea(Vector2 p) =>
        new(Clamp(p.X, Area.Left + 32, Area.Right - 32), Clamp(p.Y, Area.Bottom + 16, Area.Top - 26));

    internal void AddDrop(Vector2 at, int order) => drops.Add(new Drop { At = InDropArea(at), T = -IcicleGap * order });

    private void StepDrops(float dt)
    {
        for (var i = drops.Count - 1; i >= 0; i--)
        {
            var drop = drops[i];
            drop.T += dt;
            if (drop.T < IcicleWarn[D]) continue;
            drops.RemoveAt(i);
            Land(drop);
        }
    }

    private void Land(Drop drop)
    {
        var at = drop.At;
        B.Shake(0.1f);
        GameSfx.Play("icicle");
        B.Burst(at.X, at.Y, 42, 19, 4, 97);
        B.Chips(at.X, at.Y, 4, 0.8f);
        HitHeroIn(drop.Blow, IcicleDamage);
        if (drop.Minion) CallMinion(Minion, MinionMax[D], at.X, at.Y);
        else if (Flat(at.X, at.Y, B.X, B.Y) >= B.Def.Foot.X + PillarR && Flat(at, HeroPosition) >= 78.5f)
        {
            pillars.Add(new Pillar { At = at });
            GameSfx.Play("clank", 0.6f);
            if (pillars.Count > PillarMax) Break(pillars[0]);
        }
    }

    private void StepPillars(float dt)
    {
        for (var i = pillars.Count - 1; i >= 0; i--)
        {
            var pillar = pillars[i];
            pillar.T += dt;
            if (!B.HeroOff) PushFrom(pillar);
            if (pillar.T > PillarLife) Break(pillar);
        }
    }

    /// <summary>Nobody stands in the ice. Where it leaves no gap to the body or a wall, he gets past along these, or he would be shut in.</summary>
    private void PushFrom(Pillar pillar)
    {
        const float Ring = PillarR + HeroFoot;
        var way = GroundGeometry.Unsquash(HeroPosition - pillar.At);
        var far = way.Length();
        if (far >= Ring) return;
        way = far <= 0.000001f ? Vector2.UnitY : way / far;
        var beside = pillar.At + Ring * way * new Vector2(1, GroundYScale);
        if (B.FindSpotBesideBody() is { } body && Flat(HeroPosition, body) < Ring - far) B.SetHero(body.X, body.Y);
        else if (B.CanHeroStandAt(beside)) B.SetHero(beside.X, beside.Y);
    }

    private void Break(Pillar pillar)
    {
        pillars.Remove(pillar);
        GameSfx.Play("break_ice");
        B.Burst(pillar.At.X, pillar.At.Y, 39, 16, 4, 97);
        B.Chips(pillar.At.X, pillar.At.Y, 7, 1);
    }

    /// <summary>All pillars that something runs over.</summary>
    private void BreakPillars(float x, float y, float r)
    {
        for (var i = pillars.Count - 1; i >= 0; i--)
            if (Flat(x, y, pillars[i].At.X, pillars[i].At.Y) < r) Break(pillars[i]);
    }

    private sealed class Drop
    {
        public Vector2 At;

        /// <summary>Below 0 nobody sees it yet.</summary>
        public float T;

        public bool Minion;

        public Disc Blow => new(At, IcicleR);
    }

    private sealed class Pillar
    {
        public Vector2 At;
        public float T;

        public float Up => MathF.Min(T / PillarRise, 1);
    }
}
