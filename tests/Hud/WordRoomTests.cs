/*
 * Checks that words over the field stay readable: floating sentences, toasts, the fire's bubble
 * and the name of a wall must not cover each other, the hero, loot icons or buttons. Each test
 * opens a field first, because the singletons it reads belong to that field, then places the hero
 * and sets off a message. It runs frames and compares rectangles, or a point just above the hero's
 * position, with what is shown. World and display have different coordinates, so one side is
 * converted before a comparison.
 */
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

public sealed class WordRoomTests : FieldTest
{
    /// <summary>
    /// Number of frames in which a new sentence may still change its size. Tests of overlap or of
    /// jumps skip them, while the test of settling looks at exactly these.
    /// </summary>
    private const int PopFrames = 10;

    private static FieldHud Hud => FieldHud.Instance!;

    /// <summary>
    /// Searches the root and its children and drops components that aren't running. Callers rely on
    /// this when they take Single() or the first two entries.
    /// </summary>
    private static List<T> Shown<T>(SceneObject root) where T : Component
    {
        var all = new List<T>();
        root.GetAllInSelfOrChildren(all);
        all.RemoveAll(static v => !v.IsRunning);
        return all;
    }

    /// <summary>Near him, so high that both are pushed below the display, and under him; he goes on meanwhile.</summary>
    [Theory]
    [InlineData(2.4f, 2.2f, 0)]
    [InlineData(2.4f, 2.2f, 0.04f)]
    [InlineData(5, 6, -0.04f)]
    [InlineData(-1.2f, -1.3f, -0.04f)]
    public void TwoSentencesSaidAtOnceCanBothBeRead(float one, float other, float climbs)
    {
        OpenField();
        RunFrames(5);
        foreach (var up in (ReadOnlySpan<float>)[one, other])
            FieldText.Show(HeroPosition + new Vector2(0, up), "Each one flips its neighbours.\nLight them all!", FieldText.Gold, big: true);
        for (var i = 0; i < 90; i++)
        {
            // Over 90 frames he goes 4.5 units to the left and, with 0.04, 3.6 units up, so the
            // texts must stay apart while he moves too.
            HeroPosition += new Vector2(-0.05f, climbs);
            RunFrames();
            if (i < PopFrames) continue;
            var texts = Shown<TextView>(FieldText.Instance!.Object);
            // One rectangle is shrunk by 0.08, so edges that just touch or overlap slightly don't
            // count.
            Assert.False(texts[0].Bounds.Overlaps(texts[1].Bounds.Grow(-0.08f)), $"on each other after {i} frames");
            Assert.DoesNotContain(texts, static t => t.Bounds.Contains(HeroPosition + new Vector2(0, 0.7f)));
        }
    }

    /// <summary>Beside the display there is room for it, but not for the size with which it pops up.</summary>
    [Fact]
    public void ASentenceStaysInItsPlaceAsItSettles()
    {
        OpenField();
        RunFrames(5);
        FieldText.Show(HeroPosition + new Vector2(-1, 4), "Each one flips its neighbours.\nLight them all!", FieldText.Gold, big: true);
        var places = new HashSet<float>();
        for (var i = 0; i < PopFrames; i++)
        {
            RunFrames();
            // Centres are rounded to one decimal, so 0.96 and 1.04 count as one place. A real
            // shift adds a second entry to the set and fails the test.
            places.Add(MathF.Round(Shown<TextView>(FieldText.Instance!.Object).Single().Bounds.Center.X, 1));
        }
        Assert.Single(places);
    }

    /// <summary>Before a boss's gate he stands low in the picture, and whoever walks on leaves behind what was said.</summary>
    [Theory]
    [InlineData(6, 0, 2.2f, 0, 0)]
    [InlineData(0, 0, -2.4f, 0, 0.05f)]
    [InlineData(3.8f, 3, -3, 0.05f, 0)]
    public void NoButtonHidesASentence(float ahead, float x, float y, float right, float climbs)
    {
        OpenField();
        UserDataManager.Instance.Data.Camp.Lv = 5;
        PutHeroOnOpenGround(1000, 930, 12);
        Field.FieldCamera!.Look(() => HeroPosition + new Vector2(0, ahead));
        // Gives the camera time to reach the point ahead of him, so its approach doesn't mix with
        // the movement measured below.
        Game.RunSeconds(3);
        FieldText.Show(HeroPosition + new Vector2(x, y), "First wake all the forest's shrines,\nand sand won't sting!", FieldText.Gold, big: true);
        UiRect[] buttons = [Hud.gearButton!.Area, .. SceneTree.Scene.GetInSelfOrChildren<HudPotions>()!.slots.Select(static s => s.Area)];
        var was = Vector2.Zero;
        for (var i = 0; i < 90; i++)
        {
            HeroPosition += new Vector2(right, climbs);
            RunFrames();
            var said = Shown<TextView>(FieldText.Instance!.Object).Single().Bounds.Grow(-0.08f);
            // Measured from the middle of the view, so a sentence that keeps its place in the
            // picture counts as still, even while the camera moves.
            var place = said.Center - Field.FieldCamera.Camera.View.Center;
            // The first comparison is at frame 11, with the place from frame 10. So the zero that
            // was starts with is never compared.
            if (i > PopFrames) Assert.InRange(Vector2.Distance(was, place), 0, 0.1f);
            was = place;
            if (i >= PopFrames)
                Assert.All(buttons, button => Assert.False(OverlayLayout.GetWorldArea(button).Overlaps(said), $"{button.Object.Name} after {i} frames"));
        }
    }

    /// <summary>Between a text that rises faster and the button of a station.</summary>
    [Fact]
    public void ASentenceLeapsNowhereAsItRises()
    {
        OpenField();
        RunFrames(5);
        var button = new Rect(HeroPosition.X - 1, HeroPosition.Y + 3.4f, 2, 1);
        // Reserved before the texts are shown, so the button's area is already claimed when they
        // look for room.
        OverlayLayout.Reserve(this, button);
        FieldText.Show(HeroPosition + new Vector2(0, 1.7f), "Bag's full!", FieldText.Gold, big: false);
        FieldText.Show(HeroPosition + new Vector2(0, 2.2f), "Torches 2/4. It opens when all burn", FieldText.Gold, big: true);
        // Both texts are running, and the longer sentence is the wider one. The reference is kept,
        // so the same text is measured throughout.
        var said = Shown<TextView>(FieldText.Instance!.Object).MaxBy(static t => t.PreferredWidth)!;
        for (var i = 0; i < 60; i++)
        {
            var was = said.Object.WorldPosition;
            // Claimed again before each frame, so the area stays taken during the whole rise.
            OverlayLayout.Reserve(this, button);
            RunFrames();
            if (i >= PopFrames) Assert.InRange(Vector2.Distance(was, said.Object.WorldPosition), 0, 0.1f);
        }
    }

    [Fact]
    public void WhatIsSaidOfLootStandsBesideIt()
    {
        OpenField();
        FieldText.Show(HeroPosition + new Vector2(0, 1.7f), "Bag's full!", FieldText.Gold, big: false);
        Field.Drops!.ShowLoot(HeroPosition, [FieldLootShow.Reward.Feather(1), FieldLootShow.Reward.Gem(1)], []);
        // Checked from the first frame on and with full bounds, so the icons must be clear of the
        // text even while it pops up.
        for (var i = 0; i < 40; i++)
        {
            RunFrames();
            var said = Shown<TextView>(FieldText.Instance!.Object).Single().Bounds;
            foreach (var icon in Shown<SpriteView>(FieldLootShow.Instance!.Object)) Assert.False(icon.Bounds.Overlaps(said), $"after {i} frames");
        }
    }

    /// <summary>Whoever enters the desert hears of its storms, and may have a mission to claim there.</summary>
    [Fact]
    public void TheNoticeOfARewardHidesNothingThatIsSaid()
    {
        OpenField();
        RunFrames(5);
        FieldText.Show(HeroPosition - new Vector2(0, 2.4f), "Wake all the forest's shrines,\nand sand won't sting!", FieldText.Gold, big: true);
        // The sentence has settled before the toast comes, so the toast has to find room beside a
        // text that is already there.
        RunFrames(PopFrames);
        Hud.Toast("Mission done!");
        RunFrames(30);
        Assert.False(OverlayLayout.GetWorldArea(Hud.toastBox!).Overlaps(Shown<TextView>(FieldText.Instance!.Object).Single().Bounds.Grow(-0.08f)));
    }

    /// <summary>The fire calls him home as long as it is in the picture.</summary>
    [Fact]
    public void ABubbleIsNeverBehindTheDisplay()
    {
        OpenField();
        RunFrames(5);
        var badge = SceneTree.Scene.GetInSelfOrChildren<HudAction>()!.fireAlert;
        var (view, seen) = (Field.FieldCamera!.Camera.View, 0);
        UiRect[] parts = [Hud.avatarButton!.Area.Parent!, Hud.shopButton!.Area, Hud.mission!, Hud.minimap!];
        // Tries targets on a grid, 0.5 apart sideways and 0.25 apart upwards, from 2 units above
        // him to the top of the view.
        for (var x = view.Left; x < view.Right; x += 0.5f)
        {
            for (var y = HeroPosition.Y + 2; y < view.Top; y += 0.25f)
            {
                badge.SetVisible(true);
                for (var i = 0; i < 30; i++) badge.FloatAbove(new Vector2(x, y));
                // A badge that is fully faded out can't cover anything, so this target is skipped
                // and not counted.
                if (badge.Object.Get<FadeGroup>()!.Alpha == 0) continue;
                seen++;
                foreach (var part in parts) Assert.False(badge.Area.GetRectIn(Hud.Area).Overlaps(part.GetRectIn(Hud.Area)), $"{part.Object.Name} over {x}, {y}");
            }
        }
        // Without this count, a badge that faded out everywhere would pass without a single
        // comparison.
        Assert.True(seen > 100);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void TheMessageOfAPotionGivesWayToTheHeroInAFight(float below)
    {
        OpenField();
        BossFight.Instance!.Challenge("slime", 1);
        Game.RunSeconds(4);
        var place = BossFight.Instance.Core!.HitPos - new Vector2(0, below);
        // The 60 frames before zero let the view settle with him in place. The toast comes at
        // frame 0, and only from then on is it checked.
        for (var i = -60; i < 90; i++)
        {
            // Set again before each frame, so he stays at the chosen distance below the boss's
            // first position, whatever the fight does to him.
            HeroPosition = place;
            if (i == 0) Hud.Toast("Stronger for a minute!");
            RunFrames();
            if (i < 0) continue;
            Assert.False(Hud.toastBox!.ContainsScreenPoint(Field.FieldCamera!.Camera.WorldToScreen(HeroPosition + new Vector2(0, 0.8f))), $"after {i} frames");
        }
    }

    /// <summary>Before a boss's gate the camera looks ahead, and he stands low in the picture.</summary>
    [Fact]
    public void TheNameOfAWallNeverCoversTheHero()
    {
        OpenField();
        var at = CellPos.FromPoint(HeroPosition);
        // Walls to his right, to his left and above him; the cell below stays free.
        PlaceWalls((at.X + 1, at.Y), (at.X - 1, at.Y), (at.X, at.Y + 1));
        HeroPosition = at.Center;
        Field.FieldCamera!.Look(() => HeroPosition + new Vector2(0, 3.8f));
        Game.RunSeconds(3);
        // The strip must really be shown, or the next check would say nothing about where it
        // stands.
        Assert.True(Hud.wallStrip!.Object.IsActive);
        Assert.False(Hud.wallStrip.ContainsScreenPoint(Field.FieldCamera.Camera.WorldToScreen(HeroPosition + new Vector2(0, 0.8f))));
    }
}
