using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;
using static Lampwarren.Game.Art.Sprites.PixelSprites;

namespace Lampwarren.Game.Art.Pets;

// What a blow shows around the pet, in the two colours "1" and "2" of its kind.
public static partial class PixelPets
{
    private static readonly string[] Thrown =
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

    private static readonly string[][] Star =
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

    /// <summary>What some of them throw at a foe.</summary>
    public static Sprite ThrownStar => FxSprites.Get("px-pet-star", static () =>
        MakeGlyph(Thrown, Palette("o#7a5aa8 p#ffc0d8 y#ffe6a0 b#b8e0ff w#ffffff")));

    private static readonly string[][] Shock =
    [
        [".11.", "1221", "2222"],
        [".11.", "1221", "2222"],
        ["....", ".11.", "1221"],
        ["....", "....", ".1.1"],
    ];

    private static readonly int[][] IceHeights = [[2], [4, 2], [6, 4, 2], [6, 6, 4], [4, 6, 6], [2, 4, 6]];

    private static readonly (int U, int V)[] Rays = [(1, 0), (-1, 0), (0, -1), (1, -1), (-1, -1), (1, 1), (-1, 1)];

    private static void Effect(string name, Anchors now, Anchors rest, int t, Composed f)
    {
        switch (name)
        {
            case "shock":
                var middle = JsRound((rest.X0 + rest.X1) / 2f);
                var reach = JsRound((rest.X1 - rest.X0) / 2f) + 3 * t + 1;
                Stamp(f, Shock[t], middle + reach, rest.Y1 - 2);
                Stamp(f, Shock[t], middle - reach - 3, rest.Y1 - 2);
                break;
            case "star":
                Burst(f, t, now.Front + 3, now.EyeY + 1);
                break;
            case "spark":
                if (now.Low is var (lowX, lowY)) Burst(f, t, lowX + 1, lowY + 2);
                break;
            case "horn":
                if (now.Top is var (topX, topY)) Burst(f, t, topX + 2, topY + 1);
                break;
            case "ice":
                for (var i = 0; i < IceHeights[t].Length; i++) Icicle(f, rest.X1 + 5 * i, rest.Y1, IceHeights[t][i]);
                break;
            case "spines":
                foreach (var (u, v) in Rays) Spine(f, rest, t, u, v);
                break;
        }
    }

    private static void Burst(Composed f, int size, int x, int y)
    {
        var star = Star[Math.Clamp(size, 0, 3)];
        Stamp(f, star, x - star.Length / 2, y - star.Length / 2);
    }

    private static void Stamp(Composed f, string[] rows, int x, int y)
    {
        for (var r = 0; r < rows.Length; r++)
            for (var c = 0; c < rows[r].Length; c++)
                if (rows[r][c] != Empty) f.Put(x + c, y + r, rows[r][c], Part.Fx);
    }

    private static void Icicle(Composed f, int d, int ground, int height)
    {
        for (var i = 0; i < height; i++)
        {
            // Wide at the ground, sharp at the top.
            var half = i >= height - 2 ? 0 : i > 0 ? 1 : 2;
            for (var x = -half; x <= half; x++) f.Put(d + 3 + x, ground - i, x == 0 ? '1' : '2', Part.Fx);
        }
    }

    private static void Spine(Composed f, Anchors rest, int t, int u, int v)
    {
        var share = u != 0 && v != 0 ? 0.75f : 1;
        var x = JsRound(((rest.X1 - rest.X0) / 2f + 1 + 3 * t) * u * share + MathF.Round((rest.X0 + rest.X1) / 2f));
        var y = JsRound(((rest.Y1 - rest.Y0) / 2f + 1 + 3 * t) * v * share + MathF.Round((rest.Y0 + rest.Y1) / 2f));
        for (var i = 0; i < 3; i++) f.Put(x - i * u, y - i * v, i < 2 ? '1' : '2', Part.Fx);
    }

    /// <summary>Where the pet's ends are in a frame.</summary>
    private sealed class Anchors
    {
        public Anchors(Composed f)
        {
            (X0, Y0) = (f.W, f.H);
            EyeY = -1;
            for (var y = 0; y < f.H; y++)
            {
                for (var x = 0; x < f.W; x++)
                {
                    if (f.G[y, x] == Empty) continue;
                    (X0, X1) = (Math.Min(X0, x), Math.Max(X1, x));
                    (Y0, Y1) = (Math.Min(Y0, y), y);
                    Low = (x, y);
                    if (f.Z[y, x] == Part.Body) Top ??= (x, y);
                    if (EyeY < 0 && f.G[y, x] == Eye) EyeY = y;
                }
            }
            if (EyeY < 0) EyeY = Y0 + 3;
            for (var y = EyeY; y <= EyeY + 2; y++)
                for (var x = 0; x < f.W; x++)
                    if (y < f.H && f.Z[y, x] == Part.Body) Front = Math.Max(Front, x);
        }

        public int X0 { get; }
        public int X1 { get; }
        public int Y0 { get; }
        public int Y1 { get; }
        public int EyeY { get; }

        /// <summary>Of the face.</summary>
        public int Front { get; }

        /// <summary>The first dot of the body.</summary>
        public (int X, int Y)? Top { get; }

        /// <summary>The last dot of all.</summary>
        public (int X, int Y)? Low { get; }
    }
}
