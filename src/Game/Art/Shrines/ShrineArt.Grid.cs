namespace Lampwarren.Game.Art.Shrines;

// The grid on which the shrines are painted.
public static partial class ShrineArt
{
    /// <summary>An image of characters, one for each pixel. Row 0 is at the top. Pixels outside of the image are ignored.</summary>
    public sealed class Grid(int w, int h)
    {
        public const char OutlinePixel = 'o';

        private const char Empty = '\0';

        public int W { get; } = w;
        public int H { get; } = h;
        /// <summary>The pixels, by row and column.</summary>
        public char[,] G { get; } = new char[h, w];

        public void Rect(int x, int y, int ww, int hh, char ch)
        {
            for (var row = Math.Max(y, 0); row < Math.Min(y + hh, H); row++)
                for (var column = Math.Max(x, 0); column < Math.Min(x + ww, W); column++) G[row, column] = ch;
        }

        public void Dot(int x, int y, char ch) => Rect(x, y, 1, 1, ch);

        public char At(int x, int y) => x >= 0 && y >= 0 && x < W && y < H ? G[y, x] : Empty;

        /// <summary>Draws an outline, one pixel thick, around everything and inside of holes.</summary>
        public void Outline()
        {
            var outline = new List<(int X, int Y)>();
            for (var y = 0; y < H; y++)
                for (var x = 0; x < W; x++)
                    if (G[y, x] == Empty && (IsPainted(x + 1, y) || IsPainted(x - 1, y) || IsPainted(x, y + 1) || IsPainted(x, y - 1)))
                        outline.Add((x, y));
            foreach (var (x, y) in outline) G[y, x] = OutlinePixel;
        }

        /// <summary>Returns the rows from the top. Empty pixels become ".".</summary>
        public string[] Rows()
        {
            var rows = new string[H];
            for (var y = 0; y < H; y++)
                rows[y] = string.Create(W, y, (row, rowIndex) =>
                {
                    for (var x = 0; x < row.Length; x++)
                    {
                        var pixel = G[rowIndex, x];
                        row[x] = pixel == Empty ? '.' : pixel;
                    }
                });
            return rows;
        }

        private bool IsPainted(int x, int y) => At(x, y) is not (Empty or OutlinePixel);
    }
}
