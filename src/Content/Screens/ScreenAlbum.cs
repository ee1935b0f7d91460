using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Screens;

/// <summary>Sprites of the icons and of the controls on the screens.</summary>
public static class ScreenAlbum
{
    public static readonly SpriteAlbum Sprites = new("Screens", SourceFolders: ["Screens"],
    [
        MaterialIcons.CreateSprites, MaterialIcons.CreateWallMaterialSprites, UiIcons.CreateSprites, UiKit.CreateSprites, MapPictures.CreateSprites,
        Furnishings.CreateSprites, HudKit.CreateSprites, Theatre.CreateSprites,
    ]);
}
