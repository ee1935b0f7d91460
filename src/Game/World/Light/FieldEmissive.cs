using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.World.Light;

/// <summary>Ores and lava that glow in the dark.</summary>
public sealed class FieldEmissive : Component
{
    public void Init(GameField f)
    {
    }
}
