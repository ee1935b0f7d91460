using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field.Things;

/// <summary>A nest or chest: it stands in the cave until the hero breaks it.</summary>
public abstract class BreakableObject : IFieldHittable
{
    protected const float CellsPerPx = 1 / GameUnits.HtmlCellPx;

    private static readonly Color ShadowColor = Color.Black.WithAlpha(0.35f);

    /// <summary>Id under which the save remembers that the nest or chest is gone for good. Null for one that is never saved.</summary>
    public string? Id;

    /// <summary>The chunk in which the nest or chest stands. Unloading the chunk removes them, except the chest of a boss.</summary>
    public CellPos Chunk;

    public Vector2 Pos;

    public Vector2 HitPos => Pos;

    public abstract float HitRadius { get; }

    public bool CanHit => Root is { IsAlive: true } && CanBreakNow;

    public bool Targetable => true;

    /// <summary>The scene object that shows it. Null until it is put into the field.</summary>
    internal SceneObject? Root { get; private set; }

    /// <param name="big">True for a heavy hit, which gets larger effects.</param>
    public abstract void Hit(int damage, bool big, Vector2 from);

    internal void CreateObject(SceneObject? propRoot)
    {
        Root = new SceneObject(Name, propRoot) { Position = Pos };
        Root.Add<SortGroup>(static g => g.DrawOrder = DrawOrders.Figures);
        CreateSprites(Root);
    }

    internal abstract void Step(GameField field, float dt);

    protected abstract string Name { get; }

    /// <summary>Whether the state of the nest or chest allows a hit. <see cref="CanHit"/> also checks that the scene object exists.</summary>
    protected abstract bool CanBreakNow { get; }

    protected abstract void CreateSprites(SceneObject root);

    protected static Sprite? FindSprite(string name) => AtlasManager.Instance.Find(name);

    protected static SpriteView AddPart(SceneObject parent, string name, int order, Sprite? sprite) =>
        new SceneObject(name, parent).Add<SpriteView>(v => (v.DrawOrder, v.Sprite) = (order, sprite));

    /// <param name="radius">Half the shadow's width, in design pixels.</param>
    protected static SpriteView AddShadow(SceneObject root, float radius)
    {
        var shadow = AddPart(root, "Shadow", order: 0, FxSprites.Circle);
        shadow.Color = ShadowColor;
        shadow.Object.Scale = new Vector2(2, 0.8f) * radius * CellsPerPx / FxSprites.Circle.Size;
        return shadow;
    }
}
