using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// A picture in memory, row 0 at the bottom, straight alpha. It is uploaded when it is next drawn after a change;
/// nothing here needs a graphics device.
/// </summary>
public class Texture : IDisposable
{
    /// <summary>One white pixel, shared by all; never disposed.</summary>
    public static readonly Texture White = From(1, 1, [Pixel.White], "white");

    private byte[] bytes;
    private WeakReference<byte[]>? lastRead;
    private int changedLeft, changedBottom, changedRight, changedTop;

    public Texture(int width, int height, string name = "", PixelFormat format = PixelFormat.Rgba)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(width, 1);
        ArgumentOutOfRangeException.ThrowIfLessThan(height, 1);
        Width = width;
        Height = height;
        Name = name;
        Format = format;
        bytes = [];
        MarkAll();
    }

    ~Texture() => LetGo();

    public string Name { get; set; }
    public int Width { get; }
    public int Height { get; }
    public PixelFormat Format { get; }

    /// <summary>Blends between pixels; off, each stays a crisp dot.</summary>
    public bool Smooth { get; set; } = true;

    /// <summary>Tiles beyond its edges; else the edge pixels go on.</summary>
    public bool Repeat { get; set; }

    /// <summary>Its clear pixels have the colour of their neighbours already.</summary>
    public bool EdgesSpread { get; init; }

    /// <summary>Takes no place on the pages, which never shrink: for what shows for a while only, or is read by shaders alone.</summary>
    public bool Apart { get; init; }

    /// <summary>Opens the pixels once more, four bytes each, the bottom row first. With it, they don't stay in memory beside those on the device.</summary>
    public Func<Stream>? Source { get; init; }

    /// <summary>False once disposed.</summary>
    public bool Alive { get; private set; } = true;

    /// <summary>Call <see cref="Changed()"/> after writing.</summary>
    public Span<Pixel> Pixels => Format == PixelFormat.Rgba
        ? MemoryMarshal.Cast<byte, Pixel>(Bytes)
        : throw new InvalidOperationException(Name + " has one byte a pixel");

    /// <summary>The raw bytes, four or one a pixel. Call <see cref="Changed()"/> after writing.</summary>
    public Span<byte> Bytes
    {
        get
        {
            var here = bytes;
            if (here.Length > 0 || !Alive) return here;
            return Source == null ? bytes = new byte[Width * Height * (Format == PixelFormat.Rgba ? 4 : 1)] : ReadAgain(Source);
        }
    }

    public ref Pixel this[int x, int y] => ref Pixels[y * Width + x];

    public static Texture From(int width, int height, ReadOnlySpan<Pixel> pixels, string name = "", bool smooth = true)
    {
        var texture = new Texture(width, height, name) { Smooth = smooth };
        pixels.CopyTo(texture.Pixels);
        return texture;
    }

    /// <summary>The pixels were written: they go up when the texture is next drawn.</summary>
    public void Changed() => Changed(0, 0, Width, Height);

    /// <summary>Only this part of the pixels was written.</summary>
    public void Changed(int x, int y, int width, int height)
    {
        changedLeft = Math.Min(changedLeft, Math.Max(x, 0));
        changedBottom = Math.Min(changedBottom, Math.Max(y, 0));
        changedRight = Math.Max(changedRight, Math.Min(x + width, Width));
        changedTop = Math.Max(changedTop, Math.Min(y + height, Height));
        ReadyStamp = AloneStamp = 0;
    }

    /// <summary>It will be shown soon: it goes up in a frame before the one that first shows it. Safe from any thread.</summary>
    public void Expect() => Renderer.Expect(this);

    /// <summary>It isn't shown for now: after the present picture the device forgets its pixels, until they are drawn again.</summary>
    public void Rest()
    {
        if (Source != null && ReadyStamp == Pages.Stamp) Pages.Resting.Add(this);
    }

    /// <summary>Frees the pixels here and on the device.</summary>
    public void Dispose()
    {
        if (!Alive) return;
        Alive = false;
        bytes = [];
        LetGo();
        GC.SuppressFinalize(this);
    }

    public override string ToString() => $"{Name} {Width} × {Height}";

    /// <summary>Where it lies on the shared pages.</summary>
    internal Pages.Place Place;

    /// <summary>What lies there isn't this texture, or not as it is now.</summary>
    internal bool PlaceIsNew;

    /// <summary>Can't lie on a shared page.</summary>
    internal bool Alone;

    /// <summary>Its own texture on the device, for those that stand alone or are read by name.</summary>
    internal DeviceTexture? Device;

    /// <summary>All pixels are up, or on their way, while these are <see cref="Pages.Stamp"/>.</summary>
    internal int ReadyStamp, AloneStamp;

    /// <summary>Turns a part of the texture (left, bottom, width, height, 0 to 1) into the same part of its page.</summary>
    internal Vector4 Locate(Vector4 part)
    {
        if (Alone) return part;
        const float Across = 1f / Pages.Width, Up = 1f / Pages.Height;
        return new Vector4((Place.X + part.X * Width) * Across, (Place.Y + part.Y * Height) * Up,
            part.Z * Width * Across, part.W * Height * Up);
    }

    internal void MarkAll() => (changedLeft, changedBottom, changedRight, changedTop) = (0, 0, Width, Height);

    /// <summary>The changed part, which counts as uploaded from now on.</summary>
    internal (int X, int Y, int Width, int Height) TakeChanges()
    {
        var part = (changedLeft, changedBottom, changedRight - changedLeft, changedTop - changedBottom);
        changedLeft = Width;
        changedBottom = Height;
        changedRight = 0;
        changedTop = 0;
        return part;
    }

    private byte[] ReadAgain(Func<Stream> source)
    {
        if (lastRead?.TryGetTarget(out var known) == true) return known;
        var read = new byte[Width * Height * 4];
        using (var pixels = source()) pixels.ReadExactly(read);
        lastRead = new WeakReference<byte[]>(read);
        return read;
    }

    /// <summary>Gives back what it has on the device.</summary>
    internal void LetGo()
    {
        Pages.GiveBack(this);
        Device?.Forget();
        Device = null;
    }
}
