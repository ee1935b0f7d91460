namespace Lampwarren.Engine.Ui;

/// <summary>What something asks of the layout it stands in, along one axis; what is left over goes by <paramref name="Flexible"/>.</summary>
public readonly record struct Wish(float Min, float Preferred, float Flexible = 0);
