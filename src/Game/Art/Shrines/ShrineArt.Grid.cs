namespace Lampwarren.Game.Art.Shrines;

public static partial class ShrineArt
{
    /// <summary>A picture in the making: one character for each dot, row 0 on top. What falls outside is dropped.</summary>
    public sealed class Grid(int w, int h)
    {
        /// <summary>The character of the outline.</summary>
        public const char Edge = 'o';

        private const char Empty = '\0';

        public int W { get; } = w;
        public int H { get; } = h;
        public char[,] G { get; } = new char[h, w];

        public void Rect(int x, int y, int ww, int hh, char ch)
        {
            for (var row = Math.Max(y, 0); row < Math.Min(y + hh, H); row++)
                for (var column = Math.Max(x, 0); column < Math.Min(x + ww, W); column++) G[row, column] = ch;
        }

        public void Dot(int x, int y, char ch) => Rect(x, y, 1, 1, ch);

        public char At(int x, int y) => x >= 0 && y >= 0 && x < W && y < H ? G[y, x] : Empty;

        /// <summary>Surrounds everything by one line of dots, inner holes included.</summary>
        public void Outline()
        {
            var edge = new List<(int X, int Y)>();
            for (var y = 0; y < H; y++)
                for (var x = 0; x < W; x++)
                    if (G[y, x] == Empty && (Painted(x + 1, y) || Painted(x - 1, y) || Painted(x, y + 1) || Painted(x, y - 1)))
                        edge.Add((x, y));
            foreach (var (x, y) in edge) G[y, x] = Edge;
        }

        /// <summary>From the top; empty dots are ".".</summary>
        public string[] Rows()
        {
            var rows = new string[H];
            for (var y = 0; y < H; y++)
                rows[y] = string.Create(W, y, (row, at) =>
                {
                    for (var x = 0; x < row.Length; x++) row[x] = G[at, x] == Empty ? '.' : G[at, x];
                });
            return rows;
        }

        private bool Painted(int x, int y) => At(x, y) is not (Empty or Edge);
    }
}
