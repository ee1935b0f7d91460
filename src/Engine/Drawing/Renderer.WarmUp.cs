using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Lampwarren.Engine.Drawing;

// Programs and pages are made ready one by one in the first frames; made when first needed they would tear the game.
public sealed unsafe partial class Renderer
{
    private static readonly ConcurrentQueue<Texture> Expected = new();
    private readonly Queue<(Shader? Shader, Needs Needs, bool Erases, bool OnTarget)> unready = new();

    /// <summary>Makes all shaders ready over the next frames, while the first scene has little to do.</summary>
    public void WarmUp()
    {
        foreach (var onTarget in new[] { false, true })
        {
            foreach (var needs in new[] { Needs.None, Needs.Crisp, Needs.Fill | Needs.Crisp, Needs.Alone | Needs.Target })
                unready.Enqueue((null, needs, false, onTarget));
        }
        unready.Enqueue((null, Needs.None, true, true));
        foreach (var needs in new[] { Needs.Alone, Needs.Mask }) unready.Enqueue((null, DrawList.Rounded(needs), false, false));
        foreach (var shader in Shader.All())
            unready.Enqueue((shader, DrawList.Rounded(shader.Apart ? Needs.Alone : Needs.None, plain: false), false, false));
    }

    internal static void Expect(Texture texture)
    {
        if (Current != null) Expected.Enqueue(texture);
    }

    /// <summary>A hint that OpenGL knows since 4.1; it frees megabytes in some drivers. The compiler starts again when it is needed.</summary>
    private void RestCompiler()
    {
        if (gl.GetInteger(GetPName.MajorVersion) * 10 + gl.GetInteger(GetPName.MinorVersion) >= 41) gl.ReleaseShaderCompiler();
    }

    private void MakeOneReady()
    {
        while (Expected.TryDequeue(out var texture))
        {
            if (!texture.Alive || texture.ReadyStamp == Pages.Stamp) continue;
            Pages.Prepare(texture);
            return;
        }
        if (!unready.TryDequeue(out var next)) return;
        // Drivers finish a program only when it first draws; this triangle has no size. Those that draw on the processor do so once
        // more for the first depth test, and for the first picture as wide as a power of two: both come here as in the cave.
        FillBuffers([default], [0, 0, 0]);
        using var practice = new RenderTarget(next.Shader is { Apart: true } ? Pages.Width : 3, 3, "practice");
        if (next.Shader != null) SetDepth(Depth.Covered);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, next.OnTarget ? DeviceOf(practice).Framebuffer : 0);
        gl.UseProgram(ProgramFor(next.Shader, next.Needs).Name);
        gl.BlendFunc(next.Erases ? BlendingFactor.Zero : BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        Bind(TextureUnit.Texture0, practice);
        gl.DrawElements(PrimitiveType.Triangles, 3, DrawElementsType.UnsignedInt, null);
        // macOS shows no frame while another target is bound.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        if (unready.Count == 0) RestCompiler();
    }
}
