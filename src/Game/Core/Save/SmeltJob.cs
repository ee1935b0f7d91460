namespace Lampwarren.Game.Core.Save;

public sealed class SmeltJob
{
    public string Ingot = "";
    public int Count;
    /// <summary>Milliseconds since 1970-01-01 00:00 UTC.</summary>
    public double StartUtc;
    /// <summary>Time for one ingot.</summary>
    public float Seconds;
    /// <summary>Ore for one ingot.</summary>
    public int Ratio;
}
