using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Core.Boot;

/// <summary>
/// Animates the title picture. The great lamp glows brighter and darker, and a flame at the end of the progress bar runs to a small lamp
/// and lights it. The textures are separate files, because no atlas is loaded yet.
/// </summary>
public sealed class TitleAnimation : UiElement
{
    private const int FlameFrameCount = 4;
    private readonly List<Texture> textures = [];

    public TextureView? glow, flame, litLamp;

    /// <summary>The filled part of the progress bar. The flame is at its right end.</summary>
    public UiRect? filledBar;

    /// <summary>Loads a texture that is freed together with this screen, and returns a view of it. The view is empty if the file is missing.</summary>
    /// <param name="isKeptOffSharedPages">True if the texture is too large for the texture pages that the whole game shares.</param>
    public TextureView CreateView(string name, bool isKeptOffSharedPages = false)
    {
        var path = BakedFiles.GetPath("Title/" + name + ".png");
        if (!File.Exists(path)) return Widgets.TextureArea();
        var texture = PictureFile.Read(path, isSmooth: false, isKeptOffSharedPages);
        textures.Add(texture);
        return Widgets.TextureArea(texture);
    }

    protected override void OnUpdate()
    {
        var now = Clock.UnscaledTime;
        if (glow != null) glow.Color = Color.White.WithAlpha(0.5f - 0.5f * MathF.Cos(now.GetAngle(2.4f)));
        if (flame != null) flame.VisiblePart = new Rect(now.CountCycles(10) % FlameFrameCount / (float)FlameFrameCount, 0, 1f / FlameFrameCount, 1);
        if (litLamp != null && filledBar != null) litLamp.Object.IsActive = filledBar.AnchorMax.X > 0.97f;
    }

    protected override void OnDestroyed()
    {
        foreach (var texture in textures) texture.Dispose();
    }
}
