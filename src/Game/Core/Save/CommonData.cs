namespace Lampwarren.Game.Core.Save;

public sealed class CommonData
{
    /// <summary>The moment of the last write.</summary>
    public DateTime LastSaveTimeUtc = new(0, DateTimeKind.Utc);
    public long PlayTimeSeconds;
    /// <summary>How often a write was tried.</summary>
    public int SaveCount;
    public bool IsFirstPlay = true;
}
