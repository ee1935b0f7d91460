using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Everything at and below its object is one entry among others: figures never mix. Inside, parts sort by their own
/// orders; groups nest.
/// </summary>
public sealed class SortGroup : SortScope
{
    private Members? scope;

    public int Order { get; set; }

    /// <summary>It is sorted as if its object stood so much farther down the screen.</summary>
    public float Forward { get; set; }

    internal uint Number { get; } = Members.NextNumber();

    internal int Slot { get; set; }

    protected override void OnEnabled()
    {
        Join();
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        Leave();
        base.OnDisabled();
    }

    protected override void OnParentsChanged() => Rejoin();

    internal void Rejoin()
    {
        if (scope == null) return;
        Leave();
        Join();
    }

    private void Join()
    {
        scope = Find(Object, pastGroups: false, not: this);
        Slot = scope.Join(this);
    }

    private void Leave()
    {
        scope?.Leave(this);
        scope = null;
    }
}
