using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.World.Light;

/// <summary>Keeps the hero visible behind walls.</summary>
public sealed class HeroXray : Component
{
    public void Init(GameField f)
    {
    }
}
