using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>Chooses the initial size and position of the window.</summary>
internal static unsafe class WindowPlacement
{
    /// <summary>Height of the window's title bar and border in points, at the normal text size.</summary>
    private const int TitleBarHeightPoints = 40;

    // Height of the desktop's bar and the window's title bar together, in points. On GNOME it is 69.
    private const int WaylandBarsHeightPoints = 70;

    /// <summary>Returns the largest size with the shape of the design that fits on the screen, in points.</summary>
    public static (int Width, int Height) ChooseInitialSize()
    {
        SDL_Rect freeArea;
        var display = SDL_GetPrimaryDisplay();
        if (!SDL_GetDisplayUsableBounds(display, &freeArea)) return ((int)Screen.DesignWidth, (int)Screen.MinDesignHeight);
        // Sizes of windows are measured in points. On screens with small pixels, a point is several pixels wide.
        var mode = SDL_GetDesktopDisplayMode(display);
        var pixelsPerPoint = mode != null && mode->pixel_density > 0 ? mode->pixel_density : 1;
        var titleBarHeight = GetTitleBarHeightPoints(display, pixelsPerPoint);
        var pointsPerDesignPixel = MathF.Min((freeArea.h - titleBarHeight) / Screen.MinDesignHeight, freeArea.w / Screen.DesignWidth);
        pointsPerDesignPixel = RoundForPixelArt(pointsPerDesignPixel * pixelsPerPoint) / pixelsPerPoint;
        // Wayland reports neither the desktop's bar nor the window's title, so leave space for both.
        if (SDL_GetCurrentVideoDriver() == "wayland")
            pointsPerDesignPixel = MathF.Min(pointsPerDesignPixel, (freeArea.h - WaylandBarsHeightPoints) / Screen.MinDesignHeight);
        return ((int)MathF.Round(Screen.DesignWidth * pointsPerDesignPixel), (int)MathF.Round(Screen.MinDesignHeight * pointsPerDesignPixel));
    }

    private static float RoundForPixelArt(float pixelsPerDesignPixel)
    {
        // Round down to a multiple of 0.5. Many sprites have art pixels that are two design pixels wide, and each of them then covers a whole
        // number of screen pixels.
        if (pixelsPerDesignPixel > 1) return MathF.Floor(pixelsPerDesignPixel * 2) / 2;
        // On a very small screen, don't round, but keep the window large enough to be usable.
        return MathF.Max(pixelsPerDesignPixel, 0.4f);
    }

    private static float GetTitleBarHeightPoints(SDL_DisplayID display, float pixelsPerPoint)
    {
        // Returns the height in points. If the player enlarges everything on the screen to 150 %, some systems, such as Windows, make the title
        // bar 60 points high instead of 40. Other systems make each point larger, so the title bar is still 40 points high.
        var contentScale = SDL_GetDisplayContentScale(display);
        return TitleBarHeightPoints * MathF.Max(contentScale / pixelsPerPoint, 1);
    }

    /// <summary>Moves a window that sticks out above or below. The system centres only its content, so the title bar may be out of sight.</summary>
    public static void KeepTitleBarVisible(SDL_Window* window)
    {
        int top, left, bottom, right, x, y, width, height;
        SDL_Rect freeArea;
        if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &freeArea) || !SDL_GetWindowPosition(window, &x, &y)
            || !SDL_GetWindowSize(window, &width, &height)
            || !SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right)) return;
        // Move the window up if its lower edge is below the free area, but never so far that its title bar is above the area.
        int minY = freeArea.y + top, maxY = freeArea.y + freeArea.h - bottom - height;
        var newY = Math.Max(minY, Math.Min(y, maxY));
        if (newY != y) SDL_SetWindowPosition(window, x, newY);
    }
}
