using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Camp.Props;

/// <summary>What the camp's props are put together from.</summary>
internal static class PropParts
{
    public const float Px = 1 / GameUnits.HtmlCellPx;

    private const float ShadowAlpha = 0.35f;

    /// <summary>The root of something that stands on the ground and sorts as one.</summary>
    public static SceneObject Group(SceneObject? parent, string name, Vector2 ground, int order = DrawOrders.Figures)
    {
        var group = new SceneObject(name) { Position = ground };
        group.Add<SortGroup>(g => g.Order = order);
        if (parent != null) group.SetParent(parent);
        return group;
    }

    public static SpriteView Part(this SceneObject parent, string name, Sprite? sprite, int order = 0) =>
        new SceneObject(name, parent).Add(new SpriteView { Sprite = sprite, Order = order });

    /// <summary>A flat disc under something; sizes in world units.</summary>
    public static SpriteView Shadow(this SceneObject parent, Sprite? circle, float width, float height, int order = 0)
    {
        var shadow = parent.Part("Shadow", circle, order);
        shadow.Color = Color.Black.Fade(ShadowAlpha);
        shadow.Stretch(width, height);
        return shadow;
    }

    /// <summary>Makes a picture so wide and high, whatever its own size.</summary>
    public static void Stretch(this SpriteView view, float width, float height) =>
        view.Object.Scale = new Vector2(width, height) / (view.Sprite?.Size ?? Vector2.One);

    public static void Place(this SpriteView view, float x, float y) => view.Object.Position = new Vector2(x, y);

    /// <summary>Puts the middle of a picture there, wherever it stands by itself.</summary>
    public static void Centre(this SpriteView view, Vector2 at) => view.Object.Position = at - (view.Sprite?.Bounds.Center ?? default);
}
