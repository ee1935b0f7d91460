using System.Reflection;
using System.Text.RegularExpressions;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// How pixels are painted, written in GLSL. "Lampwarren/RangeRing" is the file RangeRing.glsl in a Shaders folder of
/// the engine or of an assembly that was added. Shaders/README.md says what a file may use.
/// </summary>
public sealed partial class Shader
{
    private static readonly List<Assembly> Sources = [typeof(Shader).Assembly];
    private static readonly Dictionary<string, Shader?> Known = [];

    /// <summary>Values that every shader sees when neither drawable nor material sets them.</summary>
    public static readonly ShaderValues Globals = new();

    private static readonly StaticReset Resets = new(Globals.Clear);

    private Shader(string name, string text)
    {
        Name = name;
        Text = text;
        Values = Read(text);
    }

    public string Name { get; }

    internal string Text { get; }

    /// <summary>What the file declares, textures included.</summary>
    internal IReadOnlyList<Declared> Values { get; }

    /// <summary>Also finds the shaders of this assembly from now on.</summary>
    public static void AddFrom(Assembly assembly)
    {
        if (Sources.Contains(assembly)) return;
        Sources.Add(assembly);
        Known.Clear();
    }

    /// <summary>Null when there is no such shader.</summary>
    public static Shader? Find(string name)
    {
        var file = name[(name.LastIndexOf('/') + 1)..];
        if (Known.TryGetValue(file, out var known)) return known;
        foreach (var assembly in Sources)
        {
            using var stream = assembly.GetManifestResourceStream("shader:" + file);
            if (stream == null) continue;
            using var reader = new StreamReader(stream);
            return Known[file] = new Shader(name, reader.ReadToEnd());
        }
        return Known[file] = null;
    }

    public bool Declares(string value)
    {
        foreach (var one in Values)
            if (one.Name == value) return true;
        return false;
    }

    public override string ToString() => Name;

    private static Declared[] Read(string text)
    {
        var found = new List<Declared>();
        foreach (Match match in Uniform().Matches(text))
        {
            var type = match.Groups["type"].Value;
            var size = match.Groups["count"] is { Success: true } count ? int.Parse(count.Value) : 1;
            var start = match.Groups["start"] is { Success: true } value
                ? Number().Matches(value.Value).Select(m => float.Parse(m.Value, System.Globalization.CultureInfo.InvariantCulture)).ToArray()
                : [];
            var first = start.Length switch
            {
                0 => default,
                1 => new Vector4(start[0]),
                2 => new Vector4(start[0], start[1], 0, 0),
                3 => new Vector4(start[0], start[1], start[2], 0),
                _ => new Vector4(start[0], start[1], start[2], start[3]),
            };
            found.Add(new Declared(match.Groups["name"].Value, type, size, first));
        }
        return [.. found];
    }

    [GeneratedRegex(@"^\s*uniform\s+(?<type>\w+)\s+(?<name>\w+)\s*(\[\s*(?<count>\d+)\s*\])?\s*(=\s*(?<start>[^;]+))?;", RegexOptions.Multiline | RegexOptions.ExplicitCapture)]
    private static partial Regex Uniform();

    [GeneratedRegex(@"(?<![\w.])-?\d+(\.\d*)?|(?<![\w.])-?\.\d+", RegexOptions.ExplicitCapture)]
    private static partial Regex Number();

    /// <summary>A value the file declares: "uniform float _Alpha = 1.0;".</summary>
    internal sealed record Declared(string Name, string Type, int Count, Vector4 Start)
    {
        public bool IsTexture => Type.StartsWith("sampler", StringComparison.Ordinal);
    }
}
