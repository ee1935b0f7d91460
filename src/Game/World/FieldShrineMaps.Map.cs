namespace Lampwarren.Game.World;

public static partial class FieldShrineMaps
{
    /// <summary>One hand-drawn place.</summary>
    /// <param name="Kind">The puzzle's layout or the place's power.</param>
    /// <param name="X0">World cell of the lower-left corner, with <paramref name="Y0"/>.</param>
    /// <param name="Rows">Its cells, top row first; a space isn't part of the map.</param>
    /// <param name="Lx">The place's focus, counted from the corner, with <paramref name="Ly"/>.</param>
    public sealed record Map(string Id, string Kind, int X0, int Y0, string[] Rows, float Lx, float Ly)
    {
        public int W => Rows[0].Length;
        public int H => Rows.Length;
        public float Ax => X0 + Lx;
        public float Ay => Y0 + Ly;

        public Vector2 P(float lx, float ly) => new(X0 + lx, Y0 + ly);
        public Vector2 P(Vector2 local) => P(local.X, local.Y);

        /// <summary>The character at a world cell inside the map's rectangle.</summary>
        public char At(int x, int y) => Rows[Rows.Length - 1 - (y - Y0)][x - X0];

        public bool Has(int x, int y) => x >= X0 && x < X0 + W && y >= Y0 && y < Y0 + H && At(x, y) != ' ';
    }
}
