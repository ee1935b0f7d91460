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

    private readonly Dictionary<object, Sight> sights = [];
    private readonly List<GroundWarn> groundWarnings = [];
    private readonly List<MonsterShot> shots = [];
    /// <summary>Places where something is about to land.</summary>
    private readonly List<(Vector2 At, float Reach, Instant Until)> landingSpots = [];
    /// <summary>Where icicles start, and the direction of the first. Their warning lines disappear before they have passed.</summary>
    private (Vector2 From, float Angle, Instant Until) icicles;
    /// <summary>Where a ring of fire spreads.</summary>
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

    private void FindGroundThreats(Vector2 here)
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
        // Each threat returns how dangerous the position p will be, t seconds from now.
        foreach (var (at, reach, until) in landingSpots)
            if (until > Clock.Time && Monster.FlatDistance(here, at) < reach + 2) threats.Add((p, _) => GetNearness(Monster.FlatDistance(p, at), reach));
        if (FieldPools.Instance is { PoolCount: > 0 } pools) threats.Add((p, _) => pools.IsDangerousAt(p, 0.15f) ? 1 : 0);
        if (FieldHazards.Instance is { } hazards && hazards.GetDepthInClouds(here) > -2) threats.Add((p, _) => GetNearness(-hazards.GetDepthInClouds(p), 0.4f));
        if (Clock.Time < icicles.Until) threats.Add((p, _) => GetRaysDanger(icicles.From, icicles.Angle, p));
        if (Clock.Time < fireRing.Until) threats.Add((p, _) => GetNearness(Monster.FlatDistance(p, fireRing.At), 2.2f));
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
            var speed = moved / Clock.Delta;
            if (Vector2.Distance(from, here) < 8) threats.Add((p, t) => 2 * GetNearness(GetPassingDistance(p, from + speed * (t - LookAheadStep), from + speed * t), 0.55f));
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
            var along = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            var start = bars[0].WorldPosition - along * (bars[0].Scale.X / 2);
            var owner = Monster.Active.Where(static m => !m.IsDead).MinBy(m => Vector2.DistanceSquared(m.Position + new Vector2(0, 0.7f), start));
            if (owner == null || !HasNoticed(laser, along, out var turned)) continue;
            var (from, turn) = (owner.Position, (along.X * turned.Y - along.Y * turned.X) / Clock.Delta);
            threats.Add((p, t) => 2 * GetLineDanger(from, Rotate(along, turn * t), p, 0.7f));
        }
    }

    /// <summary>Keeps the player from touching monsters. At rest he only avoids those that are too close already.</summary>
    private void FindBodies(Vector2 here, bool rests)
    {
        foreach (var enemy in Monster.Active)
        {
            if (enemy is not { IsDead: false, Under: false, Z: <= 0 }) continue;
            var (from, body) = (enemy.Position, enemy.Stats.radius + Monster.HeroRadius + 0.1f);
            if (!rests || Vector2.Distance(here, from) < body) threats.Add((p, _) => GetNearness(Vector2.Distance(p, from), body));
        }
    }

    /// <summary>Finds out where a monster that prepares an attack will hit.</summary>
    private void FindAttackOf(Monster enemy, Vector2 here)
    {
        var (brain, from) = (enemy.Brain!, enemy.Position);
        if (brain is FireDashBrain { Dashing: true }) fireRing = (from, Clock.Time + 0.6f);
        var strikes = brain.Winding || brain.Dashing || brain.AttackPose == MonsterAttackPose.Strike || (brain is not BurrowBrain && enemy.Under);
        if (enemy.Z > 0 || !strikes || !HasNoticed(enemy, from, out var moved, SurpriseFreeSeconds)) return;
        var heroAtStart = sights[enemy].Hero;
        var attack = enemy.View!.Art!.attack;
        var mound = field.FxRoot!.Find("AimMound");
        if (brain is MeleeBrain) threats.Add((p, _) => GetNearness(Monster.FlatDistance(p, from), 1.5f));
        else if (brain is BurrowBrain && mound != null) threats.Add((p, _) => GetNearness(Monster.FlatDistance(p, mound.Position), 1.1f));
        else if (brain is SandDiveBrain || enemy.Under) threats.Add((p, _) => GetNearness(Vector2.Distance(p, from), 4));
        else if (brain.Dashing && moved != default) threats.Add((p, _) => 2 * GetLineDanger(from, moved, p, 0.95f));
        else if (brain is EliteBrain elite)
        {
            // The skills of other elites show rings, beams or lines.
            if (elite.Skill is EliteRoll or EliteCharge or EliteStab) threats.Add((p, _) => GetLineDanger(from, here - from, p, 0.9f));
            else if (elite.Skill is EliteShards { NextRayAngle: { } angle }) icicles = (from, angle, Clock.Time + 0.6f);
            else if (elite.Skill is EliteDive) threats.Add((p, _) => GetNearness(Vector2.Distance(p, from), 4));
        }
        else if (attack == "burst8") threats.Add((p, _) => GetRaysDanger(from, 0, p));
        else if (attack == "spread3") threats.Add((p, _) => GetNearness(Vector2.Distance(p, from), 3));
        else if (attack is not ("lob" or "honey" or "drop" or "laser"))
        {
            // A charge goes to where the player stood when it was prepared. Other attacks aim until the last moment.
            var to = (brain is DashBrain ? heroAtStart : here) - from;
            threats.Add((p, _) => GetLineDanger(from, to, p, 0.9f));
        }
    }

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
            worst = MathF.Max(worst, GetLineDanger(from, new Vector2(cos, sin * 0.73f), p, 0.45f));
        }
        return worst;
    }

    private static Vector2 Rotate(Vector2 v, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return new Vector2(v.X * cos - v.Y * sin, v.X * sin + v.Y * cos);
    }

    /// <summary>Remembers that the player sees something, and returns whether he has seen it for long enough to react.</summary>
    /// <param name="what">What the player sees.</param>
    /// <param name="at">Its position.</param>
    /// <param name="moved">How far it has moved since the last frame.</param>
    /// <param name="expects">If the player saw it less than this many seconds ago, he needs no time to react.</param>
    private bool HasNoticed(object what, Vector2 at, out Vector2 moved, float expects = 0)
    {
        var isKnown = sights.TryGetValue(what, out var before);
        var wasThere = isKnown && before.Frame == frame - 1;
        var hero = wasThere ? before.Hero : field.Hero!.Object.WorldPosition;
        moved = wasThere ? at - before.At : default;
        var isExpected = isKnown && Clock.Time - before.Last < expects;
        var since = wasThere || isExpected ? before.Since : Clock.Time;
        sights[what] = new Sight(since, Clock.Time, at, hero, frame);
        return isKnown && Clock.Time - since > ReactionSeconds;
    }

    /// <param name="Since">When the player noticed it.</param>
    /// <param name="Last">When the player saw it last.</param>
    /// <param name="At">Its position at that time.</param>
    /// <param name="Hero">Position of the hero when it began.</param>
    /// <param name="Frame">Number of the frame in which the player saw it last.</param>
    private readonly record struct Sight(Instant Since, Instant Last, Vector2 At, Vector2 Hero, int Frame);
}
