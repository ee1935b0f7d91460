using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;
using Lampwarren.Game.Monsters.Elites;

namespace Lampwarren.Bench.Fighting;

// What the player sees coming: warnings on the ground, shots, beams, and monsters that prepare an attack.
internal sealed partial class MonsterFighter
{
    private const float ReactionSeconds = 0.25f;
    /// <summary>If a monster attacks again within this many seconds, the player expects it and needs no time to react.</summary>
    private const float SecondsOfAlertnessAfterAttack = 1.5f;
    /// <summary>Weight of shots, beams and charging monsters. The player avoids them more than other threats.</summary>
    private const float FastAttackDangerFactor = 2;
    /// <summary>The player ignores monsters and shots that are farther away. In cells.</summary>
    private const float SightDistanceCells = 8;

    private readonly Dictionary<object, SeenThreat> seenThreats = [];
    private readonly List<GroundWarn> groundWarnings = [];
    private readonly List<MonsterShot> shots = [];
    private readonly List<(Vector2 At, float Reach, Instant Until)> areasAboutToBeHit = [];
    /// <summary>Where the icicles of an elite start, and the direction of the first. Their warning lines disappear while they still fly.</summary>
    private (Vector2 From, float Angle, Instant Until) icicles;
    private (Vector2 At, Instant Until) fireRing;

    private void UpdateThreats(Vector2 heroPosition)
    {
        threats.Clear();
        AddGroundThreats(heroPosition);
        AddThreatsOfShots(heroPosition);
        AddThreatsOfBeams();
        foreach (var enemy in Monster.Active)
            if (enemy is { IsDead: false, IsAsleep: false } && GroundGeometry.GetDistance(enemy.Position, heroPosition) < SightDistanceCells)
                AddThreatOfMonster(enemy, heroPosition);
    }

    /// <summary>Adds marked areas that will be hit, pools, poison clouds, flying icicles and rings of fire.</summary>
    private void AddGroundThreats(Vector2 heroPosition)
    {
        const float MaxDistanceToNotice = 2;
        UpdateAreasAboutToBeHit();
        foreach (var (at, reach, until) in areasAboutToBeHit)
            if (until > Clock.Time && GroundGeometry.GetDistance(heroPosition, at) < reach + MaxDistanceToNotice) AddGroundCircleThreat(at, reach);
        if (FieldPools.Instance is { PoolCount: > 0 } pools) threats.Add((position, _) => pools.IsDangerousAt(position, margin: 0.15f) ? 1 : 0);
        if (FieldHazards.Instance is { } hazards && GetDistanceToClouds(hazards, heroPosition) < MaxDistanceToNotice)
            threats.Add((position, _) => GetDangerAtDistance(GetDistanceToClouds(hazards, position), radius: 0.4f));
        if (Clock.Time < icicles.Until) threats.Add((position, _) => GetDangerOfEightRays(icicles.From, icicles.Angle, position));
        if (Clock.Time < fireRing.Until) threats.Add((position, _) => GetDangerAtDistance(GroundGeometry.GetDistance(position, fireRing.At), radius: 2.2f));
    }

    private static float GetDistanceToClouds(FieldHazards hazards, Vector2 position) => -hazards.GetPoisonCloudDepthInCells(position);

    /// <summary>Notes which areas are marked by rings on the ground, because an attack will hit there.</summary>
    private void UpdateAreasAboutToBeHit()
    {
        groundWarnings.Clear();
        field.FxRoot!.GetAllInSelfOrChildren(groundWarnings);
        foreach (var warn in groundWarnings)
        {
            var middle = warn.Object.WorldPosition;
            if (!warn.Object.IsActiveInScene || !UpdateSeenThreat(warn, middle).HasHadTimeToReact) continue;
            const float Margin = 0.15f;
            var reach = warn.Object.Find("Ring")!.Scale.X / 2 + Margin;
            areasAboutToBeHit.RemoveAll(m => m.At == middle || m.Until < Clock.Time);
            // Keep the place for a moment: things that fall from the sky land a little after the ring is full.
            areasAboutToBeHit.Add((middle, reach, Clock.Time + 0.35f));
        }
    }

    private void AddThreatsOfShots(Vector2 heroPosition)
    {
        shots.Clear();
        field.FxRoot!.GetAllInSelfOrChildren(shots);
        foreach (var shot in shots)
        {
            var from = shot.Object.WorldPosition;
            if (!shot.Object.IsActiveInScene || UpdateSeenThreat(shot, from) is not { HasHadTimeToReact: true, LastMovement: var movement }) continue;
            // Ignore shots that don't move or are far away. Also ignore lobbed ones: the ring on the ground shows where they land.
            if (movement == default || shot.IsLobbed || Vector2.Distance(from, heroPosition) >= SightDistanceCells) continue;
            var velocity = movement / Clock.DeltaSeconds;
            // The player looks ahead in steps. The whole path of a step counts as dangerous, otherwise a shot could pass him between two steps.
            threats.Add((position, secondsAhead) => FastAttackDangerFactor * GetDangerAtDistance(
                GetDistanceToPath(position, start: from + velocity * (secondsAhead - LookAheadStepSeconds), end: from + velocity * secondsAhead),
                    radius: 0.55f));
        }
    }

    /// <summary>Adds beams and the dashed lines that announce them. The player predicts where they will be from how fast they turn.</summary>
    private void AddThreatsOfBeams()
    {
        foreach (var laser in field.FxRoot!.Children)
        {
            if (laser.Name != "Laser" || !laser.IsActiveInScene) continue;
            if (laser.Children.FirstOrDefault(static l => l.Get<SpriteView>() is { IsEnabled: true }) is not { } beamOrFirstDashOfAimLine) continue;
            var angle = beamOrFirstDashOfAimLine.RotationDegrees * MathF.PI / 180;
            var direction = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            if (FindBeamOwner(beamOrFirstDashOfAimLine, direction) is not { } owner) continue;
            // Watch the direction instead of a position: its change since the last frame tells how fast the beam turns.
            if (UpdateSeenThreat(laser, direction) is not { HasHadTimeToReact: true, LastMovement: var change }) continue;
            var from = owner.Position;
            // For the small turn of one frame, this cross product is the angle in radians.
            var turnPerSecond = (direction.X * change.Y - direction.Y * change.X) / Clock.DeltaSeconds;
            threats.Add((position, secondsAhead) =>
                FastAttackDangerFactor * GetDangerNearLine(from, Rotate(direction, turnPerSecond * secondsAhead), position, halfWidth: 0.7f));
        }
    }

    /// <summary>Returns the monster that is nearest to the start of the beam.</summary>
    private static Monster? FindBeamOwner(SceneObject beamOrFirstDashOfAimLine, Vector2 direction)
    {
        // The position of a dash or beam is its middle, so its start is half a length before.
        var start = beamOrFirstDashOfAimLine.WorldPosition - direction * (beamOrFirstDashOfAimLine.Scale.X / 2);
        var beamHeight = new Vector2(0, 0.7f);
        return Monster.Active.Where(static m => !m.IsDead).MinBy(m => Vector2.DistanceSquared(m.Position + beamHeight, start));
    }

    private void AddThreatsOfMonsterBodies(Vector2 heroPosition, bool isHeroAttacked)
    {
        foreach (var enemy in Monster.Active)
        {
            // Monsters in the ground or in the air can't be touched.
            if (enemy is not { IsDead: false, IsUnderground: false, Z: <= 0 }) continue;
            const float Margin = 0.1f;
            var (from, bodyRadius) = (enemy.Position, enemy.Stats.radius + Monster.HeroRadius + Margin);
            // While the player steps aside from an attack, he avoids all bodies. Otherwise he must walk up to monsters to strike them.
            if (isHeroAttacked || Vector2.Distance(heroPosition, from) < bodyRadius) AddScreenCircleThreat(from, bodyRadius);
        }
    }

    /// <summary>Adds the area that a monster's attack will hit, once the player has had time to notice that it attacks.</summary>
    private void AddThreatOfMonster(Monster enemy, Vector2 heroPosition)
    {
        // This charge ends with a ring of fire.
        if (enemy.Brain is FireDashBrain { Dashing: true }) fireRing = (enemy.Position, Clock.Time + 0.6f);
        // Z is the height above the ground.
        if (!IsAttacking(enemy) || enemy.Z > 0) return;
        var seenThreat = UpdateSeenThreat(enemy, enemy.Position, SecondsOfAlertnessAfterAttack);
        if (seenThreat.HasHadTimeToReact) AddAreaOfAttack(enemy, seenThreat.LastMovement, heroPosition);
    }

    /// <summary>True when a monster prepares an attack (Winding), charges, strikes, or is in the ground to attack from there.</summary>
    private static bool IsAttacking(Monster enemy) =>
        enemy.Brain is { Winding: true } or { Dashing: true } or { AttackPose: MonsterAttackPose.Strike }
        || (enemy.IsUnderground && enemy.Brain is not BurrowBrain);

    private void AddAreaOfAttack(Monster enemy, Vector2 movement, Vector2 heroPosition)
    {
        var (brain, from) = (enemy.Brain!, enemy.Position);
        // Elites can also dig themselves in or charge. So these attacks come before the skills that only elites have.
        if (brain is MeleeBrain) AddGroundCircleThreat(from, radius: 1.5f);
        // A mound shows where the monster will come out of the ground.
        else if (brain is BurrowBrain && field.FxRoot!.Find("AimMound") is { } mound) AddGroundCircleThreat(mound.Position, radius: 1.1f);
        else if (brain is SandDiveBrain || enemy.IsUnderground) AddScreenCircleThreat(from, radius: 4);
        else if (brain.Dashing && movement != default)
            threats.Add((position, _) => FastAttackDangerFactor * GetDangerNearLine(from, movement, position, halfWidth: 0.95f));
        else if (brain is EliteBrain elite) AddThreatOfElite(elite.Skill, from, heroPosition);
        // A charge goes to where the hero was when it was prepared. Other attacks aim until the last moment.
        else AddThreatOfPreparedShot(enemy.View!.Art!.attack, from, target: brain is DashBrain ? seenThreats[enemy].HeroPosition : heroPosition);
    }

    /// <summary>Adds the area of an elite's skill. Skills that are missing here show rings, beams or lines, which other methods add.</summary>
    private void AddThreatOfElite(EliteSkill? skill, Vector2 from, Vector2 heroPosition)
    {
        if (skill is EliteRoll or EliteCharge or EliteStab) AddLineThreat(from, heroPosition - from, halfWidth: 0.9f);
        else if (skill is EliteShards { FirstPreviewedRayAngle: { } angle }) icicles = (from, angle, Clock.Time + 0.6f);
        else if (skill is EliteDive) AddScreenCircleThreat(from, radius: 4);
    }

    private void AddThreatOfPreparedShot(string attackName, Vector2 from, Vector2 target)
    {
        // Other methods add these attacks, because rings on the ground or dashed lines announce them.
        if (attackName is "lob" or "honey" or "drop" or "laser") return;
        // Eight needles in all directions.
        if (attackName == "burst8") threats.Add((position, _) => GetDangerOfEightRays(from, firstAngle: 0, position));
        // Three shots side by side. The player simply keeps away.
        else if (attackName == "spread3") AddScreenCircleThreat(from, radius: 3);
        else AddLineThreat(from, target - from, halfWidth: 0.9f);
    }

    /// <summary>Adds a circle on the ground. On the screen it is lower than wide, because the camera looks down at an angle.</summary>
    private void AddGroundCircleThreat(Vector2 middle, float radius) =>
        threats.Add((position, _) => GetDangerAtDistance(GroundGeometry.GetDistance(position, middle), radius));

    /// <summary>Adds an area that is a circle on the screen.</summary>
    private void AddScreenCircleThreat(Vector2 middle, float radius) =>
        threats.Add((position, _) => GetDangerAtDistance(Vector2.Distance(position, middle), radius));

    private void AddLineThreat(Vector2 lineStart, Vector2 lineDirection, float halfWidth) =>
        threats.Add((position, _) => GetDangerNearLine(lineStart, lineDirection, position, halfWidth));

    /// <summary>Returns 0 outside of the radius, 1 at its edge and 2 at its middle.</summary>
    private static float GetDangerAtDistance(float distance, float radius) => distance < radius ? 1 + (radius - distance) / radius : 0;

    private static float GetDistanceToPath(Vector2 position, Vector2 start, Vector2 end)
    {
        var way = end - start;
        // The lower limit 1e-6 avoids a division by zero.
        var shareOfWay = Math.Clamp(Vector2.Dot(position - start, way) / MathF.Max(way.LengthSquared(), 1e-6f), 0, 1);
        return GroundGeometry.GetDistance(position, start + way * shareOfWay);
    }

    private static float GetDangerNearLine(Vector2 lineStart, Vector2 lineDirection, Vector2 position, float halfWidth)
    {
        lineDirection = lineDirection == default ? Vector2.UnitX : Vector2.Normalize(lineDirection);
        var to = position - lineStart;
        var ahead = Vector2.Dot(lineDirection, to);
        return ahead < -halfWidth ? 0 : GetDangerAtDistance((to - lineDirection * ahead).Length(), halfWidth);
    }

    private static float GetDangerOfEightRays(Vector2 from, float firstAngle, Vector2 position)
    {
        var worst = 0f;
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(firstAngle + i * MathF.PI / 4);
            // The camera looks down at an angle, so directions on the ground are flatter on the screen.
            worst = MathF.Max(worst, GetDangerNearLine(from, new Vector2(cos, sin * GameUnits.GroundYScale), position, halfWidth: 0.45f));
        }
        return worst;
    }

    private static Vector2 Rotate(Vector2 v, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return new Vector2(v.X * cos - v.Y * sin, v.X * sin + v.Y * cos);
    }

    /// <summary>Notes that the player sees a threat in this frame.</summary>
    /// <param name="maxSecondsOutOfSight">If the threat comes back within this time, the player expected it and needs no new time to react.</param>
    private SeenThreat UpdateSeenThreat(object threat, Vector2 position, float maxSecondsOutOfSight = 0)
    {
        var wasSeenBefore = seenThreats.TryGetValue(threat, out var before);
        var wasVisibleInLastFrame = wasSeenBefore && before.Frame == frameNumber - 1;
        var wasExpected = wasSeenBefore && Clock.Time - before.LastSeen < maxSecondsOutOfSight;
        var movement = wasVisibleInLastFrame ? position - before.Position : default;
        // A charge aims at the hero's position at its beginning. So keep this position until the threat disappears.
        var heroPosition = wasVisibleInLastFrame ? before.HeroPosition : field.Hero!.Object.WorldPosition;
        var firstSeen = wasVisibleInLastFrame || wasExpected ? before.FirstSeen : Clock.Time;
        return seenThreats[threat] = new SeenThreat(firstSeen, Clock.Time, position, movement, heroPosition, frameNumber);
    }

    /// <summary>What the player remembers of a threat. HeroPosition is where the hero was when the threat appeared.</summary>
    /// <param name="LastMovement">How far the threat moved in the last frame.</param>
    private readonly record struct SeenThreat(Instant FirstSeen, Instant LastSeen, Vector2 Position, Vector2 LastMovement, Vector2 HeroPosition, int Frame)
    {
        public bool HasHadTimeToReact => LastSeen - FirstSeen > ReactionSeconds;
    }
}
