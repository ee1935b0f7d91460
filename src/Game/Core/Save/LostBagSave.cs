namespace Lampwarren.Game.Core.Save;

/// <summary>The bag that the hero lost when he fainted.</summary>
public sealed class LostBagSave
{
    public float X;
    public float Y;
    public Dictionary<string, int> Mats = [];
    public List<GearItem> Gear = [];
}
