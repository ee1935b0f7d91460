namespace Lampwarren.Engine.Text;

/// <summary>A line with the items from FirstItemIndex up to, but not including, EndItemIndex. Its width doesn't include spaces at the end.</summary>
internal struct TextLine
{
    public int FirstItemIndex, EndItemIndex;
    public float Width, FontSize, Left, Baseline;
}
