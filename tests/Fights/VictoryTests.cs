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
    private static Vector2 TapPointThatSkipsStory => new(0.9f * Screen.Width, 0.94f * Screen.Height);

    private static readonly Key[] KeysThatSkipOrClose = [Key.Escape, Key.Space];

    private int keyPressCount;

    private static UserData Data => UserDataManager.Instance.Data;

    private static Chest? RewardChest => FieldHittables.All.OfType<Chest>().FirstOrDefault(static c => c.Boss != null);

    private static Vector2 PositionBesideChest => RewardChest!.Pos - new Vector2(0, 0.7f);

    private static BossStory? Story => SceneTree.SceneRoot.GetInSelfOrChildren<BossStory>();

    private static BossRewardPopup? RewardPopup => PopupManager.Instance.FindOpen<BossRewardPopup>();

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
        // The keys have skipped nothing.
        Assert.Equal(0, Story!.PanelIndex);
        Assert.True(BossStory.Playing);
        Assert.True(GameField.Frozen);

        // Go to the chest and skip the story on purpose. The chest opens by itself.
        HeroPosition = PositionBesideChest;
        Story.skip!.Click();
        PressKeysUntil(static () => RewardPopup != null);
        Game.RunSeconds(3);
        // The player can still choose the reward. The one for watching an ad is twice as large.
        Assert.True(BossRewardPopup.Waiting);
        var loot = Data.Cave.BossChests[0].Loot;
        RewardPopup!.adButton.onTap!();
        Assert.True(Game.RunUntil(static () => !BossRewardPopup.Waiting));
        Game.RunSeconds(6);
        Assert.All(loot.Mats, static mat => Assert.Equal(2 * mat.Value, Inventory.Count(mat.Key)));
    }

    /// <summary>Plays an impatient player, who presses keys and taps the screen ten times a second until the condition is true.</summary>
    private void PressKeysUntil(Func<bool> condition)
    {
        for (var i = 0; i < 200 && !condition(); i++) PressKeyAndTap();
        // A player can't stop at once, so press a few more times.
        for (var i = 0; i < 4; i++) PressKeyAndTap();
        Assert.True(condition());
    }

    private void PressKeyAndTap()
    {
        var key = KeysThatSkipOrClose[keyPressCount++ % KeysThatSkipOrClose.Length];
        Input.ReportKeyDown(key);
        Input.ReportPointer(0, PointerAction.Press, TapPointThatSkipsStory);
        RunFrames(3);
        Input.ReportKeyUp(key);
        Input.ReportPointer(0, PointerAction.Release, TapPointThatSkipsStory);
        RunFrames(3);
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
        WinFight("slime", diff: 1);
        Assert.True(Game.RunUntil(static () => RewardChest != null));
        Game.RunSeconds(0.5f);
        // The hero faints, and the game asks the player what to do.
        Health.Smite(HeroPosition);
        Game.RunSeconds(3);
        Assert.True(FaintPopup.Waiting);
        Assert.False(BossStory.Playing);
        Assert.False(RewardChest!.CanHit);
        // When the player has answered, the hero wakes up, and the story begins. The chest can be opened after it.
        CloseFaintPopupAndLoseBag();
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
            WinFight("slime", diff: 1);
            Assert.True(Game.RunUntil(static () => RewardChest is { CanHit: true }));
            Assert.False(GameField.Frozen);
        }
        finally
        {
            AssetLoader.Add(Address, () => workingTemplate);
        }
        TakeLoot();
        Assert.True(Game.RunUntil(static () => Story != null));
        ExpectedLoggedErrorCount = 1;
    }

    [Fact]
    public void AfterARestartTheChestOpensBeforeTheStory()
    {
        LoadTablesAndAtlases();
        OpenField();
        WinFight("slime", diff: 1);
        RunFrames(2);
        var save = Data;
        OpenField(save);
        Assert.True(RewardChest!.CanHit);
        TakeLoot();
        Assert.True(Game.RunUntil(static () => Story != null));
    }

    private void TakeLoot()
    {
        HeroPosition = PositionBesideChest;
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
        var savedWins = new List<SavedWin> { ReadSavedWin() };
        WinFight("slime", diff: 1);
        for (var frame = 0; frame < 900; frame++)
        {
            // The hero opens the chest as soon as it appears. The player takes the loot a few seconds later.
            if (RewardChest != null && RewardPopup == null) HeroPosition = PositionBesideChest;
            if (frame == 400) RewardPopup!.takeButton.onTap!();
            RunFrames();
            var savedWin = ReadSavedWin();
            if (savedWins[^1] != savedWin) savedWins.Add(savedWin);
        }
        // First there is no win, then a win with its loot in the chest, and then a win with its loot in the bag. The dirt stands for the whole loot.
        var dirt = savedWins[^1].DirtLootTaken;
        SavedWin[] expected =
        [
            new(Wins: 0, DirtLootInChest: 0, DirtLootTaken: 0),
            new(Wins: 1, DirtLootInChest: dirt, DirtLootTaken: 0),
            new(Wins: 1, DirtLootInChest: 0, DirtLootTaken: dirt),
        ];
        Assert.Equal(expected, savedWins);
        Assert.NotEqual(0, dirt);
    }

    /// <summary>Returns what the next start would load if the game were killed now.</summary>
    private static SavedWin ReadSavedWin()
    {
        Assert.True(SaveFile.TryDecode(File.ReadAllBytes(UserDataManager.SavePath), out var text, out _));
        var data = UserDataJson.Deserialize<UserData>(text)!;
        var cave = data.Cave;
        // The loot jumps out of the chest, and the hero picks it up. So it is on the ground for a moment.
        var dirtOnGround = cave.Drops.Where(static drop => drop.K == "dirt").Sum(static drop => drop.N);
        return new(cave.BossDown.Count, DirtLootInChest: cave.BossChests.Sum(static chest => chest.Loot.Mats["dirt"]),
            DirtLootTaken: data.Inventory.Mats.GetValueOrDefault("dirt") + dirtOnGround);
    }

    private record struct SavedWin(int Wins, int DirtLootInChest, int DirtLootTaken);
}
