using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Floors;

// How much of each region there is in every cell of a window around the camera.
public sealed partial class FloorPlane
{
    private const int Regions = 7, Block = 32;

    private static readonly string[] FloorNames =
        ["_Floor0", "_Floor1", "_Floor2", "_Floor3", "_Floor4", "_Floor5", "_Floor6"];

    private readonly Dictionary<(int X, int Y), byte[]> regionChunks = [];
    private Texture? w0, w1;
    private int winX, winY, winW, winH;
    private bool hasWin;

    // A cell's seven shares lie in eight floats, so that one operation serves them all.
    private Vector256<float>[] shares = [], sweep = [];
    private float[] kernel = [];

    private void UpdateWindow(Rect view)
    {
        int cx = (int)MathF.Floor(view.Center.X), cy = (int)MathF.Floor(view.Center.Y);
        var pad = 2 * ((int)MathF.Ceiling(3 * blurCells) + 1 + slack);
        var needW = (int)MathF.Ceiling(2 * margin + view.Width) + pad;
        var needH = (int)MathF.Ceiling(2 * margin + view.Height) + pad;
        var fits = hasWin && winW >= needW && winH >= needH;
        if (fits && Math.Abs(cx - winW / 2 - winX) <= slack && Math.Abs(cy - winY - winH / 2) <= slack) return;
        if (!fits) Resize(Math.Max(winW, needW), Math.Max(winH, needH));
        (winX, winY) = (cx - winW / 2, cy - winH / 2);
        hasWin = true;
        Rebuild();
    }

    private void Resize(int width, int height)
    {
        (winW, winH) = (width, height);
        w0?.Dispose();
        w1?.Dispose();
        w0 = new Texture(width, height, "FloorRegionW0");
        w1 = new Texture(width, height, "FloorRegionW1");
        shares = new Vector256<float>[width * height];
        sweep = new Vector256<float>[width * height];
    }

    // Compiled once for good while the game starts: a loop this long would be compiled again in the middle of play.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Rebuild()
    {
        for (var y = 0; y < winH; y++)
        {
            for (var x = 0; x < winW; x++)
                shares[y * winW + x] = Vector256<float>.Zero.WithElement((int)RegionAt(winX + x, winY + y), 1);
        }
        MakeKernel();
        Blur(shares, sweep, winW, winH, 1, winW);
        Blur(sweep, shares, winH, winW, winW, 1);
        for (var i = 0; i < shares.Length; i++)
        {
            var s = shares[i];
            w0!.Pixels[i] = new Color(s[0], s[1], s[2], s[3]).ToPixel();
            w1!.Pixels[i] = new Color(s[4], s[5], s[6], 0).ToPixel();
        }
        w0!.MarkChanged();
        w1!.MarkChanged();
        values.Set("_RegionW0", w0);
        values.Set("_RegionW1", w1);
        values.Set("_RegionWin", new Vector4(winX, winY, 1f / winW, 1f / winH));
    }

    private void MakeKernel()
    {
        var sigma = MathF.Max(blurCells, 0.01f);
        var r = (int)MathF.Ceiling(3 * sigma);
        if (kernel.Length != 2 * r + 1) kernel = new float[2 * r + 1];
        var sum = 0f;
        for (var i = 0; i < kernel.Length; i++) sum += kernel[i] = MathF.Exp(-((r - i) * (r - i)) / (sigma * (2 * sigma)));
        foreach (ref var k in kernel.AsSpan()) k /= sum;
    }

    /// <summary>Blurs along lines; beyond its ends a line goes on as it ends.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Blur(Vector256<float>[] from, Vector256<float>[] to, int length, int lines, int step, int lineStep)
    {
        var r = kernel.Length / 2;
        for (var line = 0; line < lines; line++)
        {
            var first = line * lineStep;
            for (var i = 0; i < length; i++)
            {
                var sum = Vector256<float>.Zero;
                for (var l = -r; l <= r; l++) sum += kernel[r + l] * from[first + Math.Clamp(i + l, 0, length - 1) * step];
                to[first + i * step] = sum;
            }
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private RegionId RegionAt(int x, int y)
    {
        var key = (x >> 5, y >> 5);
        if (!regionChunks.TryGetValue(key, out var block))
        {
            regionChunks[key] = block = new byte[Block * Block];
            for (var i = 0; i < block.Length; i++)
                block[i] = (byte)world!.Generator.RegionAt(key.Item1 * Block + i % Block, key.Item2 * Block + i / Block);
        }
        return (RegionId)block[(y & 31) * Block + (x & 31)];
    }
}
