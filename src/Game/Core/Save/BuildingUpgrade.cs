/*
 * Holds a building's tier and unlocked options; each new BuildingEntry creates its own.
 */
namespace Lampwarren.Game.Core.Save;

public sealed class BuildingUpgrade
{
    public int Tier;
    public List<int> UnlockedOptions = [];
}
