using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Penguin;

// Paints icicles, pillars, traps, snowballs and walls of snow.
public sealed partial class PenguinBrain
{
    private const int SnowballFrameCount = 12;
    private const float PillarWidthPx = 92;
    private const float TrapWidthPx = 72;
    private const float SnowWallCrestSpacingPx = 58;

    /// <summary>An icicle becomes visible this long before it lands.</summary>
    private const float IcicleFallSeconds = 0.3f;

    private static readonly Color IceShadowColor = C("#00000026"), BallShadowColor = C("#00000030"),
        CrestColor = BossPaint.Rgba(240, 250, 255, 0.95f), FrontColor = BossPaint.Rgba(200, 230, 250, 0.9f);

    private readonly Sprite? pillarSprite = FindSprite("Boss/Penguin/ice-barrier"), icicleSprite = FindSprite("Boss/Penguin/falling-icicle"),
        bigIcicleSprite = FindSprite("Boss/Penguin/falling-icicle-big"), flakeSprite = FindSprite("boss-flake");

    private readonly Sprite?[] snowballSprites = FindFrames("boss-snowball/", SnowballFrameCount),
        galeSnowballSprites = FindFrames("boss-snowball-small/", SnowballFrameCount),
        trapSprites = FindFrames("boss-ice-trap/", count: 3);

    public override void Actors(BossPaint painter)
    {
        foreach (var pillar in pillars) PaintPillar(painter.Actor(pillar.Position.X, pillar.Position.Y), pillar);
        foreach (var icicle in icicles)
            PaintFallingIcicle(painter, icicleSprite, icicle.LandingSpot, IcicleWarningSecondsByDifficulty[Difficulty] - icicle.AgeSeconds,
                fallHeight: 552, width: 46);
        foreach (var icicle in bigIcicles)
            PaintFallingIcicle(painter, bigIcicleSprite, icicle.LandingSpot, BigIcicleWarningSeconds - icicle.AgeSeconds, fallHeight: 620, width: 60);
        foreach (var trap in traps) PaintTrap(painter.Actor(trap.Position.X, trap.Position.Y), trap);
        foreach (var flake in flakes)
            painter.Actor(flake.Position.X, flake.Position.Y)
                .Oval(flake.Position.X, flake.Position.Y + 65, 6.5f, 6.5f, Color.White.WithAlpha(1 - flake.AgeSeconds / flake.LifetimeSeconds));
        foreach (var ball in snowballs)
            PaintSnowball(painter, snowballSprites, ball.Position, SnowballRadiusPx, ball.Lane.DirectionSign > 0 ? ball.Rotation : -ball.Rotation);
        foreach (var ball in galeSnowballs)
            if (ball.AgeSeconds > 0)
                PaintSnowball(painter, galeSnowballSprites, ball.Position, GaleSnowballRadiusPx, ball.Velocity.X < 0 ? -ball.Rotation : ball.Rotation);
        if (Boss.State == "gale") PaintGaleIcicles(painter);
        PaintCrystals(painter);
        PaintFrostLevelAboveHero(painter);
    }

    public override void Over(BossPaint.Layer layer)
    {
        // Walls of snow cover the hero and the penguin, because they are higher than both.
        ClipToFloor(layer);
        foreach (var wall in snowWalls)
        {
            if (!wall.IsMoving) continue;
            PaintSnowWall(layer, wall);
            PaintSnowWallCrest(layer, wall);
        }
        EndClip(layer);
        if (Boss.State is "galeIce" or "gale") PaintWindArrows(layer);
        PaintPrisonInstructions(layer);
    }

    private static Sprite? FindSprite(string name) => AtlasManager.Instance.Find(name);

    private static Sprite?[] FindFrames(string name, int count) => [.. Enumerable.Range(0, count).Select(i => FindSprite(name + i))];

    private void PaintFrostLevelAboveHero(BossPaint painter)
    {
        // Snowflakes above the hero show how many layers of frost he has. The frost slows him down, which doesn't matter while he is held.
        if (heroHeldSecondsLeft > 0 || Boss.IsIgnoringHero) return;
        const float HeightAboveHeroFeet = 156, Spacing = 23;
        for (var i = 0; i < heroFrostLevel; i++)
            painter.Over.Sprite(flakeSprite, HeroPosition.X - Spacing + Spacing * i, HeroPosition.Y + HeightAboveHeroFeet, 26, Color.White, anchorY: 0.5f);
    }

    private void PaintPillar(BossPaint.Layer layer, Pillar pillar)
    {
        var (x, y) = (pillar.Position.X, pillar.Position.Y);
        var willDisappearSoon = pillar.AgeSeconds > PillarLifetimeSeconds - 1;
        layer.Alpha = GetBlinkAlpha(willDisappearSoon);
        layer.Oval(x, y, 55.5f, 28.4f, IceShadowColor);
        // The pillar becomes transparent when it covers the hero.
        var isHeroCovered = HeroPosition.Y > y && HeroPosition.Y < y + 1.5f * PillarWidthPx && MathF.Abs(HeroPosition.X - x) < 0.8f * PillarWidthPx;
        if (isHeroCovered) layer.Alpha *= 0.5f;
        layer.Sprite(pillarSprite, x, y, (0.55f + 0.45f * pillar.RiseProgress) * PillarWidthPx, Color.White);
    }

    private float GetBlinkAlpha(bool isBlinking) => isBlinking ? 0.5f + 0.5f * Time.GetWave(radiansPerSecond: 20) : 1;

    private static void PaintFallingIcicle(BossPaint painter, Sprite? sprite, Vector2 at, float secondsUntilLanding, float fallHeight, float width)
    {
        var progress = 1 - secondsUntilLanding / IcicleFallSeconds;
        if (progress < 0) return;
        var heightAboveGround = (1 - progress * progress) * fallHeight;
        painter.Actor(at.X, at.Y).Sprite(sprite, at.X, at.Y - 12 + heightAboveGround, width, Color.White);
    }

    /// <summary>Returns the opacity of a trap. It is pale until it can catch the hero.</summary>
    private float GetTrapAlpha(Trap trap) => trap.AgeSeconds < TrapHarmlessSeconds ? 0.55f : GetBlinkAlpha(trap.AgeSeconds > TrapLifetimeSeconds - 1);

    private void PaintTrap(BossPaint.Layer layer, Trap trap)
    {
        var (x, y) = (trap.Position.X, trap.Position.Y);
        layer.Alpha = GetTrapAlpha(trap);
        layer.Oval(x, y, 46, 23.5f, IceShadowColor);
        layer.Sprite(trapSprites[Math.Min((int)(trap.AgeSeconds / 0.05f), trapSprites.Length - 1)], x, y - 8, TrapWidthPx, Color.White);
    }

    private static void PaintSnowball(BossPaint painter, Sprite?[] frames, Vector2 at, float radius, float angle)
    {
        var layer = painter.Actor(at.X, at.Y);
        layer.Oval(at.X, at.Y, 0.9f * radius, 0.54f * GroundYScale * radius, BallShadowColor);
        var frame = (int)(GetFraction(angle / MathF.Tau) * SnowballFrameCount) % SnowballFrameCount;
        layer.Sprite(frames[frame], at.X, at.Y + 0.95f * radius, 2 * radius + 4, Color.White, anchorY: 0.5f);
    }

    private static void PaintSnowWall(BossPaint.Layer layer, SnowWall wall)
    {
        // The wall consists of two stripes: a short one from its front to its crest, and a long one behind it, which fades out towards the tail. All
        // distances are measured from the position of the wall.
        const float FrontDistancePx = 49;
        var (crestDistancePx, tailDistancePx) = wall.IsPathVertical ? (24.9f, 195f) : (33.8f, 227f);
        var front = wall.PositionAlongPath + FrontDistancePx * wall.DirectionSign;
        var crest = wall.PositionAlongPath - crestDistancePx * wall.DirectionSign;
        var tail = wall.PositionAlongPath - tailDistancePx * wall.DirectionSign;
        PaintStripe(tail, Color.White.WithAlpha(0), crest, CrestColor);
        PaintStripe(crest, CrestColor, front, FrontColor);

        // Paints a stripe across the whole floor, with a gradient from one colour to the other.
        void PaintStripe(float start, Color startColor, float end, Color endColor)
        {
            var (left, right, bottom, top) = (FloorArea.Left, FloorArea.Right, FloorArea.Bottom, FloorArea.Top);
            if (wall.IsPathVertical)
                FillGradientQuad(layer, new(left, start), new(right, start), new(right, end), new(left, end), startColor, startColor, endColor, endColor);
            else
                FillGradientQuad(layer, new(start, bottom), new(start, top), new(end, top), new(end, bottom), startColor, startColor, endColor, endColor);
        }
    }

    private void PaintSnowWallCrest(BossPaint.Layer layer, SnowWall wall)
    {
        if (Boss.Art is not { } art) return;
        // The wall moves either down or sideways. So the clouds at its front stand either beside each other or one above the other.
        var (wallStart, wallEnd) = wall.IsPathVertical ? (FloorArea.Left, FloorArea.Right) : (FloorArea.Bottom, FloorArea.Top);
        // The last cloud can be beyond the end of the wall, so that there is no gap.
        for (var i = 0; wallStart + SnowWallCrestSpacingPx * i < wallEnd + SnowWallCrestSpacingPx; i++)
        {
            var alongWall = wallStart + SnowWallCrestSpacingPx * i;
            // Each cloud moves back and forth in front of the wall.
            var front = wall.PositionAlongPath + wall.DirectionSign * (20 + 9 * Time.GetWave(radiansPerSecond: 9, 2.4f * i));
            var (x, y) = wall.IsPathVertical ? (alongWall, front) : (front, alongWall);
            layer.Sprite(art.Smoke[i % 3], x, y, 100 + 16 * (i % 3), CrestColor, anchorY: 0.5f);
        }
    }
}
