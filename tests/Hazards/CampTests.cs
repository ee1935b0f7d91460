using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hazards;
using Lampwarren.Tests.Support;
using static Lampwarren.Game.Hazards.FieldHazards;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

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
    [InlineData(HazardKind.Vine)]
    [InlineData(HazardKind.Spore)]
    [InlineData(HazardKind.Gas)]
    [InlineData(HazardKind.Honey)]
    [InlineData(HazardKind.Sand)]
    [InlineData(HazardKind.Thin)]
    [InlineData(HazardKind.Roll)]
    [InlineData(HazardKind.Statue)]
    [InlineData(HazardKind.Tower)]
    [InlineData(HazardKind.Vent)]
    [InlineData(HazardKind.Tiles)]
    [InlineData(HazardKind.HBeam)]
    public void EachHazardAffectsTheHeroOutsideTheCampButNotInside(HazardKind kind)
    {
        Assert.False(AffectsHero(kind, new CellPos(1000, 1002)), "inside the camp");
        Assert.True(AffectsHero(kind, new CellPos(1000, 1110)), "just outside the camp");
    }

    /// <summary>Returns whether a hazard at the hero's feet hurts, binds or slows him within six seconds.</summary>
    private bool AffectsHero(HazardKind kind, CellPos at)
    {
        if (Field.InCampArea(at.Center)) HeroPosition = at.Center;
        else PutHeroOnOpenGround(at.X, at.Y, radius: 6);
        RunFrames(2);
        var normalWalk = WalkRightAndMeasureCells();
        var (x, y) = (at.Center.X * PxPerCell, at.Center.Y * PxPerCell);
        // A statue breathes to its right, so it has to be beside the hero. All others affect a hero who is in their middle.
        var hazard = Make(kind, kind == HazardKind.Statue ? x - 100 : x, y);
        // The ends of a lane or beam. Other kinds don't use them.
        (hazard.HazardLeftX, hazard.HazardRightX) = (x - 300, x + 300);
        // A floor that strikes needs a cell, and a pattern that contains this cell.
        if (kind == HazardKind.Tiles) (hazard.Cells, hazard.TilePatterns) = ([at], [[0]]);
        Field.Hazards!.AddFixed(hazard);
        for (var i = 0; i < 360; i++)
        {
            RunFrames();
            // Honey only makes the hero slower.
            var isSlowed = kind == HazardKind.Honey && WalkRightAndMeasureCells() < 0.9f * normalWalk;
            if (Health.Hp < Health.MaxHp || Hero.IsRooted || isSlowed) return true;
        }
        return false;
    }

    private float WalkRightAndMeasureCells()
    {
        var start = HeroPosition;
        HoldKeys(0.05f, Key.Right);
        var distance = Vector2.Distance(start, HeroPosition);
        HeroPosition = start;
        return distance;
    }
}
