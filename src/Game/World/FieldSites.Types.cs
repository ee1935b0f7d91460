namespace Lampwarren.Game.World;

public sealed partial class FieldSites
{
    public enum Kind
    {
        /// <summary>A wooden house with barrels and a chest.</summary>
        House = 0,
        /// <summary>A round cave crowded with monsters.</summary>
        Dense = 1,
        /// <summary>A row of rooms in rock, with elite monsters and a chest at the end.</summary>
        Den = 2,
    }

    /// <summary>The kind and area of the site that is planned for a slot. It isn't built if something else is in its way.</summary>
    public readonly record struct Rect(Kind Type, bool Big, int X0, int Y0, int W, int H)
    {
        public CellRect Cells => new(X0, Y0, W, H);
    }

    /// <summary>An object in a site. Its id is the same each time the site is built, because saves refer to it.</summary>
    /// <param name="Ch">o monster, E elite monster, n nest, J barrel, C house chest, c chest, B den chest.</param>
    public sealed record Obj(char Ch, int X, int Y, string Id);

    public sealed class Site
    {
        private const string ObjectChars = "oEnJCcB"; // explained at Obj

        internal Site(Rect plan, int slotX, int slotY, RegionId region, string[] rows)
        {
            // The plan contains the kind of the site, whether it is a large one, its lower left cell (X0, Y0), its width and its height.
            (Type, Big, X0, Y0, W, H) = plan;
            Gx = slotX;
            Gy = slotY;
            Region = region;
            Rows = rows;
            Key = $"{slotX}_{slotY}";
            // Each character in the rows stands for a cell. Some of them mark an object, for example a monster or a chest. Collect these objects. The first
            // row is the highest one.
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
        /// <summary>Column of the site in the grid of slots, each of which holds at most one site. <see cref="Gy"/> is the row.</summary>
        public int Gx { get; }
        public int Gy { get; }
        public string Key { get; }
        /// <summary>Region at the centre of the site.</summary>
        public RegionId Region { get; }
        /// <summary>Characters of the cells, top row first. A space isn't part of the site.</summary>
        public string[] Rows { get; }
        public List<Obj> Objs { get; } = [];
        /// <summary>True when the floor is made of boards.</summary>
        public bool Wood => Type == Kind.House;

        /// <summary>Returns the character at a world cell, which must be inside the site's rectangle.</summary>
        public char At(int x, int y) => Rows[H - 1 - (y - Y0)][x - X0];

        /// <summary>Whether the cell is inside the site's rectangle. Not all of these cells are part of the site.</summary>
        public bool IsInRectangle(int x, int y) => x >= X0 && x < X0 + W && y >= Y0 && y < Y0 + H;

        public bool Has(int x, int y) => IsInRectangle(x, y) && At(x, y) != ' ';
    }
}
