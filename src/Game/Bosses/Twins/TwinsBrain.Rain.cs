using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Twins;

// The raging dragon flies up and lets fire rain, but for a few green spots; then it lands, and two waves run outwards.
public sealed partial class TwinsBrain
{
    private const float RainZ = 341, SafeR = 127, RainEvery = 0.1f, RainWarn = 0.7f, RainR = 91, RainDamage = 0.8f, RainFall = 0.3f,
        ShockDamage = 1;

    /// <summary>The first wave strikes near, the second all the rest.</summary>
    private static readonly (float R0, float R1)[] Shock = [(0, 308), (308, 3245)];

    private static readonly Color SafeFill = SafeColor.WithAlpha(0.4f), SafeEdge = C("#bff5c6"),
        ShockCol = C("#ff9a5a"), WaveCol = C("#fff1d6");

    private float dropT;
    private int wave;

    private void ToRain()
    {
        rained = true;
        (Dragon.St, Dragon.T) = ("rainUp", 0.6f);
        Dragon.Play("Move", 1.6f);
        GameSfx.Play("bigFlap");
        now.Safe.Clear();
        AddRandomSpots(now.Safe, L.RainSafe, 357, 200, static () =>
            new Vector2(Rand(Area.Left + 97, Area.Right - 97), Rand(Area.Bottom + 65, Area.Top - 97)));
    }

    private void StepRainUp(float dt)
    {
        RiseTo(Dragon, RainZ, dt);
        Dragon.At = Vector2.Lerp(Dragon.At, Center, MathF.Min(4 * dt, 1));
        if (Dragon.T <= 0) (Dragon.St, Dragon.T, dropT) = ("rain", L.RainTime, 0);
    }

    private void StepRain(float dt)
    {
        Dragon.Z = RainZ;
        // The last one falls before the dragon lands: then the green spots are gone.
        const float TooLate = RainWarn - GlideTime;
        for (dropT -= dt; dropT <= 0 && Dragon.T > TooLate; dropT += RainEvery)
        {
            for (var tries = 0; tries < 20; tries++)
            {
                var spot = PickSpotInside(Area, 0, 0);
                if (!IsFarFromAll(now.Safe, spot, 0.6f * RainR + SafeR)) continue;
                now.Drops.Add(new RainDrop { At = spot });
                break;
            }
        }
        if (Dragon.T <= 0) ToGlide("rainDown");
    }

    private void StepDrops(float dt)
    {
        foreach (ref var drop in CollectionsMarshal.AsSpan(now.Drops))
        {
            drop.T += dt;
            if (drop.Hit || drop.T < RainWarn) continue;
            drop.Hit = true;
            if (RandForLooks(0, 1) < 0.3f) B.Puff(drop.At.X, drop.At.Y, 81, 0.35f);
            GameSfx.Play("fireDrop", 0.7f);
            if (!IsSpared()) Strike(Dragon, drop.Burst, RainDamage);
        }
        now.Drops.RemoveAll(static d => d.Hit);
    }

    private bool IsSpared()
    {
        foreach (var spot in now.Safe)
            if (IsHeroIn(SafeOn(spot))) return true;
        return false;
    }

    private static Ring SafeOn(Vector2 spot) => new(spot, 0, SafeR - HeroHalf);

    private void ToShock()
    {
        now.Safe.Clear();
        (Dragon.St, Dragon.T, wave) = ("shock", L.ShockWarn, 0);
        Dragon.Play("Idle");
    }

    private Ring ShockWave => new(Dragon.At, Shock[wave].R0, Shock[wave].R1);

    private void StepShock()
    {
        if (Dragon.T > 0) return;
        var strikes = ShockWave;
        B.Shake(0.3f);
        GameSfx.Play("shockwave");
        ground.Rings.Add(new RingFx { At = Dragon.At, Life = 0.45f, R0 = strikes.R0, R1 = MathF.Min(strikes.R1, 1136), Col = ShockCol, Zone = true });
        Strike(Dragon, strikes, ShockDamage);
        wave++;
        if (wave < Shock.Length) Dragon.T = L.ShockWarn;
        else DragonRest(1.4f);
    }

    private void PaintSafe(BossPaint.Layer layer)
    {
        foreach (var spot in now.Safe)
        {
            SafeOn(spot).Fill(layer, SafeFill);
            SafeOn(spot).Outline(layer, 4.9f, SafeEdge);
        }
    }

    private void PaintDropMarks(BossPaint.Layer layer)
    {
        foreach (var drop in now.Drops) PaintFallWarning(layer, drop.Burst, drop.T / RainWarn);
    }

    private void PaintShock(BossPaint.Layer layer)
    {
        if (!Dragon.Dead && Dragon.St == "shock") PaintWarning(layer, ShockWave, 1 - Dragon.T / L.ShockWarn);
    }

    private struct RainDrop
    {
        public Vector2 At;
        public float T;
        public bool Hit;

        public readonly Disc Burst => new(At, RainR);
    }
}
