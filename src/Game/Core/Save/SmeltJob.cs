namespace Lampwarren.Game.Core.Save;

/// <summary>Ingots that a slot of the furnace is making.</summary>
public sealed class SmeltJob
{
    /// <summary>Key of the ingot's material.</summary>
    public string Ingot = "";
    public int Count;
    /// <summary>When the work began, in milliseconds since 1970-01-01 00:00 UTC.</summary>
    public double StartUtc;
    /// <summary>Seconds that one ingot takes.</summary>
    public float Seconds;
    /// <summary>Number of ores that one ingot needs.</summary>
    public int Ratio;
}
