using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Bag;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Screens.Gear;
using Lampwarren.Game.Screens.Options;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Screens;

/// <summary>Who taps on at one place, five times a second.</summary>
public sealed class SteadyTapsTests : FieldTest
{
    private const float Between = 0.2f;

    public SteadyTapsTests()
    {
        LoadAll();
        Begin();
    }

    /// <summary>However slow the pictures are.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(10)]
    public void AFeastIsSkippedAndClosedAndTheNextPieceIsMadeAfterAPauseOnly(int fps)
    {
        foreach (var tier in (int[])[1, 2])
            foreach (var (key, n) in CraftBalance.Cost(CraftBalance.Cat.Pick, tier)) Inventory.AddMat(key, n);
        var forge = Open<ForgePopup>();
        // Where "OK" will lie, too.
        var make = At(forge.craftButton.Area, 0.5f, 0.2f);
        Frames(5, 1f / fps);

        TapOnce(make, fps);
        Assert.True(forge.reveal.Playing);
        Assert.InRange(TapUntil(() => !forge.reveal.Playing), 0.39f, 0.7f);
        Assert.InRange(TapUntil(() => !forge.reveal.Object.Active), 0.39f, 0.7f);
        TapUntil(static () => false);
        Assert.Equal((1, 0), (CraftBalance.Owned(CraftBalance.Cat.Pick, 1), CraftBalance.Owned(CraftBalance.Cat.Pick, 2)));
        Look();
        TapOnce(make, fps);
        Assert.Equal(1, CraftBalance.Owned(CraftBalance.Cat.Pick, 2));

        float TapUntil(Func<bool> done) => TapOn(make, done, fps);
    }

    [Fact]
    public void ScreensOnEachOtherCloseOneByOne()
    {
        var (lower, upper) = (Open<GearPopup>(), Open<OptionPopup>());
        var beside = new Vector2(Screen.Width / 2f, Screen.Height - 4);
        TapOnce(beside);
        Assert.Equal((true, false), (lower.Alive, upper.Alive));
        Assert.InRange(TapOn(beside, () => !lower.Alive), 0.39f, 0.7f);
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
        data.Shop.Remote = true;
        foreach (var end in (float[])[0.03f, 0.97f])
        {
            data.Camp.StoreMats["copper"] = 50;
            var bag = Open<BagPopup>();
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
                Frames(2);
                Tap(cells.Object.Children[0].Require<UiRect>());
                Look();
                var at = At(button.Area, end, 0.5f);
                TapOn(at, gone);
                Assert.False(gone());
                Look();
                TapOnce(at);
                Assert.True(gone());
                PopupManager.Instance.CloseAll();
            }
        }
    }

    private static Vector2 At(UiRect place, float x, float y) => place.ToScreen(place.Local.Min + new Vector2(x, y) * place.Local.Size);

    private T Open<T>() where T : PopupBase
    {
        PopupManager.Instance.OpenPopup<T>();
        Assert.True(Game.Until(PopupManager.Instance.IsOpen<T>));
        Frames(2);
        return PopupManager.Instance.Find<T>()!;
    }

    private void TapOnce(Vector2 at, int fps = 60)
    {
        Input.Pointer(0, PointerAction.Press, at);
        Frames(1, 1f / fps);
        Input.Pointer(0, PointerAction.Release, at);
        Frames(1, 1f / fps);
    }

    /// <returns>The seconds until it was done; three when it wasn't.</returns>
    private float TapOn(Vector2 at, Func<bool> done, int fps = 60)
    {
        var begin = Clock.UnscaledTime;
        while (!done() && Clock.UnscaledTime - begin < 3)
        {
            Frames((int)(Between * fps) - 2, 1f / fps);
            TapOnce(at, fps);
        }
        return Clock.UnscaledTime - begin;
    }
}
