using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.World.Light;

/// <summary>The dark of the cave and the lights in it.</summary>
public sealed class FieldDarkness : Component
{
    public void Init(GameField f)
    {
    }
}
