using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Walls;

public sealed partial class FieldSkin
{
    /// <summary>The sprites of one wall material.</summary>
    public struct Wall
    {
        public Sprite? top;

        /// <summary>
        /// Top faces that together form a pattern of <see cref="patternN"/> × patternN cells, row by row from the top. Used instead of <see cref="top"/>.
        /// </summary>
        public Sprite?[]? pattern;
        public int patternN;

        public Sprite? front;

        /// <summary>Variants of the front face, and what glows on each.</summary>
        public Sprite?[]? fronts, frontGlows;

        public readonly Sprite? Top(int x, int y)
        {
            var size = patternN;
            if (pattern == null || size <= 0 || pattern.Length < size * size) return top;
            // The pattern repeats. Adding its size keeps the remainders of negative coordinates positive.
            var column = (x % size + size) % size;
            // The pattern's first row is the highest one.
            var row = size - 1 - (y % size + size) % size;
            return pattern[column + size * row] ?? top;
        }

        /// <summary>Returns the number of the front face that a cell shows, or −1 if there are no variants.</summary>
        public readonly int FrontIndex(int x, int y) =>
            fronts is { Length: > 0 } ? Math.Min(fronts.Length - 1, (int)(CellHash.GetRandomShare(x, y, channel: 300) * fronts.Length)) : -1;

        public readonly Sprite? Front(int variant) => GetOrNull(fronts, variant) ?? front;

        public readonly Sprite? FrontGlow(int variant) => GetOrNull(frontGlows, variant);
    }

    /// <summary>The shape of a pool in a cell with certain neighbours.</summary>
    public struct WaterVariant
    {
        /// <summary>Tells which of the eight neighbours are pools, see <see cref="WallStreamer.ConnectedFloorMask"/>.</summary>
        public byte mask;

        public Sprite? sprite;

        /// <summary>Number of the shape in the texture that contains all shapes of pools, 1 to 47. 0 means that there is no shape.</summary>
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
