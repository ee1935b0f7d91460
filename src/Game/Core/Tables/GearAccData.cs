namespace Lampwarren.Game.Core.Tables;

/// <summary>What an accessory does, and the pet that comes with it.</summary>
public sealed class GearAccData
{
    public int idx { get; set; }

    /// <summary>What sort of thing it is, as shown to the player.</summary>
    public string kind { get; set; } = "";

    /// <summary>The option that every piece has, and its value for one, two and three stars.</summary>
    public string fix { get; set; } = "";
    public List<float> fix_v { get; set; } = [];

    public string pet { get; set; } = "";
    public string skill { get; set; } = "";
    public string skill_type { get; set; } = "";
    public float every { get; set; }
    public float cd { get; set; }
    public float range { get; set; }

    /// <summary>The strength of the pet's skill for one, two and three stars.</summary>
    public List<float> v { get; set; } = [];

    public string rush_text { get; set; } = "";
}
