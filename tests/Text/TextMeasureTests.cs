using Lampwarren.Engine.Text;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Text;

public sealed class TextMeasureTests : GameTest
{
    [Theory]
    // Korean and Latin words stay whole as long as one fits.
    [InlineData("구리 광맥을 캐려면 더 단단한 곡괭이가 필요해요", 200, "구리 광맥을 캐려면|더 단단한 곡괭이가|필요해요")]
    [InlineData("The lantern keeps the dark away", 170, "The lantern|keeps the dark|away")]
    [InlineData("불빛을지키는사람들", 100, "불빛을지|키는사람|들")]
    // Japanese breaks anywhere, but no line begins with what closes or ends with what opens.
    [InlineData("ランプの光をたよりに、ほら穴へ。", 250, "ランプの光をたより|に、ほら穴へ。")]
    [InlineData("これは「ひみつ」です", 96, "これは|「ひみ|つ」です")]
    [InlineData("のこり300個です", 130, "のこり|300個です")]
    // Line breaks always count; blanks at the end of a line take no room.
    [InlineData("one\ntwo   \n\nthree", 400, "one|two||three")]
    [InlineData("<nobr>하나 둘</nobr> <nobr>셋 넷</nobr>", 110, "하나 둘|셋 넷")]
    public void LinesEndWhereReadersExpect(string text, float width, string expected)
    {
        var block = new TextBlock { Text = text, Size = 24, Box = new Vector2(width, 200) };

        Assert.Equal(expected, string.Join('|', block.Lines()));
    }
}
