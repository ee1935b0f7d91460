using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Hero;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hero;

public sealed class SlashTests : FieldTest
{
    private const float T = 86.4f;

    private readonly HeroCombat combat;

    public SlashTests()
    {
        LoadTablesAndAtlases();
        OpenField();
        PutHeroOnOpenGround(1040, 1040, 6);
        combat = Hero.Object.Get<HeroCombat>()!;
    }

    private static SlashFx Fx => SlashFx.Instance!;

    private static Mesh Shown(string name) => SceneTree.Scene.FindAtAnyDepth(name)!.Get<MeshView>()!.Mesh!;

    private static int Corners(string name) => Shown(name).Vertices.Length;

    [Fact]
    public void ABlowLeavesATrailAndAFlashForAMoment()
    {
        SpawnIdleMonster(1);
        // The blade is drawn back until then.
        Game.RunSeconds(0.1f);
        Assert.Equal(0, Corners("SlashSwing"));
        Game.RunSeconds(0.2f);
        Assert.True(Corners("SlashSwing") > 0);
        Assert.Equal(6 * 2 * 4, Corners("SlashHits"));
        Assert.True(Fx.Object.Find("SlashFlash")!.IsActive);
        combat.Cancel();
        Hero.IsEnabled = false;
        Game.RunSeconds(0.25f);
        Assert.Equal((0, 0, false), (Corners("SlashSwing"), Corners("SlashHits"), Fx.Object.Find("SlashFlash")!.IsActive));
    }

    [Fact]
    public void TheLastBlowSendsAWaveOverTheGround()
    {
        Fx.AddWave(HeroPosition, Color.White);
        var widest = 0f;
        for (var frame = 0; frame < 26; frame++)
        {
            RunFrames();
            var bounds = Shown("SlashGround").Bounds;
            Assert.True(bounds.Width > widest);
            widest = bounds.Width;
        }
        Assert.InRange(widest * T / 2, 255, 262);
        Game.RunSeconds(0.05f);
        Assert.Equal(0, Corners("SlashGround"));
    }

    [Fact]
    public void TheTrailsOfTwoQuickBlowsStayApart()
    {
        for (var i = 0; i < 12; i++)
        {
            // From the left, a pause, then from the right.
            var x = i switch { < 4 => i * 0.1f, < 8 => float.NaN, _ => 9 + i * 0.1f };
            if (!float.IsNaN(x)) Fx.Record(0, Vector2.UnitY, HeroPosition + new Vector2(x, 0), HeroPosition + new Vector2(x, 1), Color.White);
            RunFrames();
        }
        var mesh = Shown("SlashSwing");
        var (left, right) = (false, false);
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            var sides = mesh.Indices.Slice(i, 3).ToArray().Select(c => mesh.Vertices[c].Position.X > HeroPosition.X + 5).ToArray();
            Assert.Single(sides.Distinct());
            left |= !sides[0];
            right |= sides[0];
        }
        Assert.True(left && right);
    }

    [Fact]
    public void AFaintInTheMiddleOfASwingLeavesNothingBehind()
    {
        SpawnIdleMonster(1);
        Game.RunSeconds(0.25f);
        Assert.True(Corners("SlashSwing") > 0);
        Health.Hurt(5000, HeroPosition);
        Assert.False(combat.IsActive);
        DropBagAfterFaint();
        Game.RunSeconds(0.25f);
        Assert.Equal((0, 0), (Corners("SlashSwing"), Corners("SlashHits")));
        Assert.Equal("Die", Hero.Object.GetInSelfOrChildren<HeroAnimator>()!.Rig!.GetClipName());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AScreenStopsASwingOrLetsItEnd(bool inCamp)
    {
        if (inCamp) HeroPosition = Field.HomeSpot;
        var foe = SpawnIdleMonster(1);
        Game.RunSeconds(0.2f);
        var trail = Corners("SlashSwing");
        Assert.True(trail > 0);
        OpenEmptyPopup();
        Game.RunSeconds(1);
        // In the camp the blow lands, and no other begins.
        var struck = foe.Hp;
        Assert.Equal((!inCamp, inCamp), (combat.IsActive, struck < 1000));
        Assert.InRange(Corners("SlashSwing"), inCamp ? 0 : trail, inCamp ? 0 : 2 * trail);
        PopupManager.Instance.CloseAll();
        Game.RunSeconds(0.3f);
        Assert.True(combat.IsActive && foe.Hp < struck);
    }
}
