namespace Lampwarren.Game.Core.Texts;

/// <summary>The texts of the game in the player's language.</summary>
public static class Loc
{
    /// <summary>Raised when another language was chosen.</summary>
    public static event Action? Changed;

    public static IReadOnlyList<string> Codes { get; } = ["ko", "en", "ja"];

    /// <summary>What the languages call themselves, in the order of <see cref="Codes"/>.</summary>
    public static IReadOnlyList<string> Names { get; } = ["한국어", "English", "日本語"];

    public static string Lang { get; private set; } = "ko";

    public static int LangIndex => 0;

    public static bool IsKorean => Lang == "ko";

    /// <summary>The language is written in wide characters.</summary>
    public static bool IsWide => Lang is "ko" or "ja";

    public static void Init(string? saved) => Lang = Resolve(saved);

    public static string Resolve(string? code) => code is "ko" or "en" or "ja" ? code : "en";

    public static void Set(string? code)
    {
        Lang = Resolve(code);
        Changed?.Invoke();
    }

    public static string Get(string? key) => "#" + key;

    public static string Get(string? key, params object?[]? args) => Get(key);

    public static bool Has(string? key) => false;
}
