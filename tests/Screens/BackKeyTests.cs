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
    /// <summary>A list, a question, a feast or a mode that lies on a screen goes first, and the screen with the next press.</summary>
    [Fact]
    public void EscapeClosesOnlyWhatLiesOnTop()
    {
        LoadTablesAndAtlases();
        var potion = TrainBalance.Potions[0].Id;
        OpenField(new UserData { Train = { Pots = { [potion] = 2 } }, Camp = { Waypoints = [new Waypoint { Name = "There", X = 1040.5f, Y = 1060.5f }] } });
        Try<OptionPopup>(static p => Tap(p.language!), static p => p.language!.List!.Object);
        Try<ForgePopup>(static p => p.PreviewReveal(CraftBalance.Cat.Weapon, 7), static p => p.reveal.Object);
        Try<ForgePopup>(static p => Tap(p.needs.Object.Children[0]), static p => p.materialTooltip.Object);
        Try<LanternWorkbenchPopup>(static p =>
        {
            Tap(p.grid.Object.Children[0]);
            p.makeButton.Button.Click();
        }, static p => p.reveal!.Object);
        Try<PotionBagPopup>(static p => Tap(p.potGrid.Object.Children[0]), static p => p.potInfo.Object);
        Try<MapPopup>(static p => p.editBtn.Button.Click(), static p => p.editBar.Object);
        Try<ProfilePopup>(static p => p.renameButton.Button.Click(), static p => p.editGroup.Object);
    }

    private void Try<T>(Action<T> cover, Func<T, SceneObject> covers) where T : PopupBase
    {
        PopupManager.Instance.OpenPopup<T>();
        Assert.True(Game.RunUntil(PopupManager.Instance.IsOpen<T>));
        RunFrames(2);
        var popup = PopupManager.Instance.Find<T>()!;
        cover(popup);
        RunFrames(2);
        Assert.True(covers(popup).IsActiveInScene, typeof(T).Name);
        Escape();
        Assert.True(popup.IsAlive && !covers(popup).IsActive, typeof(T).Name);
        Escape();
        Assert.False(popup.IsAlive, typeof(T).Name);
    }

    private static void Tap(UiElement piece) => Tap(piece.Object);

    private static void Tap(SceneObject piece)
    {
        foreach (var part in piece.Components.OfType<IClickTarget>()) part.OnPointerClick(null!);
    }

    private void Escape()
    {
        Input.ReportKeyDown(Key.Escape);
        Input.ReportKeyUp(Key.Escape);
        RunFrames(2);
    }
}
