namespace Lampwarren.Engine.Ui;

/// <summary>Layouts settle all widths first, then all heights.</summary>
public enum Axis { X, Y }
