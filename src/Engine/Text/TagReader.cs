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
    private const int MaxTagDepth = 16;
    private readonly TextBlock block;
    private TagStack<Pixel> tintTags, highlightTags;
    private TagStack<float> fontSizeTags;

    // All <nobr> tags are numbered. This is the number of the open tag, or 0.
    private int openNoBreakTagId;
    private int totalNoBreakTagCount;

    // True after <wbr>, which allows a line to end.
    private bool isAfterOptionalBreakTag;

    // The last character, or 0 at the beginning of the text.
    private int characterBefore;

    // The number of the <nobr> tag that contains the last character, or 0.
    private int noBreakTagIdOfCharacterBefore;

    private TagReader(TextBlock block, Span<Pixel> tints, Span<Pixel> marks, Span<float> sizes)
    {
        this.block = block;
        tintTags = new TagStack<Pixel>(tints);
        highlightTags = new TagStack<Pixel>(marks);
        fontSizeTags = new TagStack<float>(sizes);
    }

    /// <summary>Reads the whole text of the block and returns the number of items.</summary>
    public static int ReadItems(TextBlock block, ref TextItem[] items) =>
        new TagReader(block, stackalloc Pixel[MaxTagDepth], stackalloc Pixel[MaxTagDepth], stackalloc float[MaxTagDepth])
            .ReadAllItems(ref items);

    private int ReadAllItems(ref TextItem[] items)
    {
        var text = block.Text;
        var count = 0;
        for (var index = 0; index < text.Length;)
        {
            var item = new TextItem
            {
                IndexInTaggedText = index, FontSize = fontSizeTags.GetInnermost(block.FontSize), HighlightColor = highlightTags.GetInnermost(default),
                HasTint = !tintTags.IsEmpty, Tint = tintTags.GetInnermost(default),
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
                if (WritingSystems.IsZeroWidth(character)) continue;
                SetCharacter(ref item, rune);
                var canKern = count > 0 && WritingSystems.HasKerning(characterBefore) && WritingSystems.HasKerning(character);
                if (canKern) ApplyKerning(ref items[count - 1], item);
            }
            if (item.Kind != TextItemKind.Gap)
            {
                item.LineEndQualityBeforeItem = RateLineEndBefore(character, item.Kind);
                characterBefore = character;
                noBreakTagIdOfCharacterBefore = openNoBreakTagId;
                isAfterOptionalBreakTag = false;
            }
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
        item.Kind = WritingSystems.IsSpace(character.Value) ? TextItemKind.Space : TextItemKind.Glyph;
        item.Glyph = Fonts.FindGlyph(character, block.IsBold);
        item.AdvanceWidth = item.Glyph.AdvanceWidthInEms * item.FontSize;
    }

    private readonly LineEndQuality RateLineEndBefore(int character, TextItemKind kind)
    {
        if (characterBefore == 0) return LineEndQuality.Never;
        // The tag <wbr> allows a line to end here.
        if (isAfterOptionalBreakTag) return LineEndQuality.Fair;
        // A line ends after its spaces and its line break, not before them.
        if (kind is TextItemKind.Space or TextItemKind.Break) return LineEndQuality.Never;
        var quality = WritingSystems.IsSpace(characterBefore) ? LineEndQuality.Good : WritingSystems.GetLineEndQuality(characterBefore, character);
        // The numbers of the tags are equal if this character and the one before it are in the same <nobr> tag.
        var isWithinNoBreakTag = openNoBreakTagId > 0 && openNoBreakTagId == noBreakTagIdOfCharacterBefore;
        if (!isWithinNoBreakTag) return quality;
        // Within <nobr>, good and fair places for a line end become poor ones, and poor ones are forbidden.
        return quality > LineEndQuality.Poor ? LineEndQuality.Poor : LineEndQuality.Never;
    }

    private static void ApplyKerning(ref TextItem left, in TextItem right)
    {
        if (left.Glyph?.Face == right.Glyph!.Face && left.FontSize == right.FontSize)
            left.AdvanceWidth += left.Glyph.Face.GetKerningInEms(left.Glyph.Id, right.Glyph.Id) * left.FontSize;
    }

    // Reads a tag at the beginning of the text. Returns its length, or 0 when there is no valid tag.
    private int ReadTag(ReadOnlySpan<char> text, ref TextItem item)
    {
        var end = text.IndexOf('>');
        if (end < 0) return 0;
        var tag = text[1..end];
        const string spriteTag = "sprite name=\"";
        // Each of these methods applies the tag, and returns false if the tag isn't valid here.
        var isValid = tag switch
        {
            "nobr" => AcceptOpeningNoBreakTag(),
            "/nobr" => AcceptClosingNoBreakTag(),
            "wbr" => AcceptBreakTag(),
            "/color" => tintTags.AcceptClosingTag(),
            "/size" => fontSizeTags.AcceptClosingTag(),
            "/mark" => highlightTags.AcceptClosingTag(),
            _ when tag.StartsWith("color=") => TryReadColor(tag[6..], out var tint) && tintTags.AcceptOpeningTag(tint),
            _ when tag.StartsWith("mark=") => TryReadColor(tag[5..], out var mark) && highlightTags.AcceptOpeningTag(mark),
            _ when tag.StartsWith("size=") => TryReadFontSize(tag[5..], out var size) && fontSizeTags.AcceptOpeningTag(size),
            _ when tag.StartsWith("space=") => TryReadGap(tag[6..], ref item),
            _ when tag.StartsWith(spriteTag) && tag[^1] == '"' && tag.Length > spriteTag.Length + 1 => AcceptSpriteTag(tag[spriteTag.Length..^1], ref item),
            _ => false,
        };
        return isValid ? end + 1 : 0;
    }

    private bool AcceptOpeningNoBreakTag()
    {
        openNoBreakTagId = ++totalNoBreakTagCount;
        return true;
    }

    private bool AcceptClosingNoBreakTag()
    {
        openNoBreakTagId = 0;
        return true;
    }

    private bool AcceptBreakTag()
    {
        isAfterOptionalBreakTag = true;
        return true;
    }

    private static bool TryReadColor(ReadOnlySpan<char> text, out Pixel pixel)
    {
        var isValid = Color.TryParse(text, out var color);
        pixel = color.ToPixel();
        return isValid;
    }

    private readonly bool TryReadFontSize(ReadOnlySpan<char> text, out float size)
    {
        var isPercent = text.Length > 0 && text[^1] == '%';
        if (!TryReadNumber(isPercent ? text[..^1] : text, out size) || size <= 0) return false;
        if (isPercent) size *= fontSizeTags.GetInnermost(block.FontSize) / 100;
        return true;
    }

    private static bool TryReadGap(ReadOnlySpan<char> text, ref TextItem item)
    {
        if (!TryReadNumber(text, out item.AdvanceWidth)) return false;
        item.Kind = TextItemKind.Gap;
        return true;
    }

    private static bool AcceptSpriteTag(ReadOnlySpan<char> name, ref TextItem item)
    {
        item.Kind = TextItemKind.Sprite;
        item.Sprite = InlineImages.FindSprite(name);
        if (item.Sprite != null) item.AdvanceWidth = item.FontSize * item.Sprite.Size.X / item.Sprite.Size.Y;
        return true;
    }

    private static bool TryReadNumber(ReadOnlySpan<char> text, out float number) =>
        float.TryParse(text, NumberStyles.AllowDecimalPoint | NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number)
        && float.IsFinite(number);
}
