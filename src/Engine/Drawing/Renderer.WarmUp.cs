using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Lampwarren.Engine.Drawing;

// Compiles shader programs and uploads expected textures one by one during the first frames. If that happened only when they
// are first needed, the game would stutter.
public sealed unsafe partial class Renderer
{
    private static readonly ConcurrentQueue<Texture> TexturesToUpload = new();
    private readonly Queue<(Shader? Shader, Needs Needs, bool Erases, bool OnTarget)> programsToPrepare = new();

    /// <summary>Queues all shaders, so that each of the next frames prepares one. Call it while the first scene has little to do.</summary>
    public void WarmUp()
    {
        foreach (var onTarget in new[] { false, true })
        {
            foreach (var needs in new[] { Needs.None, Needs.SharpPixels, Needs.Fill | Needs.SharpPixels, Needs.Standalone | Needs.RenderTarget })
                programsToPrepare.Enqueue((null, needs, false, onTarget));
        }
        programsToPrepare.Enqueue((null, Needs.None, true, true));
        foreach (var needs in new[] { Needs.Standalone, Needs.Mask }) programsToPrepare.Enqueue((null, DrawList.AddCommonFeatures(needs), false, false));
        foreach (var shader in Shader.All())
            programsToPrepare.Enqueue((shader, DrawList.AddCommonFeatures(shader.IsForStandaloneTextures ? Needs.Standalone : Needs.None, isBuiltIn: false), false, false));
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
            if (!texture.IsAlive || texture.ReadyGeneration == SharedPages.Generation) continue;
            SharedPages.Prepare(texture);
            return;
        }
        if (!programsToPrepare.TryDequeue(out var next)) return;
        // Drivers finish compiling a program only when it first draws something, so draw a triangle without any area.
        // Drivers without a graphics card compile again at the first depth test, and again at the first texture whose width is a
        // power of two. So use the depth test and the same texture width as the game will.
        FillBuffers([default], [0, 0, 0]);
        using var dummy = new RenderTarget(next.Shader is { IsForStandaloneTextures: true } ? SharedPages.Width : 3, 3, "practice");
        if (next.Shader != null) SetDepthMode(DepthMode.OnlyInOpenings);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, next.OnTarget ? GetDeviceTexture(dummy).Framebuffer : 0);
        gl.UseProgram(GetProgram(next.Shader, next.Needs).Handle);
        gl.BlendFunc(next.Erases ? BlendingFactor.Zero : BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        Bind(TextureUnit.Texture0, dummy);
        gl.DrawElements(PrimitiveType.Triangles, 3, DrawElementsType.UnsignedInt, null);
        // Unbind the target: macOS shows no frame while one is bound.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        if (programsToPrepare.Count == 0) ReleaseCompiler();
    }
}
