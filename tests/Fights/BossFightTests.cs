using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Things;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Story;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

/// <summary>Tests a boss fight from the way into the lair to the loot in the chest.</summary>
public sealed class BossFightTests : FieldTest
{
    private static readonly FieldLairs.Lair Lair = FieldLairs.Get("slime")!;

    private static BossFight Fight => BossFight.Instance!;

    private static UserData Data => UserDataManager.Instance.Data;

    private static Chest? RewardChest => FieldHittables.All.OfType<Chest>().FirstOrDefault(static c => c.Boss != null);

    private void OpenFieldSceneNearLair()
    {
        LoadTablesAndAtlases();
        OpenField();
        GiveHeroManyHp();
        GoOutsideGate();
        // The player has already seen all stories, so none of them interrupts the test.
        Data.Camp.StorySeen = [.. BossStory.Episodes];
    }

    /// <summary>Puts the hero at a position relative to the middle of the lair, in cells.</summary>
    private void PutHeroRelativeToLair(float x, float y)
    {
        HeroPosition = new Vector2(Lair.X + x, Lair.Y + y);
        RunFrames(2);
    }

    /// <summary>Puts the hero near enough for the boss to appear, but still outside of the gate.</summary>
    private void GoOutsideGate() => PutHeroRelativeToLair(0, -12);

    private void GoToGate() => PutHeroRelativeToLair(0.5f, -8.5f);

    private void EnterArena() => PutHeroRelativeToLair(0.5f, -6.5f);

    private void WinFight(int diff, string boss = "slime")
    {
        Assert.True(Fight.Challenge(boss, diff));
        Game.RunSeconds(3);
        Fight.DebugKill();
        Assert.True(Game.RunUntil(static () => Fight.Core == null));
    }

    private void OpenChest()
    {
        // The chest opens after two hits.
        RewardChest!.Hit(damage: 1, big: false, HeroPosition);
        RewardChest.Hit(damage: 1, big: false, HeroPosition);
    }

    [Fact]
    public void FromTheGateTheHeroSeesTheSleepingBossUnlessAMonsterAttacksHim()
    {
        OpenFieldSceneNearLair();
        GoToGate();
        Game.RunSeconds(1.5f);
        var boss = CellPos.FromPoint(Fight.Core!.HitPos);
        Assert.True(Fight.Core.Asleep);
        Assert.True(Field.Sight!.IsSeen(boss.X, boss.Y));
        Assert.True(Field.FieldCamera!.Camera.View.Contains(Fight.Core.HitPos));

        // In the gate, the camera looks up towards the boss. When a monster attacks the hero, the camera moves at least four cells back down to him.
        float GetCellsFromHeroUpToCamera() => Field.FieldCamera!.Object.WorldPosition.Y - HeroPosition.Y;
        var cellsBeforeAttack = GetCellsFromHeroUpToCamera();
        Field.Spawner!.DebugSpawn(offset: new Vector2(0, -2), regionIndex: 0, mobIndex: 0);
        Game.RunSeconds(1.5f);
        Assert.InRange(GetCellsFromHeroUpToCamera(), 0, cellsBeforeAttack - 4);
    }

    [Fact]
    public void EnteringTheArenaWakesTheBossAndLeavingItEndsTheFight()
    {
        OpenFieldSceneNearLair();
        Assert.Equal((true, true, false), (Fight.Core!.Asleep, BossFight.Active, BossFight.Fighting));
        var zoom = Field.FieldCamera!.Zoom;
        EnterArena();
        Assert.True(BossFight.Fighting);
        Assert.False(FieldHud.Instance!.Minimap!.Object.IsActive);
        // The hero can't move until the boss is awake.
        Assert.True(Hero.InputLocked);
        Game.RunSeconds(2.7f);
        Assert.False(Hero.InputLocked);
        // During a fight, the camera is nearer.
        Assert.Equal(1.2f * zoom, Field.FieldCamera.Zoom, 0.01f);
        // Damage the boss, to see later whether it recovers.
        Fight.Core.TakeDamage(100);

        // The arena ends seven cells to the right of its middle.
        PutHeroRelativeToLair(6.999f, 0);
        Assert.True(BossFight.Fighting);
        PutHeroRelativeToLair(7, 0);
        Assert.False(BossFight.Fighting);
        Assert.True(FieldHud.Instance!.Minimap!.Object.IsActive);
        Assert.Equal(Fight.Core.Max, Fight.Core.Hp);
        // Go in and out again while the camera still zooms. It must return to the same zoom.
        PutHeroRelativeToLair(6, 0);
        PutHeroRelativeToLair(7, 0);
        Game.RunSeconds(2);
        Assert.Equal(zoom, Field.FieldCamera.Zoom, 0.01f);
        // The boss is removed when the hero is more than 30 cells away.
        PutHeroRelativeToLair(30, 0);
        Assert.True(BossFight.Active);
        PutHeroRelativeToLair(30.1f, 0);
        Assert.False(BossFight.Active);
    }

    [Fact]
    public void ASleepingBossIsShownThroughAGateAndNotThroughRock()
    {
        // The hero sees the boss through a gate in the south of its lair. The bosses of hell are hidden, because they have rock to the south.
        OpenField();
        GiveHeroManyHp();
        foreach (var lair in FieldLairs.All.Concat(FieldLairs.Hell))
        {
            // The outermost row of the gate. In hell, the hero can only get there by digging.
            var at = new CellPos(lair.X, lair.Y - FieldLairs.Down - FieldLairs.RingDown);
            World.Set(at.X, at.Y, CellData.Floor);
            Field.Teleport(at.Center);
            Game.RunSeconds(0.5f);
            Assert.Equal((lair.Id, true), (Fight.Lair?.Id, Fight.Core!.Asleep));
            var isVisible = !FieldLairs.IsHell(lair);
            Assert.True(BossFight.IsBossInView == isVisible, lair.Id);
            Assert.True(Field.Sight!.IsSeen(lair.X, lair.Y) == isVisible, lair.Id);
        }
    }

    [Fact]
    public void AfterATeleportFromTheGateTheCameraShowsTheHeroAtOnce()
    {
        OpenFieldSceneNearLair();
        GoToGate();
        Game.RunSeconds(1.5f);
        Field.Teleport(Field.HomeSpot);
        RunFrames();
        AssertNear(HeroPosition, Field.FieldCamera!.Object.WorldPosition, 0.25f);
    }

    [Fact]
    public void TheHeroLeavesAnIcyArenaOnlyWhenThePlayerSteersOut()
    {
        OpenFieldSceneNearLair();
        // A hero who stands still after a walk downwards must not start to slide when the floor under him freezes.
        HoldKeys(0.5f, Key.Down);
        Game.RunSeconds(1);
        Assert.True(Fight.Challenge("penguin", difficulty: 1));
        var startPosition = HeroPosition;
        Game.RunSeconds(3);
        AssertNear(startPosition, HeroPosition);
        // After a short step, he would slide out. But the edge of the arena stops him while the player doesn't steer.
        HoldKeys(0.3f, Key.Down);
        Game.RunSeconds(2);
        Assert.True(BossFight.Fighting);
        HoldKeys(1.5f, Key.Down);
        Assert.False(BossFight.Fighting);
    }

    [Fact]
    public void TheHealthBarOfABossFarBelowDoesNotHideTheHero()
    {
        OpenFieldSceneNearLair();
        Fight.Challenge("slime", difficulty: 1);
        Game.RunSeconds(3);
        for (var i = 0; i < 90; i++)
        {
            // Hold the boss at the lower edge of the arena and the hero at the upper edge.
            var boss = Fight.Core!;
            boss.Y = BossBrain.BossMoveArea.Bottom;
            HeroPosition = boss.ArenaToWorld(new(BossBrain.ArenaCenter.X, BossBrain.Area.Top));
            // In the state after a landing, the boss stays where it is. Set the time again in each frame, so that this state never ends.
            (boss.State, boss.StateSecondsLeft) = ("land", 9);
            RunFrames();
        }
        // The hero is in the upper part of the view, but below the health bar, which covers the uppermost 17 %. His position is that of his feet,
        // so there must be room for his body above it.
        var view = Field.FieldCamera!.Camera.View;
        Assert.InRange((HeroPosition.Y - view.Bottom) / view.Height, 0.7f, 0.77f);
        Assert.True(view.Contains(Fight.Core!.HitPos + new Vector2(0, 1)));
    }

    [Fact]
    public void AfterFaintingTheHeroCanTryAgainWithANewBoss()
    {
        OpenFieldSceneNearLair();
        EnterArena();
        Game.RunSeconds(3);
        var oldBoss = Fight.Core;
        // A sound that repeats, as if it belonged to an attack. It must stop when the hero faints.
        GameSfx.Loop("wind", shouldPlay: true);
        Health.Smite(HeroPosition);
        RunFrames(2);
        Assert.Equal(0, GameSfx.PlayingLoopCount);
        Assert.True(Game.RunUntil(static () => !BossFight.Active));
        Assert.Empty(Field.Save!.Data.BossDown);
        Assert.True(Game.RunUntil(static () => !Health.IsDown));
        GoOutsideGate();
        Assert.True(Fight.Core is { Asleep: true });
        Assert.NotSame(oldBoss, Fight.Core);
    }

    [Fact]
    public void TheRewardChestWaitsInTheArenaAlsoAfterARestart()
    {
        OpenFieldSceneNearLair();
        WinFight(diff: 1);
        Assert.Equal(["slime"], Field.Save!.Data.BossDown);
        var chestPosition = RewardChest!.Pos;
        Assert.True(FieldLairs.Arena(Lair).Contains((int)chestPosition.X, (int)chestPosition.Y));
        var save = Data;
        OpenField(save);
        GoOutsideGate();
        Assert.False(BossFight.Active);
        Assert.Equal(chestPosition, RewardChest!.Pos, static (a, b) => Vector2.Distance(a, b) < 0.01f);

        // The chest stays in the save until the player takes its contents.
        OpenChest();
        Game.RunUntil(static () => PopupManager.Instance.IsOpen<BossRewardPopup>());
        // The player may still double the reward.
        Assert.True(BossRewardPopup.Waiting);
        Assert.Single(save.Cave.BossChests);
        var (dirtBefore, loot) = (Inventory.Count("dirt"), save.Cave.BossChests[0].Loot);
        PopupManager.Instance.FindOpen<BossRewardPopup>()!.takeButton.onTap!();
        Game.RunSeconds(5);
        Assert.False(BossRewardPopup.Waiting);
        Assert.Empty(save.Cave.BossChests);
        Assert.Equal(dirtBefore + loot.Mats["dirt"], Inventory.Count("dirt"));
    }

    [Fact]
    public void AWinCountsEvenWhenThePlayerQuitsAtOnce()
    {
        OpenFieldSceneNearLair();
        Data.Camp.StorySeen = [];
        Fight.Challenge("slime", difficulty: 1);
        Game.RunSeconds(3);
        Fight.DebugKill();
        SceneTree.NotifyQuit();
        Assert.Single(Field.Save!.Data.BossChests);
        Assert.Equal(["slime"], Field.Save.Data.BossDown);
        // The player quit before the story began. It must not count as seen, so that they see it when they open the chest after the next start.
        Assert.Empty(Data.Camp.StorySeen);
    }

    [Fact]
    public void TheFirstWinOnHardPaysFiveTimesTheTokens()
    {
        OpenFieldSceneNearLair();
        var rewards = new List<(int Tokens, bool IsFirstWinOnHard, int HighestBeatenDifficulty)>();
        // Win on normal (1), twice on hard (2), and on normal again.
        foreach (var diff in (int[])[1, 2, 2, 1])
        {
            WinFight(diff);
            // A rematch removes a chest that wasn't opened.
            var chest = Assert.Single(Field.Save!.Data.BossChests);
            rewards.Add((chest.Loot.Token, chest.Loot.TokenFirst, Data.Camp.Cleared["slime"]));
        }
        Assert.Equal([(0, false, 1), (10, true, 2), (2, false, 2), (0, false, 2)], rewards);
    }

    [Fact]
    public void TheFirstWinShowsTheStoryOfTheBossAndBeatingTheTwinsOnHardShowsTheLastStory()
    {
        OpenFieldSceneNearLair();
        Data.Camp.StorySeen = [];
        var shownStories = new List<string?>();
        foreach (var (id, diff) in ((string, int)[])[("mine", 1), ("mine", 2), ("twins", 1), ("twins", 2), ("twins", 2)])
        {
            WinFight(diff, id);
            Game.RunSeconds(1.5f);
            // A story appears soon after the win, and stops the field until it is over.
            shownStories.Add(BossStory.Playing ? BossStory.PlayingId : null);
            Assert.Equal(BossStory.Playing, GameField.Frozen);
            SceneTree.SceneRoot.GetInSelfOrChildren<ComicPlayer>()?.Over();
            Assert.False(GameField.Frozen);
        }
        // A boss has one story, which is shown once. Only the twins have another one, for the win on hard: Deep. PlayingId is "twins" for both.
        Assert.Equal(["mine", null, "twins", "twins", null], shownStories);
        Assert.Equal(["mine", "twins", BossStory.Deep], Data.Camp.StorySeen!);
    }

    [Fact]
    public void TheAdRewardHasTwiceTheMaterialsAndASecondStaffAndAccessory()
    {
        LoadTablesAndAtlases();
        OpenField();
        var loot = new BossLoot
        {
            Battle = "queen", Diff = 2, Token = 6, Mats = new() { ["honey"] = 40 },
            Staff = StaffBalance.Make(3), Acc = BossRewards.CreateAccessory("queen", difficulty: 2),
        };
        var doubled = BossRewards.CreateDoubledLoot(new BossChestSave { Id = "queen", Loot = loot });
        Assert.Equal((12, 80), (doubled.Token, doubled.Mats["honey"]));
        // The chest keeps its staff and its accessory, and gets another one of each.
        Assert.Equal((loot.Staff, loot.Acc), (doubled.Staff, doubled.Acc));
        Assert.NotNull(doubled.Staff2);
        Assert.True(doubled.Acc2 is { Star: 3, Opts.Count: 3 });
        Assert.NotEqual(loot.Acc!.Id, doubled.Acc2.Id);
    }

    [Fact]
    public void ABossSurelyGivesItsAccessoryOnlyForTheFirstWin()
    {
        LoadTablesAndAtlases();
        OpenField();
        Assert.NotNull(BossRewards.RecordWinAndRollLoot("queen", difficulty: 1).Acc);
        // Later wins give an accessory only by chance, so at least one of 20 wins gives none.
        Assert.Contains(Enumerable.Range(0, 20), static _ => BossRewards.RecordWinAndRollLoot("queen", difficulty: 1).Acc == null);
        // Some bosses never give an accessory.
        Assert.Null(BossRewards.CreateAccessory(BossBalance.All.First(static b => b.Acc == null).Id, difficulty: 2));
    }
}
