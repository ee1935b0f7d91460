namespace Lampwarren.Game.Core.Save;

/// <summary>An unopened chest of a beaten boss.</summary>
public sealed class BossChestSave
{
    /// <summary>Id of the boss.</summary>
    public string Id = "";
    public float X, Y;
    public BossLoot Loot = new();
}
