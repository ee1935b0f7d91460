using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;
using static Lampwarren.Game.World.FieldShrineMaps;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Game.Shrines.Hell;

/// <summary>The first site of hell. Monsters appear when the hero enters a hall. There are also vents, beams, and a floor that strikes.</summary>
internal sealed class HellPacks : ShrinePuzzle
{
    // Positions in this file are in cells, from the lower left corner of the site.
    private static readonly Vector2[] VentPositions =
    [
        new(4.5f, 39.8f), new(7.5f, 40.5f), new(10.6f, 39.6f), new(5.2f, 37), new(8.6f, 37.6f), new(12, 36.4f), new(3.6f, 34.6f),
        new(7, 34.4f), new(10.4f, 34.8f), new(38.4f, 32.6f), new(49, 40.6f), new(44.5f, 36),
    ];

    private readonly HellSite site = HellGet("h1")!;

    // The first value is the index of the room in which the monsters appear.
    private readonly Pack[] packs =
    [
        new(3, [new("Imp", 21.5f, 40.5f), new("Imp", 28.5f, 40.5f), new("Ash", 24.5f, 37.5f), new("Ash", 29, 34.5f), new("Salamander", 20.5f, 34.5f)]),
        new(5, [new("Ghost", 39.5f, 40.5f), new("Imp", 47.5f, 40.5f), new("Volcano", 43.5f, 33)]),
        new(7, [new("Ash", 31.6f, 24.5f, Elite: true), new("Salamander", 46.5f, 24.5f)]),
    ];

    public HellPacks(FieldShrines shrines, GameField field) : base(shrines, field)
    {
        foreach (var vent in VentPositions) AddHazard(HazardKind.Vent, ToWorld(vent));
        // Two horizontal beams cross a hall from its left wall (column 36) to its right wall (column 51).
        for (var i = 0; i < 2; i++)
        {
            var beam = AddHazard(HazardKind.HBeam, ToWorld(new(43.5f, 38.4f - 4 * i)));
            beam.IsInHell = true;
            beam.CycleOffsetSeconds = 1.5f * i;
            beam.HazardLeftX = (site.X0 + 36) * PxPerCell + 6;
            beam.HazardRightX = (site.X0 + 51) * PxPerCell - 6;
        }
        // A floor of 17 × 5 tiles with six patterns. In the first four, every fourth column strikes, each time one column farther to the right. In
        // the last two, the two colours of a chessboard strike.
        var tiles = AddTrapTiles(middle: ToWorld(new(41, 25)), upperLeftCell: new(site.X0 + 33, site.Y0 + 26), columns: 17, rows: 5,
            static (x, _) => x % 4 == 0, static (x, _) => x % 4 == 1, static (x, _) => x % 4 == 2, static (x, _) => x % 4 == 3,
            static (x, y) => (x + y) % 2 == 0, static (x, y) => (x + y) % 2 == 1);
        tiles.IsInHell = true;
    }

    /// <summary>Returns whether a point is inside a site, or not farther away than the margin. In cells.</summary>
    public static bool IsInOrNear(HellSite site, Vector2 point, float margin = 24) =>
        point.X >= site.X0 - margin && point.X <= site.X0 + site.W + margin && point.Y >= site.Y0 - margin && point.Y <= site.Y0 + site.H + margin;

    public override void Update(float dt)
    {
        if (Field.Spawner is not { } spawner) return;
        var here = CellPos.FromPoint(HeroPosition);
        foreach (var pack in packs)
        {
            if (pack.IsSpawned)
            {
                // Remove the monsters when the hero is far away. They appear again when he comes back.
                if (IsInOrNear(site, HeroPosition)) continue;
                spawner.RemoveOwned(pack);
                pack.IsSpawned = false;
            }
            else if (InRoom(site.Rooms[pack.RoomIndex], here.X - site.X0, here.Y - site.Y0) && !IsHeroDown && !IsSpiritAwake)
            {
                pack.IsSpawned = true;
                foreach (var (kind, x, y, elite) in pack.Monsters) spawner.SpawnRig(kind, elite, RegionId.Hell, ToWorld(new(x, y)), pack);
                GameSfx.Play("roar", volume: 1.3f);
            }
        }
    }

    /// <summary>True when the hero has woken the spirit of this site. Then no more monsters appear.</summary>
    private bool IsSpiritAwake => Data.HellAwake.Contains(site.Id);

    private Vector2 ToWorld(Vector2 local) => new Vector2(site.X0, site.Y0) + local;

    private sealed class Pack(int room, PackMonster[] mobs)
    {
        public int RoomIndex => room;
        public PackMonster[] Monsters => mobs;

        public bool IsSpawned { get; set; }
    }

    private readonly record struct PackMonster(string Kind, float X, float Y, bool Elite = false);
}
