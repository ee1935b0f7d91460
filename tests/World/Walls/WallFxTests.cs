using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Walls;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.World.Walls;

public sealed class WallFxTests : GameTest
{
    private static readonly CellPos Cell = new(10, 20);

    [Fact]
    public void EachWallEffectHasItsOwnParticles()
    {
        // Without a FieldFx nothing happens.
        WallFx.Break(Cell, WallType.Lava);
        var fx = SceneTree.SceneRoot.Add<FieldFx>();
        Assert.Equal(6, CountParticles(() => WallFx.Hit(Cell, WallType.Dirt, Vector2.UnitX)));
        Assert.Equal(24, CountParticles(() => WallFx.Break(Cell, WallType.Dirt)));
        Assert.Equal(40, CountParticles(() => WallFx.Break(Cell, WallType.Lava)));
        Assert.Equal(10, CountParticles(() => WallFx.Clank(Cell, WallType.Rock, heroPos: default)));
        // Clank makes nine sparks and one chip. The sparks start at the corner of the wall that is nearest to the hero, the chip in the middle.
        Assert.Equal(9, CountParticlesAt(10.08f, 20.33f));
        Assert.Equal(1, CountParticlesAt(Cell.Center.X, Cell.Center.Y));

        int CountParticlesAt(float x, float y) => fx.Object.Children.Count(c => c.IsActive && Vector2.Distance(c.WorldPosition, new Vector2(x, y)) < 0.02f);

        int CountParticles(Action effect)
        {
            // Wait until the particles of the effect before have ended.
            Game.RunSeconds(2);
            effect();
            return fx.Object.Children.Count(static c => c.IsActive);
        }
    }
}
