using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Art.Painting;

// A frame is painted like this:
//   1. BeginFrame discards everything from the last frame.
//   2. Shapes, sprites and texts are painted into layers. Floor is below all figures, Over is above the field. Actor returns a layer that
//      is sorted among the figures, AddLayer one with any other draw order.
//   3. EndFrame completes the frame.

/// <summary>
/// Paints shapes, sprites and texts into the world. Everything is painted again in each frame. Positions and sizes are design pixels,
/// counted from <see cref="Org"/> to the right and upwards. Angles are radians, anticlockwise.
/// </summary>
public sealed partial class BossPaint : Drawable
{
    /// <summary>Height of a circle on the ground, as a share of its width.</summary>
    public const float FloorY = GameUnits.GroundYScale;

    private const float PxPerUnit = GameUnits.HtmlCellPx; // Design pixels per world unit. "Html" in a name means design pixels.

    // Figures have a higher order, so that they always cover the floor, however many items are painted there.
    private const int MaxFloorDrawOrder = -1;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => sharedMaterial = null);
    private static Material? sharedMaterial;

    private readonly List<Layer> pooledLayers = [];
    private int usedLayerCount;
    private bool hasWarnedAboutMissingScene;

    public BossPaint()
    {
        Floor = new Layer(this, DrawOrders.EffectsOnFloor, MaxFloorDrawOrder);
        Over = new Layer(this, DrawOrders.EffectsAboveField, int.MaxValue);
    }

    /// <summary>World position of the point (0, 0) of all layers, in design pixels. Set it before a frame begins.</summary>
    public Vector2 Org { get; set; }

    public Layer Floor { get; }

    public Layer Over { get; }

    /// <summary>Empty, because nobody needs the bounds: AddTo adds all painted items to the draw list, even those outside of the view.</summary>
    public override Rect LocalBounds => default;

    // The parts of a boss are sorted as one group. Its painter stays out, because Floor and Over must lie below and above all figures.
    protected override bool ShouldIgnoreSortGroups => true;

    /// <summary>Creates a painter with a scene object of its own. The object must be in the scene: otherwise nothing is visible.</summary>
    /// <param name="under">The parent. When it is destroyed, so is the painter. Its position doesn't matter.</param>
    public static BossPaint Create(string name, SceneObject under, Material? material = null)
    {
        var made = new SceneObject(name, under).Add<BossPaint>();
        made.Init(material);
        return made;
    }

    /// <summary>Returns the colour of a code such as "#ff9434".</summary>
    public static Color C(string hex) => Color.Parse(hex);

    /// <summary>Returns a colour. Red, green and blue are 0 to 255, alpha is 0 to 1.</summary>
    public static Color Rgba(float r, float g, float b, float a) => new(r / 255, g / 255, b / 255, a);

    /// <summary>Returns the colour with its opacity multiplied.</summary>
    public static Color A(Color c, float a) => c.Fade(a);

    /// <param name="material">Used only when the game's sprite shader is missing.</param>
    public void Init(Material? material = null)
    {
        if (sharedMaterial == null && Shader.Find("Lampwarren/SpriteDefault") is { } shader)
            sharedMaterial = new Material(shader, "BossPaint");
        Material = sharedMaterial ?? material;
    }

    public void BeginFrame()
    {
        DiscardPaintedItems();
        Floor.Begin(sortPointX: 0, sortPointY: 0);
        Over.Begin(sortPointX: 0, sortPointY: 0);
        usedLayerCount = 0;
    }

    /// <summary>Returns a layer that is sorted among the figures by this point on the ground. Figures farther down cover it.</summary>
    public Layer Actor(float px, float py) => TakePooledLayer(DrawOrders.Figures, px, py);

    /// <summary>Returns a layer with a draw order of its own, for things between the floor, the figures and the overlay.</summary>
    public Layer AddLayer(int order) => TakePooledLayer(order, sortPointX: 0, sortPointY: 0);

    public void EndFrame()
    {
        CloseOpenShapeGroup();
        if (!hasWarnedAboutMissingScene && Object is { IsAlive: true, IsInScene: false })
        {
            Log.Error($"{Object} isn't in the scene, so nothing that it paints is visible");
            hasWarnedAboutMissingScene = true;
        }
        for (var i = usedLayerCount; i < pooledLayers.Count; i++) pooledLayers[i].Hide();
    }

    public void Clear()
    {
        BeginFrame();
        EndFrame();
    }

    /// <summary>Converts a position in design pixels to world units.</summary>
    public Vector2 U(float px, float py) => (Org + new Vector2(px, py)) / PxPerUnit;

    /// <summary>Converts a position in world units to design pixels.</summary>
    public Vector2 Px(Vector2 units) => units * PxPerUnit - Org;

    private Layer TakePooledLayer(int order, float sortPointX, float sortPointY)
    {
        if (usedLayerCount == pooledLayers.Count) pooledLayers.Add(new Layer(this, order, int.MaxValue));
        var layer = pooledLayers[usedLayerCount++];
        layer.BaseOrder = order;
        layer.Begin(sortPointX, sortPointY);
        return layer;
    }
}
