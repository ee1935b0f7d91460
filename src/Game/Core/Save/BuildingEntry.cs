/*
 * Keeps one building's state, which BuildingData.GetOrCreate stores under its Id.
 */
namespace Lampwarren.Game.Core.Save;

public sealed class BuildingEntry
{
    public int Id;
    public int Level;
    public BigInteger Invested;
    public BuildingUpgrade Upgrade = new();
}
