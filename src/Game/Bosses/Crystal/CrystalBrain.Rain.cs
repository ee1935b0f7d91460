using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Crystal;

// It shoots upwards, and all that comes down again.
public sealed partial class CrystalBrain
{
    private const float RainUp = 1.1f, RainTime = 4, RainRest = 2, RainRate = 10, RainNear = 0.33f, RainNearR = 300;
    private const float RainR = 45, RainWarn = 0.6f, RainDamage = 0.4f, RainNutR = 110, RainNutWarn = 0.9f, RainNutDamage = 0.7f;
    private const float RainLies = 0.35f, UpRate = 30, UpTop = 1800;

    private static readonly float[] RainNutAt = [0.6f, 1.8f, 3];
    private static readonly Rect RainArea = Rect.FromEdges(158, 686, 1059, 1812);

    private readonly List<Drop> drops = [];
    private readonly List<Up> ups = [];
    private float rained, owed;
    private int rainNuts;

    private void ToRain()
    {
        (B.State, B.T) = ("rainUp", RainUp);
        FaceHero();
        B.Replay("Skill");
        B.Shake(0.2f);
        GameSfx.Play("toss", 1.3f);
        (rained, owed, rainNuts) = (0, 0, 0);
    }

    private void StepRain(float dt)
    {
        rained += dt;
        for (owed += RainRate * dt; owed >= 1; owed--)
            drops.Add(new Drop { At = RainSpot(Rand(0, 1) < RainNear), Warn = RainWarn, R = RainR });
        for (; rainNuts < RainNutAt.Length && rained >= RainNutAt[rainNuts]; rainNuts++)
            drops.Add(new Drop { At = RainSpot(near: true), Warn = RainNutWarn, R = RainNutR, Nut = true });
        if (B.T > 0) return;
        B.State = "rainEnd";
        B.Anim("Idle");
    }

    private Vector2 RainSpot(bool near) => near ? Clamp(PickSpotAroundHero(0, RainNearR), RainArea) : PickSpotInside(RainArea, 0, 0);

    /// <summary>For the eye only.</summary>
    private void LaunchUps(float dt)
    {
        if (RandForLooks(0, 1) >= UpRate * dt) return;
        ups.Add(new Up
        {
            X = B.X + RandForLooks(-40, 40), Y = B.Y, Z = 0.8f * B.Def.Height, Vz = RandForLooks(1400, 1900), Vx = RandForLooks(-120, 120),
            Nut = RandForLooks(0, 1) < 0.12f,
        });
    }

    private void StepUps(float dt)
    {
        foreach (ref var up in CollectionsMarshal.AsSpan(ups))
        {
            up.Z += up.Vz * dt;
            up.X += up.Vx * dt;
        }
        ups.RemoveAll(static u => u.Z > UpTop);
    }

    private void StepDrops(float dt)
    {
        foreach (ref var drop in CollectionsMarshal.AsSpan(drops))
        {
            drop.T += dt;
            if (drop.Hit || drop.T < drop.Warn) continue;
            drop.Hit = true;
            if (drop.Nut) LandNut(drop);
            else LandSpike(drop);
        }
        drops.RemoveAll(static d => d.T > d.Warn + RainLies);
    }

    private void LandNut(in Drop drop)
    {
        B.Shake(0.12f);
        GameSfx.Play("seedPop");
        B.Burst(drop.At.X, drop.At.Y, 0.6f * drop.R, 0.3f * drop.R, 7, 140);
        B.Chips(drop.At.X, drop.At.Y, 5, 0.8f);
        HitHeroIn(drop.Blow, RainNutDamage);
        GrowBush(drop.At);
        CallMinion(Minion, MinionMax, drop.At.X, drop.At.Y);
    }

    private void LandSpike(in Drop drop)
    {
        if (RandForLooks(0, 1) < 0.4f) B.Chips(drop.At.X, drop.At.Y, 2, 0.5f);
        GameSfx.Play("spikeHit", 0.6f);
        HitHeroIn(drop.Blow, RainDamage);
    }

    /// <summary>Falls down on a place.</summary>
    private struct Drop
    {
        public Vector2 At;
        public float T, Warn, R;
        public bool Nut, Hit;

        public readonly Disc Blow => new(At, R);
    }

    /// <summary>Flies up out of sight.</summary>
    private struct Up
    {
        public float X, Y, Z, Vx, Vz;
        public bool Nut;
    }
}
