using Lampwarren.Engine.Diagnostics;
using Silk.NET.OpenGL;

namespace Lampwarren.Engine.Drawing;

// Compiles shader programs. Each shader gets one program for each combination of features that its batches need, because a
// feature that isn't needed would still cost time for every pixel.
public sealed unsafe partial class Renderer
{
    private readonly Program?[] builtInProgramsByFeatures = new Program?[(int)Needs.All + 1];
    private readonly Dictionary<Shader, Program?[]> shaderPrograms = [];

    private Program GetProgram(Shader? shader, Needs features)
    {
        var variants = shader == null ? builtInProgramsByFeatures : GetProgramVariants(shader);
        return variants[(int)features] ??= BuildOrUseFallback(shader, features);
    }

    private Program?[] GetProgramVariants(Shader shader)
    {
        if (shaderPrograms.TryGetValue(shader, out var variants)) return variants;
        variants = new Program?[(int)Needs.All + 1];
        shaderPrograms[shader] = variants;
        return variants;
    }

    private Program BuildOrUseFallback(Shader? shader, Needs features)
    {
        try
        {
            return Build(shader, features);
        }
        catch (InvalidOperationException e) when (shader != null)
        {
            // Keep the game running: draw normal sprites in place of the broken shader.
            Log.Exception(e, shader.Name);
            var plainProgram = GetProgram(shader: null, features);
            // The plain program has none of the shader's uniforms. OpenGL ignores values for the location -1.
            return plainProgram with { ShaderFileUniformLocations = Array.ConvertAll(shader.Uniforms, _ => -1) };
        }
    }

    private Program Build(Shader? shader, Needs features)
    {
        // The GLSL files contain optional parts, each between #ifdef and #endif. Define those that the program needs.
        var defines = "";
        if ((features & Needs.Standalone) != 0) defines += "#define STANDALONE\n";
        if ((features & Needs.RenderTarget) != 0) defines += "#define RENDER_TARGET\n";
        if ((features & Needs.SharpPixels) != 0) defines += "#define SHARP_PIXELS\n";
        if ((features & Needs.Overlay) != 0) defines += "#define OVERLAY\n";
        if ((features & Needs.Mask) != 0) defines += "#define MASK\n";
        // With this constant, shaders choose the speed of an animation so that it is back at its beginning when "_Time" starts at 0 again.
        defines += $"const float Lap = {Shader.ClockCycleSeconds}.0;\n";
        var program = gl.CreateProgram();
        var vertexShader = Compile(ShaderType.VertexShader, "corners", InsertDefines(Shader.ReadFile("Corners"), defines));
        // After "#line 1", lines are counted from the beginning again, so that error messages name the right line of the shader's file.
        var fragmentShader = Compile(ShaderType.FragmentShader, shader?.Name ?? "plain",
            InsertDefines(Shader.ReadFile("Common"), defines) + "#line 1\n" + (shader?.Text ?? Shader.ReadFile("Plain")));
        gl.AttachShader(program, vertexShader);
        gl.AttachShader(program, fragmentShader);
        gl.LinkProgram(program);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0) throw new InvalidOperationException($"{shader?.Name}: {gl.GetProgramInfoLog(program)}");
        foreach (var part in new[] { vertexShader, fragmentShader })
        {
            // Without this, some drivers keep the compiled source in memory as long as the program exists.
            gl.DetachShader(program, part);
            gl.DeleteShader(part);
        }
        gl.UseProgram(program);
        gl.Uniform1(gl.GetUniformLocation(program, "Picture"), 0);
        gl.Uniform1(gl.GetUniformLocation(program, "Pages"), 1);
        return new Program(program, gl.GetUniformLocation(program, "View"), gl.GetUniformLocation(program, "MaskX"),
            gl.GetUniformLocation(program, "MaskY"), gl.GetUniformLocation(program, "MaskPart"),
            shader == null ? [] : Array.ConvertAll(shader.Uniforms, v => gl.GetUniformLocation(program, v.Name)));
    }

    // Inserts after the first line, because GLSL requires #version to be first.
    private static string InsertDefines(string text, string defines) => text.Insert(text.IndexOf('\n') + 1, defines);

    private uint Compile(ShaderType type, string name, string text)
    {
        var shader = gl.CreateShader(type);
        gl.ShaderSource(shader, text);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0) throw new InvalidOperationException($"{name}: {gl.GetShaderInfoLog(shader)}");
        return shader;
    }

    // Locations of uniforms: first those in Corners.glsl and Common.glsl, then those in the shader's own file.
    private sealed record Program(
        uint Handle, int ViewLocation, int MaskXLocation, int MaskYLocation, int MaskAreaOnPageLocation, int[] ShaderFileUniformLocations);
}
