/*
 * Plays a player who keeps tapping one fixed point, and checks that hasty taps don't pay, forge,
 * delete or close anything unseen, while a tap after a pause works. At turns a position on a
 * button into a screen point, which stays the same even when another button takes that place.
 * TapOnce sends one tap, and TapOn repeats it until a condition holds or its time is up. A
 * condition that is constantly false makes TapOn use its full time. WaitBeforeTap provides the
 * pause after which a tap must count.
 */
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

/// <summary>Who taps on at one place, mostly five times a second.</summary>
public sealed class SteadyTapsTests : FieldTest
{
    /// <summary>
    /// At 10 pictures a second this is just the two frames of one tap, with no idle frame between
    /// taps.
    /// </summary>
    private const float Between = 0.2f;

    public SteadyTapsTests()
    {
        LoadTablesAndAtlases();
        OpenField();
    }

    /// <summary>However slow the pictures are.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(10)]
    public void AFeastIsSkippedAndClosedAndTheNextPieceIsMadeAfterAPauseOnly(int fps)
    {
        // Materials for both tiers are there, so a missing second pickaxe can't be explained by a
        // lack of materials.
        foreach (var tier in (int[])[1, 2])
            foreach (var (key, n) in CraftBalance.Cost(CraftBalance.Cat.Pick, tier)) Inventory.AddMat(key, n);
        var forge = Open<ForgePopup>();
        // Where "OK" will lie, too.
        var make = At(forge.craftButton.Area, 0.5f, 0.2f);
        RunFrames(5, 1f / fps);

        TapOnce(make, fps);
        Assert.True(forge.reveal.IsPlaying);
        // TapOn checks after each whole tap, so it returns about 0.2, 0.4 or 0.6 seconds. The
        // range rejects a first tap that already works at 0.2, and also a wait of 0.8 or more.
        Assert.InRange(TapUntil(() => !forge.reveal.IsPlaying), 0.39f, 0.7f);
        Assert.InRange(TapUntil(() => !forge.reveal.Object.IsActive), 0.39f, 0.7f);
        // Goes on tapping for 15 * 0.2 = 3 seconds, now with the craft button under the finger
        // again.
        TapUntil(static () => false);
        Assert.Equal((1, 0), (CraftBalance.Owned(CraftBalance.Cat.Pick, 1), CraftBalance.Owned(CraftBalance.Cat.Pick, 2)));
        WaitBeforeTap();
        TapOnce(make, fps);
        Assert.Equal(1, CraftBalance.Owned(CraftBalance.Cat.Pick, 2));

        float TapUntil(Func<bool> done) => TapOn(make, done, fps);
    }

    /// <summary>Slowly, but without reading what the first tap has brought.</summary>
    [Theory]
    [InlineData(0.3f)]
    [InlineData(0.45f)]
    [InlineData(0.6f)]
    public void OnlyWhatTheFirstTapAskedForIsPaidMadeAndChosen(float between)
    {
        var data = UserDataManager.Instance.Data;
        data.Currency.Gem = 1000;

        var piece = CraftBalance.MakeGear(CraftBalance.Cat.Weapon, 5);
        GearOptionPopup.Open(piece, null, "", "");
        RunFrames(5);
        var options = PopupManager.Instance.Find<GearOptionPopup>()!;
        var old = piece.Opts;
        // Two buttons replace the reroll button, so taps near its left and right ends would hit
        // different ones.
        foreach (var end in (float[])[0.2f, 0.8f])
        {
            // Worked out before the taps: the balance after exactly one payment.
            var gems = data.Currency.Gems - GearReroll.Price(piece);
            TapOn(At(options.rollButton.Area, end, 0.5f), static () => false, between: between);
            // Still pending means that neither the old nor the new options have been chosen.
            Assert.Equal((gems, old, true), (data.Currency.Gems, piece.Opts, GearReroll.Pending(piece)));
            WaitBeforeTap();
            // Keeping the old options brings the reroll button back for the next round.
            Tap(options.keepButton.Area);
            Assert.False(GearReroll.Pending(piece));
            WaitBeforeTap();
        }
        PopupManager.Instance.CloseAll();

        foreach (var tier in (int[])[1, 2])
            foreach (var (key, n) in CraftBalance.Cost(CraftBalance.Cat.Pick, tier)) Inventory.AddMat(key, n);
        TapOn(At(Open<ForgePopup>().craftButton.Area, 0.5f, 0.2f), static () => false, between: between);
        Assert.Equal((1, 0), (CraftBalance.Owned(CraftBalance.Cat.Pick, 1), CraftBalance.Owned(CraftBalance.Cat.Pick, 2)));
        PopupManager.Instance.CloseAll();

        // The last free help of the day makes room for the one that costs gems.
        data.Camp.Furnace = [new SmeltJob { Ingot = "i_copper", Count = 9, Seconds = 900, Ratio = 3, StartUtc = Inventory.NowMs }];
        data.Ad.Used.Clear();
        // Starts at 1 to leave one free speed-up: with a limit of 3, for example, two would be
        // used here.
        for (var i = 1; i < AdService.FurnacePerDay; i++) AdService.Show(AdService.Furnace, null);
        var furnace = Open<FurnacePopup>();
        WaitBeforeTap();
        // The point is taken now, because the last free speed-up puts the button that costs gems
        // in its place.
        var (help, left) = (At(furnace.adButton!.Area, 0.5f, 0.5f), data.Currency.Gems);
        TapOn(help, static () => false, between: between);
        Assert.Equal((0, left), (AdService.Left(AdService.Furnace, AdService.FurnacePerDay), data.Currency.Gems));
        WaitBeforeTap();
        TapOnce(help);
        Assert.True(data.Currency.Gems < left);
    }

    /// <summary>As the map under the minimap.</summary>
    [Theory]
    [InlineData(0.2f)]
    [InlineData(0.5f)]
    public void WhatTheyOpenedTheyDoNotClose(float between)
    {
        var hud = FieldHud.Instance!;
        foreach (var button in (Button[])[hud.regionButton!, hud.optionButton!, hud.avatarButton!, hud.bagButton!])
        {
            var at = At(button.Area, 0.5f, 0.5f);
            // Odd and even counts matter: if each tap just opened or closed the screen, an even
            // count would leave it closed.
            for (var taps = 2; taps <= 7; taps++)
            {
                for (var i = 0; i < taps; i++)
                {
                    TapOnce(at);
                    // TapOnce has already run two frames of the interval, so 0.2 seconds leave 12
                    // - 2 = 10.
                    RunFrames((int)(between * 60) - 2);
                }
                Assert.Single(PopupManager.Instance.OpenPopups);
                WaitBeforeTap();
                TapOnce(new Vector2(Screen.Width / 2f, Screen.Height - 4));
                Assert.False(PopupManager.Instance.IsAnyOpen);
                WaitBeforeTap();
            }
        }
    }

    [Fact]
    public void ScreensOnEachOtherCloseOneByOne()
    {
        var (lower, upper) = (Open<GearPopup>(), Open<OptionPopup>());
        var beside = new Vector2(Screen.Width / 2f, Screen.Height - 4);
        TapOnce(beside);
        Assert.Equal((true, false), (lower.IsAlive, upper.IsAlive));
        // The first tap closed only the upper screen. The lower one has just come into view, so a
        // tap after 0.2 seconds is too early for it.
        Assert.InRange(TapOn(beside, () => !lower.IsAlive), 0.39f, 0.7f);
    }

    /// <summary>The question covers the place of the button at least: who taps there again means it.</summary>
    [Theory]
    [InlineData("en")]
    [InlineData("ja")]
    [InlineData("ko")]
    public void NothingIsThrownAwayBeforeAPauseAndThenFromEitherEndOfTheButton(string language)
    {
        Loc.Set(language);
        var data = UserDataManager.Instance.Data;
        // Lets the bag show the storage while the player is in the field.
        data.Shop.Remote = true;
        foreach (var end in (float[])[0.03f, 0.97f])
        {
            data.Camp.StoreMats["copper"] = 50;
            var bag = Open<BagPopup>();
            // Calls the tab's handler directly, so no tap is sent before the ones under test.
            bag.tabs[1].onTap!();
            ThrowAway(bag.remoteGrid, bag.bubble.delButton, static () => Inventory.Total("copper") == 0);

            foreach (var deletes in (bool[])[false, true])
            {
                data.Inventory.Weapons = [CraftBalance.MakeGear(CraftBalance.Cat.Weapon, 3)];
                data.Inventory.WeaponOn = -1;
                var gear = Open<GearPopup>();
                ThrowAway(gear.bagGrid, deletes ? gear.bubble.delButton : gear.bubble.dropButton, () => data.Inventory.Weapons.Count == 0);
            }

            void ThrowAway(UiElement cells, FlatButton button, Func<bool> gone)
            {
                RunFrames(2);
                Tap(cells.Object.Children[0].Require<UiRect>());
                WaitBeforeTap();
                var at = At(button.Area, end, 0.5f);
                // Passing gone stops the taps as soon as something is lost, and the next line then
                // fails. Otherwise the first tap asks the question and the rest of the 3 seconds
                // must not confirm it.
                TapOn(at, gone);
                Assert.False(gone());
                WaitBeforeTap();
                TapOnce(at);
                Assert.True(gone());
                PopupManager.Instance.CloseAll();
            }
        }
    }

    /// <summary>He knows the question, the button that he came from, and the slot below the screen that he closes.</summary>
    [Fact]
    public void WhoMeansItIsHeardTwiceASecond()
    {
        const int Half = 30;
        var data = UserDataManager.Instance.Data;
        data.Inventory.Weapons = [.. Enumerable.Range(0, 3).Select(static _ => CraftBalance.MakeGear(CraftBalance.Cat.Weapon, 3))];
        data.Inventory.WeaponOn = -1;
        var gear = Open<GearPopup>();
        // Each round picks the first cell again and deletes one weapon with two taps, one to ask
        // and one to confirm, so 2, 1 and then 0 are left.
        for (var left = 2; left >= 0; left--)
        {
            Tap(gear.bagGrid.Object.Children[0].Require<UiRect>());
            RunFrames(Half);
            // Taken before the question appears, so both taps hit the same point.
            var delete = At(gear.bubble.delButton.Area, 0.5f, 0.5f);
            TapOnce(delete);
            RunFrames(Half);
            TapOnce(delete);
            RunFrames(Half);
            Assert.Equal(left, data.Inventory.Weapons.Count);
        }
        PopupManager.Instance.CloseAll();

        data.Currency.Gem = 1000;
        var piece = CraftBalance.MakeGear(CraftBalance.Cat.Weapon, 5);
        GearOptionPopup.Open(piece, null, "", "");
        RunFrames(2);
        var options = PopupManager.Instance.Find<GearOptionPopup>()!;
        Tap(options.rollButton.Area);
        // Each round starts with a pending choice. The first tap decides it, and the second hits
        // the reroll button that has returned, which leaves a new choice pending for the next
        // round.
        foreach (var decides in (FlatButton[])[options.keepButton, options.applyButton])
        {
            WaitBeforeTap();
            var at = At(decides.Area, 0.5f, 0.5f);
            TapOnce(at);
            Assert.False(GearReroll.Pending(piece));
            RunFrames(Half);
            TapOnce(at);
            Assert.True(GearReroll.Pending(piece));
            // Nobody has read the new choice yet.
            TapOn(at, () => !GearReroll.Pending(piece), between: 0.5f);
            // Taps went on for 15 * 0.5 = 7.5 seconds without a longer pause, and still none of
            // them chose.
            Assert.True(GearReroll.Pending(piece));
        }
        PopupManager.Instance.CloseAll();

        (data.Camp.Lv, data.Train.Pots["heal"]) = (5, 3);
        TrainBalance.PutPot(0, "heal");
        RunFrames(2);
        var slot = At(SceneTree.Scene.GetInSelfOrChildren<HudPotions>()!.slots[0].Area, 0.5f, 0.5f);
        Open<PotionBagPopup>();
        TapOnce(slot);
        Assert.False(PopupManager.Instance.IsAnyOpen);
        RunFrames(Half);
        TapOnce(slot);
        // Only the second tap used a potion, so 3 became 2. If the tap that closed the screen had
        // also reached the slot, 1 would be left.
        Assert.Equal(2, TrainBalance.PotCount("heal"));
    }

    /// <summary>
    /// The fractions count from the Min corner: (0.5, 0.2) on a rect from (-100, -50) with size
    /// (200, 100) is the local point (0, -30).
    /// </summary>
    private static Vector2 At(UiRect place, float x, float y) => place.ToScreen(place.LocalRect.Min + new Vector2(x, y) * place.LocalRect.Size);

    private T Open<T>() where T : PopupBase
    {
        PopupManager.Instance.OpenPopup<T>();
        // Opening may take some frames, so this waits for the popup and then runs two more before
        // callers read positions from it.
        Assert.True(Game.RunUntil(PopupManager.Instance.IsOpen<T>));
        RunFrames(2);
        return PopupManager.Instance.Find<T>()!;
    }

    private void TapOnce(Vector2 at, int fps = 60)
    {
        // Press and release fall into separate frames, so a tap costs two frames. Callers that
        // keep an interval subtract them.
        Input.ReportPointer(0, PointerAction.Press, at);
        RunFrames(1, 1f / fps);
        Input.ReportPointer(0, PointerAction.Release, at);
        RunFrames(1, 1f / fps);
    }

    /// <returns>The seconds until it was done; fifteen taps when it wasn't.</returns>
    private float TapOn(Vector2 at, Func<bool> done, int fps = 60, float between = Between)
    {
        var begin = Clock.UnscaledTime;
        // The condition is checked before the first tap, so the result is 0 if it already holds.
        while (!done() && Clock.UnscaledTime - begin < 15 * between)
        {
            // The wait comes before the tap, so the first tap also keeps its distance from
            // whatever the caller did last. The interval must cover at least two frames.
            RunFrames((int)(between * fps) - 2, 1f / fps);
            TapOnce(at, fps);
        }
        return Clock.UnscaledTime - begin;
    }
}
