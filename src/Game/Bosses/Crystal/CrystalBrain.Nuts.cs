using System.Runtime.InteropServices;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Crystal;

// Nuts that burst where they land. On hard a thorn bush grows there, and some hatch a small cactus.
public sealed partial class CrystalBrain
{
    private const string Minion = "Monster_Slime_Cactus";
    private const int MinionMax = 4, MinionNuts = 2;
    private const float NutGap = 0.15f, NutFlight = 0.8f, NutNear = 97, NutSpread = 324, NutR = 78, NutDamage = 0.7f;
    private const float BushR = 0.7f * NutR, BushDamage = 0.4f;

    private static readonly int[] Nuts = [0, 4, 5];
    private static readonly float[] BushLasts = [0, 0, 2];

    private readonly List<Nut> nuts = [];
    private readonly List<Bush> bushes = [];
    private int thrown, hatching;
    private float throwT;

    private void ToNuts()
    {
        if (Nuts[D] == 0)
        {
            B.Breath(BreathT);
            return;
        }
        B.State = "seed";
        thrown = 0;
        throwT = 0;
        hatching = D == 2 ? MinionNuts : 0;
        FaceHero();
        B.Anim("Idle", 2.5f);
    }

    private void ThrowNuts(float dt)
    {
        throwT -= dt;
        if (thrown < Nuts[D])
        {
            if (throwT > 0) return;
            throwT = NutGap;
            ThrowNut();
        }
        else if (nuts.Count == 0) B.Breath(BreathT);
    }

    /// <summary>The first at the hero, the others around him.</summary>
    private void ThrowNut()
    {
        var to = thrown == 0 ? HeroPosition : Clamp(PickSpotAroundHero(NutNear, NutSpread), Area);
        // Each of those left is as likely to hatch; the first never does.
        var hatches = thrown > 0 && RandInt(0, Nuts[D] - thrown) < hatching;
        if (hatches) hatching--;
        nuts.Add(new Nut { From = new Vector2(B.X, B.Y - B.Def.DrawDY), To = to, Hatches = hatches });
        thrown++;
        GameSfx.Play("toss");
    }

    private void StepNuts(float dt)
    {
        foreach (ref var nut in CollectionsMarshal.AsSpan(nuts))
        {
            nut.T += dt;
            if (!nut.Landed) continue;
            B.Shake(0.1f);
            GameSfx.Play("seedPop");
            B.Burst(nut.To.X, nut.To.Y, 0.6f * NutR, 0.3f * NutR, 5, 114);
            B.Chips(nut.To.X, nut.To.Y, 4, 0.7f);
            HitHeroIn(nut.Burst, NutDamage);
            GrowBush(nut.To);
            if (nut.Hatches) CallMinion(Minion, MinionMax, nut.To.X, nut.To.Y);
        }
        nuts.RemoveAll(static n => n.Landed);
    }

    private void GrowBush(Vector2 at)
    {
        if (BushLasts[D] > 0) bushes.Add(new Bush { At = at, Lasts = BushLasts[D] });
    }

    private void StepBushes(float dt)
    {
        foreach (ref var bush in CollectionsMarshal.AsSpan(bushes))
        {
            bush.T += dt;
            HitHeroIn(bush.Thorns, BushDamage);
        }
        bushes.RemoveAll(static b => b.T >= b.Lasts);
    }

    private struct Nut
    {
        public Vector2 From, To;
        public float T;
        public bool Hatches;

        public readonly bool Landed => T >= NutFlight;

        public readonly Disc Burst => new(To, NutR);
    }

    private struct Bush
    {
        public Vector2 At;
        public float T, Lasts;

        public readonly Disc Thorns => new(At, BushR);

        public readonly float Fade => Clamp(MathF.Min(T / 0.15f, (Lasts - T) / 0.3f), 0, 1);
    }
}
