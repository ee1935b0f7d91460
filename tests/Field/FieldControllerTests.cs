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
    private static readonly Vector2 Outside = new(1040.5f, 1040.5f);

    [Fact]
    public void ANewSaveBeginsInTheSmallCamp()
    {
        Begin();
        Near(new Vector2(999.3f, 998.2f), Here, 0.0001f);
        Assert.Equal((8, false), (Field.CampSize, GameField.Frozen));
        Assert.Equal((true, false), (Field.InCampArea(new(1004, 996)), Field.CampBox(new(1004, 1000), 0)));
        Assert.Equal([true, false, false, true], [
            World.IsSolid(1004, 1000), World.IsSolid(1003, 1003), World.IsSolid(996, 996), World.IsSolid(995, 1000)]);
    }

    [Theory]
    [InlineData(true, false, true, 1)]
    [InlineData(true, true, false, 0)]
    [InlineData(false, false, false, 0)]
    public void AScreenHoldsTheHeroInTheCampAndStopsTimeElsewhere(bool inCamp, bool fighting, bool holds, float time)
    {
        Begin();
        Clear(1040, 1040, 2);
        Here = inCamp ? Field.HomeSpot : Outside;
        if (fighting) IdleBoss.Fight();
        GameField.Freeze(this);
        OpenScreen();
        Assert.Equal((holds, time), (GameField.HoldAct, Clock.TimeScale));
        GameField.Freeze(this, false);
        var start = Here;
        Hold(0.2f, Key.Up);
        Assert.Equal(time > 0, Here != start);
        PopupManager.Instance.CloseAll();
        Frames();
        Assert.Equal((false, 1f), (GameField.HoldAct, Clock.TimeScale));
    }

    [Fact]
    public void WhoLetsGoFreesOnlyHimself()
    {
        Begin();
        object comic = new(), story = new();
        GameField.Freeze(comic);
        GameField.Freeze(story);
        GameField.Freeze(comic);
        Hero.LockInput(story);
        GameField.Freeze(comic, false);
        Assert.True(GameField.Frozen);
        GameField.Freeze(story, false);
        Assert.Equal((false, true), (GameField.Frozen, Hero.InputLocked));
        Hero.LockInput(story, false);
        Assert.False(Hero.InputLocked);
    }

    [Fact]
    public void ARegionBringsItsSongAndIsRememberedOnce()
    {
        Begin();
        AudioMixer.Mix(new float[AudioMixer.BlockLength]);
        Jukebox.StartRendering = static key => Task.FromResult(AudioClip.FromSamples(key, 1, [0]));
        var visited = UserDataManager.Instance.Data.Camp.Regions;
        foreach (var (x, y, region) in ((int, int, RegionId)[])
            [(1000, 1120, RegionId.Moss), (1000, 1000, RegionId.Camp), (1000, 1120, RegionId.Moss), (700, 1000, RegionId.Ice)])
        {
            Here = new Vector2(x, y);
            Frames();
            Assert.Equal(region, Field.Region.Id);
            Game.RunSeconds(1);
            Assert.Equal(Field.Region.Key, GameAudio.Child("BGM").Require<AudioSource>().Clip?.Name);
        }
        Assert.Equal(["moss", "ice"], visited);
    }

    [Fact]
    public void WhoBeginsFarFromHomeHearsTheSongOfThatPlaceFirst()
    {
        var played = new List<string>();
        Jukebox.StartRendering = key =>
        {
            played.Add(key);
            return null;
        };
        AudioMixer.Mix(new float[AudioMixer.BlockLength]);
        GameMusic.Want(null);
        var (x, y) = (1000, 1120);
        Begin(new() { Cave = new() { V = CaveData.Version, Seed = 7, HeroX = x, HeroY = y, HasHero = true, Broke = [WorldGrid.CellKey(x, y)] } });
        Frames(3);
        Assert.Equal(["moss"], played);
    }

    [Fact]
    public void TheHeroWearsWhatTheBagSays()
    {
        GameTables.Load();
        Begin();
        Assert.True(Hero.Object.Get<HeroGear>()!.IsStick);
        var bag = UserDataManager.Instance.Data.Inventory;
        bag.Picks.Add(Inventory.NewItem(30002));
        bag.PickOn = bag.Picks[^1].Id;
        var staff = GearDB.OfType(GearDB.Staff)[0];
        bag.Weapons.Add(Inventory.NewItem(staff.idx));
        bag.WeaponOn = bag.Weapons[^1].Id;
        Inventory.NotifyChanged();
        Assert.Equal((2, staff.key), (Hero.Object.Get<HeroMiner>()!.Tier, Hero.Object.Get<HeroStaff>()!.Kind));
    }

    [Fact]
    public void TeleportFindsTheNearestOpenCell()
    {
        Begin();
        Clear(1040, 1040, 5);
        Field.Teleport(Outside + new Vector2(0.2f, 0));
        Near(Outside + new Vector2(0.2f, 0), Here);
        Near(Here, Field.FieldCamera!.Object.WorldPosition, 0.25f);

        // A block of five by five around the middle: the nearest way out is up, equally near ones go by row.
        for (var y = 1038; y <= 1042; y++)
            for (var x = 1038; x <= 1042; x++) Wall((x, y));
        Field.Teleport(Outside + new Vector2(0, 0.2f));
        Near(Outside + new Vector2(0, 3), Here);
        Field.Teleport(Outside);
        Near(Outside - new Vector2(0, 3), Here);
        Assert.True(World.IsSolid(1100, 1000));
    }

    [Theory]
    [InlineData(1e9f)]
    [InlineData(-1)]
    [InlineData(float.NaN)]
    public void WhoTeleportsOutOfTheWorldComesHome(float x)
    {
        Begin();
        Clear(1040, 1040, 5);
        Field.Teleport(new Vector2(x, 1000));
        Assert.Equal(Field.HomeSpot, Here);
        Frames(3);
    }

    [Fact]
    public void TwoRunsOfOneSeedAreEqual()
    {
        string Wander()
        {
            Rand.SeedAll(3);
            Begin();
            var way = new Rand(5);
            for (var i = 0; i < 60; i++)
            {
                if (i % 10 == 0) Field.Teleport(new Vector2(1000 + way.NextFloat(-300, 300), 1000 + way.NextFloat(-300, 300)));
                Input.ReportStick(way.NextPointInDisc());
                Game.RunSeconds(0.5f);
            }
            SceneTree.NotifyQuit();
            var data = UserDataManager.Instance.Data;
            return string.Join('\n', UserDataJson.Serialize(data).Split('\n').Where(static line => !line.Contains("Time")));
        }
        Assert.Equal(Wander(), Wander());
    }
}
