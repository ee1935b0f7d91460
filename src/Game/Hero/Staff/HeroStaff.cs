using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Lantern;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>
/// Casts the spells of a worn staff. The cast itself runs with the hero's attacks; what it calls up then goes its own way.
/// Places and lengths are design pixels.
/// </summary>
public sealed partial class HeroStaff : Component
{
    internal const float CellPx = GameUnits.HtmlCellPx, FY = GameUnits.GroundYScale;

    /// <summary>The measure in which spells are written.</summary>
    internal const float U = 0.70813453f;

    private HeroController ctrl = null!;
    private HeroCombat? combat;
    private HeroGear? gear;
    private HeroAnimator? anim;
    private HeroStaffHold hold = null!;
    private HeroLanternPower? lantern;
    private SpellCast? cast;

    /// <summary>The key of the worn staff, or null.</summary>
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

    /// <summary>How far its spells reach.</summary>
    public float RangePx => Spell?.Range ?? 330;

    /// <summary>A spell is being cast.</summary>
    public bool Casting => cast is { Done: false };

    /// <summary>How long already; −1 when there is none.</summary>
    public float CastTime => Casting ? cast!.T : -1;

    /// <summary>The mana pays for a spell.</summary>
    public bool IsPaid => GameField.Instance is not { Mana: var mana } || mana.Can(Cost(mana));

    /// <summary>Somebody is in reach of its spells.</summary>
    public bool HasTarget => Spell is { } spell && FindTarget(spell) != null;

    public Vector2 HeroPx => Object.WorldPosition * CellPx;

    /// <summary>Begins a spell when a target is in range and the mana suffices.</summary>
    /// <param name="atk">The hero's attack.</param>
    public bool TryCast(int atk)
    {
        if (Spell is not { } spell || FindTarget(spell) is not { } target) return false;
        if (GameField.Instance is { Mana: var mana } && !mana.Use(Cost(mana))) return false;
        var aside = target.Foot.X - HeroPx.X;
        if (!ctrl.IsMoving && MathF.Abs(aside) > 0.1f * CellPx) anim?.Face(aside < 0 ? Facing.Left : Facing.Right);
        if (ctrl.IsMoving) anim?.Move();
        else anim?.Cast();
        cast = new SpellCast { Spell = spell, Atk = atk, Target = target.Who, Aim = target.Aim, Feet = target.Foot };
        lantern?.OnStaffCast(target.Foot / CellPx);
        return true;
    }

    public void Step(float dt)
    {
        if (!Casting) return;
        var now = cast!;
        (now.Prev, now.T) = (now.T, now.T + dt);
        if (SpellTarget.Of(now.Target) is { } target) (now.Aim, now.Feet) = (target.Aim, target.Foot);
        if (hold.HasTip) (now.Tip, now.HasTip) = (hold.Tip * CellPx, true);
        else if (gear != null && gear.Blade(out _, out var tip)) (now.Tip, now.HasTip) = (tip * CellPx, true);
        else if (!now.HasTip) now.Tip = HeroPx + new Vector2(0, 80);
        Look();
        now.Spell.Step(this, now, dt);
        now.Done = now.T >= now.Spell.Length;
    }

    /// <summary>Ends the cast; what it called up already goes on.</summary>
    public void Cancel()
    {
        if (cast != null) cast.Done = true;
    }

    /// <summary>Ends everything.</summary>
    public void Clear()
    {
        cast = null;
        things.Clear();
        born.Clear();
        bits.Clear();
    }

    protected override void OnCreated()
    {
        ctrl = Object.Require<HeroController>();
        combat = Object.Get<HeroCombat>();
        gear = Object.Get<HeroGear>();
        anim = Object.GetInSelfOrChildren<HeroAnimator>();
        hold = Object.GetOrAdd<HeroStaffHold>();
    }

    protected override void OnStart() => lantern = Object.Get<HeroLanternPower>();

    protected override void OnUpdate()
    {
        var dt = Clock.Delta;
        // Spells scatter bits by the frame: behind an open screen they would pile up.
        if (dt <= 0) return;
        StepBits(dt);
        StepThings(dt);
    }

    protected override void OnDestroyed() => paint?.Object.Destroy();

    private int Cost(HeroMana mana) => StaffBalance.ManaCost(Kind, mana.Thrift);

    /// <summary>The nearest in sight; a hero who walks only looks ahead.</summary>
    private SpellTarget? FindTarget(Spell spell)
    {
        Look();
        var (here, least, side) = (Object.WorldPosition, spell.Range, anim?.Side ?? 1);
        SpellTarget? best = null;
        foreach (var one in targets)
        {
            var at = one.Foot / CellPx;
            if (ctrl.IsMoving && (at.X - here.X) * side <= 0) continue;
            var gap = Monster.FlatDistance(here, at) * CellPx - one.Radius;
            if (gap >= least || GameField.Instance?.World?.LineClear(here, at, 0.3f) == false) continue;
            (least, best) = (gap, one);
        }
        return best;
    }
}
