namespace Lampwarren.Engine.Text;

// Layout: splits the text into lines, and measures and places its characters.
public sealed partial class TextBlock
{
    // Height of the line above its baseline, in ems. Chosen so that capital letters are in the middle of the line.
    private const float AscentInEms = 0.925f;

    // A line in a language without spaces should be at least this full. If it would be shorter, it may end within a phrase.
    private const float MinLineWidthShare = 0.5f;

    // Allowed rounding error of a line's width, which is a sum of floats.
    private const float RoundingError = 0.01f;

    private TextItem[] items = [];
    private TextLine[] lines = [];
    private int itemCount, lineCount, characterCount, layoutVersion;
    private Vector2 unwrappedSize;

    /// <summary>Number of characters without tags. An inline image counts as one, and so does a line break.</summary>
    public int CharacterCount
    {
        get
        {
            EnsureParsed();
            return characterCount;
        }
    }

    public int LineCount
    {
        get
        {
            EnsureLaidOut();
            return lineCount;
        }
    }

    /// <summary>Width of the longest line when no line is wrapped.</summary>
    public float PreferredWidth
    {
        get
        {
            EnsureParsed();
            return unwrappedSize.X;
        }
    }

    /// <summary>Width and height of the text when no line is wrapped.</summary>
    internal Vector2 UnwrappedSize
    {
        get
        {
            EnsureParsed();
            return unwrappedSize;
        }
    }

    /// <summary>Height of the text when it is wrapped to the present box.</summary>
    public float PreferredHeight => Measure(BoxSize.X).Y;

    /// <summary>Returns the width and height of the text when it is wrapped to this width.</summary>
    public Vector2 Measure(float width)
    {
        EnsureParsed();
        var size = Vector2.Zero;
        for (var first = 0; first < itemCount;)
        {
            var line = GetNextLine(first, width);
            size.X = MathF.Max(size.X, line.Width);
            // Line spacing is in hundredths of the font size.
            size.Y += line.FontSize * NaturalLineHeightInEms + (first > 0 ? FontSize * LineGapPercentOfEm / 100 : 0);
            first = line.EndItemIndex;
        }
        return size;
    }

    /// <summary>Returns where the caret is at this index of <see cref="Text"/>: on the baseline, from the box's lower left corner.</summary>
    public Vector2 GetCaretPosition(int index)
    {
        EnsureLaidOut();
        // Tags such as <color> aren't items, so look for the first item at or behind the index.
        for (var lineIndex = 0; lineIndex < lineCount; lineIndex++)
        {
            ref var line = ref lines[lineIndex];
            for (var i = line.FirstItemIndex; i < line.EndItemIndex; i++)
                if (items[i].IndexInTaggedText >= index) return new Vector2(line.Left + items[i].LeftInLine, line.Baseline);
        }
        if (lineCount == 0)
        {
            // The text is empty, so return where its first character would be. If Align.Y is 0.5, for example, the middle of its line is at
            // "alignedY", the middle of the box. "upperEdge" and "baseline" are heights above alignedY, as multiples of the line's height.
            var alignedY = BoxSize.Y * Align.Y;
            var upperEdge = 1 - Align.Y;
            var baseline = upperEdge - AscentInEms / NaturalLineHeightInEms;
            return new Vector2(BoxSize.X * Align.X, alignedY + baseline * FontSize * NaturalLineHeightInEms);
        }
        ref var last = ref lines[lineCount - 1];
        ref var end = ref items[last.EndItemIndex - 1];
        return new Vector2(last.Left + end.LeftInLine + end.AdvanceWidth, last.Baseline);
    }

    /// <summary>Returns the index of <see cref="Text"/> nearest to this point, which is measured from the box's lower left corner.</summary>
    public int GetTextIndexAt(Vector2 point)
    {
        EnsureLaidOut();
        if (lineCount == 0) return 0;
        // Find the line, then its first character whose middle is to the right of the point.
        var lineIndex = 0;
        while (lineIndex < lineCount - 1 && point.Y < GetBottom(lines[lineIndex])) lineIndex++;
        ref var line = ref lines[lineIndex];
        for (var i = line.FirstItemIndex; i < line.EndItemIndex; i++)
            if (items[i].Kind == TextItemKind.Break || point.X < line.Left + items[i].LeftInLine + items[i].AdvanceWidth / 2) return items[i].IndexInTaggedText;
        // The point is behind the last character of the line. Return the end of the line: that is the beginning of the next line, or the end of the
        // text. If the line ends with a line break, the loop has already returned the index of this break.
        var isLastLine = line.EndItemIndex >= itemCount;
        return isLastLine ? Text.Length : items[line.EndItemIndex].IndexInTaggedText;
    }

    private static float GetBottom(in TextLine line) => line.Baseline - (NaturalLineHeightInEms - AscentInEms) * line.FontSize;

    /// <summary>Returns the text of each line, without tags and spaces at the end.</summary>
    internal IEnumerable<string> GetLines()
    {
        EnsureLaidOut();
        for (var lineIndex = 0; lineIndex < lineCount; lineIndex++)
        {
            var line = "";
            for (var i = lines[lineIndex].FirstItemIndex; i < lines[lineIndex].EndItemIndex; i++)
                if (items[i].Kind is TextItemKind.Glyph or TextItemKind.Space) line += Text[items[i].IndexInTaggedText];
            yield return line.TrimEnd();
        }
    }

    private void EnsureParsed()
    {
        if (isParsed && layoutVersion == Fonts.LayoutVersion) return;
        // The text or a font has changed.
        layoutVersion = Fonts.LayoutVersion;
        itemCount = TagReader.ReadItems(this, ref items);
        isParsed = true;
        isLaidOut = false;
        characterCount = 0;
        for (var i = 0; i < itemCount; i++)
            if (items[i].Kind != TextItemKind.Gap) characterCount++;
        unwrappedSize = Measure(float.PositiveInfinity);
    }

    private void EnsureLaidOut()
    {
        EnsureParsed();
        if (isLaidOut) return;
        isLaidOut = true;
        hasQuads = false;
        SplitIntoLines();
        PlaceLinesAndCharacters();
    }

    private void SplitIntoLines()
    {
        lineCount = 0;
        for (var first = 0; first < itemCount;)
        {
            if (lineCount == lines.Length) Array.Resize(ref lines, Math.Max(lineCount * 2, 1));
            lines[lineCount] = GetNextLine(first, BoxSize.X);
            first = lines[lineCount].EndItemIndex;
            lineCount++;
        }
    }

    private void PlaceLinesAndCharacters()
    {
        // Line spacing is in hundredths of the font size.
        var height = (lineCount - 1) * FontSize * LineGapPercentOfEm / 100;
        for (var lineIndex = 0; lineIndex < lineCount; lineIndex++) height += lines[lineIndex].FontSize * NaturalLineHeightInEms;
        // "top" is the upper edge of each line. Align is 0 for a text at the left or lower edge of its box, and 1 for the right or upper edge.
        var top = height + (BoxSize.Y - height) * Align.Y;
        for (var lineIndex = 0; lineIndex < lineCount; lineIndex++)
        {
            ref var line = ref lines[lineIndex];
            line.Baseline = top - line.FontSize * AscentInEms;
            line.Left = (BoxSize.X - line.Width) * Align.X;
            top -= line.FontSize * NaturalLineHeightInEms + FontSize * LineGapPercentOfEm / 100;
            var x = 0f;
            for (var i = line.FirstItemIndex; i < line.EndItemIndex; i++)
            {
                items[i].LeftInLine = x;
                x += items[i].AdvanceWidth;
            }
        }
    }

    // Returns the line that begins at this item. It ends at a line break or at the best place before the maximal width.
    private TextLine GetNextLine(int first, float maxWidth)
    {
        if (!IsWrapped) maxWidth = float.PositiveInfinity;
        var line = new TextLine { FirstItemIndex = first };
        // Copies of the line, as it was at the last good, fair and poor place to end it. EndItemIndex is 0 if there was no such place.
        TextLine good = default, fair = default, poor = default;
        var x = 0f;
        for (var i = first; i < itemCount; i++)
        {
            ref var item = ref items[i];
            if (item.Kind == TextItemKind.Break)
            {
                line.EndItemIndex = i + 1;
                if (line.FontSize == 0) line.FontSize = item.FontSize;
                return line;
            }
            // The line contains all items before this one. If it could end here, remember a copy.
            line.EndItemIndex = i;
            if (i > first && item.LineEndQualityBeforeItem == LineEndQuality.Good) good = line;
            if (i > first && item.LineEndQualityBeforeItem == LineEndQuality.Fair) fair = line;
            if (i > first && item.LineEndQualityBeforeItem == LineEndQuality.Poor) poor = line;
            x += item.AdvanceWidth;
            // Spaces at the end may stick out, unless a highlight makes them visible.
            if (item.Kind == TextItemKind.Space && item.HighlightColor.A == 0) continue;
            if (x > maxWidth + RoundingError && i > first)
            {
                // Prefer an end between words. But if that leaves the line rather empty, a fair end further to the right is better.
                var isFairBetter = fair.EndItemIndex > good.EndItemIndex && good.Width < MinLineWidthShare * maxWidth;
                if (good.EndItemIndex > 0 && !isFairBetter) return good;
                if (fair.EndItemIndex > 0) return fair;
                return poor.EndItemIndex > 0 ? poor : line;
            }
            line.Width = x;
            line.FontSize = MathF.Max(line.FontSize, item.FontSize);
        }
        line.EndItemIndex = itemCount;
        if (line.FontSize == 0) line.FontSize = FontSize;
        return line;
    }
}
