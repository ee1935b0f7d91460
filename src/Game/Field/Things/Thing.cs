using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field.Things;

/// <summary>Something that stands in the cave until somebody breaks it.</summary>
public abstract class Thing : IFieldHittable
{
    protected const float Px = 1 / GameUnits.HtmlCellPx;

    private static readonly Color ShadowColor = Color.Black.WithAlpha(0.35f);

    /// <summary>By which the save knows that it's gone for good; null for what is never saved.</summary>
    public string? Id;

    /// <summary>It's there as long as this chunk is loaded.</summary>
    public CellPos Chunk;

    /// <summary>Where it stands on the ground.</summary>
    public Vector2 Pos;

    public Vector2 HitPos => Pos;

    public abstract float HitRadius { get; }

    public bool CanHit => Root is { IsAlive: true } && Breakable;

    public bool Targetable => true;

    /// <summary>Null as long as it stands in no field.</summary>
    internal SceneObject? Root { get; private set; }

    public abstract void Hit(int dmg, bool big, Vector2 from);

    internal void Build(SceneObject? propRoot)
    {
        Root = new SceneObject(Name, propRoot) { Position = Pos };
        Root.Add<SortGroup>(static g => g.Order = DrawOrders.Figures);
        BuildArt(Root);
    }

    internal abstract void Step(GameField field, float dt);

    protected abstract string Name { get; }

    /// <summary>As long as it stands in the field.</summary>
    protected abstract bool Breakable { get; }

    protected abstract void BuildArt(SceneObject root);

    protected static Sprite? Art(string name) => AtlasManager.Instance.Find(name);

    protected static SpriteView Part(SceneObject parent, string name, int order, Sprite? sprite) =>
        new SceneObject(name, parent).Add<SpriteView>(v => (v.Order, v.Sprite) = (order, sprite));

    /// <param name="root">Of the thing.</param>
    /// <param name="radius">Half its width, in design pixels.</param>
    protected static SpriteView Shadow(SceneObject root, float radius)
    {
        var shadow = Part(root, "Shadow", 0, FxSprites.Circle);
        shadow.Color = ShadowColor;
        shadow.Object.Scale = new Vector2(2, 0.8f) * radius * Px / FxSprites.Circle.Size;
        return shadow;
    }
}
