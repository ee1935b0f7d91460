using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hazards;

/// <summary>What is dangerous in each region besides its monsters.</summary>
public sealed class FieldHazards : Component
{
    public void Init(GameField field, SceneObject? propRoot)
    {
    }
}
