namespace Lampwarren.Engine.Ui;

/// <summary>Layouts determine all widths (X) before all heights (Y).</summary>
public enum Axis { X, Y }
