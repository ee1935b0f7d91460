namespace Lampwarren.Game.Rules.Gear;

/// <summary>Writes the texts of the player's language into the loaded gear rows.</summary>
public static class GearText
{
    /// <summary>Runs one pass over all rows now.</summary>
    public static void Apply()
    {
    }
}
