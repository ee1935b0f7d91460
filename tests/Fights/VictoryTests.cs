using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Save.Json;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Things;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Story;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

/// <summary>Tests what happens between the last hit and the loot in the bag.</summary>
public sealed class VictoryTests : FieldTest
{
    /// <summary>A point on the screen where a tap skips a story, and where it misses the panel of the reward.</summary>
    private static readonly Vector2 UpperRight = new(0.9f, 0.94f);

    private static readonly Key[] Keys = [Key.Escape, Key.Space];

    private int pressCount;

    private static UserData Data => UserDataManager.Instance.Data;

    private static Chest? RewardChest => FieldHittables.All.OfType<Chest>().FirstOrDefault(static c => c.Boss != null);

    private static BossStory? Story => SceneTree.Scene.GetInSelfOrChildren<BossStory>();

    private static BossRewardPopup? RewardPopup => PopupManager.Instance.Find<BossRewardPopup>();

    [Theory]
    [InlineData("slime", 1)]
    [InlineData("mine", 1)]
    [InlineData("moss", 1)]
    [InlineData("queen", 1)]
    [InlineData("crystal", 1)]
    [InlineData("penguin", 1)]
    [InlineData("sanctuary", 1)]
    [InlineData("twins", 1)]
    [InlineData("twins", 2)]
    public void APlayerWhoKeepsPressingKeysStillSeesTheStoryAndChoosesTheReward(string id, int diff)
    {
        LoadTablesAndAtlases();
        OpenField();
        WinFight(id, diff);
        PressKeysUntil(static () => Story != null);
        Game.RunSeconds(3);
        Assert.Equal((0, true, true), (Story!.PanelIndex, BossStory.Playing, GameField.Frozen));
        HeroPosition = RewardChest!.Pos - new Vector2(0, 0.7f);
        Story.skip!.Click();
        PressKeysUntil(static () => RewardPopup != null);
        Game.RunSeconds(3);
        Assert.True(BossRewardPopup.Waiting);

        var loot = Data.Cave.BossChests[0].Loot;
        RewardPopup!.adButton.onTap!();
        Assert.True(Game.RunUntil(static () => !BossRewardPopup.Waiting));
        Game.RunSeconds(6);
        Assert.All(loot.Mats, static mat => Assert.Equal(2 * mat.Value, Inventory.Count(mat.Key)));
    }

    /// <summary>
    /// Presses keys and taps the screen ten times a second. Goes on for a moment when the condition is true, because a player
    /// can't stop at once.
    /// </summary>
    private void PressKeysUntil(Func<bool> condition)
    {
        for (int i = 0, remainingPresses = 4; i < 200 && remainingPresses > 0; i++)
        {
            if (condition()) remainingPresses--;
            var key = Keys[pressCount++ % Keys.Length];
            Input.ReportKeyDown(key);
            Input.ReportPointer(0, PointerAction.Press, UpperRight * new Vector2(Screen.Width, Screen.Height));
            RunFrames(3);
            Input.ReportKeyUp(key);
            Input.ReportPointer(0, PointerAction.Release, UpperRight * new Vector2(Screen.Width, Screen.Height));
            RunFrames(3);
        }
        Assert.True(condition());
    }

    private void WinFight(string id, int diff)
    {
        Assert.True(BossFight.Instance!.Challenge(id, diff));
        Game.RunSeconds(3);
        BossFight.Instance.DebugKill();
    }

    [Fact]
    public void TheStoryWaitsWhileAHeroLiesFaintedBesideTheChest()
    {
        LoadTablesAndAtlases();
        OpenField();
        WinFight("slime", 1);
        Assert.True(Game.RunUntil(static () => RewardChest != null));
        Game.RunSeconds(0.5f);
        Health.Smite(HeroPosition);
        Game.RunSeconds(3);
        Assert.Equal((true, false, false), (FaintPopup.Waiting, BossStory.Playing, RewardChest!.CanHit));
        DropBagAfterFaint();
        Assert.True(Game.RunUntil(static () => Story != null));
        Assert.False(Health.IsDown);
        Story!.Over();
        RunFrames(2);
        Assert.True(RewardChest!.CanHit);
    }

    [Fact]
    public void AStoryThatFailsToLoadLeavesTheChestUsableAndIsShownLater()
    {
        const string Address = BossStory.AddressPrefix + "slime";
        LoadTablesAndAtlases();
        OpenField();
        var workingTemplate = AssetLoader.LoadNow<Template>(Address)!;
        var brokenTemplate = new Template(Address, static () => throw new InvalidOperationException("torn"));
        AssetLoader.Add(Address, () => brokenTemplate);
        try
        {
            WinFight("slime", 1);
            Assert.True(Game.RunUntil(static () => RewardChest is { CanHit: true }));
            Assert.False(GameField.Frozen);
        }
        finally
        {
            AssetLoader.Add(Address, () => workingTemplate);
        }
        TakeLoot();
        Assert.True(Game.RunUntil(static () => Story != null));
        ExpectedProblems = 1;
    }

    [Fact]
    public void AfterARestartTheChestOpensAtOnceAndTheStoryFollows()
    {
        LoadTablesAndAtlases();
        OpenField();
        WinFight("slime", 1);
        RunFrames(2);
        var save = Data;
        OpenField(save);
        Assert.True(RewardChest!.CanHit);
        TakeLoot();
        Assert.True(Game.RunUntil(static () => Story != null));
    }

    private void TakeLoot()
    {
        HeroPosition = RewardChest!.Pos - new Vector2(0, 0.7f);
        Assert.True(Game.RunUntil(static () => RewardPopup != null));
        RewardPopup!.takeButton.onTap!();
    }

    [Fact]
    public void ASaveContainsTheWinOnceOrNotAtAll()
    {
        using var folder = new TestFolder();
        LoadTablesAndAtlases();
        OpenField();
        Data.Camp.StorySeen = [.. BossStory.Episodes];
        (UserDataManager.SaveDirectory, CheatFlags.NoSave) = (folder.Path, false);
        UserDataManager.Instance.SaveImmediate();
        var savedWins = new List<(int, int, int)> { ReadSavedWin() };
        WinFight("slime", 1);
        for (var frame = 0; frame < 900; frame++)
        {
            if (RewardChest != null && RewardPopup == null) HeroPosition = RewardChest.Pos - new Vector2(0, 0.7f);
            if (frame == 400) RewardPopup!.takeButton.onTap!();
            RunFrames();
            if (ReadSavedWin() is var now && savedWins[^1] != now) savedWins.Add(now);
        }
        var dirt = savedWins[^1].Item3;
        Assert.Equal([(0, 0, 0), (1, dirt, 0), (1, 0, dirt)], savedWins);
        Assert.NotEqual(0, dirt);
    }

    /// <summary>Returns what the next start would load if the game were killed now.</summary>
    private static (int Wins, int InChest, int Taken) ReadSavedWin()
    {
        Assert.True(SaveFile.TryDecode(File.ReadAllBytes(UserDataManager.SavePath), out var text, out _));
        var data = UserDataJson.Deserialize<UserData>(text)!;
        var cave = data.Cave;
        return (cave.BossDown.Count, cave.BossChests.Sum(static chest => chest.Loot.Mats["dirt"]),
            data.Inventory.Mats.GetValueOrDefault("dirt") + cave.Drops.Where(static drop => drop.K == "dirt").Sum(static drop => drop.N));
    }
}
