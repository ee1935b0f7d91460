using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// An image in memory. Row 0 is at the bottom, and alpha isn't premultiplied. After a change it is uploaded when it is next
/// drawn, so this class works without a graphics card.
/// </summary>
public class Texture : IDisposable
{
    /// <summary>A single white pixel that everybody may use. Don't dispose it.</summary>
    public static readonly Texture White = FromPixels(1, 1, [Pixel.White], "white");

    private byte[] bytes;
    private WeakReference<byte[]>? cachedSourcePixels;
    private int changedLeft, changedBottom, changedRight, changedTop;

    public Texture(int width, int height, string name = "", PixelFormat format = PixelFormat.Rgba)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(width, 1);
        ArgumentOutOfRangeException.ThrowIfLessThan(height, 1);
        Width = width;
        Height = height;
        Name = name;
        Format = format;
        // The pixels get their memory when they are first used.
        bytes = [];
        (changedRight, changedTop) = (width, height); // Everything counts as changed.
    }

    ~Texture() => FreeDeviceMemory();

    public string Name { get; set; }
    public int Width { get; }
    public int Height { get; }
    public PixelFormat Format { get; }

    /// <summary>True blends between neighbouring pixels when the texture is enlarged. False keeps pixels sharp, for pixel art.</summary>
    public bool IsSmooth { get; set; } = true;

    /// <summary>True repeats the texture outside of its edges. False continues the colours of the edge.</summary>
    public bool IsRepeating { get; set; }

    /// <summary>True if transparent pixels already have the colours of their neighbours, which avoids dark rims. Otherwise the upload adds them.</summary>
    public bool HasColorInTransparentPixels { get; init; }

    /// <summary>For textures that are seldom shown or only read by shaders. Shared pages would never release the memory for them.</summary>
    public bool IsKeptOffSharedPages { get; init; }

    /// <summary>
    /// If set, the pixels are read from this stream for each upload and don't stay in memory. Four bytes each, beginning with the bottom row.
    /// </summary>
    public Func<Stream>? OpenSource { get; init; }

    public bool IsAlive { get; private set; } = true;

    /// <summary>The pixels can be changed in place. Call <see cref="MarkChanged()"/> afterwards.</summary>
    public Span<Pixel> Pixels => Format == PixelFormat.Rgba
        ? MemoryMarshal.Cast<byte, Pixel>(Bytes)
        : throw new InvalidOperationException(Name + " has one byte a pixel");

    /// <summary>The pixels as bytes, four or one for each, depending on the format. Call <see cref="MarkChanged()"/> after writing.</summary>
    public Span<byte> Bytes
    {
        get
        {
            var here = bytes;
            if (here.Length > 0 || !IsAlive) return here;
            if (OpenSource != null) return ReadSource(OpenSource);
            bytes = new byte[Width * Height * (Format == PixelFormat.Rgba ? 4 : 1)];
            return bytes;
        }
    }

    public ref Pixel this[int x, int y] => ref Pixels[y * Width + x];

    public static Texture FromPixels(int width, int height, ReadOnlySpan<Pixel> pixels, string name = "", bool isSmooth = true)
    {
        var texture = new Texture(width, height, name) { IsSmooth = isSmooth };
        pixels.CopyTo(texture.Pixels);
        return texture;
    }

    /// <summary>Marks all pixels as changed, so that they are uploaded when the texture is next drawn.</summary>
    public void MarkChanged() => MarkChanged(0, 0, Width, Height);

    public void MarkChanged(int x, int y, int width, int height)
    {
        changedLeft = Math.Min(changedLeft, Math.Max(x, 0));
        changedBottom = Math.Min(changedBottom, Math.Max(y, 0));
        changedRight = Math.Max(changedRight, Math.Min(x + width, Width));
        changedTop = Math.Max(changedTop, Math.Min(y + height, Height));
        IsUploadedOrQueued = IsStandaloneUploadedOrQueued = false;
    }

    /// <summary>Uploads the texture soon, so that the first frame that shows it doesn't take longer. Can be called from any thread.</summary>
    public void UploadSoon() => Renderer.UploadSoon(this);

    /// <summary>Saves graphics memory until the texture is drawn again. Only works for textures with a <see cref="OpenSource"/>.</summary>
    public void UnloadFromDevice()
    {
        if (OpenSource != null && IsUploadedOrQueued) SharedPages.WaitingForUnload.Add(this);
    }

    public void Dispose()
    {
        if (!IsAlive) return;
        IsAlive = false;
        bytes = [];
        FreeDeviceMemory();
        GC.SuppressFinalize(this);
    }

    public override string ToString() => $"{Name} {Width} × {Height}";

    internal SharedPages.PageArea PageArea;

    /// <summary>True when the area on the page doesn't contain this texture yet, so that all pixels must be uploaded.</summary>
    internal bool NeedsFullUpload;

    /// <summary>True when the texture can't be on a shared page. It is then standalone: the graphics card has a separate texture for it.</summary>
    internal bool IsOutsideSharedPages;

    /// <summary>Handles of the separate texture on the graphics card. Null if the texture is only on a shared page.</summary>
    internal DeviceTexture? DeviceTexture;

    private int pagesResetCountAtUpload, pagesResetCountAtStandaloneUpload;

    /// <summary>True when the texture can be drawn as a sprite: all changes are uploaded, or queued for the next upload.</summary>
    internal bool IsUploadedOrQueued
    {
        get => pagesResetCountAtUpload == SharedPages.ResetCount;
        set => pagesResetCountAtUpload = value ? SharedPages.ResetCount : 0;
    }

    /// <summary>True when the standalone copy can be used. Shaders that read a texture by name need it even if the texture is on a shared page.</summary>
    internal bool IsStandaloneUploadedOrQueued
    {
        get => pagesResetCountAtStandaloneUpload == SharedPages.ResetCount;
        set => pagesResetCountAtStandaloneUpload = value ? SharedPages.ResetCount : 0;
    }

    /// <summary>Converts an area of the texture to the same area of its page: left, bottom, width and height, from 0 to 1.</summary>
    internal Vector4 ToPageUv(Vector4 part)
    {
        if (IsOutsideSharedPages) return part;
        const float Across = 1f / SharedPages.Width, Up = 1f / SharedPages.Height;
        return new Vector4((PageArea.X + part.X * Width) * Across, (PageArea.Y + part.Y * Height) * Up, part.Z * Width * Across, part.W * Height * Up);
    }

    /// <summary>Returns the changed area and marks it as unchanged.</summary>
    internal (int X, int Y, int Width, int Height) TakeChanges()
    {
        // The size is negative if nothing has changed.
        var changes = (changedLeft, changedBottom, changedRight - changedLeft, changedTop - changedBottom);
        // Nothing has changed now. This is a rectangle that is turned inside out, so that any change replaces all four edges.
        changedLeft = Width;
        changedBottom = Height;
        changedRight = 0;
        changedTop = 0;
        return changes;
    }

    // Keeps the pixels only until the next garbage collection, in case they are needed several times in a row.
    private byte[] ReadSource(Func<Stream> source)
    {
        if (cachedSourcePixels?.TryGetTarget(out var known) == true) return known;
        var read = new byte[Width * Height * 4];
        using (var pixels = source()) pixels.ReadExactly(read);
        cachedSourcePixels = new WeakReference<byte[]>(read);
        return read;
    }

    internal void FreeDeviceMemory()
    {
        SharedPages.FreeArea(this);
        DeviceTexture?.DeleteLater();
        DeviceTexture = null;
    }
}
