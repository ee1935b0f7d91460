using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;
using static Lampwarren.Game.Art.Sprites.PixelSprites;

namespace Lampwarren.Game.Art.Pets;

// The effects of attacks. Characters "1" and "2" stand for the two effect colours of a pet.
public static partial class PixelPets
{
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

    private static readonly string[][] StarSizes =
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

    // The same effect at each of its steps.
    private static readonly string[][] ShockSteps =
    [
        [".11.", "1221", "2222"],
        [".11.", "1221", "2222"],
        ["....", ".11.", "1221"],
        ["....", "....", ".1.1"],
    ];

    /// <summary>Heights of the icicles at each step.</summary>
    private static readonly int[][] IceHeights = [[2], [4, 2], [6, 4, 2], [6, 6, 4], [4, 6, 6], [2, 4, 6]];

    private static readonly (int X, int Y)[] SpineDirections = [(1, 0), (-1, 0), (0, -1), (1, -1), (-1, -1), (1, 1), (-1, 1)];

    /// <summary>Paints one step of an effect into a frame.</summary>
    /// <param name="now">Positions on the pet in this frame.</param>
    /// <param name="rest">Positions on the pet when it stands still.</param>
    private static void PaintEffect(string name, Anchors now, Anchors rest, int step, FrameGrid frame)
    {
        switch (name)
        {
            case "shock":
                // Two shock waves that move away from the pet along the ground.
                var middle = RoundHalfUp((rest.Left + rest.Right) / 2f);
                var distance = RoundHalfUp((rest.Right - rest.Left) / 2f) + 3 * step + 1;
                PaintRows(frame, ShockSteps[step], middle + distance, rest.BottomRow - 2);
                PaintRows(frame, ShockSteps[step], middle - distance - 3, rest.BottomRow - 2);
                break;
            case "star":
                PaintStar(frame, step, now.FaceColumn + 3, now.EyeRow + 1);
                break;
            case "spark":
                if (now.LastPixel is var (lastX, lastY)) PaintStar(frame, step, lastX + 1, lastY + 2);
                break;
            case "horn":
                if (now.FirstBodyPixel is var (firstX, firstY)) PaintStar(frame, step, firstX + 2, firstY + 1);
                break;
            case "ice":
                for (var i = 0; i < IceHeights[step].Length; i++) PaintIcicle(frame, rest.Right + 5 * i, rest.BottomRow, IceHeights[step][i]);
                break;
            case "spines":
                foreach (var (dx, dy) in SpineDirections) PaintSpine(frame, rest, step, dx, dy);
                break;
        }
    }

    private static void PaintStar(FrameGrid frame, int size, int x, int y)
    {
        var star = StarSizes[Math.Clamp(size, 0, 3)];
        PaintRows(frame, star, x - star.Length / 2, y - star.Length / 2);
    }

    private static void PaintRows(FrameGrid frame, string[] rows, int x, int y)
    {
        for (var row = 0; row < rows.Length; row++)
            for (var column = 0; column < rows[row].Length; column++)
                if (rows[row][column] != Empty) frame.SetPixel(x + column, y + row, rows[row][column], Part.Effect);
    }

    private static void PaintIcicle(FrameGrid frame, int left, int ground, int height)
    {
        for (var i = 0; i < height; i++)
        {
            // The icicle is five pixels wide at the ground, then three, and one at its tip.
            var halfWidth = i == 0 ? 2 : 1;
            if (i >= height - 2) halfWidth = 0;
            for (var x = -halfWidth; x <= halfWidth; x++) frame.SetPixel(left + 3 + x, ground - i, x == 0 ? '1' : '2', Part.Effect);
        }
    }

    /// <summary>Paints a spine of three pixels that flies away from the pet in a direction.</summary>
    private static void PaintSpine(FrameGrid frame, Anchors rest, int step, int dx, int dy)
    {
        var factor = dx != 0 && dy != 0 ? 0.75f : 1;
        var x = RoundHalfUp(((rest.Right - rest.Left) / 2f + 1 + 3 * step) * dx * factor + MathF.Round((rest.Left + rest.Right) / 2f));
        var y = RoundHalfUp(((rest.BottomRow - rest.TopRow) / 2f + 1 + 3 * step) * dy * factor + MathF.Round((rest.TopRow + rest.BottomRow) / 2f));
        for (var i = 0; i < 3; i++) frame.SetPixel(x - i * dx, y - i * dy, i < 2 ? '1' : '2', Part.Effect);
    }

    /// <summary>Positions on the pet in a frame. Effects are placed relative to them.</summary>
    private sealed class Anchors
    {
        public Anchors(FrameGrid frame)
        {
            (Left, TopRow) = (frame.Width, frame.Height);
            EyeRow = -1;
            for (var y = 0; y < frame.Height; y++)
            {
                for (var x = 0; x < frame.Width; x++)
                {
                    if (frame.Characters[y, x] == Empty) continue;
                    (Left, Right) = (Math.Min(Left, x), Math.Max(Right, x));
                    (TopRow, BottomRow) = (Math.Min(TopRow, y), y);
                    LastPixel = (x, y);
                    if (frame.Parts[y, x] == Part.Body) FirstBodyPixel ??= (x, y);
                    if (EyeRow < 0 && frame.Characters[y, x] == Eye) EyeRow = y;
                }
            }
            if (EyeRow < 0) EyeRow = TopRow + 3;
            for (var y = EyeRow; y <= EyeRow + 2; y++)
                for (var x = 0; x < frame.Width; x++)
                    if (y < frame.Height && frame.Parts[y, x] == Part.Body) FaceColumn = Math.Max(FaceColumn, x);
        }

        public int Left { get; }
        public int Right { get; }
        public int TopRow { get; }
        public int BottomRow { get; }
        public int EyeRow { get; }

        /// <summary>The column farthest to the right at the height of the eyes.</summary>
        public int FaceColumn { get; }

        /// <summary>The first pixel of the body, row by row from the top.</summary>
        public (int X, int Y)? FirstBodyPixel { get; }

        /// <summary>The last pixel of the pet, row by row from the top.</summary>
        public (int X, int Y)? LastPixel { get; }
    }
}
