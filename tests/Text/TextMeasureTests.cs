using Lampwarren.Engine.Text;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Text;

public sealed class TextMeasureTests : GameTest
{
    // The box is as wide as the second text. In the third, a '|' separates the expected lines.
    [Theory]
    // Korean and Latin words stay whole if a line has room for them.
    [InlineData("구리 광맥을 캐려면 더 단단한 곡괭이가 필요해요", "더 단단한 곡괭이가", "구리 광맥을 캐려면|더 단단한 곡괭이가|필요해요")]
    [InlineData("The lantern keeps the dark away", "keeps the dark", "The lantern|keeps the dark|away")]
    [InlineData("불빛을지키는사람들", "불빛을지", "불빛을지|키는사람|들")]
    // Japanese lines end between phrases if possible, and not within foreign words. No line begins with a closing bracket or ends with an opening one.
    [InlineData("カボチャのランプ", "カボチャのラン", "カボチャの|ランプ")]
    [InlineData("ランプの光をたよりに、ほら穴へ。", "たよりに、ほら穴へ。", "ランプの光を|たよりに、ほら穴へ。")]
    [InlineData("暗いほら穴の中で待っているよ", "暗いほら穴の中で", "暗いほら穴の中で|待っているよ")]
    [InlineData("これは「ひみつ」です", "「ひみつ", "これは|「ひみ|つ」です")]
    [InlineData("のこり300個です", "300個です", "のこり|300個です")]
    // Line breaks always end a line. Spaces at the end of a line have no width.
    [InlineData("one\ntwo   \n\nthree", "one two three", "one|two||three")]
    [InlineData("ヒスイ<wbr>インゴット", "ヒスイインゴッ", "ヒスイ|インゴット")]
    [InlineData("<nobr>하나 둘</nobr> <nobr>셋 넷</nobr>", "하나 둘 셋", "하나 둘|셋 넷")]
    public void LinesEndWhereReadersExpect(string text, string textAsWideAsBox, string expectedLines)
    {
        // Fonts differ between systems, so the width of the box comes from a text that just fits.
        var width = new TextBlock { Text = textAsWideAsBox, FontSize = 24 }.PreferredWidth + 1;
        var block = new TextBlock { Text = text, FontSize = 24, BoxSize = new Vector2(width, 200) };

        Assert.Equal(expectedLines, string.Join('|', block.GetLines()));
    }

    [Fact]
    public void LinesEndAtTheSameCharactersAtEveryFontSize()
    {
        const string text = "<size=50%>작은</size> 등불을 든 고양이 · The Lantern Keeper's cat, ランプをもったネコ 1,240";
        var small = new TextBlock { Text = text, FontSize = 11, BoxSize = new Vector2(110, 0) };
        var large = new TextBlock { Text = text, FontSize = 44, BoxSize = new Vector2(440, 0) };

        Assert.Equal(small.GetLines(), large.GetLines());
        Assert.Equal(small.PreferredHeight * 4, large.PreferredHeight, 0.01f);
        Assert.Equal(small.Measure(60).X * 4, large.Measure(240).X, 0.01f);
    }

    // The alignment goes from 0, on the left or below, to 1, on the right or above.
    [Theory]
    [InlineData(0, 1, 2)]
    [InlineData(0.5f, 0.5f, 1)]
    [InlineData(1, 0, 3)]
    public void AlignmentPlacesTheTextInItsBox(float across, float up, int lineCount)
    {
        const float FontSize = 20;
        // In font sizes: the height of a line, the distance from its top to its baseline, and the additional space between two lines.
        const float LineHeight = 1.15f, Ascent = 0.925f, Spacing = 0.25f;
        var block = new TextBlock
        {
            Text = string.Join('\n', Enumerable.Repeat("등불", lineCount)), FontSize = FontSize, LineGapPercentOfEm = 100 * Spacing,
            BoxSize = new Vector2(200, 300), Align = new Vector2(across, up),
        };

        var height = FontSize * (LineHeight * lineCount + Spacing * (lineCount - 1));
        Assert.Equal(height, block.PreferredHeight, 0.01f);
        // The position of a caret is on the baseline of its line.
        var firstCaret = block.GetCaretPosition(0);
        Assert.Equal((200 - block.PreferredWidth) * across, firstCaret.X, 0.01f);
        var textTop = (300 - height) * up + height;
        Assert.Equal(textTop - FontSize * Ascent, firstCaret.Y, 0.01f);
        // The first line has two characters and a line break, so the second one begins at index 3.
        if (lineCount > 1) Assert.Equal(firstCaret.Y - FontSize * (LineHeight + Spacing), block.GetCaretPosition(3).Y, 0.01f);
    }

    [Fact]
    public void IndexAndCaretPositionMatch()
    {
        var block = new TextBlock { Text = "고양이 cat\nネコ😀!", HasTags = false, BoxSize = new Vector2(400, 100) };

        for (var i = 0; i <= block.Text.Length; i++)
        {
            // This is the middle of the emoji, which has two 16-bit units.
            if (i == 11) continue;
            // This point is just inside of the character behind the caret.
            Assert.Equal(i, block.GetTextIndexAt(block.GetCaretPosition(i) + new Vector2(1, 3)));
        }
        Assert.Equal(0, new TextBlock().GetTextIndexAt(Vector2.One));
    }
}
