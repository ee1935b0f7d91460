using Lampwarren.Engine.Scenes;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Monsters;

/// <summary>The monsters of the whole field, near and far.</summary>
public sealed class MonsterSpawner : Component
{
    public void Init(WorldGrid world, SceneObject? unitRoot)
    {
    }
}
