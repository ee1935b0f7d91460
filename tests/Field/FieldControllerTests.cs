using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Field;

public sealed class FieldControllerTests : FieldTest
{
    private static readonly Vector2 OutsideCamp = new(1040.5f, 1040.5f);

    /// <summary>Asks for a block of sound, as a sound device does. Without a device, the game renders no music.</summary>
    private static void PretendToHaveSoundDevice() => AudioMixer.Mix(new float[AudioMixer.BlockSamples]);

    [Fact]
    public void ANewSaveBeginsInTheSmallCamp()
    {
        OpenField();
        // The hero is beside the fire.
        AssertNear(new Vector2(999.3f, 998.2f), HeroPosition, 0.0001f);
        Assert.False(GameField.Frozen);
        // The open ground of the camp is the square from 996 to 1003. The wall around it is one cell wide.
        Assert.Equal(8, Field.CampSize);
        Assert.False(World.IsSolid(996, 996));
        Assert.False(World.IsSolid(1003, 1003));
        Assert.True(World.IsSolid(995, 1000));
        Assert.True(World.IsSolid(1004, 1000));
        // A position on the edge of the square counts as in the camp. But CampBox, which keeps monsters out, doesn't include the edge.
        Assert.True(Field.InCampArea(new(1004, 996)));
        Assert.False(Field.CampBox(new(1004, 1000), radius: 0));
    }

    /// <summary>In the camp, the hero may walk while a screen is open, but he starts no action. Elsewhere, and during a fight, time stands still.</summary>
    [Theory]
    [InlineData(true, false, true)]
    [InlineData(true, true, false)]
    [InlineData(false, false, false)]
    public void AnOpenScreenStopsTimeExceptInTheCamp(bool isInCamp, bool isFighting, bool canWalk)
    {
        OpenField();
        PutHeroOnOpenGround(1040, 1040, radius: 2);
        HeroPosition = isInCamp ? Field.HomeSpot : OutsideCamp;
        if (isFighting) IdleBoss.StartFight();
        // The screen must have its usual effect even if the field is frozen when it opens.
        GameField.Freeze(this);
        OpenEmptyPopup();
        // Where the hero can walk, HoldAct keeps him from attacking and mining. Elsewhere time stands still, so HoldAct isn't needed.
        Assert.Equal((canWalk, canWalk ? 1f : 0), (GameField.HoldAct, Clock.TimeScale));
        // End the freeze, so that only the screen can stop the hero.
        GameField.Freeze(this, isFrozen: false);
        var start = HeroPosition;
        HoldKeys(0.2f, Key.Up);
        Assert.Equal(canWalk, HeroPosition != start);
        PopupManager.Instance.CloseAll();
        RunFrames();
        Assert.Equal((false, 1f), (GameField.HoldAct, Clock.TimeScale));
    }

    [Fact]
    public void TheFieldStaysFrozenUntilEveryCallerReleasesIt()
    {
        OpenField();
        object comic = new(), story = new();
        GameField.Freeze(comic);
        GameField.Freeze(story);
        // The comic's second freeze doesn't count, so one release ends both. After that, only the story keeps the field frozen.
        GameField.Freeze(comic);
        Hero.LockInput(story);
        GameField.Freeze(comic, isFrozen: false);
        Assert.True(GameField.Frozen);
        GameField.Freeze(story, isFrozen: false);
        Assert.Equal((false, true), (GameField.Frozen, Hero.InputLocked));
        Hero.LockInput(story, isLocked: false);
        Assert.False(Hero.InputLocked);
    }

    [Fact]
    public void EnteringARegionPlaysItsMusicAndMarksItAsVisited()
    {
        OpenField();
        PretendToHaveSoundDevice();
        Jukebox.StartRendering = static key => Task.FromResult(AudioClip.FromSamples(key, channels: 1, [0]));
        var visited = UserDataManager.Instance.Data.Camp.Regions;
        // The hero enters the moss twice. The camp isn't a region that he discovers.
        foreach (var (x, y, region) in ((int, int, RegionId)[])
            [(1000, 1120, RegionId.Moss), (1000, 1000, RegionId.Camp), (1000, 1120, RegionId.Moss), (700, 1000, RegionId.Ice)])
        {
            HeroPosition = new Vector2(x, y);
            RunFrames();
            Assert.Equal(region, Field.Region.Id);
            Game.RunSeconds(1);
            Assert.Equal(Field.Region.Key, GameAudio.Child("BGM").Require<AudioSource>().Clip?.Name);
        }
        Assert.Equal(["moss", "ice"], visited);
    }

    [Fact]
    public void StartingFarFromHomePlaysOnlyTheMusicOfThatRegion()
    {
        var played = new List<string>();
        Jukebox.StartRendering = key =>
        {
            played.Add(key);
            return null;
        };
        PretendToHaveSoundDevice();
        // This creates the component that plays the music, so that it already works in the field's first frame.
        GameMusic.Want(null);
        // The hero was in the moss when the game was closed. His cell is dug free, otherwise he would wake at home.
        var (x, y) = (1000, 1120);
        OpenField(new() { Cave = new() { V = CaveData.Version, Seed = 7, HeroX = x, HeroY = y, HasHero = true, Broke = [WorldGrid.CellKey(x, y)] } });
        RunFrames(3);
        Assert.Equal(["moss"], played);
    }

    [Fact]
    public void TheHeroWearsTheEquippedGear()
    {
        GameTables.Load();
        OpenField();
        Assert.True(Hero.Object.Get<HeroGear>()!.IsStick);
        var bag = UserDataManager.Instance.Data.Inventory;
        bag.Picks.Add(Inventory.NewItem(GearDB.IdxOf(GearDB.Pick, "copper")));
        bag.PickOn = bag.Picks[^1].Id;
        var staff = GearDB.OfType(GearDB.Staff)[0];
        bag.Weapons.Add(Inventory.NewItem(staff.idx));
        bag.WeaponOn = bag.Weapons[^1].Id;
        Inventory.NotifyChanged();
        // Copper is the second tier of picks.
        Assert.Equal(2, Hero.Object.Get<HeroMiner>()!.Tier);
        Assert.Equal(staff.key, Hero.Object.Get<HeroStaff>()!.Kind);
    }

    [Fact]
    public void TeleportFindsTheNearestOpenCell()
    {
        OpenField();
        PutHeroOnOpenGround(1040, 1040, radius: 5);
        Field.Teleport(OutsideCamp + new Vector2(0.2f, 0));
        AssertNear(OutsideCamp + new Vector2(0.2f, 0), HeroPosition);
        AssertNear(HeroPosition, Field.FieldCamera!.Object.WorldPosition, 0.25f);

        // Block five by five cells. This target is slightly above their middle, so the nearest open cell is the one above them.
        for (var y = 1038; y <= 1042; y++)
            for (var x = 1038; x <= 1042; x++) PlaceWalls((x, y));
        Field.Teleport(OutsideCamp + new Vector2(0, 0.2f));
        AssertNear(OutsideCamp + new Vector2(0, 3), HeroPosition);
        // From the exact middle, four open cells are equally near. The lowest one is taken.
        Field.Teleport(OutsideCamp);
        AssertNear(OutsideCamp - new Vector2(0, 3), HeroPosition);
        // A teleport never breaks walls, neither at its target nor elsewhere.
        Assert.True(World.IsSolid(1040, 1040));
        Assert.True(World.IsSolid(1100, 1000));
    }

    [Theory]
    [InlineData(1e9f)]
    [InlineData(-1)]
    [InlineData(float.NaN)]
    public void TeleportingOutOfTheWorldLeadsHome(float x)
    {
        OpenField();
        PutHeroOnOpenGround(1040, 1040, radius: 5);
        Field.Teleport(new Vector2(x, 1000));
        Assert.Equal(Field.HomeSpot, HeroPosition);
        RunFrames(3);
    }

    [Fact]
    public void TwoGamesWithTheSameSeedAreEqual()
    {
        // Returns the save as text, without the time at which it was written, because that differs between the two games.
        string PlayAtRandom()
        {
            Rand.SeedAll(3);
            OpenField();
            var random = new Rand(5);
            for (var i = 0; i < 60; i++)
            {
                if (i % 10 == 0) Field.Teleport(new Vector2(1000 + random.NextFloat(-300, 300), 1000 + random.NextFloat(-300, 300)));
                Input.ReportStick(random.NextPointInDisc());
                Game.RunSeconds(0.5f);
            }
            SceneTree.NotifyQuit();
            var data = UserDataManager.Instance.Data;
            return string.Join('\n', UserDataJson.Serialize(data).Split('\n').Where(static line => !line.Contains("Time")));
        }
        Assert.Equal(PlayAtRandom(), PlayAtRandom());
    }
}
