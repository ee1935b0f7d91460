using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Takes all triangles of a frame, in the order they are painted. What is drawn with the same shader, values and
/// textures goes out in one call; pictures up to a page's size share their pages, so they never part a run.
/// </summary>
public sealed partial class DrawList
{
    private static readonly DrawList TheFrame = new();
    private static readonly StaticReset Resets = new(TheFrame.Clear);

    private readonly SortList sorter = new();
    private Material? material;
    private ShaderValues? values;
    private Blend blend;
    private Depth depth;
    private Color fill;
    private Rect clip;
    private bool clipped;

    /// <summary>The list of the coming picture.</summary>
    public static DrawList Frame => TheFrame;

    /// <summary>Forgets whatever is drawn: where passes go without a graphics device.</summary>
    internal static DrawList Nowhere { get; } = new() { deaf = true };

    /// <summary>How the next things are painted; null paints plain pictures.</summary>
    public Material? Material
    {
        get => material;
        set
        {
            if (material == value) return;
            material = value;
            settled = false;
        }
    }

    /// <summary>Goes before the values of the material.</summary>
    public ShaderValues? Values
    {
        get => values;
        set
        {
            if (values == value) return;
            values = value;
            settled = false;
        }
    }

    public Blend Blend
    {
        get => blend;
        set
        {
            if (blend == value) return;
            blend = value;
            settled = false;
        }
    }

    /// <summary>Painted over the shape of the next things; its alpha is the strength.</summary>
    public Color Fill
    {
        get => fill;
        set
        {
            if (fill == value) return;
            fill = value;
            settled = false;
        }
    }

    internal Depth Depth
    {
        get => depth;
        set
        {
            if (depth == value) return;
            depth = value;
            settled = false;
        }
    }

    /// <summary>Only what lies within is drawn, in the units of the view; null draws all.</summary>
    public Rect? Clip
    {
        get => clipped ? clip : null;
        set
        {
            clipped = value.HasValue;
            clip = value.GetValueOrDefault();
        }
    }

    /// <summary>Units of the view for each pixel.</summary>
    public float PixelSize { get; private set; } = 1;

    /// <summary>What the present pass shows, in its own units.</summary>
    public Rect View { get; private set; }

    /// <summary>Records all that the camera sees.</summary>
    internal void Film(Camera camera, bool clear = true)
    {
        BeginPass(camera.Target, camera.PixelWidth, camera.View, clear ? camera.Background : null, yDown: false);
        filming = true;
        var openings = camera.Openings.On && camera.Target == null ? camera.Openings : null;
        if (openings != null)
        {
            Depth = Depth.Opens;
            openings.Draw(this);
        }
        sorter.Draw(this, camera.View, camera.Root, openings, camera.Depths);
        filming = false;
        EndPass();
    }

    /// <summary>Records a layer of the screen.</summary>
    internal void Film(ScreenLayer layer)
    {
        BeginPass(null, Screen.Width, layer.View, clear: null, yDown: false);
        filming = true;
        try
        {
            layer.Draw(this);
        }
        catch (Exception e)
        {
            Log.Exception(e, layer.GetType().Name);
        }
        filming = false;
        EndPass();
    }

    /// <summary>Back to plain pictures without clip or mask.</summary>
    public void Plain() => Begin(null, null);

    /// <summary>As every entry finds the list.</summary>
    internal void Begin(Material? with, ShaderValues? own)
    {
        Material = with;
        Values = own;
        Blend = Blend.Over;
        Fill = default;
        clipped = false;
        if (mask != 0) EndMask();
    }
}
