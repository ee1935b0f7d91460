using System.Text;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hud;

public sealed class HudButtonTests : FieldTest
{
    private const float Finger = 72;

    /// <summary>The widest and the slimmest window.</summary>
    [Theory]
    [InlineData(1334)]
    [InlineData(1667)]
    public void EveryButtonMeetsAFingerAndShowsIt(int height)
    {
        LoadTablesAndAtlases();
        Screen.FitToWindow(750, height);
        OpenField();
        HeroPosition = CampSite.FireAt;
        RunFrames(30);
        var hud = FieldHud.Instance!;
        Button[] buttons =
        [
            hud.avatarButton!, hud.optionButton!, hud.shopButton!, hud.gearButton!, hud.bagButton!, hud.regionButton!,
            SceneTree.Scene.GetInSelfOrChildren<HudMission>()!.button, SceneTree.Scene.GetInSelfOrChildren<HudAction>()!.button,
        ];
        foreach (var button in buttons)
        {
            var name = button.Object.Name;
            var (area, middle) = (button.Area.LocalRect, button.Area.ToScreen(button.Area.LocalRect.Center));
            Assert.True(area.Width >= Finger && area.Height >= Finger, name);
            // Its corners belong to it as well: no neighbour covers them.
            foreach (var corner in (Vector2[])[area.Min + new Vector2(4), area.Max - new Vector2(4)])
                Assert.True(Canvas.FindGraphicAt(button.Area.ToScreen(corner))?.Object.IsSelfOrDescendantOf(button.Object), name);
            var before = Look(button.Object);
            Input.ReportPointer(0, PointerAction.Press, middle);
            RunFrames();
            Assert.True(before != Look(button.Object), name + " looks the same while it is pressed");
            Input.ReportPointer(0, PointerAction.Cancel, middle);
            RunFrames();
            Assert.Equal(before, Look(button.Object));
        }
    }

    [Fact]
    public void TheDashButtonDashesUnlessAScreenIsOpen()
    {
        LoadTablesAndAtlases();
        OpenField();
        var button = SceneTree.Scene.GetInSelfOrChildren<HudDash>()!;
        Assert.False(button.root!.Object.IsActive);
        var bag = UserDataManager.Instance.Data.Inventory;
        bag.Accs.Add(Inventory.NewItem(AccBalance.All.First(static a => a.Fix == "dash").Idx));
        bag.AccOn2 = bag.Accs[^1].Id;
        Inventory.NotifyChanged();
        RunFrames(2);
        Assert.True(button.glow!.IsEnabled);
        OpenEmptyPopup();
        Tap();
        Assert.False(HeroDash.Dashing);
        PopupManager.Instance.CloseAll();
        Assert.True(Game.RunUntil(static () => !PopupManager.Instance.IsAnyOpen));
        Tap();
        Assert.True(HeroDash.Dashing);
        Game.RunSeconds(1);
        Assert.InRange(button.fill!.Height, 1, HudDash.Inner / 2);
        Assert.False(button.glow.IsEnabled);

        void Tap()
        {
            Input.ReportPointer(0, PointerAction.Press, button.Area.ToScreen(button.Area.LocalRect.Center));
            Input.ReportPointer(0, PointerAction.Release, button.Area.ToScreen(button.Area.LocalRect.Center));
            RunFrames();
        }
    }

    /// <summary>Pictures and sizes of all that the button shows.</summary>
    private static string Look(SceneObject from)
    {
        var look = new StringBuilder();
        foreach (var child in from.Children) look.Append(child.Scale.X).Append(Look(child));
        return look.Append(from.Get<Image>()?.Sprite?.Name).ToString();
    }
}
