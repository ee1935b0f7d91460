namespace Lampwarren.Game.Core.Platform;

/// <summary>A parameter of an event. Its value is a whole number, a real number or a text.</summary>
public readonly record struct TelemetryParam
{
    public TelemetryParam(string name, long value) => (Name, Value) = (name, value);

    public TelemetryParam(string name, double value) => (Name, Value) = (name, value);

    public TelemetryParam(string name, string value) => (Name, Value) = (name, value);

    public string Name { get; }

    public object Value { get; }
}
