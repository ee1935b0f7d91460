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

/// <summary>The hero stands at (1040.5, 1040.5), in the middle of an open square of 7 × 7 cells, and looks to the right.</summary>
public sealed class MiningTests : FieldTest
{
    private readonly List<(float Time, CellPos Cell, bool Broke)> hits = [];

    /// <summary>The walls from which the pick bounced off, because they are too hard.</summary>
    private readonly List<CellPos> hitsOnHardWalls = [];
    private readonly HeroMiner miner;
    private Instant testStartTime;

    public MiningTests()
    {
        OpenField();
        PutHeroOnOpenGround(1040, 1040, radius: 3);
        miner = Hero.Object.Get<HeroMiner>()!;
        miner.WallHit += (cell, broke) => hits.Add((Clock.Time - testStartTime, cell, broke));
        miner.Clanked += (cell, _) => hitsOnHardWalls.Add(cell);
        testStartTime = Clock.Time;
    }

    [Theory]
    [InlineData(0.4f)]
    [InlineData(0.2f)]
    public void AWallBreaksAfterThreeHitsAndItsDirtComesIntoTheBag(float seconds)
    {
        miner.MineSec = seconds;
        PlaceWall(1041, 1040, WallType.Dirt);
        Game.RunSeconds(3);
        // Each hit removes 10 of the wall's 23 hit points.
        Assert.Equal([false, false, true], hits.Select(static h => h.Broke));
        // The pick hits after 60 % of each cycle. A hit can come up to two frames late.
        for (var i = 0; i < hits.Count; i++) Assert.InRange(hits[i].Time - (i + 0.6f) * seconds, 0, 0.034f);
        Assert.Equal((1, 1), (Inventory.Count("dirt"), Field.Save!.Data.Broken));
        Assert.False(miner.IsActive);
    }

    [Theory]
    [InlineData(WallType.Rock, 0, "Too hard!")]
    [InlineData(WallType.Moss, 3, "Too hard! Iron Pick needed!")]
    public void TheHeroTriesAHardWallThreeTimesThenTakesAnother(WallType type, int requiredTier, string message)
    {
        GameTables.Load();
        Loc.Init("en");
        CellPos hardWall = new(1041, 1040), softWall = new(1039, 1040);
        PlaceWall(hardWall.X, hardWall.Y, type, requiredTier);
        PlaceWall(softWall.X, softWall.Y, WallType.Dirt);
        // The hero stands nearer to the soft wall, but looks at the hard one.
        HeroPosition = new Vector2(1040.35f, 1040.5f);
        RunFrames(2);
        Assert.Equal((hardWall, true), (miner.Target, miner.TargetHard));
        // After three tries, the hero turns to the soft wall.
        Game.RunSeconds(1.5f);
        Assert.Equal([hardWall, hardWall, hardWall], hitsOnHardWalls);
        Assert.Equal(softWall, hits[0].Cell);
        // Text objects stay in the scene after they have faded.
        Assert.Equal(message, string.Join(" ", FieldText.Instance!.Object.Children.Select(static c => c.Get<TextView>()!.Text)));

        // In one more second, the soft wall breaks. After a step, the hero tries the hard wall again.
        Game.RunSeconds(1);
        HoldKeys(0.05f, Key.Right);
        Game.RunSeconds(0.5f);
        Assert.Equal(3 + 1, hitsOnHardWalls.Count);
    }

    [Fact]
    public void EachNewPressAgainstAHardWallShowsAgainWhichPickItNeeds()
    {
        GameTables.Load();
        Loc.Init("en");
        var wall = new CellPos(1041, 1040);
        PlaceWall(wall.X, wall.Y, WallType.Moss, requiredTier: 3);
        HoldKeys(1, Key.Right);
        // The message must appear after the third failed hit, however often the player has steered against the wall before.
        foreach (var pressCount in (int[])[2, 3, 4])
        {
            // Wait until the hero has given up on the wall, and the previous message has disappeared.
            Game.RunSeconds(3);
            hitsOnHardWalls.Clear();
            Assert.Null(miner.PeekWall());
            Assert.DoesNotContain("Iron Pick needed!", VisibleTexts());

            for (var press = 1; press <= pressCount; press++)
            {
                HoldKeys(0.1f, Key.Right);
                // Each press lets him try the wall again.
                Assert.Equal(wall, miner.PeekWall());
                Game.RunSeconds(0.1f);
            }
            // He goes on hitting the wall without another press.
            Assert.True(Game.RunUntil(() => hitsOnHardWalls.Count == 3, maxSeconds: 90));
            Assert.Contains("Iron Pick needed!", VisibleTexts());
        }

        static IEnumerable<string> VisibleTexts() => from text in FieldText.Instance!.Object.Children
                                             where text.IsActive
                                             select text.Get<TextView>()!.Text;
    }

    [Theory]
    [InlineData(936, 963, true)] // the wall around a boss's lair
    [InlineData(1333, 1277, true)] // the fort around the sanctuary
    [InlineData(624, 697, true)] // the wall around the bat boss in hell
    [InlineData(1344, 707, true)] // the wall around the dragon in hell
    [InlineData(1334, 1260, false)] // the crystal gate
    [InlineData(1331, 1260, false)] // beside the crystal gate
    [InlineData(1000, 588, false)] // the gate of hell
    [InlineData(996, 588, false)] // beside the gate of hell, where the wall around the twins begins
    [InlineData(640, 664, false)] // a door in hell
    public void TheHeroSuggestsToGoAroundOnlyForWallsThatNeverOpen(int x, int y, bool suggestsWayAround)
    {
        GameTables.Load();
        Loc.Init("en");
        GiveHeroManyHp(); // a fire vent beside one of the walls would defeat him
        // The hero stands in the cell below the wall.
        World.Set(x, y - 1, CellData.Floor);
        HeroPosition = new Vector2(x + 0.5f, y - 0.5f);
        // Turn him to the wall. He then hits it by himself.
        HoldKeys(0.05f, Key.Up);
        // After the third failed hit, a text over the hero and the wall's label in the HUD say that he will go around, if the wall never opens.
        Assert.True(Game.RunUntil(() => hitsOnHardWalls.Count == 3, maxSeconds: 200));
        Assert.All(hitsOnHardWalls, cell => Assert.Equal(new CellPos(x, y), cell));
        var texts = FieldText.Instance!.Object.Children.Select(static c => c.Get<TextView>()!.Text);
        Assert.Equal(suggestsWayAround, texts.Contains("I can't break this. I'll go around!"));
        Assert.Equal(suggestsWayAround, miner.WallLabel(hitsOnHardWalls[0], out _).EndsWith("I'll go around!", StringComparison.Ordinal));
    }

    [Fact]
    public void AWalkingHeroMinesSoftWallsThatHeTouchesAndIgnoresHardOnes()
    {
        // The hero walks up and to the right, against both walls.
        CellPos hardWall = new(1041, 1040), softWall = new(1041, 1041);
        PlaceWall(hardWall.X, hardWall.Y, WallType.Rock);
        PlaceWall(softWall.X, softWall.Y, WallType.Dirt);
        HeroPosition = new Vector2(1040.5f, 1040.8f);
        HoldKeys(0.3f, Key.Right, Key.Up);
        Assert.Empty(hitsOnHardWalls);
        Assert.All(hits, h => Assert.Equal(softWall, h.Cell));
        Assert.NotEmpty(hits);
    }

    [Fact]
    public void StartingToWalkDuringASwingDoesNotDelayTheHit()
    {
        PlaceWall(1041, 1040, WallType.Dirt);
        Game.RunSeconds(0.15f);
        Assert.Equal((true, false), (miner.IsActive, miner.IsWalking));
        HoldKeys(0.12f, Key.Up);
        Assert.Equal((true, true), (miner.IsActive, miner.IsWalking));
        // The pick hits 0.24 seconds after the start of the swing, as without walking.
        Assert.Single(hits);
        Assert.InRange(hits[0].Time, 0.24f, 0.275f);
        // He stops mining when he walks away from the wall.
        HoldKeys(0.8f, Key.Left);
        Assert.False(miner.IsActive);
    }

    [Fact]
    public void APopupInTheCampLetsTheSwingEndAndNoNewOneBegin()
    {
        // Go to the camp. Elsewhere, a popup would pause the game.
        HeroPosition = Field.HomeSpot;
        var cell = CellPos.FromPoint(HeroPosition + new Vector2(0.8f, 0));
        PlaceWall(cell.X, cell.Y, WallType.Moss, requiredTier: 0);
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
    public void TheLabelOfAWallNamesItsKindAndTheRequiredPick(WallType type, int requiredTier, int oreId, string expectedLabel, bool expectedTooHard)
    {
        GameTables.Load();
        Loc.Init("en");
        var position = new CellPos(1041, 1040);
        var wall = oreId > 0 ? CellData.OreCell(oreId, type, requiredTier) : CellData.Wall(type, requiredTier);
        World.Set(position.X, position.Y, wall);
        Assert.Equal(expectedLabel, miner.WallLabel(position, out var isTooHard));
        Assert.Equal(expectedTooHard, isTooHard);
        // A standing hero would hit this wall next, even if it is too hard.
        Assert.Equal(position, miner.PeekWall());
    }

    private static void PlaceWall(int x, int y, WallType type, int requiredTier = 0) => World.Set(x, y, CellData.Wall(type, requiredTier));
}
