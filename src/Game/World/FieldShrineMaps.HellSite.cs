using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.World;

public static partial class FieldShrineMaps
{
    /// <summary>A walled place in hell. Its rooms, doors and points are relative to its lower left corner.</summary>
    /// <param name="Kind">"delving" if the hero must open all doors, "puzzle" if he must light all braziers.</param>
    public sealed record HellSite(string Id, string Kind, int X0, int Y0, int W, int H)
    {
        public string NameKey { get; } = "shrine_site_" + Id;
        /// <summary>True when the site has walls of rock instead of the region's walls.</summary>
        public bool RockWall { get; init; }
        public required RoomRect[] Rooms { get; init; }
        public Door[] Doors { get; init; } = [];
        /// <summary>Altar on which a spirit sleeps until the hero wakes it. Relative to the site's corner.</summary>
        public Vector2 Spirit { get; init; }

        /// <summary>Cell of the boss relative to the site's corner, (−1, −1) if the site has none.</summary>
        public CellPos Boss { get; init; } = new(-1, -1);
        /// <summary>Id of the boss that is fought here.</summary>
        public string? Battle { get; init; }
        public string? BossNameKey { get; init; }
        /// <summary>Group of the doors that open when the boss flees.</summary>
        public int BossDoor { get; init; }

        public string Name => Loc.Get(NameKey);
        public string BossName => Loc.Get(BossNameKey);

        // Ax and Ay are the position of the spirit in the world.
        public float Ax => X0 + Spirit.X;
        public float Ay => Y0 + Spirit.Y;
        public bool HasBoss => Boss.X >= 0;
        /// <summary>Cell of the boss in the world.</summary>
        public CellPos BossCell => new(X0 + Boss.X, Y0 + Boss.Y);

        public bool Has(int x, int y) => x >= X0 && x < X0 + W && y >= Y0 && y < Y0 + H;
    }

    /// <summary>A door of a hell site. All doors of a group open together.</summary>
    /// <param name="R">The door's cells, relative to the site's corner.</param>
    public sealed record Door(int Group, RoomRect R);
}
