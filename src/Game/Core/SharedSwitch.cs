namespace Lampwarren.Game.Core;

/// <summary>A switch with several owners. It is on while at least one of them holds it, so no owner can switch it off for another.</summary>
public sealed class SharedSwitch
{
    private readonly List<object> owners = [];

    public bool IsOn => owners.Count > 0;

    public void Set(object owner, bool isHeld)
    {
        if (!isHeld) owners.Remove(owner);
        else if (!owners.Contains(owner)) owners.Add(owner);
    }

    public void TurnOffForAll() => owners.Clear();
}
