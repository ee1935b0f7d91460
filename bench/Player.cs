/*
 * Decides the stick direction for a hero in a fight, as a unit vector or zero to stand still. Each
 * call of Step picks the nearest living foe above ground, and for a careful player LookAround then
 * rebuilds the list of threats, each a function from a place to its danger. Step weighs sixteen
 * ways and the wished one by Cost and takes the cheapest. What was seen, the last way and the
 * burning place carry over between calls, so one object must serve the whole fight.
 */
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Bench;

/// <summary>
/// Plays a fight: walks up to the nearest foe and lets the hero strike. A careful one also steps out of the way of what he
/// sees coming, a quarter of a second after it began to show.
/// </summary>
internal sealed class Player(GameField field, IReadOnlyList<Monster> foes, bool careful)
{
    private const float Reaction = 0.25f, Reach = 1.15f, Ahead = 0.8f;

    /// <summary>
    /// An entry counts only if its Frame is that of the previous Step; an older one is overwritten
    /// as if the thing were new.
    /// </summary>
    private readonly Dictionary<object, (float Since, Vector2 At, int Frame)> seen = [];
    private readonly List<GroundWarn> warns = [];
    private readonly List<MonsterShot> shots = [];
    /// <summary>How dangerous a place is.</summary>
    private readonly List<Func<Vector2, float>> threats = [];
    private int frame;
    private Vector2 way;
    private float held;
    /// <summary>Where a ring of fire spreads.</summary>
    private (Vector2 At, float Until) burns;

    /// <summary>Where the stick points.</summary>
    public Vector2 Step()
    {
        frame++;
        var here = field.Hero!.Object.WorldPosition;
        var near = foes.Where(static f => f is { IsDead: false, Under: false }).MinBy(f => Monster.FlatDistance(f.Position, here));
        var wish = near == null || Monster.FlatDistance(near.Position, here) < Reach ? default : Vector2.Normalize(near.Position - here);
        if (!careful) return wish;
        LookAround(here);
        // With the danger gone he keeps his last way for up to 0.15 seconds, so he doesn't turn
        // back at once.
        if (threats.Count == 0) return Clock.Time < held ? way : wish;
        // Of all ways the least dangerous, and of those the one he wished to go, or goes already.
        var (best, least) = (wish, Cost(here, wish) - 0.02f);
        for (var i = 0; i < 16; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 16);
            var to = new Vector2(cos, sin);
            if (field.Hero.HitsTerrain(here + to * 0.5f)) continue;
            // Going on the same way earns 0.05 and turning right round costs 0.05, which stops him
            // from dithering. The wished way has a head start of 0.02, so at equal danger going on
            // wins by 0.03.
            var cost = Cost(here, to) - 0.05f * Vector2.Dot(to, way);
            if (cost < least) (best, least) = (to, cost);
        }
        (way, held) = (best, Clock.Time + 0.15f);
        return best;
    }

    /// <summary>
    /// Danger halfway counts half, so a way through a threat costs something even if its end is
    /// clear. A danger of 1 at both points gives 1.5.
    /// </summary>
    private float Cost(Vector2 here, Vector2 to) => threats.Sum(t => t(here + to * Ahead) + 0.5f * t(here + to * (Ahead / 2)));

    private void LookAround(Vector2 here)
    {
        threats.Clear();
        warns.Clear();
        shots.Clear();
        field.FxRoot!.GetAllBelow(warns);
        foreach (var warn in warns)
        {
            var middle = warn.Object.WorldPosition;
            if (!warn.Object.ActiveInTree || !Noticed(warn, middle, out _)) continue;
            var reach = warn.Object.Find("Ring")!.Scale.X / 2 + 0.15f;
            if (Monster.FlatDistance(here, middle) < reach + 1) threats.Add(p => Near(Monster.FlatDistance(p, middle), reach));
        }
        field.FxRoot.GetAllBelow(shots);
        foreach (var shot in shots)
        {
            var from = shot.Object.WorldPosition;
            // Skips shots that stand still or are more than 30 steps of flight away: at 0.1 cells
            // per Step, those beyond 3 cells.
            if (!shot.Object.ActiveInTree || !Noticed(shot, from, out var moved) || moved == default || Vector2.Distance(from, here) > 30 * moved.Length()) continue;
            threats.Add(p => Beside(from, moved, p, 0.5f));
        }
        if (Clock.Time < burns.Until) threats.Add(p => Near(Monster.FlatDistance(p, burns.At), 2.5f));
        foreach (var foe in foes)
        {
            var (brain, from) = (foe.Brain!, foe.Position);
            // Set before the checks below, so the fire counts without reaction time and for 0.6
            // seconds after the last dashing Step.
            if (brain is FireDashBrain { Dashing: true }) burns = (from, Clock.Time + 0.6f);
            var strikes = brain.Winding || brain.Dashing || brain.AttackPose == MonsterAttackPose.Strike || (brain is not BurrowBrain && foe.Under);
            // Noticed comes last, so it is asked only while the foe strikes. The reaction time
            // thus runs from the start of the strike, not from when the foe came into view.
            if (foe is { IsDead: true } or { Z: > 0 } || !strikes || !Noticed(foe, from, out _)) continue;
            var word = foe.View!.Art!.attack;
            if (brain is MeleeBrain) threats.Add(p => Near(Monster.FlatDistance(p, from), 1.5f));
            else if (brain is SandDiveBrain || foe.Under) threats.Add(p => Near(Vector2.Distance(p, from), 4));
            else if (brain is BurrowBrain && field.FxRoot.Find("AimMound") is { } mound) threats.Add(p => Near(Vector2.Distance(p, mound.Position), 2));
            else if (word is not ("lob" or "honey" or "drop" or "burst8")) threats.Add(p => Beside(from, here - from, p, 0.9f));
        }
    }

    /// <summary>
    /// Jumps to 1 just inside the reach and grows to 2 at the middle, so even within a threat the
    /// way outwards is cheaper.
    /// </summary>
    private static float Near(float distance, float reach) => distance < reach ? 1 + (reach - distance) / reach : 0;

    /// <summary>How dangerous a place is for what flies from a point this way.</summary>
    private static float Beside(Vector2 from, Vector2 way, Vector2 p, float reach)
    {
        way = way == default ? Vector2.UnitX : Vector2.Normalize(way);
        var to = p - from;
        var ahead = Vector2.Dot(way, to);
        // Measures the distance sideways from the line of flight, which has no end in front. With
        // reach 0.5, a place 3 ahead and 0.4 aside gives 1.2.
        return ahead < -reach ? 0 : Near((to - way * ahead).Length(), reach);
    }

    /// <summary>
    /// Call this at most once per thing and Step: a second call would find the current frame
    /// stored, not the previous one, and start the reaction time anew. At first sight moved is
    /// zero.
    /// </summary>
    private bool Noticed(object what, Vector2 at, out Vector2 moved)
    {
        var known = seen.TryGetValue(what, out var was) && was.Frame == frame - 1;
        moved = known ? at - was.At : default;
        seen[what] = (known ? was.Since : Clock.Time, at, frame);
        return known && Clock.Time - was.Since > Reaction;
    }
}
