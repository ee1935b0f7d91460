using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Camp.Furnace;
using Lampwarren.Game.Camp.Growth;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;
using static Lampwarren.Game.Rules.Gear.CraftBalance;
using GearCategory = Lampwarren.Game.Rules.Gear.CraftBalance.Cat;

namespace Lampwarren.Tests.Play;

/// <summary>Plays the first half hour in the real scene: the hero mines, the player improves the camp, forges and smelts, and he mines better.</summary>
public sealed class FirstHalfHourTests : FieldTest
{
    private static readonly Vector2 MiningPosition = new(1040.5f, 1000.3f);

    private static CampData Camp => UserDataManager.Instance.Data.Camp;

    [Fact]
    public void APlayerGetsFromAStickToACopperPickaxe()
    {
        LoadTablesAndAtlases();
        OpenField();

        // The first missions: collect dirt and stone, and improve the camp.
        Mine("dirt", count: 10, WallType.Dirt);
        Mine("stone", count: 10, WallType.Stone);
        ClaimMission();
        UpgradeCamp(newLevel: 2);
        ClaimMission();

        // Forge the first pickaxe, weapon and armour. With the pickaxe, the hero breaks harder walls than before.
        Mine("dirt", count: 60, WallType.Dirt);
        Mine("stone", count: 110, WallType.Stone);
        var tierBefore = Hero.Object.Get<HeroMiner>()!.Tier;
        Forge(GearCategory.Pick, tier: 1);
        ClaimMission();
        Assert.True(Hero.Object.Get<HeroMiner>()!.Tier > tierBefore);
        Forge(GearCategory.Weapon, tier: 1);
        ClaimMission();
        Forge(GearCategory.Armor, tier: 1);
        ClaimMission();

        // Mine copper, improve the camp for the furnace, smelt the copper, and forge a better pickaxe.
        Mine("copper", count: 60, WallType.Stone, oreTier: 2);
        Mine("stone", count: 120, WallType.Stone);
        Mine("dirt", count: 60, WallType.Dirt);
        ClaimMission();
        UpgradeCamp(newLevel: 3);
        ClaimMission();
        Smelt("i_copper", count: 10);
        ClaimMission();
        Forge(GearCategory.Pick, tier: 2);
        ClaimMission();
        Assert.Equal(9, Camp.MissionIndex);
        Assert.Equal(2, WornTier(GearCategory.Pick));
    }

    /// <param name="oreTier">Tier of the ore in the walls. 0 is none, 2 is copper.</param>
    private void Mine(string material, int count, WallType wallType, int oreTier = 0)
    {
        const int AnyPick = 0;
        var heroCell = CellPos.FromPoint(MiningPosition);
        PutHeroOnOpenGround(heroCell.X, heroCell.Y, radius: 2);
        HeroPosition = MiningPosition;
        for (var walls = 0; Inventory.Total(material) < count; walls++)
        {
            // Don't go on for ever if the walls give less than half a unit each.
            Assert.True(walls < 2 * count + 5, $"{material}: {Inventory.Total(material)} of {count}");
            World.Set(heroCell.X + 1, heroCell.Y, CellData.Wall(wallType, AnyPick) with { Ore = (byte)oreTier });
            Input.ReportKeyDown(Key.Right);
            Assert.True(Game.RunUntil(() => !World.Get(heroCell.X + 1, heroCell.Y).IsSolid, maxSeconds: 30), "the wall doesn't break");
            Input.ReportKeyUp(Key.Right);
            // The key has also moved the hero. Put him back for the next wall.
            MoveHero(MiningPosition);
        }
    }

    private void ClaimMission()
    {
        var mission = Camp.MissionIndex;
        Assert.True(Game.RunUntil(static () => MissionTracker.Ready, maxSeconds: 3), $"mission {mission + 1} isn't finished");
        SceneTree.SceneRoot.GetInSelfOrChildren<HudMission>()!.button.Click();
        Assert.Equal(mission + 1, Camp.MissionIndex);
        Game.RunSeconds(2);
    }

    private void UpgradeCamp(int newLevel)
    {
        MoveHero(CampSite.FireRangeAt - Vector2.UnitY);
        UseStation<CampPopup>(popup => popup.levelButton.Button.Click());
        Assert.True(Game.RunUntil(() => Camp.Lv == newLevel && Field.Camp is { Busy: false }, maxSeconds: 20), $"the camp stays at level {Camp.Lv}");
    }

    private void Forge(GearCategory category, int tier)
    {
        MoveHero(CampSite.SmithAt - Vector2.UnitY);
        UseStation<ForgePopup>(popup =>
        {
            popup.tabs[(int)category].Object.Get<Engine.Ui.Button>()!.Click();
            popup.craftButton.Button.Click();
        });
        Assert.Equal(tier, WornTier(category));
    }

    private void Smelt(string ingot, int count)
    {
        MoveHero(CampSite.FurnaceAt - Vector2.UnitY);
        UseStation<FurnacePopup>(popup =>
        {
            // The screen has already chosen this ingot, and as many as possible.
            popup.goButton.Button.Click();
            // Skip the time that the furnace needs, and take out the ingots.
            ClockSource.Advance(200);
            popup.Tap(slot: 0);
        });
        Assert.Equal(count, Inventory.Total(ingot));
    }

    private void MoveHero(Vector2 position)
    {
        HeroPosition = position;
        Game.RunSeconds(0.5f);
    }

    /// <summary>Taps the bubble of the station near the hero, and uses the screen that opens.</summary>
    private void UseStation<T>(Action<T> useScreen) where T : PopupBase
    {
        SceneTree.SceneRoot.GetInSelfOrChildren<HudAction>()!.button.Click();
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsOpen<T>(), maxSeconds: 3), typeof(T).Name + " doesn't open");
        RunFrames(2);
        useScreen(PopupManager.Instance.FindOpen<T>()!);
        PopupManager.Instance.CloseAll();
        RunFrames(2);
    }
}
