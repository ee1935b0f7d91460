using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Silk.NET.OpenGL;

namespace Lampwarren.Engine.Drawing;

/// <summary>Draws the scene with an OpenGL context that is current on this thread.</summary>
public sealed unsafe partial class Renderer : IDisposable
{
    private static readonly Color Margins = Color.Bytes(14, 11, 18);
    private readonly GL gl;
    private DateTime askedAt = Clock.UtcNow;
    private bool woke;

    /// <param name="find">Finds an OpenGL function by its name.</param>
    public Renderer(Func<string, nint> find)
    {
        if (Current != null) throw new InvalidOperationException("a renderer is running already");
        gl = GL.GetApi(find);
        Pages.Reset();
        MakeBuffers();
        gl.Enable(EnableCap.Blend);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        Current = this;
    }

    /// <summary>Null while nothing is really drawn.</summary>
    public static Renderer? Current { get; private set; }

    /// <summary>Draw calls of the last frame.</summary>
    public int DrawCalls { get; private set; }

    /// <summary>Who draws, as the driver names it.</summary>
    public string Device => gl.GetStringS(StringName.Renderer) ?? "";

    /// <summary>
    /// Whether a second or more has passed since the last frame asked. While the computer sleeps, or another user or console has the
    /// screen, some cards lose what was drawn or copied on them: all goes up again, and no target holds its picture
    /// (<see cref="RenderTarget.Holds"/>).
    /// </summary>
    public bool Woke()
    {
        // By the calendar: the steady clock stops while the computer sleeps.
        var pause = Clock.UtcNow - askedAt;
        askedAt += pause;
        // The frame that brings all up again may take a second itself.
        woke = !woke && pause.Duration() >= TimeSpan.FromSeconds(1);
        if (woke) Pages.Reset();
        return woke;
    }

    /// <summary>Draws all cameras and screen layers into the window, the picture where <see cref="Screen"/> says.</summary>
    public void Draw()
    {
        var list = DrawList.Frame;
        Shader.Globals.Set("_Time", Clock.Time.Lap(Shader.Lap));
        DrawCalls = 0;
        Camera.FilmAll(list);
        ScreenLayer.FilmAll(list);
        ClearMargins();
        Carry(list);
        MakeOneReady();
        Pages.Tidy();
        DeleteForgotten();
    }

    /// <summary>The card begins to draw now, and not only when the window shows the frame.</summary>
    public void Send() => gl.Flush();

    /// <summary>Waits until everything is really drawn, for measuring.</summary>
    public void Finish() => gl.Finish();

    /// <summary>The picture of the last <see cref="Draw"/>, without margins; call it before the window shows the frame.</summary>
    public Texture Screenshot()
    {
        var texture = new Texture(Screen.Width, Screen.Height, "screenshot");
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        fixed (byte* bytes = texture.Bytes)
        {
            gl.ReadPixels(Screen.Left, Screen.Bottom, (uint)Screen.Width, (uint)Screen.Height, GLEnum.Rgba,
                GLEnum.UnsignedByte, bytes);
        }
        foreach (ref var pixel in texture.Pixels) pixel = pixel with { A = 255 };
        return texture;
    }

    public void Dispose()
    {
        if (Current != this) return;
        Expected.Clear();
        Current = null;
        DrawList.Frame.Clear();
        Pages.Reset();
        DeleteForgotten();
        gl.Dispose();
    }

    /// <summary>Draws what was recorded for targets so far, then copies this one's pixels.</summary>
    internal void Read(RenderTarget target)
    {
        Carry(DrawList.Frame);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, DeviceOf(target).Framebuffer);
        fixed (byte* bytes = target.Bytes)
            gl.ReadPixels(0, 0, (uint)target.Width, (uint)target.Height, GLEnum.Rgba, GLEnum.UnsignedByte, bytes);
        foreach (ref var pixel in target.Pixels)
        {
            if (pixel.A is 0 or 255) continue;
            int a = pixel.A, half = a / 2;
            pixel = new Pixel(Straight(pixel.R), Straight(pixel.G), Straight(pixel.B), pixel.A);
            byte Straight(byte value) => (byte)Math.Min((value * 255 + half) / a, 255);
        }
    }

    private void ClearMargins()
    {
        if (Screen.Width == Screen.WindowWidth && Screen.Height == Screen.WindowHeight) return;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Disable(EnableCap.ScissorTest);
        gl.ClearColor(Margins.R, Margins.G, Margins.B, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }
}
