using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// A program that computes the colour of each pixel. "Lampwarren/RangeRing" is the file RangeRing.glsl in a Shaders folder of
/// the engine, or of an assembly that was added. docs/drawing.md lists what such a file can use. Built-in shaders have no file.
/// Their effects are stored in the vertices, so switching between them doesn't cost a draw call.
/// </summary>
public sealed partial class Shader
{
    private const string ResourceNamePrefix = "shader:";

    /// <summary>Files that are inserted into other shaders and aren't shaders themselves.</summary>
    private static readonly string[] FilesForInclusion = ["Corners", "Common", "Plain"];

    /// <summary>
    /// Length of the shader clock's cycle in seconds. The "_Time" of shaders then starts at 0 again, so every animation in a shader
    /// must be back at its beginning after this time. The patterns of flowing water and lava repeat exactly once in it.
    /// </summary>
    internal const int ClockCycleSeconds = 516;

    /// <summary>Values for all shaders. Those of a drawable or its material override them.</summary>
    public static readonly ShaderValues Globals = new();

    private static readonly StaticFieldReset ResetBeforeNewGame = new(Globals.Clear);
    private static readonly List<Assembly> ShaderAssemblies = [typeof(Shader).Assembly];
    private static readonly Dictionary<string, Shader?> ShadersByFile = [];

    /// <summary>Shaders without a file. Some have the same style, because all of them can flash or fade, depending on their values.</summary>
    private static readonly Dictionary<string, BuiltInStyle> BuiltInStyles = new()
    {
        ["SpriteDefault"] = BuiltInStyle.NormalSprite,
        ["FxDraw"] = BuiltInStyle.NormalSprite,
        ["SpriteFlash"] = BuiltInStyle.NormalSprite,
        ["SpriteSeeThrough"] = BuiltInStyle.NormalSprite,
        ["SpriteAdditive"] = BuiltInStyle.Additive,
        ["SpriteFill"] = BuiltInStyle.Silhouette,
        ["StampErase"] = BuiltInStyle.Erase,
    };

    /// <summary>Names of the values that built-in shaders use. All other shaders declare their values in their GLSL file.</summary>
    private static readonly string[] BuiltInValueNames = ["_MainTex", "_Color", "_Alpha", "_Flash", "_FlashColor", "_SeeThrough"];

    private Shader(string name, BuiltInStyle style, string text)
    {
        Name = name;
        BuiltInStyle = style;
        Text = text;
        Uniforms = ReadUniforms(text);
    }

    public string Name { get; }

    /// <summary>True if the shader draws standalone textures. It is then compiled for these during <see cref="Renderer.WarmUp"/>.</summary>
    public bool IsForStandaloneTextures { get; set; }

    internal BuiltInStyle BuiltInStyle { get; }

    internal string Text { get; }

    /// <summary>The uniforms that the file declares, including textures.</summary>
    internal Uniform[] Uniforms { get; }

    /// <summary>Lets <see cref="Find"/> search this assembly, too.</summary>
    public static void AddAssembly(Assembly assembly)
    {
        if (ShaderAssemblies.Contains(assembly)) return;
        ShaderAssemblies.Add(assembly);
        ShadersByFile.Clear();
    }

    public static Shader? Find(string name)
    {
        var file = name[(name.LastIndexOf('/') + 1)..];
        if (ShadersByFile.TryGetValue(file, out var known)) return known;
        var shader = Load(name, file);
        ShadersByFile[file] = shader;
        return shader;
    }

    /// <summary>Returns all shaders that have a file.</summary>
    internal static IEnumerable<Shader> FindAll()
    {
        // The files are embedded in the assemblies. Skip those that only contain code for other shaders.
        foreach (var assembly in ShaderAssemblies)
        {
            foreach (var resource in assembly.GetManifestResourceNames())
            {
                var file = resource.StartsWith(ResourceNamePrefix, StringComparison.Ordinal) ? resource[ResourceNamePrefix.Length..] : "";
                if (file.Length > 0 && !FilesForInclusion.Contains(file) && Find(file) is { } shader) yield return shader;
            }
        }
    }

    public bool Declares(string value) => BuiltInStyle == BuiltInStyle.NotBuiltIn
        ? Array.Exists(Uniforms, v => v.Name == value)
        : Array.IndexOf(BuiltInValueNames, value) >= 0;

    public override string ToString() => Name;

    internal static string ReadFile(string file) => ReadFile(typeof(Shader).Assembly, file)!;

    private static Shader? Load(string name, string file)
    {
        if (BuiltInStyles.TryGetValue(file, out var style)) return new Shader(name, style, "");
        foreach (var assembly in ShaderAssemblies)
            if (ReadFile(assembly, file) is { } text) return new Shader(name, BuiltInStyle.NotBuiltIn, text);
        return null;
    }

    private static string? ReadFile(Assembly assembly, string file)
    {
        using var stream = assembly.GetManifestResourceStream(ResourceNamePrefix + file);
        return stream == null ? null : new StreamReader(stream).ReadToEnd();
    }

    private static Uniform[] ReadUniforms(string text)
    {
        var uniforms = new List<Uniform>();
        // The pattern finds lines such as "uniform vec4 _Color = vec4(1.0);".
        foreach (Match match in UniformPattern().Matches(text))
        {
            var count = match.Groups["count"] is { Success: true } size ? int.Parse(size.Value, CultureInfo.InvariantCulture) : 1;
            var defaults = NumberPattern().Matches(match.Groups["value"].Value).Select(m => float.Parse(m.Value, CultureInfo.InvariantCulture)).ToArray();
            // In GLSL, vec4(1.0) sets all four components.
            if (defaults.Length == 1) defaults = [defaults[0], defaults[0], defaults[0], defaults[0]];
            Array.Resize(ref defaults, 4);
            uniforms.Add(new Uniform(match.Groups["name"].Value, match.Groups["type"].Value, count, new Vector4(defaults)));
        }
        return [.. uniforms];
    }

    [GeneratedRegex(@"^\s*uniform\s+(?<type>\w+)\s+(?<name>\w+)\s*(\[\s*(?<count>\d+)\s*\])?\s*(=\s*(?<value>[^;]+))?;",
        RegexOptions.Multiline | RegexOptions.ExplicitCapture)]
    private static partial Regex UniformPattern();

    [GeneratedRegex(@"(?<![\w.])-?(\d+(\.\d*)?|\.\d+)")]
    private static partial Regex NumberPattern();

    /// <summary>A uniform with its default value, as in "uniform float _Alpha = 1.0;".</summary>
    internal sealed record Uniform(string Name, string Type, int Count, Vector4 DefaultValue)
    {
        public bool IsTexture { get; } = Type.StartsWith("sampler", StringComparison.Ordinal);
    }
}
