using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using Format = Silk.NET.OpenGL.PixelFormat;

namespace Lampwarren.Engine.Drawing;

// Uploads textures. The shared pages are the layers of one array texture. All other textures are standalone.
public sealed unsafe partial class Renderer
{
    /// <summary>Number of shared pages that a whole game rarely exceeds.</summary>
    private const int UsualSharedPageCount = 3;

    // The upload buffer may keep this size, which is enough for the textures that change while the game runs. Larger uploads release it afterwards.
    private const int MaxKeptBufferPixels = 1 << 17;

    private uint sharedPagesHandle;
    private int allocatedSharedPageCount;
    private Pixel[] uploadBuffer = [];

    private void UploadTextures()
    {
        AddSharedTexturePages();
        var waiting = SharedPages.WaitingForUpload;
        for (var i = 0; i < waiting.Count; i++)
        {
            var texture = waiting[i];
            if (!texture.IsAlive || texture is RenderTarget) continue;
            var changedArea = texture.TakeChanges();
            // The graphics card can have two copies of a texture: one on a shared page for sprites, and a standalone one for shaders that read it by
            // name. Upload the change only to a copy that is being drawn. The other copy becomes outdated, so all of its pixels are uploaded when
            // something is drawn with it again.
            bool needsPageCopy = texture.IsUploadedOrQueued, needsStandaloneCopy = texture.IsStandaloneUploadedOrQueued;
            if (!needsPageCopy) texture.NeedsFullUpload = true;
            else if (!texture.IsOutsideSharedPages) UploadToPage(texture, changedArea);
            if (needsStandaloneCopy) UploadStandalone(texture, changedArea);
            else if (texture.DeviceTexture is { } device) device.NeedsFullUpload = true;
        }
        waiting.Clear();
        if (uploadBuffer.Length > MaxKeptBufferPixels) uploadBuffer = [];
        // All shader programs read the shared pages from texture unit 1.
        gl.ActiveTexture(TextureUnit.Texture1);
        gl.BindTexture(TextureTarget.Texture2DArray, sharedPagesHandle);
    }

    /// <summary>Returns the OpenGL handles of a standalone texture or render target, and creates them if necessary.</summary>
    private DeviceTexture GetDeviceTexture(Texture texture)
    {
        if (texture.DeviceTexture is { } known && known.Owner == this) return known;
        // The texture has no handles yet, or they belong to an earlier renderer and are of no use here.
        var handle = gl.GenTexture();
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, handle);
        SetSampling(TextureTarget.Texture2D, texture.IsRepeating);
        var isOneByte = texture.Format == PixelFormat.R8;
        // Upload zeros so that a new target is transparent. Clearing it would mean to bind its framebuffer, while a pass may be drawing into another.
        var zeros = texture is RenderTarget ? NativeMemory.AllocZeroed((nuint)texture.Width * (nuint)texture.Height, 4) : null;
        gl.TexImage2D(TextureTarget.Texture2D, 0, isOneByte ? InternalFormat.R8 : InternalFormat.Rgba8, (uint)texture.Width,
            (uint)texture.Height, 0, isOneByte ? Format.Red : Format.Rgba, PixelType.UnsignedByte, zeros);
        NativeMemory.Free(zeros);
        var framebuffer = texture is RenderTarget ? CreateFramebuffer(handle) : 0;
        texture.DeviceTexture?.DeleteLater();
        texture.DeviceTexture = new DeviceTexture(this, handle, framebuffer);
        // A texture that was disposed after it had been recorded is still drawn in this frame, but not later.
        if (!texture.IsAlive) texture.DeviceTexture.DeleteLater();
        return texture.DeviceTexture;
    }

    private uint CreateFramebuffer(uint textureHandle)
    {
        var framebuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, framebuffer);
        gl.FramebufferTexture2D(FramebufferTarget.ReadFramebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, textureHandle, 0);
        return framebuffer;
    }

    private void Bind(TextureUnit unit, Texture texture)
    {
        var device = GetDeviceTexture(texture);
        gl.ActiveTexture(unit);
        gl.BindTexture(TextureTarget.Texture2D, device.Handle);
    }

    private void UploadStandalone(Texture texture, (int X, int Y, int Width, int Height) part)
    {
        var device = GetDeviceTexture(texture);
        // If the graphics card has lost the texture or missed earlier changes, upload all of it.
        if (device.NeedsFullUpload) part = (0, 0, texture.Width, texture.Height);
        device.NeedsFullUpload = false;
        if (part.Width <= 0 || part.Height <= 0) return;
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, device.Handle);
        // A texture with a source isn't kept in memory. Its pixels are read from there, for example from an atlas file.
        if (texture.OpenSource != null)
        {
            UploadFromSourceStream(texture, isForSharedPage: false);
            return;
        }
        var bytesPerPixel = texture.Format == PixelFormat.R8 ? 1 : 4;
        // The changed part can be narrower than the texture. This tells OpenGL how long a row in memory is. 0 resets it.
        gl.PixelStore(PixelStoreParameter.UnpackRowLength, texture.Width);
        fixed (byte* bytes = texture.Bytes)
        {
            gl.TexSubImage2D(TextureTarget.Texture2D, 0, part.X, part.Y, (uint)part.Width, (uint)part.Height,
                bytesPerPixel == 1 ? Format.Red : Format.Rgba, PixelType.UnsignedByte, bytes + (part.Y * texture.Width + part.X) * bytesPerPixel);
        }
        gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
    }

    private void UploadToPage(Texture texture, (int X, int Y, int Width, int Height) changedArea)
    {
        if (texture.NeedsFullUpload) changedArea = (0, 0, texture.Width, texture.Height);
        texture.NeedsFullUpload = false;
        if (changedArea.Width <= 0 || changedArea.Height <= 0) return;
        gl.ActiveTexture(TextureUnit.Texture1);
        gl.BindTexture(TextureTarget.Texture2DArray, sharedPagesHandle);
        // Each texture on a shared page has a margin, so that its neighbours don't shine through.
        var margin = SharedPages.GetMarginPx(texture.Width);
        if (margin == 0)
        {
            // This texture is a baked atlas page, which already contains the margins of its sprites.
            UploadFromSourceStream(texture, isForSharedPage: true);
            return;
        }
        var (left, bottom, right, top) = AddMargin(changedArea, texture, margin);
        // To save memory, upload a few rows at a time. But if transparent pixels must still get the colours of their neighbours, upload all rows
        // at once, because a neighbour can be in the next row.
        var needsAllRows = !texture.HasColorInTransparentPixels;
        var rowsPerStep = needsAllRows ? top - bottom : Math.Max(MaxKeptBufferPixels / (right - left), 1);
        for (var firstRow = bottom; firstRow < top; firstRow += rowsPerStep)
            UploadRows(texture, changedArea, left, right, firstRow, Math.Min(firstRow + rowsPerStep, top));
    }

    /// <summary>Returns the edges of the area. Where it touches an edge of the texture, the margin there is included.</summary>
    private static (int Left, int Bottom, int Right, int Top) AddMargin((int X, int Y, int Width, int Height) area, Texture texture, int margin)
    {
        int right = area.X + area.Width, top = area.Y + area.Height;
        return (area.X == 0 ? -margin : area.X, area.Y == 0 ? -margin : area.Y,
            right == texture.Width ? right + margin : right, top == texture.Height ? top + margin : top);
    }

    /// <summary>Uploads a texture from its source, a few rows at a time, so that a large texture is never in memory as a whole.</summary>
    private void UploadFromSourceStream(Texture texture, bool isForSharedPage)
    {
        using var pixels = texture.OpenSource!();
        // Read this many rows at a time, so that they fit into the buffer.
        var rowsPerStep = MaxKeptBufferPixels / texture.Width;
        if (uploadBuffer.Length < MaxKeptBufferPixels) uploadBuffer = new Pixel[MaxKeptBufferPixels];
        for (var y = 0; y < texture.Height; y += rowsPerStep)
        {
            var height = Math.Min(rowsPerStep, texture.Height - y);
            pixels.ReadExactly(MemoryMarshal.AsBytes(uploadBuffer.AsSpan(0, height * texture.Width)));
            fixed (Pixel* rows = uploadBuffer)
            {
                if (isForSharedPage) CopyToPage(texture, 0, y, texture.Width, height, rows);
                else gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, y, (uint)texture.Width, (uint)height, Format.Rgba, PixelType.UnsignedByte, rows);
            }
        }
    }

    private void UploadRows(
        Texture texture, (int X, int Y, int Width, int Height) changedArea, int leftWithMargin, int rightWithMargin, int firstRow, int endRow)
    {
        // On its page, a texture has a margin that repeats its outermost pixels. Where the changed area touches an edge of the texture, the columns
        // and rows to upload include the margin: they begin at -1, or end one pixel outside of the texture.
        int width = rightWithMargin - leftWithMargin, height = endRow - firstRow;
        if (uploadBuffer.Length < width * height) uploadBuffer = new Pixel[width * height];
        var source = texture.Pixels;
        for (var y = firstRow; y < endRow; y++)
        {
            var row = source.Slice(Math.Clamp(y, 0, texture.Height - 1) * texture.Width, texture.Width);
            var target = uploadBuffer.AsSpan((y - firstRow) * width, width);
            row[changedArea.X..(changedArea.X + changedArea.Width)].CopyTo(target[(changedArea.X - leftWithMargin)..]);
            bool hasLeftMargin = leftWithMargin < 0, hasRightMargin = rightWithMargin > texture.Width;
            if (hasLeftMargin) target[0] = row[0];
            if (hasRightMargin) target[^1] = row[^1];
        }
        if (!texture.HasColorInTransparentPixels) SpreadColorsIntoTransparentPixels(uploadBuffer, width, height);
        fixed (Pixel* pixels = uploadBuffer) CopyToPage(texture, leftWithMargin, firstRow, width, height, pixels);
    }

    private void CopyToPage(Texture texture, int left, int bottom, int width, int height, void* pixels) =>
        gl.TexSubImage3D(TextureTarget.Texture2DArray, 0, texture.PageArea.X + left, texture.PageArea.Y + bottom,
            texture.PageArea.Layer, (uint)width, (uint)height, 1, Format.Rgba, PixelType.UnsignedByte, pixels);

    internal static void SpreadColorsIntoTransparentPixels(Span<Pixel> pixels, int width, int height)
    {
        // Give transparent pixels the average colour of their opaque neighbours. Otherwise smooth sampling would blend the edge of a shape
        // with the colour that is hidden in the transparent pixels, and the shape would get a dark rim.
        for (var i = 0; i < width * height; i++)
        {
            if (pixels[i].A != 0) continue;
            int x = i % width, y = i / width, red = 0, green = 0, blue = 0, count = 0;
            for (var row = Math.Max(y - 1, 0); row <= Math.Min(y + 1, height - 1); row++)
            {
                foreach (var neighbour in pixels.Slice(row * width + Math.Max(x - 1, 0), Math.Min(x + 2, width) - Math.Max(x - 1, 0)))
                {
                    if (neighbour.A == 0) continue;
                    red = red + neighbour.R;
                    green = green + neighbour.G;
                    blue = blue + neighbour.B;
                    count = count + 1;
                }
            }
            if (count > 0) pixels[i] = new Pixel((byte)(red / count), (byte)(green / count), (byte)(blue / count), 0);
        }
    }

    private void AddSharedTexturePages()
    {
        var neededPages = SharedPages.PageCount;
        var hasEnough = allocatedSharedPageCount > 0 && neededPages <= allocatedSharedPageCount;
        if (hasEnough) return;
        // Begin with one page, which is enough for the title screen. To add pages, a larger texture must replace the old one, and all pages are
        // copied. Reserve the usual number of pages at the first replacement, so that a second one is rarely necessary.
        var newCount = Math.Max(neededPages, allocatedSharedPageCount == 0 ? 1 : UsualSharedPageCount);
        var newPages = gl.GenTexture();
        gl.ActiveTexture(TextureUnit.Texture1);
        gl.BindTexture(TextureTarget.Texture2DArray, newPages);
        SetSampling(TextureTarget.Texture2DArray, repeat: false);
        gl.TexImage3D(TextureTarget.Texture2DArray, 0, InternalFormat.Rgba8, SharedPages.Width, SharedPages.Height, (uint)newCount, 0,
            Format.Rgba, PixelType.UnsignedByte, null);
        if (allocatedSharedPageCount > 0) MovePagesToBoundTexture(oldPages: sharedPagesHandle);
        (sharedPagesHandle, allocatedSharedPageCount) = (newPages, newCount);
    }

    private void MovePagesToBoundTexture(uint oldPages)
    {
        // OpenGL reads the old pages through a framebuffer and copies them to the texture that is bound now, which is larger.
        var oldPageReader = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, oldPageReader);
        for (var page = 0; page < allocatedSharedPageCount; page++)
        {
            gl.FramebufferTextureLayer(FramebufferTarget.ReadFramebuffer, FramebufferAttachment.ColorAttachment0, oldPages, 0, page);
            gl.CopyTexSubImage3D(TextureTarget.Texture2DArray, 0, 0, 0, page, 0, 0, SharedPages.Width, SharedPages.Height);
        }
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, 0);
        gl.DeleteFramebuffer(oldPageReader);
        gl.DeleteTexture(oldPages);
    }

    private void SetSampling(TextureTarget target, bool repeat)
    {
        var wrap = (int)(repeat ? GLEnum.Repeat : GLEnum.ClampToEdge);
        gl.TexParameter(target, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(target, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        gl.TexParameter(target, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(target, TextureParameterName.TextureWrapT, wrap);
        // There are no smaller versions of the texture (mipmaps).
        gl.TexParameter(target, TextureParameterName.TextureMaxLevel, 0);
    }

    private void DeleteUnusedTextures()
    {
        while (DeviceTexture.TryTakeUnused(out var texture))
        {
            // Handles of an earlier renderer were deleted together with its OpenGL context.
            if (texture!.Owner != this) continue;
            gl.DeleteTexture(texture.Handle);
            if (texture.Framebuffer != 0) gl.DeleteFramebuffer(texture.Framebuffer);
        }
    }
}
