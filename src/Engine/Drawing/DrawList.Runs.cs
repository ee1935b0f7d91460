using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Drawing;

// The records the device works through: passes, runs of triangles that go out in one call, and their values.
public sealed partial class DrawList
{
    private const string MainTexture = "_MainTex";
    private static readonly Vector4 FullUv = new(0, 0, 1, 1);

    private Vertex[] vertices = new Vertex[4096];
    private int[] indices = new int[8192];
    private Run[] runs = new Run[64];
    private Pass[] passes = new Pass[8];
    private Mask[] masks = new Mask[4];
    private Vector4[] valueStore = new Vector4[256];
    private Texture[] textureStore = new Texture[16];
    private int vertexCount, indexCount, runCount, passCount, maskCount, valueCount, textureCount;

    // What the next triangles are drawn with; settled again when something changed.
    private bool deaf, settled, silhouette, inPass, filming;
    private Needs needs;
    private int mask, seenVersion;
    private Texture? alone;
    private Color plainTint = Color.White;
    private Pixel fillPixel;
    private uint keepAlpha = 255;

    internal ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, vertexCount);
    internal ReadOnlySpan<int> Indices => indices.AsSpan(0, indexCount);
    internal ReadOnlySpan<Run> Runs => runs.AsSpan(0, runCount);
    internal ReadOnlySpan<Pass> Passes => passes.AsSpan(0, passCount);
    internal ReadOnlySpan<Mask> Masks => masks.AsSpan(0, maskCount);
    internal ReadOnlySpan<Vector4> ValuesOf(in Run run) => valueStore.AsSpan(run.Values, run.ValueCount);
    internal ReadOnlySpan<Texture> TexturesOf(in Run run) => textureStore.AsSpan(run.Textures, run.TextureCount);

    /// <summary>Begins a pass into a target, or onto the screen.</summary>
    internal DrawList BeginPass(RenderTarget? target, int pixelWidth, Rect view, Color? clear, bool yDown)
    {
        if (inPass)
        {
            if (filming) throw new InvalidOperationException("nothing can be drawn into a target while a picture is put together");
            // Whoever began it failed before its end.
            EndPass();
        }
        inPass = true;
        if (target != null) target.DrawnStamp = Pages.Stamp;
        settled = false;
        needs = Needs.None;
        View = view;
        PixelSize = view.Width / pixelWidth;
        Plain();
        if (deaf) return this;
        var scale = new Vector2(2 / view.Width, 2 / view.Height);
        var offset = -scale * view.Center;
        if (yDown) (scale.Y, offset.Y) = (-scale.Y, -offset.Y);
        if (passCount == passes.Length) Array.Resize(ref passes, passCount * 2);
        passes[passCount++] = new Pass
        {
            Target = target,
            Clear = clear,
            View = new Vector4(scale, offset.X, offset.Y),
            FirstRun = runCount,
        };
        return this;
    }

    internal void EndPass()
    {
        if (!inPass) throw new InvalidOperationException("no pass is open");
        inPass = false;
        Depth = Depth.Free;
        Plain();
        if (deaf) return;
        CloseRun();
        passes[passCount - 1].RunCount = runCount - passes[passCount - 1].FirstRun;
    }

    /// <summary>Forgets the frame and keeps the arrays.</summary>
    internal void Clear()
    {
        Depth = Depth.Free;
        Plain();
        Array.Clear(runs, 0, runCount);
        Array.Clear(passes, 0, passCount);
        Array.Clear(textureStore, 0, textureCount);
        vertexCount = indexCount = runCount = passCount = maskCount = valueCount = textureCount = 0;
        alone = null;
        settled = inPass = filming = false;
    }

    /// <summary>Makes the last run one that can take a picture of this texture.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void Use(Texture texture)
    {
        if (texture.ReadyStamp != Pages.Stamp) Pages.Prepare(texture);
        var wanted = texture.Alone ? texture : null;
        if (!settled || wanted != alone || seenVersion != VersionNow) Settle(wanted);
    }

    private int VersionNow => material == null && values == null
        ? 0
        : (material?.Version ?? 0) + (values?.Version ?? 0) + Shader.Globals.Version;

    private void Settle(Texture? wanted)
    {
        if (!inPass) throw new InvalidOperationException("nothing can be drawn outside of a pass");
        alone = wanted;
        settled = true;
        seenVersion = VersionNow;
        var shader = material?.Shader;
        var plain = shader?.Plain ?? PlainStyle.Picture;
        var erases = blend == Blend.Erase || plain == PlainStyle.Erase;
        plainTint = Color.White;
        fillPixel = fill.ToPixel();
        silhouette = plain == PlainStyle.Silhouette;
        keepAlpha = plain == PlainStyle.Light && !erases ? 0u : 255u;
        var run = new Run
        {
            Shader = plain == PlainStyle.None ? shader : null,
            Alone = wanted,
            Mask = mask,
            Erase = erases,
            Depth = depth,
            FirstIndex = indexCount,
            Values = valueCount,
            Textures = textureCount,
        };
        if (run.Shader != null) WriteValues(run.Shader);
        else if (material is { IsEmpty: false } || values is { IsEmpty: false }) ReadPlainValues();
        run.ValueCount = valueCount - run.Values;
        run.TextureCount = textureCount - run.Textures;
        CloseRun();
        Open(run);
        if (run.Shader != null || silhouette || fillPixel.A > 0 || keepAlpha == 0) needs |= Needs.Fill;
        if (mask > 0) needs |= Needs.Mask;
        if (wanted != null) needs |= wanted is RenderTarget ? Needs.Alone | Needs.Target : Needs.Alone;
    }

    private void Open(in Run run)
    {
        if (runCount > passes[passCount - 1].FirstRun && Alike(runs[runCount - 1], run))
        {
            valueCount = run.Values;
            textureCount = run.Textures;
            return;
        }
        if (runCount == runs.Length) Array.Resize(ref runs, runCount * 2);
        runs[runCount++] = run;
    }

    private void CloseRun()
    {
        if (runCount <= passes[passCount - 1].FirstRun) return;
        ref var last = ref runs[runCount - 1];
        last.IndexCount = indexCount - last.FirstIndex;
        last.Needs = Rounded(last.Needs | needs, last.Shader == null);
        needs = Needs.None;
        // Everything in it was out of sight.
        if (last.IndexCount == 0) runCount--;
    }

    // Rare kinds of runs share the program that can do all, so that fewer are compiled.
    internal static Needs Rounded(Needs needs, bool plain = true)
    {
        if ((needs & Needs.Target) != 0) return needs & ~Needs.Crisp;
        return !plain || (needs & (Needs.Alone | Needs.Mask | Needs.Fill)) != 0 ? needs | Needs.Fill | Needs.Crisp : needs;
    }

    private bool Alike(in Run a, in Run b) =>
        a.Shader == b.Shader && a.Alone == b.Alone && a.Mask == b.Mask && a.Erase == b.Erase && a.Depth == b.Depth &&
        MemoryMarshal.AsBytes(ValuesOf(a)).SequenceEqual(MemoryMarshal.AsBytes(ValuesOf(b))) &&
        TexturesOf(a).SequenceEqual(TexturesOf(b));

    // A flash, a tint or a see-through body of the plain shaders travels with the corners.
    private void ReadPlainValues()
    {
        if (Lookup("_Color") is { } tint) plainTint = new Color(tint.X, tint.Y, tint.Z, tint.W);
        if (Lookup("_Alpha") is { } alpha) plainTint = plainTint.Fade(alpha.X);
        if (Lookup("_SeeThrough") is { } through) plainTint = plainTint.Fade(1 - 0.55f * through.X);
        if (Lookup("_Flash") is not { X: > 0 } flash) return;
        var color = Lookup("_FlashColor") ?? Vector4.One;
        fillPixel = new Color(color.X, color.Y, color.Z, MathF.Min(flash.X, 1)).ToPixel();
    }

    private Vector4? Lookup(string name)
    {
        var found = values?.Find(name) ?? material?.Find(name);
        return found is { Length: > 0 } ? found[0] : null;
    }

    private void WriteValues(Shader shader)
    {
        foreach (var wanted in shader.Values)
        {
            if (wanted.IsTexture)
            {
                var texture = values?.GetTexture(wanted.Name) ?? material!.GetTexture(wanted.Name) ??
                    Shader.Globals.GetTexture(wanted.Name);
                if (texture is not { Alive: true }) texture = Texture.White;
                Pages.PrepareAlone(texture);
                if (textureCount == textureStore.Length) Array.Resize(ref textureStore, textureCount * 2);
                textureStore[textureCount++] = texture;
                continue;
            }
            var found = values?.Find(wanted.Name) ?? material!.Find(wanted.Name) ?? Shader.Globals.Find(wanted.Name) ?? [];
            while (valueCount + wanted.Count > valueStore.Length) Array.Resize(ref valueStore, valueStore.Length * 2);
            var to = valueStore.AsSpan(valueCount, wanted.Count);
            to.Fill(found.Length > 0 ? default : wanted.Start);
            found.AsSpan(0, Math.Min(found.Length, to.Length)).CopyTo(to);
            valueCount += wanted.Count;
        }
    }

    /// <summary>Where a run of the device begins; everything in it has the same state.</summary>
    internal struct Run
    {
        /// <summary>Null for the plain ones, which share one program.</summary>
        public Shader? Shader;

        /// <summary>The picture, when it doesn't lie on a page.</summary>
        public Texture? Alone;

        /// <summary>1 for the first mask, 0 for none.</summary>
        public int Mask;

        public bool Erase;
        public Depth Depth;
        public Needs Needs;
        public int FirstIndex, IndexCount, Values, ValueCount, Textures, TextureCount;
    }

    internal struct Pass
    {
        public RenderTarget? Target;
        public Color? Clear;

        /// <summary>Scale and offset from the view's units to the device's -1 to 1.</summary>
        public Vector4 View;

        public int FirstRun, RunCount;
    }

    /// <param name="Into">From the view's units to 0..1 across the masked area.</param>
    internal readonly record struct Mask(Matrix3x2 Into, Vector4 Uv, int Layer);
}
