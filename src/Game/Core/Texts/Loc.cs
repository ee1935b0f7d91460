using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;

namespace Lampwarren.Game.Core.Texts;

/// <summary>The texts of the game in the player's language.</summary>
public static class Loc
{
    private static readonly StaticReset Resets = new(Reset);
    private static readonly Dictionary<string, string> Cache = [];
    private static readonly HashSet<string> Warned = [];
    private static readonly Dictionary<string, string> Missing = [];
    private static string lang = "";

    /// <summary>Raised when another language was chosen.</summary>
    public static event Action? Changed;

    public static string[] Codes { get; } = ["ko", "en", "ja"];

    /// <summary>What the languages call themselves, in the order of <see cref="Codes"/>.</summary>
    public static string[] Names { get; } = ["한국어", "English", "日本語"];

    /// <summary>The language of the device, such as "ja" or "ko-KR". The program names it before the game starts.</summary>
    public static string DeviceLanguage { get; set; } = "";

    public static string Lang => lang.Length > 0 ? lang : Speak(Resolve(Options?.Language));

    public static int LangIndex => Math.Max(Array.IndexOf(Codes, Lang), 0);

    public static bool IsKorean => Lang == "ko";

    /// <summary>The language is written in wide characters.</summary>
    public static bool IsWide => Lang is "ko" or "ja";

    private static OptionData? Options => UserDataManager.Instance.IsLoaded ? UserDataManager.Instance.Data.Option : null;

    /// <summary>Starts in the saved language, without telling anybody.</summary>
    public static void Init(string? saved)
    {
        Speak(Resolve(saved));
        Cache.Clear();
    }

    /// <summary>The code itself when the game speaks it, else the closest language to the device's.</summary>
    public static string Resolve(string? code)
    {
        if (code is "ko" or "en" or "ja") return code;
        if (DeviceLanguage.StartsWith("ja", StringComparison.OrdinalIgnoreCase)) return "ja";
        return DeviceLanguage.StartsWith("ko", StringComparison.OrdinalIgnoreCase) ? "ko" : "en";
    }

    /// <summary>Changes the language and notes it in the options; writing the save is up to the caller.</summary>
    public static void Set(string? code)
    {
        var next = Resolve(code);
        if (Options is { } options) options.Language = next;
        if (next == lang) return;
        Speak(next);
        Cache.Clear();
        Changed?.Invoke();
    }

    /// <summary>A language that a build starts in whatever was saved; this one has none.</summary>
    public static string? StartOverride() => null;

    public static bool Has(string? key) => Row(key) != null;

    /// <summary>The text of a key; a key that no table has shows as "#key".</summary>
    public static string Get(string? key)
    {
        if (string.IsNullOrEmpty(key)) return "";
        if (Cache.TryGetValue(key, out var text)) return text;
        if (Row(key) is not { } row)
        {
            if (Warned.Add(key)) Log.Warn("[Loc] 로컬 키가 없습니다: " + key);
            if (!Missing.TryGetValue(key, out var mark)) Missing[key] = mark = "#" + key;
            return mark;
        }
        return Cache[key] = Pick(row.ko, row.en, row.ja).Replace("\\n", "\n");
    }

    /// <summary>The text of a key with its places "{0}", "{1}" and so on filled.</summary>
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
            if (Warned.Add(key + "#fmt")) Log.Warn("[Loc] 값 자리 {0} 가 맞지 않습니다: " + key + " = " + text);
            return text;
        }
    }

    // The letters follow the language: some characters are written differently.
    private static string Speak(string code) => lang = Fonts.Language = code;

    private static LocalData? Row(string? key) =>
        string.IsNullOrEmpty(key) ? null : TableManager.Instance.GetTable<Local>()?.GetData(key);

    /// <summary>Japanese falls back to English, and every language to Korean.</summary>
    private static string Pick(string? ko, string? en, string? ja)
    {
        if (Lang == "ja" && !string.IsNullOrEmpty(ja)) return ja;
        return Lang != "ko" && !string.IsNullOrEmpty(en) ? en : ko ?? "";
    }

    private static void Reset()
    {
        Changed = null;
        lang = "";
        Cache.Clear();
        Warned.Clear();
        Missing.Clear();
    }
}
