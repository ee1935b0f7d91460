namespace Lampwarren.Game.World;

public sealed partial class FieldSites
{
    public enum Kind
    {
        House = 0,
        Dense = 1,
        Den = 2,
    }

    /// <summary>What a slot would like to hold, before anything else has a say.</summary>
    public readonly record struct Rect(Kind Type, bool Big, int X0, int Y0, int W, int H)
    {
        public CellRect Cells => new(X0, Y0, W, H);
    }

    /// <summary>Something that stands in a site; its id is the same each time the site is built.</summary>
    /// <param name="Ch">o monster, E elite monster, n nest, J barrel, C house chest, c chest, B den chest.</param>
    public sealed record Obj(char Ch, int X, int Y, string Id);

    public sealed class Site
    {
        private const string ObjectChars = "oEnJCcB";

        internal Site(Rect rect, int gx, int gy, RegionId region, string[] rows)
        {
            (Type, Big, X0, Y0, W, H) = rect;
            Gx = gx;
            Gy = gy;
            Region = region;
            Rows = rows;
            Key = $"{gx}_{gy}";
            for (var row = 0; row < H; row++)
                for (var column = 0; column < W; column++)
                    if (ObjectChars.Contains(rows[row][column]))
                        Objs.Add(new(rows[row][column], X0 + column, Y0 + H - 1 - row, $"site{Key}:{Objs.Count}"));
        }

        public Kind Type { get; }
        public bool Big { get; }
        public int X0 { get; }
        public int Y0 { get; }
        public int W { get; }
        public int H { get; }
        public int Gx { get; }
        public int Gy { get; }
        public string Key { get; }
        /// <summary>The region of its centre.</summary>
        public RegionId Region { get; }
        /// <summary>Top row first; a space isn't part of the site.</summary>
        public string[] Rows { get; }
        public List<Obj> Objs { get; } = [];
        public bool Wood => Type == Kind.House;

        public char At(int x, int y) => Rows[H - 1 - (y - Y0)][x - X0];

        /// <summary>Its whole rectangle.</summary>
        public bool Covers(int x, int y) => x >= X0 && x < X0 + W && y >= Y0 && y < Y0 + H;

        public bool Has(int x, int y) => Covers(x, y) && At(x, y) != ' ';
    }
}
