using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Walls;

public sealed partial class FieldSkin
{
    /// <summary>The faces of one wall material.</summary>
    public struct Wall
    {
        public Sprite? top;

        /// <summary>n × n top faces, row by row from the top; goes before <see cref="top"/> when complete.</summary>
        public Sprite?[]? pattern;
        public int patternN;

        public Sprite? front;

        /// <summary>Variants, with what glows on each.</summary>
        public Sprite?[]? fronts, frontGlows;

        public readonly Sprite? Top(int cx, int cy)
        {
            var n = patternN;
            if (pattern == null || n <= 0 || pattern.Length < n * n) return top;
            var column = (cx % n + n) % n;
            var row = n - 1 - (cy % n + n) % n;
            return pattern[column + n * row] ?? top;
        }

        /// <summary>The variant of a cell, −1 when there is none.</summary>
        public readonly int FrontIndex(int cx, int cy) =>
            fronts is { Length: > 0 } ? Math.Min(fronts.Length - 1, (int)(CellHash.Of(cx, cy, 300) * fronts.Length)) : -1;

        public readonly Sprite? Front(int variant) => GetOrNull(fronts, variant) ?? front;

        public readonly Sprite? FrontGlow(int variant) => GetOrNull(frontGlows, variant);
    }

    /// <summary>How water looks in a cell with these neighbours.</summary>
    public struct WaterVariant
    {
        /// <summary>Of the eight neighbours, as in <see cref="WallStreamer.ConnectedFloorMask"/>.</summary>
        public byte mask;

        /// <summary>The shape that is covered.</summary>
        public Sprite? sprite;

        /// <summary>Its place on the sheet of shapes: 1 to 47, 0 for none.</summary>
        public byte surfaceSlot;
    }

    /// <summary>The ground of a region and how strongly the region's own colour tints it.</summary>
    public struct RegionFloor
    {
        public static readonly RegionFloor None = new() { tint = 0.16f };

        public Texture? texture;
        public float tint;
    }
}
