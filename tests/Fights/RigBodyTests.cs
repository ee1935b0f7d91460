using Lampwarren.Content.Bosses;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses.Bodies;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

/// <summary>Tests the figures of bosses, and the copies of them that some attacks show.</summary>
public sealed class RigBodyTests : GameTest
{
    private static readonly Boss Bee = Bosses.FindByRig("Character_Monster_Delving_04")!;
    private static readonly Boss Bat = Bosses.FindByRig("Character_Monster_Delving_01")!;

    [Fact]
    public void CopiesOfAFigureAreReusedAndHiddenWhileTheyAreNotDrawn()
    {
        var pool = new RigPool(Bee, SceneTree.SceneRoot, "Move");
        Draw(3);
        var copies = SceneTree.SceneRoot.Children.ToArray();
        Draw(1);
        Assert.Equal([true, false, false], copies.Select(m => m.IsActive));
        Draw(3);
        Assert.Equal(copies, SceneTree.SceneRoot.Children);
        Assert.All(copies, m => Assert.True(m.IsActive));
        Assert.Equal("Move", copies[0].GetInSelfOrChildren<RigView>()!.Player.GetClipName());

        void Draw(int count)
        {
            pool.Begin();
            for (var i = 0; i < count; i++) pool.Draw(new Vector2(i, 2), lift: 0.5f, heightInUnits: 1, faceRight: false);
            pool.End();
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ACopyOfAFigureFacesTheGivenDirection(bool facesRight)
    {
        foreach (var boss in (Boss[])[Bee, Bat])
        {
            var pool = new RigPool(boss, SceneTree.SceneRoot, "Move");
            pool.Draw(ground: new Vector2(4, 2), lift: 0.5f, heightInUnits: 3, facesRight, alpha: 0.5f, tint: new Color(0.2f, 1, 1, 0.1f));
            var rig = SceneTree.SceneRoot.Children[^1].GetInSelfOrChildren<RigView>()!;
            // Facing is 1 if the figure was painted looking right, and −1 if it looks left. A negative scale mirrors it.
            Assert.Equal(facesRight, rig.Object.Scale.X * boss.Facing > 0);
            var drawnHeight = rig.Object.Scale.Y * boss.HeightInUnits;
            Assert.Equal(3, drawnHeight, 0.001f);
            Assert.Equal(new Vector2(4, 2 + 0.5f), rig.Object.WorldPosition);
            // The alpha of the tint is ignored.
            Assert.Equal(new Color(0.2f, 1, 1, 0.5f), rig.Color);
        }
    }

    [Theory]
    [InlineData(1, 0.5f, 0.8f, "FFFFFF80")]
    [InlineData(1, 0, 1.4f, "FF3B2EFF")]
    [InlineData(0.5f, 0, 0, "FF3B2E00")]
    public void AWhiteFlashReplacesARedOneAndKeepsTheOpacity(float alpha, float whiteStrength, float redStrength, string expectedOverlay)
    {
        var rig = new SceneObject("rig", SceneTree.SceneRoot).Add<RigView>(static v => v.Player = new RigPlayer(Bee.Rig));
        var flash = new RigFlash(rig);
        // In the last frame, the figure was white and in front of the hero, which needs a special material. Nothing of that may remain.
        flash.Apply(alpha: 1, white: 1, red: 0, canCoverHero: true);
        flash.Apply(alpha, whiteStrength, redStrength, canCoverHero: false);
        Assert.Equal(Color.Parse("#" + expectedOverlay).ToPixel(), rig.OverlayColor.ToPixel());
        Assert.Equal(Color.White.WithAlpha(alpha), rig.Color);
        Assert.Null(rig.Material);
    }
}
