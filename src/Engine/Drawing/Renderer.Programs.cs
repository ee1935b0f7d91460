using Lampwarren.Engine.Diagnostics;
using Silk.NET.OpenGL;

namespace Lampwarren.Engine.Drawing;

// Compiles a shader once for each set of abilities that its runs need: every one costs time in each pixel.
public sealed unsafe partial class Renderer
{
    private readonly Program?[] plain = new Program?[(int)Needs.All + 1];
    private readonly Dictionary<Shader, Program?[]> programs = [];

    private Program ProgramFor(Shader? shader, Needs needs)
    {
        var known = plain;
        if (shader != null && !programs.TryGetValue(shader, out known!)) programs[shader] = known = new Program?[(int)Needs.All + 1];
        return known[(int)needs] ??= BuildOrPlain(shader, needs);
    }

    private Program BuildOrPlain(Shader? shader, Needs needs)
    {
        try
        {
            return Build(shader, needs);
        }
        catch (InvalidOperationException e) when (shader != null)
        {
            // The picture goes on with plain sprites in place of the broken shader.
            Log.Exception(e, shader.Name);
            return (plain[(int)needs] ??= Build(null, needs)) with { Values = Array.ConvertAll(shader.Values, _ => -1) };
        }
    }

    private Program Build(Shader? shader, Needs needs)
    {
        var choices = $"const float Lap = {Shader.Lap}.0;\n";
        if ((needs & Needs.Alone) != 0) choices += "#define ALONE\n";
        if ((needs & Needs.Target) != 0) choices += "#define TARGET\n";
        if ((needs & Needs.Crisp) != 0) choices += "#define CRISP\n";
        if ((needs & Needs.Fill) != 0) choices += "#define FILL\n";
        if ((needs & Needs.Mask) != 0) choices += "#define MASKED\n";
        var name = gl.CreateProgram();
        var corner = Compile(ShaderType.VertexShader, "corners", Choose(Shader.Read("Corners"), choices));
        var pixel = Compile(ShaderType.FragmentShader, shader?.Name ?? "plain",
            Choose(Shader.Read("Common"), choices) + "#line 1\n" + (shader?.Text ?? Shader.Read("Plain")));
        gl.AttachShader(name, corner);
        gl.AttachShader(name, pixel);
        gl.LinkProgram(name);
        if (gl.GetProgram(name, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"{shader?.Name}: {gl.GetProgramInfoLog(name)}");
        foreach (var part in new[] { corner, pixel })
        {
            // A driver keeps what it read of the text for as long as a program holds on to it.
            gl.DetachShader(name, part);
            gl.DeleteShader(part);
        }
        gl.UseProgram(name);
        gl.Uniform1(gl.GetUniformLocation(name, "Picture"), 0);
        gl.Uniform1(gl.GetUniformLocation(name, "Pages"), 1);
        return new Program(name, gl.GetUniformLocation(name, "View"), gl.GetUniformLocation(name, "MaskX"),
            gl.GetUniformLocation(name, "MaskY"), gl.GetUniformLocation(name, "MaskPart"),
            shader == null ? [] : Array.ConvertAll(shader.Values, v => gl.GetUniformLocation(name, v.Name)));
    }

    // The version must stay the first line.
    private static string Choose(string text, string choices) => text.Insert(text.IndexOf('\n') + 1, choices);

    private uint Compile(ShaderType type, string name, string text)
    {
        var shader = gl.CreateShader(type);
        gl.ShaderSource(shader, text);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            throw new InvalidOperationException($"{name}: {gl.GetShaderInfoLog(shader)}");
        return shader;
    }

    /// <summary>A compiled shader and where its values go.</summary>
    private sealed record Program(uint Name, int View, int MaskX, int MaskY, int MaskPart, int[] Values);
}
