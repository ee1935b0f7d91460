namespace Lampwarren.Engine.Ui;

/// <summary>The size that an element asks for in a layout, along one axis.</summary>
/// <param name="Min">The element gets at least this length.</param>
/// <param name="Preferred">Length when there is enough room.</param>
/// <param name="FreeRoomShare">Share of the remaining room that it gets, in proportion to its siblings.</param>
public readonly record struct LengthRequest(float Min, float Preferred, float FreeRoomShare = 0);
