using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.World;

public static partial class FieldShrineMaps
{
    /// <summary>A walled place in hell; its rooms, doors and points count from its lower-left corner.</summary>
    public sealed record HellSite(string Id, string Kind, int X0, int Y0, int W, int H)
    {
        public string NameKey { get; } = "shrine_site_" + Id;
        /// <summary>The walls are rock instead of the region's walls.</summary>
        public bool RockWall { get; init; }
        public required RoomRect[] Rooms { get; init; }
        public Door[] Doors { get; init; } = [];
        public Vector2 Spirit { get; init; }

        /// <summary>The boss's cell; (−1, −1) without a boss.</summary>
        public CellPos Boss { get; init; } = new(-1, -1);
        public string? Battle { get; init; }
        public string? BossNameKey { get; init; }
        /// <summary>The door group that opens when the boss flees.</summary>
        public int BossDoor { get; init; }

        public string Name => Loc.Get(NameKey);
        public string BossName => Loc.Get(BossNameKey);

        public float Ax => X0 + Spirit.X;
        public float Ay => Y0 + Spirit.Y;
        public bool HasBoss => Boss.X >= 0;
        public CellPos BossCell => new(X0 + Boss.X, Y0 + Boss.Y);

        public bool Has(int x, int y) => x >= X0 && x < X0 + W && y >= Y0 && y < Y0 + H;
    }

    public sealed record Door(int Group, RoomRect R);
}
