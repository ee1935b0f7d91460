namespace Lampwarren.Engine.Drawing;

/// <summary>Takes the entries of one camera or group, to be sorted by order, ground y and creation.</summary>
public sealed class SortList
{
    /// <param name="owner">Draws the entry when its turn comes.</param>
    /// <param name="order">Lower orders are drawn first.</param>
    /// <param name="groundY">In the world; within an order, higher ones are drawn first.</param>
    /// <param name="part">Handed back to <see cref="Drawable.Draw"/>; entries alike in all else keep their call order.</param>
    public void Add(Drawable owner, int order, float groundY, int part = 0)
    {
    }
}
