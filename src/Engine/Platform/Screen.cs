using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// The part of the window that shows the game. Its layout is measured in design pixels: the width is always 750, and the height is
/// between 1,334 and 1,667, depending on the shape of the window. If the window is wider or higher than that, dark margins fill the rest.
/// </summary>
public static class Screen
{
    public const float DesignWidth = 750;
    public const float MinDesignHeight = 1334;

    /// <summary>Height of the slimmest screen, which has a ratio of 9:20.</summary>
    public const float MaxDesignHeight = 750f * 20 / 9;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() =>
    {
        Resized = null;
        safeArea = null;
        FitToWindow(750, 1334);
    });

    private static Rect? safeArea;

    /// <summary>Raised when the size or position of the game's area has changed.</summary>
    public static event Action? Resized;

    public static int WindowWidth { get; private set; } = 750;

    public static int WindowHeight { get; private set; } = 1334;

    /// <summary>Distance between the left edge of the window and the game's area, in pixels.</summary>
    public static int LeftMarginPx { get; private set; }

    public static int BottomMarginPx { get; private set; }

    /// <summary>Size of the game's area in pixels.</summary>
    public static int Width { get; private set; } = 750;

    public static int Height { get; private set; } = 1334;

    /// <summary>The part of the game's area that isn't hidden by a notch or by round corners, in pixels. By default the whole area.</summary>
    public static Rect SafeArea { get => safeArea ?? new Rect(0, 0, Width, Height); set => safeArea = value; }

    /// <summary>Number of pixels for each design pixel.</summary>
    public static float PixelsPerDesignPixel => Width / DesignWidth;

    public static float DesignHeight => Height / PixelsPerDesignPixel;

    /// <summary>Adapts the game's area to a window of this size in pixels.</summary>
    public static void FitToWindow(int width, int height)
    {
        width = Math.Max(width, 1);
        height = Math.Max(height, 1);
        WindowWidth = width;
        WindowHeight = height;
        // Width and Height are real pixels. Their ratio must be between DesignWidth : MinDesignHeight and DesignWidth : MaxDesignHeight.
        // A window that is too wide gets margins at its sides, and one that is too high gets margins above and below.
        Width = Math.Min(width, (int)MathF.Round(height * DesignWidth / MinDesignHeight));
        Height = Math.Min(height, (int)MathF.Round(Width * MaxDesignHeight / DesignWidth));
        Width = Math.Max(Width, 1);
        LeftMarginPx = (width - Width) / 2;
        BottomMarginPx = (height - Height) / 2;
        Resized?.Invoke();
    }
}
