using Lampwarren.Content.Bosses;
using Lampwarren.Content.Cat;
using Lampwarren.Content.FieldArt;
using Lampwarren.Content.Monsters;
using Lampwarren.Content.Painting;
using Lampwarren.Content.Places;
using Lampwarren.Content.Screens;
using Lampwarren.Content.Shop;

namespace Lampwarren.Content;

/// <summary>Every picture of the game, by atlas.</summary>
public static class Gallery
{
    public static readonly Album[] Albums =
    [
        CatAlbum.Album, FieldAlbum.Album, FieldAlbum.Floors, MonsterAlbum.Album, BossAlbum.Album, .. BossAlbum.Bodies,
        PlaceAlbum.Album, StoryAlbum.Album, ScreenAlbum.Album, ShopAlbum.Album,
    ];

    /// <summary>What shows before any atlas is loaded: each picture is a file of its own.</summary>
    public static readonly Album First = TitleAlbum.Album;
}
