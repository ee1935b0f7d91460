using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hazards;

/// <summary>The shrine puzzles that open the gates of the late bosses.</summary>
public sealed class FieldShrines : Component
{
    public void Init(GameField field)
    {
    }

    /// <summary>While a cutscene shows its gate, where the hero really is.</summary>
    public bool CutHome(out Vector2 home)
    {
        home = default;
        return false;
    }
}
