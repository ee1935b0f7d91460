using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hazards;
using Lampwarren.Tests.Support;
using static Lampwarren.Game.Hazards.FieldHazards;

namespace Lampwarren.Tests.Hazards;

public sealed class CampTests : FieldTest
{
    private const float T = 86.4f;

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
    public void TheSameHazardHarmsOutsideTheCampButNotWithin(K kind)
    {
        // Within the camp, and just outside it.
        Assert.False(Harms(kind, new CellPos(1000, 1002)), "within");
        Assert.True(Harms(kind, new CellPos(1000, 1110)), "outside");
    }

    /// <summary>Whether one that stands at the hero's feet hurts, binds or slows him within a few seconds.</summary>
    private bool Harms(K kind, CellPos at)
    {
        if (Field.InCampArea(at.Center)) HeroPosition = at.Center;
        else PutHeroOnOpenGround(at.X, at.Y, 6);
        RunFrames(2);
        var (x, y) = (at.Center.X * T, at.Center.Y * T);
        var h = Make(kind, kind == K.Statue ? x - 100 : x, y);
        (h.X0, h.X1) = (x - 300, x + 300);
        if (kind == K.Tiles) (h.Cells, h.Pats) = ([at], [[0]]);
        Field.Hazards!.AddFixed(h);
        var pace = Pace();
        for (var i = 0; i < 360; i++)
        {
            RunFrames();
            if (Health.Hp < Health.MaxHp || Hero.IsRooted || (kind == K.Honey && Pace() < 0.9f * pace)) return true;
        }
        return false;
    }

    /// <summary>How far he walks in a moment.</summary>
    private float Pace()
    {
        var from = HeroPosition;
        HoldKeys(0.05f, Key.Right);
        var way = Vector2.Distance(from, HeroPosition);
        HeroPosition = from;
        return way;
    }
}
