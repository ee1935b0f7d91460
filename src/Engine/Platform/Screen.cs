using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// The picture between the window's margins. Design pixels: always 750 across, 1,334 to 1,667 high by the window's
/// shape; any other shape gets a quiet dark margin on two sides.
/// </summary>
public static class Screen
{
    public const float DesignWidth = 750;
    public const float LeastDesignHeight = 1334;

    /// <summary>9:20, the slimmest picture.</summary>
    public const float MostDesignHeight = 750f * 20 / 9;

    private static readonly StaticReset Resets = new(() =>
    {
        Resized = null;
        safeArea = null;
        Fit(750, 1334);
    });

    private static Rect? safeArea;

    /// <summary>The picture changed its size or place.</summary>
    public static event Action? Resized;

    public static int WindowWidth { get; private set; } = 750;

    public static int WindowHeight { get; private set; } = 1334;

    /// <summary>The picture's lower left corner in the window.</summary>
    public static int Left { get; private set; }

    public static int Bottom { get; private set; }

    /// <summary>The picture's size in pixels.</summary>
    public static int Width { get; private set; } = 750;

    public static int Height { get; private set; } = 1334;

    /// <summary>The part of the picture, in pixels, that no notch or round corner hides; all of it unless the device says so.</summary>
    public static Rect SafeArea { get => safeArea ?? new Rect(0, 0, Width, Height); set => safeArea = value; }

    /// <summary>Pixels for each design pixel.</summary>
    public static float Scale => Width / DesignWidth;

    public static float DesignHeight => Height / Scale;

    /// <summary>Fits the picture into a window of so many pixels.</summary>
    public static void Fit(int width, int height)
    {
        width = Math.Max(width, 1);
        height = Math.Max(height, 1);
        WindowWidth = width;
        WindowHeight = height;
        Width = Math.Min(width, (int)MathF.Round(height * DesignWidth / LeastDesignHeight));
        Height = Math.Min(height, (int)MathF.Round(Width * MostDesignHeight / DesignWidth));
        Width = Math.Max(Width, 1);
        Left = (width - Width) / 2;
        Bottom = (height - Height) / 2;
        Resized?.Invoke();
    }
}
