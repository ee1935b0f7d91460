using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

// Finding the graphic under a pointer, and updating the layout of all canvases.
public sealed partial class Canvas
{
    /// <summary>The running canvases, in the order in which they were enabled.</summary>
    private static readonly List<Canvas> EnabledCanvases = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(EnabledCanvases.Clear);

    /// <summary>Returns the topmost graphic that catches taps at a point in screen pixels, or null.</summary>
    public static Graphic? FindGraphicAt(Vector2 pixels)
    {
        var point = pixels / Screen.PixelsPerDesignPixel;
        Graphic? found = null;
        var foundOrder = int.MinValue;
        foreach (var canvas in EnabledCanvases)
        {
            // A canvas inside of another one is searched together with it, unless it has a drawing order of its own.
            if (!canvas.IsDrawnSeparately || canvas.DrawOrder < foundOrder || !canvas.CanCatchTaps) continue;
            if (canvas.FindTappedGraphic(canvas.Object, point, isNodeInClipArea: false) is not { } hit) continue;
            found = hit;
            foundOrder = canvas.DrawOrder;
        }
        return found;
    }

    internal static void UpdateLayouts()
    {
        for (var i = 0; i < EnabledCanvases.Count; i++)
        {
            // A canvas inside of another one is updated together with it.
            var root = EnabledCanvases[i].Area;
            if (root.Parent != null || !root.IsLayoutOutdated) continue;
            try
            {
                root.UpdateLayout();
            }
            catch (Exception e)
            {
                Log.Exception(e, EnabledCanvases[i].Object.Name);
            }
        }
    }

    private bool CanCatchTaps
    {
        get
        {
            for (var at = Object.Parent; at != null; at = at.Parent)
                if (at.Get<FadeGroup>() is { IsRunning: true, CanCatchTaps: false }) return false;
            return true;
        }
    }

    private Graphic? FindTappedGraphic(SceneObject node, Vector2 point, bool isNodeInClipArea)
    {
        if (!node.IsActive || node.Get<UiRect>() is not { } area) return null;
        var parts = area.Parts;
        // Canvases with a drawing order of their own are searched separately.
        if (parts.Canvas is { } other && other != this && other.IsDrawnSeparately) return null;
        if (parts.Fade is { IsRunning: true, CanCatchTaps: false }) return null;
        var hasClipArea = parts.Clip is { IsRunning: true };
        if (hasClipArea && !ContainsPoint(area, point)) return null;
        var areChildrenInClipArea = hasClipArea || isNodeInClipArea;
        // As in DrawChildren, treat a layout in a clip area as a long list, and skip the rows that aren't near the point. Other children may
        // contain things far outside of their own area.
        var skipsFarChildren = areChildrenInClipArea && parts.LayoutGroup != null;
        var pointArea = new Rect(point.X, point.Y, 1, 1);
        // Begin with the last child, because it is drawn on top of the others.
        for (var i = node.Children.Count - 1; i >= 0; i--)
        {
            if (skipsFarChildren && !IsNear(node.Children[i], pointArea)) continue;
            if (FindTappedGraphic(node.Children[i], point, areChildrenInClipArea) is { } hit) return hit;
        }
        return parts.Graphic is { IsRunning: true, CanCatchTaps: true } graphic && ContainsPoint(area, point) ? graphic : null;
    }

    private static bool ContainsPoint(UiRect area, Vector2 point) =>
        Matrix3x2.Invert(area.Object.WorldMatrix, out var inverse) && area.LocalRect.Contains(Vector2.Transform(point, inverse));
}
