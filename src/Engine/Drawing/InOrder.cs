namespace Lampwarren.Engine.Drawing;

internal static class InOrder
{
    /// <summary>Sorts a short, mostly sorted list in place; equal ones keep their order, and nothing is allocated.</summary>
    public static void Sort<T>(List<T> list, Func<T, int> order)
    {
        for (var i = 1; i < list.Count; i++)
        {
            var one = list[i];
            var at = i;
            for (; at > 0 && order(list[at - 1]) > order(one); at--) list[at] = list[at - 1];
            if (at != i) list[at] = one;
        }
    }
}
