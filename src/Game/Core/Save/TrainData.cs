namespace Lampwarren.Game.Core.Save;

/// <summary>Training levels and potions.</summary>
public sealed class TrainData
{
    /// <summary>Levels of the trainings, by their id.</summary>
    public Dictionary<string, int> Lv = [];
    /// <summary>Numbers of owned potions, by their id.</summary>
    public Dictionary<string, int> Pots = [];
    /// <summary>Ids of the potions in the two quick slots. Null is an empty slot.</summary>
    public string?[] Slots = new string?[2];
    /// <summary>Index of the quick slot that the next potion replaces if both are full.</summary>
    public int Next;
}
