using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Camp.Furnace;
using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Bag;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Screens.Gear;
using Lampwarren.Game.Screens.Options;
using Lampwarren.Game.Screens.Potions;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Screens;

/// <summary>Players who keep tapping in one position, usually five times a second. They must never do something that they didn't want.</summary>
public sealed class RepeatedTapsTests : FieldTest
{
    private const float SecondsBetweenTaps = 0.2f;

    public RepeatedTapsTests()
    {
        LoadTablesAndAtlases();
        OpenField();
    }

    [Theory]
    [InlineData(60)]
    [InlineData(10)]
    public void RepeatedTapsCloseTheRevealOfANewPickaxeButForgeNoOther(int framesPerSecond)
    {
        // Collect the materials for two pickaxes: one of the first tier, and one of the second, which would be forged next.
        foreach (var tier in (int[])[1, 2])
            foreach (var (key, count) in CraftBalance.Cost(CraftBalance.Cat.Pick, tier)) Inventory.AddMat(key, count);
        var forge = Open<ForgePopup>();
        // An animation reveals the new pickaxe. Its "OK" button appears in front of the craft button.
        var craftPoint = GetScreenPoint(forge.craftButton.Area, 0.5f, 0.2f);
        RunFrames(5, 1f / framesPerSecond);

        TapOnce(craftPoint, framesPerSecond);
        Assert.True(forge.reveal.IsPlaying);
        // The taps first skip the animation and then close the reveal. Before each, the player needs a moment to see what has changed.
        // TapUntil returns how many seconds passed.
        Assert.InRange(TapUntil(() => !forge.reveal.IsPlaying), 0.39f, 0.7f);
        Assert.InRange(TapUntil(() => !forge.reveal.Object.IsActive), 0.39f, 0.7f);
        // Further taps forge nothing, until the player pauses. TapUntil gives up after a while.
        TapUntil(Never);
        Assert.Equal(1, CraftBalance.Owned(CraftBalance.Cat.Pick, 1));
        Assert.Equal(0, CraftBalance.Owned(CraftBalance.Cat.Pick, 2));
        WaitWhilePlayerReadsScreen();
        TapOnce(craftPoint, framesPerSecond);
        Assert.Equal(1, CraftBalance.Owned(CraftBalance.Cat.Pick, 2));

        float TapUntil(Func<bool> isDone) => TapAndCountSecondsUntil(craftPoint, isDone, framesPerSecond);
    }

    [Theory]
    // These taps are slow, but still too fast to read what the first tap has changed.
    [InlineData(0.3f)]
    [InlineData(0.45f)]
    [InlineData(0.6f)]
    public void RepeatedTapsOnOneButtonPayOrForgeOnlyOnce(float secondsBetween)
    {
        var data = UserDataManager.Instance.Data;
        data.Currency.Gem = 1000;

        // Reroll a weapon's options. Two buttons replace the reroll button: one keeps the old options, and one takes the new ones.
        var piece = CraftBalance.MakeGear(CraftBalance.Cat.Weapon, 5);
        GearOptionPopup.Open(piece, sprite: null, kind: "", name: "");
        RunFrames(5);
        var options = PopupManager.Instance.FindOpen<GearOptionPopup>()!;
        var oldOptions = piece.Opts;
        foreach (var xOnButton in (float[])[0.2f, 0.8f])
        {
            var gemsAfterOnePayment = data.Currency.Gems - GearReroll.Price(piece);
            TapAndCountSecondsUntil(GetScreenPoint(options.rollButton.Area, xOnButton, 0.5f), Never, secondsBetween: secondsBetween);
            Assert.Equal(gemsAfterOnePayment, data.Currency.Gems);
            Assert.Equal(oldOptions, piece.Opts);
            Assert.True(GearReroll.Pending(piece));
            WaitWhilePlayerReadsScreen();
            Tap(options.keepButton.Area);
            Assert.False(GearReroll.Pending(piece));
            WaitWhilePlayerReadsScreen();
        }
        PopupManager.Instance.CloseAll();

        // Forge a pickaxe. There are materials for the next one, too.
        foreach (var tier in (int[])[1, 2])
            foreach (var (key, count) in CraftBalance.Cost(CraftBalance.Cat.Pick, tier)) Inventory.AddMat(key, count);
        TapAndCountSecondsUntil(GetScreenPoint(Open<ForgePopup>().craftButton.Area, 0.5f, 0.2f), Never, secondsBetween: secondsBetween);
        Assert.Equal(1, CraftBalance.Owned(CraftBalance.Cat.Pick, 1));
        Assert.Equal(0, CraftBalance.Owned(CraftBalance.Cat.Pick, 2));
        PopupManager.Instance.CloseAll();

        // Speed up the furnace. After the last free speed-up of the day, a button that costs gems appears in the same position.
        data.Camp.Furnace = [new SmeltJob { Ingot = "i_copper", Count = 9, Seconds = 900, Ratio = 3, StartUtc = Inventory.NowMs }];
        data.Ad.Used.Clear();
        for (var i = 1; i < AdService.FurnacePerDay; i++) AdService.Show(AdService.Furnace, done: null);
        var furnace = Open<FurnacePopup>();
        WaitWhilePlayerReadsScreen();
        var (speedUpPoint, gemsBefore) = (GetScreenPoint(furnace.adButton!.Area, 0.5f, 0.5f), data.Currency.Gems);
        TapAndCountSecondsUntil(speedUpPoint, Never, secondsBetween: secondsBetween);
        Assert.Equal(0, AdService.Left(AdService.Furnace, AdService.FurnacePerDay));
        Assert.Equal(gemsBefore, data.Currency.Gems);
        WaitWhilePlayerReadsScreen();
        TapOnce(speedUpPoint);
        Assert.True(data.Currency.Gems < gemsBefore);
    }

    [Theory]
    [InlineData(0.2f)]
    [InlineData(0.5f)]
    public void RepeatedTapsDoNotCloseTheScreenThatTheyHaveOpened(float secondsBetween)
    {
        var hud = FieldHud.Instance!;
        foreach (var button in (Button[])[hud.regionButton!, hud.optionButton!, hud.avatarButton!, hud.bagButton!])
        {
            var buttonCenter = GetScreenPoint(button.Area, 0.5f, 0.5f);
            for (var taps = 2; taps <= 7; taps++)
            {
                for (var i = 0; i < taps; i++)
                {
                    TapOnce(buttonCenter);
                    // Each tap takes two frames.
                    RunFrames((int)(secondsBetween * 60) - 2);
                }
                Assert.Single(PopupManager.Instance.OpenPopups);
                WaitWhilePlayerReadsScreen();
                TapOnce(PointBesideScreens);
                Assert.False(PopupManager.Instance.IsAnyOpen);
                WaitWhilePlayerReadsScreen();
            }
        }
    }

    [Fact]
    public void RepeatedTapsBesideTwoScreensCloseThemOneByOne()
    {
        var (lower, upper) = (Open<GearPopup>(), Open<OptionPopup>());
        TapOnce(PointBesideScreens);
        Assert.True(lower.IsAlive);
        Assert.False(upper.IsAlive);
        // The gear screen was behind the options. It closes only after the player has seen it for a moment.
        var secondsUntilClosed = TapAndCountSecondsUntil(PointBesideScreens, () => !lower.IsAlive);
        Assert.InRange(secondsUntilClosed, 0.39f, 0.7f);
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ja")]
    [InlineData("ko")]
    public void DeletingAndDroppingNeedAPauseAndASecondTapOnTheSamePoint(string language)
    {
        Loc.Set(language);
        var data = UserDataManager.Instance.Data;
        // The storage can be used from everywhere.
        data.Shop.Remote = true;
        // The first tap turns the button into a question of another width. A second tap must hit it, too, even near the ends of the old button.
        foreach (var xOnButton in (float[])[0.03f, 0.97f])
        {
            // Delete copper from the storage, which is on the second tab of the bag.
            data.Camp.StoreMats["copper"] = 50;
            var bag = Open<BagPopup>();
            bag.tabs[1].onTap!();
            AssertOnlyTapAfterPauseConfirms(bag.remoteGrid, bag.bubble.delButton, static () => Inventory.Total("copper") == 0);

            // Drop a weapon, and then delete another one.
            foreach (var isDeleting in (bool[])[false, true])
            {
                data.Inventory.Weapons = [CraftBalance.MakeGear(CraftBalance.Cat.Weapon, 3)];
                data.Inventory.WeaponOn = -1;
                var gear = Open<GearPopup>();
                var button = isDeleting ? gear.bubble.delButton : gear.bubble.dropButton;
                AssertOnlyTapAfterPauseConfirms(gear.bagGrid, button, () => data.Inventory.Weapons.Count == 0);
            }

            void AssertOnlyTapAfterPauseConfirms(UiElement cells, FlatButton button, Func<bool> isGone)
            {
                RunFrames(2);
                Tap(cells.Object.Children[0].Require<UiRect>());
                WaitWhilePlayerReadsScreen();
                var point = GetScreenPoint(button.Area, xOnButton, 0.5f);
                // The first tap only asks for confirmation. Quick taps after it must not confirm.
                TapAndCountSecondsUntil(point, isGone);
                Assert.False(isGone());
                WaitWhilePlayerReadsScreen();
                TapOnce(point);
                Assert.True(isGone());
                PopupManager.Instance.CloseAll();
            }
        }
    }

    [Fact]
    public void DeletingRerollingAndClosingWorkAtTwoTapsPerSecond()
    {
        const int HalfASecond = 30;
        var data = UserDataManager.Instance.Data;
        data.Inventory.Weapons = [.. Enumerable.Range(0, 3).Select(static _ => CraftBalance.MakeGear(CraftBalance.Cat.Weapon, 3))];
        data.Inventory.WeaponOn = -1;
        var gear = Open<GearPopup>();
        // Deleting a weapon takes two taps, because the first one only asks for confirmation.
        for (var weaponsLeft = 2; weaponsLeft >= 0; weaponsLeft--)
        {
            Tap(gear.bagGrid.Object.Children[0].Require<UiRect>());
            RunFrames(HalfASecond);
            var deletePoint = GetScreenPoint(gear.bubble.delButton.Area, 0.5f, 0.5f);
            TapOnce(deletePoint);
            RunFrames(HalfASecond);
            TapOnce(deletePoint);
            RunFrames(HalfASecond);
            Assert.Equal(weaponsLeft, data.Inventory.Weapons.Count);
        }
        PopupManager.Instance.CloseAll();

        // After the player has chosen between the old and the new options, the button for another reroll is there again.
        data.Currency.Gem = 1000;
        var piece = CraftBalance.MakeGear(CraftBalance.Cat.Weapon, 5);
        GearOptionPopup.Open(piece, sprite: null, kind: "", name: "");
        RunFrames(2);
        var options = PopupManager.Instance.FindOpen<GearOptionPopup>()!;
        Tap(options.rollButton.Area);
        foreach (var choice in (FlatButton[])[options.keepButton, options.applyButton])
        {
            WaitWhilePlayerReadsScreen();
            var choicePoint = GetScreenPoint(choice.Area, 0.5f, 0.5f);
            TapOnce(choicePoint);
            Assert.False(GearReroll.Pending(piece));
            RunFrames(HalfASecond);
            TapOnce(choicePoint);
            Assert.True(GearReroll.Pending(piece));
            // The player hasn't read the new options yet, so more taps mustn't choose.
            TapAndCountSecondsUntil(choicePoint, () => !GearReroll.Pending(piece), secondsBetween: 0.5f);
            Assert.True(GearReroll.Pending(piece));
        }
        PopupManager.Instance.CloseAll();

        // The potion slot is behind a screen. A tap there closes the screen, and half a second later, a second tap uses the potion.
        data.Camp.Lv = 5;
        data.Train.Pots["heal"] = 3;
        TrainBalance.PutPot(slot: 0, "heal");
        RunFrames(2);
        var potionSlot = GetScreenPoint(SceneTree.SceneRoot.GetInSelfOrChildren<HudPotions>()!.slots[0].Area, 0.5f, 0.5f);
        Open<PotionBagPopup>();
        TapOnce(potionSlot);
        Assert.False(PopupManager.Instance.IsAnyOpen);
        RunFrames(HalfASecond);
        TapOnce(potionSlot);
        Assert.Equal(2, TrainBalance.PotCount("heal"));
    }

    /// <summary>A point at the top of the view. A tap there closes the top screen.</summary>
    private static Vector2 PointBesideScreens => new(Screen.Width / 2f, Screen.Height - 4);

    /// <summary>Returns a point of an element on the screen. The corners are (0, 0) and (1, 1).</summary>
    private static Vector2 GetScreenPoint(UiRect element, float x, float y) =>
        element.ToScreen(element.LocalRect.Min + new Vector2(x, y) * element.LocalRect.Size);

    private T Open<T>() where T : PopupBase
    {
        PopupManager.Instance.OpenPopup<T>();
        Assert.True(Game.RunUntil(PopupManager.Instance.IsOpen<T>));
        RunFrames(2);
        return PopupManager.Instance.FindOpen<T>()!;
    }

    private void TapOnce(Vector2 point, int framesPerSecond = 60)
    {
        Input.ReportPointer(0, PointerAction.Press, point);
        RunFrames(1, 1f / framesPerSecond);
        Input.ReportPointer(0, PointerAction.Release, point);
        RunFrames(1, 1f / framesPerSecond);
    }

    private static bool Never() => false;

    /// <summary>Taps a point up to 15 times, until something is done. Returns the number of seconds that this took.</summary>
    private float TapAndCountSecondsUntil(Vector2 point, Func<bool> isDone, int framesPerSecond = 60, float secondsBetween = SecondsBetweenTaps)
    {
        var start = Clock.UnscaledTime;
        // Each tap takes two frames.
        while (!isDone() && Clock.UnscaledTime - start < 15 * secondsBetween)
        {
            RunFrames((int)(secondsBetween * framesPerSecond) - 2, 1f / framesPerSecond);
            TapOnce(point, framesPerSecond);
        }
        return Clock.UnscaledTime - start;
    }
}
