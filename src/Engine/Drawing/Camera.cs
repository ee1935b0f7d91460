using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>Films the scene from its object's place, looking straight on.</summary>
public sealed class Camera : Component
{
    private static readonly List<Camera> Filming = [];

    /// <summary>The first running camera that films for the screen.</summary>
    public static Camera? Main
    {
        get
        {
            Camera? first = null;
            foreach (var camera in Filming)
                if (camera.Target == null && (first == null || camera.Order < first.Order)) first = camera;
            return first;
        }
    }

    /// <summary>Half the height of the view in units.</summary>
    public float HalfHeight { get; set; } = 5;

    /// <summary>Null films for the screen.</summary>
    public RenderTarget? Target { get; set; }

    public Color Background { get; set; }

    /// <summary>Films only what stands at or below this object; null films the scene, without what is on a stage.</summary>
    public SceneObject? Root { get; set; }

    /// <summary>Spares the drawing of what is covered anyway; only for cameras that film for the screen.</summary>
    public Openings Openings { get; } = new();

    /// <summary>
    /// Says for a point of the ground where groups and painters that stand there are sorted, in place of its y: for a world
    /// in which what is farther back isn't always covered.
    /// </summary>
    public Func<Vector2, float>? Depths { get; set; }

    /// <summary>Lower ones film first.</summary>
    public int Order { get; set; }

    /// <summary>Size of the picture in pixels.</summary>
    public int PixelWidth => Target?.Width ?? Screen.Width;

    public int PixelHeight => Target?.Height ?? Screen.Height;

    /// <summary>Width by height.</summary>
    public float Aspect => (float)PixelWidth / PixelHeight;

    /// <summary>What is in view, in world units.</summary>
    public Rect View => Rect.Around(Object.WorldPosition, new Vector2(2 * HalfHeight * Aspect, 2 * HalfHeight));

    /// <summary>(0, 0) is the lower left corner of the view, (1, 1) the upper right one.</summary>
    public Vector2 WorldToViewport(Vector2 world) => (world - View.Min) / View.Size;

    public Vector2 ViewportToWorld(Vector2 point) => View.Min + point * View.Size;

    /// <summary>In pixels of the picture, y up.</summary>
    public Vector2 WorldToScreen(Vector2 world) => WorldToViewport(world) * new Vector2(PixelWidth, PixelHeight);

    public Vector2 ScreenToWorld(Vector2 pixel) => ViewportToWorld(pixel / new Vector2(PixelWidth, PixelHeight));

    /// <summary>Films into the target now, whether the camera runs or not; for photographs.</summary>
    public void Film()
    {
        if (Target == null) throw new InvalidOperationException(Object + " has no target");
        if (Renderer.Current != null) DrawList.Frame.Film(this);
    }

    protected override void OnEnabled() => Filming.Add(this);

    protected override void OnDisabled() => Filming.Remove(this);

    /// <summary>Records what all running cameras see.</summary>
    internal static void FilmAll(DrawList list)
    {
        InOrder.Sort(Filming, static c => c.Order);
        var first = true;
        for (var i = 0; i < Filming.Count; i++)
        {
            var camera = Filming[i];
            list.Film(camera, clear: first || camera.Target != null);
            first &= camera.Target != null;
        }
    }
}
