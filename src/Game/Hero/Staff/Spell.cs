using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Hero.Staff.Spells;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>The spell of one kind of staff: how the hero moves, and what it creates. To add one, derive a class and add it to <see cref="All"/>.</summary>
/// <param name="kind">The key of the staff.</param>
/// <param name="staffHeadTexelY">Distance from the top of the staff to the point where spells leave it, in pixels of its sprite.</param>
/// <param name="light">Main colour of the spell's light, as "#rrggbb".</param>
/// <param name="core">Colour of the bright middle of lights.</param>
/// <param name="accent">Second colour for particles.</param>
public abstract class Spell(string kind, float duration, float staffHeadTexelY, string light, string core, string accent)
{
    protected const float SpellScale = HeroStaff.U;

    public static readonly Color Ink = Color.Parse("#5b2b2b");

    private static readonly Spell[] All =
    [
        new StarSpell(), new FireSpell(), new LeafSpell(), new DropSpell(), new ButterflySpell(), new PawSpell(), new QuillSpell(),
        new SunSpell(), new BubbleSpell(),
    ];

    public string Kind => kind;

    public float CastSeconds => duration;

    public float StaffHeadTexelY => staffHeadTexelY;

    public Color LightColor { get; } = Color.Parse(light);

    public Color CoreColor { get; } = Color.Parse(core);

    public Color AccentColor { get; } = Color.Parse(accent);

    /// <summary>Maximum distance to the target in design pixels.</summary>
    public virtual float RangePx => 330;

    /// <summary>The spell's strongest hit. If it is a single large hit, the hero's lantern doesn't react to the spell's small ones.</summary>
    public abstract SpellHit MainHit { get; }

    public abstract CastMotion Motion { get; }

    /// <summary>Parts of the staff that move by themselves.</summary>
    public virtual StaffPiece[] LooseStaffPieces => [];

    /// <summary>Returns the spell of a staff, or null when there is none.</summary>
    public static Spell? Of(string? kind) => Array.Find(All, spell => spell.Kind == kind);

    public abstract void Step(HeroStaff staff, SpellCast cast, float dt);

    /// <summary>Draws light and other effects at the staff during the cast.</summary>
    public virtual void Draw(SpellCast cast, BossPaint.Layer layer)
    {
    }

    /// <summary>Creates one of the particles that fly where the spell hits.</summary>
    public abstract SpellParticle CreateParticle(Vector2 position, float scale);

    protected void HitTarget(HeroStaff staff, SpellCast cast, object target) => staff.HitRef(target, MainHit, cast.AttackValue, this);

    protected static float GetRandom(float from, float to) => Rand.Visuals.NextFloat(from, to);

    protected static bool RandomBool => Rand.Visuals.RollChance(0.5f);

    protected Color RandomColor => RandomBool ? LightColor : AccentColor;
}
