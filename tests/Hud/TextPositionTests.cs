using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Hud;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hud;

public sealed class TextPositionTests : FieldTest
{
    /// <summary>A text pops up for this many frames. Until then it may still move to its position.</summary>
    private const int PopUpFrames = 10;

    /// <summary>The edge of a text may overlap other things by this much, in world units.</summary>
    private const float AllowedTextOverlapCells = 0.08f;

    /// <summary>From the hero's position, which is between his feet, to the middle of his body.</summary>
    private static readonly Vector2 FeetToMiddle = new(0, 0.8f);

    private static FieldHud Hud => FieldHud.Instance!;

    private static List<T> FindVisible<T>(SceneObject root) where T : Component
    {
        var components = new List<T>();
        root.GetAllInSelfOrChildren(components);
        components.RemoveAll(static component => !component.IsRunning);
        return components;
    }

    private static TextView FindFieldText() => FindVisible<TextView>(FieldText.Instance!.Object).Single();

    // The first two numbers tell how far above the hero the texts appear. In each frame, he then moves to the left, and upwards by heroStepY.
    [Theory]
    [InlineData(2.4f, 2.2f, 0)]
    [InlineData(2.4f, 2.2f, 0.04f)]
    // The texts are so high that the HUD pushes both of them down.
    [InlineData(5, 6, -0.04f)]
    [InlineData(-1.2f, -1.3f, -0.04f)]
    public void TwoTextsCoverNeitherEachOtherNorTheHero(float firstAboveHero, float secondAboveHero, float heroStepY)
    {
        OpenField();
        RunFrames(5);
        foreach (var height in (ReadOnlySpan<float>)[firstAboveHero, secondAboveHero])
            FieldText.Show(HeroPosition + new Vector2(0, height), "Each one flips its neighbours.\nLight them all!", FieldText.Gold, big: true);
        for (var frame = 0; frame < 90; frame++)
        {
            HeroPosition += new Vector2(-0.05f, heroStepY);
            RunFrames();
            if (frame < PopUpFrames) continue;
            var texts = FindVisible<TextView>(FieldText.Instance!.Object);
            Assert.False(texts[0].Bounds.Overlaps(texts[1].Bounds.Grow(-AllowedTextOverlapCells)), $"on each other after {frame} frames");
            // This point is near the middle of the hero's body, 0.7 world units above his feet.
            Assert.DoesNotContain(texts, static text => text.Bounds.Contains(HeroPosition + new Vector2(0, 0.7f)));
        }
    }

    [Fact]
    public void ATextDoesNotMoveSidewaysWhileItPopsUp()
    {
        OpenField();
        RunFrames(5);
        // Beside the HUD there is room for this text, but not for the larger size with which it pops up.
        FieldText.Show(HeroPosition + new Vector2(-1, 4), "Each one flips its neighbours.\nLight them all!", FieldText.Gold, big: true);
        var positions = new HashSet<float>();
        for (var frame = 0; frame < PopUpFrames; frame++)
        {
            RunFrames();
            positions.Add(MathF.Round(FindFieldText().Bounds.Center.X, 1));
        }
        Assert.Single(positions);
    }

    // All numbers are in world units. The hero makes one step in each frame.
    [Theory]
    // The camera looks ahead, as in front of a boss's gate. The hero and the text are then close to the buttons at the bottom.
    [InlineData(6, 0, 2.2f, 0, 0)]
    // The hero walks away from the text, so that it gets closer to the buttons.
    [InlineData(0, 0, -2.4f, 0, 0.05f)]
    [InlineData(3.8f, 3, -3, 0.05f, 0)]
    public void ButtonsNeverCoverATextInTheField(float cameraAboveHero, float textRightOfHero, float textAboveHero, float heroStepX, float heroStepY)
    {
        OpenField();
        // From this level on, there are also buttons for potions.
        UserDataManager.Instance.Data.Camp.Lv = 5;
        PutHeroOnOpenGround(1000, 930, radius: 12);
        Field.FieldCamera!.Look(() => HeroPosition + new Vector2(0, cameraAboveHero));
        Game.RunSeconds(3);
        var textStart = HeroPosition + new Vector2(textRightOfHero, textAboveHero);
        FieldText.Show(textStart, "First wake all the forest's shrines,\nand sand won't sting!", FieldText.Gold, big: true);
        UiRect[] buttons = [Hud.gearButton!.Area, .. SceneTree.SceneRoot.GetInSelfOrChildren<HudPotions>()!.slots.Select(static slot => slot.Area)];
        Vector2? lastPosition = null;
        for (var frame = 0; frame < 90; frame++)
        {
            HeroPosition += new Vector2(heroStepX, heroStepY);
            RunFrames();
            if (frame < PopUpFrames) continue;
            var text = FindFieldText().Bounds.Grow(-AllowedTextOverlapCells);
            Assert.All(buttons, button => Assert.False(OverlayLayout.GetWorldArea(button).Overlaps(text), $"{button.Object.Name} after {frame} frames"));
            // The text must not jump on the screen either.
            var position = text.Center - Field.FieldCamera.Camera.View.Center;
            Assert.InRange(Vector2.Distance(lastPosition ?? position, position), 0, 0.1f);
            lastPosition = position;
        }
    }

    [Fact]
    public void ARisingTextNeverJumps()
    {
        OpenField();
        RunFrames(5);
        // The large text is between the button of a station and a small text that rises faster.
        var button = new Rect(HeroPosition.X - 1, HeroPosition.Y + 3.4f, 2, 1);
        OverlayLayout.Reserve(this, button);
        FieldText.Show(HeroPosition + new Vector2(0, 1.7f), "Bag's full!", FieldText.Gold, big: false);
        FieldText.Show(HeroPosition + new Vector2(0, 2.2f), "Torches 2/4. It opens when all burn", FieldText.Gold, big: true);
        var largeText = FindVisible<TextView>(FieldText.Instance!.Object).MaxBy(static text => text.PreferredWidth)!;
        for (var frame = 0; frame < 60; frame++)
        {
            var lastPosition = largeText.Object.WorldPosition;
            // A reservation lasts for one frame.
            OverlayLayout.Reserve(this, button);
            RunFrames();
            // While the text pops up, it may jump to a free place.
            if (frame >= PopUpFrames) Assert.InRange(Vector2.Distance(lastPosition, largeText.Object.WorldPosition), 0, 0.1f);
        }
    }

    [Fact]
    public void ATextNeverCoversTheLootThatIsShown()
    {
        OpenField();
        FieldText.Show(HeroPosition + new Vector2(0, 1.7f), "Bag's full!", FieldText.Gold, big: false);
        Field.Drops!.ShowLoot(HeroPosition, [FieldLootShow.Reward.Feather(1), FieldLootShow.Reward.Gem(1)], []);
        for (var frame = 0; frame < 40; frame++)
        {
            RunFrames();
            var text = FindFieldText().Bounds;
            foreach (var icon in FindVisible<SpriteView>(FieldLootShow.Instance!.Object))
                Assert.False(icon.Bounds.Overlaps(text), $"after {frame} frames");
        }
    }

    [Fact]
    public void AToastNeverCoversATextInTheField()
    {
        OpenField();
        RunFrames(5);
        // In the desert, a text about the storms may appear while the player claims a mission.
        FieldText.Show(HeroPosition - new Vector2(0, 2.4f), "Wake all the forest's shrines,\nand sand won't sting!", FieldText.Gold, big: true);
        RunFrames(PopUpFrames);
        Hud.Toast("Mission done!");
        RunFrames(30);
        Assert.False(OverlayLayout.GetWorldArea(Hud.toastBox!).Overlaps(FindFieldText().Bounds.Grow(-AllowedTextOverlapCells)));
    }

    [Fact]
    public void TheHudNeverCoversTheAlertAboveTheCampfire()
    {
        OpenField();
        RunFrames(5);
        var alert = SceneTree.SceneRoot.GetInSelfOrChildren<HudAction>()!.fireAlert;
        var view = Field.FieldCamera!.Camera.View;
        var timesShown = 0;
        UiRect[] panels = [Hud.avatarButton!.Area.Parent!, Hud.shopButton!.Area, Hud.mission!, Hud.minimap!];
        // The alert floats above the campfire while the campfire is in view. Pretend that it is at each point in the upper part of the view.
        for (var x = view.Left; x < view.Right; x += 0.5f)
        {
            for (var y = HeroPosition.Y + 2; y < view.Top; y += 0.25f)
            {
                alert.SetVisible(true);
                // The alert moves gradually, so give it some frames to arrive.
                for (var i = 0; i < 30; i++) alert.FloatAbove(new Vector2(x, y));
                if (alert.Object.Get<FadeGroup>()!.Alpha == 0) continue;
                timesShown++;
                foreach (var panel in panels)
                    Assert.False(alert.Area.GetRectIn(Hud.Area).Overlaps(panel.GetRectIn(Hud.Area)), $"{panel.Object.Name} over {x}, {y}");
            }
        }
        Assert.True(timesShown > 100);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void AToastNeverCoversTheHeroInABossFight(float cellsBelowBoss)
    {
        OpenField();
        BossFight.Instance!.Challenge("slime", difficulty: 1);
        Game.RunSeconds(4);
        var heroPosition = BossFight.Instance.Core!.HitPos - new Vector2(0, cellsBelowBoss);
        // The toast appears in frame 0. Before that, the camera moves to its position.
        for (var frame = -60; frame < 90; frame++)
        {
            HeroPosition = heroPosition;
            if (frame == 0) Hud.Toast("Stronger for a minute!");
            RunFrames();
            if (frame < 0) continue;
            var heroOnScreen = Field.FieldCamera!.Camera.WorldToScreen(HeroPosition + FeetToMiddle);
            Assert.False(Hud.toastBox!.ContainsScreenPoint(heroOnScreen), $"after {frame} frames");
        }
    }

    [Fact]
    public void TheNameOfTheWallToMineNeverCoversTheHero()
    {
        OpenField();
        var heroCell = CellPos.FromPoint(HeroPosition);
        PlaceWalls((heroCell.X + 1, heroCell.Y), (heroCell.X - 1, heroCell.Y), (heroCell.X, heroCell.Y + 1));
        HeroPosition = heroCell.Center;
        // The camera looks 3.8 cells ahead, as in front of a boss's gate. The hero is then low in the view, where the wall's name is shown.
        Field.FieldCamera!.Look(() => HeroPosition + new Vector2(0, 3.8f));
        Game.RunSeconds(3);
        Assert.True(Hud.wallStrip!.Object.IsActive);
        Assert.False(Hud.wallStrip.ContainsScreenPoint(Field.FieldCamera.Camera.WorldToScreen(HeroPosition + FeetToMiddle)));
    }
}
