using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Drawing;

// Records what the renderer works through: passes (one for each camera, layer or target), and in each pass runs of triangles
// that are drawn with a single draw call.
public sealed partial class DrawList
{
    private const string MainTexture = "_MainTex";
    private static readonly Vector4 FullUv = new(0, 0, 1, 1);

    private Vertex[] vertices = new Vertex[4096];
    private int[] indices = new int[8192];
    private Run[] runs = new Run[64];
    private Pass[] passes = new Pass[8];
    private Mask[] masks = new Mask[4];
    private Vector4[] recordedValues = new Vector4[256];
    private Texture[] recordedTextures = new Texture[16];
    private int vertexCount, indexCount, runCount, passCount, maskCount, valueCount, textureCount;

    // State for the next triangles. When it changes, isRunCurrent becomes false, and the next triangle starts a new run.
    private bool ignoresEverything, isRunCurrent, fillsWithTint, isInPass, isRecording;
    private Needs needs;
    private int mask, valuesVersion;
    private Texture? standaloneTexture;
    private Color extraTint = Color.White;
    private Pixel currentFill;
    private uint alphaByte = 255;

    internal ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, vertexCount);
    internal ReadOnlySpan<int> Indices => indices.AsSpan(0, indexCount);
    internal ReadOnlySpan<Run> Runs => runs.AsSpan(0, runCount);
    internal ReadOnlySpan<Pass> Passes => passes.AsSpan(0, passCount);
    internal ReadOnlySpan<Mask> Masks => masks.AsSpan(0, maskCount);
    internal ReadOnlySpan<Vector4> ValuesOf(in Run run) => recordedValues.AsSpan(run.Values, run.ValueCount);
    internal ReadOnlySpan<Texture> TexturesOf(in Run run) => recordedTextures.AsSpan(run.Textures, run.TextureCount);

    /// <summary>Begins a pass that draws into a target. Null draws to the screen.</summary>
    internal DrawList BeginPass(RenderTarget? target, int pixelWidth, Rect view, Color? clear, bool yDown)
    {
        if (isInPass)
        {
            if (isRecording) throw new InvalidOperationException("can't draw into a render target while a camera or screen layer is being drawn");
            // The caller that began the open pass failed before it could end it.
            EndPass();
        }
        isInPass = true;
        if (target != null) target.DrawnStamp = Pages.Stamp;
        isRunCurrent = false;
        needs = Needs.None;
        View = view;
        PixelSize = view.Width / pixelWidth;
        ResetState();
        if (ignoresEverything) return this;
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
        if (!isInPass) throw new InvalidOperationException("no pass is open");
        isInPass = false;
        Depth = DepthMode.Off;
        ResetState();
        if (ignoresEverything) return;
        CloseRun();
        passes[passCount - 1].RunCount = runCount - passes[passCount - 1].FirstRun;
    }

    /// <summary>Removes everything that was recorded, but keeps the arrays for the next frame.</summary>
    internal void Reset()
    {
        Depth = DepthMode.Off;
        ResetState();
        Array.Clear(runs, 0, runCount);
        Array.Clear(passes, 0, passCount);
        Array.Clear(recordedTextures, 0, textureCount);
        vertexCount = indexCount = runCount = passCount = maskCount = valueCount = textureCount = 0;
        standaloneTexture = null;
        isRunCurrent = isInPass = isRecording = false;
    }

    /// <summary>Makes sure that the current run can draw this texture, and starts a new run if not.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void PrepareRunFor(Texture texture)
    {
        if (texture.ReadyStamp != Pages.Stamp) Pages.Prepare(texture);
        var standalone = texture.IsStandalone ? texture : null;
        if (!isRunCurrent || standalone != standaloneTexture || valuesVersion != CurrentValuesVersion) StartRun(standalone);
    }

    private int CurrentValuesVersion => material == null && values == null
        ? 0
        : (material?.Version ?? 0) + (values?.Version ?? 0) + Shader.Globals.Version;

    /// <summary>Reads the current state and starts a run with it, unless it equals that of the previous run.</summary>
    private void StartRun(Texture? standalone)
    {
        if (!isInPass) throw new InvalidOperationException("nothing can be drawn outside of a pass");
        standaloneTexture = standalone;
        isRunCurrent = true;
        valuesVersion = CurrentValuesVersion;
        var shader = material?.Shader;
        var style = shader?.BuiltIn ?? BuiltInStyle.Picture;
        var erases = blend == Blend.Erase || style == BuiltInStyle.Erase;
        extraTint = Color.White;
        currentFill = fill.ToPixel();
        fillsWithTint = style == BuiltInStyle.Silhouette;
        alphaByte = style == BuiltInStyle.Additive && !erases ? 0u : 255u;
        var run = new Run
        {
            Shader = style == BuiltInStyle.None ? shader : null,
            Standalone = standalone,
            Mask = mask,
            Erase = erases,
            Depth = depth,
            FirstIndex = indexCount,
            Values = valueCount,
            Textures = textureCount,
        };
        if (run.Shader != null) WriteValues(run.Shader);
        else if (material is { IsEmpty: false } || values is { IsEmpty: false }) ReadBuiltInValues();
        run.ValueCount = valueCount - run.Values;
        run.TextureCount = textureCount - run.Textures;
        CloseRun();
        AddRun(run);
        needs |= FindNeeds(run);
    }

    private Needs FindNeeds(in Run run)
    {
        var found = Needs.None;
        if (run.Shader != null || fillsWithTint || currentFill.A > 0 || alphaByte == 0) found |= Needs.Fill;
        if (run.Mask > 0) found |= Needs.Mask;
        if (run.Standalone != null) found |= Needs.Standalone;
        if (run.Standalone is RenderTarget) found |= Needs.RenderTarget;
        return found;
    }

    private void AddRun(in Run run)
    {
        if (runCount > passes[passCount - 1].FirstRun && HaveSameState(runs[runCount - 1], run))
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
        ref var run = ref runs[runCount - 1];
        run.IndexCount = indexCount - run.FirstIndex;
        run.Needs = WithCommonNeeds(run.Needs | needs, run.Shader == null);
        needs = Needs.None;
        // Remove the run if all of its triangles were clipped away.
        if (run.IndexCount == 0) runCount--;
    }

    // Adds needs, so that several rare combinations share one program and fewer programs have to be compiled.
    internal static Needs WithCommonNeeds(Needs needs, bool isBuiltIn = true)
    {
        if ((needs & Needs.RenderTarget) != 0) return needs & ~Needs.SharpPixels;
        var isRare = !isBuiltIn || (needs & (Needs.Standalone | Needs.Mask | Needs.Fill)) != 0;
        return isRare ? needs | Needs.Fill | Needs.SharpPixels : needs;
    }

    private bool HaveSameState(in Run a, in Run b) =>
        a.Shader == b.Shader && a.Standalone == b.Standalone && a.Mask == b.Mask && a.Erase == b.Erase && a.Depth == b.Depth &&
        MemoryMarshal.AsBytes(ValuesOf(a)).SequenceEqual(MemoryMarshal.AsBytes(ValuesOf(b))) &&
        TexturesOf(a).SequenceEqual(TexturesOf(b));

    // The built-in shaders get their values through the vertices, so that a flash or a tint doesn't start a new run.
    private void ReadBuiltInValues()
    {
        if (FindValue("_Color") is { } tint) extraTint = new Color(tint.X, tint.Y, tint.Z, tint.W);
        if (FindValue("_Alpha") is { } alpha) extraTint = extraTint.Fade(alpha.X);
        // Where the player should see something behind the figure, it loses up to 55 % of its opacity.
        if (FindValue("_SeeThrough") is { } through) extraTint = extraTint.Fade(1 - 0.55f * through.X);
        if (FindValue("_Flash") is not { X: > 0 } flash) return;
        var color = FindValue("_FlashColor") ?? Vector4.One;
        currentFill = new Color(color.X, color.Y, color.Z, MathF.Min(flash.X, 1)).ToPixel();
    }

    private Vector4? FindValue(string name)
    {
        var found = values?.Find(name) ?? material?.Find(name);
        return found is { Length: > 0 } ? found[0] : null;
    }

    private void WriteValues(Shader shader)
    {
        // The values of the drawn object take precedence over those of its material, and these over the global ones.
        foreach (var uniform in shader.Uniforms)
        {
            if (uniform.IsTexture)
            {
                var texture = values?.GetTexture(uniform.Name) ?? material!.GetTexture(uniform.Name) ??
                    Shader.Globals.GetTexture(uniform.Name);
                if (texture is not { IsAlive: true }) texture = Texture.White;
                Pages.PrepareStandalone(texture);
                if (textureCount == recordedTextures.Length) Array.Resize(ref recordedTextures, textureCount * 2);
                recordedTextures[textureCount++] = texture;
                continue;
            }
            var found = values?.Find(uniform.Name) ?? material!.Find(uniform.Name) ?? Shader.Globals.Find(uniform.Name) ?? [];
            while (valueCount + uniform.Count > recordedValues.Length) Array.Resize(ref recordedValues, recordedValues.Length * 2);
            var target = recordedValues.AsSpan(valueCount, uniform.Count);
            target.Fill(found.Length > 0 ? default : uniform.DefaultValue);
            found.AsSpan(0, Math.Min(found.Length, target.Length)).CopyTo(target);
            valueCount += uniform.Count;
        }
    }

    /// <summary>Triangles that are drawn with the same state in one draw call.</summary>
    internal struct Run
    {
        /// <summary>Null for the built-in shaders, which share one program.</summary>
        public Shader? Shader;

        /// <summary>The texture to draw if it isn't on a shared page, otherwise null.</summary>
        public Texture? Standalone;

        /// <summary>Number of the mask, beginning with 1. 0 means no mask.</summary>
        public int Mask;

        public bool Erase;
        public DepthMode Depth;
        public Needs Needs;
        public int FirstIndex, IndexCount, Values, ValueCount, Textures, TextureCount;
    }

    internal struct Pass
    {
        public RenderTarget? Target;
        public Color? Clear;

        /// <summary>Scale (x, y) and offset (z, w) from view units to OpenGL's range of -1 to 1.</summary>
        public Vector4 View;

        public int FirstRun, RunCount;
    }

    /// <param name="ToMask">Converts view units to 0 to 1 across the masked area.</param>
    internal readonly record struct Mask(Matrix3x2 ToMask, Vector4 Uv, int Layer);
}
