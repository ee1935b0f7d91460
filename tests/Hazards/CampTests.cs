using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hazards;
using Lampwarren.Tests.Support;
using static Lampwarren.Game.Hazards.FieldHazards;

namespace Lampwarren.Tests.Hazards;

public sealed class CampTests : FieldTest
{
    private const float PxPerCell = 86.4f;

    public CampTests()
    {
        LoadTablesAndAtlases();
        OpenField();
        GiveHeroManyHp();
    }

    [Theory]
    [InlineData(K.Vine)]
    [InlineData(K.Spore)]
    [InlineData(K.Gas)]
    [InlineData(K.Honey)]
    [InlineData(K.Sand)]
    [InlineData(K.Thin)]
    [InlineData(K.Roll)]
    [InlineData(K.Statue)]
    [InlineData(K.Tower)]
    [InlineData(K.Vent)]
    [InlineData(K.Tiles)]
    [InlineData(K.HBeam)]
    public void EachHazardAffectsTheHeroOutsideTheCampButNotInside(K kind)
    {
        Assert.False(AffectsHero(kind, new CellPos(1000, 1002)), "inside the camp");
        Assert.True(AffectsHero(kind, new CellPos(1000, 1110)), "just outside the camp");
    }

    /// <summary>Returns whether a hazard at the hero's feet hurts, binds or slows him within six seconds.</summary>
    private bool AffectsHero(K kind, CellPos at)
    {
        if (Field.InCampArea(at.Center)) HeroPosition = at.Center;
        else PutHeroOnOpenGround(at.X, at.Y, 6);
        RunFrames(2);
        var (x, y) = (at.Center.X * PxPerCell, at.Center.Y * PxPerCell);
        var hazard = Make(kind, kind == K.Statue ? x - 100 : x, y);
        (hazard.X0, hazard.X1) = (x - 300, x + 300);
        if (kind == K.Tiles) (hazard.Cells, hazard.Pats) = ([at], [[0]]);
        Field.Hazards!.AddFixed(hazard);
        var normalWalk = MeasureWalk();
        for (var i = 0; i < 360; i++)
        {
            RunFrames();
            if (Health.Hp < Health.MaxHp || Hero.IsRooted || (kind == K.Honey && MeasureWalk() < 0.9f * normalWalk)) return true;
        }
        return false;
    }

    /// <summary>Returns how far the hero walks in 0.05 seconds.</summary>
    private float MeasureWalk()
    {
        var start = HeroPosition;
        HoldKeys(0.05f, Key.Right);
        var distance = Vector2.Distance(start, HeroPosition);
        HeroPosition = start;
        return distance;
    }
}
