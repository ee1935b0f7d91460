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
    public static readonly Album[] Albums =
    [
        CatAlbum.Album, FieldAlbum.Album, FieldAlbum.Floors, MonsterAlbum.Album, BossAlbum.Album, .. BossAlbum.Bodies,
        PlaceAlbum.Album, StoryAlbum.Album, .. StoryAlbum.Places, ScreenAlbum.Album, ShopAlbum.Album,
    ];

    /// <summary>Images that the game shows before any atlas is loaded. Each is a file of its own.</summary>
    public static readonly Album TitlePictures = TitleAlbum.Album;
}
