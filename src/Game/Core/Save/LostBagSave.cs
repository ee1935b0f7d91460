namespace Lampwarren.Game.Core.Save;

public sealed class LostBagSave
{
    public float X;
    public float Y;
    public Dictionary<string, int> Mats = [];
    public List<GearItem> Gear = [];
}
