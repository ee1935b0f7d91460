using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>
/// Something that a spell called up and that goes its own way. They are used again: whoever spawns one sets all its own
/// fields. Places are design pixels.
/// </summary>
public abstract class SpellThing
{
    protected const float U = HeroStaff.U;

    /// <summary>Where it is, or the ground under it.</summary>
    public Vector2 At;

    public float Age { get; private set; }

    public bool Dead { get; protected set; }

    protected HeroStaff Staff { get; private set; } = null!;

    protected Spell Spell { get; private set; } = null!;

    /// <summary>The hero's attack at the cast.</summary>
    protected int Atk { get; private set; }

    protected object? Target { get; set; }

    internal void Begin(HeroStaff staff, Spell spell, Vector2 at, int atk, object? target)
    {
        Staff = staff;
        Spell = spell;
        At = at;
        Atk = atk;
        Target = target;
        (Age, Dead) = (0, false);
    }

    internal void Next(float dt)
    {
        Age += dt;
        Step(dt);
    }

    protected abstract void Step(float dt);

    /// <summary>What lies on the ground, under everybody.</summary>
    public virtual void DrawGround(BossPaint.Layer floor)
    {
    }

    public abstract void Draw(BossPaint paint);

    /// <summary>Calls up something else.</summary>
    protected T Spawn<T>(Vector2 at, object? target = null) where T : SpellThing, new() => Staff.Spawn<T>(Spell, at, Atk, target);

    protected static float R(float from, float to) => Rand.Looks.NextFloat(from, to);

    /// <summary>A picture at its own size, times so much, its pivot at a point.</summary>
    internal static PaintSprite? Show(BossPaint.Layer layer, string name, Vector2 at, float scale = 1, float alpha = 1, float rot = 0)
    {
        if (AtlasManager.Instance.Find(name) is not { } art) return null;
        var (size, box) = (art.Size, art.Bounds);
        return layer.Sprite(art, at.X, at.Y, size.X * HeroStaff.CellPx * scale, Color.White.WithAlpha(alpha), rot, -box.Left / size.X, -box.Bottom / size.Y);
    }

    /// <summary>The names of pictures that belong together.</summary>
    internal static string[] Names(string start, int n) => [.. Enumerable.Range(0, n).Select(i => start + i)];
}
