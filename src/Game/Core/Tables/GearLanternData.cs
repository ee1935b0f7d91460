namespace Lampwarren.Game.Core.Tables;

/// <summary>The light and the power of a lantern.</summary>
public sealed class GearLanternData
{
    public int idx { get; set; }
    public string region { get; set; } = "";
    public int art_no { get; set; }
    public int light_in { get; set; }
    public int light_out { get; set; }
    public int bright { get; set; }
    public int dark { get; set; }
    public string color { get; set; } = "";
    public float ab_chance { get; set; }
    public float ab_value { get; set; }
    public int ab_every { get; set; }
    public float ab_time { get; set; }
    public float ab_range { get; set; }
    public float ab_value2 { get; set; }

    /// <summary>How well the hero keeps his feet on ice.</summary>
    public float ab_grip { get; set; }
}
