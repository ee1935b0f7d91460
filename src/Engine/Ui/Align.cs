namespace Lampwarren.Engine.Ui;

/// <summary>One of nine positions: for text in its rectangle, for children in a layout, or for a rectangle in its parent.</summary>
public enum Align
{
    UpperLeft, UpperCentre, UpperRight,
    MiddleLeft, MiddleCentre, MiddleRight,
    LowerLeft, LowerCentre, LowerRight,
}
