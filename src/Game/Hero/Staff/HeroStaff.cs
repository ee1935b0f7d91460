using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Lantern;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Hero.Staff;

// A spell has two parts:
// - The cast lasts about a second. HeroCombat starts it with TryCast, advances it with Step, and may end it with Cancel.
// - During the cast, the spell spawns entities (a star, a cloud) and particles. They go on by themselves, also after the cast.
//
// HeroStaff.Entities.cs contains the entities and particles, HeroStaff.Hits.cs the targets and the damage, and HeroStaff.Paint.cs
// the drawing. What a certain spell does is in the folder Spells.

/// <summary>Casts the spells of the worn staff. Positions and lengths are in design pixels.</summary>
public sealed partial class HeroStaff : Component
{
    internal const float PxPerCell = GameUnits.HtmlCellPx;

    /// <summary>Height of a circle on the ground, divided by its width.</summary>
    internal const float FY = GameUnits.GroundYScale;

    /// <summary>Common size factor of all spells. They multiply many of their distances and speeds, in design pixels, by this factor.</summary>
    internal const float U = 0.70813453f;

    private HeroController controller = null!;
    private HeroCombat? combat;
    private HeroGear? gear;
    private HeroAnimator? animator;
    private HeroStaffHold staffHold = null!;
    private HeroLanternPower? lantern;
    private SpellCast? cast;

    /// <summary>The key of the worn staff, or null without a staff.</summary>
    public string? Kind
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Spell = Spell.Of(value);
        }
    }

    public Spell? Spell { get; private set; }

    public float RangePx => Spell?.RangePx ?? 330;

    public bool Casting => cast is { IsDone: false };

    /// <summary>Seconds since the cast began; −1 when no spell is being cast.</summary>
    public float CastTime => Casting ? cast!.Time : -1;

    public bool HasEnoughMana => GameField.Instance is not { Mana: var mana } || mana.Can(GetManaCost(mana));

    public bool HasTarget => Spell is { } spell && FindTarget(spell) != null;

    public Vector2 HeroPx => Object.WorldPosition * PxPerCell;

    /// <summary>Starts a spell. Returns false when no target is in range or the mana isn't sufficient.</summary>
    public bool TryCast(int attackValue)
    {
        if (Spell is not { } spell || FindTarget(spell) is not { } target) return false;
        if (!TrySpendMana()) return false;
        // A standing hero turns to the target and plays a clip for the spell. A walking one goes on walking, and looks where he goes.
        var offsetX = target.Feet.X - HeroPx.X;
        if (!controller.IsMoving && MathF.Abs(offsetX) > 0.1f * PxPerCell) animator?.Face(offsetX < 0 ? Facing.Left : Facing.Right);
        if (controller.IsMoving) animator?.Move();
        else animator?.Cast();
        cast = new SpellCast { Spell = spell, AttackValue = attackValue, TargetEnemyOrNest = target.Hittable };
        (cast.AimPoint, cast.TargetFeet) = (target.AimPoint, target.Feet);
        lantern?.OnStaffCast(target.Feet / PxPerCell);
        return true;
    }

    public void Step(float dt)
    {
        if (!Casting) return;
        // Keep the cast in a local variable, because a hit may start another cast.
        var current = cast!;
        (current.TimeAtPreviousFrame, current.Time) = (current.Time, current.Time + dt);
        if (SpellTarget.TryCreate(current.TargetEnemyOrNest) is { } target) (current.AimPoint, current.TargetFeet) = (target.AimPoint, target.Feet);
        UpdateStaffTip(current);
        RefreshTargets();
        current.Spell.Step(this, current, dt);
        current.IsDone = current.Time >= current.Spell.CastSeconds;
    }

    /// <summary>Ends the cast. Its entities and particles go on.</summary>
    public void Cancel()
    {
        if (cast != null) cast.IsDone = true;
    }

    /// <summary>Ends the cast and removes all entities and particles.</summary>
    public void Clear()
    {
        cast = null;
        entities.Clear();
        newEntities.Clear();
        particles.Clear();
    }

    protected override void OnCreated()
    {
        controller = Object.Require<HeroController>();
        combat = Object.Get<HeroCombat>();
        gear = Object.Get<HeroGear>();
        animator = Object.GetInSelfOrChildren<HeroAnimator>();
        staffHold = Object.GetOrAdd<HeroStaffHold>();
    }

    protected override void OnStart() => lantern = Object.Get<HeroLanternPower>();

    protected override void OnUpdate()
    {
        var dt = Clock.DeltaSeconds;
        // While a screen pauses the game, particles don't age. Without this return, entities would still emit new ones, which would pile up.
        if (dt <= 0) return;
        UpdateParticles(dt);
        UpdateSpellEntities(dt);
    }

    protected override void OnDestroyed() => spellPainter?.Object.Destroy();

    private bool TrySpendMana() => GameField.Instance is not { Mana: var mana } || mana.Use(GetManaCost(mana));

    private int GetManaCost(HeroMana mana) => StaffBalance.ManaCost(Kind, mana.Thrift);

    /// <summary>Finds the point where the spell leaves the staff. Without a visible staff, it is a point at the hero's chest.</summary>
    private void UpdateStaffTip(SpellCast current)
    {
        if (staffHold.HasTip) (current.StaffTip, current.IsStaffTipKnown) = (staffHold.Tip * PxPerCell, true);
        else if (gear != null && gear.Blade(out _, out var tip)) (current.StaffTip, current.IsStaffTipKnown) = (tip * PxPerCell, true);
        else if (!current.IsStaffTipKnown) current.StaffTip = HeroPx + new Vector2(0, 80);
    }

    private SpellTarget? FindTarget(Spell spell)
    {
        RefreshTargets();
        var (heroPosition, nearestDistancePx, facingSide) = (Object.WorldPosition, spell.RangePx, animator?.Side ?? 1);
        SpellTarget? nearest = null;
        foreach (var target in targets)
        {
            var position = target.Feet / PxPerCell;
            var isBehindHero = (position.X - heroPosition.X) * facingSide <= 0;
            // A walking hero doesn't turn round to cast a spell.
            if (controller.IsMoving && isBehindHero) continue;
            var distancePx = Monster.FlatDistance(heroPosition, position) * PxPerCell - target.Radius;
            if (distancePx >= nearestDistancePx || GameField.Instance?.World?.LineClear(heroPosition, position, step: 0.3f) == false) continue;
            (nearestDistancePx, nearest) = (distancePx, target);
        }
        return nearest;
    }
}
