namespace Lampwarren.Engine.Drawing;

/// <summary>Draws the scene with an OpenGL context that is current on this thread.</summary>
public sealed class Renderer : IDisposable
{
    /// <param name="find">Finds an OpenGL function by its name.</param>
    public Renderer(Func<string, nint> find)
    {
    }

    /// <summary>Draw calls of the last frame.</summary>
    public int DrawCalls { get; private set; }

    /// <summary>Draws all cameras and screen layers into the window, the picture where <see cref="Platform.Screen"/> says.</summary>
    public void Draw()
    {
    }

    /// <summary>Waits until everything is really drawn, for measuring.</summary>
    public void Finish()
    {
    }

    /// <summary>The picture of the last <see cref="Draw"/>, without margins; call it before the window shows the frame.</summary>
    public Texture Screenshot() => new(1, 1, "screenshot");

    public void Dispose()
    {
    }
}
