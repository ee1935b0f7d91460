namespace Lampwarren.Game.Core.Save;

/// <summary>What was bought, and when the free rewards of the shop were last taken.</summary>
public sealed class ShopData
{
    public bool Starter;
    public bool Starlight;
    public bool Angel;
    [Passing] public bool SawStarlight;
    [Passing] public bool SawAngel;
    /// <summary>The bag pass.</summary>
    public bool Pass;
    /// <summary>Storage within reach everywhere.</summary>
    public bool Remote;
    public bool MinerLantern;
    public bool NoAds;
    /// <summary>Milliseconds since 1970-01-01 00:00 UTC.</summary>
    public double AdGemAt;
    public double AdFeatherAt;
    /// <summary>Transactions whose goods were given before the store heard of it.</summary>
    public List<string> Unconfirmed = [];
}
