using Lampwarren.Engine.Assets;

namespace Lampwarren.Game.Monsters;

public sealed partial class MonsterSpawner
{
    /// <summary>Who lives in a region of the world, and how strong the region makes them.</summary>
    public sealed class Region
    {
        public string id = "camp";
        public Template[] mobs = [];
        public Template? elite;
        public Template[] slimes = [];
        public float hpMul = 1, atkMul = 1;
    }
}
