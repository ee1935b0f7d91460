using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Places;

/// <summary>The sprites of the loading screen, and the icons of the window.</summary>
public static class TitleAlbum
{
    public static readonly Album Album = new("Title", ["Places"],
    [
        () => [Whole("title", TitleArt.Tall())],
        () => [Whole("title-glow", TitleArt.Glow())],
        () =>
        [
            Whole("bar", TitleArt.Bar()), Whole("bar-fill", TitleArt.BarFill()),
            Whole("lamp-cold", TitleArt.BarLamp(false)), Whole("lamp-lit", TitleArt.BarLamp(true)),
            Whole("flame", TitleArt.BarFlame()),
            Whole("icon-64", TitleArt.Icon64()), Whole("icon-16", TitleArt.Icon16()),
        ],
    ]);

    private static AtlasSprite Whole(string name, Dots art) => new(name, Picture.PivotInMiddle(art));
}
