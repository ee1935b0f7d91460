using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

// Which graphic a pointer meets.
public sealed partial class Canvas
{
    /// <summary>The running canvases in the order in which they joined.</summary>
    private static readonly List<Canvas> Open = [];
    private static readonly StaticReset Resets = new(Open.Clear);

    /// <summary>The topmost graphic that catches taps at a point of the picture, in its pixels.</summary>
    public static Graphic? GraphicAt(Vector2 pixels)
    {
        var point = pixels / Screen.Scale;
        Graphic? found = null;
        var above = int.MinValue;
        foreach (var canvas in Open)
            if (canvas.IsOnItsOwn && canvas.Order >= above && canvas.CanBeHit && canvas.Hit(canvas.Object, point, false) is { } hit)
                (found, above) = (hit, canvas.Order);
        return found;
    }

    internal static void LayOutAll()
    {
        for (var i = 0; i < Open.Count; i++)
        {
            if (Open[i].Area is not { Parent: null, IsStale: true } root) continue;
            try
            {
                root.Rebuild();
            }
            catch (Exception e)
            {
                Log.Exception(e, Open[i].Object.Name);
            }
        }
    }

    private bool CanBeHit
    {
        get
        {
            for (var at = Object.Parent; at != null; at = at.Parent)
                if (at.Get<FadeGroup>() is { Running: true, CatchesTaps: false }) return false;
            return true;
        }
    }

    private Graphic? Hit(SceneObject node, Vector2 point, bool clipped)
    {
        if (!node.Active || node.Get<UiRect>() is not { } area) return null;
        var parts = area.Parts;
        if (parts.Canvas is { } other && other != this && other.IsOnItsOwn) return null;
        if (parts.Fade is { Running: true, CatchesTaps: false }) return null;
        if (parts.Clip is { Running: true })
        {
            if (!Covers(area, point)) return null;
            clipped = true;
        }
        var skips = clipped && parts.Group != null;
        for (var i = node.Children.Count - 1; i >= 0; i--)
        {
            if (skips && !IsNear(node.Children[i], new Rect(point.X, point.Y, 1, 1))) continue;
            if (Hit(node.Children[i], point, clipped) is { } hit) return hit;
        }
        return parts.Graphic is { Running: true, CatchesTaps: true } graphic && Covers(area, point) ? graphic : null;
    }

    private static bool Covers(UiRect area, Vector2 point) =>
        Matrix3x2.Invert(area.Object.WorldMatrix, out var back) && area.Local.Contains(Vector2.Transform(point, back));
}
