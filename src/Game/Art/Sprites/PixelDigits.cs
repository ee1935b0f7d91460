using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Sprites;

/// <summary>Draws numbers with digits of pixel art. The lower part of each digit has one colour, the upper part a lighter one.</summary>
public static class PixelDigits
{
    /// <summary>Height of a digit in pixels, without its rim.</summary>
    public const int DigitHeight = 11;

    private const int RimWidth = 2;

    // Each character has a slot of this size in the texture.
    private const int MaxDigitWidth = 7, SlotWidth = MaxDigitWidth + 2 * RimWidth, SlotHeight = DigitHeight + 2 * RimWidth;

    /// <summary>Height of the darker lower part of a digit, in pixels.</summary>
    private const int DarkBottomRowCount = 6;

    private const string Characters = "0123456789+-!";

    // The shapes of these characters, side by side and separated by "|".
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

    /// <summary>First column and width of each character in <see cref="Rows"/>.</summary>
    private static readonly (int Left, int Width)[] CharacterColumns = FindCharacterColumns();

    private static Texture DigitTexture => FxSprites.Get("px-digits", MakeSprite).Texture;

    public static bool CanWrite(ReadOnlySpan<char> text) => text.Length > 0 && !text.ContainsAnyExcept(Characters);

    /// <summary>Returns the width of the text in pixels, without the rim.</summary>
    public static int GetWidthWithoutRimPx(ReadOnlySpan<char> text)
    {
        var width = text.Length - 1;
        foreach (var c in text) width += CharacterColumns[Characters.IndexOf(c)].Width;
        return width;
    }

    /// <summary>Draws a text with its centre at a point of the world. All of its characters must be accepted by <see cref="CanWrite"/>.</summary>
    /// <param name="pixelSize">Size of one pixel in world units.</param>
    public static void Draw(DrawList list, ReadOnlySpan<char> text, Vector2 middle, float pixelSize, Color color, Color rimColor)
    {
        // For each character, the texture contains a rim and, above it, a digit. The upper part of a digit gets a lighter colour than the lower part.
        var (texture, upperColor) = (DigitTexture, Color.Lerp(color, Color.White, 0.55f).WithAlpha(color.A));
        var start = middle - new Vector2(GetWidthWithoutRimPx(text), DigitHeight) * (pixelSize / 2);
        // First draw all rims, then all digits: a rim would cover a part of the digit beside it.
        foreach (var isRim in (ReadOnlySpan<bool>)[true, false])
        {
            var x = start.X;
            foreach (var c in text)
            {
                var index = Characters.IndexOf(c);
                var width = CharacterColumns[index].Width;
                var slotLeft = index * SlotWidth;
                if (isRim)
                {
                    DrawPart(slotLeft, 0, width + 2 * RimWidth, SlotHeight, x - RimWidth * pixelSize, start.Y - RimWidth * pixelSize, rimColor);
                }
                else
                {
                    const int DigitBottom = SlotHeight + RimWidth;
                    DrawPart(slotLeft + RimWidth, DigitBottom, width, DarkBottomRowCount, x, start.Y, color);
                    DrawPart(slotLeft + RimWidth, DigitBottom + DarkBottomRowCount, width, DigitHeight - DarkBottomRowCount,
                        x, start.Y + DarkBottomRowCount * pixelSize, upperColor);
                }
                x += (width + 1) * pixelSize;
            }
        }

        // Draws the part of the texture that begins at (left, bottom), so that its lower left corner is at (x, y) in the world.
        void DrawPart(int left, int bottom, int width, int height, float x, float y, Color tint)
        {
            var (w, h) = ((float)texture.Width, (float)texture.Height);
            list.DrawTexture(texture, new Rect(left / w, bottom / h, width / w, height / h),
                new Rect(x, y, width * pixelSize, height * pixelSize), Matrix3x2.Identity, tint);
        }
    }

    private static (int Left, int Width)[] FindCharacterColumns()
    {
        var columns = new (int, int)[Characters.Length];
        var left = 0;
        // The first row contains a part such as " ##### " for each character, separated by "|".
        var parts = Rows[0].Split('|');
        for (var i = 0; i < columns.Length; i++)
        {
            columns[i] = (left, parts[i].Length);
            left += parts[i].Length + 1;
        }
        return columns;
    }

    private static Sprite MakeSprite()
    {
        // Y points up. The lower half of the texture contains the rims, and the upper half, from SlotHeight on, the digits.
        var texture = new Texture(Characters.Length * SlotWidth, 2 * SlotHeight, "digits") { IsSmooth = false };
        for (var i = 0; i < Characters.Length; i++)
        {
            for (var y = 0; y < SlotHeight; y++)
            {
                for (var x = 0; x < SlotWidth; x++)
                {
                    if (IsDigitPixel(i, x - RimWidth, y - RimWidth)) texture[i * SlotWidth + x, SlotHeight + y] = Pixel.White;
                    else if (IsRimPixel(i, x - RimWidth, y - RimWidth)) texture[i * SlotWidth + x, y] = Pixel.White;
                }
            }
        }
        return new Sprite("digits", texture, Vector2.Zero, 1);
    }

    private static bool IsDigitPixel(int index, int x, int y) =>
        x >= 0 && x < CharacterColumns[index].Width && y is >= 0 and < DigitHeight && Rows[DigitHeight - 1 - y][CharacterColumns[index].Left + x] == '#';

    private static bool IsRimPixel(int index, int x, int y)
    {
        for (var dy = -RimWidth; dy <= RimWidth; dy++)
            for (var dx = Math.Abs(dy) - RimWidth; dx <= RimWidth - Math.Abs(dy); dx++)
                if (IsDigitPixel(index, x + dx, y + dy)) return true;
        return false;
    }
}
