using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;

namespace Lampwarren.Game.Core.Texts;

/// <summary>Returns the texts of the game in the player's language.</summary>
public static class Loc
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(Reset);
    private static readonly Dictionary<string, string> CachedTexts = [];
    private static readonly HashSet<string> WarnedKeys = [];
    private static readonly Dictionary<string, string> PlaceholderByMissingKey = [];
    private static string chosenLanguage = "";

    public static event Action? Changed;

    public static string[] Codes { get; } = ["ko", "en", "ja"];

    /// <summary>The name of each language in that language, in the order of <see cref="Codes"/>.</summary>
    public static string[] Names { get; } = ["한국어", "English", "日本語"];

    /// <summary>The language of the device, such as "ja" or "ko-KR". It is set before the game starts.</summary>
    public static string DeviceLanguage { get; set; } = "";

    /// <summary>The code of the current language. Before one was chosen, this is the saved language or the best one for the device.</summary>
    public static string Lang
    {
        get
        {
            if (chosenLanguage.Length == 0) ApplyLanguageToTextsAndFonts(Resolve(Options?.Language));
            return chosenLanguage;
        }
    }

    public static int LangIndex => Math.Max(Array.IndexOf(Codes, Lang), 0);

    public static bool IsKorean => Lang == "ko";

    /// <summary>True if the language is written in wide characters.</summary>
    public static bool IsWide => Lang is "ko" or "ja";

    private static OptionData? Options => UserDataManager.Instance.IsLoaded ? UserDataManager.Instance.Data.Option : null;

    /// <summary>Sets the saved language when the game starts. Doesn't raise <see cref="Changed"/>.</summary>
    public static void Init(string? saved)
    {
        ApplyLanguageToTextsAndFonts(Resolve(saved));
        CachedTexts.Clear();
    }

    /// <summary>Returns the code itself if the game has this language, otherwise the best language for the device.</summary>
    public static string Resolve(string? code)
    {
        if (code is "ko" or "en" or "ja") return code;
        if (DeviceLanguage.StartsWith("ja", StringComparison.OrdinalIgnoreCase)) return "ja";
        return DeviceLanguage.StartsWith("ko", StringComparison.OrdinalIgnoreCase) ? "ko" : "en";
    }

    /// <summary>Changes the language, also in the options. The caller has to write the save.</summary>
    public static void Set(string? code)
    {
        var next = Resolve(code);
        if (Options is { } options) options.Language = next;
        if (next == chosenLanguage) return;
        ApplyLanguageToTextsAndFonts(next);
        CachedTexts.Clear();
        Changed?.Invoke();
    }

    /// <summary>Unused. Null means that the game starts in the saved language.</summary>
    public static string? StartOverride() => null;

    public static bool Has(string? key) => FindRow(key) != null;

    /// <summary>Returns the text of a localisation key, or "#key" if no table contains it.</summary>
    public static string Get(string? key)
    {
        if (string.IsNullOrEmpty(key)) return "";
        if (CachedTexts.TryGetValue(key, out var text)) return text;
        if (FindRow(key) is not { } row)
        {
            // "There is no text for this localisation key."
            if (WarnedKeys.Add(key)) Log.Warn("[Loc] 로컬 키가 없습니다: " + key);
            // Show the key instead of the text. Remember this placeholder, because a new one in each frame would cost memory.
            if (!PlaceholderByMissingKey.TryGetValue(key, out var placeholder))
            {
                placeholder = "#" + key;
                PlaceholderByMissingKey[key] = placeholder;
            }
            return placeholder;
        }
        text = ChooseText(row.ko, row.en, row.ja).Replace("\\n", "\n");
        CachedTexts[key] = text;
        return text;
    }

    /// <summary>Returns the text of a localisation key and replaces its placeholders "{0}", "{1}" and so on.</summary>
    public static string Get(string? key, params object?[]? args)
    {
        var text = Get(key);
        if (args == null || args.Length == 0) return text;
        try
        {
            return string.Format(CultureInfo.InvariantCulture, text, args);
        }
        catch (FormatException)
        {
            // "The placeholders don't fit the values."
            if (WarnedKeys.Add(key + "#fmt")) Log.Warn("[Loc] 값 자리 {0} 가 맞지 않습니다: " + key + " = " + text);
            return text;
        }
    }

    private static void ApplyLanguageToTextsAndFonts(string code)
    {
        // Some characters look different in each language.
        Fonts.Language = code;
        chosenLanguage = code;
    }

    private static LocalData? FindRow(string? key) => string.IsNullOrEmpty(key) ? null : TableManager.Instance.GetTable<Local>()?.GetData(key);

    /// <summary>Returns the text in the current language. Falls back from Japanese to English and from English to Korean.</summary>
    private static string ChooseText(string? ko, string? en, string? ja)
    {
        if (Lang == "ja" && !string.IsNullOrEmpty(ja)) return ja;
        return Lang != "ko" && !string.IsNullOrEmpty(en) ? en : ko ?? "";
    }

    private static void Reset()
    {
        Changed = null;
        chosenLanguage = "";
        CachedTexts.Clear();
        WarnedKeys.Clear();
        PlaceholderByMissingKey.Clear();
    }
}
