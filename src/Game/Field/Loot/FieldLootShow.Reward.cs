using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Field.Loot;

// The rewards that other classes ask FieldLootShow to show.
public sealed partial class FieldLootShow
{
    public sealed class Reward
    {
        /// <summary>Key of the material; null for feathers and gems.</summary>
        public string? Key;
        public int N;
        /// <summary>Sprite that is shown instead of the material's icon.</summary>
        public Sprite? Art;
        /// <summary>True when the player already has the reward, so that it is only shown and not added to the bag.</summary>
        public bool Given;

        public static Reward Mat(string key, int n) => new() { Key = key, N = n };

        public static Reward Feather(int n) => new() { N = n, Art = FindSprite("wing-feather"), Given = true };

        public static Reward Gem(int n) => new() { N = n, Art = FindSprite("HUD_Icon_Goods_Gem"), Given = true };

        private static Sprite? FindSprite(string name) => AtlasManager.Instance.Find(name);
    }
}
