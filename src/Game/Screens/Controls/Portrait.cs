using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The player's portrait. It is empty while the face is still being painted, so call <see cref="Set"/> again when new faces are ready.</summary>
public sealed class Portrait : UiElement
{
    public Image icon = null!, lockedShade = null!;
    public UiPaint framePaint = null!;
    public float radiusWithoutFramePx = 44;

    private string? shownFrameId;
    private bool isLocked;

    public void Set(string? iconId, string? frameId, bool locked = false)
    {
        icon.Sprite = ProfileFrames.Icon(iconId, out var isFace);
        icon.IsEnabled = icon.Sprite != null;
        lockedShade.Object.IsActive = locked;
        // Place the icon within the frame. Faces are slightly higher than other icons.
        ProfileFrames.IconRect(icon.Area, radiusWithoutFramePx, isFace);
        (shownFrameId, isLocked) = (frameId, locked);
        framePaint.Animate = ProfileFrames.Animated(frameId);
        framePaint.Painter ??= g => ProfileFrames.Draw(g, g.Width / 2, g.Height / 2, radiusWithoutFramePx, shownFrameId, Clock.UnscaledTime, isLocked);
        framePaint.RequestRepaint();
    }
}
