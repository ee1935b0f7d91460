using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Hero.Staff.Spells;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>
/// What one kind of staff does: its gesture, its script, and all that it calls up. To add one, write its file and name it
/// in <see cref="All"/>.
/// </summary>
/// <param name="kind">The key of the staff.</param>
/// <param name="length">How long the cast takes.</param>
/// <param name="head">Where spells leave the staff, in texels of its art from the top.</param>
public abstract class Spell(string kind, float length, float head, string light, string core, string accent)
{
    /// <summary>Around all that spells paint.</summary>
    public static readonly Color Ink = Color.Parse("#5b2b2b");

    private static readonly Spell[] All =
    [
        new StarSpell(), new FireSpell(), new LeafSpell(), new DropSpell(), new ButterflySpell(), new PawSpell(), new QuillSpell(),
        new SunSpell(), new BubbleSpell(),
    ];

    public string Kind => kind;

    public float Length => length;

    public float Head => head;

    public Color Light { get; } = Color.Parse(light);

    public Color Core { get; } = Color.Parse(core);

    public Color Accent { get; } = Color.Parse(accent);

    /// <summary>How far it reaches, in design pixels.</summary>
    public virtual float Range => 330;

    /// <summary>
    /// Its strongest hit. Lanterns answer only to a spell's loud hits; where even this one is quiet, they answer to them all.
    /// </summary>
    public abstract SpellHit Hit { get; }

    public abstract StaffMotion Motion { get; }

    /// <summary>What hangs loose on the staff.</summary>
    public virtual StaffPiece[] Pieces => [];

    public static Spell? Of(string? kind) => Array.Find(All, s => s.Kind == kind);

    /// <summary>One step of the cast.</summary>
    public abstract void Step(HeroStaff staff, SpellCast cast, float dt);

    /// <summary>What shows at the staff meanwhile.</summary>
    public virtual void Draw(SpellCast cast, BossPaint.Layer over)
    {
    }

    /// <summary>One of the small things that fly where it strikes.</summary>
    /// <param name="scale">Of its size.</param>
    public abstract SpellBit Bit(Vector2 at, float scale);

    protected static float R(float from, float to) => Rand.Looks.NextFloat(from, to);

    protected static bool Even => Rand.Looks.RollChance(0.5f);

    protected Color LightOrAccent => Even ? Light : Accent;
}
