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
    /// <summary>The smallest width and height that a finger can tap safely.</summary>
    private const float MinSizePx = 72;

    [Theory]
    // The widest and the narrowest window.
    [InlineData(1334)]
    [InlineData(1667)]
    public void EveryButtonIsLargeEnoughAndChangesWhilePressed(int screenHeight)
    {
        LoadTablesAndAtlases();
        Screen.FitToWindow(750, screenHeight);
        OpenField();
        // At the fire, the button for the next action is visible, too.
        HeroPosition = CampSite.FireAt;
        RunFrames(30);
        var hud = FieldHud.Instance!;
        Button[] buttons =
        [
            hud.avatarButton!, hud.optionButton!, hud.shopButton!, hud.gearButton!, hud.bagButton!, hud.regionButton!,
            SceneTree.SceneRoot.GetInSelfOrChildren<HudMission>()!.button, SceneTree.SceneRoot.GetInSelfOrChildren<HudAction>()!.button,
        ];
        foreach (var button in buttons)
        {
            var (name, area) = (button.Object.Name, button.Area.LocalRect);
            Assert.True(area.Width >= MinSizePx && area.Height >= MinSizePx, name);
            // Nothing else may catch a tap just inside the lower left and the upper right corner.
            foreach (var corner in (Vector2[])[area.Min + new Vector2(4), area.Max - new Vector2(4)])
                Assert.True(Canvas.FindGraphicAt(button.Area.ToScreen(corner))?.Object.IsSelfOrDescendantOf(button.Object), name);
            var (lookBefore, middle) = (DescribeLook(button.Object), button.Area.ToScreen(area.Center));
            Input.ReportPointer(0, PointerAction.Press, middle);
            RunFrames();
            Assert.True(lookBefore != DescribeLook(button.Object), name + " looks the same while it is pressed");
            Input.ReportPointer(0, PointerAction.Cancel, middle);
            RunFrames();
            Assert.Equal(lookBefore, DescribeLook(button.Object));
        }
    }

    [Fact]
    public void TheDashButtonDashesUnlessAScreenIsOpen()
    {
        LoadTablesAndAtlases();
        OpenField();
        var button = SceneTree.SceneRoot.GetInSelfOrChildren<HudDash>()!;
        Assert.False(button.root!.Object.IsActive);
        // The button appears as soon as the hero wears an accessory with the fixed option "dash".
        var bag = UserDataManager.Instance.Data.Inventory;
        bag.Accs.Add(Inventory.NewItem(AccBalance.All.First(static a => a.Fix == "dash").Idx));
        bag.AccOn2 = bag.Accs[^1].Id;
        Inventory.NotifyChanged();
        RunFrames(2);
        Assert.True(button.glow!.IsEnabled);
        OpenEmptyPopup();
        TapDashButton();
        Assert.False(HeroDash.Dashing);
        PopupManager.Instance.CloseAll();
        Assert.True(Game.RunUntil(static () => !PopupManager.Instance.IsAnyOpen));
        TapDashButton();
        Assert.True(HeroDash.Dashing);
        // The cooldown has begun. The button fills up again, and doesn't glow before it is full. After a second, it is less than half full.
        Game.RunSeconds(1);
        Assert.InRange(button.fill!.Height, 1, HudDash.Inner / 2);
        Assert.False(button.glow.IsEnabled);

        void TapDashButton()
        {
            Input.ReportPointer(0, PointerAction.Press, button.Area.ToScreen(button.Area.LocalRect.Center));
            Input.ReportPointer(0, PointerAction.Release, button.Area.ToScreen(button.Area.LocalRect.Center));
            RunFrames();
        }
    }

    /// <summary>Describes the scale and the sprite of each object that belongs to a button.</summary>
    private static string DescribeLook(SceneObject root)
    {
        var look = new StringBuilder();
        foreach (var child in root.Children) look.Append(child.Scale.X).Append(DescribeLook(child));
        return look.Append(root.Get<Image>()?.Sprite?.Name).ToString();
    }
}
