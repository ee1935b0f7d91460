using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Moss;

// Spikes that run outwards in lines, and snares that tie the hero down.
public sealed partial class MossBrain
{
    private const float RootSpread = MathF.PI * 26 / 180, RootGap = 71, RootSpeed = 908, RootR = 58, RootUp = 0.5f, RootDamage = 0.8f,
        RootStings = 0.35f, RootFar = 2271;
    private const int RootMost = 64;

    private const float SnareR = 97, SnareSpread = 324, Bind = 1, SnareDamage = 0.3f, SnareGap = 0.12f;

    private static readonly int[] RootLines = [1, 1, 3], Snares = [0, 2, 3];
    private static readonly float[] RootWarn = [0.9f, 0.75f, 0.65f], SnareWarn = [0, 1, 0.85f];

    private readonly List<Root> roots = [];
    private readonly List<Snare> snares = [];
    private readonly List<Vector2> spots = [];
    private float bindT;

    private void ToPlant()
    {
        B.FaceBoss(Hx - B.X);
        (B.State, B.T) = ("plant", 0.45f);
        B.Replay("Skill");
    }

    private void PlantRoots()
    {
        B.Shake(0.2f);
        Stamp(0.7f, 6, 146);
        B.Chips(B.X, B.Y, 5, 1);
        GameSfx.Play("hitBig", 0.9f);
        var middle = GetAngle(B.X, B.Y, Hx, Hy);
        var lasts = 0f;
        for (var i = 0; i < RootLines[D]; i++)
        {
            var root = PlantLine(middle + (i - (RootLines[D] - 1) / 2f) * RootSpread);
            roots.Add(root);
            if (root.Pts.Count > 0) lasts = MathF.Max(lasts, root.Pts[^1].At);
        }
        (B.State, B.T) = ("rootWait", lasts + 0.3f);
    }

    /// <summary>Spikes from its feet to the wall.</summary>
    private Root PlantLine(float angle)
    {
        var root = new Root();
        var first = 0.8f * B.Def.Foot.X;
        var room = Area.Grow(16);
        for (var far = first; far < RootFar && root.Pts.Count < RootMost; far += RootGap)
        {
            var p = GetPointAt(B.X, B.Y, angle, far);
            if (!room.Contains(p)) break;
            root.Pts.Add(new RootPt(new(p, RootR), RootWarn[D] + (far - first) / RootSpeed));
        }
        return root;
    }

    private void StepRoots(float dt)
    {
        for (var i = roots.Count - 1; i >= 0; i--)
        {
            var root = roots[i];
            root.T += dt;
            for (; root.Up < root.Pts.Count && root.T >= root.Pts[root.Up].At; root.Up++)
            {
                var risen = root.Pts[root.Up].Spike.At;
                if (RandForLooks(0, 1) < 0.5f) B.Puff(risen.X, risen.Y, 71, 0.35f);
                GameSfx.Play("spikeUp", 0.7f);
            }
            // A blow that didn't land leaves the line as sharp as it was.
            for (var j = 0; j < root.Up && !root.Hit; j++)
            {
                var (spike, at) = root.Pts[j];
                if (root.T < at + RootStings) root.Hit = HitHeroIn(spike, RootDamage);
            }
            if (root.T > (root.Pts.Count > 0 ? root.Pts[^1].At : 0) + RootUp + 0.3f) roots.RemoveAt(i);
        }
    }

    private void ToSnare()
    {
        if (Snares[D] <= 0)
        {
            After();
            return;
        }
        B.FaceBoss(Hx - B.X);
        B.Replay("Skill");
        (B.State, B.T) = ("snareCast", SnareWarn[D] + 0.3f);
        GameSfx.Play("magic");
        spots.Clear();
        spots.Add(HeroPosition);
        AddRandomSpots(spots, Snares[D], 2.1f * SnareR, 120, () =>
        {
            var p = PickSpotAroundHero(1.5f * SnareR, SnareSpread);
            return new Vector2(Clamp(p.X, Area.Left + 32, Area.Right - 32), Clamp(p.Y, Area.Bottom + 16, Area.Top - 26));
        });
        for (var i = 0; i < spots.Count; i++) snares.Add(new Snare { Ground = new(spots[i], SnareR), T = -SnareGap * i });
    }

    private void StepSnares(float dt)
    {
        for (var i = snares.Count - 1; i >= 0; i--)
        {
            var snare = snares[i];
            snare.T += dt;
            if (!snare.Shut && snare.T >= SnareWarn[D]) Shut(snare);
            if (snare.T > SnareWarn[D] + 0.7f) snares.RemoveAt(i);
        }
        bindT = MathF.Max(bindT - dt, 0);
    }

    private void Shut(Snare snare)
    {
        snare.Shut = true;
        B.Shake(0.08f);
        var (x, y) = (snare.Ground.At.X, snare.Ground.At.Y);
        B.Burst(x, y, 42, 19, 4, 97);
        GameSfx.Play("vine", 0.8f);
        if (B.HeroOff || !IsHeroIn(snare.Ground)) return;
        B.Hurt(B.Atk * SnareDamage, x, y);
        B.Slow(Bind, 0);
        GameField.Instance?.HeroHealth?.CancelKnock();
        bindT = Bind;
    }

    /// <summary>Dust around its feet.</summary>
    private void Stamp(float wide, int puffs, float size) =>
        B.Burst(B.X, B.Y, wide * B.Def.Foot.X, wide * B.Def.Foot.Y, puffs, size);

    /// <summary>A line of spikes, the nearest first.</summary>
    private sealed class Root
    {
        public readonly List<RootPt> Pts = [];
        public float T;

        /// <summary>How many have risen.</summary>
        public int Up;

        /// <summary>It has hurt the hero.</summary>
        public bool Hit;
    }

    /// <param name="At">When it rises.</param>
    private readonly record struct RootPt(Disc Spike, float At);

    private sealed class Snare
    {
        public Disc Ground;

        /// <summary>Below 0 until its turn comes.</summary>
        public float T;

        public bool Shut;
    }
}
