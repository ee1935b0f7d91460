using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Tests.Support;

/// <summary>Draws real pictures without a window. One unit is 10 pixels, the view's lower left corner is (0, 0).</summary>
[Trait("Needs", "Pictures")]
public abstract class PictureTest : GameTest
{
    protected const float PixelsPerUnit = 10;

    // Making a context takes longer than all tests of it; each test borrows it for its own thread.
    private static readonly Lazy<GlContext> Context = new(() =>
    {
        var made = GlContext.CreateOffscreen(ScreenWidth, ScreenHeight);
        made.Release();
        return made;
    });

    // The broadest shape that needs no margins.
    private const int ScreenWidth = 100, ScreenHeight = 178;
    private readonly RenderTarget picture;

    protected PictureTest(int width = 100, int height = 80)
    {
        Context.Value.MakeCurrent();
        Renderer = new Renderer(OpenGl33.Find);
        picture = new RenderTarget(width, height, "picture");
        var eye = new SceneObject("camera", SceneTree.Scene);
        Camera = eye.Add<Camera>(c =>
        {
            c.Target = picture;
            c.HalfHeight = height / PixelsPerUnit / 2;
            c.Background = Color.Black;
        });
        eye.Position = new Vector2(width, height) / PixelsPerUnit / 2;
    }

    protected Renderer Renderer { get; }

    protected Camera Camera { get; }

    /// <summary>Draws a frame and returns its pixels; set LAMPWARREN_PICTURES to a folder to look at them.</summary>
    protected Texture Draw([System.Runtime.CompilerServices.CallerMemberName] string name = "")
    {
        Renderer.Draw();
        picture.ReadPixels();
        if (Environment.GetEnvironmentVariable("LAMPWARREN_PICTURES") is { Length: > 0 } folder)
            PictureFile.WritePng(picture, Path.Combine(folder, name + ".png"));
        return picture;
    }

    /// <summary>For what only the window can do: <see cref="Renderer.Screenshot"/> then shows the same units.</summary>
    protected void FilmForTheScreen()
    {
        Screen.Fit(ScreenWidth, ScreenHeight);
        Camera.Target = null;
        Camera.HalfHeight = ScreenHeight / PixelsPerUnit / 2;
        Camera.Object.Position = new Vector2(ScreenWidth, ScreenHeight) / PixelsPerUnit / 2;
    }

    /// <summary>The pixel at a point of the world.</summary>
    protected static Pixel At(Texture picture, float x, float y) => picture[(int)(x * PixelsPerUnit), (int)(y * PixelsPerUnit)];

    public override void Dispose()
    {
        base.Dispose();
        Renderer.Dispose();
        Context.Value.Release();
        GC.SuppressFinalize(this);
    }
}
