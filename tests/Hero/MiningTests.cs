using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hero;

/// <summary>The hero stands in an open field of seven cells across, at (1040.5, 1040.5), and looks to the right.</summary>
public sealed class MiningTests : FieldTest
{
    private readonly List<(float Time, CellPos Cell, bool Broke)> hits = [];
    private readonly List<CellPos> clanks = [];
    private readonly HeroMiner miner;
    private Instant began;

    public MiningTests()
    {
        OpenField();
        PutHeroOnOpenGround(1040, 1040, 3);
        miner = Hero.Object.Get<HeroMiner>()!;
        miner.WallHit += (cell, broke) => hits.Add((Clock.Time - began, cell, broke));
        miner.Clanked += (cell, _) => clanks.Add(cell);
        began = Clock.Time;
    }

    [Theory]
    [InlineData(0.4f)]
    [InlineData(0.2f)]
    public void ABlowLandsAtItsMomentAndThePieceComesIntoTheBag(float seconds)
    {
        miner.MineSec = seconds;
        Put(1041, 1040, WallType.Dirt);
        Game.RunSeconds(3);
        // Ten of 23 hit points for each blow.
        Assert.Equal([false, false, true], hits.Select(static h => h.Broke));
        for (var i = 0; i < hits.Count; i++) Assert.InRange(hits[i].Time - (i + 0.6f) * seconds, 0, 0.034f);
        Assert.Equal((1, 1), (Inventory.Count("dirt"), Field.Save!.Data.Broken));
        Assert.False(miner.IsActive);
    }

    [Theory]
    [InlineData(WallType.Rock, 0, "Too hard!")]
    [InlineData(WallType.Moss, 3, "Too hard! Iron Pick needed!")]
    public void AHardWallIsTriedThreeTimesThenLeftForAnother(WallType type, int need, string said)
    {
        GameTables.Load();
        Loc.Init("en");
        Put(1041, 1040, type, need);
        Put(1039, 1040, WallType.Dirt);
        HeroPosition = new Vector2(1040.35f, 1040.5f);
        RunFrames(2);
        Assert.Equal((new CellPos(1041, 1040), true), (miner.Target, miner.TargetHard));
        Game.RunSeconds(1.5f);
        Assert.Equal([new(1041, 1040), new(1041, 1040), new(1041, 1040)], clanks);
        Assert.Equal(new CellPos(1039, 1040), hits[0].Cell);
        // Texts stay as objects after they faded.
        Assert.Equal(said, string.Join(" ", FieldText.Instance!.Object.Children.Select(static c => c.Get<TextView>()!.Text)));

        // A step, and he tries again.
        Game.RunSeconds(1);
        HoldKeys(0.05f, Key.Right);
        Game.RunSeconds(0.5f);
        Assert.Equal(4, clanks.Count);
    }

    [Fact]
    public void EachNewPressAtAHardWallSaysAgainWhatItNeeds()
    {
        GameTables.Load();
        Loc.Init("en");
        var wall = new CellPos(1041, 1040);
        Put(wall.X, wall.Y, WallType.Moss, 3);
        HoldKeys(1, Key.Right);
        for (var press = 2; press <= 4; press++)
        {
            // The hero has left the wall alone, and the words are gone.
            Game.RunSeconds(3);
            clanks.Clear();
            Assert.Null(miner.PeekWall());
            Assert.DoesNotContain("Iron Pick needed!", Said());

            // A player who presses many times in a row reads it, too.
            for (var i = 0; i < press; i++)
            {
                HoldKeys(0.1f, Key.Right);
                Assert.Equal(wall, miner.PeekWall());
                Game.RunSeconds(0.1f);
            }
            Assert.True(Game.RunUntil(() => clanks.Count == 3, 90));
            Assert.Contains("Iron Pick needed!", Said());
        }

        static IEnumerable<string> Said() => from text in FieldText.Instance!.Object.Children
                                             where text.IsActive
                                             select text.Get<TextView>()!.Text;
    }

    /// <summary>The hero strikes the cell above him in vain.</summary>
    [Theory]
    [InlineData(936, 963, true)] // a lair's ring
    [InlineData(1333, 1277, true)] // the fort around the sanctuary
    [InlineData(624, 697, true)] // around the bat of hell
    [InlineData(1344, 707, true)] // around the dragon of hell
    [InlineData(1334, 1260, false)] // the gate of crystal
    [InlineData(1331, 1260, false)] // beside it
    [InlineData(1000, 588, false)] // the gate of hell
    [InlineData(996, 588, false)] // beside it, where the twins' ring begins
    [InlineData(640, 664, false)] // a door in hell
    public void OnlyAWallThatStaysShutAroundABossSendsHimAround(int x, int y, bool around)
    {
        GameTables.Load();
        Loc.Init("en");
        GiveHeroManyHp();
        World.Set(x, y - 1, CellData.Floor);
        HeroPosition = new Vector2(x + 0.5f, y - 0.5f);
        HoldKeys(0.05f, Key.Up);
        Assert.True(Game.RunUntil(() => clanks.Count == 3, 200));
        Assert.All(clanks, cell => Assert.Equal(new CellPos(x, y), cell));
        Assert.Equal(around, FieldText.Instance!.Object.Children.Any(static c => c.Get<TextView>()!.Text == "I can't break this. I'll go around!"));
        Assert.Equal(around, miner.WallLabel(clanks[0], out _).EndsWith("I'll go around!", StringComparison.Ordinal));
    }

    [Fact]
    public void WhoWalksNeverClanksAndMinesWhatHisShoulderTouches()
    {
        Put(1041, 1040, WallType.Rock);
        Put(1041, 1041, WallType.Dirt);
        HeroPosition = new Vector2(1040.5f, 1040.8f);
        Input.ReportKeyDown(Key.Right);
        Input.ReportKeyDown(Key.Up);
        Game.RunSeconds(0.3f);
        Input.ReportKeyUp(Key.Right);
        Input.ReportKeyUp(Key.Up);
        Assert.Empty(clanks);
        Assert.All(hits, static h => Assert.Equal(new CellPos(1041, 1041), h.Cell));
        Assert.NotEmpty(hits);
    }

    [Fact]
    public void SettingOffInTheMiddleOfABlowKeepsItsTime()
    {
        Put(1041, 1040, WallType.Dirt);
        Game.RunSeconds(0.15f);
        Assert.Equal((true, false), (miner.IsActive, miner.IsWalking));
        Input.ReportKeyDown(Key.Up);
        Game.RunSeconds(0.12f);
        Input.ReportKeyUp(Key.Up);
        Assert.Equal((true, true), (miner.IsActive, miner.IsWalking));
        Assert.Single(hits);
        Assert.InRange(hits[0].Time, 0.24f, 0.275f);

        HoldKeys(0.8f, Key.Left);
        Assert.False(miner.IsActive);
    }

    [Fact]
    public void AScreenInTheCampLetsTheBlowEndAndNoOtherBegin()
    {
        HeroPosition = Field.HomeSpot;
        var cell = CellPos.FromPoint(HeroPosition + new Vector2(0.8f, 0));
        Put(cell.X, cell.Y, WallType.Moss, 0);
        Game.RunSeconds(0.1f);
        Assert.True(miner.IsActive);
        OpenEmptyPopup();
        Game.RunSeconds(1);
        Assert.Equal((1, false), (hits.Count, miner.IsActive));
    }

    [Theory]
    [InlineData(WallType.Dirt, 0, 0, "Dirt wall  ·  23 / 23", false)]
    [InlineData(WallType.Moss, 2, 0, "Mossy wall  ·  Copper Pick or better", true)]
    [InlineData(WallType.Rock, 0, 0, "Solid rock  ·  I can't break this. I'll go around!", true)]
    [InlineData(WallType.Dirt, 0, 2, "Copper Ore  ·  Stone Pick or better", true)]
    public void AWallSaysWhatItIsAndWhatItNeeds(WallType type, int need, int ore, string expected, bool hard)
    {
        GameTables.Load();
        Loc.Init("en");
        var wall = ore > 0 ? CellData.OreCell(ore, type, need) : CellData.Wall(type, need);
        World.Set(1041, 1040, wall);
        Assert.Equal((expected, hard), (miner.WallLabel(new CellPos(1041, 1040), out var isHard), isHard));
        Assert.Equal(new CellPos(1041, 1040), miner.PeekWall());
    }

    private static void Put(int x, int y, WallType type, int need = 0) => World.Set(x, y, CellData.Wall(type, need));
}
