namespace Lampwarren.Game.Core.Save;

public sealed class BossChestSave
{
    public string Id = "";
    public float X;
    public float Y;
    public BossLoot Loot = new();
}
