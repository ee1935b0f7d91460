using Lampwarren.Engine.Assets;

namespace Lampwarren.Game.Monsters;

public sealed partial class MonsterSpawner
{
    /// <summary>The monsters that live in a region of the cave, and factors for their hit points and attacks.</summary>
    public sealed class Region
    {
        public string id = "camp";
        public Template[] mobs = [];
        public Template? elite;
        public Template[] slimes = [];
        public float hpMul = 1, atkMul = 1;
    }
}
