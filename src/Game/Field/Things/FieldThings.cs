using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Field.Things;

/// <summary>The nests and chests of the cave.</summary>
public sealed class FieldThings : Component
{
    public void Init(GameField field, SceneObject? propRoot)
    {
    }
}
