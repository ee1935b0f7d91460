namespace Lampwarren.Game.Core;

/// <summary>A switch that is on while anybody holds it: who lets go frees only himself.</summary>
public sealed class Holders
{
    private readonly List<object> who = [];

    public bool Any => who.Count > 0;

    public void Set(object owner, bool on)
    {
        if (!on) who.Remove(owner);
        else if (!who.Contains(owner)) who.Add(owner);
    }

    public void Clear() => who.Clear();
}
