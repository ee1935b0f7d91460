using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Lampwarren.Engine.Drawing;

// Compiles shader programs and uploads expected textures one by one during the first frames. Otherwise the game would stutter when it first needs them.
public sealed unsafe partial class Renderer
{
    private static readonly ConcurrentQueue<Texture> TexturesToUpload = new();
    private readonly Queue<ProgramVariant> programsToPrepare = new();

    /// <summary>Queues all shaders, so that each of the next frames prepares one. Call it while the first scene has little to do.</summary>
    public void WarmUp()
    {
        // Each combination of features is a program of its own. Begin with the most important ones.
        Needs[] usualFeatures =
        [
            Needs.None, // smooth textures
            Needs.SharpPixels, // pixel art
            Needs.Overlay | Needs.SharpPixels, // pixel art that flashes or glows
            Needs.Standalone | Needs.RenderTarget, // render targets, which are never on a shared page
        ];
        // Drivers may compile a program once for drawing to the screen, and again for drawing into a render target.
        foreach (var isForTarget in new[] { false, true })
            foreach (var features in usualFeatures) programsToPrepare.Enqueue(new ProgramVariant(Shader: null, features, IsForRenderTarget: isForTarget));
        // Erasing parts of a render target, for example to cut holes for lamps into the darkness that covers the world.
        programsToPrepare.Enqueue(new ProgramVariant(Shader: null, Needs.None, IsForRenderTarget: true, IsErasing: true));
        // Large textures that aren't on a shared page, and sprites that are cut out by a mask. ChooseProgramFeatures returns the program that
        // DrawList will use for them, which has more features than they need.
        foreach (var features in new[] { Needs.Standalone, Needs.Mask })
            programsToPrepare.Enqueue(new ProgramVariant(Shader: null, DrawList.ChooseProgramFeatures(features)));
        // The shaders that have a file of their own.
        foreach (var shader in Shader.FindAll())
        {
            var features = shader.IsForStandaloneTextures ? Needs.Standalone : Needs.None;
            programsToPrepare.Enqueue(new ProgramVariant(shader, DrawList.ChooseProgramFeatures(features, usesBuiltInShader: false)));
        }
    }

    internal static void UploadSoon(Texture texture)
    {
        if (Current != null) TexturesToUpload.Enqueue(texture);
    }

    private void ReleaseCompiler()
    {
        // The shader compiler of some drivers keeps megabytes of memory. It starts again when it is needed. This function exists since OpenGL 4.1.
        if (gl.GetInteger(GetPName.MajorVersion) * 10 + gl.GetInteger(GetPName.MinorVersion) >= 41) gl.ReleaseShaderCompiler();
    }

    private void PrepareNextTextureOrProgram()
    {
        // This runs once in each frame and prepares only one thing, so that no frame takes noticeably longer.
        while (TexturesToUpload.TryDequeue(out var texture))
        {
            if (!texture.IsAlive || texture.IsUploadedOrQueued) continue;
            SharedPages.PlaceAndQueueUpload(texture);
            return;
        }
        if (programsToPrepare.TryDequeue(out var program)) WarmUpProgram(program);
    }

    private void WarmUpProgram(ProgramVariant program)
    {
        // Drivers finish compiling a program only when it first draws something, so draw a triangle without any area. Some drivers compile it again
        // when it first reads a texture whose width is a power of two, or first uses the depth test. So draw the triangle as the game will draw.
        FillBuffers([default], [0, 0, 0]);
        // Shaders for standalone textures read atlas pages, whose width is a power of two. For all others, use a width that isn't one.
        var textureWidth = program.Shader is { IsForStandaloneTextures: true } ? SharedPages.Width : 3;
        using var dummy = new RenderTarget(textureWidth, 3, "practice");
        // Shaders with a file of their own mostly draw things that are visible only in the holes of the darkness. The depth test skips the rest.
        if (program.Shader != null) SetDepthMode(DepthMode.OnlyInHoles);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, program.IsForRenderTarget ? GetDeviceTexture(dummy).Framebuffer : 0);
        gl.UseProgram(GetProgram(program.Shader, program.ShaderFeatures).Handle);
        gl.BlendFunc(program.IsErasing ? BlendingFactor.Zero : BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        Bind(TextureUnit.Texture0, dummy);
        gl.DrawElements(PrimitiveType.Triangles, 3, DrawElementsType.UnsignedInt, null);
        // Unbind the target: macOS shows no frame while one is bound.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        if (programsToPrepare.Count == 0) ReleaseCompiler();
    }

    /// <param name="Shader">Null for the built-in shaders.</param>
    private readonly record struct ProgramVariant(Shader? Shader, Needs ShaderFeatures, bool IsForRenderTarget = false, bool IsErasing = false);
}
