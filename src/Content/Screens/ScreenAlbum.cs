using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Screens;

/// <summary>Icons and the parts that screens are built from.</summary>
public static class ScreenAlbum
{
    public static readonly Album Album = new("Screens", ["Screens"],
        [MaterialIcons.All, MaterialIcons.Walls, UiIcons.All, UiKit.All, MapPictures.All, Furnishings.All, HudKit.All, Theatre.All]);
}
