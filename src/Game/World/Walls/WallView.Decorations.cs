using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Walls;

// Decorations that make the walls of one material differ. Each choice depends only on the cell, so nothing is stored. GetRandomShare(channel) returns a random
// number from 0 to 1, and each decision has a channel of its own. Positions are design pixels from the upper left corner of the top face, downwards.
public sealed partial class WallView
{
    // Positions just inside the edges of the top face. Icicles are on the front face, slightly above its lower edge.
    private const float RightOrLowerEdgePx = 83.4f, LeftOrUpperEdgePx = 3, IcicleDistanceFromTopPx = 150.4f;

    // A neighbour's material covers a strip of this wall. Its width is in cells.
    private const float NeighbourBlendWidthCells = 0.22f, NeighbourBlendAlpha = 112 / 255f;

    // The sides are in this order: above, right, below, left.
    private static readonly (int X, int Y)[] NeighbourOffsets = [(0, 1), (1, 0), (0, -1), (-1, 0)];
    private static readonly float[] NeighbourBlendDegreesBySide = [90, 0, -90, 180];

    private static FieldSkin Skin => FieldSkin.Current!;

    /// <summary>Lets the materials of neighbouring walls reach a little over the border.</summary>
    private void BlendInNeighbourMaterials()
    {
        if (FieldSkin.Current?.blendEdge is not { } strip) return;
        for (var i = 0; i < NeighbourOffsets.Length; i++)
        {
            if (neighbourMaterials[i] == WallType.None) continue;
            // The strip is painted for the right edge of the wall. Rotate it to the edge that is beside the other material.
            var transform = Matrix3x2.CreateRotation(NeighbourBlendDegreesBySide[i] * MathF.PI / 180)
                * Matrix3x2.CreateTranslation(Cell.X + 0.5f, Cell.Y + 0.5f + WallHeightCells);
            var rightEdge = new Rect(0.5f - NeighbourBlendWidthCells, -0.5f, NeighbourBlendWidthCells, 1);
            AddPart(strip, rightEdge, spritePart: new Rect(0, 0, 1, 1), transform).Color =
                WallMaterials.Top(neighbourMaterials[i]).WithAlpha(NeighbourBlendAlpha);
        }
    }

    private void AddMossOverhang(CellData data)
    {
        if (FieldSkin.Current?.mossOverhang is not { } lip || data.IsOre || data.Type is not (WallType.Dirt or WallType.Stone)) return;
        if (IsOpen(Below) && GetRandomShare(96) > 0.88f) AddSprite(lip, (0.5f + 0.4f * GetRandomShare(97) - 0.2f) * PxPerCell, PxPerCell);
    }

    private void AddDecorations(WallType type)
    {
        if (FieldSkin.Current == null) return;
        switch (type)
        {
            case WallType.Moss: AddMoss(); break;
            case WallType.Honey: AddHoney(); break;
            case WallType.Ice: AddIce(); break;
        }
    }

    private void AddMoss()
    {
        // Blobs of moss grow on the edges of the top face where no other wall adjoins. The numbers from 110 to 145 are channels of GetRandomShare.
        // Upper edge: room for three blobs, one beside the other, but a quarter of the places stay empty.
        for (var i = 0; i < 3; i++)
            if (IsOpen(Above) && GetRandomShare(110 + i) > 0.25f)
                AddMossBlob(fromLeftPx: (0.32f * i + 0.18f) * PxPerCell + 8 * GetRandomShare(113 + i), fromTopPx: LeftOrUpperEdgePx,
                    radius: 6 * GetRandomShare(116 + i) + 6);
        // Lower edge: always three blobs.
        for (var i = 0; i < 3; i++)
            if (IsOpen(Below))
                AddMossBlob(fromLeftPx: (0.33f * i + 0.15f) * PxPerCell + 8 * GetRandomShare(120 + i), fromTopPx: RightOrLowerEdgePx,
                    radius: 6 * GetRandomShare(123 + i) + 7);
        // Left and right edge: at most one blob each.
        if (IsOpen(Left) && GetRandomShare(130) > 0.3f)
            AddMossBlob(fromLeftPx: LeftOrUpperEdgePx, fromTopPx: (0.4f * GetRandomShare(131) + 0.3f) * PxPerCell,
                radius: 5 * GetRandomShare(132) + 6);
        if (IsOpen(Right) && GetRandomShare(133) > 0.3f)
            AddMossBlob(fromLeftPx: RightOrLowerEdgePx, fromTopPx: (0.4f * GetRandomShare(134) + 0.3f) * PxPerCell,
                radius: 5 * GetRandomShare(135) + 6);
        // Up to two vines hang down from the lower edge.
        for (var i = 0; i < 2; i++)
            if (IsOpen(Below) && GetRandomShare(140 + i) >= 0.3f && PickVariantForSize(Skin.vines, GetRandomShare(144 + i)) is { } vine)
                AddSprite(vine, (0.5f * GetRandomShare(142 + i) + 0.25f) * PxPerCell, RightOrLowerEdgePx + 1);
    }

    private void AddMossBlob(float fromLeftPx, float fromTopPx, float radius)
    {
        // The size chooses a sprite, because pixel art must not be scaled.
        if (PickVariantForSize(Skin.mossBlobs, (radius - 6) / 7) is { } blob) AddSprite(blob, fromLeftPx, fromTopPx);
    }

    private void AddHoney()
    {
        // The shine is in the upper left part of the top, at 36 % of its width and 30 % of its height.
        if (Skin.honeyShine is { } shine) AddSprite(shine, fromLeftPx: 31.104f, fromTopPx: 25.92f);
        // Drips need a visible front, so the cell below must be open.
        if (!IsOpen(Below)) return;
        // GetRandomShare returns a fixed random number for each channel. Each drip adds its index to these channels.
        const int ExistsChannel = 150, XChannel = 153, LengthChannel = 156, PeriodChannel = 162, OffsetChannel = 165;
        // There is room for three drips, but about 30 % of the places stay empty.
        for (var i = 0; i < 3; i++)
        {
            if (GetRandomShare(ExistsChannel + i) < 0.3f) continue;
            if (PickVariantForSize(Skin.honeyDrips, GetRandomShare(LengthChannel + i)) is not { } drip) continue;
            var x = (0.32f * i + 0.18f) * PxPerCell + 8 * GetRandomShare(XChannel + i);
            AddSprite(drip, x, RightOrLowerEdgePx);
            if (Skin.honeyDrop is not { } drop) continue;
            // A drop falls below the drip, and starts lower if the drip is longer. The sprites of the drips are sorted by length.
            var shareOfLengthRange = Skin.honeyDrips.Length < 2 ? 0 : Array.IndexOf(Skin.honeyDrips, drip) / (Skin.honeyDrips.Length - 1f);
            const float HighestStartPx = PxPerCell + 36.3f, StartRangePx = 0.9f * WallHeightPx;
            ref var part = ref AddSprite(drop, x, fromTopPx: HighestStartPx + StartRangePx * shareOfLengthRange);
            part.Animation = PartAnimation.Drop;
            part.AnimationPeriodSeconds = 2.4f * GetRandomShare(PeriodChannel + i) + 2.2f;
            part.AnimationOffsetSeconds = part.AnimationPeriodSeconds * GetRandomShare(OffsetChannel + i);
        }
    }

    private void AddIce()
    {
        // GetRandomShare returns a fixed random number for each channel.
        const int IcicleExistsChannel = 175, IcicleSizeChannel = 177, SparkleOffsetChannel = 180, SparkleXChannel = 182, SparkleYChannel = 184;
        for (var i = 0; i < 2; i++)
        {
            if (!IsOpen(Below) || GetRandomShare(IcicleExistsChannel + i) < 0.4f) continue;
            if (PickVariantForSize(Skin.icicles, GetRandomShare(IcicleSizeChannel + i)) is { } icicle)
                AddSprite(icicle, (0.4f * i + 0.3f) * PxPerCell, IcicleDistanceFromTopPx);
        }
        // Each image of a sparkle is a part of its own. DrawAnimatedPart shows one after another.
        for (var j = 0; j < 2; j++)
            for (var i = 0; i < Skin.iceSparkles.Length; i++)
            {
                if (Skin.iceSparkles[i] is not { } sparkle) continue;
                var x = (0.7f * GetRandomShare(SparkleXChannel + j) + 0.15f) * PxPerCell;
                var y = (0.7f * GetRandomShare(SparkleYChannel + j) + 0.15f) * PxPerCell;
                ref var part = ref AddSprite(sparkle, x, y);
                part.Animation = PartAnimation.Sparkle;
                part.AnimationOffsetSeconds = 5 * GetRandomShare(SparkleOffsetChannel + j);
                part.FrameIndex = i;
                part.FrameCount = Skin.iceSparkles.Length;
            }
    }

    /// <summary>Returns a variant for a size from 0, the smallest, to 1, the largest.</summary>
    private static Sprite? PickVariantForSize(Sprite?[] variants, float shareOfSizeRange) =>
        variants.Length == 0 ? null : variants[Math.Clamp((int)MathF.Round(shareOfSizeRange * (variants.Length - 1)), 0, variants.Length - 1)];
}
