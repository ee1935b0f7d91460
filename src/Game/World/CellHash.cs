namespace Lampwarren.Game.World;

/// <summary>Numbers that always come out the same for the same cell.</summary>
public static class CellHash
{
    /// <summary>A number in [0, 1) for a cell, with a channel of its own for each choice.</summary>
    public static float Of(int x, int y, int channel)
    {
        var h = unchecked((uint)x * 374761393u + (uint)y * 668265263u + (uint)channel * 1442695041u);
        h ^= h >> 13;
        h *= 1274126177u;
        h ^= h >> 16;
        return h / 4294967296f;
    }
}
