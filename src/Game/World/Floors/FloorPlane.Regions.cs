using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Floors;

// Calculates the share of each region in every cell around the camera. Blurred shares let the regions fade into each other.
public sealed partial class FloorPlane
{
    private const int RegionCount = 7, RegionCacheBlockShift = 5, RegionCacheBlockSizeCells = 1 << RegionCacheBlockShift;

    private static readonly string[] FloorTextureNames = ["_Floor0", "_Floor1", "_Floor2", "_Floor3", "_Floor4", "_Floor5", "_Floor6"];

    private readonly Dictionary<(int X, int Y), byte[]> regionCacheBlocks = [];
    private Texture? regionBlendTexture0, regionBlendTexture1;
    private int areaX, areaY, areaWidth, areaHeight; // the cells that the blend textures cover
    private bool hasRegionBlendArea;

    private Vector256<float>[] regionShares = [], blurredRows = [];
    private float[] blurKernel = [];

    private void UpdateRegionBlendAroundView(Rect view)
    {
        // Near a border, the grounds of two regions blend. UpdateRegionBlendTextures calculates how much of each region there is in each cell, but only for
        // an area around the view. Calculate it again when the view has become too large for this area, or when the camera has moved too far from its centre.
        int centerX = (int)MathF.Floor(view.Center.X), centerY = (int)MathF.Floor(view.Center.Y);
        // On each side of the view, the area needs some more cells: "margin" for ground that is painted before it comes into view, "blurRadius"
        // for the blur, and "slack" because the camera moves before the next calculation.
        var blurRadius = (int)MathF.Ceiling(3 * blurCells) + 1;
        var padding = 2 * (blurRadius + slack);
        var neededWidth = (int)MathF.Ceiling(2 * margin + view.Width) + padding;
        var neededHeight = (int)MathF.Ceiling(2 * margin + view.Height) + padding;
        var isLargeEnough = hasRegionBlendArea && areaWidth >= neededWidth && areaHeight >= neededHeight;
        var isCentered = Math.Abs(centerX - areaWidth / 2 - areaX) <= slack && Math.Abs(centerY - areaHeight / 2 - areaY) <= slack;
        if (isLargeEnough && isCentered) return;
        if (!isLargeEnough) ResizeRegionBlendArea(Math.Max(areaWidth, neededWidth), Math.Max(areaHeight, neededHeight));
        (areaX, areaY) = (centerX - areaWidth / 2, centerY - areaHeight / 2);
        hasRegionBlendArea = true;
        UpdateRegionBlendTextures();
    }

    private void ResizeRegionBlendArea(int width, int height)
    {
        (areaWidth, areaHeight) = (width, height);
        regionBlendTexture0?.Dispose();
        regionBlendTexture1?.Dispose();
        // A pixel holds only four numbers, so the shares of the seven regions need two textures. A Vector256 holds all of them.
        regionBlendTexture0 = new Texture(width, height, "FloorRegionW0");
        regionBlendTexture1 = new Texture(width, height, "FloorRegionW1");
        regionShares = new Vector256<float>[width * height];
        blurredRows = new Vector256<float>[width * height];
    }

    // Optimised fully at the first call, while the game starts. Otherwise the runtime would compile it again in the middle of play.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void UpdateRegionBlendTextures()
    {
        // Near a border, the grounds of two regions blend. For this, calculate how much of each region there is in each cell. At first each cell belongs to
        // one region alone: its share is 1, and those of the others are 0. Then blur these shares.
        for (var y = 0; y < areaHeight; y++)
        {
            for (var x = 0; x < areaWidth; x++)
                regionShares[y * areaWidth + x] = Vector256<float>.Zero.WithElement((int)GetRegion(areaX + x, areaY + y), 1);
        }
        UpdateBlurKernel();
        // Blur along the rows, then along the columns.
        Blur(regionShares, blurredRows, cellsPerLine: areaWidth, lineCount: areaHeight, cellStep: 1, lineStep: areaWidth);
        Blur(blurredRows, regionShares, cellsPerLine: areaHeight, lineCount: areaWidth, cellStep: areaWidth, lineStep: 1);
        // A pixel holds only four numbers. So the first texture gets the shares of four regions, the second those of the other three.
        for (var i = 0; i < regionShares.Length; i++)
        {
            var cellShares = regionShares[i];
            regionBlendTexture0!.Pixels[i] = new Color(cellShares[0], cellShares[1], cellShares[2], cellShares[3]).ToPixel();
            regionBlendTexture1!.Pixels[i] = new Color(cellShares[4], cellShares[5], cellShares[6], 0).ToPixel();
        }
        regionBlendTexture0!.MarkChanged();
        regionBlendTexture1!.MarkChanged();
        shaderValues.Set("_RegionW0", regionBlendTexture0);
        shaderValues.Set("_RegionW1", regionBlendTexture1);
        // This tells the shader which area of the world the textures cover.
        shaderValues.Set("_RegionWin", new Vector4(areaX, areaY, 1f / areaWidth, 1f / areaHeight));
    }

    private void UpdateBlurKernel()
    {
        // The weights form a Gaussian curve.
        var sigma = MathF.Max(blurCells, 0.01f);
        var radius = (int)MathF.Ceiling(3 * sigma);
        if (blurKernel.Length != 2 * radius + 1) blurKernel = new float[2 * radius + 1];
        var sum = 0f;
        for (var i = 0; i < blurKernel.Length; i++)
        {
            blurKernel[i] = MathF.Exp(-((radius - i) * (radius - i)) / (2 * sigma * sigma));
            sum += blurKernel[i];
        }
        foreach (ref var weight in blurKernel.AsSpan()) weight /= sum;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Blur(Vector256<float>[] from, Vector256<float>[] to, int cellsPerLine, int lineCount, int cellStep, int lineStep)
    {
        // The lines are the rows of cells in one call, and the columns in another. In the array, cellStep leads to the next cell of a line, and lineStep to the
        // next line. A vector contains one number for each region, so all regions are blurred at once.
        var radius = blurKernel.Length / 2;
        for (var line = 0; line < lineCount; line++)
        {
            var first = line * lineStep;
            for (var i = 0; i < cellsPerLine; i++)
            {
                var sum = Vector256<float>.Zero;
                // Beyond its ends, a line continues with its outermost value.
                for (var offset = -radius; offset <= radius; offset++)
                    sum += blurKernel[radius + offset] * from[first + Math.Clamp(i + offset, 0, cellsPerLine - 1) * cellStep];
                to[first + i * cellStep] = sum;
            }
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private RegionId GetRegion(int x, int y)
    {
        // Finding out the region of a cell takes long, so keep the regions of a whole block of cells once one of them is needed.
        var (blockX, blockY) = (x >> RegionCacheBlockShift, y >> RegionCacheBlockShift); // divides by BlockSize
        if (!regionCacheBlocks.TryGetValue((blockX, blockY), out var block))
        {
            regionCacheBlocks[(blockX, blockY)] = block = new byte[RegionCacheBlockSizeCells * RegionCacheBlockSizeCells];
            var (firstX, firstY) = (blockX * RegionCacheBlockSizeCells, blockY * RegionCacheBlockSizeCells);
            for (var i = 0; i < block.Length; i++)
                block[i] = (byte)world!.Generator.RegionAt(firstX + i % RegionCacheBlockSizeCells, firstY + i / RegionCacheBlockSizeCells);
        }
        // These are the remainders of the division.
        var (column, row) = (x & (RegionCacheBlockSizeCells - 1), y & (RegionCacheBlockSizeCells - 1));
        return (RegionId)block[row * RegionCacheBlockSizeCells + column];
    }
}
