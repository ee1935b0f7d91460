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

    private Vector2 CameraPosition => camera.Object.WorldPosition;

    /// <summary>The centre of the view is 13 of 1,334 design pixels above the hero.</summary>
    private Vector2 ExpectedPosition => HeroPosition + new Vector2(0, 2 * camera.Camera.HalfHeight * 13 / 1334f);

    [Theory]
    [InlineData(750, 1334)]
    [InlineData(400, 880)]
    public void EveryWindowIsTheSameNumberOfCellsWide(int width, int height)
    {
        Screen.FitToWindow(width, height);
        RunFrames();
        Assert.Equal(11.66f, camera.Camera.View.Width, 0.01f);
        AssertNear(ExpectedPosition, CameraPosition);
    }

    [Fact]
    public void VisibleCellsIncludeTheMargin()
    {
        Assert.Equal(new CellRect(1034, 1030, 13, 22), camera.GetVisibleCells(0));
        Assert.Equal(new CellRect(1032, 1028, 17, 26), camera.GetVisibleCells(2));
    }

    [Theory]
    [InlineData(1 / 30f)]
    [InlineData(1 / 144f)]
    public void TheHeroKeepsHisPlaceOnTheScreenWhileHeRuns(float step)
    {
        Input.ReportKeyDown(Key.Right);
        for (var i = 0; i < 40; i++)
        {
            RunFrames(1, step);
            AssertNear(ExpectedPosition, CameraPosition, 0.0001f);
        }
    }

    [Fact]
    public void AShakeFadesAndLeavesTheCameraInPlace()
    {
        camera.Shake(0.5f);
        camera.Shake(0.2f);
        var most = 0f;
        for (var i = 0; i < 29; i++)
        {
            RunFrames();
            most = MathF.Max(most, Vector2.Distance(ExpectedPosition, CameraPosition));
            // The shake is never stronger than its remaining time allows.
            Assert.InRange(Vector2.Distance(ExpectedPosition, CameraPosition), 0, 1.42f * (0.5f - i / 60f) * 22 * camera.UnitsPerRefPx);
        }
        Assert.True(most > 0.03f);

        // While a screen stops the game, the view keeps still.
        camera.Shake(0.5f);
        RunFrames();
        var still = CameraPosition;
        Clock.TimeScale = 0;
        RunFrames();
        Assert.Equal(still, CameraPosition);
        Clock.TimeScale = 1;
        RunFrames(32);
        AssertNear(ExpectedPosition, CameraPosition, 0.0001f);
    }

    [Fact]
    public void TheCameraTurnsToAPointOfInterestAndBack()
    {
        var sight = HeroPosition + new Vector2(5, 0);
        camera.Look(() => sight);
        Game.RunSeconds(3);
        AssertNear(ExpectedPosition + new Vector2(5, 0), CameraPosition, 0.01f);
        camera.Look(null);
        Game.RunSeconds(0.3f);
        Assert.InRange(CameraPosition.X - HeroPosition.X, 1, 4);
        Game.RunSeconds(0.35f);
        AssertNear(ExpectedPosition, CameraPosition);
    }

    [Fact]
    public void ZoomChangesSmoothlyAndHasAMinimum()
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
