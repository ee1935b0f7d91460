using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Field.Loot;

/// <summary>The bag that stays where the hero fainted.</summary>
public sealed class FieldLostBag : Component
{
    public void Init(GameField field, SceneObject? root)
    {
    }
}
