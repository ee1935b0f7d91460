namespace Lampwarren.Game.Core.Save;

/// <summary>What the player has bought, and when the shop's free rewards were last taken.</summary>
public sealed class ShopData
{
    public bool Starter;
    public bool Starlight;
    public bool Angel;
    /// <summary>Whether the shop has shown the pack to the player.</summary>
    [Minor] public bool SawStarlight;
    [Minor] public bool SawAngel;
    /// <summary>Whether the player has the bag pass.</summary>
    public bool Pass;
    /// <summary>Whether the player can use the camp's storage from everywhere.</summary>
    public bool Remote;
    public bool MinerLantern;
    public bool NoAds;
    /// <summary>When the free gems and feathers were last taken, in milliseconds since 1970-01-01 00:00 UTC.</summary>
    public double AdGemAt;
    public double AdFeatherAt;
    /// <summary>Ids of the purchases whose goods the player has received, but which aren't confirmed to the store yet.</summary>
    public List<string> Unconfirmed = [];
}
