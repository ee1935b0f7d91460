using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Hero;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hero;

public sealed class SlashTests : FieldTest
{
    private const float PxPerCell = 86.4f;

    private readonly HeroCombat combat;

    public SlashTests()
    {
        LoadTablesAndAtlases();
        OpenField();
        PutHeroOnOpenGround(1040, 1040, 6);
        combat = Hero.Object.Get<HeroCombat>()!;
    }

    private static SlashFx Slashes => SlashFx.Instance!;

    private static Mesh FindMesh(string name) => SceneTree.Scene.FindAtAnyDepth(name)!.Get<MeshView>()!.Mesh!;

    private static int CountVertices(string name) => FindMesh(name).Vertices.Length;

    [Fact]
    public void AnAttackLeavesATrailAndAFlashForAMoment()
    {
        SpawnIdleMonster(1);
        // The hero still draws the blade back, so there is no trail yet.
        Game.RunSeconds(0.1f);
        Assert.Equal(0, CountVertices("SlashSwing"));
        Game.RunSeconds(0.2f);
        Assert.True(CountVertices("SlashSwing") > 0);
        Assert.Equal(6 * 2 * 4, CountVertices("SlashHits"));
        Assert.True(Slashes.Object.Find("SlashFlash")!.IsActive);
        combat.Cancel();
        Hero.IsEnabled = false;
        Game.RunSeconds(0.25f);
        Assert.Equal((0, 0, false), (CountVertices("SlashSwing"), CountVertices("SlashHits"), Slashes.Object.Find("SlashFlash")!.IsActive));
    }

    [Fact]
    public void AWaveGrowsOverTheGroundAndDisappears()
    {
        Slashes.AddWave(HeroPosition, Color.White);
        var widest = 0f;
        for (var frame = 0; frame < 26; frame++)
        {
            RunFrames();
            var bounds = FindMesh("SlashGround").Bounds;
            Assert.True(bounds.Width > widest);
            widest = bounds.Width;
        }
        Assert.InRange(widest * PxPerCell / 2, 255, 262);
        Game.RunSeconds(0.05f);
        Assert.Equal(0, CountVertices("SlashGround"));
    }

    [Fact]
    public void TheTrailsOfTwoQuickAttacksAreNotConnected()
    {
        for (var i = 0; i < 12; i++)
        {
            // Four frames of a swing on the left, four frames of pause, then a swing on the right.
            var x = i switch { < 4 => i * 0.1f, < 8 => float.NaN, _ => 9 + i * 0.1f };
            if (!float.IsNaN(x)) Slashes.Record(0, (0, 1), HeroPosition + new Vector2(x, 0), HeroPosition + new Vector2(x, 1), Color.White);
            RunFrames();
        }
        var mesh = FindMesh("SlashSwing");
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
    public void AHeroWhoFaintsDuringASwingLeavesNoTrail()
    {
        SpawnIdleMonster(1);
        Game.RunSeconds(0.25f);
        Assert.True(CountVertices("SlashSwing") > 0);
        Health.Hurt(5000, HeroPosition);
        Assert.False(combat.IsActive);
        DropBagAfterFaint();
        Game.RunSeconds(0.25f);
        Assert.Equal((0, 0), (CountVertices("SlashSwing"), CountVertices("SlashHits")));
        Assert.Equal("Die", Hero.Object.GetInSelfOrChildren<HeroAnimator>()!.Rig!.GetClipName());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APopupPausesASwingAndInTheCampLetsItEnd(bool inCamp)
    {
        if (inCamp) HeroPosition = Field.HomeSpot;
        var monster = SpawnIdleMonster(1);
        Game.RunSeconds(0.2f);
        var trail = CountVertices("SlashSwing");
        Assert.True(trail > 0);
        OpenEmptyPopup();
        Game.RunSeconds(1);
        // In the camp the attack still hits, and no new one begins.
        var hpAfterPopup = monster.Hp;
        Assert.Equal((!inCamp, inCamp), (combat.IsActive, hpAfterPopup < 1000));
        Assert.InRange(CountVertices("SlashSwing"), inCamp ? 0 : trail, inCamp ? 0 : 2 * trail);
        PopupManager.Instance.CloseAll();
        Game.RunSeconds(0.3f);
        Assert.True(combat.IsActive && monster.Hp < hpAfterPopup);
    }
}
