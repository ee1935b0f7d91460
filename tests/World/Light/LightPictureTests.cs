/*
 * Checks the lighting of the running game by drawing the same moment twice and comparing the
 * screenshots. One test compares the image drawn only in the areas visible in darkness with the
 * whole image, and the other compares the scene with and without the hero's outline. No frame runs
 * between the two draws of a pair, so the scene stands still and only the switched setting can
 * change the pixels. Both tests begin with OpenMainGameScene, since Field and the window camera
 * depend on it.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Field;
using Lampwarren.Game.Start;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Light;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.World.Light;

/// <summary>Draws the real scene as the window shows it, but smaller.</summary>
public sealed class LightPictureTests : PictureTest
{
    private static GameField Field => GameField.Instance!;

    [Fact]
    public void SkippingHiddenPartsDoesNotChangeTheImage()
    {
        // Moves the hero and changes the light between comparisons, then repeats them in a fight
        // and with a weaker and a disabled night.
        OpenMainGameScene();
        AssertSameImage("camp");
        for (var i = 0; i < 60; i++)
        {
            // The 60 steps add up to 7.8 cells to the right and 4.2 up, so the hero also stands at
            // fractions of a cell.
            Field.Hero!.Object.WorldPosition += new Vector2(0.13f, 0.07f);
            // Place an ore near the hero, because ores pulse even where nothing else is visible.
            var cell = CellPos.FromPoint(Field.Hero.Object.WorldPosition) + new CellPos(3, i % 7 - 3);
            // The ore's row goes from three cells below the hero (i = 0) to three above (i = 6),
            // and then starts again.
            Field.World!.Set(cell.X, cell.Y, CellData.OreCell(ore: 6, WallType.Ice, regionNeed: 0));
            // Change the light around the hero.
            (FieldDarkness.VigR0, FieldDarkness.VigR1) = (50 + i, 150 + 5 * i);
            RunFrames();
            // This compares ten of the steps, 0 to 54. At step 54, the radii are 104 and 420.
            if (i % 6 == 0) AssertSameImage("step " + i);
        }
        StartBossFight();
        RunFrames(2);
        // An arena has no night during its fight.
        Assert.Equal(0, Field.darkness!.GetNightOpacity(Field.Hero!.Object.WorldPosition + new Vector2(6, 8)));
        AssertSameImage("a fight");
        FieldDarkness.VigA = 0.5f;
        RunFrames();
        AssertSameImage("half a night");
        FieldDarkness.VigOn = false;
        RunFrames();
        AssertSameImage("no night");

        void AssertSameImage(string when)
        {
            // Usually, the game draws the world only where the darkness leaves holes. Compare this with a whole image.
            Renderer.Draw();
            using var partial = Renderer.TakeScreenshot();
            // Two black images would be equal too, so something bright must be visible.
            Assert.Contains(partial.Pixels.ToArray(), p => p.R > 60);
            Field.FieldCamera!.Camera.AreasVisibleInDarkness.IsEnabled = false;
            Renderer.Draw();
            using var whole = Renderer.TakeScreenshot();
            for (var i = 0; i < whole.Pixels.Length; i++)
            {
                if (!AreAlmostEqual(whole.Pixels[i], partial.Pixels[i]))
                    Assert.Fail($"{when}: {partial.Pixels[i]} instead of {whole.Pixels[i]} at {i % whole.Width}, {i / whole.Width}");
            }
        }
    }

    /// <summary>
    /// Also replaces the radii that the loop left behind, which are 109 and 445 after its last
    /// step.
    /// </summary>
    private static void StartBossFight()
    {
        Field.Hero!.Object.WorldPosition = FieldLairs.Get("slime")!.Center;
        IdleBoss.StartFight();
        (FieldDarkness.VigR0, FieldDarkness.VigR1) = (80, 280);
    }

    [Fact]
    public void TheOutlineShowsOnlyWhenTheHeroIsHiddenOrBlinks()
    {
        OpenMainGameScene();
        var (xray, hero) = (Field.Object.Get<HeroXray>()!, Field.Hero!.Object);
        // Wild monsters could cover the hero and show the outline at the wrong moment. The test
        // spawns its only monster itself.
        Field.Spawner!.IsEnabled = false;
        Assert.False(IsOutlineVisible());
        Field.HeroHealth!.Hurt(1, hero.WorldPosition);
        Assert.True(IsOutlineVisible(), "blinking");
        RunFrames(90);
        Assert.False(IsOutlineVisible(), "after blinking");
        var enemy = Field.Spawner.SpawnMinion("Monster_Toad", RegionId.Moss, hero.WorldPosition, owner: null)!;
        // What stands lower is drawn in front, so a monster 0.1 cells below the hero covers him.
        enemy.Object.WorldPosition = hero.WorldPosition - new Vector2(0, 0.1f);
        Assert.True(IsOutlineVisible(), "behind a monster");
        enemy.Object.Destroy();
        RunFrames(20);
        Assert.False(IsOutlineVisible(), "after the monster has gone");
        var cell = CellPos.FromPoint(hero.WorldPosition);
        Field.World!.Set(cell.X, cell.Y - 1, CellData.Wall(WallType.Dirt, need: 0));
        // The hero stands just above the upper edge of the wall's cell, where the wall's height
        // covers him.
        hero.WorldPosition = new Vector2(cell.X + 0.5f, cell.Y + 0.05f);
        Assert.True(IsOutlineVisible(), "behind a wall");
        // HeroXray also makes bosses in front of the hero transparent.
        Assert.True(HeroXray.BossSeeThrough);
        xray.Destroy();
        Assert.False(HeroXray.BossSeeThrough);

        // Any pixel that differs between an invisible and an opaque outline proves that it is
        // drawn. Setting Alpha for both draws makes the result independent of how far the outline
        // has faded in.
        bool IsOutlineVisible()
        {
            RunFrames(2);
            xray.Alpha = 0;
            Renderer.Draw();
            using var without = Renderer.TakeScreenshot();
            xray.Alpha = 1;
            Renderer.Draw();
            using var with = Renderer.TakeScreenshot();
            return !with.Pixels.SequenceEqual(without.Pixels);
        }
    }

    // Allows for rounding when colours are blended.
    private static bool AreAlmostEqual(Pixel a, Pixel b) => Math.Abs(a.R - b.R) <= 1 && Math.Abs(a.G - b.G) <= 1 && Math.Abs(a.B - b.B) <= 1;

    private void OpenMainGameScene()
    {
        SwitchCameraToWindow();
        // The game's scene has its own camera.
        Camera.Object.Destroy();
        GameStart.PrepareForFirstScene();
        TestSave.CreateInMemory();
        // The game loop doesn't run yet, so this loop waits until the atlases are loaded.
        for (var loading = AtlasManager.Instance.Load(); loading.MoveNext(); AssetLoader.CompleteReadyRequests()) Thread.Sleep(1);
        var scene = AssetLoader.LoadNow<Template>(GameSceneManager.MainGameSceneKey)!.Create();
        // The seed has to be set before the scene opens, so that the field starts with the same
        // world in each run.
        scene.GetInSelfOrChildren<GameField>()!.debugSeed = 7;
        SceneTree.OpenScene(scene);
        RunFrames(10);
    }
}
