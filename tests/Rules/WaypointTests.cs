/*
 * Checks how many waypoint slots the camp level and the bag pass open, which slots count as used
 * or free, and how a place's name is shortened. The static Waypoints methods work on the save that
 * the constructor creates, so the tests change fields of that save and then ask Waypoints.
 */
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Travel;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class WaypointTests : GameTest
{
    private readonly UserData save;

    /// <summary>
    /// xUnit makes a new instance for each test case, so each one starts with a fresh save.
    /// </summary>
    public WaypointTests()
    {
        GameTables.Load();
        save = TestSave.CreateInMemory();
    }

    /// <summary>
    /// The pass adds five slots, but the total stops at ten: level 8 gives 5 + 5 = 10, and level 12
    /// gives 10, not 6 + 5 = 11.
    /// </summary>
    [Theory]
    [InlineData(1, 3, 8)]
    [InlineData(4, 3, 8)]
    [InlineData(5, 4, 9)]
    [InlineData(8, 5, 10)]
    [InlineData(12, 6, 10)]
    [InlineData(13, 6, 10)]
    public void CampLevelAndBagPassUnlockSlots(int campLv, int slots, int slotsWithPass)
    {
        save.Camp.Lv = campLv;
        Assert.Equal(slots, Waypoints.Cap());
        save.Shop.Pass = true;
        Assert.Equal(slotsWithPass, Waypoints.Cap());
    }

    [Fact]
    public void APlaceInALockedSlotIsKeptButNotUsed()
    {
        // At first, only three slots are open. Saved counts the places in all slots, Used only those in open ones.
        Waypoints.Set(slot: 0, new());
        Waypoints.Set(slot: 2, new());
        Waypoints.Set(slot: 5, new() { Name = "kept" });
        Assert.Equal((3, 2), (Waypoints.Saved(), Waypoints.Used()));
        Assert.Equal(1, Waypoints.FreeIndex());
        Assert.Equal((false, true), (Waypoints.Locked(2), Waypoints.Locked(5)));
        Waypoints.Set(slot: 1, new());
        // Slots 3 and 4 are empty too, but still locked, so they don't count as free.
        Assert.Equal(-1, Waypoints.FreeIndex());
        Assert.Equal("kept", Waypoints.At(5)?.Name);
    }

    [Fact]
    public void AListWithTooFewPlacesIsExtended()
    {
        save.Camp.Waypoints = [null, null, new()];
        // Reading any place extends the list to all ten.
        Assert.Null(Waypoints.At(7));
        // An index outside 0 to 9 gives null and doesn't lengthen the list.
        Assert.Null(Waypoints.At(-1));
        Assert.Null(Waypoints.At(10));
        Assert.Equal(10, save.Camp.Waypoints.Count);
    }

    [Fact]
    public void TheNumberOfFeathersIsNeverNegative()
    {
        Waypoints.Feathers = -3;
        Assert.Equal(0, save.Currency.Feathers);
    }

    /// <summary>
    /// Coordinates are cut off only behind a name. A text that starts with them stays whole, and
    /// one with only blanks before them counts as nameless.
    /// </summary>
    [Theory]
    [InlineData("Moss Forest (1010, 1120)", "Moss Forest")]
    [InlineData("(1010, 1120)", "(1010, 1120)")]
    [InlineData("  (1, 2)", "Marked spot")]
    [InlineData("", "Marked spot")]
    public void PlaceNamesDontIncludeCoordinates(string name, string place) => Assert.Equal(place, Waypoints.Place(new() { Name = name }));
}
