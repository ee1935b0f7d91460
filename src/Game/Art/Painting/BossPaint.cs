using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Art.Painting;

/// <summary>
/// Paints shapes, sprites and texts into the world, anew in every frame: call <see cref="BeginFrame"/>, draw into the
/// layers, call <see cref="EndFrame"/>. Places and sizes are design pixels from <see cref="Org"/>, y up; angles are
/// radians, anticlockwise.
/// </summary>
public sealed partial class BossPaint : Drawable
{
    /// <summary>A circle on the ground is so much lower than it is wide.</summary>
    public const float FloorY = GameUnits.GroundYScale;

    private const float CellPx = GameUnits.HtmlCellPx;

    // However much is painted on the floor, figures stand on it.
    private const int LastFloorOrder = -1;

    private static readonly StaticReset Resets = new(() => paintMat = null);
    private static Material? paintMat;

    private readonly List<Layer> actors = [];
    private int actorUsed;
    private bool toldAsleep;

    public BossPaint()
    {
        Floor = new Layer(this, DrawOrders.PainterFloor, LastFloorOrder);
        Over = new Layer(this, DrawOrders.PainterOverlay, int.MaxValue);
    }

    /// <summary>Where (0, 0) lies in the world, in design pixels. Set it before a frame begins.</summary>
    public Vector2 Org { get; set; }

    /// <summary>Under all figures.</summary>
    public Layer Floor { get; }

    /// <summary>Above the field.</summary>
    public Layer Over { get; }

    /// <summary>None: what is painted has places of its own, wherever the object stands.</summary>
    public override Rect LocalBounds => default;

    // A boss is a group of its own; what it paints lies under and over everybody.
    protected override bool ShouldIgnoreGroups => true;

    /// <summary>A painter on an object of its own, which must be part of the scene: else nobody would see it.</summary>
    /// <param name="name">Of the object.</param>
    /// <param name="under">What it ends with; it doesn't move with it.</param>
    /// <param name="material">See <see cref="Init"/>.</param>
    public static BossPaint Create(string name, SceneObject under, Material? material = null)
    {
        var made = new SceneObject(name, under).Add<BossPaint>();
        made.Init(material);
        return made;
    }

    public static Color C(string hex) => Color.Parse(hex);

    /// <param name="r">0 to 255, like green and blue.</param>
    /// <param name="g">Green.</param>
    /// <param name="b">Blue.</param>
    /// <param name="a">0 to 1.</param>
    public static Color Rgba(float r, float g, float b, float a) => new(r / 255, g / 255, b / 255, a);

    /// <summary>The colour with its alpha multiplied.</summary>
    public static Color A(Color c, float a) => c.Fade(a);

    /// <param name="material">Taken only where the usual one is missing.</param>
    public void Init(Material? material = null)
    {
        if (paintMat == null && Shader.Find("Lampwarren/SpriteDefault") is { } shader)
            paintMat = new Material(shader, "BossPaint");
        Material = paintMat ?? material;
    }

    public void BeginFrame()
    {
        Forget();
        Floor.Begin(0, 0);
        Over.Begin(0, 0);
        actorUsed = 0;
    }

    /// <summary>A layer that stands among the figures at this point, which is in front of all that is higher.</summary>
    public Layer Actor(float px, float py) => Next(DrawOrders.Figures, px, py);

    /// <summary>A layer of another order, for what lies between floor, figures and overlay.</summary>
    public Layer Plane(int order) => Next(order, 0, 0);

    public void EndFrame()
    {
        CloseShapes();
        if (!toldAsleep && Object is { IsAlive: true, IsInScene: false })
        {
            Log.Error($"{Object} paints outside the scene, where nobody can see it");
            toldAsleep = true;
        }
        for (var i = actorUsed; i < actors.Count; i++) actors[i].Hide();
    }

    /// <summary>Wipes away what was painted.</summary>
    public void Clear()
    {
        BeginFrame();
        EndFrame();
    }

    /// <summary>To world units.</summary>
    public Vector2 U(float x, float y) => (Org + new Vector2(x, y)) / CellPx;

    /// <summary>From world units.</summary>
    public Vector2 Px(Vector2 u) => u * CellPx - Org;

    private Layer Next(int order, float px, float py)
    {
        if (actorUsed == actors.Count) actors.Add(new Layer(this, order, int.MaxValue));
        var layer = actors[actorUsed++];
        layer.BaseOrder = order;
        layer.Begin(px, py);
        return layer;
    }
}
