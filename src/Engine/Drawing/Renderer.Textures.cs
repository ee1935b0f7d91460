using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using Format = Silk.NET.OpenGL.PixelFormat;

namespace Lampwarren.Engine.Drawing;

// Brings pixels to the device: shared pages are layers of one array texture, the rest stands alone.
public sealed unsafe partial class Renderer
{
    private const int UsualLayers = 3;

    /// <summary>Pixels of what goes up while somebody plays; more room isn't kept.</summary>
    private const int UsualBordered = 1 << 17;

    private uint pages;
    private int layers;
    private Pixel[] bordered = [];

    private void UploadTextures()
    {
        GrowPages();
        var waiting = Pages.Waiting;
        for (var i = 0; i < waiting.Count; i++)
        {
            var texture = waiting[i];
            if (!texture.Alive || texture is RenderTarget) continue;
            var part = texture.TakeChanges();
            if (texture.ReadyStamp != Pages.Stamp) texture.PlaceIsNew = true;
            else if (!texture.Alone) UploadToPage(texture, part);
            if (texture.AloneStamp == Pages.Stamp) UploadAlone(texture, part);
            else if (texture.Device is { } old) old.Stamp = 0;
        }
        waiting.Clear();
        if (bordered.Length > UsualBordered) bordered = [];
        gl.ActiveTexture(TextureUnit.Texture1);
        gl.BindTexture(TextureTarget.Texture2DArray, pages);
    }

    /// <summary>The device's side of a texture that stands alone; a target is made when it is first needed.</summary>
    private DeviceTexture DeviceOf(Texture texture)
    {
        if (texture.Device is { } known && known.Owner == this) return known;
        var name = gl.GenTexture();
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, name);
        SetSampling(TextureTarget.Texture2D, texture.Repeat);
        var bytes = texture.Format == PixelFormat.R8;
        // Targets begin clear. Nothing is bound for drawing here: a pass may be under way that shows this one.
        var clear = texture is RenderTarget ? NativeMemory.AllocZeroed((nuint)texture.Width * (nuint)texture.Height, 4) : null;
        gl.TexImage2D(TextureTarget.Texture2D, 0, bytes ? InternalFormat.R8 : InternalFormat.Rgba8, (uint)texture.Width,
            (uint)texture.Height, 0, bytes ? Format.Red : Format.Rgba, PixelType.UnsignedByte, clear);
        NativeMemory.Free(clear);
        uint framebuffer = 0;
        if (texture is RenderTarget)
        {
            framebuffer = gl.GenFramebuffer();
            gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, framebuffer);
            gl.FramebufferTexture2D(FramebufferTarget.ReadFramebuffer, FramebufferAttachment.ColorAttachment0,
                TextureTarget.Texture2D, name, 0);
        }
        texture.Device?.Forget();
        texture.Device = new DeviceTexture(this, name, framebuffer);
        // Disposed after it was recorded: it serves this one picture.
        if (!texture.Alive) texture.Device.Forget();
        return texture.Device;
    }

    private void Bind(TextureUnit unit, Texture texture)
    {
        var device = DeviceOf(texture);
        gl.ActiveTexture(unit);
        gl.BindTexture(TextureTarget.Texture2D, device.Texture);
    }

    private void UploadAlone(Texture texture, (int X, int Y, int Width, int Height) part)
    {
        var device = DeviceOf(texture);
        if (device.Stamp != Pages.Stamp) part = (0, 0, texture.Width, texture.Height);
        device.Stamp = Pages.Stamp;
        if (part.Width <= 0 || part.Height <= 0) return;
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, device.Texture);
        if (texture.Source != null)
        {
            Unpack(texture, toPage: false);
            return;
        }
        var size = texture.Format == PixelFormat.R8 ? 1 : 4;
        gl.PixelStore(PixelStoreParameter.UnpackRowLength, texture.Width);
        fixed (byte* bytes = texture.Bytes)
        {
            gl.TexSubImage2D(TextureTarget.Texture2D, 0, part.X, part.Y, (uint)part.Width, (uint)part.Height,
                size == 1 ? Format.Red : Format.Rgba, PixelType.UnsignedByte, bytes + (part.Y * texture.Width + part.X) * size);
        }
        gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
    }

    // The edge pixels go on into the margin, so that neither neighbours nor emptiness shine through.
    private void UploadToPage(Texture texture, (int X, int Y, int Width, int Height) part)
    {
        if (texture.PlaceIsNew) part = (0, 0, texture.Width, texture.Height);
        texture.PlaceIsNew = false;
        if (part.Width <= 0 || part.Height <= 0) return;
        gl.ActiveTexture(TextureUnit.Texture1);
        gl.BindTexture(TextureTarget.Texture2DArray, pages);
        var margin = Pages.MarginOf(texture);
        if (margin == 0)
        {
            // Baked pages have the margins of their pictures already.
            Unpack(texture, toPage: true);
            return;
        }
        int left = part.X == 0 ? -margin : part.X, bottom = part.Y == 0 ? -margin : part.Y;
        var right = part.X + part.Width + (part.X + part.Width == texture.Width ? margin : 0);
        var top = part.Y + part.Height + (part.Y + part.Height == texture.Height ? margin : 0);
        // Where edges must be spread, each row has to know its neighbours.
        var rows = texture.EdgesSpread ? Math.Max(UsualBordered / (right - left), 1) : top - bottom;
        for (var low = bottom; low < top; low += rows) UploadRows(texture, part, left, right, low, Math.Min(low + rows, top));
    }

    /// <summary>Some rows at a time, so that large pictures never lie in memory as a whole.</summary>
    private void Unpack(Texture texture, bool toPage)
    {
        using var pixels = texture.Source!();
        var rows = UsualBordered / texture.Width;
        if (bordered.Length < UsualBordered) bordered = new Pixel[UsualBordered];
        for (var y = 0; y < texture.Height; y += rows)
        {
            var height = Math.Min(rows, texture.Height - y);
            pixels.ReadExactly(MemoryMarshal.AsBytes(bordered.AsSpan(0, height * texture.Width)));
            fixed (Pixel* some = bordered)
            {
                if (toPage) ToPage(texture, 0, y, texture.Width, height, some);
                else gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, y, (uint)texture.Width, (uint)height, Format.Rgba, PixelType.UnsignedByte, some);
            }
        }
    }

    private void UploadRows(Texture texture, (int X, int Y, int Width, int Height) part, int left, int right, int bottom, int top)
    {
        int width = right - left, height = top - bottom;
        if (bordered.Length < width * height) bordered = new Pixel[width * height];
        var from = texture.Pixels;
        for (var y = bottom; y < top; y++)
        {
            var row = from.Slice(Math.Clamp(y, 0, texture.Height - 1) * texture.Width, texture.Width);
            var to = bordered.AsSpan((y - bottom) * width, width);
            row[part.X..(part.X + part.Width)].CopyTo(to[(part.X - left)..]);
            if (left < 0) to[0] = row[0];
            if (right > texture.Width) to[^1] = row[^1];
        }
        if (!texture.EdgesSpread) SpreadEdges(bordered, width, height);
        fixed (Pixel* pixels = bordered) ToPage(texture, left, bottom, width, height, pixels);
    }

    private void ToPage(Texture texture, int left, int bottom, int width, int height, void* pixels) =>
        gl.TexSubImage3D(TextureTarget.Texture2DArray, 0, texture.Place.X + left, texture.Place.Y + bottom,
            texture.Place.Layer, (uint)width, (uint)height, 1, Format.Rgba, PixelType.UnsignedByte, pixels);

    // Clear pixels take the colour of their neighbours, or dots would get dark rims where they blend with nothing.
    internal static void SpreadEdges(Span<Pixel> pixels, int width, int height)
    {
        for (var i = 0; i < width * height; i++)
        {
            if (pixels[i].A != 0) continue;
            int x = i % width, y = i / width, red = 0, green = 0, blue = 0, count = 0;
            for (var row = Math.Max(y - 1, 0); row <= Math.Min(y + 1, height - 1); row++)
            {
                foreach (var near in pixels.Slice(row * width + Math.Max(x - 1, 0), Math.Min(x + 2, width) - Math.Max(x - 1, 0)))
                {
                    if (near.A == 0) continue;
                    red = red + near.R;
                    green = green + near.G;
                    blue = blue + near.B;
                    count = count + 1;
                }
            }
            if (count > 0) pixels[i] = new Pixel((byte)(red / count), (byte)(green / count), (byte)(blue / count), 0);
        }
    }

    private void GrowPages()
    {
        if (layers > 0 && Pages.Layers <= layers) return;
        // A title needs one, a whole game all of these: growing copies what is there.
        var more = Math.Max(Pages.Layers, layers == 0 ? 1 : UsualLayers);
        var grown = gl.GenTexture();
        gl.ActiveTexture(TextureUnit.Texture1);
        gl.BindTexture(TextureTarget.Texture2DArray, grown);
        SetSampling(TextureTarget.Texture2DArray, repeat: false);
        gl.TexImage3D(TextureTarget.Texture2DArray, 0, InternalFormat.Rgba8, Pages.Width, Pages.Height, (uint)more, 0,
            Format.Rgba, PixelType.UnsignedByte, null);
        if (layers > 0) CopyLayers();
        (pages, layers) = (grown, more);
    }

    private void CopyLayers()
    {
        var reader = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, reader);
        for (var layer = 0; layer < layers; layer++)
        {
            gl.FramebufferTextureLayer(FramebufferTarget.ReadFramebuffer, FramebufferAttachment.ColorAttachment0, pages, 0, layer);
            gl.CopyTexSubImage3D(TextureTarget.Texture2DArray, 0, 0, 0, layer, 0, 0, Pages.Width, Pages.Height);
        }
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, 0);
        gl.DeleteFramebuffer(reader);
        gl.DeleteTexture(pages);
    }

    private void SetSampling(TextureTarget target, bool repeat)
    {
        var wrap = (int)(repeat ? GLEnum.Repeat : GLEnum.ClampToEdge);
        gl.TexParameter(target, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(target, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        gl.TexParameter(target, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(target, TextureParameterName.TextureWrapT, wrap);
        gl.TexParameter(target, TextureParameterName.TextureMaxLevel, 0);
    }

    private void DeleteForgotten()
    {
        while (DeviceTexture.TakeForgotten(out var one))
        {
            // What an earlier renderer made went with its context.
            if (one!.Owner != this) continue;
            gl.DeleteTexture(one.Texture);
            if (one.Framebuffer != 0) gl.DeleteFramebuffer(one.Framebuffer);
        }
    }
}
