using Lampwarren.Game.Field.Paths;
using Lampwarren.Game.World;
using Lampwarren.Tests.World;

namespace Lampwarren.Tests.Field;

public sealed class FlowFieldTests
{
    private static readonly Vector2 HeroPosition = new(1000.5f, 1000.5f);

    private readonly WorldGrid grid = new(WorldGeneratorTests.CreateGenerator(1), brokenCells: null);
    private readonly FlowField flow;

    public FlowFieldTests()
    {
        flow = new(grid);
        grid.CellChanged += (_, _) => flow.MarkDirty();
    }

    [Fact]
    public void AMonsterWalksAroundAWallUntilItIsBroken()
    {
        BuildRoom("""
            .......
            ...m...
            ######.
            ...h...
            .......
            """);
        var monster = new Vector2(1000.5f, 1002.5f);
        flow.Update(HeroPosition, dt: 0);
        Assert.Equal(new Vector2(1, 0), flow.Direction(monster, HeroPosition - monster));

        grid.Damage(1000, 1001, int.MaxValue);
        flow.Update(HeroPosition, dt: 0); // It must work even while time stands still.
        Assert.Equal(new Vector2(0, -1), flow.Direction(monster, HeroPosition - monster));
    }

    [Fact]
    public void ADiagonalStepNeverCutsACorner()
    {
        BuildRoom("""
            ..m#...
            ...h...
            .......
            """);
        var monster = new Vector2(999.5f, 1001.5f);
        flow.Update(HeroPosition, dt: 0);
        Assert.Equal(new Vector2(0, -1), flow.Direction(monster, HeroPosition - monster));

        // Remove the wall to the right of the monster. Now the diagonal is free.
        grid.Set(1000, 1001, CellData.Floor);
        flow.Update(HeroPosition, dt: 0);
        Assert.Equal(Vector2.Normalize(new(1, -1)), flow.Direction(monster, HeroPosition - monster));
    }

    [Fact]
    public void AMonsterWalksStraightWhenNoWayIsKnown()
    {
        BuildRoom("""
            .....m.
            #######
            ...h...
            #######
            .......
            """);
        flow.Update(HeroPosition, dt: 0);
        // The first monster is in a room without an exit. The second one is already in the cell beside the hero. The third one is so far away that
        // no way to the hero was searched.
        Vector2 inClosedRoom = new(1002.5f, 1002.5f), besideHero = new(1001.2f, 1000.9f), farAway = new(1200, 1000);
        Assert.All([inClosedRoom, besideHero, farAway], monster =>
            Assert.Equal(Vector2.Normalize(HeroPosition - monster), flow.Direction(monster, HeroPosition - monster)));
        // A monster at the hero's position stays there.
        Assert.Equal(Vector2.Zero, flow.Direction(HeroPosition, Vector2.Zero));
    }

    /// <summary>Builds a room in solid dirt: # is a wall, everything else is open ground. The hero (h) must be in the fourth column of the plan.</summary>
    private void BuildRoom(string plan)
    {
        const int HeroX = 1000, HeroY = 1000, FirstX = HeroX - 3;
        for (var y = 990; y <= 1010; y++)
            for (var x = 980; x <= 1020; x++) grid.Set(x, y, CellData.Wall(WallType.Dirt, need: 0));
        var rows = plan.Split('\n');
        var heroRow = Array.FindIndex(rows, r => r.Contains('h'));
        for (var row = 0; row < rows.Length; row++)
            for (var column = 0; column < rows[row].Length; column++)
                if (rows[row][column] != '#') grid.Set(FirstX + column, HeroY + heroRow - row, CellData.Floor);
    }
}
