using System.Buffers;
using System.Globalization;
using System.Text;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>
/// Splits a text into items and reads its tags: color, size, mark, nobr, wbr, space and sprite. Tags may overlap each other. A closing
/// tag without an opening one is skipped. Anything that isn't a complete known tag is shown as plain text.
/// </summary>
internal ref struct TagReader
{
    private const int MaxDepth = 16;
    private readonly TextBlock block;
    private Nest<Pixel> tints, highlights;
    private Nest<float> sizes;

    // All <nobr> tags are numbered. This is the number of the open tag, or 0, and the number of the last tag.
    private int openNobr, nobrCount;

    // True after <wbr>, which allows a line to end.
    private bool isAfterWbr;

    // The last character, or 0 at the beginning of the text, and the <nobr> tag around it.
    private int characterBefore, nobrBefore;

    private TagReader(TextBlock block, Span<Pixel> tints, Span<Pixel> marks, Span<float> sizes)
    {
        this.block = block;
        this.tints = new Nest<Pixel>(tints);
        this.highlights = new Nest<Pixel>(marks);
        this.sizes = new Nest<float>(sizes);
    }

    /// <summary>Reads the whole text of the block and returns the number of items.</summary>
    public static int Read(TextBlock block, ref TextItem[] items) =>
        new TagReader(block, stackalloc Pixel[MaxDepth], stackalloc Pixel[MaxDepth], stackalloc float[MaxDepth])
            .ReadAll(ref items);

    private int ReadAll(ref TextItem[] items)
    {
        var text = block.Text;
        var count = 0;
        for (var index = 0; index < text.Length;)
        {
            var item = new TextItem
            {
                SourceIndex = index, FontSize = sizes.GetTop(block.FontSize), Highlight = highlights.GetTop(default),
                HasTint = !tints.IsEmpty, Tint = tints.GetTop(default),
            };
            int character;
            var tagLength = block.HasTags && text[index] == '<' ? ReadTag(text.AsSpan(index), ref item) : 0;
            if (tagLength > 0)
            {
                index += tagLength;
                if (item.Kind != TextItemKind.Sprite && item.Kind != TextItemKind.Gap) continue;
                // An inline image counts as a letter, so that no line ends between it and its word.
                character = 'a';
            }
            else
            {
                var rune = ReadRune(text.AsSpan(index), out var length);
                index += length;
                character = rune.Value;
                if (Scripts.IsInvisible(character)) continue;
                SetCharacter(ref item, rune);
                var canKern = count > 0 && Scripts.HasKerning(characterBefore) && Scripts.HasKerning(character);
                if (canKern) Kern(ref items[count - 1], item);
            }
            if (item.Kind != TextItemKind.Gap) SetLineEnd(ref item, character);
            if (count == items.Length) Array.Resize(ref items, Math.Max(count * 2, Math.Min(text.Length, 16)));
            items[count] = item;
            count++;
        }
        return count;
    }

    private static Rune ReadRune(ReadOnlySpan<char> text, out int length) =>
        Rune.DecodeFromUtf16(text, out var rune, out length) == OperationStatus.Done ? rune : Rune.ReplacementChar;

    private readonly void SetCharacter(ref TextItem item, Rune character)
    {
        if (character.Value == '\n')
        {
            item.Kind = TextItemKind.Break;
            return;
        }
        item.Kind = Scripts.IsSpace(character.Value) ? TextItemKind.Space : TextItemKind.Glyph;
        item.Glyph = Fonts.FindGlyph(character, block.IsBold);
        item.Advance = item.Glyph.Advance * item.FontSize;
    }

    // Decides how well a line can end before the item, and remembers the item for the next one.
    private void SetLineEnd(ref TextItem item, int character)
    {
        item.LineEndBefore = GetLineEndBefore(characterBefore, character, item.Kind);
        // Within <nobr>, a line ends only when nothing else fits.
        if (openNobr > 0 && openNobr == nobrBefore && item.LineEndBefore > LineEnd.Never)
            item.LineEndBefore = item.LineEndBefore > LineEnd.Poor ? LineEnd.Poor : LineEnd.Never;
        if (isAfterWbr && characterBefore != 0) item.LineEndBefore = LineEnd.Fair;
        isAfterWbr = false;
        characterBefore = character;
        nobrBefore = openNobr;
    }

    private static void Kern(ref TextItem left, in TextItem right)
    {
        if (left.Glyph?.Face == right.Glyph!.Face && left.FontSize == right.FontSize)
            left.Advance += left.Glyph.Face.GetKerning(left.Glyph.Id, right.Glyph.Id) * left.FontSize;
    }

    private static LineEnd GetLineEndBefore(int before, int character, TextItemKind kind)
    {
        if (before == 0 || kind is TextItemKind.Space or TextItemKind.Break) return LineEnd.Never;
        return Scripts.IsSpace(before) ? LineEnd.Good : Scripts.GetLineEnd(before, character);
    }

    // Reads a tag at the beginning of the text. Returns its length, or 0 when there is no valid tag.
    private int ReadTag(ReadOnlySpan<char> text, ref TextItem item)
    {
        var end = text.IndexOf('>');
        if (end < 0) return 0;
        var tag = text[1..end];
        var isValid = tag switch
        {
            "nobr" => BeginNobr(),
            "/nobr" => EndNobr(),
            "wbr" => isAfterWbr = true,
            "/color" => tints.Pop(),
            "/size" => sizes.Pop(),
            "/mark" => highlights.Pop(),
            _ when tag.StartsWith("color=") => ReadColor(tag[6..], out var tint) && tints.Push(tint),
            _ when tag.StartsWith("mark=") => ReadColor(tag[5..], out var mark) && highlights.Push(mark),
            _ when tag.StartsWith("size=") => ReadSize(tag[5..], out var size) && sizes.Push(size),
            _ when tag.StartsWith("space=") => ReadGap(tag[6..], ref item),
            _ when tag.StartsWith("sprite name=\"") && tag[^1] == '"' && tag.Length > 14 => ReadSprite(tag[13..^1], ref item),
            _ => false,
        };
        return isValid ? end + 1 : 0;
    }

    private bool BeginNobr()
    {
        openNobr = ++nobrCount;
        return true;
    }

    private bool EndNobr()
    {
        openNobr = 0;
        return true;
    }

    private static bool ReadColor(ReadOnlySpan<char> text, out Pixel pixel)
    {
        var isValid = Color.TryParse(text, out var color);
        pixel = color.ToPixel();
        return isValid;
    }

    private readonly bool ReadSize(ReadOnlySpan<char> text, out float size)
    {
        var isPercent = text.Length > 0 && text[^1] == '%';
        if (!ReadNumber(isPercent ? text[..^1] : text, out size) || size <= 0) return false;
        if (isPercent) size *= sizes.GetTop(block.FontSize) / 100;
        return true;
    }

    private static bool ReadGap(ReadOnlySpan<char> text, ref TextItem item)
    {
        if (!ReadNumber(text, out item.Advance)) return false;
        item.Kind = TextItemKind.Gap;
        return true;
    }

    private static bool ReadSprite(ReadOnlySpan<char> name, ref TextItem item)
    {
        item.Kind = TextItemKind.Sprite;
        item.Sprite = InlineImages.FindSprite(name);
        if (item.Sprite != null) item.Advance = item.FontSize * item.Sprite.Size.X / item.Sprite.Size.Y;
        return true;
    }

    private static bool ReadNumber(ReadOnlySpan<char> text, out float number) =>
        float.TryParse(text, NumberStyles.AllowDecimalPoint | NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number)
        && float.IsFinite(number);
}
