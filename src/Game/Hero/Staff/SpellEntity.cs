using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>
/// Something that a spell has created and that moves by itself, such as a cloud. Finished entities are reused, so the code that
/// spawns one must set all fields of its class. Positions are in design pixels.
/// </summary>
public abstract class SpellEntity
{
    /// <summary>Position of the entity. For a cloud or a shard, whose height is in a separate field, it is the ground point below.</summary>
    public Vector2 Position;

    public float Age { get; private set; }

    public bool IsDone { get; protected set; }

    protected HeroStaff Staff { get; private set; } = null!;

    protected Spell Spell { get; private set; } = null!;

    /// <summary>The hero's attack value when the spell was cast.</summary>
    protected int AttackValue { get; private set; }

    protected object? TargetEnemyOrNest { get; set; }

    internal void Begin(HeroStaff staff, Spell spell, Vector2 position, int attack, object? target)
    {
        Staff = staff;
        Spell = spell;
        Position = position;
        AttackValue = attack;
        TargetEnemyOrNest = target;
        (Age, IsDone) = (0, false);
    }

    internal void Advance(float dt)
    {
        Age += dt;
        Update(dt);
    }

    protected abstract void Update(float dt);

    /// <summary>Draws what lies on the ground, below all figures.</summary>
    public virtual void DrawGround(BossPaint.Layer floor)
    {
    }

    public abstract void Draw(BossPaint paint);

    protected T Spawn<T>(Vector2 position, object? target = null) where T : SpellEntity, new() => Staff.Spawn<T>(Spell, position, AttackValue, target);

    /// <summary>Hits one target with the spell. Nothing happens when the target doesn't exist any more.</summary>
    protected void HitTarget(object? target, in SpellHit hit) => Staff.HitRef(target, hit, AttackValue, Spell);

    protected void HitBushesAndOtherHazards(Vector2 groundPoint, float radiusPx) => Staff.StrikeHazards(groundPoint, radiusPx);

    protected static float GetRandom(float from, float to) => Rand.Visuals.NextFloat(from, to);

    /// <summary>Draws a sprite with its pivot at a position. Returns null when the sprite doesn't exist.</summary>
    internal static PaintSprite? DrawSprite(BossPaint.Layer layer, string name, Vector2 position, float scale = 1, float alpha = 1, float rotation = 0)
    {
        if (AtlasManager.Instance.Find(name) is not { } sprite) return null;
        var (size, bounds) = (sprite.Size, sprite.Bounds);
        var width = size.X * HeroStaff.PxPerCell * scale;
        return layer.Sprite(sprite, position.X, position.Y, width, Color.White.WithAlpha(alpha), rotation, -bounds.Left / size.X, -bounds.Bottom / size.Y);
    }

    /// <summary>Returns the names of numbered sprites: the prefix with 0, 1, 2 and so on.</summary>
    internal static string[] GetSpriteNames(string prefix, int count) => [.. Enumerable.Range(0, count).Select(i => prefix + i)];
}
