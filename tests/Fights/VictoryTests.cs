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

/// <summary>From the last blow to the loot in the bag.</summary>
public sealed class VictoryTests : FieldTest
{
    /// <summary>Where a comic is skipped, and where a tap misses the panel of the reward.</summary>
    private static readonly Vector2 UpperRight = new(0.9f, 0.94f);

    private static readonly Key[] Keys = [Key.Escape, Key.Space];

    private int beats;

    private static UserData Data => UserDataManager.Instance.Data;

    private static Chest? Left => FieldHittables.All.OfType<Chest>().FirstOrDefault(static c => c.Boss != null);

    private static BossStory? Story => SceneTree.Scene.GetInSelfOrChildren<BossStory>();

    private static BossRewardPopup? Question => PopupManager.Instance.Find<BossRewardPopup>();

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
    public void WhoeverHammersOnStillReadsTheStoryAndAnswersTheQuestion(string id, int diff)
    {
        LoadTablesAndAtlases();
        OpenField();
        Win(id, diff);
        Hammer(static () => Story != null);
        Game.RunSeconds(3);
        Assert.Equal((0, true, true), (Story!.Cut, BossStory.Playing, GameField.Frozen));
        HeroPosition = Left!.Pos - new Vector2(0, 0.7f);
        Story.skip!.Click();
        Hammer(static () => Question != null);
        Game.RunSeconds(3);
        Assert.True(BossRewardPopup.Waiting);

        var loot = Data.Cave.BossChests[0].Loot;
        Question!.adButton.onTap!();
        Assert.True(Game.RunUntil(static () => !BossRewardPopup.Waiting));
        Game.RunSeconds(6);
        Assert.All(loot.Mats, static mat => Assert.Equal(2 * mat.Value, Inventory.Count(mat.Key)));
    }

    /// <summary>Keys and taps, ten a second; who sees what he waited for needs a moment to stop.</summary>
    private void Hammer(Func<bool> until)
    {
        for (int i = 0, more = 4; i < 200 && more > 0; i++)
        {
            if (until()) more--;
            var key = Keys[beats++ % Keys.Length];
            Input.ReportKeyDown(key);
            Input.ReportPointer(0, PointerAction.Press, UpperRight * new Vector2(Screen.Width, Screen.Height));
            RunFrames(3);
            Input.ReportKeyUp(key);
            Input.ReportPointer(0, PointerAction.Release, UpperRight * new Vector2(Screen.Width, Screen.Height));
            RunFrames(3);
        }
        Assert.True(until());
    }

    private void Win(string id, int diff)
    {
        Assert.True(BossFight.Instance!.Challenge(id, diff));
        Game.RunSeconds(3);
        BossFight.Instance.DebugKill();
    }

    [Fact]
    public void TheStoryWaitsForWhoFaintsBesideTheChest()
    {
        LoadTablesAndAtlases();
        OpenField();
        Win("slime", 1);
        Assert.True(Game.RunUntil(static () => Left != null));
        Game.RunSeconds(0.5f);
        Health.Smite(HeroPosition);
        Game.RunSeconds(3);
        Assert.Equal((true, false, false), (FaintPopup.Waiting, BossStory.Playing, Left!.CanHit));
        DropBagAfterFaint();
        Assert.True(Game.RunUntil(static () => Story != null));
        Assert.False(Health.IsDown);
        Story!.Over();
        RunFrames(2);
        Assert.True(Left!.CanHit);
    }

    [Fact]
    public void AStoryThatCantBeShownKeepsNoChestShutAndComesLater()
    {
        const string Address = BossStory.AddressPrefix + "slime";
        LoadTablesAndAtlases();
        OpenField();
        var sound = AssetLoader.LoadNow<Template>(Address)!;
        var broken = new Template(Address, static () => throw new InvalidOperationException("torn"));
        AssetLoader.Add(Address, () => broken);
        try
        {
            Win("slime", 1);
            Assert.True(Game.RunUntil(static () => Left is { CanHit: true }));
            Assert.False(GameField.Frozen);
        }
        finally
        {
            AssetLoader.Add(Address, () => sound);
        }
        TakeWhatTheChestHolds();
        Assert.True(Game.RunUntil(static () => Story != null));
        ExpectedProblems = 1;
    }

    [Fact]
    public void WhoLeftBeforeTheStoryOpensTheChestAtOnceAndHearsItAfterwards()
    {
        LoadTablesAndAtlases();
        OpenField();
        Win("slime", 1);
        RunFrames(2);
        var save = Data;
        OpenField(save);
        Assert.True(Left!.CanHit);
        TakeWhatTheChestHolds();
        Assert.True(Game.RunUntil(static () => Story != null));
    }

    private void TakeWhatTheChestHolds()
    {
        HeroPosition = Left!.Pos - new Vector2(0, 0.7f);
        Assert.True(Game.RunUntil(static () => Question != null));
        Question!.takeButton.onTap!();
    }

    [Fact]
    public void AKilledGameHasTheWinOnceOrNotAtAll()
    {
        using var folder = new TestFolder();
        LoadTablesAndAtlases();
        OpenField();
        Data.Camp.StorySeen = [.. BossStory.Episodes];
        (UserDataManager.SaveDirectory, CheatFlags.NoSave) = (folder.Path, false);
        UserDataManager.Instance.SaveImmediate();
        var found = new List<(int, int, int)> { OnDisk() };
        Win("slime", 1);
        for (var frame = 0; frame < 900; frame++)
        {
            if (Left != null && Question == null) HeroPosition = Left.Pos - new Vector2(0, 0.7f);
            if (frame == 400) Question!.takeButton.onTap!();
            RunFrames();
            if (OnDisk() is var now && found[^1] != now) found.Add(now);
        }
        var dirt = found[^1].Item3;
        Assert.Equal([(0, 0, 0), (1, dirt, 0), (1, 0, dirt)], found);
        Assert.NotEqual(0, dirt);
    }

    /// <summary>What the next start would find, if the game were killed now.</summary>
    private static (int Wins, int InChest, int Taken) OnDisk()
    {
        Assert.True(SaveFile.TryDecode(File.ReadAllBytes(UserDataManager.SavePath), out var text, out _));
        var data = UserDataJson.Deserialize<UserData>(text)!;
        var cave = data.Cave;
        return (cave.BossDown.Count, cave.BossChests.Sum(static chest => chest.Loot.Mats["dirt"]),
            data.Inventory.Mats.GetValueOrDefault("dirt") + cave.Drops.Where(static drop => drop.K == "dirt").Sum(static drop => drop.N));
    }
}
