using System.Globalization;
using System.Text;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core.Events;

/// <summary>
/// Receives all analytics events of the game, adds the parameters that every event has, and passes them on to the services. The values of
/// parameters are 32-bit or 64-bit integers, doubles and strings.
/// </summary>
public static partial class Analytics
{
    private static readonly List<Sink> sinks = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() =>
    {
        sinks.Clear();
        BaseParams = null;
    });

    /// <summary>Adds the parameters that every event has. They describe the player's progress.</summary>
    public static Action<Dictionary<string, object>>? BaseParams { get; set; }

    /// <summary>Events that are sent without the parameters of <see cref="BaseParams"/>.</summary>
    public static IReadOnlySet<string> NoBaseParamEvents { get; } = new HashSet<string> { "install", "first_ecpm" };

    /// <summary>Logs one event. The caller's dictionary is neither kept nor changed.</summary>
    public static void Log(string? name, Dictionary<string, object>? parameters = null)
    {
        if (string.IsNullOrEmpty(name)) return;
        var sent = parameters == null ? null : new Dictionary<string, object>(parameters);
        if (BaseParams != null && !NoBaseParamEvents.Contains(name))
        {
            // TryAdd keeps the caller's value if both contain the same key.
            foreach (var (key, value) in GetBaseParams(BaseParams)) (sent ??= []).TryAdd(key, value);
        }
        // Don't use foreach, because a service may register another sink while it receives an event.
        for (var i = 0; i < sinks.Count; i++) sinks[i].Push(name, sent);
    }

    public static void Add(Sink? sink)
    {
        if (sink != null && !sinks.Contains(sink)) sinks.Add(sink);
    }

    /// <summary>Converts the value of a parameter to text, independent of the player's language.</summary>
    public static string Str(object? value) => value switch
    {
        null => "",
        float or double or decimal => Convert.ToDouble(value, CultureInfo.InvariantCulture).ToString(CultureInfo.InvariantCulture),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };

    public static bool IsReal(object? value) => value is float or double or decimal;

    public static bool IsInteger(object? value) => value is int or long or short or byte or uint;

    /// <summary>Returns all parameters in one line, for logs.</summary>
    public static string Dump(IReadOnlyDictionary<string, object>? parameters)
    {
        if (parameters == null || parameters.Count == 0) return "";
        var text = new StringBuilder(" {");
        foreach (var (key, value) in parameters) text.Append(' ').Append(key).Append('=').Append(Str(value));
        return text.Append(" }").ToString();
    }

    private static Dictionary<string, object> GetBaseParams(Action<Dictionary<string, object>> provider)
    {
        var filled = new Dictionary<string, object>();
        try
        {
            // Other code adds the parameters. If it fails, send the event with those that it had already added.
            provider(filled);
        }
        catch (Exception e)
        {
            SdkLog.Error("analytics base params: " + e.Message);
        }
        return filled;
    }
}
