using Lampwarren.Game.World;
using Lampwarren.Tests.Support;
using static Lampwarren.Game.World.WallType;

namespace Lampwarren.Tests.World;

public sealed class WorldGeneratorTests
{
    /// <summary>First and last row and column inside the border of rock.</summary>
    private const int FirstInsideBorder = 501, LastInsideBorder = 1498;

    private static readonly int[] FiveSeeds = [1, -5, 777, int.MaxValue, int.MinValue];

    public static TheoryData<int> Seeds => new(FiveSeeds);

    [Fact]
    public void GeneratedCavesNeverChange()
    {
        (int Seed, ulong Ground, ulong Walls)[] worlds =
        [
            (1, 0xb992044c538295af, 0xf463538860e42343),
            (-5, 0xd71e0a0eac5fa091, 0x9b10df894fc291bb),
            (int.MaxValue, 0xb5684753ad69e6f7, 0x0630472769eaf1c4),
        ];
        var problems = new Problems();
        foreach (var world in worlds)
        {
            var (ground, walls) = CalculateChecksums(world.Seed);
            problems.AddUnless(ground == world.Ground, $"The open ground of cave {world.Seed} has changed (0x{ground:x16}). In saves, the ids of nests and "
                + "chests depend on it, so opened ones would come back. Correct the generator, not this checksum.");
            problems.AddUnless(walls == world.Walls, $"Walls, ores or floors of cave {world.Seed} have changed (0x{walls:x16}). No ids depend on these. "
                + "If the change is intended, replace the checksum.");
        }
        problems.AssertNone();
    }

    [Theory, MemberData(nameof(Seeds))]
    public void RegionsLieWhereExpected(int seed)
    {
        var world = CreateGenerator(seed);
        (int X, int Y, RegionId Region)[] places =
        [
            (1000, 1000, RegionId.Camp), (1000, 1120, RegionId.Moss), (1000, 1180, RegionId.Hive),
            (1000, 880, RegionId.Desert), (700, 1000, RegionId.Ice), (1300, 1000, RegionId.Crystal),
            (1000, 700, RegionId.Hell),
        ];
        Assert.All(places, p => Assert.Equal(p.Region, world.RegionAt(p.X, p.Y)));
    }

    [Theory]
    [InlineData(500, 700, Rock)] // beyond the rim
    [InlineData(1499, 700, Rock)]
    [InlineData(996, 1003, None)] // the camp
    [InlineData(1334, 1260, Rock)] // the fort's gate, the room behind it, its arena
    [InlineData(1334, 1261, None)]
    [InlineData(1350, 1289, None)]
    [InlineData(932, 974, None)] // a lair's arena, ring and gate
    [InlineData(924, 974, Rock)]
    [InlineData(935, 963, Rock)]
    [InlineData(932, 963, None)]
    [InlineData(1000, 588, Rock)] // the hell gate and the plaza before it
    [InlineData(1000, 587, None)]
    [InlineData(639, 664, Rock)] // a hell site's door, room and wall
    [InlineData(639, 666, None)]
    [InlineData(621, 656, Rock)]
    public void FixedPlacesExistInEveryCave(int x, int y, WallType type) =>
        Assert.All(FiveSeeds, seed => Assert.Equal(type, CreateGenerator(seed).BaseCell(x, y).Type));

    [Theory, MemberData(nameof(Seeds))]
    public void HandDrawnMapsAreCopiedCellByCell(int seed)
    {
        var world = CreateGenerator(seed);
        FieldShrineMaps.Map[] maps =
        [
            .. FieldShrineMaps.Shrines, .. FieldShrineMaps.Frosts, .. FieldShrineMaps.Altars, FieldShrineMaps.Plaza,
            FieldShrineMaps.HellPlaza,
        ];
        foreach (var map in maps)
            for (var row = 0; row < map.H; row++)
                for (var column = 0; column < map.W; column++)
                {
                    // The first row of the drawing is the uppermost one, but Y goes upwards.
                    var cell = world.BaseCell(map.X0 + column, map.Y0 + map.H - 1 - row);
                    var drawn = map.Rows[row][column];
                    // A space leaves the generated cave as it is.
                    if (drawn == ' ') continue;
                    Assert.Equal(drawn == '#', cell.IsSolid);
                    Assert.Equal(drawn == '~', cell.IsPool);
                    Assert.Equal(drawn == '=', cell.FloorKind == FloorKind.Ice);
                }
    }

    /// <summary>The size of the camp is rounded down to an even number.</summary>
    [Theory]
    [InlineData(8, 996, 1003)]
    [InlineData(9, 996, 1003)]
    [InlineData(12, 994, 1005)]
    public void TheCampIsAnOpenSquareInARingOfSoftWalls(int size, int low, int high)
    {
        var world = new WorldGenerator(seed: 3, new(1000, 1000), size);
        for (var y = low - 1; y <= high + 1; y++)
            for (var x = low - 1; x <= high + 1; x++)
            {
                var inside = x >= low && x <= high && y >= low && y <= high;
                var cell = world.BaseCell(x, y);
                Assert.Equal(inside, world.InCampArea(x, y));
                Assert.Equal(inside, cell.Type == None);
                Assert.Equal(0, cell.Need); // even the weakest pick breaks the walls
            }
    }

    internal static WorldGenerator CreateGenerator(int seed) => new(seed, new(1000, 1000), campSize: 8);

    /// <summary>Returns two checksums: one only of where the hero can walk, and one of all data of the cells.</summary>
    private static (ulong Ground, ulong Walls) CalculateChecksums(int seed)
    {
        var rows = new (ulong Ground, ulong Walls)[LastInsideBorder - FirstInsideBorder + 1];
        Parallel.For(0, 16, part =>
        {
            // Each thread needs its own generator, because it stores the sites that it has found.
            var world = CreateGenerator(seed);
            for (var i = part; i < rows.Length; i += 16) rows[i] = CalculateRowChecksums(world, FirstInsideBorder + i);
        });
        return rows.Aggregate((0UL, 0UL), static (sum, row) => (AddToChecksum(sum.Item1, row.Ground), AddToChecksum(sum.Item2, row.Walls)));
    }

    private static (ulong Ground, ulong Walls) CalculateRowChecksums(WorldGenerator world, int y)
    {
        // The start value of a common checksum, FNV-1a.
        const ulong InitialValue = 0xcbf29ce484222325;
        var (ground, walls) = (InitialValue, InitialValue);
        for (var x = FirstInsideBorder; x <= LastInsideBorder; x++)
        {
            var cell = world.BaseCell(x, y);
            // 1 stands for a cell on which the hero can't walk.
            ground = AddToChecksum(ground, cell.IsSolid || cell.IsPool ? 1UL : 0);
            walls = AddToChecksum(walls, (ulong)cell.Type | (ulong)cell.Need << 8 | (ulong)cell.Ore << 16 | (ulong)cell.FloorKind << 24 | (ulong)cell.Hp << 32);
        }
        return (ground, walls);
    }

    private static ulong AddToChecksum(ulong sum, ulong next) => (sum ^ next) * 0x100000001b3;
}
