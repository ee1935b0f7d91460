namespace Lampwarren.Game.Core.Tables;

/// <summary>The light and the power of a lantern. Each power uses the columns "ab_" differently: src/Content/Tables/guide.md has a list.</summary>
public sealed class GearLanternData
{
    public int idx { get; set; }
    /// <summary>The Korean name of the region whose materials the lantern is made of.</summary>
    public string region { get; set; } = "";
    /// <summary>The index of the lantern in lists of lantern sprites.</summary>
    public int art_no { get; set; }
    /// <summary>Where the light begins to fade and ends: design pixels from the hero (86.4 per world unit). LanternBalance subtracts some.</summary>
    public int light_in { get; set; }
    public int light_out { get; set; }
    /// <summary>"bright" is 1 for a bright lantern, and "dark" is 1 for a dark one. The game doesn't use these marks.</summary>
    public int bright { get; set; }
    public int dark { get; set; }
    /// <summary>Colour of the light, for example "#ffb860".</summary>
    public string color { get; set; } = "";
    public float ab_chance { get; set; }
    /// <summary>The main strength of the power, often as a share of the hero's attack.</summary>
    public float ab_value { get; set; }
    /// <summary>The power takes effect once in this many attacks or other events.</summary>
    public int ab_every { get; set; }
    /// <summary>Duration in seconds.</summary>
    public float ab_time { get; set; }
    public float ab_range { get; set; }
    /// <summary>A second strength, for powers that have two effects.</summary>
    public float ab_value2 { get; set; }
    /// <summary>Grip on ice. With 0 the hero slides as usual, and with 1 he starts and stops five times as fast.</summary>
    public float ab_grip { get; set; }
}
