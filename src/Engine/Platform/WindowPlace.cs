using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>How large the window is at first, and where it stands.</summary>
internal static unsafe class WindowPlace
{
    /// <summary>What the window's title and border take of the screen's height, where letters have their usual size.</summary>
    private const int BorderHeight = 40;

    /// <summary>Wayland tells nothing of a desktop's bar either: GNOME's and the window's title take 69 points.</summary>
    private const int BarAndBorder = 70;

    /// <summary>
    /// As large as the screen allows, in the shape of the design; above its size only in steps that keep dots even, unless a bar on
    /// Wayland needs the room. In points, of which each may be several pixels wide.
    /// </summary>
    public static (int Width, int Height) FirstSize()
    {
        SDL_Rect free;
        var display = SDL_GetPrimaryDisplay();
        if (!SDL_GetDisplayUsableBounds(display, &free)) return ((int)Screen.DesignWidth, (int)Screen.LeastDesignHeight);
        var mode = SDL_GetDesktopDisplayMode(display);
        var density = mode != null && mode->pixel_density > 0 ? mode->pixel_density : 1;
        // Systems that count in pixels draw the title larger with everything else.
        var border = BorderHeight * MathF.Max(SDL_GetDisplayContentScale(display) / density, 1);
        var scale = MathF.Min((free.h - border) / Screen.LeastDesignHeight, free.w / Screen.DesignWidth) * density;
        scale = (scale > 1 ? MathF.Floor(scale * 2) / 2 : MathF.Max(scale, 0.4f)) / density;
        if (SDL_GetCurrentVideoDriver() == "wayland") scale = MathF.Min(scale, (free.h - BarAndBorder) / Screen.LeastDesignHeight);
        return ((int)MathF.Round(Screen.DesignWidth * scale), (int)MathF.Round(Screen.LeastDesignHeight * scale));
    }

    /// <summary>The system centres the picture; a tall one's title would hang over the edge.</summary>
    public static void KeepTitleInSight(SDL_Window* window)
    {
        int top, left, bottom, right, x, y, width, height;
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &free) || !SDL_GetWindowPosition(window, &x, &y)
            || !SDL_GetWindowSize(window, &width, &height)
            || !SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right)) return;
        var highest = free.y + top;
        var wanted = Math.Max(highest, Math.Min(y, free.y + free.h - bottom - height));
        if (wanted != y) SDL_SetWindowPosition(window, x, wanted);
    }
}
