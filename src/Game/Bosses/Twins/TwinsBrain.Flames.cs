using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Bosses.Twins;

// The flames of the breath: puffs that leave the mouth, sink to the ground and grow. They turn with it, since they burn where it
// strikes, and thin out where the hero stands.
public sealed partial class TwinsBrain
{
    private const float FireRate = 110, MouthAhead = 170, MouthZ = 347;

    private readonly List<FirePuffQ> firePuffs = [];
    private readonly Sprite puffArt = FxSprites.Get("boss-fire-puff", static () => FirePuff.SoftDisc);

    /// <summary>A part of a puff that is due.</summary>
    private float fireEmit;

    /// <summary>The dragon's feet, its mouth from there, and where the breath points or pointed at last.</summary>
    private (Vector2 Ground, Vector2 Mouth, float A) jet;

    /// <summary>From the dragon's feet, as the picture has it.</summary>
    private Vector2 Mouth => new(Dragon.Face * MouthAhead, MouthZ);

    private void UpdateBreathFire(float dt)
    {
        // Once it burns nobody any more, it's soon gone.
        foreach (ref var f in CollectionsMarshal.AsSpan(firePuffs)) f.Age += BreathFiring ? dt : 3 * dt;
        firePuffs.RemoveAll(static f => f.Age >= f.Life);
        fireEmit = BreathFiring ? fireEmit + FireRate * dt : 0;
        if (BreathFiring) jet = (Dragon.At, Mouth, now.Breath!.A);
        for (; fireEmit >= 1; fireEmit--)
        {
            firePuffs.Add(new FirePuffQ
            {
                Aside = RandForLooks(-0.5f, 0.5f) * BreathHalf, Dist = RandForLooks(0.82f, 1.03f) * BreathLen,
                Life = RandForLooks(0.62f, 0.85f), Size = RandForLooks(0.8f, 1.2f), Rot = RandForLooks(-0.6f, 0.6f), Ph = RandForLooks(0, MathF.Tau),
            });
        }
    }

    private void PaintBreathFire(BossPaint.Layer layer)
    {
        foreach (var f in firePuffs)
        {
            var (at, r, rot, k) = PuffAt(f);
            FirePuff.Draw(layer, puffArt, at.X, at.Y, r, k, rot, FireSeeHero(at, r));
        }
        foreach (var f in firePuffs)
        {
            var (at, r, rot, k) = PuffAt(f);
            FirePuff.DrawGlow(layer, at.X, at.Y, r, k, rot, FireSeeHero(at, r));
        }
        if (!BreathFiring || now.Breath is not { } breath) return;
        var b = breath.T - breath.Warn;
        var mouth = Dragon.At + Mouth;
        FirePuff.DrawSource(layer, mouth.X, mouth.Y, 75 * (0.85f + 0.15f * MathF.Sin(37 * b)) * Clamp(b / 0.12f, 0, 1));
    }

    private (Vector2 At, float R, float Rot, float K) PuffAt(in FirePuffQ f)
    {
        var k = f.Age / f.Life;
        var gone = 1 - MathF.Pow(1 - k, 1.7f);
        var (sin, cos) = MathF.SinCos(jet.A + f.Aside);
        var way = new Vector2(cos, GroundYScale * sin);
        // From the mouth down to the line on the ground, across which it flickers, and at last up as smoke does.
        var at = jet.Ground + way * (f.Dist * gone) + jet.Mouth * MathF.Pow(1 - gone, 1.5f)
            + Vector2.Normalize(new Vector2(-way.Y, way.X)) * (k * 14 * MathF.Sin(9 * f.Age + f.Ph));
        at.Y += 30 * gone + 50 * k * k;
        return (at, (32 + 95 * gone) * f.Size, MathF.Atan2(way.Y, way.X) + f.Rot * k, k);
    }

    /// <summary>How much of a flame is to be seen, so that the hero is never lost behind it.</summary>
    private float FireSeeHero(Vector2 at, float r)
    {
        var u = Clamp((Vector2.Distance(at, new Vector2(Hx, Hy + 45)) - 0.75f * r - 10) / 100, 0, 1);
        return 0.06f + 0.94f * u * u * (3 - 2 * u);
    }

    private struct FirePuffQ
    {
        /// <summary>How far beside the middle of the breath it flies, and how far it goes.</summary>
        public float Aside, Dist;

        public float Age, Life, Size, Rot, Ph;
    }
}
