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
        new SceneObject("screen", SceneTree.Scene).Add<Canvas>();
        stage.Object.SetParent(SceneTree.Scene.Children[^1]);
    }

    private static SceneObject? Staged => SceneTree.Scene.Find("BossStage");

    [Fact]
    public void EveryBossStandsWhollyInView()
    {
        foreach (var boss in BossBalance.All)
        {
            stage.Show(boss.Id, isSilhouette: false);
            RunFrames(20);
            var view = Staged!.GetInSelfOrChildren<Camera>()!.View;
            var parts = new List<Drawable>();
            Staged.GetAllInSelfOrChildren(parts);
            Assert.NotEmpty(parts);
            foreach (var part in parts.Where(p => !p.Bounds.IsEmpty))
                Assert.True(view.Contains(part.Bounds.Min) && view.Contains(part.Bounds.Max), $"{boss.Id}: {part.Object.Name} {part.Bounds} of {view}");
            Assert.Equal(boss.Id == "twins" ? 2 : boss.Id == "slime" ? 0 : 1, parts.OfType<RigView>().Count());
        }
    }

    [Fact]
    public void TheSameBossStaysWhileHisShadowLifts()
    {
        stage.Show("twins", isSilhouette: true);
        var there = Staged;
        Assert.True(there!.GetInSelfOrChildren<RigView>()!.Fill.A == 1);
        stage.Show("twins", isSilhouette: false);
        Assert.Same(there, Staged);
        Assert.True(there.GetInSelfOrChildren<RigView>()!.Fill.A == 0);
    }

    [Fact]
    public void APictureIsAsSharpAsTheWindowThatGrew()
    {
        stage.Show("mine", isSilhouette: false);
        RunFrames();
        Screen.Fit(1500, 2668);
        RunFrames();
        Assert.Equal(1000, stage.Object.Get<TextureView>()!.Texture!.Width);
    }

    [Fact]
    public void NothingStaysBehind()
    {
        stage.Hide();
        stage.Show("mine", isSilhouette: false);
        stage.Show("nobody", isSilhouette: false);
        Assert.Null(Staged);
        stage.Show("slime", isSilhouette: false);
        stage.Object.IsActive = false;
        Assert.Null(Staged);
        Assert.Null(stage.Object.Get<TextureView>()!.Texture);
    }
}
