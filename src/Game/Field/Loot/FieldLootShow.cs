using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Field.Loot;

/// <summary>Shows what a monster or chest gave before it flies into the bag.</summary>
public sealed class FieldLootShow : Component
{
    public static FieldLootShow? Instance => null;

    public void LandAll()
    {
    }

    /// <summary>One entry of what is shown.</summary>
    public sealed class Reward
    {
        public string? Key;
        public int N;
        /// <summary>Already credited, only shown.</summary>
        public bool Given;

        public static Reward Mat(string key, int n) => new() { Key = key, N = n };

        public static Reward Feather(int n) => new() { N = n, Given = true };

        public static Reward Gem(int n) => new() { N = n, Given = true };
    }
}
