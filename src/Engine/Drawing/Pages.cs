using System.Collections.Concurrent;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Gives textures their places on the shared pages and knows which must go up before the next picture. Only the main
/// thread comes here, but for the places of forgotten textures.
/// </summary>
internal static class Pages
{
    public const int Width = 2048, Height = 1024;

    /// <summary>Larger pictures would waste a page; they stand alone, unless they are baked pages, as wide as these.</summary>
    private const int Largest = 1016;

    /// <summary>The edge pixels go on into it, so that neighbours never shine through.</summary>
    private const int Margin = 1;

    private static readonly StaticReset Resets = new(Reset);
    private static readonly PagePacker Packer = new(Width, Height);
    private static readonly ConcurrentQueue<Place> Given = new();

    /// <summary>Textures whose pixels wait to go up.</summary>
    public static List<Texture> Waiting { get; } = [];

    /// <summary>Textures that nobody shows for now.</summary>
    public static List<Texture> Resting { get; } = [];

    /// <summary>Textures are ready when they carry this number; it changes when every place is void.</summary>
    public static int Stamp { get; private set; } = 1;

    /// <summary>Sprites know their places while they carry this number; it changes when a texture may find another one.</summary>
    public static int Order { get; private set; } = 1;

    public static int Layers => Packer.Layers;

    /// <summary>Gives a texture its place if it has none, and notes that its pixels must go up.</summary>
    public static void Prepare(Texture texture)
    {
        texture.Alone = !CanShare(texture);
        if (texture.Alone)
        {
            PrepareAlone(texture);
            texture.ReadyStamp = Stamp;
            return;
        }
        if (texture.Place.Stamp != Stamp)
        {
            var margin = MarginOf(texture);
            var place = Packer.Take(texture.Width + 2 * margin, texture.Height + 2 * margin);
            texture.Place = new Place(place.Layer, place.X + margin, place.Y + margin, texture.Width, texture.Height, Stamp);
            texture.PlaceIsNew = true;
        }
        texture.ReadyStamp = Stamp;
        Waiting.Add(texture);
    }

    /// <summary>For textures that shaders read by name: they get a texture of their own on the device.</summary>
    public static void PrepareAlone(Texture texture)
    {
        if (texture.AloneStamp == Stamp) return;
        texture.AloneStamp = Stamp;
        Waiting.Add(texture);
    }

    /// <summary>The place is free again once the present picture is drawn. Safe from any thread.</summary>
    public static void GiveBack(Texture texture)
    {
        if (texture.Place.Stamp == 0) return;
        Given.Enqueue(texture.Place);
        texture.Place = default;
    }

    /// <summary>After a picture was drawn: nothing refers to disposed and resting textures any more.</summary>
    public static void Tidy()
    {
        if (Resting.Count > 0) Order++;
        foreach (var texture in Resting)
        {
            texture.LetGo();
            texture.Changed();
        }
        Resting.Clear();
        while (Given.TryDequeue(out var place))
        {
            if (place.Stamp != Stamp) continue;
            var margin = place.Width == Width ? 0 : Margin;
            Packer.Free(new Place(place.Layer, place.X - margin, place.Y - margin, place.Width + 2 * margin, place.Height + 2 * margin));
        }
    }

    /// <summary>Every texture finds a new place and goes up again: a new device has nothing yet.</summary>
    public static void Reset()
    {
        Stamp++;
        Order++;
        Waiting.Clear();
        Resting.Clear();
        Packer.Clear();
    }

    public static int MarginOf(Texture texture) => texture.Width == Width ? 0 : Margin;

    private static bool CanShare(Texture texture) =>
        texture is not RenderTarget && !texture.Repeat && !texture.Apart && texture.Format == PixelFormat.Rgba &&
        ((texture.Width <= Largest && texture.Height <= Largest) || (texture.Width == Width && texture.Height <= Height && texture.Source != null));

    /// <summary>A rectangle on one of the pages; void when its stamp is old.</summary>
    public readonly record struct Place(int Layer, int X, int Y, int Width, int Height, int Stamp = 0);
}
