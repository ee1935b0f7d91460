using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Core.Boot;

/// <summary>
/// Brings the title picture to life: the great lamp breathes, and a flame runs along the wick until it lights the last
/// one. Its pictures are files of their own, since no atlas is loaded yet.
/// </summary>
public sealed class TitleLights : UiElement
{
    private const int FlameFrames = 4;
    private readonly List<Texture> pictures = [];

    public TextureView? glow, flame, litLamp;

    /// <summary>Its right anchor tells how far the flame has come.</summary>
    public UiRect? wick;

    /// <summary>A picture that goes with this screen; empty when the build lacks it.</summary>
    /// <param name="apart">Too large to lie on the pages that the whole game shares.</param>
    public TextureView Picture(string name, bool apart = false)
    {
        var path = BakedFiles.GetPath("Title/" + name + ".png");
        if (!File.Exists(path)) return Widgets.TextureArea();
        var texture = PictureFile.Read(path, isSmooth: false, apart);
        pictures.Add(texture);
        return Widgets.TextureArea(texture);
    }

    protected override void OnUpdate()
    {
        var now = Clock.UnscaledTime;
        if (glow != null) glow.Color = Color.White.WithAlpha(0.5f - 0.5f * MathF.Cos(now.GetAngle(2.4f)));
        if (flame != null) flame.VisiblePart = new Rect(now.CountCycles(10) % FlameFrames / (float)FlameFrames, 0, 1f / FlameFrames, 1);
        if (litLamp != null && wick != null) litLamp.Object.IsActive = wick.AnchorMax.X > 0.97f;
    }

    protected override void OnDestroyed()
    {
        foreach (var picture in pictures) picture.Dispose();
    }
}
