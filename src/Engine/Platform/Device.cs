using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>Information about the player's computer and its settings.</summary>
public static unsafe class Device
{
    /// <summary>Name and version of the operating system. Also serves as the device's name, because desktop computers have no model name.</summary>
    public static string OsDescription => RuntimeInformation.OSDescription;

    /// <summary>Two-letter code of the country in the system settings, or an empty string.</summary>
    public static string RegionCode
    {
        get
        {
            using var locales = SDL_GetPreferredLocales();
            for (var i = 0; i < (locales?.Count ?? 0); i++)
                if (PtrToStringUTF8(locales![i].country) is { Length: 2 } country) return country;
            return "";
        }
    }

    /// <summary>Returns the first language in the player's system settings that the game offers. If there is none, returns the first offered one.</summary>
    public static string ChooseLanguage(params ReadOnlySpan<string> offered)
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
