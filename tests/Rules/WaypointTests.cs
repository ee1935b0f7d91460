using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Travel;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class WaypointTests : GameTest
{
    private readonly UserData save;

    public WaypointTests()
    {
        GameTables.Load();
        save = TestSave.CreateInMemory();
    }

    [Theory]
    [InlineData(1, 3, 8)]
    [InlineData(4, 3, 8)]
    [InlineData(5, 4, 9)]
    [InlineData(8, 5, 10)]
    [InlineData(12, 6, 10)]
    [InlineData(13, 6, 10)]
    public void CampLevelAndBagPassUnlockSlots(int campLv, int slots, int withPass)
    {
        save.Camp.Lv = campLv;
        Assert.Equal(slots, Waypoints.Cap());
        save.Shop.Pass = true;
        Assert.Equal(withPass, Waypoints.Cap());
    }

    [Fact]
    public void APlaceInALockedSlotIsKeptButNotUsed()
    {
        Waypoints.Set(0, new());
        Waypoints.Set(2, new());
        Waypoints.Set(5, new() { Name = "kept" });
        Assert.Equal((3, 2, 1, true, false), (Waypoints.Saved(), Waypoints.Used(), Waypoints.FreeIndex(), Waypoints.Locked(5), Waypoints.Locked(2)));
        Waypoints.Set(1, new());
        Assert.Equal((-1, "kept"), (Waypoints.FreeIndex(), Waypoints.At(5)?.Name));
    }

    [Fact]
    public void AShortListInTheSaveIsExtended()
    {
        save.Camp.Waypoints = [null, null, new()];
        Assert.Equal((null, null, null, 10), (Waypoints.At(7), Waypoints.At(-1), Waypoints.At(10), save.Camp.Waypoints.Count));
        Waypoints.Feathers = -3;
        Assert.Equal(0, save.Currency.Feathers);
    }

    [Theory]
    [InlineData("Moss Forest (1010, 1120)", "Moss Forest")]
    [InlineData("(1010, 1120)", "(1010, 1120)")]
    [InlineData("  (1, 2)", "Marked spot")]
    [InlineData("", "Marked spot")]
    public void PlaceNamesDontIncludeCoordinates(string name, string place) => Assert.Equal(place, Waypoints.Place(new() { Name = name }));
}
