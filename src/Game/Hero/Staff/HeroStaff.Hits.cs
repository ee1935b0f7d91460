using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Field.Things;
using Lampwarren.Game.Hazards;

namespace Lampwarren.Game.Hero.Staff;

// Whom spells reach, and what happens to them.
public sealed partial class HeroStaff
{
    /// <summary>In cells, to each side of the hero; a boss is always near enough.</summary>
    private const float Near = 12;

    private readonly List<SpellTarget> targets = [];

    /// <summary>
    /// All around the hero whom spells can hit, as they stood when this step began. Some of them may have fallen since:
    /// hitting them does nothing.
    /// </summary>
    public IReadOnlyList<SpellTarget> Targets => targets;

    /// <summary>The nearest one within a distance.</summary>
    public SpellTarget? Nearest(Vector2 at, float within)
    {
        SpellTarget? best = null;
        for (var i = 0; i < targets.Count; i++)
        {
            var away = Vector2.Distance(targets[i].Foot, at);
            if (away < within && SpellTarget.Of(targets[i].Who) is { } one) (within, best) = (away, one);
        }
        return best;
    }

    /// <summary>The only way in which spells harm.</summary>
    /// <param name="who">Any target; nothing happens when it's gone.</param>
    /// <param name="hit">Which of the spell's hits.</param>
    /// <param name="atk">The hero's attack.</param>
    /// <param name="spell">Decides about what flies, and whether a quiet hit counts.</param>
    public void HitRef(object? who, in SpellHit hit, int atk, Spell spell)
    {
        if (SpellTarget.Of(who) is not { } target) return;
        var dmg = Math.Max(1, (int)MathF.Round(atk * hit.Mul));
        var crit = Rand.Rules.NextShare * 100 < (combat?.Crit ?? 0);
        var times = (combat?.CritDamage ?? 100) / 100;
        var foe = who as IFoe;
        var power = foe != null && lantern?.StaffHitAllowed(foe, hit.Quiet && !spell.Hit.Quiet) == true ? lantern : null;
        var ambush = power is { AmbushReady: true };
        power?.BeforeHit(foe!, ref dmg, ref crit, ref times);
        if (crit) dmg = Math.Max(1, (int)MathF.Round(times * dmg));

        var heavy = hit.Big || crit;
        if (foe is not { IsBoss: true }) GameSfx.Play(crit ? "hitBig" : hit.Big ? "hit" : "magic", heavy ? 1 : 0.7f);
        if (foe != null) foe.Harm(new Harm(dmg, Object.WorldPosition) { Big = hit.Big, Crit = crit, Quiet = hit.Quiet, Knock = hit.Quiet ? 0.25f : 1 });
        else (who as IFieldHittable)?.Hit(dmg, hit.Big, Object.WorldPosition);
        power?.StaffAfterHit(foe!, dmg, crit, ambush);
        if (heavy) FieldFx.Shake(crit ? 0.2f : 0.15f);
        if (!hit.NoFx) Burst(spell, target.Aim, hit.Quiet ? 0.4f : 1);
    }

    /// <summary>Bushes, statues and whatever else a spell can strike around a point of the ground.</summary>
    public void StrikeHazards(Vector2 at, float radius) => FieldHazards.Instance?.StrikeAt(at.X, at.Y, radius, isStaff: true);

    /// <summary>A wall stands there.</summary>
    public bool Solid(Vector2 at)
    {
        var cell = CellPos.FromPoint(at / CellPx);
        return GameField.Instance?.World?.IsSolid(cell.X, cell.Y) == true;
    }

    /// <summary>Moves along the ground; a wall throws it back.</summary>
    /// <param name="bounce">How much of its speed is left then.</param>
    public void Slide(ref Vector2 at, ref Vector2 vel, float bounce, float dt)
    {
        if (Solid(at with { X = at.X + vel.X * dt })) vel.X *= -bounce;
        else at.X += vel.X * dt;
        if (Solid(at with { Y = at.Y + vel.Y * dt })) vel.Y *= -bounce;
        else at.Y += vel.Y * dt;
    }

    private void Look()
    {
        targets.Clear();
        var here = Object.WorldPosition;
        for (var i = 0; i < Foes.All.Count; i++)
            if (Foes.All[i] is var foe && (foe.IsBoss || IsNear(foe.Position))) Add(foe);
        for (var i = 0; i < FieldHittables.All.Count; i++)
            if (FieldHittables.All[i] is Nest nest && IsNear(nest.Pos)) Add(nest);

        bool IsNear(Vector2 at) => MathF.Abs(at.X - here.X) <= Near && MathF.Abs(at.Y - here.Y) <= Near;

        void Add(object who)
        {
            if (SpellTarget.Of(who) is { } target) targets.Add(target);
        }
    }
}
