namespace Lampwarren.Engine.Drawing;

internal static class ShortLists
{
    /// <summary>Sorts a short list that is nearly sorted already. Items with the same order keep their sequence, and nothing is allocated.</summary>
    public static void SortByOrder<T>(List<T> list, Func<T, int> getOrder)
    {
        // Insertion sort: it is fast for a short list, and unlike the standard method it keeps the sequence of items with the same order.
        for (var i = 1; i < list.Count; i++)
        {
            var item = list[i];
            var index = i;
            for (; index > 0 && getOrder(list[index - 1]) > getOrder(item); index--) list[index] = list[index - 1];
            if (index != i) list[index] = item;
        }
    }
}
