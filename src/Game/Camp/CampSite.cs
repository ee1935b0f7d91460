using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Camp;

/// <summary>The camp with its stations.</summary>
public sealed class CampSite : Component
{
    public void Init(GameField field, SceneObject? root)
    {
    }
}
