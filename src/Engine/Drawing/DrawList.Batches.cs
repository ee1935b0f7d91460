using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Drawing;

// Records what the renderer works through: passes (one for each camera, layer or target), and in each pass batches of triangles
// that are drawn with a single draw call.
public sealed partial class DrawList
{
    private const string MainTextureName = "_MainTex";
    private static readonly Vector4 FullUv = new(0, 0, 1, 1);

    private Vertex[] vertices = new Vertex[4096];
    private int[] indices = new int[8192];
    private Batch[] batches = new Batch[64];
    private Pass[] passes = new Pass[8];
    private Mask[] masks = new Mask[4];
    private Vector4[] recordedShaderValues = new Vector4[256];
    private Texture[] recordedShaderTextures = new Texture[16];
    private int vertexCount, indexCount, batchCount, passCount, maskCount, shaderValueCount, shaderTextureCount;

    // State for the next triangles. When it changes, canExtendBatch becomes false, and the next triangle starts a new batch.
    private bool skipsDrawing, canExtendBatch, paintsSilhouettes, isInPass, isDrawingCameraOrLayer;
    private Needs neededShaderFeatures;
    private int currentMaskNumber, lastShaderValuesVersion;
    private Texture? textureOutsideSharedPages;
    private Color tintFromShaderValues = Color.White;
    private Pixel overlayColorAsPixel;
    private uint blending = NormalBlending;

    internal ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, vertexCount);
    internal ReadOnlySpan<int> Indices => indices.AsSpan(0, indexCount);
    internal ReadOnlySpan<Batch> Batches => batches.AsSpan(0, batchCount);
    internal ReadOnlySpan<Pass> Passes => passes.AsSpan(0, passCount);
    internal ReadOnlySpan<Mask> Masks => masks.AsSpan(0, maskCount);
    internal ReadOnlySpan<Vector4> GetShaderValues(in Batch batch) => recordedShaderValues.AsSpan(batch.FirstShaderValue, batch.ShaderValueCount);
    internal ReadOnlySpan<Texture> GetShaderTextures(in Batch batch) => recordedShaderTextures.AsSpan(batch.FirstShaderTexture, batch.ShaderTextureCount);

    /// <summary>Begins a pass that draws into a target. Null draws to the screen.</summary>
    internal DrawList BeginPass(RenderTarget? target, int pixelWidth, Rect view, Color? clear, bool yDown)
    {
        if (isInPass)
        {
            if (isDrawingCameraOrLayer) throw new InvalidOperationException("can't draw into a render target while a camera or screen layer is being drawn");
            // The caller that began the open pass failed before it could end it.
            EndPass();
        }
        // A pass is everything that is drawn to one target. It consists of batches: triangles that are drawn together.
        isInPass = true;
        if (target != null) target.MarkDrawn();
        canExtendBatch = false;
        neededShaderFeatures = Needs.None;
        View = view;
        ViewUnitsPerPixel = view.Width / pixelWidth;
        ResetState();
        // Without a graphics card, nothing is recorded.
        if (skipsDrawing) return this;
        // The shader needs x and y from -1 to 1. This scale and offset convert a point of the view to that range.
        var scale = new Vector2(2 / view.Width, 2 / view.Height);
        var offset = -scale * view.Center;
        if (yDown) (scale.Y, offset.Y) = (-scale.Y, -offset.Y);
        if (passCount == passes.Length) Array.Resize(ref passes, passCount * 2);
        passes[passCount++] = new Pass
        {
            Target = target,
            ClearColor = clear,
            ViewScaleAndOffset = new Vector4(scale, offset.X, offset.Y),
            FirstBatch = batchCount,
        };
        return this;
    }

    internal void EndPass()
    {
        if (!isInPass) throw new InvalidOperationException("no pass is open");
        isInPass = false;
        Depth = DepthMode.Off;
        ResetState();
        // Without a graphics card, nothing was recorded.
        if (skipsDrawing) return;
        FinishLastBatch();
        passes[passCount - 1].BatchCount = batchCount - passes[passCount - 1].FirstBatch;
    }

    /// <summary>Removes everything that was recorded, but keeps the arrays for the next frame.</summary>
    internal void Reset()
    {
        Depth = DepthMode.Off;
        ResetState();
        Array.Clear(batches, 0, batchCount);
        Array.Clear(passes, 0, passCount);
        Array.Clear(recordedShaderTextures, 0, shaderTextureCount);
        vertexCount = indexCount = batchCount = passCount = maskCount = shaderValueCount = shaderTextureCount = 0;
        textureOutsideSharedPages = null;
        canExtendBatch = isInPass = isDrawingCameraOrLayer = false;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void PrepareBatch(Texture texture)
    {
        if (!texture.IsUploadedOrQueued) SharedPages.PlaceAndQueueUpload(texture);
        var standalone = texture.IsOutsideSharedPages ? texture : null;
        var fitsCurrentBatch = canExtendBatch && standalone == textureOutsideSharedPages && lastShaderValuesVersion == CurrentShaderValuesVersion;
        if (!fitsCurrentBatch) StartBatch(standalone);
    }

    private int CurrentShaderValuesVersion => material == null && objectShaderValues == null
        ? 0
        : (material?.Version ?? 0) + (objectShaderValues?.Version ?? 0) + Shader.Globals.Version;

    /// <summary>Starts a batch with the current drawing state, such as material and mask. Continues the previous batch if it has the same state.</summary>
    /// <param name="newTextureOutsideSharedPages">Null if the texture is on a shared page.</param>
    private void StartBatch(Texture? newTextureOutsideSharedPages)
    {
        if (!isInPass) throw new InvalidOperationException("nothing can be drawn outside of a pass");
        FinishLastBatch();
        // PrepareBatch compares the next triangles with these values, to find out whether they can be added to the new batch.
        canExtendBatch = true;
        textureOutsideSharedPages = newTextureOutsideSharedPages;
        lastShaderValuesVersion = CurrentShaderValuesVersion;
        var batch = CreateBatch();
        AddBatch(batch);
        neededShaderFeatures |= FindNeededShaderFeatures(batch);
    }

    private Batch CreateBatch()
    {
        // Some shaders are built in: they share one program, and their effects are written into the vertices. All other shaders have a file.
        var shader = material?.Shader;
        var style = shader?.BuiltInStyle ?? BuiltInStyle.NormalSprite;
        var erasesExistingPixels = blend == Blend.Erase || style == BuiltInStyle.Erase;
        SetTintOverlayAndBlending(style, erasesExistingPixels);
        var batch = new Batch
        {
            Shader = style == BuiltInStyle.NotBuiltIn ? shader : null,
            TextureOutsideSharedPages = textureOutsideSharedPages,
            MaskNumber = currentMaskNumber,
            IsErasing = erasesExistingPixels,
            Depth = depth,
            FirstIndex = indexCount,
            // Two long lists contain the shader values and textures of all batches. AddShaderValues appends those of this batch.
            FirstShaderValue = shaderValueCount,
            FirstShaderTexture = shaderTextureCount,
        };
        if (batch.Shader != null) AddShaderValues(batch.Shader);
        else if (material is { IsEmpty: false } || objectShaderValues is { IsEmpty: false }) ApplyBuiltInShaderValues();
        batch.ShaderValueCount = shaderValueCount - batch.FirstShaderValue;
        batch.ShaderTextureCount = shaderTextureCount - batch.FirstShaderTexture;
        return batch;
    }

    /// <summary>Sets the effects of the next vertices. <see cref="ApplyBuiltInShaderValues"/> may change them afterwards.</summary>
    private void SetTintOverlayAndBlending(BuiltInStyle style, bool erasesExistingPixels)
    {
        tintFromShaderValues = Color.White;
        overlayColorAsPixel = overlayColor.ToPixel();
        paintsSilhouettes = style == BuiltInStyle.Silhouette;
        // Additive blending brightens what is behind the sprite instead of covering it.
        blending = style == BuiltInStyle.Additive && !erasesExistingPixels ? AdditiveBlending : NormalBlending;
    }

    private Needs FindNeededShaderFeatures(in Batch batch)
    {
        var features = Needs.None;
        // Painting a colour over shapes and additive blending both need the feature "Overlay". Shaders with a file of their own always get it:
        // otherwise each of them would be compiled twice, with and without it.
        var needsOverlay = paintsSilhouettes || overlayColorAsPixel.A > 0 || blending == AdditiveBlending;
        if (batch.Shader != null || needsOverlay) features |= Needs.Overlay;
        if (batch.MaskNumber > 0) features |= Needs.Mask;
        if (batch.TextureOutsideSharedPages != null) features |= Needs.Standalone;
        if (batch.TextureOutsideSharedPages is RenderTarget) features |= Needs.RenderTarget;
        return features;
    }

    private void AddBatch(in Batch batch)
    {
        if (HasBatchInPass && HaveSameState(batches[batchCount - 1], batch))
        {
            // Both batches have the same state, so the next triangles are simply added to the last one. The new batch isn't needed. Remove its
            // shader values and textures, which are at the end of their lists.
            shaderValueCount = batch.FirstShaderValue;
            shaderTextureCount = batch.FirstShaderTexture;
            return;
        }
        if (batchCount == batches.Length) Array.Resize(ref batches, batchCount * 2);
        batches[batchCount++] = batch;
    }

    private bool HasBatchInPass => batchCount > passes[passCount - 1].FirstBatch;

    private void FinishLastBatch()
    {
        if (!HasBatchInPass) return;
        ref var batch = ref batches[batchCount - 1];
        batch.IndexCount = indexCount - batch.FirstIndex;
        // Features are optional parts of the shader program. Those that are needed were collected while the batch's triangles were added.
        // Batches without a shader of their own use the built-in one.
        batch.ShaderFeatures = ChooseProgramFeatures(batch.ShaderFeatures | neededShaderFeatures, usesBuiltInShader: batch.Shader == null);
        neededShaderFeatures = Needs.None;
        // Remove the batch if all of its triangles were clipped away.
        if (batch.IndexCount == 0) batchCount--;
    }

    // Adds features to rare combinations, so that several of them share one program and fewer programs are compiled.
    internal static Needs ChooseProgramFeatures(Needs neededFeatures, bool usesBuiltInShader = true)
    {
        if ((neededFeatures & Needs.RenderTarget) != 0) return neededFeatures & ~Needs.SharpPixels;
        var isRare = !usesBuiltInShader || (neededFeatures & (Needs.Standalone | Needs.Mask | Needs.Overlay)) != 0;
        return isRare ? neededFeatures | Needs.Overlay | Needs.SharpPixels : neededFeatures;
    }

    private bool HaveSameState(in Batch a, in Batch b) =>
        a.Shader == b.Shader && a.TextureOutsideSharedPages == b.TextureOutsideSharedPages && a.MaskNumber == b.MaskNumber &&
        a.IsErasing == b.IsErasing && a.Depth == b.Depth &&
        MemoryMarshal.AsBytes(GetShaderValues(a)).SequenceEqual(MemoryMarshal.AsBytes(GetShaderValues(b))) &&
        GetShaderTextures(a).SequenceEqual(GetShaderTextures(b));

    // The built-in shaders get their values through the vertices, so that a flash or a tint doesn't need a draw call of its own.
    private void ApplyBuiltInShaderValues()
    {
        // The game sets these values for the figure that is drawn, or for its material.
        if (FindShaderValue("_Color") is { } tint) tintFromShaderValues = new Color(tint.X, tint.Y, tint.Z, tint.W);
        if (FindShaderValue("_Alpha") is { } alpha) tintFromShaderValues = tintFromShaderValues.Fade(alpha.X);
        // A figure can become up to 55 % transparent, so that the player sees what is behind it.
        if (FindShaderValue("_SeeThrough") is { } transparency) tintFromShaderValues = tintFromShaderValues.Fade(1 - 0.55f * transparency.X);
        // A flash paints a colour over the figure for a moment, for example when it was hit.
        if (FindShaderValue("_Flash") is not { X: > 0 } flash) return;
        var color = FindShaderValue("_FlashColor") ?? Vector4.One;
        overlayColorAsPixel = new Color(color.X, color.Y, color.Z, MathF.Min(flash.X, 1)).ToPixel();
    }

    private Vector4? FindShaderValue(string name)
    {
        var found = objectShaderValues?.FindVectors(name) ?? material?.FindVectors(name);
        return found is { Length: > 0 } ? found[0] : null;
    }

    private void AddShaderValues(Shader shader)
    {
        foreach (var uniform in shader.Uniforms)
        {
            if (uniform.IsTexture) AddShaderTexture(uniform.Name);
            else AddShaderNumbers(uniform);
        }
    }

    private void AddShaderTexture(string uniformName)
    {
        // The values of the drawn object take precedence over those of its material, and these over the global ones.
        var texture = objectShaderValues?.GetTexture(uniformName) ?? material!.GetTexture(uniformName) ?? Shader.Globals.GetTexture(uniformName);
        if (texture is not { IsAlive: true }) texture = Texture.White;
        // Shaders declare their textures as sampler2D, which can't read the layers of the shared pages. So upload this texture separately.
        SharedPages.QueueStandaloneUpload(texture);
        if (shaderTextureCount == recordedShaderTextures.Length) Array.Resize(ref recordedShaderTextures, shaderTextureCount * 2);
        recordedShaderTextures[shaderTextureCount++] = texture;
    }

    private void AddShaderNumbers(Shader.Uniform uniform)
    {
        // The values of the drawn object take precedence over those of its material, and these over the global ones.
        var found = objectShaderValues?.FindVectors(uniform.Name) ?? material!.FindVectors(uniform.Name) ?? Shader.Globals.FindVectors(uniform.Name) ?? [];
        while (shaderValueCount + uniform.Count > recordedShaderValues.Length) Array.Resize(ref recordedShaderValues, recordedShaderValues.Length * 2);
        var target = recordedShaderValues.AsSpan(shaderValueCount, uniform.Count);
        // A value that was never set gets its default. One that is too short is filled up with 0.
        target.Fill(found.Length > 0 ? default : uniform.DefaultValue);
        found.AsSpan(0, Math.Min(found.Length, target.Length)).CopyTo(target);
        shaderValueCount += uniform.Count;
    }

    /// <summary>Triangles that are drawn with the same state in one draw call.</summary>
    internal struct Batch
    {
        /// <summary>Null for the built-in shaders, which share one program.</summary>
        public Shader? Shader;

        /// <summary>The texture to draw if it isn't on a shared page, otherwise null.</summary>
        public Texture? TextureOutsideSharedPages;

        /// <summary>Number of the mask, beginning with 1. 0 means no mask.</summary>
        public int MaskNumber;

        public bool IsErasing;
        public DepthMode Depth;
        public Needs ShaderFeatures;
        public int FirstIndex, IndexCount, FirstShaderValue, ShaderValueCount, FirstShaderTexture, ShaderTextureCount;
    }

    internal struct Pass
    {
        public RenderTarget? Target;
        public Color? ClearColor;

        /// <summary>Scale (x, y) and offset (z, w) from view units to OpenGL's range of -1 to 1.</summary>
        public Vector4 ViewScaleAndOffset;

        public int FirstBatch, BatchCount;
    }

    /// <param name="ToMask">Converts view units to 0 to 1 across the masked area.</param>
    internal readonly record struct Mask(Matrix3x2 ToMask, Vector4 Uv, int SharedPageIndex);
}
