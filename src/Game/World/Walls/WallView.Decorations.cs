using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Walls;

// What makes walls of one material differ. Every choice is a function of the cell, so nothing is stored. Places are
// design pixels from the upper left corner of the top face, downwards.
public sealed partial class WallView
{
    private const float MossChance = 0.88f, BlendWidth = 0.22f, BlendAlpha = 112 / 255f;

    private static readonly (int X, int Y)[] BlendDirs = [(0, 1), (1, 0), (0, -1), (-1, 0)];
    private static readonly float[] BlendAngles = [90, 0, -90, 180];

    private static FieldSkin Skin => FieldSkin.Current!;

    /// <summary>Other materials reach a little over the edge.</summary>
    private void BindBlend()
    {
        if (FieldSkin.Current?.blendEdge is not { } strip) return;
        for (var i = 0; i < BlendDirs.Length; i++)
        {
            if (besides[i] == WallType.None) continue;
            var place = Matrix3x2.CreateRotation(BlendAngles[i] * MathF.PI / 180)
                * Matrix3x2.CreateTranslation(Cell.X + 0.5f, Cell.Y + 0.5f + CapHeight);
            Add(strip, new Rect(0.5f - BlendWidth, -0.5f, BlendWidth, 1), new Rect(0, 0, 1, 1), place).Color =
                WallMaterials.Top(besides[i]).WithAlpha(BlendAlpha);
        }
    }

    /// <summary>Over some fronts of dirt and stone hangs a fringe of moss.</summary>
    private void BindMoss(CellData data)
    {
        if (FieldSkin.Current?.mossLip is not { } lip || data.IsOre || data.Type is not (WallType.Dirt or WallType.Stone)) return;
        if (Open(Below) && H(96) > MossChance) Put(lip, (0.5f + 0.4f * H(97) - 0.2f) * CellPx, CellPx);
    }

    private void BindDeco(WallType type)
    {
        if (FieldSkin.Current == null) return;
        switch (type)
        {
            case WallType.Moss:
                Grow();
                break;
            case WallType.Honey:
                Drip();
                break;
            case WallType.Ice:
                Freeze();
                break;
        }
    }

    private void Grow()
    {
        for (var i = 0; i < 3 && Open(Above); i++)
            if (H(110 + i) > 0.25f) Blob((0.32f * i + 0.18f) * CellPx + 8 * H(113 + i), 3, 6 * H(116 + i) + 6);
        for (var i = 0; i < 3 && Open(Below); i++)
            Blob((0.33f * i + 0.15f) * CellPx + 8 * H(120 + i), 83.4f, 6 * H(123 + i) + 7);
        if (Open(Left) && H(130) > 0.3f) Blob(3, (0.4f * H(131) + 0.3f) * CellPx, 5 * H(132) + 6);
        if (Open(Right) && H(133) > 0.3f) Blob(83.4f, (0.4f * H(134) + 0.3f) * CellPx, 5 * H(135) + 6);
        for (var j = 0; j < 2 && Open(Below); j++)
            if (H(140 + j) >= 0.3f && Pick(Skin.vines, H(144 + j)) is { } vine) Put(vine, (0.5f * H(142 + j) + 0.25f) * CellPx, 84.4f);
    }

    private void Blob(float px, float py, float radius)
    {
        // Painted at several sizes, for dots are never stretched.
        if (Pick(Skin.mossBlobs, (radius - 6) / 7) is { } blob) Put(blob, px, py);
    }

    private void Drip()
    {
        if (Skin.honeyShine is { } shine) Put(shine, 31.104f, 25.92f);
        for (var i = 0; i < 3 && Open(Below); i++)
        {
            if (H(150 + i) < 0.3f || Pick(Skin.honeyDrips, H(156 + i)) is not { } drip) continue;
            var x = (0.32f * i + 0.18f) * CellPx + 8 * H(153 + i);
            Put(drip, x, 83.4f);
            if (Skin.honeyDrop is not { } drop) continue;
            // Longer drips let go farther down.
            var length = Skin.honeyDrips.Length < 2 ? 0 : Array.IndexOf(Skin.honeyDrips, drip) / (Skin.honeyDrips.Length - 1f);
            ref var part = ref Put(drop, x, CellPx + 36.3f + 0.9f * CAP * length);
            part.Motion = Motion.Drop;
            part.Period = 2.4f * H(162 + i) + 2.2f;
            part.Offset = part.Period * H(165 + i);
        }
    }

    private void Freeze()
    {
        for (var j = 0; j < 2 && Open(Below); j++)
            if (H(175 + j) >= 0.4f && Pick(Skin.icicles, H(177 + j)) is { } spike) Put(spike, (0.4f * j + 0.3f) * CellPx, 150.4f);
        for (var j = 0; j < 2; j++)
        {
            for (var i = 0; i < Skin.iceSparkles.Length; i++)
            {
                if (Skin.iceSparkles[i] is not { } sparkle) continue;
                ref var part = ref Put(sparkle, (0.7f * H(182 + j) + 0.15f) * CellPx, (0.7f * H(184 + j) + 0.15f) * CellPx);
                part.Motion = Motion.Sparkle;
                part.Offset = 5 * H(180 + j);
                part.Frame = i;
                part.Frames = Skin.iceSparkles.Length;
            }
        }
    }

    /// <summary>From small to large by a share of 0 to 1.</summary>
    private static Sprite? Pick(Sprite?[] a, float h) =>
        a.Length == 0 ? null : a[Math.Clamp((int)MathF.Round(h * (a.Length - 1)), 0, a.Length - 1)];
}
