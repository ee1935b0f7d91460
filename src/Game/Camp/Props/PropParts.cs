using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Camp.Props;

/// <summary>Helpers that put the camp's objects together from sprites.</summary>
internal static class PropParts
{
    /// <summary>Cells per design pixel, the unit of many sizes and distances of the camp's objects. A cell is one world unit.</summary>
    public const float CellsPerPx = 1 / GameUnits.HtmlCellPx;

    private const float ShadowOpacity = 0.35f;

    /// <summary>Creates the root of an object on the ground. All of its parts are drawn together, at the depth of this root.</summary>
    public static SceneObject AddGroup(SceneObject? parent, string name, Vector2 ground, int order = DrawOrders.Figures)
    {
        var group = new SceneObject(name) { Position = ground };
        group.Add<SortGroup>(g => g.DrawOrder = order);
        if (parent != null) group.SetParent(parent);
        return group;
    }

    public static SpriteView AddPart(this SceneObject parent, string name, Sprite? sprite, int order = 0) =>
        new SceneObject(name, parent).Add(new SpriteView { Sprite = sprite, DrawOrder = order });

    /// <summary>Adds a flat shadow, with its size in world units.</summary>
    public static SpriteView AddShadow(this SceneObject parent, Sprite? circle, float width, float height, int order = 0)
    {
        var shadow = parent.AddPart("Shadow", circle, order);
        shadow.Color = Color.Black.Fade(ShadowOpacity);
        shadow.SetSize(width, height);
        return shadow;
    }

    /// <summary>Stretches a view to a size in world units.</summary>
    public static void SetSize(this SpriteView view, float width, float height) =>
        view.Object.Scale = new Vector2(width, height) / (view.Sprite?.Size ?? Vector2.One);

    public static void MoveTo(this SpriteView view, float x, float y) => view.Object.Position = new Vector2(x, y);

    /// <summary>Puts the centre of a view's sprite at a position, independent of the sprite's pivot.</summary>
    public static void CentreAt(this SpriteView view, Vector2 position) => view.Object.Position = position - (view.Sprite?.Bounds.Center ?? default);
}
