/*
 * Turns the pictures from TitleArt into named sprites with the pivot in the middle. Painting is
 * wrapped in lambdas, so it runs when they are invoked and not when this class initialises.
 */
using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Places;

/// <summary>The sprites of the loading screen, and the icons of the window.</summary>
public static class TitleAlbum
{
    /// <summary>
    /// The two large pictures have a lambda each, while the seven small ones share the third.
    /// </summary>
    public static readonly SpriteAlbum Sprites = new("Title", ["Places"],
    [
        () => [CreateSprite("title", TitleArt.PaintLoadingScreen())],
        () => [CreateSprite("title-glow", TitleArt.PaintLampGlow())],
        () =>
        [
            CreateSprite("bar", TitleArt.PaintEmptyProgressBar()), CreateSprite("bar-fill", TitleArt.PaintProgressFill()),
            CreateSprite("lamp-cold", TitleArt.PaintProgressLamp(isLit: false)), CreateSprite("lamp-lit", TitleArt.PaintProgressLamp(isLit: true)),
            CreateSprite("flame", TitleArt.PaintProgressFlame()),
            CreateSprite("icon-64", TitleArt.PaintLargeIcon()), CreateSprite("icon-16", TitleArt.PaintSmallIcon()),
        ],
    ]);

    private static AtlasSprite CreateSprite(string name, Dots art) => new(name, Picture.PivotInMiddle(art));
}
