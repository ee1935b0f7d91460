using System.Globalization;
using System.Text;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>
/// Turns a text into items. Known tags: color, size, mark, nobr, wbr, space, sprite. They may cross each other; a closing
/// one without its opening one is left out, and what isn't a whole known tag is shown as it stands.
/// </summary>
internal ref struct TagReader
{
    private const int Deepest = 16;
    private readonly TextBlock block;
    private Nest<Pixel> tints, marks;
    private Nest<float> sizes;
    private int whole, wholes;
    private bool mayEnd;

    private TagReader(TextBlock block, Span<Pixel> tints, Span<Pixel> marks, Span<float> sizes)
    {
        this.block = block;
        this.tints = new Nest<Pixel>(tints);
        this.marks = new Nest<Pixel>(marks);
        this.sizes = new Nest<float>(sizes);
    }

    /// <summary>Returns how many items there are.</summary>
    public static int Read(TextBlock block, ref TextItem[] items) =>
        new TagReader(block, stackalloc Pixel[Deepest], stackalloc Pixel[Deepest], stackalloc float[Deepest])
            .ReadAll(ref items);

    private int ReadAll(ref TextItem[] items)
    {
        var text = block.Text;
        var count = 0;
        int before = 0, beforeWhole = 0;
        for (var at = 0; at < text.Length;)
        {
            var item = new TextItem { Source = at, Size = sizes.Top(block.Size), Mark = marks.Top(default) };
            item.Tinted = !tints.Empty;
            item.Tint = tints.Top(default);
            var character = 0;
            var length = block.Rich && text[at] == '<' ? ReadTag(text.AsSpan(at), ref item) : 0;
            if (length > 0)
            {
                at += length;
                if (item.Kind != TextItemKind.Picture && item.Kind != TextItemKind.Gap) continue;
                character = 'a'; // a picture keeps to its word
            }
            else
            {
                if (Rune.DecodeFromUtf16(text.AsSpan(at), out var rune, out length) != System.Buffers.OperationStatus.Done)
                    rune = Rune.ReplacementChar;
                at += length;
                character = rune.Value;
                if (Scripts.IsUnseen(character)) continue;
                item.Kind = character == '\n' ? TextItemKind.Break
                    : Scripts.IsSpace(character) ? TextItemKind.Space : TextItemKind.Glyph;
                if (item.Kind != TextItemKind.Break)
                {
                    item.Glyph = Fonts.Find(rune, block.Bold);
                    item.Advance = item.Glyph.Advance * item.Size;
                    if (count > 0 && Scripts.IsKerned(before) && Scripts.IsKerned(character)) Kern(ref items[count - 1], item);
                }
            }
            if (item.Kind != TextItemKind.Gap)
            {
                item.Before = EndBefore(before, character, item.Kind);
                if (whole > 0 && whole == beforeWhole && item.Before > LineEnd.Never)
                    item.Before = item.Before > LineEnd.Poor ? LineEnd.Poor : LineEnd.Never;
                if (mayEnd && before != 0) item.Before = LineEnd.Fair;
                mayEnd = false;
                before = character;
                beforeWhole = whole;
            }
            if (count == items.Length) Array.Resize(ref items, Math.Max(count * 2, Math.Min(text.Length, 16)));
            items[count++] = item;
        }
        return count;
    }

    private static void Kern(ref TextItem left, in TextItem right)
    {
        if (left.Glyph?.Face == right.Glyph!.Face && left.Size == right.Size)
            left.Advance += left.Glyph.Face.Kerning(left.Glyph.Id, right.Glyph.Id) * left.Size;
    }

    private static LineEnd EndBefore(int before, int character, TextItemKind kind)
    {
        if (before == 0 || kind is TextItemKind.Space or TextItemKind.Break) return LineEnd.Never;
        return Scripts.IsSpace(before) ? LineEnd.Good : Scripts.Between(before, character);
    }

    // Returns the tag's length, or 0 when there is none.
    private int ReadTag(ReadOnlySpan<char> text, ref TextItem item)
    {
        var end = text.IndexOf('>');
        if (end < 0) return 0;
        var tag = text[1..end];
        var known = tag switch
        {
            "nobr" => Keep(),
            "/nobr" => LetGo(),
            "wbr" => mayEnd = true,
            "/color" => tints.Pop(),
            "/size" => sizes.Pop(),
            "/mark" => marks.Pop(),
            _ when tag.StartsWith("color=") => ReadColor(tag[6..], out var tint) && tints.Push(tint),
            _ when tag.StartsWith("mark=") => ReadColor(tag[5..], out var mark) && marks.Push(mark),
            _ when tag.StartsWith("size=") => ReadSize(tag[5..], out var size) && sizes.Push(size),
            _ when tag.StartsWith("space=") => ReadGap(tag[6..], ref item),
            _ when tag.StartsWith("sprite name=\"") && tag[^1] == '"' && tag.Length > 14 => ReadPicture(tag[13..^1], ref item),
            _ => false,
        };
        return known ? end + 1 : 0;
    }

    private bool Keep()
    {
        whole = ++wholes;
        return true;
    }

    private bool LetGo()
    {
        whole = 0;
        return true;
    }

    private static bool ReadColor(ReadOnlySpan<char> text, out Pixel pixel)
    {
        var known = Color.TryParse(text, out var color);
        pixel = color.ToPixel();
        return known;
    }

    private readonly bool ReadSize(ReadOnlySpan<char> text, out float size)
    {
        var part = text.Length > 0 && text[^1] == '%';
        if (!ReadNumber(part ? text[..^1] : text, out size) || size <= 0) return false;
        if (part) size *= sizes.Top(block.Size) / 100;
        return true;
    }

    private static bool ReadGap(ReadOnlySpan<char> text, ref TextItem item)
    {
        if (!ReadNumber(text, out item.Advance)) return false;
        item.Kind = TextItemKind.Gap;
        return true;
    }

    private static bool ReadPicture(ReadOnlySpan<char> name, ref TextItem item)
    {
        item.Kind = TextItemKind.Picture;
        item.Picture = TextPictures.Find(name);
        if (item.Picture != null) item.Advance = item.Size * item.Picture.Size.X / item.Picture.Size.Y;
        return true;
    }

    private static bool ReadNumber(ReadOnlySpan<char> text, out float number) =>
        float.TryParse(text, NumberStyles.AllowDecimalPoint | NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number)
        && float.IsFinite(number);
}
