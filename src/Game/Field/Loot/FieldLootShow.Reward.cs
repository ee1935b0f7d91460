using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Field.Loot;

public sealed partial class FieldLootShow
{
    /// <summary>One entry of what is shown.</summary>
    public sealed class Reward
    {
        /// <summary>Null for feathers and gems.</summary>
        public string? Key;
        public int N;
        /// <summary>Shown in place of the material's picture.</summary>
        public Sprite? Art;
        /// <summary>Already credited, only shown.</summary>
        public bool Given;

        public static Reward Mat(string key, int n) => new() { Key = key, N = n };

        public static Reward Feather(int n) => new() { N = n, Art = Icon("wing-feather"), Given = true };

        public static Reward Gem(int n) => new() { N = n, Art = Icon("HUD_Icon_Goods_Gem"), Given = true };

        private static Sprite? Icon(string name) => AtlasManager.Instance.Find(name);
    }
}
