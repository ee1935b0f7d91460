using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Silk.NET.OpenGL;

namespace Lampwarren.Engine.Drawing;

/// <summary>Draws the frames with OpenGL. Its context must be current on this thread.</summary>
public sealed unsafe partial class Renderer : IDisposable
{
    private static readonly Color ColorOfBarsAroundGame = Color.FromBytes(14, 11, 18);
    private readonly GL gl;
    private DateTime lastComputerSleepCheck = Clock.UtcNow;
    private bool hasJustReloadedTextures;

    /// <param name="findFunction">Returns the address of the OpenGL function with the given name.</param>
    public Renderer(Func<string, nint> findFunction)
    {
        if (Current != null) throw new InvalidOperationException("a renderer is running already");
        gl = GL.GetApi(findFunction);
        SharedPages.Reset();
        MakeBuffers();
        gl.Enable(EnableCap.Blend);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        Current = this;
    }

    /// <summary>The running renderer. Null when the game runs without a graphics card.</summary>
    public static Renderer? Current { get; private set; }

    public int DrawCallCount { get; private set; }

    /// <summary>Name of the graphics card, as the driver reports it.</summary>
    public string DeviceName => gl.GetStringS(StringName.Renderer) ?? "";

    /// <summary>
    /// Returns whether the computer has slept since the last call. Then render targets are empty, and all textures are uploaded again when they are drawn.
    /// </summary>
    public bool ReloadTexturesIfComputerSlept()
    {
        // While the computer sleeps, or another user has the screen, some graphics cards lose everything that was uploaded or drawn. A gap of a second between
        // two calls is the only sign of that. Measure it by the calendar, because the game's clock stops during the sleep.
        var now = Clock.UtcNow;
        var gap = now - lastComputerSleepCheck;
        lastComputerSleepCheck = now;
        // Uploading everything may itself take over a second and look like another gap. So never do it in two frames in a row.
        hasJustReloadedTextures = !hasJustReloadedTextures && gap.Duration() >= TimeSpan.FromSeconds(1);
        if (hasJustReloadedTextures) SharedPages.Reset();
        return hasJustReloadedTextures;
    }

    /// <summary>Draws all cameras and screen layers into the part of the window that <see cref="Screen"/> describes.</summary>
    public void Draw()
    {
        // First record everything in this list, and then draw the list.
        var list = DrawList.ForNextFrame;
        Shader.Globals.Set("_Time", Clock.Time.GetSecondsInCycle(Shader.ClockCycleSeconds));
        DrawCallCount = 0;
        Camera.RecordAll(list);
        ScreenLayer.RecordAll(list);
        ClearBarsAroundGame();
        DrawRecorded(list);
        // Prepare one thing that will be needed soon. If it were prepared only at its first use, that frame would stutter.
        PrepareNextTextureOrProgram();
        // No recorded triangle uses the textures any more, so unused ones can be removed now.
        SharedPages.FreeUnusedAreas();
        DeleteUnusedTextures();
    }

    /// <summary>Lets the graphics card begin now. Otherwise it might wait until the window shows the frame.</summary>
    public void Flush() => gl.Flush();

    /// <summary>Waits until the graphics card has drawn everything. Use it for measuring.</summary>
    public void WaitUntilDrawn() => gl.Finish();

    /// <summary>Returns the last drawn frame without the bars around the game. Call it before the window shows the frame.</summary>
    public Texture TakeScreenshot()
    {
        var texture = new Texture(Screen.Width, Screen.Height, "screenshot");
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        fixed (byte* bytes = texture.Bytes)
        {
            gl.ReadPixels(Screen.LeftMarginPx, Screen.BottomMarginPx, (uint)Screen.Width, (uint)Screen.Height, GLEnum.Rgba, GLEnum.UnsignedByte, bytes);
        }
        // The alpha of a window has no meaning, but the image must be opaque.
        foreach (ref var pixel in texture.Pixels) pixel = pixel with { A = 255 };
        return texture;
    }

    public void Dispose()
    {
        if (Current != this) return;
        TexturesToUpload.Clear();
        Current = null;
        DrawList.ForNextFrame.Reset();
        SharedPages.Reset();
        DeleteUnusedTextures();
        gl.Dispose();
    }

    internal void ReadPixels(RenderTarget target)
    {
        // What was recorded for the target in this frame may not have reached the graphics card yet. So draw it now.
        DrawRecorded(DrawList.ForNextFrame);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, GetDeviceTexture(target).Framebuffer);
        fixed (byte* bytes = target.Bytes)
            gl.ReadPixels(0, 0, (uint)target.Width, (uint)target.Height, GLEnum.Rgba, GLEnum.UnsignedByte, bytes);
        // The renderer multiplies colours by their alpha. Undo this by dividing, with correct rounding.
        foreach (ref var pixel in target.Pixels)
        {
            if (pixel.A is 0 or 255) continue;
            int a = pixel.A, half = a / 2;
            pixel = new Pixel(Unpremultiply(pixel.R), Unpremultiply(pixel.G), Unpremultiply(pixel.B), pixel.A);
            byte Unpremultiply(byte value) => (byte)Math.Min((value * 255 + half) / a, 255);
        }
    }

    private void ClearBarsAroundGame()
    {
        if (Screen.Width == Screen.WindowWidth && Screen.Height == Screen.WindowHeight) return;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Disable(EnableCap.ScissorTest);
        gl.ClearColor(ColorOfBarsAroundGame.R, ColorOfBarsAroundGame.G, ColorOfBarsAroundGame.B, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }
}
