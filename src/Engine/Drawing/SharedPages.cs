using System.Collections.Concurrent;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Drawing;

// Shared pages are the layers of one large array texture on the graphics card. Textures that are on a page can be drawn together in one draw call. This class
// assigns each texture its area on a page and lists the textures whose pixels must be uploaded before the next frame.
//
// Two numbers tell whether stored results are still valid:
// - ResetCount increases when all areas become invalid, for example because there is a new renderer or the graphics card has lost
//   everything. Whatever was uploaded or drawn before that must be uploaded or drawn again.
// - TextureAreasVersion increases when a single texture may get another area. Sprites then compute their texture coordinates again.
//
// Everything here runs on the main thread, except FreeArea.

internal static class SharedPages
{
    public const int Width = 2048, Height = 1024;

    // Larger textures would waste space on a page, so they stay standalone. Baked atlas pages are an exception, because they are exactly as wide as a page.
    private const int MaxSharedTextureSidePx = 1016;

    // In pixels. The margin repeats the edge of its texture, so that smooth sampling doesn't pick up colours of neighbouring textures.
    private const int MarginPx = 1;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(Reset);
    private static readonly PagePacker Packer = new(Width, Height);
    private static readonly ConcurrentQueue<PageArea> FreedAreas = new();

    public static List<Texture> WaitingForUpload { get; } = [];

    /// <summary>Textures whose <see cref="Texture.UnloadFromDevice"/> was called. Their graphics memory is freed after this frame.</summary>
    public static List<Texture> WaitingForUnload { get; } = [];

    /// <summary>Increases when the graphics card has lost all textures, so that they must be uploaded again.</summary>
    public static int ResetCount { get; private set; } = 1;

    /// <summary>Increases when a texture may have moved on the pages. Sprites then compute their texture coordinates again.</summary>
    public static int TextureAreasVersion { get; private set; } = 1;

    public static int PageCount => Packer.PageCount;

    public static void PlaceAndQueueUpload(Texture texture)
    {
        // Most textures share a few large pages on the graphics card. Reserve an area there for this one, and upload its pixels before the
        // next frame is drawn. Large textures aren't on a page.
        texture.IsOutsideSharedPages = !CanBeOnPage(texture);
        if (texture.IsOutsideSharedPages)
        {
            QueueStandaloneUpload(texture);
            texture.IsUploadedOrQueued = true;
            return;
        }
        // Reserve an area if the texture has none, or if the graphics card has lost all pages since then.
        if (texture.PageArea.ResetCountWhenPlaced != ResetCount)
        {
            var margin = GetMarginPx(texture.Width);
            var area = Packer.TakeArea(texture.Width + 2 * margin, texture.Height + 2 * margin);
            texture.PageArea = new PageArea(area.Layer, area.X + margin, area.Y + margin, texture.Width, texture.Height, ResetCount);
            texture.NeedsFullUpload = true;
        }
        texture.IsUploadedOrQueued = true;
        WaitingForUpload.Add(texture);
    }

    /// <summary>Queues the upload of a texture that a shader reads by name. Such a texture can't be read from a shared page.</summary>
    public static void QueueStandaloneUpload(Texture texture)
    {
        if (texture.IsStandaloneUploadedOrQueued) return;
        texture.IsStandaloneUploadedOrQueued = true;
        WaitingForUpload.Add(texture);
    }

    /// <summary>Frees the texture's area after the current frame. Can be called from any thread.</summary>
    public static void FreeArea(Texture texture)
    {
        if (texture.PageArea.ResetCountWhenPlaced == 0) return;
        FreedAreas.Enqueue(texture.PageArea);
        texture.PageArea = default;
    }

    /// <summary>Frees the areas of disposed and unused textures. Call it after drawing, when no recorded triangle refers to them.</summary>
    public static void FreeUnusedAreas()
    {
        // An unloaded texture gets another area when it is drawn again. The higher version tells sprites to compute their texture coordinates again.
        if (WaitingForUnload.Count > 0) TextureAreasVersion++;
        foreach (var texture in WaitingForUnload)
        {
            texture.FreeDeviceMemory(); // This adds its area to FreedAreas.
            texture.MarkChanged();
        }
        WaitingForUnload.Clear();
        // The areas of textures that were disposed during this frame are in this queue, too.
        while (FreedAreas.TryDequeue(out var area))
        {
            // Reset has already freed all areas that were reserved before it.
            if (area.ResetCountWhenPlaced != ResetCount) continue;
            var margin = GetMarginPx(area.Width);
            Packer.Free(new PageArea(area.Layer, area.X - margin, area.Y - margin, area.Width + 2 * margin, area.Height + 2 * margin));
        }
    }

    /// <summary>Makes all areas invalid, so that every texture is uploaded again. Needed when the graphics card has lost them.</summary>
    public static void Reset()
    {
        ResetCount++;
        TextureAreasVersion++;
        WaitingForUpload.Clear();
        WaitingForUnload.Clear();
        Packer.Clear();
    }

    /// <summary>Textures as wide as a page are baked atlas pages. They need no margin, because they contain those of their sprites.</summary>
    public static int GetMarginPx(int textureWidth) => textureWidth == Width ? 0 : MarginPx;

    private static bool CanBeOnPage(Texture texture)
    {
        if (texture is RenderTarget || texture.IsRepeating || texture.IsKeptOffSharedPages || texture.Format != PixelFormat.Rgba) return false;
        var isBakedPage = texture.Width == Width && texture.Height <= Height && texture.OpenSource != null;
        return isBakedPage || (texture.Width <= MaxSharedTextureSidePx && texture.Height <= MaxSharedTextureSidePx);
    }

    /// <summary>An area on one of the pages. It is valid until <see cref="SharedPages.ResetCount"/> increases.</summary>
    public readonly record struct PageArea(int Layer, int X, int Y, int Width, int Height, int ResetCountWhenPlaced = 0);
}
