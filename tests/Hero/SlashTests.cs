using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Monsters;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hero;

public sealed class SlashTests : FieldTest
{
    private const int MonsterHp = 1000;

    private readonly HeroCombat combat;

    public SlashTests()
    {
        LoadTablesAndAtlases();
        OpenField();
        PutHeroOnOpenGround(1040, 1040, radius: 6);
        combat = Hero.Object.Get<HeroCombat>()!;
    }

    private static SlashFx Slashes => SlashFx.Instance!;

    private static Mesh FindMesh(string name) => SceneTree.SceneRoot.FindAtAnyDepth(name)!.Get<MeshView>()!.Mesh!;

    private static int CountMeshVertices(string name) => FindMesh(name).Vertices.Length;

    [Fact]
    public void AnAttackLeavesATrailAndAFlashForAMoment()
    {
        SpawnIdleMonster(x: 1);
        // The hero still draws the blade back, so there is no trail yet.
        Game.RunSeconds(0.1f);
        Assert.Equal(0, CountMeshVertices("SlashSwing"));
        Game.RunSeconds(0.2f);
        Assert.True(CountMeshVertices("SlashSwing") > 0);
        // The hit throws six sparks. Each consists of two lines with four corners.
        Assert.Equal(6 * 2 * 4, CountMeshVertices("SlashHits"));
        Assert.True(Slashes.Object.Find("SlashFlash")!.IsActive);
        // Soon after the attack was cancelled, the trail, the sparks and the flash are gone.
        combat.Cancel();
        Hero.IsEnabled = false;
        Game.RunSeconds(0.25f);
        Assert.Equal((0, 0), (CountMeshVertices("SlashSwing"), CountMeshVertices("SlashHits")));
        Assert.False(Slashes.Object.Find("SlashFlash")!.IsActive);
    }

    [Fact]
    public void TheGroundWaveOfASlashGrowsAndDisappears()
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
        // The wave is a ring that grows to a radius of 259 design pixels. Half the width of its line lies outside of that.
        var radius = widest / 2 * GameUnits.HtmlCellPx;
        Assert.InRange(radius, 255, 262);
        Game.RunSeconds(0.05f);
        Assert.Equal(0, CountMeshVertices("SlashGround"));
    }

    [Fact]
    public void TheTrailsOfTwoQuickAttacksAreNotConnected()
    {
        for (var i = 0; i < 12; i++)
        {
            // Four frames of a swing on the left, four frames of pause, then a swing on the right. The blade points up.
            float? x = i switch { < 4 => i * 0.1f, < 8 => null, _ => 9 + i * 0.1f };
            if (x is { } bladeX)
            {
                var middle = HeroPosition + new Vector2(bladeX, 0);
                // The blade leaves a trail each time, because attackTime is within trailTimes.
                Slashes.Record(attackTime: 0, trailTimes: (0, 1), middle, tip: middle + Vector2.UnitY, Color.White);
            }
            RunFrames();
        }
        // Each triangle must belong to only one of the two trails. The middle between them is five cells to the right of the hero.
        var (mesh, middleX) = (FindMesh("SlashSwing"), HeroPosition.X + 5);
        var triangles = mesh.Indices.ToArray().Select(corner => mesh.Vertices[corner].Position.X).Chunk(3).ToList();
        var leftCount = triangles.Count(cornersX => cornersX.All(x => x <= middleX));
        var rightCount = triangles.Count(cornersX => cornersX.All(x => x > middleX));
        Assert.True(leftCount > 0 && rightCount > 0);
        Assert.Equal(triangles.Count, leftCount + rightCount);
    }

    [Fact]
    public void AHeroWhoFaintsDuringASwingLeavesNoTrail()
    {
        SpawnIdleMonster(x: 1);
        Game.RunSeconds(0.25f);
        Assert.True(CountMeshVertices("SlashSwing") > 0);
        Health.Hurt(5000, HeroPosition);
        Assert.False(combat.IsActive);
        CloseFaintPopupAndLoseBag();
        Game.RunSeconds(0.25f);
        Assert.Equal((0, 0), (CountMeshVertices("SlashSwing"), CountMeshVertices("SlashHits")));
        Assert.Equal("Die", Hero.Object.GetInSelfOrChildren<HeroAnimator>()!.Rig!.GetClipName());
    }

    [Fact]
    public void APopupPausesASwing()
    {
        var monster = SpawnIdleMonster(x: 1, hp: MonsterHp);
        Game.RunSeconds(0.2f);
        var trail = CountMeshVertices("SlashSwing");
        Assert.True(trail > 0);
        OpenEmptyPopup();
        Game.RunSeconds(1);
        Assert.True(combat.IsActive);
        Assert.Equal(MonsterHp, monster.Hp);
        // The trail is still there. It has grown a little, because the hero moved until the popup was open.
        Assert.InRange(CountMeshVertices("SlashSwing"), trail, 2 * trail);
        ClosePopupAndAssertHeroFightsOn(monster);
    }

    [Fact]
    public void APopupInTheCampLetsASwingEndAndNoNewOneBegin()
    {
        // Go to the camp. Elsewhere, a popup would pause the game.
        HeroPosition = Field.HomeSpot;
        var monster = SpawnIdleMonster(x: 1, hp: MonsterHp);
        Game.RunSeconds(0.2f);
        Assert.True(CountMeshVertices("SlashSwing") > 0);
        OpenEmptyPopup();
        Game.RunSeconds(1);
        Assert.False(combat.IsActive);
        Assert.True(monster.Hp < MonsterHp);
        Assert.Equal(0, CountMeshVertices("SlashSwing"));
        ClosePopupAndAssertHeroFightsOn(monster);
    }

    private void ClosePopupAndAssertHeroFightsOn(Monster monster)
    {
        var hpBefore = monster.Hp;
        PopupManager.Instance.CloseAll();
        Game.RunSeconds(0.3f);
        Assert.True(combat.IsActive);
        Assert.True(monster.Hp < hpBefore);
    }
}
