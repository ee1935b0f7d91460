using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Records all triangles of a frame in the order in which they are drawn. Triangles with the same shader, values and
/// standalone textures are drawn in one draw call. Textures up to the size of a shared page never cause another draw call.
/// </summary>
public sealed partial class DrawList
{
    private static readonly DrawList NextFrameList = new();
    private static readonly StaticFieldReset ResetBeforeNewGame = new(NextFrameList.Reset);

    private readonly SortList sorter = new();
    private Material? material;
    private ShaderValues? objectShaderValues;
    private Blend blend;
    private DepthMode depth;
    private Color overlayColor;
    private Rect clipRect;
    private bool hasClip;

    public static DrawList ForNextFrame => NextFrameList;

    /// <summary>A list that ignores everything. Render targets use it when there is no graphics card.</summary>
    internal static DrawList Dummy { get; } = new() { skipsDrawing = true };

    /// <summary>Material for what is drawn next. Null draws sprites with the default shader.</summary>
    public Material? Material
    {
        get => material;
        set
        {
            if (material == value) return;
            material = value;
            canExtendBatch = false;
        }
    }

    /// <summary>Shader values for what is drawn next. They override those of the material.</summary>
    public ShaderValues? ObjectShaderValues
    {
        get => objectShaderValues;
        set
        {
            if (objectShaderValues == value) return;
            objectShaderValues = value;
            canExtendBatch = false;
        }
    }

    public Blend Blend
    {
        get => blend;
        set
        {
            if (blend == value) return;
            blend = value;
            canExtendBatch = false;
        }
    }

    /// <summary>Colour painted over the shape of what is drawn next. Its alpha is the strength of the effect.</summary>
    public Color OverlayColor
    {
        get => overlayColor;
        set
        {
            if (overlayColor == value) return;
            overlayColor = value;
            canExtendBatch = false;
        }
    }

    internal DepthMode Depth
    {
        get => depth;
        set
        {
            if (depth == value) return;
            depth = value;
            canExtendBatch = false;
        }
    }

    /// <summary>Area that limits drawing, in units of the view. Null means no limit.</summary>
    public Rect? ClipRect
    {
        get => hasClip ? clipRect : null;
        set
        {
            hasClip = value.HasValue;
            clipRect = value.GetValueOrDefault();
        }
    }

    /// <summary>Size of a pixel in units of the view.</summary>
    public float ViewUnitsPerPixel { get; private set; } = 1;

    /// <summary>The area that the current pass shows, in units of the view.</summary>
    public Rect View { get; private set; }

    internal void Record(Camera camera, bool clear = true)
    {
        BeginPass(camera.Target, camera.PixelWidth, camera.View, clear ? camera.Background : null, yDown: false);
        isDrawingCameraOrLayer = true;
        // Darkness may cover the world, except in its holes, for example around lights. To save time, covered things are drawn only in these holes.
        var hasDepthBuffer = camera.Target == null; // It stores the holes. Render targets don't have one.
        var holes = hasDepthBuffer && camera.AreasVisibleInDarkness.IsEnabled ? camera.AreasVisibleInDarkness : null;
        if (holes != null)
        {
            Depth = DepthMode.WriteHoles;
            holes.Draw(this);
        }
        sorter.Draw(this, camera.View, camera.RootToDraw, holes, camera.GetSortY);
        isDrawingCameraOrLayer = false;
        EndPass();
    }

    internal void Record(ScreenLayer layer)
    {
        BeginPass(target: null, pixelWidth: Screen.Width, layer.View, clear: null, yDown: false);
        // Only one pass can be open at a time. So BeginPass throws if the layer tries to draw into a render target.
        isDrawingCameraOrLayer = true;
        try
        {
            layer.Draw(this);
        }
        catch (Exception e)
        {
            // The other layers must still be drawn.
            Log.Exception(e, layer.GetType().Name);
        }
        isDrawingCameraOrLayer = false;
        EndPass();
    }

    /// <summary>Resets material, values, blending, overlay colour, clip rectangle and mask.</summary>
    public void ResetState() => ResetStateTo(newMaterial: null, newValues: null);

    internal void ResetStateTo(Material? newMaterial, ShaderValues? newValues)
    {
        Material = newMaterial;
        ObjectShaderValues = newValues;
        Blend = Blend.Over;
        OverlayColor = default;
        hasClip = false;
        var hasMask = currentMaskNumber != 0;
        if (hasMask) EndMask();
    }
}
