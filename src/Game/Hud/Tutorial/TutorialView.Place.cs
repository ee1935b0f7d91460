using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hud.Tutorial;

// Positions of the bubble, the dimmed areas and the pointers. The centre of the overlay is (0, 0), and the unit is a design pixel.
public sealed partial class TutorialView
{
    /// <summary>Space between the speaker and the bubble.</summary>
    public float bubbleGap = 6;
    /// <summary>Space between the bubble and the edges of the screen.</summary>
    public float margin = 16;
    /// <summary>Height of the upper part of the screen that bubbles avoid. They hang below the speaker instead, if possible.</summary>
    public float topSafe = 290;
    /// <summary>Space between a control and the dimmed area around it.</summary>
    public float pad = 10;

    private Func<Vector2>? getSpeakerHead, getSpeakerFeet, getArrowTarget;
    private Func<Rect>? getFocusInWorld;
    private UiRect? focusUi;
    private float undimmedHeightAboveFocusUi;
    private bool mustHangBelowSpeaker, isDimmed;

    private void PlaceBubbleAndPointers()
    {
        PlaceBubble();
        PlaceDimmedAreas();
        if (getArrowTarget == null) return;
        var at = ToOverlay(getArrowTarget());
        arrow.Position = at with { Y = at.Y + arrow.Height / 2 + 8 + 12 * MathF.Abs(currentAnimationTime.GetWave(radiansPerSecond: 4)) };
    }

    private void PlaceBubble()
    {
        if (getSpeakerHead == null || !bubble.Object.IsActive) return;
        // The position of the bubble is the middle of its lower edge, and (0, 0) is the middle of the screen.
        var (halfScreen, size, at) = (root.Size / 2, bubble.Size, ToOverlay(getSpeakerHead()));
        // Centre the bubble over the speaker, but keep it on the screen. Math.Clamp would throw if the screen were smaller than the bubble.
        var x = MathF.Max(MathF.Min(at.X, halfScreen.X - margin - size.X / 2), margin - halfScreen.X + size.X / 2);
        var y = at.Y + bubbleGap;
        var hasNoRoomAbove = y + size.Y > halfScreen.Y - topSafe;
        if (getSpeakerFeet != null && (mustHangBelowSpeaker || hasNoRoomAbove)) y = ToOverlay(getSpeakerFeet()).Y - bubbleGap - size.Y;
        y = MathF.Max(MathF.Min(y, halfScreen.Y - margin - size.Y), margin - halfScreen.Y);
        bubble.Position = new Vector2(x, y);
        OverlayLayout.Reserve(bubble);
    }

    /// <summary>Places the four dimmed areas around the area that stays clear, and the ring and the paw that point at this area.</summary>
    private void PlaceDimmedAreas()
    {
        var focus = GetFocusArea();
        dimTop.Object.IsActive = dimBottom.Object.IsActive = dimLeft.Object.IsActive = dimRight.Object.IsActive = isDimmed;
        ring.Object.IsActive = isDimmed && focus != null;
        if (!isDimmed) return;
        var (halfWidth, halfHeight) = (root.Width / 2, root.Height / 2);
        // If nothing has to stay clear, use an empty area at the lower edge. The dimmed areas then cover the whole screen.
        var clearArea = focus ?? new Rect(0, -halfHeight, 0, 0);
        var (left, right) = (Math.Clamp(clearArea.Min.X, -halfWidth, halfWidth), Math.Clamp(clearArea.Max.X, -halfWidth, halfWidth));
        var (bottom, top) = (Math.Clamp(clearArea.Min.Y, -halfHeight, halfHeight), Math.Clamp(clearArea.Max.Y, -halfHeight, halfHeight));
        SetEdges(dimTop, -halfWidth, top, halfWidth, halfHeight);
        SetEdges(dimBottom, -halfWidth, -halfHeight, halfWidth, bottom);
        SetEdges(dimLeft, -halfWidth, bottom, left, top);
        SetEdges(dimRight, right, bottom, halfWidth, top);
        if (focus == null) return;
        // The ring pulses, and the paw (finger) jumps.
        var ringGap = 3 + 2 * currentAnimationTime.GetWave(radiansPerSecond: 5);
        SetEdges(ring, clearArea.Min.X - ringGap, clearArea.Min.Y - ringGap, clearArea.Max.X + ringGap, clearArea.Max.Y + ringGap);
        var bounce = 14 * MathF.Abs(currentAnimationTime.GetWave(radiansPerSecond: 4));
        finger.Position = new Vector2(clearArea.Center.X, clearArea.Min.Y - finger.Height / 2 - 6 - bounce);
    }

    /// <summary>Returns the area that isn't dimmed. Null if there is none.</summary>
    private Rect? GetFocusArea()
    {
        if (focusUi is { IsAlive: true })
        {
            // A tab may stick out above the control. It belongs to the focus, too.
            var control = focusUi.GetRectIn(root).Grow(pad);
            return control with { Height = control.Height + undimmedHeightAboveFocusUi };
        }
        if (getFocusInWorld == null) return null;
        // Convert two opposite corners of the area in the world. Min and Max make sure that the result is right wherever they are on the screen.
        var worldArea = getFocusInWorld();
        var (corner, opposite) = (ToOverlay(worldArea.Min), ToOverlay(worldArea.Max));
        var (min, max) = (Vector2.Min(corner, opposite), Vector2.Max(corner, opposite));
        return Rect.FromEdges(min.X, min.Y, max.X, max.Y);
    }

    private Vector2 ToOverlay(Vector2 world) =>
        (GameField.Instance?.FieldCamera?.Camera ?? Camera.Main) is { } camera
        && root.TryGetLocalPoint(camera.WorldToScreen(world), out var local) ? local : default;

    private static void SetEdges(Image control, float x0, float y0, float x1, float y1)
    {
        control.Area.Position = new Vector2((x0 + x1) / 2, (y0 + y1) / 2);
        control.Area.Size = new Vector2(MathF.Max(0, x1 - x0), MathF.Max(0, y1 - y0));
    }
}
