namespace Lampwarren.Game.Core.Save;

public sealed class TrainData
{
    public Dictionary<string, int> Lv = [];
    /// <summary>Potions owned.</summary>
    public Dictionary<string, int> Pots = [];
    /// <summary>The two quick potion slots.</summary>
    public string?[] Slots = new string?[2];
    /// <summary>The slot that the next potion takes when both are full.</summary>
    public int Next;
}
