using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Story;

/// <summary>
/// Paints the moving pictures of a comic. Each frame is painted anew from back to front, depending on the time since the panel appeared.
/// Positions are in design pixels from the upper left corner of the page.
/// </summary>
public abstract partial class ComicStage
{
    // Position and size of the picture on the page.
    public const float PX = 28, PictureLeft = PX;
    public const float PY = 96, PictureTop = PY;
    public const float PW = 694, PictureWidth = PW;
    public const float PH = 1130, PictureHeight = PH;

    /// <summary>Centre of the magic circle.</summary>
    protected const float CX = 375, CY = 1026;
    /// <summary>Centre of the picture.</summary>
    protected const float MidX = 375, MidY = 661;

    /// <summary>How fast a new panel fades in from the dark. Change of opacity per second.</summary>
    private const float CurtainFadePerSecond = 3.5f;

    private static readonly Color CurtainColor = Color.FromBytes(20, 12, 20);
    private static readonly Rect PictureArea = new(0, 0, PictureWidth, PictureHeight);

    private int currentPanel = -1;
    private float curtainOpacity;
    private DrawList drawList = null!;

    /// <summary>Seconds since the panel appeared.</summary>
    protected float t;

    /// <inheritdoc cref="t"/>
    protected float SecondsInPanel => t;

    /// <summary>Moves everything that is drawn afterwards in this frame. Used to shake the picture.</summary>
    protected Vector2 offset;

    /// <summary>Largest offset since the current shaking began.</summary>
    private Vector2 largestShakeOffset;

    /// <summary>The part of the picture to show, in shares of its size. It leaves out the edges that are empty while the picture shakes.</summary>
    public Rect VisiblePart => Engine.Drawing.Rect.FromEdges(
        largestShakeOffset.X / PictureWidth, largestShakeOffset.Y / PictureHeight,
        1 - largestShakeOffset.X / PictureWidth, 1 - largestShakeOffset.Y / PictureHeight);

    public void Init()
    {
        MakeCats();
        OnInit();
    }

    public void Go(int panelIndex)
    {
        (currentPanel, curtainOpacity) = (panelIndex, 1);
        crumbs.Clear();
        OnGo(panelIndex);
    }

    /// <summary>Paints the current panel. "time" is in seconds after the panel appeared.</summary>
    public void Tick(RenderTarget picture, float time, float dt)
    {
        t = time;
        // DrawCut paints the panel. It sets an offset if the picture shakes in this frame.
        offset = default;
        foreach (var figure in figures) figure.Advance(dt);
        drawList = picture.BeginDrawing(PictureArea, Color.Black);
        DrawCut(currentPanel, dt);
        // Remember the largest offset since the picture began to shake. VisiblePart cuts off this much at the edges.
        var isShaking = offset != default;
        largestShakeOffset = isShaking ? Vector2.Max(largestShakeOffset, Vector2.Abs(offset)) : default;
        // The curtain, which covers the picture at the start of a panel, doesn't shake.
        offset = default;
        if (curtainOpacity > 0) Shade(CurtainColor, curtainOpacity);
        curtainOpacity = MathF.Max(0, curtainOpacity - CurtainFadePerSecond * dt);
        picture.EndDrawing();
    }

    protected virtual void OnInit() { }

    protected virtual void OnGo(int panelIndex) { }

    protected abstract void DrawCut(int panelIndex, float dt);

    protected static float Clamp(float value) => Math.Clamp(value, 0, 1);

    /// <summary>Easing curve from 0 to 1 that starts fast and slows down.</summary>
    protected static float Ease(float progress) => 1 - MathF.Pow(1 - Clamp(progress), 3);

    /// <summary>Returns a sequence of random numbers that is the same for the same seed on every device.</summary>
    public static RandomSequence Rnd(int seed) => new(seed);

    /// <summary>A repeatable sequence of random numbers from 0 to 1.</summary>
    public struct RandomSequence(long state)
    {
        public float Next()
        {
            state = state * 16807 % 2147483647;
            return state / 2147483648f;
        }
    }

    /// <summary>Converts a point of the page into a point of the picture.</summary>
    private Vector2 PageToPicture(float x, float y) => new(x + offset.X - PictureLeft, PictureTop + PictureHeight - y - offset.Y);
}
