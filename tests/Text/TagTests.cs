/*
 * Checks how TextBlock reads markup: which tags vanish from its lines, which stay as plain text,
 * and how sizes, gaps and images add to the preferred width. Widths are compared with those of
 * plain text measured by GetWidth, so the tests don't depend on the metrics of one font.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Text;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Text;

public sealed class TagTests : GameTest
{
    [Theory]
    [InlineData("{0}<size=13><color=#e0cdb8>/{1}</color></size>", "{0}/{1}")]
    [InlineData("<mark=#eaf3fb><color=#3a78b0> Moss </color></mark>", " Moss")]
    [InlineData("<color=#ffe27a><size=16>crossed</color></size>", "crossed")]
    [InlineData("a</size></color></mark></nobr>b", "ab")]
    [InlineData("a\u200b\r\ufeffb", "ab")]
    // Incomplete and unknown tags are shown as plain text.
    [InlineData("1 < 2 <b>x</b> <color=red>y", "1 < 2 <b>x</b> <color=red>y")]
    [InlineData("<size=-3>x<size=>y<size=NaN>z<", "<size=-3>x<size=>y<size=NaN>z<")]
    [InlineData("<color=#fff", "<color=#fff")]
    [InlineData("<sprite name=icon-gem>", "<sprite name=icon-gem>")]
    public void OnlyCompleteTagsAreRead(string text, string shown)
    {
        var block = new TextBlock { Text = text, IsWrapped = false };
        Assert.Equal(shown, string.Join('|', block.GetLines()));

        // The same block must now return the raw text, so changing HasTags has to replace the
        // lines computed above.
        block.HasTags = false;
        if (text.Contains('<')) Assert.Equal(text, string.Join('|', block.GetLines()));
    }

    [Fact]
    public void SizesCanBeNestedAndGapsAndImagesHaveAWidth()
    {
        // This image is twice as wide as it is high, so in a line it is as wide as two times the font size.
        InlineImages.SetSource(name => name == "icon-gem" ? new Sprite(name, new Texture(20, 10), Vector2.Zero, 1) : null);

        Assert.Equal(GetWidth("ab", 20), GetWidth("<size=20>ab</size>", 40), 0.01f);
        // The 50 % applies to the enclosing 20, not to the block's 40, so "ab" has size 10.
        // Closing the inner tag restores 20 for "c".
        Assert.Equal(GetWidth("ab", 10) + GetWidth("c", 20), GetWidth("<size=20><size=50%>ab</size>c</size>", 40), 0.01f);
        Assert.Equal(GetWidth("a", 20) + 34, GetWidth("<space=34>a", 20), 0.01f);
        Assert.Equal(GetWidth("a", 20) + 2 * 20, GetWidth("<sprite name=\"icon-gem\">a", 20), 0.01f);
        // An image that the source doesn't know takes no width, and its tag isn't shown as text.
        Assert.Equal(GetWidth("a", 20), GetWidth("<sprite name=\"icon-none\">a", 20), 0.01f);
        // The largest letter decides how high the line is: 1.15 times its font size.
        var mixed = new TextBlock { Text = "a<size=30>b</size>", FontSize = 20, IsWrapped = false };
        Assert.Equal(30 * 1.15f, mixed.PreferredHeight, 0.01f);
    }

    [Fact]
    public void DeepNestingIsSafe()
    {
        // Each of the 40 levels must be closed again, otherwise "b" would keep size 10 instead of
        // the block's 20.
        var text = string.Concat(Enumerable.Repeat("<size=10>", 40)) + "a" + string.Concat(Enumerable.Repeat("</size>", 40)) + "b";

        Assert.Equal(GetWidth("a", 10) + GetWidth("b", 20), GetWidth(text, 20), 0.01f);
    }

    private static float GetWidth(string text, float size) => new TextBlock { Text = text, FontSize = size }.PreferredWidth;
}
