using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>Sets the icon that the system shows for the window, for example in its task bar.</summary>
internal static unsafe class WindowIcon
{
    /// <param name="filesOfAllSizes">Image files of the same icon in different sizes, the largest first. Missing files are ignored.</param>
    public static void Set(SDL_Window* window, string[] filesOfAllSizes)
    {
        // The first size becomes the icon, and the others are attached to it.
        SDL_Surface* icon = null;
        foreach (var path in filesOfAllSizes)
        {
            var surface = File.Exists(path) ? Read(path) : null;
            if (surface == null) continue;
            if (icon == null)
            {
                icon = surface;
                continue;
            }
            SDL_AddSurfaceAlternateImage(icon, surface);
            SDL_DestroySurface(surface);
        }
        if (icon == null) return;
        SDL_SetWindowIcon(window, icon);
        SDL_DestroySurface(icon);
    }

    private static SDL_Surface* Read(string path)
    {
        using var codec = SKCodec.Create(path);
        if (codec == null) return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var surface = SDL_CreateSurface(info.Width, info.Height, SDL_PIXELFORMAT_RGBA32);
        if (surface != null) codec.GetPixels(info, surface->pixels, surface->pitch, SKCodecOptions.Default);
        return surface;
    }
}
