using System.Globalization;
using System.Text;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core.Events;

/// <summary>
/// The one way for an event to reach the analytics services: adds the base parameters and hands it to every sink.
/// Values are 32-bit or 64-bit integers, doubles and strings.
/// </summary>
public static partial class Analytics
{
    private static readonly List<Sink> sinks = [];
    private static readonly StaticReset Resets = new(() =>
    {
        sinks.Clear();
        BaseParams = null;
    });

    /// <summary>Fills in what every event tells about the player's progress.</summary>
    public static Action<Dictionary<string, object>>? BaseParams { get; set; }

    public static IReadOnlySet<string> NoBaseParamEvents { get; } = new HashSet<string> { "install", "first_ecpm" };

    /// <summary>Logs one event. The caller's dictionary is neither kept nor changed.</summary>
    public static void Log(string? name, Dictionary<string, object>? ps = null)
    {
        if (string.IsNullOrEmpty(name)) return;
        var sent = ps == null ? null : new Dictionary<string, object>(ps);
        if (BaseParams != null && !NoBaseParamEvents.Contains(name))
        {
            foreach (var (key, value) in FillBase(BaseParams)) (sent ??= []).TryAdd(key, value);
        }
        // By index, since a service may register another one while it answers.
        for (var i = 0; i < sinks.Count; i++) sinks[i].Push(name, sent);
    }

    /// <summary>Registers a sink; a second time does nothing.</summary>
    public static void Add(Sink? sink)
    {
        if (sink != null && !sinks.Contains(sink)) sinks.Add(sink);
    }

    public static string Str(object? value) => value switch
    {
        null => "",
        float or double or decimal => Convert.ToDouble(value, CultureInfo.InvariantCulture)
            .ToString(CultureInfo.InvariantCulture),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };

    public static bool IsReal(object? value) => value is float or double or decimal;

    public static bool IsInteger(object? value) => value is int or long or short or byte or uint;

    /// <summary>The parameters in one line, for logs.</summary>
    public static string Dump(IReadOnlyDictionary<string, object>? ps)
    {
        if (ps == null || ps.Count == 0) return "";
        var text = new StringBuilder(" {");
        foreach (var (key, value) in ps) text.Append(' ').Append(key).Append('=').Append(Str(value));
        return text.Append(" }").ToString();
    }

    private static Dictionary<string, object> FillBase(Action<Dictionary<string, object>> provider)
    {
        var filled = new Dictionary<string, object>();
        try
        {
            provider(filled);
        }
        catch (Exception e)
        {
            SdkLog.Error("analytics base params: " + e.Message);
        }
        return filled;
    }
}
