namespace Lampwarren.Engine.Ui;

/// <summary>One of nine places: of text in its rectangle, of children in a layout, of a corner to hold on to.</summary>
public enum Align
{
    UpperLeft, UpperCentre, UpperRight,
    MiddleLeft, MiddleCentre, MiddleRight,
    LowerLeft, LowerCentre, LowerRight,
}
