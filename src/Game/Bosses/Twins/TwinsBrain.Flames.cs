using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Bosses.Twins;

// The flames of the breath. They consist of puffs that leave the dragon's mouth, sink to the ground and grow. All puffs turn together with
// the breath, so that the flames are always where the breath hits. Near the hero they are more transparent.
public sealed partial class TwinsBrain
{
    private const float PuffsPerSecond = 110;
    private const float MouthDistanceFromBodyPx = 170;
    private const float MouthHeightPx = 347;

    private readonly List<BreathPuff> breathPuffs = [];
    private readonly Sprite puffSprite = FxSprites.Get("boss-fire-puff", static () => FirePuff.SoftDisc);

    /// <summary>Number of puffs that are due, including the fraction of the next one.</summary>
    private float duePuffCount;

    /// <summary>Origin and direction of the present breath, or of the last one. Ground is the point on the ground below the dragon.</summary>
    private (Vector2 Ground, Vector2 MouthOffset, float Angle) lastBreath;

    /// <summary>The dragon's mouth relative to the point on the ground below it. It fits the dragon's sprite.</summary>
    private Vector2 MouthOffset => new(Dragon.Face * MouthDistanceFromBodyPx, MouthHeightPx);

    private void UpdateFlames(float dt)
    {
        // When the breath has ended, the flames disappear faster, because they no longer damage the hero.
        foreach (ref var puff in CollectionsMarshal.AsSpan(breathPuffs)) puff.Age += BreathFiring ? dt : 3 * dt;
        breathPuffs.RemoveAll(static puff => puff.Age >= puff.Lifetime);
        // Remember where the breath points. After its end, the remaining puffs stay there.
        if (BreathFiring) lastBreath = (Dragon.Position, MouthOffset, attacks.Breath!.CurrentAngle);
        // Add the puffs that have become due since the last frame. The rest of the number, less than one puff, is kept for the next frame.
        duePuffCount = BreathFiring ? duePuffCount + PuffsPerSecond * dt : 0;
        while (duePuffCount >= 1)
        {
            duePuffCount--;
            breathPuffs.Add(new BreathPuff
            {
                AngleFromBreathMiddle = RandForVisuals(-0.5f, 0.5f) * BreathHalfAngleRadians, FlightDistance = RandForVisuals(0.82f, 1.03f) * BreathLengthPx,
                Lifetime = RandForVisuals(0.62f, 0.85f), Size = RandForVisuals(0.8f, 1.2f),
                Rotation = RandForVisuals(-0.6f, 0.6f), Phase = RandForVisuals(0, MathF.Tau),
            });
        }
    }

    private void PaintBreathFlames(BossPaint.Layer layer)
    {
        foreach (var puff in breathPuffs)
        {
            var (at, radius, rotation, ageShare) = GetPuffPose(puff);
            FirePuff.Draw(layer, puffSprite, at.X, at.Y, radius, ageShare, rotation, GetFlameOpacityByHeroDistance(at, radius));
        }
        // Paint the glow afterwards, so that it is above all flames.
        foreach (var puff in breathPuffs)
        {
            var (at, radius, rotation, ageShare) = GetPuffPose(puff);
            FirePuff.DrawGlow(layer, at.X, at.Y, radius, ageShare, rotation, GetFlameOpacityByHeroDistance(at, radius));
        }
        if (!BreathFiring || attacks.Breath is not { } breath) return;
        var secondsOfFire = breath.ElapsedSeconds - breath.WarningDurationSeconds;
        var mouth = Dragon.Position + MouthOffset;
        // The fire in the mouth grows at first, and then flickers.
        var (growth, flicker) = (Clamp(secondsOfFire / 0.12f, 0, 1), 0.85f + 0.15f * MathF.Sin(37 * secondsOfFire));
        FirePuff.DrawFlameAtStreamStart(layer, mouth.X, mouth.Y, 75 * flicker * growth);
    }

    private (Vector2 At, float Radius, float Rotation, float AgeShare) GetPuffPose(in BreathPuff puff)
    {
        // A puff of fire starts at the dragon's mouth and flies along the breath. It is fast at the mouth and slows down on its way.
        var ageShare = puff.Age / puff.Lifetime;
        var progress = 1 - MathF.Pow(1 - ageShare, 1.7f);
        var (sin, cos) = MathF.SinCos(lastBreath.Angle + puff.AngleFromBreathMiddle);
        var direction = new Vector2(cos, GroundYScale * sin);
        var alongBreath = direction * (puff.FlightDistance * progress);
        // The mouth is above the ground and in front of the dragon. This offset disappears on the way.
        var remainingMouthOffset = lastBreath.MouthOffset * MathF.Pow(1 - progress, 1.5f);
        // The puff sways from side to side, more and more.
        var sideways = Vector2.Normalize(new Vector2(-direction.Y, direction.X));
        var sway = sideways * (ageShare * 14 * MathF.Sin(9 * puff.Age + puff.Phase));
        var at = lastBreath.Ground + alongBreath + remainingMouthOffset + sway;
        // The puff rises like smoke, mostly at the end of its life.
        at.Y += 30 * progress + 50 * ageShare * ageShare;
        var radius = (32 + 95 * progress) * puff.Size;
        var rotation = MathF.Atan2(direction.Y, direction.X) + puff.Rotation * ageShare;
        return (at, radius, rotation, ageShare);
    }

    /// <summary>Returns the opacity of a flame. Flames near the hero are almost transparent, so that the player always sees him.</summary>
    private float GetFlameOpacityByHeroDistance(Vector2 at, float radius)
    {
        var distance = Clamp((Vector2.Distance(at, new Vector2(HeroPosition.X, HeroPosition.Y + 45)) - 0.75f * radius - 10) / 100, 0, 1);
        return 0.06f + 0.94f * distance * distance * (3 - 2 * distance);
    }

    private struct BreathPuff
    {
        public float AngleFromBreathMiddle, FlightDistance, Age, Lifetime, Size, Rotation, Phase;
    }
}
