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

/// <summary>The real scene as the window shows it, small.</summary>
public sealed class LightPictureTests : PictureTest
{
    private static GameField Field => GameField.Instance!;

    [Fact]
    public void WhatDarknessHidesIsLeftOutUnseen()
    {
        Open();
        Same("camp");
        for (var i = 0; i < 60; i++)
        {
            Field.Hero!.Object.WorldPosition += new Vector2(0.13f, 0.07f);
            // Ores breathe where nothing else shows.
            var cell = CellPos.FromPoint(Field.Hero.Object.WorldPosition) + new CellPos(3, i % 7 - 3);
            Field.World!.Set(cell.X, cell.Y, CellData.OreCell(6, WallType.Ice, 0));
            (FieldDarkness.VigR0, FieldDarkness.VigR1) = (50 + i, 150 + 5 * i);
            RunFrames();
            if (i % 6 == 0) Same("step " + i);
        }
        WakeBoss();
        RunFrames(2);
        Assert.Equal(0, Field.darkness!.NightAt(Field.Hero!.Object.WorldPosition + new Vector2(6, 8)));
        Same("a fight");
        FieldDarkness.VigA = 0.5f;
        RunFrames();
        Same("half a night");
        FieldDarkness.VigOn = false;
        RunFrames();
        Same("no night");

        void Same(string when)
        {
            Renderer.Draw();
            using var spared = Renderer.Screenshot();
            Assert.Contains(spared.Pixels.ToArray(), p => p.R > 60);
            Field.FieldCamera!.Camera.Openings.IsEnabled = false;
            Renderer.Draw();
            using var whole = Renderer.Screenshot();
            for (var i = 0; i < whole.Pixels.Length; i++)
            {
                if (!Alike(whole.Pixels[i], spared.Pixels[i]))
                    Assert.Fail($"{when}: {spared.Pixels[i]} in place of {whole.Pixels[i]} at {i % whole.Width}, {i / whole.Width}");
            }
        }
    }

    private static void WakeBoss()
    {
        Field.Hero!.Object.WorldPosition = FieldLairs.Get("slime")!.Center;
        IdleBoss.StartFight();
        (FieldDarkness.VigR0, FieldDarkness.VigR1) = (80, 280);
    }

    [Fact]
    public void TheHeroShowsThroughWhateverHidesHimButNotThroughAir()
    {
        Open();
        var (xray, hero) = (Field.Object.Get<HeroXray>()!, Field.Hero!.Object);
        Field.Spawner!.IsEnabled = false;
        Assert.False(Changes());
        Field.HeroHealth!.Hurt(1, hero.WorldPosition);
        Assert.True(Changes(), "blinking");
        RunFrames(90);
        Assert.False(Changes());
        var foe = Field.Spawner.SpawnMinion("Monster_Toad", RegionId.Moss, hero.WorldPosition, null)!;
        foe.Object.WorldPosition = hero.WorldPosition - new Vector2(0, 0.1f);
        Assert.True(Changes(), "behind a monster");
        foe.Object.Destroy();
        RunFrames(20);
        Assert.False(Changes());
        var cell = CellPos.FromPoint(hero.WorldPosition);
        Field.World!.Set(cell.X, cell.Y - 1, CellData.Wall(WallType.Dirt, 0));
        hero.WorldPosition = new Vector2(cell.X + 0.5f, cell.Y + 0.05f);
        Assert.True(Changes(), "behind a wall");
        Assert.True(HeroXray.BossSeeThrough);
        xray.Destroy();
        Assert.False(HeroXray.BossSeeThrough);

        bool Changes()
        {
            RunFrames(2);
            xray.Alpha = 0;
            Renderer.Draw();
            using var without = Renderer.Screenshot();
            xray.Alpha = 1;
            Renderer.Draw();
            using var with = Renderer.Screenshot();
            return !with.Pixels.SequenceEqual(without.Pixels);
        }
    }

    // Blending rounds.
    private static bool Alike(Pixel a, Pixel b) =>
        Math.Abs(a.R - b.R) <= 1 && Math.Abs(a.G - b.G) <= 1 && Math.Abs(a.B - b.B) <= 1;

    private void Open()
    {
        RenderToWindow();
        Camera.Object.Destroy();
        GameStart.Prepare();
        TestSave.CreateInMemory();
        for (var loading = AtlasManager.Instance.Load(); loading.MoveNext(); AssetLoader.CompleteLoads()) Thread.Sleep(1);
        var scene = AssetLoader.LoadNow<Template>(GameSceneManager.MainGameSceneKey)!.Create();
        scene.GetInSelfOrChildren<GameField>()!.debugSeed = 7;
        SceneTree.Open(scene);
        RunFrames(10);
    }
}
