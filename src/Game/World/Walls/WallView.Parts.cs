using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.World.Walls;

// The sprites that a wall consists of, in the order in which they are drawn.
public sealed partial class WallView
{
    /// <summary>Art pixels across a cell. Everything on a wall is aligned with them.</summary>
    private const float ArtPixelsPerCell = 43;

    private const float SparklePeriodSeconds = 3;
    private const float HoneyDropFallDistancePx = 46;

    private static readonly Color LavaGlowColor = new(0.87f, 0.28f, 0.3f);

    private Part[] parts = new Part[8];
    private int partCount;

    internal ReadOnlySpan<Part> Parts => parts.AsSpan(0, partCount);

    internal enum PartAnimation : byte
    {
        None,
        /// <summary>The brightness pulses.</summary>
        Glow,
        /// <summary>A drop that falls down and fades, again and again.</summary>
        Drop,
        /// <summary>A spot that shines for a moment, again and again.</summary>
        Sparkle,
    }

    private ref Part AddPart(Sprite sprite, Rect area) => ref AddPart(sprite, area, new Rect(0, 0, 1, 1), Matrix3x2.Identity);

    /// <param name="area">Position and size before the transform.</param>
    /// <param name="spritePart">The part of the sprite that is shown. The whole sprite is 0 to 1 in both directions.</param>
    private ref Part AddPart(Sprite sprite, Rect area, Rect spritePart, scoped in Matrix3x2 transform)
    {
        if (partCount == parts.Length) Array.Resize(ref parts, partCount * 2);
        ref var part = ref parts[partCount++];
        part = new Part
        {
            Texture = sprite.Texture,
            Uv = GetAreaInTexture(sprite, spritePart),
            Area = area,
            Transform = transform,
            Color = Color.White,
        };
        return ref part;
    }

    /// <summary>Returns the area of a part of a sprite as shares of its texture, 0 to 1.</summary>
    private static Rect GetAreaInTexture(Sprite sprite, Rect spritePart)
    {
        var textureSize = new Vector2(sprite.Texture.Width, sprite.Texture.Height);
        var (corner, size) = (sprite.Area.Min / textureSize, sprite.Area.Size / textureSize);
        return new Rect(corner.X + spritePart.X * size.X, corner.Y + spritePart.Y * size.Y, spritePart.Width * size.X, spritePart.Height * size.Y);
    }

    /// <summary>Adds a sprite in its own size. Its pivot is measured in design pixels from the upper left corner of the top face.</summary>
    private ref Part AddSprite(Sprite sprite, float fromLeftPx, float fromTopPx)
    {
        var size = sprite.Area.Size / ArtPixelsPerCell;
        // Round the sprite's position to whole art pixels, so that its pixels line up with those of the wall.
        var corner = new Vector2(fromLeftPx / PxPerCell, 1 - fromTopPx / PxPerCell) - sprite.PivotPx / ArtPixelsPerCell;
        corner = new Vector2(MathF.Round(corner.X * ArtPixelsPerCell), MathF.Round(corner.Y * ArtPixelsPerCell)) / ArtPixelsPerCell;
        return ref AddPart(sprite, new Rect(Cell.X + corner.X, Cell.Y + WallHeightCells + corner.Y, size.X, size.Y));
    }

    private void DrawParts(DrawList list)
    {
        foreach (ref readonly var part in Parts)
        {
            if (part.Animation == PartAnimation.None) list.DrawTexture(part.Texture, part.Uv, part.Area, part.Transform, part.Color);
            else DrawAnimatedPart(list, part);
        }
    }

    private void DrawAnimatedPart(DrawList list, in Part part)
    {
        var (area, color) = (part.Area, part.Color);
        switch (part.Animation)
        {
            case PartAnimation.Glow:
                var pulse = Clock.Time.GetWave(radiansPerSecond: 2.2f, 0.7f * Cell.X + 1.3f * Cell.Y) * 0.5f + 0.5f;
                color = LavaGlowColor.WithAlpha(pulse * 0.3f + 0.35f);
                break;
            case PartAnimation.Drop:
                // The drop falls during the first 30 % of its period and is invisible for the rest. It moves by whole art pixels.
                const float FallShareOfPeriod = 0.3f;
                var (period, offset) = (part.AnimationPeriodSeconds, part.AnimationOffsetSeconds);
                var fallen = Clock.Time.GetCycleProgress(cyclesPerSecond: 1.0 / period, offset / period) / FallShareOfPeriod;
                if (fallen >= 1) return;
                var fallenArtPixels = MathF.Round(fallen * HoneyDropFallDistancePx / PxPerCell * ArtPixelsPerCell);
                area = area.Move(new Vector2(0, -fallenArtPixels / ArtPixelsPerCell));
                color = color.Fade(1 - fallen);
                break;
            case PartAnimation.Sparkle:
                // Each image of the sparkle is a part of its own. Draw only the one whose turn it is.
                if (GetSparkleFrame(part) != part.FrameIndex) return;
                break;
        }
        list.DrawTexture(part.Texture, part.Uv, area, part.Transform, color);
    }

    /// <summary>Returns the index of the image that a sparkle shows now, or −1 while it isn't seen.</summary>
    private static int GetSparkleFrame(in Part part)
    {
        // The sparkle shines in the first quarter of its period. Its random offset prevents all sparkles from shining at once.
        var progress = 4 * Clock.Time.GetCycleProgress(1.0 / SparklePeriodSeconds, part.AnimationOffsetSeconds / 2.4f);
        return progress > 1 ? -1 : Math.Min((int)(MathF.Sin(progress * MathF.PI) * part.FrameCount), part.FrameCount - 1);
    }

    internal struct Part
    {
        public Texture Texture;
        public Rect Uv, Area;
        public Matrix3x2 Transform;
        public Color Color;
        public PartAnimation Animation;
        public float AnimationPeriodSeconds, AnimationOffsetSeconds;
        public int FrameIndex, FrameCount;
    }
}
