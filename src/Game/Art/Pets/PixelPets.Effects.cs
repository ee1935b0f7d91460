using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;
using static Lampwarren.Game.Art.Sprites.PixelSprites;

namespace Lampwarren.Game.Art.Pets;

// The effects of attacks. The letters "1" and "2" stand for the light and the dark effect colour of a pet.
public static partial class PixelPets
{
    private const char LightEffectPixel = '1', DarkEffectPixel = '2';
    private static readonly string[] ThrownStarRows =
    [
        "......o......",
        ".....opo.....",
        ".....opo.....",
        "....opppo....",
        "ooooopypooooo",
        "opppyyyyypppo",
        ".oppyywyyppo.",
        "..opyyyyypo..",
        "..oppyyyppo..",
        ".oppbbbbbppo.",
        ".opbbo.obbpo.",
        ".ooo.....ooo.",
    ];

    private static readonly string[][] StarRowsBySize =
    [
        ["1"],
        [
            ".2.",
            "212",
            ".2.",
        ],
        [
            "..2..",
            ".212.",
            "21112",
            ".212.",
            "..2..",
        ],
        [
            "....2....",
            "....2....",
            "..2.1.2..",
            "...111...",
            "221111122",
            "...111...",
            "..2.1.2..",
            "....2....",
            "....2....",
        ],
    ];

    /// <summary>A star that some pets throw at enemies.</summary>
    public static Sprite ThrownStar => FxSprites.Get("px-pet-star", static () =>
        MakeGlyph(ThrownStarRows, ParsePalette("o#7a5aa8 p#ffc0d8 y#ffe6a0 b#b8e0ff w#ffffff")));

    /// <summary>Rows of a shock wave for each frame of the effect. It sinks into the ground at the end.</summary>
    private static readonly string[][] ShockWaveRowsByFrame =
    [
        [".11.", "1221", "2222"],
        [".11.", "1221", "2222"],
        ["....", ".11.", "1221"],
        ["....", "....", ".1.1"],
    ];

    private static readonly int[][] IcicleHeightsByFrame = [[2], [4, 2], [6, 4, 2], [6, 6, 4], [4, 6, 6], [2, 4, 6]];

    private static readonly (int X, int Y)[] SpikeDirections = [(1, 0), (-1, 0), (0, -1), (1, -1), (-1, -1), (1, 1), (-1, 1)];

    private static void PaintEffect(string name, Anchors petNow, Anchors petAtRest, int effectFrameIndex, FrameGrid frame)
    {
        // petNow tells where the pet's eyes and edges are in this frame, petAtRest where they are while the pet stands still.
        switch (name)
        {
            case "shock":
                // Two shock waves that move away from the pet along the ground. They are four pixels wide.
                var middle = RoundHalfUp((petAtRest.FirstPaintedColumn + petAtRest.LastPaintedColumn) / 2f);
                var distance = RoundHalfUp((petAtRest.LastPaintedColumn - petAtRest.FirstPaintedColumn) / 2f) + 3 * effectFrameIndex + 1;
                var (rightWaveX, leftWaveX) = (middle + distance, middle - distance - 3);
                PaintRows(frame, ShockWaveRowsByFrame[effectFrameIndex], rightWaveX, petAtRest.LastPaintedRow - 2);
                PaintRows(frame, ShockWaveRowsByFrame[effectFrameIndex], leftWaveX, petAtRest.LastPaintedRow - 2);
                break;
            case "star":
                PaintStar(frame, effectFrameIndex, petNow.LastFaceColumn + 3, petNow.EyeRow + 1);
                break;
            case "spark":
                // Paint a star below the sting, whose tip is the lowest pixel of the pet.
                if (petNow.LastPixel is var (lastX, lastY)) PaintStar(frame, effectFrameIndex, lastX + 1, lastY + 2);
                break;
            case "horn":
                // Paint a star beside the horn, whose tip is the highest pixel of the pet.
                if (petNow.FirstBodyPixel is var (firstX, firstY)) PaintStar(frame, effectFrameIndex, firstX + 2, firstY + 1);
                break;
            case "ice":
                var heights = IcicleHeightsByFrame[effectFrameIndex];
                // The icicles are five pixels wide and stand side by side. The first one begins right beside the pet.
                for (var i = 0; i < heights.Length; i++)
                    PaintIcicle(frame, middleX: petAtRest.LastPaintedColumn + 5 * i + 3, petAtRest.LastPaintedRow, heights[i]);
                break;
            case "spikes":
                foreach (var (dx, dy) in SpikeDirections) PaintSpike(frame, petAtRest, effectFrameIndex, dx, dy);
                break;
        }
    }

    private static void PaintStar(FrameGrid frame, int size, int x, int y)
    {
        var star = StarRowsBySize[Math.Clamp(size, 0, 3)];
        PaintRows(frame, star, x - star.Length / 2, y - star.Length / 2);
    }

    private static void PaintRows(FrameGrid frame, string[] rows, int x, int y)
    {
        for (var row = 0; row < rows.Length; row++)
            for (var column = 0; column < rows[row].Length; column++)
                if (rows[row][column] != Empty) frame.SetPixel(x + column, y + row, rows[row][column], Part.Effect);
    }

    private static void PaintIcicle(FrameGrid frame, int middleX, int groundY, int height)
    {
        for (var i = 0; i < height; i++)
        {
            // The icicle is five pixels wide at the ground, then three, and one in the last two rows.
            var halfWidth = i == 0 ? 2 : 1;
            if (i >= height - 2) halfWidth = 0;
            for (var x = -halfWidth; x <= halfWidth; x++)
                frame.SetPixel(middleX + x, groundY - i, x == 0 ? LightEffectPixel : DarkEffectPixel, Part.Effect);
        }
    }

    /// <summary>Paints a spike of three pixels that flies away from the pet in a direction.</summary>
    private static void PaintSpike(FrameGrid frame, Anchors petAtRest, int effectFrameIndex, int dx, int dy)
    {
        var factor = dx != 0 && dy != 0 ? 0.75f : 1;
        var (left, right) = (petAtRest.FirstPaintedColumn, petAtRest.LastPaintedColumn);
        var (top, bottom) = (petAtRest.FirstPaintedRow, petAtRest.LastPaintedRow);
        var x = RoundHalfUp(((right - left) / 2f + 1 + 3 * effectFrameIndex) * dx * factor + MathF.Round((left + right) / 2f));
        var y = RoundHalfUp(((bottom - top) / 2f + 1 + 3 * effectFrameIndex) * dy * factor + MathF.Round((top + bottom) / 2f));
        for (var i = 0; i < 3; i++) frame.SetPixel(x - i * dx, y - i * dy, i < 2 ? LightEffectPixel : DarkEffectPixel, Part.Effect);
    }

    private sealed class Anchors
    {
        public Anchors(FrameGrid frame)
        {
            // Find the places on the pet at which effects are painted: its edges, its eyes, and its highest and lowest pixel. Row 0 is at the top.
            (FirstPaintedColumn, FirstPaintedRow) = (frame.Width, frame.Height);
            EyeRow = -1;
            for (var y = 0; y < frame.Height; y++)
            {
                for (var x = 0; x < frame.Width; x++)
                {
                    if (frame.PixelLetters[y, x] == Empty) continue;
                    (FirstPaintedColumn, LastPaintedColumn) = (Math.Min(FirstPaintedColumn, x), Math.Max(LastPaintedColumn, x));
                    (FirstPaintedRow, LastPaintedRow) = (Math.Min(FirstPaintedRow, y), y);
                    LastPixel = (x, y);
                    if (frame.Parts[y, x] == Part.Body) FirstBodyPixel ??= (x, y);
                    if (EyeRow < 0 && frame.PixelLetters[y, x] == Eye) EyeRow = y;
                }
            }
            // If no eyes are visible, assume that they are near the top.
            if (EyeRow < 0) EyeRow = FirstPaintedRow + 3;
            // The face ends at the rightmost column of the body beside or just below the eyes.
            for (var y = EyeRow; y <= EyeRow + 2; y++)
                for (var x = 0; x < frame.Width; x++)
                    if (y < frame.Height && frame.Parts[y, x] == Part.Body) LastFaceColumn = Math.Max(LastFaceColumn, x);
        }

        public int FirstPaintedColumn { get; }
        public int LastPaintedColumn { get; }
        public int FirstPaintedRow { get; }
        public int LastPaintedRow { get; }
        public int EyeRow { get; }

        /// <summary>The column farthest to the right at the height of the eyes.</summary>
        public int LastFaceColumn { get; }

        /// <summary>The highest pixel of the body. If there are several, the one farthest to the left.</summary>
        public (int X, int Y)? FirstBodyPixel { get; }

        /// <summary>The lowest pixel of the pet. If there are several, the one farthest to the right.</summary>
        public (int X, int Y)? LastPixel { get; }
    }
}
