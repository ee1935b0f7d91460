using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Ui;

/// <summary>
/// Paints shapes into the mesh of a <see cref="UiPaint"/>. Coordinates count from its upper left corner, to the right and
/// downwards; angles turn clockwise. Round shapes get a soft edge.
/// </summary>
public sealed partial class UiPainter
{
    public static readonly UiPainter Shared = new();

    private readonly Stack<M> stack = [];
    private readonly Stack<float> alphaStack = [];
    private Mesh vh = new();
    private Rect rect;
    private Color tint;
    private M m;

    /// <summary>Multiplies the alpha of all that is painted.</summary>
    public float Alpha { get; set; }

    public float Width => rect.Width;

    public float Height => rect.Height;

    /// <summary>The soft edge is 0.9 wide on the screen, however much is scaled.</summary>
    private float Feather => 0.9f / MathF.Max(MathF.Sqrt(MathF.Abs(m.A * m.D - m.B * m.C)), 0.05f);

    public void Begin(Mesh v, Rect r, Color t)
    {
        vh = v;
        rect = r;
        tint = t;
        m = M.Identity;
        Alpha = 1;
        stack.Clear();
        alphaStack.Clear();
    }

    public void Save()
    {
        stack.Push(m);
        alphaStack.Push(Alpha);
    }

    public void Restore()
    {
        if (stack.Count > 0) (m, Alpha) = (stack.Pop(), alphaStack.Pop());
    }

    public void Translate(float x, float y) => (m.E, m.F) = (m.E + m.A * x + m.C * y, m.F + m.B * x + m.D * y);

    public void Rotate(float rad)
    {
        var (sin, cos) = MathF.SinCos(rad);
        (m.A, m.B, m.C, m.D) = (m.A * cos + m.C * sin, m.B * cos + m.D * sin, m.C * cos - m.A * sin, m.D * cos - m.B * sin);
    }

    public void Scale(float sx, float sy) => (m.A, m.B, m.C, m.D) = (m.A * sx, m.B * sx, m.C * sy, m.D * sy);

    private int V(float x, float y, Color c)
    {
        var p = m.Apply(x, y);
        return vh.AddVertex(new Vector2(rect.X + p.X, rect.Top - p.Y), (c * tint).Fade(Alpha));
    }

    private int V(Vector2 p, Color c) => V(p.X, p.Y, c);

    private void Tri(int a, int b, int c) => vh.AddTriangle(a, b, c);

    private static Color Clear(Color c) => c.WithAlpha(0);

    /// <summary>Where a point of the painter lies in the rectangle.</summary>
    private record struct M(float A, float B, float C, float D, float E, float F)
    {
        public static readonly M Identity = new(1, 0, 0, 1, 0, 0);

        public readonly Vector2 Apply(float x, float y) => new(A * x + C * y + E, B * x + D * y + F);
    }
}
