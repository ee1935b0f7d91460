using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.World.Light;

/// <summary>
/// The dark of the cave: a tinted dusk that lights open, the fog over all that was never seen, and the night that closes in
/// around the hero. Radii are design pixels, so light looks the same at any zoom.
/// </summary>
public sealed partial class FieldDarkness : Component
{
    private const float DefaultClearRadius = 140, DefaultDarkRadius = 360, DefaultNightOpacity = 1;

    private static readonly List<Vector4> extraLights = [];

    private static readonly StaticReset Resets = new(() =>
    {
        VigOn = true;
        VigR0 = DefaultClearRadius;
        VigR1 = DefaultDarkRadius;
        VigA = DefaultNightOpacity;
        extraLights.Clear();
    });

    /// <summary>What colours the view in this frame: a shape of this size in its middle, or all of it.</summary>
    private readonly List<(Color Color, Sprite? Shape, float Size)> viewTints = [];

    private GameField field = null!;
    private Camera? camera;

    /// <summary>Whether the night closes in around the hero.</summary>
    public static bool VigOn { get; set; } = true;

    /// <summary>Within this radius all is clear.</summary>
    public static float VigR0 { get; set; } = DefaultClearRadius;

    /// <summary>From this radius on all is black.</summary>
    public static float VigR1 { get; set; } = DefaultDarkRadius;

    /// <summary>How deep the night is.</summary>
    public static float VigA { get; set; } = DefaultNightOpacity;

    /// <summary>Lights for this frame: x and y in the world, radius in design pixels, strength. Gone after one picture.</summary>
    public static List<Vector4> ExtraLights => extraLights;

    /// <summary>The light around the hero is that of the worn lantern.</summary>
    public static void VigReset()
    {
        var worn = LanternBalance.Worn;
        VigOn = true;
        VigR0 = worn?.In ?? LanternBalance.NoneIn;
        VigR1 = worn?.Out ?? LanternBalance.NoneOut;
        VigA = 1;
    }

    /// <summary>
    /// Colours the whole view, the dark too, for this frame: weather and ailments. It costs next to nothing, since the dark is
    /// drawn anyway.
    /// </summary>
    /// <param name="color">Its alpha is the strength.</param>
    /// <param name="shape">Colours only its shape, in the middle of the view.</param>
    /// <param name="size">How high the shape is, in world units.</param>
    public void Veil(Color color, Sprite? shape = null, float size = 0) => viewTints.Add((color, shape, size));

    protected override int ScriptOrder => ScriptOrders.Darkness;

    /// <summary>The hero and the world stand by now.</summary>
    public void Init(GameField gameField)
    {
        field = gameField;
        camera = gameField.FieldCamera?.Camera ?? Camera.Main;
        VigReset();
        LanternBalance.WornChanged += VigReset;
        field.Sight!.Seen += (_, _) => isFogOutdated = true;
        field.World!.CellChanged += (_, _) => isFogOutdated = true;
        quad = new SceneObject("Dark", Object).Add<MeshView>(static q =>
        {
            q.Mesh = Mesh.UnitQuad("FxQuad");
            q.Order = DrawOrders.Darkness;
        });
        // What the darkness hides isn't drawn, so the empty picture must look like it.
        if (camera != null) camera.Background = NightColor;
    }

    protected override void OnLateUpdate()
    {
        if (field?.Hero == null || camera == null) return;
        var shrines = field.Shrines;
        var cut = shrines is { CutAtGate: true };
        if (isGateCutscene != cut)
        {
            (isGateCutscene, isFogOutdated) = (cut, true);
            fogUpdateDelay = 0;
        }
        isNightShown = VigOn && (cut || shrines is not { InCut: true });
        UpdateFog();
        CollectLights();
        UpdateOpenings();
        DrawDarkness();
    }

    protected override void OnDestroyed()
    {
        LanternBalance.WornChanged -= VigReset;
        if (camera != null) camera.Openings.IsEnabled = false;
        fogTexture.Dispose();
        darknessTarget?.Dispose();
        nightTarget?.Dispose();
        nightSprite?.Texture.Dispose();
    }
}
