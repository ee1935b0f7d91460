using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

// The walk that paints the nodes, parents below their children.
public sealed partial class Canvas
{
    protected internal override void Draw(DrawList list)
    {
        if (IsOnItsOwn) Draw(list, Object, 1);
    }

    private void Draw(DrawList list, SceneObject node, float alpha)
    {
        if (!node.Active || node.Get<UiRect>() is not { } area) return;
        if (area.Canvas is { } other && other != this && other.IsOnItsOwn) return;
        if (area.Fade is { Running: true } fade) alpha *= Math.Clamp(fade.Alpha, 0, 1);
        if (alpha <= 0) return;

        var image = area.Graphic as Image;
        var masks = area.Mask is { Running: true } && image?.Sprite != null;
        if (area.Graphic is { Running: true } graphic) Draw(list, area, graphic, alpha);
        var outside = list.Clip;
        if (area.Clips)
        {
            var own = area.Local.Place(node.WorldMatrix);
            list.Clip = outside is { } around ? own.Intersect(around) : own;
        }
        if (masks) list.BeginMask(image!.Sprite!, image.PictureArea, node.WorldMatrix);
        for (var i = 0; i < node.Children.Count; i++) Draw(list, node.Children[i], alpha);
        if (masks) list.EndMask();
        list.Clip = outside;
    }

    private static void Draw(DrawList list, UiRect area, Graphic graphic, float alpha)
    {
        var place = area.Object.WorldMatrix;
        // Shadows and rims stand out a little.
        if (!graphic.Bounds.Grow(Margin).Place(place).Overlaps(list.Clip ?? list.View)) return;
        var color = graphic.Color.Fade(alpha);
        list.Material = graphic.Material;
        if (area.Shadow is { Running: true } shadow) Copy(list, graphic, place, shadow.Offset, shadow.Color, alpha);
        if (area.Outline is { Running: true } outline)
            foreach (var side in Sides) Copy(list, graphic, place, side * outline.Width, outline.Color, alpha * graphic.Color.A);
        if (color.A > 0) graphic.Draw(list, place, color);
        list.Material = null;
    }

    private const float Margin = 40;

    private static readonly Vector2[] Sides = [new(-1, -1), new(1, -1), new(-1, 1), new(1, 1)];

    private static void Copy(DrawList list, Graphic graphic, in Matrix3x2 place, Vector2 offset, Color color, float alpha)
    {
        list.Fill = color.WithAlpha(1);
        graphic.Draw(list, Matrix3x2.CreateTranslation(offset) * place, color.Fade(alpha));
        list.Fill = default;
    }
}
