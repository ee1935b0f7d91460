using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;
using Lampwarren.Game.Monsters.Elites;

namespace Lampwarren.Bench.Fighting;

// What he sees coming: rings on the ground, shots, beams, and who draws back.
internal sealed partial class Player
{
    private const float Reaction = 0.25f;
    /// <summary>Whoever struck a moment ago is expected to strike again.</summary>
    private const float Expects = 1.5f;

    private readonly Dictionary<object, Sight> seen = [];
    private readonly List<GroundWarn> warns = [];
    private readonly List<MonsterShot> shots = [];
    /// <summary>Places where something is about to land.</summary>
    private readonly List<(Vector2 At, float Reach, Instant Until)> marks = [];
    /// <summary>From where icicles fly, and where the first goes. Their lines vanish when they set off.</summary>
    private (Vector2 From, float Angle, Instant Until) star;
    /// <summary>Where a ring of fire spreads.</summary>
    private (Vector2 At, Instant Until) burns;

    private void LookAround(Vector2 here)
    {
        threats.Clear();
        LookAtGround(here);
        LookAtShots(here);
        LookAtBeams();
        foreach (var foe in Monster.Active)
            if (foe is { IsDead: false, IsAsleep: false } && Monster.FlatDistance(foe.Position, here) < 8) LookAt(foe, here);
    }

    private void LookAtGround(Vector2 here)
    {
        warns.Clear();
        field.FxRoot!.GetAllInSelfOrChildren(warns);
        foreach (var warn in warns)
        {
            var middle = warn.Object.WorldPosition;
            if (!warn.Object.IsActiveInScene || !Notices(warn, middle, out _)) continue;
            var reach = warn.Object.Find("Ring")!.Scale.X / 2 + 0.15f;
            // What falls from the sky is still on its way when the ring is full.
            marks.RemoveAll(m => m.At == middle || m.Until < Clock.Time);
            marks.Add((middle, reach, Clock.Time + 0.35f));
        }
        foreach (var (at, reach, until) in marks)
            if (until > Clock.Time && Monster.FlatDistance(here, at) < reach + 2) threats.Add((p, _) => Near(Monster.FlatDistance(p, at), reach));
        if (FieldPools.Instance is { PoolCount: > 0 } pools) threats.Add((p, _) => pools.IsDangerousAt(p, 0.15f) ? 1 : 0);
        if (FieldHazards.Instance is { } hazards && hazards.GetDepthInClouds(here) > -2) threats.Add((p, _) => Near(-hazards.GetDepthInClouds(p), 0.4f));
        if (Clock.Time < star.Until) threats.Add((p, _) => Rays(star.From, star.Angle, p));
        if (Clock.Time < burns.Until) threats.Add((p, _) => Near(Monster.FlatDistance(p, burns.At), 2.2f));
    }

    private void LookAtShots(Vector2 here)
    {
        shots.Clear();
        field.FxRoot!.GetAllInSelfOrChildren(shots);
        foreach (var shot in shots)
        {
            var from = shot.Object.WorldPosition;
            // Who sees it rise looks at the ring where it will land.
            if (!shot.Object.IsActiveInScene || !Notices(shot, from, out var moved) || moved == default || shot.Lobbed) continue;
            var speed = moved / Clock.Delta;
            if (Vector2.Distance(from, here) < 8) threats.Add((p, t) => 2 * Near(Passing(p, from + speed * (t - Stride), from + speed * t), 0.55f));
        }
    }

    /// <summary>Beams, and the dashes that announce them.</summary>
    private void LookAtBeams()
    {
        foreach (var laser in field.FxRoot!.Children)
        {
            if (laser.Name != "Laser" || !laser.IsActiveInScene) continue;
            var bars = laser.Children.Where(static l => l.Get<SpriteView>() is { IsEnabled: true }).ToArray();
            if (bars.Length == 0) continue;
            // Where it begins: at the feet of the nearest foe.
            var angle = bars[0].Rotation * MathF.PI / 180;
            var along = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            var start = bars[0].WorldPosition - along * (bars[0].Scale.X / 2);
            var owner = Monster.Active.Where(static m => !m.IsDead).MinBy(m => Vector2.DistanceSquared(m.Position + new Vector2(0, 0.7f), start));
            if (owner == null || !Notices(laser, along, out var turned)) continue;
            var (from, turn) = (owner.Position, (along.X * turned.Y - along.Y * turned.X) / Clock.Delta);
            threats.Add((p, t) => 2 * Beside(from, Turned(along, turn * t), p, 0.7f));
        }
    }

    /// <summary>Fleeing he runs into nobody; at rest he keeps only those off who come too near.</summary>
    private void LookAtBodies(Vector2 here, bool rests)
    {
        foreach (var foe in Monster.Active)
        {
            if (foe is not { IsDead: false, Under: false, Z: <= 0 }) continue;
            var (from, body) = (foe.Position, foe.Stats.radius + Monster.HeroRadius + 0.1f);
            if (!rests || Vector2.Distance(here, from) < body) threats.Add((p, _) => Near(Vector2.Distance(p, from), body));
        }
    }

    private void LookAt(Monster foe, Vector2 here)
    {
        var (brain, from) = (foe.Brain!, foe.Position);
        if (brain is FireDashBrain { Dashing: true }) burns = (from, Clock.Time + 0.6f);
        var strikes = brain.Winding || brain.Dashing || brain.AttackPose == MonsterAttackPose.Strike || (brain is not BurrowBrain && foe.Under);
        if (foe.Z > 0 || !strikes || !Notices(foe, from, out var moved, Expects)) return;
        var aimed = seen[foe].Hero;
        var word = foe.View!.Art!.attack;
        var mound = field.FxRoot!.Find("AimMound");
        if (brain is MeleeBrain) threats.Add((p, _) => Near(Monster.FlatDistance(p, from), 1.5f));
        else if (brain is BurrowBrain && mound != null) threats.Add((p, _) => Near(Monster.FlatDistance(p, mound.Position), 1.1f));
        else if (brain is SandDiveBrain || foe.Under) threats.Add((p, _) => Near(Vector2.Distance(p, from), 4));
        else if (brain.Dashing && moved != default) threats.Add((p, _) => 2 * Beside(from, moved, p, 0.95f));
        else if (brain is EliteBrain elite)
        {
            // Of the others he sees rings, beams or lines.
            if (elite.Skill is EliteRoll or EliteCharge or EliteStab) threats.Add((p, _) => Beside(from, here - from, p, 0.9f));
            else if (elite.Skill is EliteShards { Shown: { } angle }) star = (from, angle, Clock.Time + 0.6f);
            else if (elite.Skill is EliteDive) threats.Add((p, _) => Near(Vector2.Distance(p, from), 4));
        }
        else if (word == "burst8") threats.Add((p, _) => Rays(from, 0, p));
        else if (word == "spread3") threats.Add((p, _) => Near(Vector2.Distance(p, from), 3));
        else if (word is not ("lob" or "honey" or "drop" or "laser"))
        {
            // A charge goes where he stood when it drew back; others aim to the last.
            var to = (brain is DashBrain ? aimed : here) - from;
            threats.Add((p, _) => Beside(from, to, p, 0.9f));
        }
    }

    private static float Near(float distance, float reach) => distance < reach ? 1 + (reach - distance) / reach : 0;

    /// <summary>How near something passes that flies from a to b.</summary>
    private static float Passing(Vector2 p, Vector2 a, Vector2 b)
    {
        var way = b - a;
        return Monster.FlatDistance(p, a + way * Math.Clamp(Vector2.Dot(p - a, way) / MathF.Max(way.LengthSquared(), 1e-6f), 0, 1));
    }

    /// <summary>How dangerous a place is for what flies from a point this way.</summary>
    private static float Beside(Vector2 from, Vector2 way, Vector2 p, float reach)
    {
        way = way == default ? Vector2.UnitX : Vector2.Normalize(way);
        var to = p - from;
        var ahead = Vector2.Dot(way, to);
        return ahead < -reach ? 0 : Near((to - way * ahead).Length(), reach);
    }

    /// <summary>Needles and icicles fly in eight directions.</summary>
    private static float Rays(Vector2 from, float angle, Vector2 p)
    {
        var worst = 0f;
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(angle + i * MathF.PI / 4);
            worst = MathF.Max(worst, Beside(from, new Vector2(cos, sin * 0.73f), p, 0.45f));
        }
        return worst;
    }

    private static Vector2 Turned(Vector2 v, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return new Vector2(v.X * cos - v.Y * sin, v.X * sin + v.Y * cos);
    }

    /// <summary>He has seen it for long enough.</summary>
    /// <param name="what">The thing.</param>
    /// <param name="at">Where it is.</param>
    /// <param name="moved">Since the last frame.</param>
    /// <param name="expects">He isn't surprised by it again so soon.</param>
    private bool Notices(object what, Vector2 at, out Vector2 moved, float expects = 0)
    {
        var known = seen.TryGetValue(what, out var was);
        var still = known && was.Frame == frame - 1;
        var hero = still ? was.Hero : field.Hero!.Object.WorldPosition;
        moved = still ? at - was.At : default;
        var since = still || (known && Clock.Time - was.Last < expects) ? was.Since : Clock.Time;
        seen[what] = new Sight(since, Clock.Time, at, hero, frame);
        return known && Clock.Time - since > Reaction;
    }

    /// <param name="Since">When it began.</param>
    /// <param name="Last">When he saw it last.</param>
    /// <param name="At">Where it was then.</param>
    /// <param name="Hero">Where he stood when it began.</param>
    /// <param name="Frame">In which frame he saw it last.</param>
    private readonly record struct Sight(Instant Since, Instant Last, Vector2 At, Vector2 Hero, int Frame);
}
