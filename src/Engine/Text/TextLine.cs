namespace Lampwarren.Engine.Text;

/// <summary>Items from First up to End; the width leaves out blanks at the end.</summary>
internal struct TextLine
{
    public int First, End;
    public float Width, Size, Left, Baseline;
}
