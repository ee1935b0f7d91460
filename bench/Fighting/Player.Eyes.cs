using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;
using Lampwarren.Game.Monsters.Elites;

namespace Lampwarren.Bench.Fighting;

// What the player sees coming: warnings on the ground, shots, beams, and monsters that prepare an attack.
internal sealed partial class Player
{
    private const float ReactionSeconds = 0.25f;
    /// <summary>If a monster attacks again within this many seconds, the player needs no time to react.</summary>
    private const float SurpriseFreeSeconds = 1.5f;
    /// <summary>Weight of shots, beams and charging monsters. The player avoids them more than other threats.</summary>
    private const float FastThreat = 2;

    private readonly Dictionary<object, Sight> sights = [];
    private readonly List<GroundWarn> groundWarnings = [];
    private readonly List<MonsterShot> shots = [];
    /// <summary>Places where something is about to land.</summary>
    private readonly List<(Vector2 At, float Reach, Instant Until)> landingSpots = [];
    /// <summary>
    /// Where the icicles of an elite start, and the direction of the first. Their warning lines disappear before they have passed.
    /// <see cref="FindEliteAttack"/> notices them.
    /// </summary>
    private (Vector2 From, float Angle, Instant Until) icicles;
    /// <summary>Where a ring of fire spreads. <see cref="FindAttackOf"/> notices it.</summary>
    private (Vector2 At, Instant Until) fireRing;

    /// <summary>Fills <see cref="threats"/> with everything that the player sees coming.</summary>
    private void FindThreats(Vector2 here)
    {
        threats.Clear();
        FindGroundThreats(here);
        FindShots(here);
        FindBeams();
        foreach (var enemy in Monster.Active)
            if (enemy is { IsDead: false, IsAsleep: false } && Monster.FlatDistance(enemy.Position, here) < 8) FindAttackOf(enemy, here);
    }

    // Each threat is a method that returns how dangerous the position p will be, t seconds from now.

    /// <summary>Adds the threats on the ground: landing things, pools, clouds, icicles and fire.</summary>
    private void FindGroundThreats(Vector2 here)
    {
        UpdateLandingSpots();
        foreach (var (at, reach, until) in landingSpots)
            if (until > Clock.Time && Monster.FlatDistance(here, at) < reach + 2) AddGroundCircle(at, reach);
        if (FieldPools.Instance is { PoolCount: > 0 } pools) threats.Add((p, _) => pools.IsDangerousAt(p, margin: 0.15f) ? 1 : 0);
        // The depth is negative outside of the clouds, so −2 is two cells away from them.
        if (FieldHazards.Instance is { } hazards && hazards.GetDepthInClouds(here) > -2)
            threats.Add((p, _) => GetNearness(-hazards.GetDepthInClouds(p), reach: 0.4f));
        if (Clock.Time < icicles.Until) threats.Add((p, _) => GetRaysDanger(icicles.From, icicles.Angle, p));
        if (Clock.Time < fireRing.Until) threats.Add((p, _) => GetNearness(Monster.FlatDistance(p, fireRing.At), reach: 2.2f));
    }

    /// <summary>Notes where the rings on the ground announce that something will land.</summary>
    private void UpdateLandingSpots()
    {
        groundWarnings.Clear();
        field.FxRoot!.GetAllInSelfOrChildren(groundWarnings);
        foreach (var warn in groundWarnings)
        {
            var middle = warn.Object.WorldPosition;
            if (!warn.Object.IsActiveInScene || !HasNoticed(warn, middle, out _)) continue;
            var reach = warn.Object.Find("Ring")!.Scale.X / 2 + 0.15f;
            // Keep the place for a moment: things that fall from the sky land a little after the ring is full.
            landingSpots.RemoveAll(m => m.At == middle || m.Until < Clock.Time);
            landingSpots.Add((middle, reach, Clock.Time + 0.35f));
        }
    }

    private void FindShots(Vector2 here)
    {
        shots.Clear();
        field.FxRoot!.GetAllInSelfOrChildren(shots);
        foreach (var shot in shots)
        {
            var from = shot.Object.WorldPosition;
            // Ignore lobbed shots: the ring on the ground shows where they land.
            if (!shot.Object.IsActiveInScene || !HasNoticed(shot, from, out var moved) || moved == default || shot.IsLobbed) continue;
            var velocity = moved / Clock.Delta;
            if (Vector2.Distance(from, here) >= 8) continue;
            // The shot is dangerous where it flies in the step before that time.
            threats.Add((p, t) =>
            {
                var (stepStart, stepEnd) = (from + velocity * (t - LookAheadStep), from + velocity * t);
                return FastThreat * GetNearness(GetPassingDistance(p, stepStart, stepEnd), reach: 0.55f);
            });
        }
    }

    /// <summary>Finds beams and the dashed lines that announce them.</summary>
    private void FindBeams()
    {
        foreach (var laser in field.FxRoot!.Children)
        {
            if (laser.Name != "Laser" || !laser.IsActiveInScene) continue;
            var bars = laser.Children.Where(static l => l.Get<SpriteView>() is { IsEnabled: true }).ToArray();
            if (bars.Length == 0) continue;
            // The beam starts at its owner, who is the monster nearest to the first bar.
            var angle = bars[0].Rotation * MathF.PI / 180;
            var direction = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            var start = bars[0].WorldPosition - direction * (bars[0].Scale.X / 2);
            var owner = Monster.Active.Where(static m => !m.IsDead).MinBy(m => Vector2.DistanceSquared(m.Position + new Vector2(0, 0.7f), start));
            // Watch the direction instead of a position: its change since the last frame tells how fast the beam turns.
            if (owner == null || !HasNoticed(laser, direction, out var change)) continue;
            var from = owner.Position;
            var turnPerSecond = (direction.X * change.Y - direction.Y * change.X) / Clock.Delta;
            threats.Add((p, t) => FastThreat * GetLineDanger(from, Rotate(direction, turnPerSecond * t), p, reach: 0.7f));
        }
    }

    /// <summary>Keeps the player from touching monsters.</summary>
    /// <param name="isAttacked">False when there is no other threat. Then the player only avoids monsters that are too close already.</param>
    private void FindBodies(Vector2 here, bool isAttacked)
    {
        foreach (var enemy in Monster.Active)
        {
            if (enemy is not { IsDead: false, Under: false, Z: <= 0 }) continue;
            var (from, bodyRadius) = (enemy.Position, enemy.Stats.radius + Monster.HeroRadius + 0.1f);
            if (isAttacked || Vector2.Distance(here, from) < bodyRadius) AddCircle(from, bodyRadius);
        }
    }

    /// <summary>Finds out where a monster that prepares an attack will hit.</summary>
    private void FindAttackOf(Monster enemy, Vector2 here)
    {
        var (brain, from) = (enemy.Brain!, enemy.Position);
        if (brain is FireDashBrain { Dashing: true }) fireRing = (from, Clock.Time + 0.6f);
        var isAttacking = brain.Winding || brain.Dashing || brain.AttackPose == MonsterAttackPose.Strike || (brain is not BurrowBrain && enemy.Under);
        if (enemy.Z > 0 || !isAttacking || !HasNoticed(enemy, from, out var moved, SurpriseFreeSeconds)) return;
        // The first of these that applies decides, because some monsters have several attacks.
        if (brain is MeleeBrain) AddGroundCircle(from, radius: 1.5f);
        // A mound shows where the monster will come out of the ground.
        else if (brain is BurrowBrain && field.FxRoot!.Find("AimMound") is { } mound) AddGroundCircle(mound.Position, radius: 1.1f);
        else if (brain is SandDiveBrain || enemy.Under) AddCircle(from, radius: 4);
        else if (brain.Dashing && moved != default) threats.Add((p, _) => FastThreat * GetLineDanger(from, moved, p, reach: 0.95f));
        else if (brain is EliteBrain elite) FindEliteAttack(elite.Skill, from, here);
        else
        {
            // A charge goes to where the hero was when it was prepared. Other attacks aim until the last moment.
            var target = brain is DashBrain ? sights[enemy].Hero : here;
            FindShotAttack(enemy.View!.Art!.attack, from, target);
        }
    }

    /// <summary>Adds the skills of elites that the player recognises by the elite itself. The others show rings, beams or lines.</summary>
    private void FindEliteAttack(EliteSkill? skill, Vector2 from, Vector2 here)
    {
        if (skill is EliteRoll or EliteCharge or EliteStab) AddLine(from, here - from, reach: 0.9f);
        else if (skill is EliteShards { NextRayAngle: { } angle }) icicles = (from, angle, Clock.Time + 0.6f);
        else if (skill is EliteDive) AddCircle(from, radius: 4);
    }

    /// <summary>Adds a shot or a charge that a monster prepares.</summary>
    /// <param name="attack">Name of the attack in the monster's table.</param>
    private void FindShotAttack(string attack, Vector2 from, Vector2 target)
    {
        switch (attack)
        {
            case "burst8":
                threats.Add((p, _) => GetRaysDanger(from, angle: 0, p));
                break;
            case "spread3":
                AddCircle(from, radius: 3);
                break;
            // Rings on the ground or dashed lines announce these.
            case "lob" or "honey" or "drop" or "laser":
                break;
            default:
                AddLine(from, target - from, reach: 0.9f);
                break;
        }
    }

    /// <summary>Adds a circle on the ground. On the screen it is lower than wide, because the camera looks down at an angle.</summary>
    private void AddGroundCircle(Vector2 middle, float radius) => threats.Add((p, _) => GetNearness(Monster.FlatDistance(p, middle), radius));

    /// <summary>Adds an area that is a circle on the screen.</summary>
    private void AddCircle(Vector2 middle, float radius) => threats.Add((p, _) => GetNearness(Vector2.Distance(p, middle), radius));

    /// <summary>Adds something that flies or runs from a point in this direction.</summary>
    private void AddLine(Vector2 from, Vector2 direction, float reach) => threats.Add((p, _) => GetLineDanger(from, direction, p, reach));

    /// <summary>Returns 0 outside of the reach, 1 at its edge and 2 at its middle.</summary>
    private static float GetNearness(float distance, float reach) => distance < reach ? 1 + (reach - distance) / reach : 0;

    /// <summary>Returns how close something comes to p when it flies from a to b.</summary>
    private static float GetPassingDistance(Vector2 p, Vector2 a, Vector2 b)
    {
        var way = b - a;
        return Monster.FlatDistance(p, a + way * Math.Clamp(Vector2.Dot(p - a, way) / MathF.Max(way.LengthSquared(), 1e-6f), 0, 1));
    }

    /// <summary>Returns how dangerous p is when something flies from a point in this direction.</summary>
    private static float GetLineDanger(Vector2 from, Vector2 way, Vector2 p, float reach)
    {
        way = way == default ? Vector2.UnitX : Vector2.Normalize(way);
        var to = p - from;
        var ahead = Vector2.Dot(way, to);
        return ahead < -reach ? 0 : GetNearness((to - way * ahead).Length(), reach);
    }

    /// <summary>Returns how dangerous p is when needles or icicles fly in eight directions.</summary>
    private static float GetRaysDanger(Vector2 from, float angle, Vector2 p)
    {
        var worst = 0f;
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(angle + i * MathF.PI / 4);
            worst = MathF.Max(worst, GetLineDanger(from, new Vector2(cos, sin * 0.73f), p, reach: 0.45f));
        }
        return worst;
    }

    private static Vector2 Rotate(Vector2 v, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return new Vector2(v.X * cos - v.Y * sin, v.X * sin + v.Y * cos);
    }

    /// <summary>
    /// Notes that the player sees something now. Returns true when he has seen it for <see cref="ReactionSeconds"/>, so that he can react.
    /// </summary>
    /// <param name="what">What the player sees.</param>
    /// <param name="at">Its position.</param>
    /// <param name="moved">How far it has moved since the last frame.</param>
    /// <param name="expects">After it has disappeared, the player still expects it for this many seconds. Then he needs no time to react.</param>
    private bool HasNoticed(object what, Vector2 at, out Vector2 moved, float expects = 0)
    {
        var isKnown = sights.TryGetValue(what, out var before);
        var wasVisible = isKnown && before.Frame == frame - 1;
        var isExpected = isKnown && Clock.Time - before.Last < expects;
        moved = wasVisible ? at - before.At : default;
        // Keep the hero's position from when it appeared, because charges aim at it.
        var hero = wasVisible ? before.Hero : field.Hero!.Object.WorldPosition;
        var since = wasVisible || isExpected ? before.Since : Clock.Time;
        sights[what] = new Sight(since, Clock.Time, at, hero, frame);
        return isKnown && Clock.Time - since > ReactionSeconds;
    }

    /// <param name="Since">When the player noticed it.</param>
    /// <param name="Last">When the player saw it last.</param>
    /// <param name="At">Its position at that time.</param>
    /// <param name="Hero">Position of the hero when it appeared.</param>
    /// <param name="Frame">Number of the frame in which the player saw it last.</param>
    private readonly record struct Sight(Instant Since, Instant Last, Vector2 At, Vector2 Hero, int Frame);
}
