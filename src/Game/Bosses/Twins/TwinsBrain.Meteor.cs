/*
 * Runs the meteor attack by the age of a mark. CallMeteor adds the mark to attacks.MeteorMarks,
 * and UpdateMeteorMarks takes it from following to locked to thrown, where ThrowMeteor hands
 * position, radius and damage to ThrowFire. The mark's removal clears IsMeteorComing, shortens the
 * dragon's rest and lets UpdateScreech end the bat's round.
 */
using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Twins;

// The meteor, an attack of both twins. The bat screeches and marks the hero. The mark follows him for a while, and then the dragon throws a
// meteor at it.
public sealed partial class TwinsBrain
{
    private const float LockedMeteorMarkSeconds = 0.45f;
    /// <summary>
    /// The throw and the painted circle both use this radius, so that the warning matches the
    /// impact.
    /// </summary>
    private const float MeteorRadiusPx = 195;
    private const float MeteorFlightSeconds = 0.8f;
    private const float MeteorDamageFactor = 1.5f;

    private static readonly Color ScreechColor = C("#e8b8ff"), FollowingMarkColor = C("#ff5a5a"), LockedMarkColor = C("#ffdd66");

    private void CallMeteor()
    {
        attacks.IsMeteorComing = true;
        Bat.SetState("screech", Tuning.MarkFollowsHeroSeconds);
        Bat.Z = BatHoverHeightPx;
        Bat.Play("Skill", speed: 1.2f);
        GameSfx.Play("batScreech");
        groundEffects.Rings.Add(new RingEffect { Position = Bat.Position, LifetimeSeconds = 0.9f, OuterRadiusPx = 973, Color = ScreechColor });
        attacks.MeteorMarks.Add(new MeteorMark { Position = HeroPosition, FollowHeroSeconds = Tuning.MarkFollowsHeroSeconds });
        // The dragon waits until the meteor has landed. UpdateMeteorMarks then ends this long rest.
        if (Dragon.State is "walk" or "rest" or "idle") BeginDragonRest(seconds: 9);
    }

    private void UpdateScreech(float dt)
    {
        MoveToHeight(Bat, BatHoverHeightPx, dt);
        Bat.FaceTo(HeroPosition.X);
        // The screech time is over when the mark stops following, but the mark stays 1.45 seconds
        // longer, so the bat waits for that too.
        if (Bat.StateSecondsLeft <= 0 && attacks.MeteorMarks.Count == 0) EndBatRound();
    }

    /// <summary>
    /// If a mark follows for 2 seconds, it locks at 2, its meteor is thrown at 2.45, and it is
    /// removed after 3.45.
    /// </summary>
    private void UpdateMeteorMarks(float dt)
    {
        // Marks are structs, so change them by reference in the list. Add or remove none during
        // this loop.
        foreach (ref var mark in CollectionsMarshal.AsSpan(attacks.MeteorMarks))
        {
            const float FollowSpeed = 7;
            mark.Age += dt;
            // At 60 frames per second, the mark covers about 12% of the remaining distance per
            // frame. The limit of 1 prevents overshooting in a long frame.
            if (mark.Age < mark.FollowHeroSeconds) mark.Position = Vector2.Lerp(mark.Position, HeroPosition, MathF.Min(FollowSpeed * dt, 1));
            else if (!mark.IsTargetLocked)
            {
                mark.IsTargetLocked = true;
                GameSfx.Play("lockOn");
            }
            if (mark.IsMeteorThrown || mark.Age < mark.FollowHeroSeconds + LockedMeteorMarkSeconds) continue;
            mark.IsMeteorThrown = true;
            // A dead dragon throws nothing, but the mark still runs out, so that the attack ends.
            if (!Dragon.Dead) ThrowMeteor(mark.Position);
        }
        var landedMeteors = attacks.MeteorMarks.RemoveAll(static mark => mark.HasMeteorLanded);
        if (landedMeteors == 0) return;
        // There is only one meteor at a time, so the attack is over. Let the dragon attack again soon.
        attacks.IsMeteorComing = false;
        // This only shortens the rest: 7 seconds become 0.8, but 0.3 stay 0.3.
        if (Dragon is { Dead: false, State: "rest" }) Dragon.StateSecondsLeft = MathF.Min(Dragon.StateSecondsLeft, 0.8f);
    }

    private void ThrowMeteor(Vector2 to)
    {
        GameSfx.Play("fireShot", volume: 1.2f);
        Dragon.RestartAnimation("Skill");
        Dragon.FaceTo(to.X);
        ThrowFire(to, delay: 0, MeteorFlightSeconds, MeteorRadiusPx, MeteorDamageFactor, isMeteor: true);
    }

    private void PaintMeteorMarks(BossPaint.Layer layer)
    {
        foreach (var mark in attacks.MeteorMarks)
        {
            var (x, y) = (mark.Position.X, mark.Position.Y);
            var (color, width) = mark.IsTargetLocked ? (LockedMarkColor, 8.1f) : (FollowingMarkColor, 4.9f);
            var impact = new Disc(mark.Position, MeteorRadiusPx);
            impact.Fill(layer, DangerColor);
            impact.DashOutline(layer, width, color, dash: mark.IsTargetLocked ? 0 : 16, gap: 9.7f);
            layer.Line(x - MeteorRadiusPx / 2, y, x + MeteorRadiusPx / 2, y, width, color);
            // Vertical distances on the ground are scaled, so this line needs the factor and the
            // horizontal one doesn't.
            layer.Line(x, y - MeteorRadiusPx / 2 * GroundYScale, x, y + MeteorRadiusPx / 2 * GroundYScale, width, color);
        }
    }

    private struct MeteorMark
    {
        public Vector2 Position;
        public float Age, FollowHeroSeconds;
        public bool IsMeteorThrown, IsTargetLocked;

        /// <summary>True a moment after the meteor has landed.</summary>
        public readonly bool HasMeteorLanded => Age > FollowHeroSeconds + LockedMeteorMarkSeconds + MeteorFlightSeconds + 0.2f;
    }
}
