using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Lampwarren.Engine.Drawing;

// Compiles shader programs and uploads expected textures one by one during the first frames. If that happened only when they
// are first needed, the game would stutter.
public sealed unsafe partial class Renderer
{
    private static readonly ConcurrentQueue<Texture> TexturesToUpload = new();
    private readonly Queue<ProgramUse> programsToPrepare = new();

    /// <summary>Queues all shaders, so that each of the next frames prepares one. Call it while the first scene has little to do.</summary>
    public void WarmUp()
    {
        // Begin with the features that the game needs most.
        foreach (var isForTarget in new[] { false, true })
        {
            foreach (var features in new[] { Needs.None, Needs.SharpPixels, Needs.Overlay | Needs.SharpPixels, Needs.Standalone | Needs.RenderTarget })
                programsToPrepare.Enqueue(new ProgramUse(null, features, IsForTarget: isForTarget));
        }
        programsToPrepare.Enqueue(new ProgramUse(null, Needs.None, IsForTarget: true, IsErasing: true));
        foreach (var features in new[] { Needs.Standalone, Needs.Mask })
            programsToPrepare.Enqueue(new ProgramUse(null, DrawList.AddCommonFeatures(features)));
        foreach (var shader in Shader.All())
        {
            var features = shader.IsForStandaloneTextures ? Needs.Standalone : Needs.None;
            programsToPrepare.Enqueue(new ProgramUse(shader, DrawList.AddCommonFeatures(features, isBuiltIn: false)));
        }
    }

    internal static void UploadSoon(Texture texture)
    {
        if (Current != null) TexturesToUpload.Enqueue(texture);
    }

    /// <summary>
    /// Tells the driver to free the memory of its shader compiler, which saves megabytes with some drivers. The compiler starts
    /// again when it is needed. Exists since OpenGL 4.1.
    /// </summary>
    private void ReleaseCompiler()
    {
        if (gl.GetInteger(GetPName.MajorVersion) * 10 + gl.GetInteger(GetPName.MinorVersion) >= 41) gl.ReleaseShaderCompiler();
    }

    private void PrepareNextTextureOrProgram()
    {
        while (TexturesToUpload.TryDequeue(out var texture))
        {
            if (!texture.IsAlive || texture.IsReady) continue;
            SharedPages.Prepare(texture);
            return;
        }
        if (programsToPrepare.TryDequeue(out var program)) Prepare(program);
    }

    private void Prepare(ProgramUse program)
    {
        // Drivers finish compiling a program only when it first draws something, so draw a triangle without any area.
        // Drivers without a graphics card compile again at the first depth test, and again at the first texture whose width is a
        // power of two. So use the depth test and the same texture width as the game will.
        FillBuffers([default], [0, 0, 0]);
        using var dummy = new RenderTarget(program.Shader is { IsForStandaloneTextures: true } ? SharedPages.Width : 3, 3, "practice");
        if (program.Shader != null) SetDepthMode(DepthMode.OnlyInHoles);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, program.IsForTarget ? GetDeviceTexture(dummy).Framebuffer : 0);
        gl.UseProgram(GetProgram(program.Shader, program.Features).Handle);
        gl.BlendFunc(program.IsErasing ? BlendingFactor.Zero : BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        Bind(TextureUnit.Texture0, dummy);
        gl.DrawElements(PrimitiveType.Triangles, 3, DrawElementsType.UnsignedInt, null);
        // Unbind the target: macOS shows no frame while one is bound.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        if (programsToPrepare.Count == 0) ReleaseCompiler();
    }

    /// <summary>A program, and how it will be used. Drivers may compile a program again for each kind of use.</summary>
    /// <param name="Shader">Null for the built-in shaders.</param>
    /// <param name="IsForTarget">True for drawing into a render target, false for the screen.</param>
    private readonly record struct ProgramUse(Shader? Shader, Needs Features, bool IsForTarget = false, bool IsErasing = false);
}
