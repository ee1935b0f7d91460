using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>Stands above the cell it tells about, or below it where there is no room, and points at it.</summary>
internal sealed class CellBubble : UiElement
{
    private const float Gap = 14, TailRoom = 30;

    public UiRect tailUp = null!, tailDown = null!;
    public UiRect? first, bounds;

    /// <summary>Both are given by rectangles under the same canvas; the bubble keeps within the bounds.</summary>
    public void PointAt(UiRect target, UiRect within)
    {
        Object.Active = true;
        Area.Rebuild();
        var (around, size) = (Area.Parent!, Area.Size);
        var (cell, bounds) = (target.In(around), within.In(around));
        var above = cell.Top + Gap + size.Y <= bounds.Top;
        var left = MathF.Max(MathF.Min(cell.Center.X - size.X / 2, bounds.Right - size.X), bounds.Left);
        Area.Position = new Vector2(left, above ? cell.Top + Gap + size.Y : cell.Bottom - Gap) - around.Local.Center;
        tailDown.Object.Active = above;
        tailUp.Object.Active = !above;
        var tail = MathF.Max(MathF.Min(cell.Center.X - left, size.X - TailRoom), TailRoom);
        tailUp.Position = tailUp.Position with { X = tail };
        tailDown.Position = tailDown.Position with { X = tail };
    }

    protected override void OnStart()
    {
        if (first == null) return;
        UiLayout.RebuildAll();
        PointAt(first, bounds!);
    }
}
