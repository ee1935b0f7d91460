namespace Lampwarren.Game.World;

public static partial class FieldShrineMaps
{
    /// <summary>A place that was drawn by hand, cell by cell.</summary>
    /// <param name="Kind">For a shrine, the layout of its puzzle ("A" or "B"). For an altar, the power that it grants.</param>
    /// <param name="X0">X of the lower left cell in the world. <paramref name="Y0"/> is its Y.</param>
    /// <param name="Rows">Characters of the cells, top row first; see <see cref="ShrineMapRows"/>.</param>
    /// <param name="Lx">X of the shrine or altar, counted from the lower left corner. <paramref name="Ly"/> is its Y.</param>
    public sealed record Map(string Id, string Kind, int X0, int Y0, string[] Rows, float Lx, float Ly)
    {
        public int W => Rows[0].Length;
        public int H => Rows.Length;
        // Position of the shrine or altar: Ax and Ay in the world (absolute), Lx and Ly relative to the lower left corner (local).
        public float Ax => X0 + Lx;
        public float Ay => Y0 + Ly;

        /// <summary>Returns the world position of a point that is relative to the lower left corner.</summary>
        public Vector2 P(float localX, float localY) => new(X0 + localX, Y0 + localY);
        public Vector2 P(Vector2 local) => P(local.X, local.Y);

        /// <summary>Returns the character at a world cell, which must be inside the map's rectangle. The first row is the highest one.</summary>
        public char At(int x, int y) => Rows[Rows.Length - 1 - (y - Y0)][x - X0];

        public bool Has(int x, int y) => x >= X0 && x < X0 + W && y >= Y0 && y < Y0 + H && At(x, y) != ' ';
    }
}
