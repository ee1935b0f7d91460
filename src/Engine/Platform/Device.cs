using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>What the player's system says about itself.</summary>
public static unsafe class Device
{
    /// <summary>A desktop has no model; its system comes closest.</summary>
    public static string Model => RuntimeInformation.OSDescription;

    /// <summary>The two letters of the country the system is set to; empty when it doesn't say.</summary>
    public static string Region
    {
        get
        {
            using var locales = SDL_GetPreferredLocales();
            for (var i = 0; i < (locales?.Count ?? 0); i++)
                if (PtrToStringUTF8(locales![i].country) is { Length: 2 } country) return country;
            return "";
        }
    }

    /// <summary>The two-letter language the system prefers most among those offered, else the first.</summary>
    public static string Language(params ReadOnlySpan<string> offered)
    {
        using var locales = SDL_GetPreferredLocales();
        for (var i = 0; i < (locales?.Count ?? 0); i++)
        {
            var language = PtrToStringUTF8(locales![i].language);
            if (language != null && offered.Contains(language)) return language;
        }
        return offered[0];
    }
}
