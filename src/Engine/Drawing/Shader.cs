using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// How pixels are painted. "Lampwarren/RangeRing" is the GLSL file RangeRing.glsl in a Shaders folder of the engine or
/// of an assembly that was added; docs/drawing.md says what such a file may use. The plain ones need no file: what they
/// do travels with the corners of each picture, so they never part a run.
/// </summary>
public sealed partial class Shader
{
    private const string Prefix = "shader:";

    /// <summary>Texts that go into every shader; they are none themselves.</summary>
    private static readonly string[] Shared = ["Corners", "Common", "Plain"];

    /// <summary>After so many seconds the shaders' time begins anew: what moves in them must be by then where it began. The
    /// patterns of water and lava have flowed by as a whole.</summary>
    internal const int Lap = 516;

    /// <summary>Values that every shader sees when neither drawable nor material sets them.</summary>
    public static readonly ShaderValues Globals = new();

    private static readonly StaticReset Resets = new(Globals.Clear);
    private static readonly List<Assembly> Sources = [typeof(Shader).Assembly];
    private static readonly Dictionary<string, Shader?> Known = [];

    private static readonly Dictionary<string, PlainStyle> PlainOnes = new()
    {
        ["SpriteDefault"] = PlainStyle.Picture,
        ["FxDraw"] = PlainStyle.Picture,
        ["SpriteFlash"] = PlainStyle.Picture,
        ["SpriteSeeThrough"] = PlainStyle.Picture,
        ["SpriteAdditive"] = PlainStyle.Light,
        ["SpriteFill"] = PlainStyle.Silhouette,
        ["StampErase"] = PlainStyle.Erase,
    };

    private static readonly string[] PlainValues = ["_MainTex", "_Color", "_Alpha", "_Flash", "_FlashColor", "_SeeThrough"];

    private Shader(string name, PlainStyle plain, string text)
    {
        Name = name;
        Plain = plain;
        Text = text;
        Values = ReadValues(text);
    }

    public string Name { get; }

    /// <summary>It paints pictures that lie apart from the pages, and is made ready for these.</summary>
    public bool Apart { get; set; }

    internal PlainStyle Plain { get; }

    internal string Text { get; }

    /// <summary>What the file declares, textures included.</summary>
    internal Declared[] Values { get; }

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
        if (PlainOnes.TryGetValue(file, out var plain)) return Known[file] = new Shader(name, plain, "");
        foreach (var assembly in Sources)
            if (Read(assembly, file) is { } text) return Known[file] = new Shader(name, PlainStyle.None, text);
        return Known[file] = null;
    }

    /// <summary>All that have a file.</summary>
    internal static IEnumerable<Shader> All()
    {
        foreach (var assembly in Sources)
        {
            foreach (var resource in assembly.GetManifestResourceNames())
            {
                var file = resource.StartsWith(Prefix, StringComparison.Ordinal) ? resource[Prefix.Length..] : "";
                if (file.Length > 0 && !Shared.Contains(file) && Find(file) is { } shader) yield return shader;
            }
        }
    }

    /// <summary>Whether the shader uses a value of this name.</summary>
    public bool Declares(string value) => Plain == PlainStyle.None
        ? Array.Exists(Values, v => v.Name == value)
        : Array.IndexOf(PlainValues, value) >= 0;

    public override string ToString() => Name;

    /// <summary>A text that all shaders share.</summary>
    internal static string Read(string file) => Read(typeof(Shader).Assembly, file)!;

    private static string? Read(Assembly assembly, string file)
    {
        using var stream = assembly.GetManifestResourceStream(Prefix + file);
        return stream == null ? null : new StreamReader(stream).ReadToEnd();
    }

    private static Declared[] ReadValues(string text)
    {
        var found = new List<Declared>();
        foreach (Match match in Uniform().Matches(text))
        {
            var count = match.Groups["count"] is { Success: true } size ? int.Parse(size.Value, CultureInfo.InvariantCulture) : 1;
            var start = Number().Matches(match.Groups["start"].Value)
                .Select(m => float.Parse(m.Value, CultureInfo.InvariantCulture)).ToArray();
            // vec4(1.0) means all four.
            if (start.Length == 1) start = [start[0], start[0], start[0], start[0]];
            Array.Resize(ref start, 4);
            found.Add(new Declared(match.Groups["name"].Value, match.Groups["type"].Value, count, new Vector4(start)));
        }
        return [.. found];
    }

    [GeneratedRegex(@"^\s*uniform\s+(?<type>\w+)\s+(?<name>\w+)\s*(\[\s*(?<count>\d+)\s*\])?\s*(=\s*(?<start>[^;]+))?;",
        RegexOptions.Multiline | RegexOptions.ExplicitCapture)]
    private static partial Regex Uniform();

    [GeneratedRegex(@"(?<![\w.])-?(\d+(\.\d*)?|\.\d+)")]
    private static partial Regex Number();

    /// <summary>A value the file declares, as in "uniform float _Alpha = 1.0;".</summary>
    internal sealed record Declared(string Name, string Type, int Count, Vector4 Start)
    {
        public bool IsTexture { get; } = Type.StartsWith("sampler", StringComparison.Ordinal);
    }
}
