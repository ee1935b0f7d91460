using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Field;

public sealed class CameraTests : FieldTest
{
    private readonly FieldCamera camera;

    public CameraTests()
    {
        camera = OpenField().FieldCamera!;
        PutHeroOnOpenGround(1040, 1040, 12);
        RunFrames();
    }

    private Vector2 Place => camera.Object.WorldPosition;

    /// <summary>The middle of the view stands 13 of 1,334 design pixels above the hero.</summary>
    private Vector2 OnHero => HeroPosition + new Vector2(0, 2 * camera.Camera.HalfHeight * 13 / 1334f);

    [Theory]
    [InlineData(750, 1334)]
    [InlineData(400, 880)]
    public void ElevenAndTwoThirdsCellsAreAcrossInEveryWindow(int width, int height)
    {
        Screen.Fit(width, height);
        RunFrames();
        Assert.Equal(11.66f, camera.Camera.View.Width, 0.01f);
        AssertNear(OnHero, Place);
    }

    [Fact]
    public void VisibleCellsAreThoseOnTheScreenAndAMargin()
    {
        Assert.Equal(new CellRect(1034, 1030, 13, 22), camera.GetVisibleCells(0));
        Assert.Equal(new CellRect(1032, 1028, 17, 26), camera.GetVisibleCells(2));
    }

    [Theory]
    [InlineData(1 / 30f)]
    [InlineData(1 / 144f)]
    public void TheHeroStandsStillOnTheScreenWhileHeRuns(float step)
    {
        Input.ReportKeyDown(Key.Right);
        for (var i = 0; i < 40; i++)
        {
            RunFrames(1, step);
            AssertNear(OnHero, Place, 0.0001f);
        }
    }

    [Fact]
    public void AShakeFadesAndNeverDrifts()
    {
        camera.Shake(0.5f);
        camera.Shake(0.2f);
        var most = 0f;
        for (var i = 0; i < 29; i++)
        {
            RunFrames();
            most = MathF.Max(most, Vector2.Distance(OnHero, Place));
            // What is left of the shake bounds it.
            Assert.InRange(Vector2.Distance(OnHero, Place), 0, 1.42f * (0.5f - i / 60f) * 22 * camera.UnitsPerRefPx);
        }
        Assert.True(most > 0.03f);

        // Behind a window that stops the game nothing trembles.
        camera.Shake(0.5f);
        RunFrames();
        var still = Place;
        Clock.TimeScale = 0;
        RunFrames();
        Assert.Equal(still, Place);
        Clock.TimeScale = 1;
        RunFrames(32);
        AssertNear(OnHero, Place, 0.0001f);
    }

    [Fact]
    public void ItTurnsToAPointOfInterestAndBack()
    {
        var sight = HeroPosition + new Vector2(5, 0);
        camera.Look(() => sight);
        Game.RunSeconds(3);
        AssertNear(OnHero + new Vector2(5, 0), Place, 0.01f);
        camera.Look(null);
        Game.RunSeconds(0.3f);
        Assert.InRange(Place.X - HeroPosition.X, 1, 4);
        Game.RunSeconds(0.35f);
        AssertNear(OnHero, Place);
    }

    [Fact]
    public void ZoomEasesAndKeepsASmallestValue()
    {
        camera.ZoomTo(2);
        RunFrames();
        Assert.InRange(camera.Zoom, 1.05f, 1.5f);
        Game.RunSeconds(2);
        Assert.Equal((2f, 11.66f / 2 / 750), (camera.Zoom, camera.UnitsPerRefPx));
        camera.Zoom = 0;
        Assert.Equal(233.2f, camera.Camera.View.Width, 0.1f);
    }
}
