using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses.Bodies;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

public sealed class BossStageTests : FieldTest
{
    private readonly BossStage stage;

    public BossStageTests()
    {
        LoadTablesAndAtlases();
        stage = Widgets.TextureArea().Size(500, 360).AddComponent(new BossStage());
        stage.Area.Size = new Vector2(500, 360);
        new SceneObject("screen", SceneTree.SceneRoot).Add<Canvas>();
        stage.Object.SetParent(SceneTree.SceneRoot.Children[^1]);
    }

    private static SceneObject? StagedScene => SceneTree.SceneRoot.Find("BossStage");

    [Fact]
    public void EveryBossIsCompletelyVisible()
    {
        foreach (var boss in BossBalance.All)
        {
            stage.Show(boss.Id, isSilhouette: false);
            RunFrames(20);
            var view = StagedScene!.GetInSelfOrChildren<Camera>()!.View;
            var parts = new List<Drawable>();
            StagedScene.GetAllInSelfOrChildren(parts);
            Assert.NotEmpty(parts);
            foreach (var part in parts.Where(p => !p.Bounds.IsEmpty))
                Assert.True(view.Contains(part.Bounds.Min) && view.Contains(part.Bounds.Max), $"{boss.Id}: {part.Object.Name} {part.Bounds} of {view}");
            // The slime king has a body of sprites instead of a rig.
            var rigCount = boss.Id switch { "twins" => 2, "slime" => 0, _ => 1 };
            Assert.Equal(rigCount, parts.OfType<RigView>().Count());
        }
    }

    [Fact]
    public void ABossIsNotCreatedAgainWhenItsSilhouetteIsRevealed()
    {
        stage.Show("twins", isSilhouette: true);
        var firstScene = StagedScene;
        // The fill colour covers the whole figure of a silhouette.
        Assert.True(firstScene!.GetInSelfOrChildren<RigView>()!.OverlayColor.A == 1);
        stage.Show("twins", isSilhouette: false);
        Assert.Same(firstScene, StagedScene);
        Assert.True(firstScene.GetInSelfOrChildren<RigView>()!.OverlayColor.A == 0);
    }

    [Fact]
    public void TheTextureGrowsWithTheWindow()
    {
        stage.Show("mine", isSilhouette: false);
        RunFrames();
        // The window is now twice as wide as the layout, so the 500 design pixels of the stage are 2 × 500 pixels.
        Screen.FitToWindow(1500, 2668);
        RunFrames();
        Assert.Equal(2 * 500, stage.Object.Get<TextureView>()!.Texture!.Width);
    }

    [Fact]
    public void AnEmptyOrHiddenStageKeepsNeitherBossNorTexture()
    {
        // Hiding an empty stage does nothing. It can still be used.
        stage.Hide();
        stage.Show("mine", isSilhouette: false);
        // There is no boss with this id, so the stage gets empty.
        stage.Show("nobody", isSilhouette: false);
        Assert.Null(StagedScene);

        stage.Show("slime", isSilhouette: false);
        stage.Object.IsActive = false;
        Assert.Null(StagedScene);
        Assert.Null(stage.Object.Get<TextureView>()!.Texture);
    }
}
