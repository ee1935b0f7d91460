using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Floors;

// Calculates the share of each region in every cell around the camera. Blurred shares let the regions fade into each other.
public sealed partial class FloorPlane
{
    private const int RegionCount = 7, BlockSize = 32;

    private static readonly string[] FloorTextureNames =
        ["_Floor0", "_Floor1", "_Floor2", "_Floor3", "_Floor4", "_Floor5", "_Floor6"];

    private readonly Dictionary<(int X, int Y), byte[]> regionBlocks = [];
    private Texture? sharesTexture0, sharesTexture1;
    private int windowX, windowY, windowWidth, windowHeight;
    private bool hasWindow;

    // One vector holds the seven shares of a cell, so that one operation blurs them all.
    private Vector256<float>[] shares = [], blurredRows = [];
    private float[] kernel = [];

    private void UpdateWindow(Rect view)
    {
        int centerX = (int)MathF.Floor(view.Center.X), centerY = (int)MathF.Floor(view.Center.Y);
        var padding = 2 * ((int)MathF.Ceiling(3 * blurCells) + 1 + slack);
        var neededWidth = (int)MathF.Ceiling(2 * margin + view.Width) + padding;
        var neededHeight = (int)MathF.Ceiling(2 * margin + view.Height) + padding;
        var isLargeEnough = hasWindow && windowWidth >= neededWidth && windowHeight >= neededHeight;
        var isCentered = Math.Abs(centerX - windowWidth / 2 - windowX) <= slack && Math.Abs(centerY - windowY - windowHeight / 2) <= slack;
        if (isLargeEnough && isCentered) return;
        if (!isLargeEnough) ResizeWindow(Math.Max(windowWidth, neededWidth), Math.Max(windowHeight, neededHeight));
        (windowX, windowY) = (centerX - windowWidth / 2, centerY - windowHeight / 2);
        hasWindow = true;
        UpdateShares();
    }

    private void ResizeWindow(int width, int height)
    {
        (windowWidth, windowHeight) = (width, height);
        sharesTexture0?.Dispose();
        sharesTexture1?.Dispose();
        sharesTexture0 = new Texture(width, height, "FloorRegionW0");
        sharesTexture1 = new Texture(width, height, "FloorRegionW1");
        shares = new Vector256<float>[width * height];
        blurredRows = new Vector256<float>[width * height];
    }

    // Optimised fully at the first call, while the game starts. Otherwise the runtime would compile it again in the middle of play.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void UpdateShares()
    {
        // At first each cell belongs to one region alone. The blur then spreads it over its surroundings.
        for (var y = 0; y < windowHeight; y++)
        {
            for (var x = 0; x < windowWidth; x++)
                shares[y * windowWidth + x] = Vector256<float>.Zero.WithElement((int)GetRegion(windowX + x, windowY + y), 1);
        }
        UpdateKernel();
        Blur(shares, blurredRows, windowWidth, windowHeight, 1, windowWidth);
        Blur(blurredRows, shares, windowHeight, windowWidth, windowWidth, 1);
        for (var i = 0; i < shares.Length; i++)
        {
            var cellShares = shares[i];
            sharesTexture0!.Pixels[i] = new Color(cellShares[0], cellShares[1], cellShares[2], cellShares[3]).ToPixel();
            sharesTexture1!.Pixels[i] = new Color(cellShares[4], cellShares[5], cellShares[6], 0).ToPixel();
        }
        sharesTexture0!.MarkChanged();
        sharesTexture1!.MarkChanged();
        shaderValues.Set("_RegionW0", sharesTexture0);
        shaderValues.Set("_RegionW1", sharesTexture1);
        shaderValues.Set("_RegionWin", new Vector4(windowX, windowY, 1f / windowWidth, 1f / windowHeight));
    }

    private void UpdateKernel()
    {
        var sigma = MathF.Max(blurCells, 0.01f);
        var radius = (int)MathF.Ceiling(3 * sigma);
        if (kernel.Length != 2 * radius + 1) kernel = new float[2 * radius + 1];
        var sum = 0f;
        for (var i = 0; i < kernel.Length; i++)
        {
            kernel[i] = MathF.Exp(-((radius - i) * (radius - i)) / (sigma * (2 * sigma)));
            sum += kernel[i];
        }
        foreach (ref var weight in kernel.AsSpan()) weight /= sum;
    }

    /// <summary>Blurs along the lines of an array. Beyond its ends, a line continues with its outermost value.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Blur(Vector256<float>[] from, Vector256<float>[] to, int length, int lines, int step, int lineStep)
    {
        var radius = kernel.Length / 2;
        for (var line = 0; line < lines; line++)
        {
            var first = line * lineStep;
            for (var i = 0; i < length; i++)
            {
                var sum = Vector256<float>.Zero;
                for (var offset = -radius; offset <= radius; offset++)
                    sum += kernel[radius + offset] * from[first + Math.Clamp(i + offset, 0, length - 1) * step];
                to[first + i * step] = sum;
            }
        }
    }

    // Keeps the regions in blocks, because finding out the region of a cell takes long.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private RegionId GetRegion(int x, int y)
    {
    // A block has 32 cells on each side. Shifting by 5 bits divides by 32.
        var key = (x >> 5, y >> 5);
        if (!regionBlocks.TryGetValue(key, out var block))
        {
            regionBlocks[key] = block = new byte[BlockSize * BlockSize];
            for (var i = 0; i < block.Length; i++)
                block[i] = (byte)world!.Generator.RegionAt(key.Item1 * BlockSize + i % BlockSize, key.Item2 * BlockSize + i / BlockSize);
        }
        return (RegionId)block[(y & 31) * BlockSize + (x & 31)];
    }
}
