using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Tests.Support;

/// <summary>Base class for tests that draw without a window. A world unit is 10 pixels, and the lower left corner of the view is (0, 0).</summary>
[Trait("Needs", "Pictures")]
public abstract class PictureTest : GameTest
{
    protected const float PixelsPerUnit = 10;

    // Creating an OpenGL context takes longer than all these tests together. They share one, and each test uses it on its own thread.
    private static readonly Lazy<GlContext> SharedContext = new(() =>
    {
        var made = GlContext.CreateOffscreen(ScreenWidthPx, ScreenHeightPx);
        made.ReleaseFromThread();
        return made;
    });

    // The widest screen that is filled without black margins.
    private const int ScreenWidthPx = 100, ScreenHeightPx = 178;
    private readonly RenderTarget picture;

    protected PictureTest(int width = 100, int height = 80)
    {
        SharedContext.Value.MakeCurrent();
        // This driver has no newer functions than the oldest drivers of our players. So these tests notice when the game calls one.
        Renderer = new Renderer(OldOpenGlDriver.FindFunction);
        picture = new RenderTarget(width, height, "picture");
        var eye = new SceneObject("camera", SceneTree.SceneRoot);
        Camera = eye.Add<Camera>(c =>
        {
            c.Target = picture;
            c.ViewHalfHeight = height / PixelsPerUnit / 2;
            c.Background = Color.Black;
        });
        eye.Position = new Vector2(width, height) / PixelsPerUnit / 2;
    }

    protected Renderer Renderer { get; }

    protected Camera Camera { get; }

    /// <summary>Draws a frame and returns its pixels. Set LAMPWARREN_PICTURES to a folder to save them there.</summary>
    protected Texture DrawFrame([System.Runtime.CompilerServices.CallerMemberName] string fileName = "")
    {
        Renderer.Draw();
        picture.DownloadPixels();
        if (Environment.GetEnvironmentVariable("LAMPWARREN_PICTURES") is { Length: > 0 } folder)
            PictureFile.WritePng(picture, Path.Combine(folder, fileName + ".png"));
        return picture;
    }

    /// <summary>Makes the camera draw to the window, for tests of <see cref="Renderer.TakeScreenshot"/>. Units and origin stay the same.</summary>
    protected void SwitchCameraToWindow()
    {
        Screen.FitToWindow(ScreenWidthPx, ScreenHeightPx);
        Camera.Target = null;
        Camera.ViewHalfHeight = ScreenHeightPx / PixelsPerUnit / 2;
        Camera.Object.Position = new Vector2(ScreenWidthPx, ScreenHeightPx) / PixelsPerUnit / 2;
    }

    /// <summary>Returns the pixel at a point in world units.</summary>
    protected static Pixel GetPixel(Texture picture, float x, float y) => picture[(int)(x * PixelsPerUnit), (int)(y * PixelsPerUnit)];

    public override void Dispose()
    {
        base.Dispose();
        Renderer.Dispose();
        SharedContext.Value.ReleaseFromThread();
        GC.SuppressFinalize(this);
    }
}
