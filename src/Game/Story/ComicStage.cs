using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Story;

/// <summary>
/// The moving picture behind a comic's cuts. Each frame of a cut is painted anew from the cut's time, in the order of the
/// calls. Places are design pixels of the page, to the right and down.
/// </summary>
public abstract partial class ComicStage
{
    /// <summary>The panel on the page.</summary>
    public const float PX = 28, PY = 96, PW = 694, PH = 1130;

    /// <summary>The middle of the magic circle, and of the panel.</summary>
    protected const float CX = 375, CY = 1026, MidX = 375, MidY = 661;

    /// <summary>How fast a cut opens out of the dark.</summary>
    private const float FadeSpeed = 3.5f;

    private static readonly Color Curtain = Color.FromBytes(20, 12, 20);
    private static readonly Rect Panel = new(0, 0, PW, PH);

    private int cut = -1;
    private float fade;
    private DrawList list = null!;

    /// <summary>Seconds since the cut began.</summary>
    protected float t;

    /// <summary>Moves whatever is drawn from now on in this frame.</summary>
    protected Vector2 offset;

    /// <summary>The farthest that this shaking has gone.</summary>
    private Vector2 shaken;

    /// <summary>The part of the picture to be shown, 0 to 1: while it shakes its edges are bare.</summary>
    public Rect Filled => Engine.Drawing.Rect.FromEdges(shaken.X / PW, shaken.Y / PH, 1 - shaken.X / PW, 1 - shaken.Y / PH);

    /// <summary>Brings the figures onto the stage.</summary>
    public void Init()
    {
        MakeCats();
        OnInit();
    }

    public void Go(int i)
    {
        (cut, fade) = (i, 1);
        dust.Clear();
        OnGo(i);
    }

    /// <summary>Paints the present cut as it is after so many seconds.</summary>
    public void Tick(RenderTarget picture, float time, float dt)
    {
        t = time;
        offset = default;
        foreach (var figure in figures) figure.Advance(dt);
        list = picture.Begin(Panel, Color.Black);
        DrawCut(cut, dt);
        shaken = offset == default ? default : Vector2.Max(shaken, Vector2.Abs(offset));
        offset = default;
        if (fade > 0) Shade(Curtain, fade);
        fade = MathF.Max(0, fade - FadeSpeed * dt);
        picture.End();
    }

    protected virtual void OnInit() { }

    protected virtual void OnGo(int i) { }

    protected abstract void DrawCut(int i, float dt);

    protected static float Clamp(float v) => Math.Clamp(v, 0, 1);

    protected static float Ease(float v) => 1 - MathF.Pow(1 - Clamp(v), 3);

    /// <summary>The same numbers for the same seed, on every device.</summary>
    public static Draws Rnd(int seed) => new(seed);

    /// <summary>Numbers from 0 to 1 in a fixed order.</summary>
    public struct Draws(long state)
    {
        public float Next()
        {
            state = state * 16807 % 2147483647;
            return state / 2147483648f;
        }
    }

    /// <summary>Where a point of the page lies in the picture.</summary>
    private Vector2 W(float x, float y) => new(x + offset.X - PX, PY + PH - y - offset.Y);
}
