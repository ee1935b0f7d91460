using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>A face in a profile frame. While the face is still being made, the frame is empty: set it again when faces change.</summary>
public sealed class Portrait : UiElement
{
    public Image icon = null!, dark = null!;
    public UiPaint paint = null!;

    /// <summary>Of the face; frames reach beyond it.</summary>
    public float radius = 44;

    private string? frame;
    private bool dim;

    public void Set(string? iconId, string? frameId, bool locked = false)
    {
        icon.Sprite = ProfileFrames.Icon(iconId, out var rig);
        icon.IsEnabled = icon.Sprite != null;
        dark.Object.IsActive = locked;
        ProfileFrames.IconRect(icon.Area, radius, rig);
        (frame, dim) = (frameId, locked);
        paint.Animate = ProfileFrames.Animated(frameId);
        paint.Painter ??= g => ProfileFrames.Draw(g, g.Width / 2, g.Height / 2, radius, frame, Clock.UnscaledTime, dim);
        paint.Repaint();
    }
}
