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

namespace Lampwarren.Tests.Play;

/// <summary>The loop of the game, through the real scene and its screens: dig, grow the camp, forge, smelt, and dig better.</summary>
public sealed class FirstHalfHourTests : FieldTest
{
    private static readonly Vector2 Quarry = new(1040.5f, 1000.3f);

    private static CampData Camp => UserDataManager.Instance.Data.Camp;

    [Fact]
    public void FromAStickToACopperPick()
    {
        LoadTablesAndAtlases();
        OpenField();

        Dig("dirt", 10, WallType.Dirt);
        Dig("stone", 10, WallType.Stone);
        Claim();
        GrowCamp(2);
        Claim();

        Dig("dirt", 60, WallType.Dirt);
        Dig("stone", 110, WallType.Stone);
        var weak = Hero.Object.Get<HeroMiner>()!.Tier;
        Forge(Cat.Pick, 1);
        Claim();
        Assert.True(Hero.Object.Get<HeroMiner>()!.Tier > weak);
        Forge(Cat.Weapon, 1);
        Claim();
        Forge(Cat.Armor, 1);
        Claim();

        Dig("copper", 60, WallType.Stone, ore: 2);
        Dig("stone", 120, WallType.Stone);
        Dig("dirt", 60, WallType.Dirt);
        Claim();
        GrowCamp(3);
        Claim();
        Smelt("i_copper", 10);
        Claim();
        Forge(Cat.Pick, 2);
        Claim();
        Assert.Equal(9, Camp.MissionIndex);
        Assert.Equal(2, WornTier(Cat.Pick));
    }

    /// <summary>The hero breaks one wall after the other until he has so many.</summary>
    private void Dig(string material, int count, WallType type, int ore = 0)
    {
        var here = CellPos.FromPoint(Quarry);
        PutHeroOnOpenGround(here.X, here.Y, 2);
        HeroPosition = Quarry;
        for (var walls = 0; Inventory.Total(material) < count; walls++)
        {
            Assert.True(walls < 2 * count + 5, $"{material}: {Inventory.Total(material)} of {count}");
            World.Set(here.X + 1, here.Y, CellData.Wall(type, 0) with { Ore = (byte)ore });
            Input.ReportKeyDown(Key.Right);
            Assert.True(Game.RunUntil(() => !World.Get(here.X + 1, here.Y).IsSolid, 30), "the wall stands");
            Input.ReportKeyUp(Key.Right);
            HeroPosition = Quarry;
            Game.RunSeconds(0.5f);
        }
    }

    private void Claim()
    {
        var before = Camp.MissionIndex;
        Assert.True(Game.RunUntil(static () => MissionTracker.Ready, 3), $"mission {before + 1} isn't done");
        SceneTree.Scene.GetInSelfOrChildren<HudMission>()!.button.Click();
        Assert.Equal(before + 1, Camp.MissionIndex);
        Game.RunSeconds(2);
    }

    private void GrowCamp(int level)
    {
        At(CampSite.FireRangeAt - Vector2.UnitY);
        Press<CampPopup>(p => p.levelButton.Button.Click());
        Assert.True(Game.RunUntil(() => Camp.Lv == level && Field.Camp is { Busy: false }, 20), $"the camp stays at level {Camp.Lv}");
    }

    private void Forge(Cat cat, int tier)
    {
        At(CampSite.SmithAt - Vector2.UnitY);
        Press<ForgePopup>(p =>
        {
            p.tabs[(int)cat].Object.Get<Engine.Ui.Button>()!.Click();
            p.craftButton.Button.Click();
        });
        Assert.Equal(tier, WornTier(cat));
    }

    private void Smelt(string ingot, int count)
    {
        At(CampSite.FurnaceAt - Vector2.UnitY);
        Press<FurnacePopup>(p =>
        {
            p.goButton.Button.Click();
            Calendar.Advance(200);
            p.Tap(0);
        });
        Assert.Equal(count, Inventory.Total(ingot));
    }

    private void At(Vector2 place)
    {
        HeroPosition = place;
        Game.RunSeconds(0.5f);
    }

    /// <summary>Taps the bubble over the station and uses the screen that opens.</summary>
    private void Press<T>(Action<T> use) where T : PopupBase
    {
        SceneTree.Scene.GetInSelfOrChildren<HudAction>()!.button.Click();
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsOpen<T>(), 3), typeof(T).Name + " doesn't open");
        RunFrames(2);
        use(PopupManager.Instance.Find<T>()!);
        PopupManager.Instance.CloseAll();
        RunFrames(2);
    }
}
