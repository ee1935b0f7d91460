using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Field;

public sealed class CameraTests : FieldTest
{
    /// <summary>Width of the view at zoom 1, whatever the size of the window.</summary>
    private const float ViewWidthInCells = 11.66f;

    private readonly FieldCamera camera;

    public CameraTests()
    {
        camera = OpenField().FieldCamera!;
        PutHeroOnOpenGround(1040, 1040, radius: 12);
        RunFrames();
    }

    private Vector2 CameraPosition => camera.Object.WorldPosition;

    /// <summary>The camera's centre is 13 design pixels above the hero. The whole view is 1,334 design pixels high.</summary>
    private Vector2 ExpectedCameraPosition => HeroPosition + new Vector2(0, 2 * camera.Camera.ViewHalfHeight * 13 / 1334f);

    [Theory]
    [InlineData(750, 1334)]
    [InlineData(400, 880)]
    public void EveryWindowIsTheSameNumberOfCellsWide(int width, int height)
    {
        Screen.FitToWindow(width, height);
        RunFrames();
        Assert.Equal(ViewWidthInCells, camera.Camera.View.Width, 0.01f);
        AssertNear(ExpectedCameraPosition, CameraPosition);
    }

    [Fact]
    public void VisibleCellsIncludeAMarginAroundTheView()
    {
        // Columns and rows that are only partly in view count, too.
        Assert.Equal(new CellRect(1034, 1030, Width: 13, Height: 22), camera.GetVisibleCells(margin: 0));
        Assert.Equal(new CellRect(1032, 1028, Width: 17, Height: 26), camera.GetVisibleCells(margin: 2));
    }

    [Theory]
    [InlineData(1 / 30f)]
    [InlineData(1 / 144f)]
    public void TheHeroKeepsHisPlaceOnTheScreenWhileHeRuns(float secondsPerFrame)
    {
        Input.ReportKeyDown(Key.Right);
        for (var i = 0; i < 40; i++)
        {
            RunFrames(1, secondsPerFrame);
            AssertNear(ExpectedCameraPosition, CameraPosition, 0.0001f);
        }
    }

    [Fact]
    public void AShakeFadesAndLeavesTheCameraInPlace()
    {
        const float ShakeSeconds = 0.5f, MaxPxPerRemainingSecond = 22;
        camera.Shake(ShakeSeconds);
        // A shorter shake doesn't end the first one early.
        camera.Shake(0.2f);
        var largestOffset = 0f;
        // The first shake lasts 30 frames. Check it until one frame before its end.
        for (var i = 0; i < 29; i++)
        {
            RunFrames();
            var offset = Vector2.Distance(ExpectedCameraPosition, CameraPosition);
            largestOffset = MathF.Max(largestOffset, offset);
            // The shake gets weaker until its end. The limit applies to x and y each, so a diagonal offset can be 1.42 times as long.
            var secondsLeft = ShakeSeconds - i / 60f;
            var maxOffsetPerAxis = secondsLeft * MaxPxPerRemainingSecond * camera.UnitsPerRefPx;
            Assert.InRange(offset, 0, 1.42f * maxOffsetPerAxis);
        }
        Assert.True(largestOffset > 0.03f);

        // While a screen stops the game, the view keeps still.
        camera.Shake(0.5f);
        RunFrames();
        var still = CameraPosition;
        Clock.TimeScale = 0;
        RunFrames();
        Assert.Equal(still, CameraPosition);
        Clock.TimeScale = 1;
        RunFrames(32);
        // By now, the shake has ended.
        AssertNear(ExpectedCameraPosition, CameraPosition, 0.0001f);
    }

    [Fact]
    public void TheCameraTurnsToAPointOfInterestAndBack()
    {
        var pointOfInterest = HeroPosition + new Vector2(5, 0);
        camera.Look(() => pointOfInterest);
        Game.RunSeconds(3);
        AssertNear(ExpectedCameraPosition + new Vector2(5, 0), CameraPosition, 0.01f);
        // The camera needs a moment to turn back to the hero.
        camera.Look(null);
        Game.RunSeconds(0.3f);
        Assert.InRange(CameraPosition.X - HeroPosition.X, 1, 4);
        Game.RunSeconds(0.35f);
        AssertNear(ExpectedCameraPosition, CameraPosition);
    }

    [Fact]
    public void ZoomChangesSmoothlyAndHasAMinimum()
    {
        const float SmallestZoom = 0.05f;
        camera.ZoomTo(2);
        RunFrames();
        Assert.InRange(camera.Zoom, 1.05f, 1.5f);
        Game.RunSeconds(2);
        Assert.Equal(2, camera.Zoom);
        // The view is now half as wide, but it still has 750 design pixels. So each of them covers less of the cave.
        Assert.Equal(ViewWidthInCells / 2 / 750, camera.UnitsPerRefPx);
        // A smaller zoom than the minimum is raised to it.
        camera.Zoom = 0;
        Assert.Equal(ViewWidthInCells / SmallestZoom, camera.Camera.View.Width, 0.1f);
    }
}
