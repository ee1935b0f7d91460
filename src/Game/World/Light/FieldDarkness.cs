using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.World.Light;

// Three layers cover the cave: a tinted dusk that lights brighten, the fog over everything the hero never saw, and the night that
// closes in around him. OnLateUpdate prepares them in this order: fog, lights, openings (the parts of the view that aren't plain
// black), and last the texture that covers the screen. Each step has a file of its own.

/// <summary>Draws the darkness of the cave. Its radii are design pixels, so that light looks the same at any zoom.</summary>
public sealed partial class FieldDarkness : Component
{
    private const float DefaultClearRadiusPx = 140, DefaultFullNightStartRadiusPx = 360, DefaultNightOpacity = 1;

    /// <summary>Lights for the next frame only. X and Y are the position in the world, Z the radius in design pixels, W the strength.</summary>
    public static List<Vector4> ExtraLights { get; } = [];

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() =>
    {
        VigOn = true;
        VigR0 = DefaultClearRadiusPx;
        VigR1 = DefaultFullNightStartRadiusPx;
        VigA = DefaultNightOpacity;
        ExtraLights.Clear();
    });

    /// <summary>Tints of the view in this frame. Without a shape a tint covers the whole view.</summary>
    private readonly List<(Color Color, Sprite? Shape, float ShapeSizeCells)> viewTints = [];

    private GameField field = null!;
    private Camera? camera;

    // Settings of the night around the hero: whether there is one, the radius of the clear area, the radius from which it is black, and its opacity.
    public static bool VigOn { get; set; } = true;
    public static float VigR0 { get; set; } = DefaultClearRadiusPx;
    public static float VigR1 { get; set; } = DefaultFullNightStartRadiusPx;
    public static float VigA { get; set; } = DefaultNightOpacity;

    // Plain names for the settings above. Both radii are design pixels.
    private static bool IsNightEnabled => VigOn;
    private static float ClearRadiusPx => VigR0;
    private static float FullNightStartRadiusPx => VigR1;
    private static float NightOpacity => VigA;

    public static void VigReset() => ResetLightRadiusToLantern();

    private static void ResetLightRadiusToLantern()
    {
        var worn = LanternBalance.Worn;
        VigOn = true;
        VigR0 = worn?.In ?? LanternBalance.NoneIn;
        VigR1 = worn?.Out ?? LanternBalance.NoneOut;
        VigA = 1;
    }

    /// <summary>
    /// Tints the view in this frame, even where it is dark. For weather and ailments. This costs next to nothing, because it goes into
    /// the texture of the darkness, which is drawn anyway.
    /// </summary>
    /// <param name="color">Its alpha is the strength of the tint.</param>
    /// <param name="shape">If given, only this shape in the middle of the view is tinted.</param>
    /// <param name="shapeSizeCells">Width and height of the shape.</param>
    public void AddViewTint(Color color, Sprite? shape = null, float shapeSizeCells = 0) => viewTints.Add((color, shape, shapeSizeCells));

    protected override int UpdateOrder => UpdateOrders.Darkness;

    /// <summary>Call this when the hero and the world exist.</summary>
    public void Init(GameField gameField)
    {
        field = gameField;
        camera = gameField.FieldCamera?.Camera ?? Camera.Main;
        // The better the lantern, the farther away the night begins.
        ResetLightRadiusToLantern();
        LanternBalance.WornChanged += ResetLightRadiusToLantern;
        // The fog covers everything that the hero never saw. It changes when he sees something new, or when a wall breaks.
        field.Sight!.Seen += (_, _) => isFogOutdated = true;
        field.World!.CellChanged += (_, _) => isFogOutdated = true;
        // This rectangle shows the darkness over the whole view.
        darknessQuad = new SceneObject("Dark", Object).Add<MeshView>(static q =>
        {
            q.Mesh = Mesh.CreateUnitQuad("FxQuad");
            q.DrawOrder = DrawOrders.Darkness;
        });
        // Nothing is drawn where the night is black. The background shows there instead, so it must have the night's colour.
        if (camera != null) camera.Background = NightColor;
    }

    protected override void OnLateUpdate()
    {
        if (field?.Hero == null || camera == null) return;
        var shrines = field.Shrines;
        // While a gate opens, the camera shows it in a cutscene.
        var isAtGate = shrines is { CutAtGate: true };
        // The cutscene shows the surroundings of the gate without fog, so update the fog at once when it begins or ends.
        if (isGateCutscene != isAtGate)
        {
            (isGateCutscene, isFogOutdated) = (isAtGate, true);
            secondsUntilFogUpdate = 0;
        }
        // Cutscenes have no night, except those at gates.
        var isInCutscene = shrines is { InCut: true };
        isNightShown = IsNightEnabled && (isAtGate || !isInCutscene);
        UpdateFog();
        CollectLights();
        UpdateDarknessOpenings();
        DrawDarkness();
    }

    protected override void OnDestroyed()
    {
        LanternBalance.WornChanged -= ResetLightRadiusToLantern;
        // Without the darkness, the camera must draw everything again, not only what is seen through the holes in it.
        if (camera != null) camera.AreasVisibleInDarkness.IsEnabled = false;
        fogTexture.Dispose();
        wholeDarknessTarget?.Dispose();
        nightWithLightsTarget?.Dispose();
        nightSprite?.Texture.Dispose();
    }
}
