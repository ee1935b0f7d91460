using Lampwarren.Content.Bosses;
using Lampwarren.Content.Cat;
using Lampwarren.Content.FieldArt;
using Lampwarren.Content.Monsters;
using Lampwarren.Content.Painting;
using Lampwarren.Content.Places;
using Lampwarren.Content.Screens;
using Lampwarren.Content.Shop;

namespace Lampwarren.Content;

/// <summary>All sprites of the game, by atlas.</summary>
public static class Gallery
{
    public static readonly SpriteAlbum[] Albums =
    [
        CatAlbum.Sprites, FieldAlbum.WallsAndObjects, FieldAlbum.Floors, MonsterAlbum.Sprites, BossAlbum.PortraitsAndProps, .. BossAlbum.BodyAlbums,
        PlaceAlbum.Sprites, StoryAlbum.Sprites, .. StoryAlbum.HallAndLairAlbums, ScreenAlbum.Sprites, ShopAlbum.Sprites,
    ];

    /// <summary>Images that the game shows before any atlas is loaded. Each is a file of its own.</summary>
    public static readonly SpriteAlbum TitlePictures = TitleAlbum.Sprites;
}
