using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Ui;

/// <summary>
/// Paints shapes into the mesh of a <see cref="UiPaint"/>. The origin is the upper left corner, y points down, and angles are clockwise
/// radians. Round shapes get a soft edge.
/// </summary>
public sealed partial class UiPainter
{
    public static readonly UiPainter Shared = new();

    private readonly Stack<Transform> transformStack = [];
    private readonly Stack<float> alphaStack = [];
    private Mesh mesh = new();
    private Rect canvasBounds;
    private Color tint;
    private Transform transform;

    /// <summary>Multiplies the opacity of everything that is painted afterwards.</summary>
    public float Alpha { get; set; }

    public float Width => canvasBounds.Width;

    public float Height => canvasBounds.Height;

    /// <summary>Width of a shape's soft edge before scaling. It is divided by the scale, otherwise enlarged shapes would look blurred.</summary>
    private float SoftEdgeWidth => 0.9f / MathF.Max(transform.LengthFactor, 0.05f);

    /// <summary>Starts a new drawing. The canvas is a rectangle in the mesh's coordinates, and the tint multiplies all colours.</summary>
    public void Begin(Mesh targetMesh, Rect canvas, Color targetTint)
    {
        mesh = targetMesh;
        canvasBounds = canvas;
        tint = targetTint;
        transform = Transform.Identity;
        Alpha = 1;
        transformStack.Clear();
        alphaStack.Clear();
    }

    /// <summary>Remembers the present transformation and opacity for <see cref="Restore"/>.</summary>
    public void Save()
    {
        transformStack.Push(transform);
        alphaStack.Push(Alpha);
    }

    public void Restore()
    {
        if (transformStack.Count > 0) (transform, Alpha) = (transformStack.Pop(), alphaStack.Pop());
    }

    public void Translate(float x, float y)
    {
        var t = transform;
        (transform.E, transform.F) = (t.E + t.A * x + t.C * y, t.F + t.B * x + t.D * y);
    }

    public void Rotate(float radians)
    {
        var (sin, cos) = MathF.SinCos(radians);
        var t = transform;
        (transform.A, transform.B) = (t.A * cos + t.C * sin, t.B * cos + t.D * sin);
        (transform.C, transform.D) = (t.C * cos - t.A * sin, t.D * cos - t.B * sin);
    }

    public void Scale(float sx, float sy)
    {
        var t = transform;
        (transform.A, transform.B, transform.C, transform.D) = (t.A * sx, t.B * sx, t.C * sy, t.D * sy);
    }

    private int AddVertex(float x, float y, Color color)
    {
        var p = transform.Apply(x, y);
        return mesh.AddVertex(new Vector2(canvasBounds.X + p.X, canvasBounds.Top - p.Y), (color * tint).Fade(Alpha));
    }

    private int AddVertex(Vector2 p, Color color) => AddVertex(p.X, p.Y, color);

    private void AddTriangle(int a, int b, int c) => mesh.AddTriangle(a, b, c);

    private static Color MakeTransparent(Color c) => c.WithAlpha(0);

    /// <summary>Converts the painter's coordinates to a point in the drawing's rectangle: x' = Ax + Cy + E, y' = Bx + Dy + F.</summary>
    private record struct Transform(float A, float B, float C, float D, float E, float F)
    {
        public static readonly Transform Identity = new(1, 0, 0, 1, 0, 0);

        /// <summary>Factor by which the transformation changes lengths: the geometric mean of its horizontal and vertical scale.</summary>
        public readonly float LengthFactor => MathF.Sqrt(MathF.Abs(A * D - B * C));

        public readonly Vector2 Apply(float x, float y) => new(A * x + C * y + E, B * x + D * y + F);
    }
}
