using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>Renders the scene as seen from the position of its object, without perspective.</summary>
public sealed class Camera : Component
{
    private static readonly List<Camera> RunningCameras = [];

    /// <summary>The running camera with the lowest order among those that render to the screen.</summary>
    public static Camera? Main
    {
        get
        {
            Camera? first = null;
            foreach (var camera in RunningCameras)
                if (camera.Target == null && (first == null || camera.RenderOrder < first.RenderOrder)) first = camera;
            return first;
        }
    }

    /// <summary>Half the height of the visible area, in world units.</summary>
    public float ViewHalfHeight { get; set; } = 5;

    /// <summary>Texture that the camera renders into. Null renders to the screen.</summary>
    public RenderTarget? Target { get; set; }

    public Color Background { get; set; }

    /// <summary>Renders only this object and its descendants. Null renders the whole scene except what is below a <see cref="Stage"/>.</summary>
    public SceneObject? RootToDraw { get; set; }

    /// <summary>Holes in the darkness that covers the world. Covered things are drawn only there. Ignored with a <see cref="Target"/>.</summary>
    public HolesInDarkness AreasVisibleInDarkness { get; } = new();

    /// <summary>
    /// Returns the y by which things at this position on the ground are sorted. Those with a higher y are farther back. Null uses the
    /// position's own y. Set a function if that y doesn't tell which of two things is in front, for example a wall or a figure.
    /// </summary>
    public Func<Vector2, float>? GetSortY { get; set; }

    /// <summary>Cameras with a lower order render first.</summary>
    public int RenderOrder { get; set; }

    public int PixelWidth => Target?.Width ?? Screen.Width;

    public int PixelHeight => Target?.Height ?? Screen.Height;

    public float Aspect => (float)PixelWidth / PixelHeight;

    /// <summary>The visible area, in world units.</summary>
    public Rect View => Rect.Around(Object.WorldPosition, new Vector2(2 * ViewHalfHeight * Aspect, 2 * ViewHalfHeight));

    /// <summary>Converts a world position to viewport coordinates: (0, 0) is the lower left corner of the view, (1, 1) the upper right one.</summary>
    public Vector2 WorldToViewport(Vector2 world) => (world - View.Min) / View.Size;

    public Vector2 ViewportToWorld(Vector2 point) => View.Min + point * View.Size;

    /// <summary>Converts a world position to pixels of the rendered image, counted from its lower left corner.</summary>
    public Vector2 WorldToScreen(Vector2 world) => WorldToViewport(world) * new Vector2(PixelWidth, PixelHeight);

    public Vector2 ScreenToWorld(Vector2 pixel) => ViewportToWorld(pixel / new Vector2(PixelWidth, PixelHeight));

    /// <summary>Renders one image into the target now, even if the camera isn't running.</summary>
    public void RenderToTarget()
    {
        if (Target == null) throw new InvalidOperationException(Object + " has no target");
        if (Renderer.Current != null) DrawList.ForNextFrame.Record(this);
    }

    protected override void OnEnabled() => RunningCameras.Add(this);

    protected override void OnDisabled() => RunningCameras.Remove(this);

    internal static void RecordAll(DrawList list)
    {
        ShortLists.SortByOrder(RunningCameras, static c => c.RenderOrder);
        // Each render target is cleared before its camera draws. The screen is cleared only once, because several cameras can draw to it.
        var mustClearScreen = true;
        for (var i = 0; i < RunningCameras.Count; i++)
        {
            var camera = RunningCameras[i];
            list.Record(camera, clear: mustClearScreen || camera.Target != null);
            if (camera.Target == null) mustClearScreen = false;
        }
    }
}
