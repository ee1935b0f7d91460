using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Bosses.Penguin;

// Paints the gale: the wind, the icicles along the wall, and signs that show where the wind blows.
public sealed partial class PenguinBrain
{
    private const int WindStreakCount = 26;

    /// <summary>Icicles along a wall: position along the wall from 0 to 1, distance from the wall, height, width of the shadow, and lean in degrees.</summary>
    private static readonly (float ShareOfWall, float DistanceFromWall, float Height, float ShadowWidth, float LeanDegrees)[] GaleIcicles =
    [
        (0.05f, 53, 41, 23.4f, 3), (0.08f, 25, 34, 21.2f, -13), (0.1f, 31, 40, 20.6f, 9), (0.12f, 44, 59, 27.6f, -8),
        (0.15f, 28, 68, 34, -9), (0.19f, 59, 48, 25.6f, 9), (0.22f, 42, 44, 24.8f, -10), (0.25f, 22, 35, 18.2f, 5),
        (0.28f, 44, 43, 25.6f, 7), (0.3f, 24, 40, 19.4f, -12), (0.34f, 56, 55, 25.5f, -10), (0.36f, 37, 75, 37.1f, 7),
        (0.4f, 18, 46, 23.5f, 12), (0.42f, 54, 45, 23.6f, -11), (0.44f, 30, 39, 21.9f, 7), (0.47f, 52, 39, 21.9f, -8),
        (0.5f, 21, 36, 21.3f, -13), (0.53f, 40, 46, 25.7f, 4), (0.56f, 27, 70, 30.1f, -16), (0.59f, 54, 62, 33.8f, 12),
        (0.63f, 30, 51, 22.4f, -4), (0.66f, 55, 43, 24.4f, 9), (0.68f, 20, 37, 20.4f, -9), (0.7f, 42, 37, 19.1f, 8),
        (0.74f, 26, 42, 25.7f, 5), (0.77f, 48, 46, 27.4f, -7), (0.81f, 57, 52, 26.5f, 10), (0.83f, 35, 78, 36, -1),
        (0.855f, 58, 47, 24.6f, 8), (0.88f, 20, 59, 27.6f, -11), (0.91f, 53, 41, 24.1f, -7), (0.94f, 46, 37, 19.8f, 6),
        (0.96f, 23, 35, 20.2f, 8),
    ];

    private static readonly Color GaleShadowColor = BossPaint.Rgba(31, 43, 57, 0.31f), NextWindColor = new(1, 0.86f, 0.82f),
        SignRimColor = C("#261822"), SignBackColor = C("#261822b0");

    private readonly Sprite? galeIcicleSprite = AtlasManager.Instance.Find("Boss/Penguin/gale-icicle");

    private void PaintGaleWarnings(BossPaint.Layer layer)
    {
        if (Boss.State == "gale") PaintWind(layer, CurrentWindDirection);
        if (NextWindDirection is { } next) PaintWarning(layer, GetWallIcicleStrip(next), NextWindWarningProgress);
    }

    private void PaintWind(BossPaint.Layer layer, Vector2 wind)
    {
        PaintWarning(layer, GetWallIcicleStrip(wind), progress: 1);
        ClipToFloor(layer);
        for (var i = 0; i < WindStreakCount; i++)
        {
            // Each streak moves with the wind from one side of the floor to the other, again and again. Across the wind, it stays where it is.
            // Multiples of 0.618 and 0.377 spread the streaks evenly over the floor.
            var (progress, across) = (Time.GetCycleProgress(cyclesPerSecond: 1.4f, offset: 0.618f * i), GetFraction(0.377f * i));
            // The wind blows either sideways or up and down. Left and down are the negative directions.
            var isNegative = wind.X < 0 || wind.Y < 0;
            var along = isNegative ? 1 - progress : progress;
            var shareOfFloor = wind.X != 0 ? new Vector2(along, across) : new Vector2(across, along);
            var x = FloorArea.Left + FloorArea.Width * shareOfFloor.X;
            var y = FloorArea.Bottom + FloorArea.Height * shareOfFloor.Y;
            // The streak is 60 pixels long. A vertical one looks shorter, because the ground is seen at an angle.
            layer.Line(x, y, x - 60 * wind.X, y - 44 * wind.Y, 4, Color.White.WithAlpha(0.55f));
        }
        EndClip(layer);
    }

    private void PaintWindArrows(BossPaint.Layer layer)
    {
        // Find an area near the upper edge of the arena that is in the view and doesn't cover the hero. Its upper half shows the present wind as an arrow,
        // and its lower half a board with the next wind.
        var halfSize = new Vector2(150, 115);
        var visibleMiddle = MoveIntoView(new(ArenaCenter.X, Area.Top - 75), halfSize);
        var middle = MoveOffHero(Rect.Around(visibleMiddle, 2 * halfSize)).Center;
        if (Boss.State == "gale")
        {
            var wind = CurrentWindDirection;
            PaintArrow(middle.X - 40 * wind.X, middle.Y + 45 - 15 * wind.Y, wind, 40, Color.White.WithAlpha(0.75f));
        }
        if (NextWindDirection is not { } next) return;
        // The board contains a text and, to the right of it, an arrow. It is dark, because the penguin's face behind it is often as pale as the text.
        var board = MoveOffTexts(new Rect(middle.X - 130, middle.Y - 111, 200, 90));
        FillRoundRect(layer, board.X, board.Y, board.Width, board.Height, radius: 16, SignBackColor);
        var color = NextWindColor.WithAlpha(0.85f + 0.15f * Time.GetWave(radiansPerSecond: 25));
        layer.Text(Loc.Get("bossfx_penguin_next"), board.X + 55, board.Y + 31, 40, color);
        PaintArrow(board.X + 150, board.Y + 45, next, 32, color);

        // The arrow has a dark rim, because the belly of the penguin is as white as the arrow.
        void PaintArrow(float x, float y, Vector2 direction, float size, Color arrowColor)
        {
            var angle = MathF.Atan2(direction.Y, direction.X);
            Arrow(layer, x, y, angle, 1.3f * size, SignRimColor);
            Arrow(layer, x, y, angle, size, arrowColor);
        }
    }

    private void PaintGaleIcicles(BossPaint painter)
    {
        if (galeIcicleSprite is not { } sprite) return;
        var wind = CurrentWindDirection;
        foreach (var (shareOfWall, distanceFromWall, height, shadowWidth, leanDegrees) in GaleIcicles)
        {
            float x, y;
            if (wind.X != 0)
            {
                // The wind blows towards the left or the right wall.
                x = wind.X > 0 ? Area.Right - distanceFromWall : Area.Left + distanceFromWall;
                y = Lerp(Area.Bottom, Area.Top, shareOfWall);
            }
            else
            {
                // The wind blows towards the upper or the lower wall.
                x = Lerp(Area.Left, Area.Right, shareOfWall);
                y = wind.Y > 0 ? Area.Top - GroundYScale * distanceFromWall : Area.Bottom + GroundYScale * distanceFromWall;
            }
            var layer = painter.Actor(x, y);
            layer.Oval(x, y, 0.46f * shadowWidth, MathF.Max(0.15f * shadowWidth, 2), GaleShadowColor);
            var (angle, isMirrored) = (leanDegrees * MathF.PI / 180, wind.X < 0);
            layer.Sprite(sprite, x, y, height * sprite.Size.X / sprite.Size.Y, Color.White, isMirrored ? angle : -angle, anchorX: 0.48f, flipX: isMirrored);
        }
    }
}
