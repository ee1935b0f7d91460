using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

// Drawing: goes through the tree and draws each parent before its children.
public sealed partial class Canvas
{
    /// <summary>Shadows, outlines and badges never stick out of their rectangle by more than this, in design pixels.</summary>
    private const float MaxDrawingOutsideGraphicPx = 40;

    /// <summary>The content of a list's row never sticks out of the row by more than this, in design pixels.</summary>
    private const float MaxDrawingOutsideListRowPx = 200;

    private static readonly Vector2[] OutlineDirections = [new(-1, -1), new(1, -1), new(-1, 1), new(1, 1)];

    protected internal override void Draw(DrawList list)
    {
        // A canvas inside of another one is drawn together with it, unless it has a drawing order of its own.
        if (!IsDrawnSeparately) return;
        // Fade groups around a nested canvas apply to it, too, although it isn't drawn together with them.
        var alpha = 1f;
        for (var at = Object.Parent; at != null; at = at.Parent)
            if (at.Get<FadeGroup>() is { IsRunning: true } fade) alpha *= Math.Clamp(fade.Alpha, 0, 1);
        DrawNode(list, Object, alpha);
    }

    private void DrawNode(DrawList list, SceneObject node, float alpha)
    {
        if (!node.IsActive || node.Get<UiRect>() is not { } area) return;
        var parts = area.Parts;
        // Most objects have only a graphic and children, so they take a shorter way. The others can also fade, clip or mask their children.
        if (!parts.HasSeldomUsedParts)
        {
            if (parts.Graphic is { IsRunning: true } plain) DrawGraphic(list, area, parts, plain, alpha);
            DrawChildren(list, node, parts, alpha);
            return;
        }
        // Canvases with a drawing order of their own draw themselves.
        if (parts.Canvas is { } other && other != this && other.IsDrawnSeparately) return;
        if (parts.Fade is { IsRunning: true } fade) alpha *= Math.Clamp(fade.Alpha, 0, 1);
        if (alpha <= 0) return;
        if (parts.Graphic is { IsRunning: true } graphic) DrawGraphic(list, area, parts, graphic, alpha);
        var outerClip = list.ClipRect;
        if (parts.Clip is { IsRunning: true })
        {
            var own = area.LocalRect.Place(node.WorldMatrix);
            list.ClipRect = outerClip is { } outer ? own.Intersect(outer) : own;
        }
        var mask = parts.Mask is { IsRunning: true } ? parts.Graphic as Image : null;
        if (mask?.Sprite != null) list.BeginMask(mask.Sprite, mask.SpriteArea, node.WorldMatrix);
        DrawChildren(list, node, parts, alpha);
        if (mask?.Sprite != null) list.EndMask();
        list.ClipRect = outerClip;
    }

    private void DrawChildren(DrawList list, SceneObject node, UiParts parts, float alpha)
    {
        var children = node.Children;
        // In a long list, skip the rows that are far outside of the visible part. This is only possible for lists, because other children may
        // contain things far outside of their own area.
        var skipsFarChildren = parts.LayoutGroup != null && list.ClipRect != null;
        for (var i = 0; i < children.Count; i++)
        {
            if (skipsFarChildren && !IsNear(children[i], list.ClipRect!.Value)) continue;
            DrawNode(list, children[i], alpha);
        }
    }

    private static bool IsNear(SceneObject child, in Rect visible) =>
        child.Get<UiRect>() is { } area && area.LocalRect.Grow(MaxDrawingOutsideListRowPx).Place(child.WorldMatrix).Overlaps(visible);

    private static void DrawGraphic(DrawList list, UiRect area, UiParts parts, Graphic graphic, float alpha)
    {
        try
        {
            var place = area.Object.WorldMatrix;
            if (!graphic.Bounds.Grow(MaxDrawingOutsideGraphicPx).Place(place).Overlaps(list.ClipRect ?? list.View)) return;
            list.Material = graphic.Material;
            if (parts.Shadow is { IsRunning: true } shadow) DrawSilhouette(list, graphic, place, shadow.Offset, shadow.Color, alpha);
            // If the graphic's own colour is transparent, so is its outline. Its shadow stays visible.
            if (parts.Outline is { IsRunning: true } outline)
            {
                foreach (var direction in OutlineDirections)
                    DrawSilhouette(list, graphic, place, direction * outline.WidthPx, outline.Color, alpha * graphic.Color.A);
            }
            if (graphic.Color.A > 0) graphic.Draw(list, place, graphic.Color.Fade(alpha));
        }
        catch (Exception e)
        {
            Log.Exception(e, graphic.ToString());
        }
        // After an exception in DrawSilhouette, its overlay colour is still set. Without a reset, the next graphic would be drawn in it.
        (list.Material, list.OverlayColor) = (null, default);
    }

    /// <summary>Draws the shape of the graphic in a single colour.</summary>
    private static void DrawSilhouette(DrawList list, Graphic graphic, in Matrix3x2 place, Vector2 offset, Color color, float alpha)
    {
        list.OverlayColor = color.WithAlpha(1);
        graphic.Draw(list, Matrix3x2.CreateTranslation(offset) * place, color.Fade(alpha));
        list.OverlayColor = default;
    }
}
