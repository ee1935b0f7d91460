namespace Lampwarren.Game.Core.Tables;

/// <summary>An accessory and its pet. Lists of numbers contain one value each for one, two and three stars.</summary>
public sealed class GearAccData
{
    public int idx { get; set; }
    /// <summary>The kind of accessory as shown to the player, such as "Hairpin".</summary>
    public string kind { get; set; } = "";
    /// <summary>Id and values of the option that the accessory always has.</summary>
    public string fix { get; set; } = "";
    public List<float> fix_v { get; set; } = [];
    /// <summary>The boss that the pet looks like.</summary>
    public string pet { get; set; } = "";
    public string skill { get; set; } = "";
    /// <summary>What the pet does: "heal", "double" (more ore), "star" (throws stars) or "thorn" (raises thorns around a hero who was hit).</summary>
    public string skill_type { get; set; } = "";
    /// <summary>Seconds between two uses of the skill.</summary>
    public float every { get; set; }
    /// <summary>For thorns: the cooldown in seconds and the reach in cells.</summary>
    public float cd { get; set; }
    public float range { get; set; }
    /// <summary>Strength of the pet's skill.</summary>
    public List<float> v { get; set; } = [];
    /// <summary>The pet shouts this when it attacks.</summary>
    public string rush_text { get; set; } = "";
}
