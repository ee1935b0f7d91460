using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>Chooses the initial size and position of the window.</summary>
internal static unsafe class WindowPlacement
{
    /// <summary>Height of the window's title bar and border at the normal text size.</summary>
    private const int TitleBarHeight = 40;

    // In points. GNOME needs 69.
    private const int WaylandBarAndTitleHeight = 70;

    /// <summary>Returns the largest size with the shape of the design that fits on the screen, in points.</summary>
    public static (int Width, int Height) ChooseInitialSize()
    {
        SDL_Rect freeArea;
        var display = SDL_GetPrimaryDisplay();
        if (!SDL_GetDisplayUsableBounds(display, &freeArea)) return ((int)Screen.DesignWidth, (int)Screen.MinDesignHeight);
        // Sizes of windows are measured in points. On screens with small pixels, a point is several pixels wide.
        var mode = SDL_GetDesktopDisplayMode(display);
        var pixelsPerPoint = mode != null && mode->pixel_density > 0 ? mode->pixel_density : 1;
        var titleBarHeight = GetTitleBarHeight(display, pixelsPerPoint);
        // How many times larger than the design the window can be, measured in real pixels.
        var pixelScale = MathF.Min((freeArea.h - titleBarHeight) / Screen.MinDesignHeight, freeArea.w / Screen.DesignWidth) * pixelsPerPoint;
        // Round down to 1, 1.5, 2 and so on. Many pictures have art pixels that are two design pixels wide, so each of these then gets the same whole number
        // of screen pixels. A very small screen still gets a usable window.
        pixelScale = pixelScale > 1 ? MathF.Floor(pixelScale * 2) / 2 : MathF.Max(pixelScale, 0.4f);
        var scale = pixelScale / pixelsPerPoint;
        // Wayland reports neither the desktop's bar nor the window's title, so leave space for both.
        if (SDL_GetCurrentVideoDriver() == "wayland") scale = MathF.Min(scale, (freeArea.h - WaylandBarAndTitleHeight) / Screen.MinDesignHeight);
        return ((int)MathF.Round(Screen.DesignWidth * scale), (int)MathF.Round(Screen.MinDesignHeight * scale));
    }

    private static float GetTitleBarHeight(SDL_DisplayID display, float pixelsPerPoint)
    {
        // Returns the height in points. Players can enlarge everything on the screen, for example to 150 %. On some systems, such as Windows, a point stays
        // one pixel then, so the title bar has 1.5 times as many points. On others, the points become larger, and their number stays the same.
        var contentScale = SDL_GetDisplayContentScale(display);
        return TitleBarHeight * MathF.Max(contentScale / pixelsPerPoint, 1);
    }

    /// <summary>Moves a window that sticks out above or below, so that its title bar is visible. The system centres only its content.</summary>
    public static void KeepTitleBarVisible(SDL_Window* window)
    {
        int top, left, bottom, right, x, y, width, height;
        SDL_Rect freeArea;
        if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &freeArea) || !SDL_GetWindowPosition(window, &x, &y)
            || !SDL_GetWindowSize(window, &width, &height)
            || !SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right)) return;
        // Keep the window above the lower edge of the free area. If it is too high for that, the title bar matters more.
        int minY = freeArea.y + top, maxY = freeArea.y + freeArea.h - bottom - height;
        var newY = Math.Max(minY, Math.Min(y, maxY));
        if (newY != y) SDL_SetWindowPosition(window, x, newY);
    }
}
