/*
 * Opens popups over a field with a prepared save and checks that Escape closes them layer by
 * layer. Each call of PressEscapeTwice gets a popup type, a function that opens a part on top of
 * the popup, and one that finds this part. The calls share one running game, and each must end
 * with its popup closed before the next begins.
 */
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Camp.Lantern;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hud.WorldMap;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Options;
using Lampwarren.Game.Screens.Potions;
using Lampwarren.Game.Screens.Profile;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Screens;

public sealed class BackKeyTests : FieldTest
{
    [Fact]
    public void EscapeClosesOnlyWhatIsOnTop()
    {
        LoadTablesAndAtlases();
        var potion = TrainBalance.Potions[0].Id;
        var pin = new Waypoint { Name = "There", X = 1040.5f, Y = 1060.5f };
        // The save holds two of one potion, so that the potion bag has a first cell to tap.
        OpenField(new UserData { Train = { Pots = { [potion] = 2 } }, Camp = { Waypoints = [pin] } });
        // When Escape is pressed, a list, a reveal, a bubble or a text field is open on top of the screen.
        PressEscapeTwice<OptionPopup>(static popup => Tap(popup.language!), static popup => popup.language!.List!.Object);
        PressEscapeTwice<ForgePopup>(static popup => popup.PreviewReveal(CraftBalance.Cat.Weapon, gearTier: 7), static popup => popup.reveal.Object);
        PressEscapeTwice<ForgePopup>(static popup => Tap(popup.needs.Object.Children[0]), static popup => popup.materialTooltip.Object);
        PressEscapeTwice<LanternWorkbenchPopup>(static popup =>
        {
            Tap(popup.grid.Object.Children[0]);
            popup.makeButton.Button.Click();
        }, static popup => popup.reveal!.Object);
        PressEscapeTwice<PotionBagPopup>(static popup => Tap(popup.potGrid.Object.Children[0]), static popup => popup.potInfo.Object);
        PressEscapeTwice<MapPopup>(static popup => popup.editBtn.Button.Click(), static popup => popup.editBar.Object);
        PressEscapeTwice<ProfilePopup>(static popup => popup.renameButton.Button.Click(), static popup => popup.editGroup.Object);
    }

    /// <summary>Opens a screen, and something on top of it. The first press must close only what is on top, and the second one the screen.</summary>
    private void PressEscapeTwice<T>(Action<T> openTopPart, Func<T, SceneObject> getTopPart) where T : PopupBase
    {
        PopupManager.Instance.OpenPopup<T>();
        Assert.True(Game.RunUntil(PopupManager.Instance.IsOpen<T>));
        RunFrames(2);
        var popup = PopupManager.Instance.FindOpen<T>()!;
        // getTopPart is called only after this, because a part such as the workbench's reveal may
        // be null until it is opened.
        openTopPart(popup);
        RunFrames(2);
        Assert.True(getTopPart(popup).IsActiveInScene, typeof(T).Name);
        PressEscape();
        // The popup must still be alive, so a press that closes both layers at once fails here.
        Assert.True(popup.IsAlive && !getTopPart(popup).IsActive, typeof(T).Name);
        PressEscape();
        Assert.False(popup.IsAlive, typeof(T).Name);
    }

    private static void Tap(UiElement element) => Tap(element.Object);

    private static void Tap(SceneObject element)
    {
        // The click goes straight to the element's own components, without a pointer position.
        // They get null as the event, so their handlers must not need it.
        foreach (var target in element.Components.OfType<IClickTarget>()) target.OnPointerClick(null!);
    }

    private void PressEscape()
    {
        // The key is released before the next frame runs, so the second call is a new press and
        // not a held key.
        Input.ReportKeyDown(Key.Escape);
        Input.ReportKeyUp(Key.Escape);
        RunFrames(2);
    }
}
