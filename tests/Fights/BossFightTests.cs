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

/// <summary>From the lair to the chest and what it pays.</summary>
public sealed class BossFightTests : FieldTest
{
    private static readonly FieldLairs.Lair Lair = FieldLairs.Get("slime")!;

    private static BossFight Fight => BossFight.Instance!;

    private static UserData Data => UserDataManager.Instance.Data;

    private static Chest? Left => FieldHittables.All.OfType<Chest>().FirstOrDefault(static c => c.Boss != null);

    private void Near()
    {
        LoadTablesAndAtlases();
        OpenField();
        GiveHeroManyHp();
        Go(0, -12);
        Data.Camp.StorySeen = [.. BossStory.Episodes];
    }

    private void Go(float x, float y)
    {
        HeroPosition = new Vector2(Lair.X + x, Lair.Y + y);
        RunFrames(2);
    }

    private void Win(int diff, string boss = "slime")
    {
        Assert.True(Fight.Challenge(boss, diff));
        Game.RunSeconds(3);
        Fight.DebugKill();
        Assert.True(Game.RunUntil(static () => Fight.Core == null));
    }

    private void OpenChest()
    {
        Left!.Hit(1, false, HeroPosition);
        Left.Hit(1, false, HeroPosition);
    }

    [Fact]
    public void WhoStepsInWakesTheBossAndWhoStepsOutSendsItHome()
    {
        Near();
        Assert.Equal((true, true, false), (Fight.Core!.Asleep, BossFight.Active, BossFight.Fighting));
        // From the gate he sees it sleep.
        Go(0.5f, -8.5f);
        Game.RunSeconds(1.5f);
        var boss = CellPos.FromPoint(Fight.Core.HitPos);
        Assert.True(Fight.Core.Asleep && Field.Sight!.IsSeen(boss.X, boss.Y) && Field.FieldCamera!.Camera.View.Contains(Fight.Core.HitPos));
        // But not while somebody fights him there.
        float Turned() => Field.FieldCamera!.Object.WorldPosition.Y - HeroPosition.Y;
        var turned = Turned();
        Field.Spawner!.DebugSpawn(new Vector2(0, -2), 0, 0);
        Game.RunSeconds(1.5f);
        Assert.InRange(Turned(), 0, turned - 4);
        Field.Spawner.ClearNear(static _ => true);
        var zoom = Field.FieldCamera!.Zoom;
        Go(0.5f, -6.5f);
        Assert.True(BossFight.Fighting && Hero.InputLocked && !FieldHud.Instance!.Minimap!.Object.IsActive);
        Game.RunSeconds(2.7f);
        Assert.False(Hero.InputLocked);
        Assert.Equal(1.2f * zoom, Field.FieldCamera.Zoom, 0.01f);
        Fight.Core.Damage(100, false, false, isMinor: true);

        Go(6.999f, 0);
        Assert.True(BossFight.Fighting);
        Go(7, 0);
        Assert.Equal((false, true, Fight.Core.Max), (BossFight.Fighting, FieldHud.Instance!.Minimap!.Object.IsActive, Fight.Core.Hp));
        // In and out again while the view still moves: it comes no nearer for good.
        Go(6, 0);
        Go(7, 0);
        Game.RunSeconds(2);
        Assert.Equal(zoom, Field.FieldCamera.Zoom, 0.01f);
        // Not far enough to be forgotten.
        Go(30, 0);
        Assert.True(BossFight.Active);
        Go(30.1f, 0);
        Assert.False(BossFight.Active);
    }

    /// <summary>South of the closed rooms of hell there is rock.</summary>
    [Fact]
    public void ASleepingBossIsShownThroughAGateAndNotThroughRock()
    {
        OpenField();
        GiveHeroManyHp();
        foreach (var lair in FieldLairs.All.Concat(FieldLairs.Hell))
        {
            // The farthest row of the gate: in hell he has dug himself there.
            var at = new CellPos(lair.X, lair.Y - FieldLairs.Down - FieldLairs.RingDown);
            World.Set(at.X, at.Y, CellData.Floor);
            Field.Teleport(at.Center);
            Game.RunSeconds(0.5f);
            Assert.Equal((lair.Id, true), (Fight.Lair?.Id, Fight.Core!.Asleep));
            var shown = !FieldLairs.IsHell(lair);
            Assert.Equal((lair.Id, shown, shown), (lair.Id, BossFight.IsBossInView, Field.Sight!.IsSeen(lair.X, lair.Y)));
        }
    }

    [Fact]
    public void WhoTravelsFromTheGateIsInTheFirstPicture()
    {
        Near();
        Go(0.5f, -8.5f);
        Game.RunSeconds(1.5f);
        Field.Teleport(Field.HomeSpot);
        RunFrames();
        AssertNear(HeroPosition, Field.FieldCamera!.Object.WorldPosition, 0.25f);
    }

    [Fact]
    public void OnlyWhoSteersOutwardsLeavesAnArenaOfIce()
    {
        Near();
        // Who stood still after a walk downwards doesn't set out anew when the floor under him freezes.
        HoldKeys(0.5f, Key.Down);
        Game.RunSeconds(1);
        Assert.True(Fight.Challenge("penguin", 1));
        var came = HeroPosition;
        Game.RunSeconds(3);
        AssertNear(came, HeroPosition);
        // Nor does he glide out through the gate.
        HoldKeys(0.3f, Key.Down);
        Game.RunSeconds(2);
        Assert.True(BossFight.Fighting);
        HoldKeys(1.5f, Key.Down);
        Assert.False(BossFight.Fighting);
    }

    [Fact]
    public void TheBarOfABossFarBelowDoesntHideTheHero()
    {
        Near();
        Fight.Challenge("slime", 1);
        Game.RunSeconds(3);
        for (var i = 0; i < 90; i++)
        {
            (Fight.Core!.State, Fight.Core.T, Fight.Core.Y) = ("land", 9, BossBrain.BossArea.Bottom);
            HeroPosition = Fight.Core.Paint.U(BossBrain.Center.X, BossBrain.Area.Top);
            RunFrames();
        }
        var view = Field.FieldCamera!.Camera.View;
        Assert.InRange((HeroPosition.Y - view.Bottom) / view.Height, 0.7f, 0.77f);
        Assert.True(view.Contains(Fight.Core!.HitPos + new Vector2(0, 1)));
    }

    [Fact]
    public void AFaintedHeroMeetsANewBossAndMayTryAgain()
    {
        Near();
        Go(0.5f, -6.5f);
        Game.RunSeconds(3);
        var old = Fight.Core;
        GameSfx.Loop("wind", true);
        Health.Smite(HeroPosition);
        RunFrames(2);
        Assert.Equal(0, GameSfx.PlayingLoopCount);
        Assert.True(Game.RunUntil(static () => !BossFight.Active));
        Assert.Empty(Field.Save!.Data.BossDown);
        Assert.True(Game.RunUntil(static () => !Health.IsDown));
        Go(0, -12);
        Assert.True(Fight.Core is { Asleep: true } next && next != old);
    }

    [Fact]
    public void TheChestWaitsInTheArenaEvenForTheNextStart()
    {
        Near();
        Win(1);
        Assert.Equal(["slime"], Field.Save!.Data.BossDown);
        var place = Left!.Pos;
        Assert.True(FieldLairs.Arena(Lair).Contains((int)place.X, (int)place.Y));
        var save = Data;
        OpenField(save);
        Go(0, -12);
        Assert.False(BossFight.Active);
        Assert.Equal(place, Left!.Pos, static (a, b) => Vector2.Distance(a, b) < 0.01f);

        OpenChest();
        Game.RunUntil(static () => PopupManager.Instance.IsOpen<BossRewardPopup>());
        Assert.Equal((true, 1), (BossRewardPopup.Waiting, save.Cave.BossChests.Count));
        var (walls, loot) = (Inventory.Count("dirt"), save.Cave.BossChests[0].Loot);
        PopupManager.Instance.Find<BossRewardPopup>()!.takeButton.onTap!();
        Game.RunSeconds(5);
        Assert.Equal((false, 0, walls + loot.Mats["dirt"]), (BossRewardPopup.Waiting, save.Cave.BossChests.Count, Inventory.Count("dirt")));
    }

    [Fact]
    public void WhoLeavesAtOnceHasWonAllTheSame()
    {
        Near();
        Data.Camp.StorySeen = [];
        Fight.Challenge("slime", 1);
        Game.RunSeconds(3);
        Fight.DebugKill();
        SceneTree.NotifyQuit();
        Assert.Equal((1, "slime"), (Field.Save!.Data.BossChests.Count, string.Join(' ', Field.Save.Data.BossDown)));
        // His story is still to be told.
        Assert.Empty(Data.Camp.StorySeen);
    }

    [Fact]
    public void TheFirstWinOnHardPaysFiveTimesTheTokens()
    {
        Near();
        var paid = new List<(int, bool, int)>();
        foreach (var diff in (int[])[1, 2, 2, 1])
        {
            Win(diff);
            // A rematch takes an unopened chest away.
            var chest = Assert.Single(Field.Save!.Data.BossChests);
            paid.Add((chest.Loot.Token, chest.Loot.TokenFirst, Data.Camp.Cleared["slime"]));
        }
        Assert.Equal([(0, false, 1), (10, true, 2), (2, false, 2), (0, false, 2)], paid);
    }

    [Fact]
    public void TheFirstWinOverABossTellsHisStoryAndTheTwinsOnHardTheLastOne()
    {
        Near();
        Data.Camp.StorySeen = [];
        var told = new List<string?>();
        foreach (var (id, diff) in ((string, int)[])[("mine", 1), ("mine", 2), ("twins", 1), ("twins", 2), ("twins", 2)])
        {
            Win(diff, id);
            Game.RunSeconds(1.5f);
            told.Add(BossStory.Playing ? BossStory.PlayingId : null);
            Assert.Equal(BossStory.Playing, GameField.Frozen);
            SceneTree.Scene.GetInSelfOrChildren<ComicPlayer>()?.Over();
            Assert.False(GameField.Frozen);
        }
        Assert.Equal(["mine", null, "twins", "twins", null], told);
        Assert.Equal(["mine", "twins", BossStory.Deep], Data.Camp.StorySeen!);
    }

    [Fact]
    public void ADoubledChestGivesTwiceTheMaterialsAndASecondPieceOfEachKind()
    {
        LoadTablesAndAtlases();
        OpenField();
        var loot = new BossLoot
        {
            Battle = "queen", Diff = 2, Token = 6, Mats = new() { ["honey"] = 40 },
            Staff = StaffBalance.Make(3), Acc = BossRewards.CreateAccessory("queen", 2),
        };
        var doubled = BossRewards.CreateDoubledLoot(new BossChestSave { Id = "queen", Loot = loot });
        Assert.Equal((12, 80, loot.Staff, loot.Acc), (doubled.Token, doubled.Mats["honey"], doubled.Staff, doubled.Acc));
        Assert.True(doubled is { Staff2: not null, Acc2: { Star: 3, Opts.Count: 3 } } && doubled.Acc2.Id != loot.Acc!.Id);
    }

    [Fact]
    public void AKeyAccessoryIsSureOnce()
    {
        LoadTablesAndAtlases();
        OpenField();
        Assert.NotNull(BossRewards.CreateLoot("queen", 1).Acc);
        Assert.Contains(Enumerable.Range(0, 20), static _ => BossRewards.CreateLoot("queen", 1).Acc == null);
        Assert.Null(BossRewards.CreateAccessory(BossBalance.All.First(static b => b.Acc == null).Id, 2));
    }
}
