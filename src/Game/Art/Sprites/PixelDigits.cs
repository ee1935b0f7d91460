using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Sprites;

/// <summary>Painted numbers: two colours, one above the other, within a dark rim.</summary>
public static class PixelDigits
{
    /// <summary>Dots from the bottom to the top of a digit, without its rim.</summary>
    public const int Height = 11;

    /// <summary>Dots that the rim is wide.</summary>
    private const int Rim = 2;

    private const int Widest = 7, Cell = Widest + 2 * Rim, Tall = Height + 2 * Rim;

    /// <summary>The lower colour fills so many dots.</summary>
    private const int Lower = 6;

    private const string Characters = "0123456789+-!";

    // All characters side by side, from the top.
    private static readonly string[] Rows =
    [
        " ##### | ##| ##### | ##### |   ### |#######| ##### |#######| ##### | ##### |      |     |###",
        "#######|###|#######|#######|  #### |#######|#######|#######|#######|#######|      |     |###",
        "##   ##|###|##   ##|##   ##|  #### |##     |##   ##|     ##|##   ##|##   ##|  ##  |     |###",
        "##   ##| ##|##   ##|     ##| ## ## |##     |##     |    ###|##   ##|##   ##|  ##  |     |###",
        "##   ##| ##|    ###|   ### | ## ## |###### |###### |    ## |#######|##   ##|######|#####|###",
        "##   ##| ##|   ### |   ### |##  ## |#######|#######|   ### | ##### |#######|######|#####|###",
        "##   ##| ##|  ###  |     ##|##  ## |     ##|##   ##|   ##  |##   ##| ######|  ##  |     |## ",
        "##   ##| ##| ###   |##   ##|#######|     ##|##   ##|  ###  |##   ##|     ##|  ##  |     |   ",
        "##   ##| ##|###    |##   ##|#######|##   ##|##   ##|  ##   |##   ##|##   ##|      |     |## ",
        "#######| ##|#######|#######|    ## |#######|#######|  ##   |#######|#######|      |     |## ",
        " ##### | ##|#######| ##### |    ## | ##### | ##### |  ##   | ##### | ##### |      |     |## ",
    ];

    private static readonly (int Left, int Width)[] Places = FindPlaces();

    /// <summary>The digits in the upper half, their rims in the lower one.</summary>
    private static Texture Picture => FxSprites.Get("px-digits", Make).Texture;

    /// <summary>Whether every character has a picture.</summary>
    public static bool CanWrite(ReadOnlySpan<char> text) => text.Length > 0 && !text.ContainsAnyExcept(Characters);

    /// <summary>In dots, without the rim.</summary>
    public static int WidthOf(ReadOnlySpan<char> text)
    {
        var width = text.Length - 1;
        foreach (var c in text) width += Places[Characters.IndexOf(c)].Width;
        return width;
    }

    /// <param name="list">Takes the pictures.</param>
    /// <param name="text">See <see cref="CanWrite"/>.</param>
    /// <param name="middle">In the world.</param>
    /// <param name="dot">Size of a dot in the world.</param>
    /// <param name="color">The lower colour; the upper one is lighter.</param>
    /// <param name="rim">Around them.</param>
    public static void Draw(DrawList list, ReadOnlySpan<char> text, Vector2 middle, float dot, Color color, Color rim)
    {
        var (picture, light) = (Picture, Color.Lerp(color, Color.White, 0.55f).WithAlpha(color.A));
        var start = middle - new Vector2(WidthOf(text), Height) * (dot / 2);
        // A rim reaches under the digit beside it.
        for (var pass = 0; pass < 2; pass++)
        {
            var x = start.X;
            foreach (var c in text)
            {
                var index = Characters.IndexOf(c);
                var width = Places[index].Width;
                if (pass == 0) Put(index * Cell, 0, width + 2 * Rim, Tall, x - Rim * dot, start.Y - Rim * dot, rim);
                else
                {
                    Put(index * Cell + Rim, Tall + Rim, width, Lower, x, start.Y, color);
                    Put(index * Cell + Rim, Tall + Rim + Lower, width, Height - Lower, x, start.Y + Lower * dot, light);
                }
                x += (width + 1) * dot;
            }
        }

        void Put(int left, int bottom, int width, int height, float x, float y, Color tint)
        {
            var (w, h) = ((float)picture.Width, (float)picture.Height);
            list.Picture(picture, new Rect(left / w, bottom / h, width / w, height / h),
                new Rect(x, y, width * dot, height * dot), Matrix3x2.Identity, tint);
        }
    }

    private static (int Left, int Width)[] FindPlaces()
    {
        var places = new (int, int)[Characters.Length];
        var left = 0;
        var parts = Rows[0].Split('|');
        for (var i = 0; i < places.Length; i++)
        {
            places[i] = (left, parts[i].Length);
            left += parts[i].Length + 1;
        }
        return places;
    }

    private static Sprite Make()
    {
        var texture = new Texture(Characters.Length * Cell, 2 * Tall, "digits") { IsSmooth = false };
        for (var i = 0; i < Characters.Length; i++)
        {
            for (var y = 0; y < Tall; y++)
            {
                for (var x = 0; x < Cell; x++)
                {
                    if (Filled(i, x - Rim, y - Rim)) texture[i * Cell + x, Tall + y] = Pixel.White;
                    else if (Near(i, x - Rim, y - Rim)) texture[i * Cell + x, y] = Pixel.White;
                }
            }
        }
        return new Sprite("digits", texture, Vector2.Zero, 1);
    }

    private static bool Filled(int index, int x, int y) =>
        x >= 0 && x < Places[index].Width && y is >= 0 and < Height && Rows[Height - 1 - y][Places[index].Left + x] == '#';

    private static bool Near(int index, int x, int y)
    {
        for (var dy = -Rim; dy <= Rim; dy++)
            for (var dx = Math.Abs(dy) - Rim; dx <= Rim - Math.Abs(dy); dx++)
                if (Filled(index, x + dx, y + dy)) return true;
        return false;
    }
}
