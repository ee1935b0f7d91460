/*
 * Builds the object tree of a shot: a root that carries the sort group and the MonsterShot
 * component, with one child object for each sprite.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Monsters.Attacks;

/// <summary>The template of all shots. A shot gets its look when it is thrown.</summary>
[Template(Address)]
public sealed class MonsterShotTemplate : ITemplate
{
    public const string Address = "MonsterShot";

    public static SceneObject Build()
    {
        var shot = new SceneObject(Address);
        shot.Add<SortGroup>(static g => g.DrawOrder = DrawOrders.Figures);
        // MonsterShot.Draw moves the root along the ground and lifts only the body, through its
        // local position, so the shadow must stay a separate child.
        shot.Add(new MonsterShot
        {
            shadow = new SceneObject("Shadow", shot).Add<SpriteView>(static s => s.DrawOrder = -1),
            body = new SceneObject("Body", shot).Add<SpriteView>(),
        });
        return shot;
    }
}
