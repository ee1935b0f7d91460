namespace Lampwarren.Game.World;

/// <summary>Random-looking numbers that depend only on a cell, so that they needn't be stored.</summary>
public static class CellHash
{
    public static float GetRandomShare(int x, int y, int channel)
    {
        // The same cell and channel always get the same number. Use another channel for each decision about a cell, so that the decisions don't depend on
        // each other. To get a number that looks random, combine the three numbers by large factors and mix the bits. The result is from 0 to 1.
        var h = unchecked((uint)x * 374761393u + (uint)y * 668265263u + (uint)channel * 1442695041u);
        h ^= h >> 13;
        h *= 1274126177u;
        h ^= h >> 16;
        return h / 4294967296f;
    }
}
