using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Shrines.Blessing;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Shrines;

public sealed class FrostTests : ShrineTest
{
    [Fact]
    public void StatuesTurnedToTheHeartWakeItForGood()
    {
        // Right, down, left and up.
        int[][] turns = [[1, 1, 3], [3, 3, 1, 1]];
        for (var i = 0; i < turns.Length; i++)
        {
            var map = FieldShrineMaps.Frosts[i];
            foreach (var (statue, n) in Statues(map).Zip(turns[i]).ToArray())
            {
                Assert.DoesNotContain(map.Id, Saved.FrostAwake);
                HeroPosition = statue.HitPos + new Vector2(0, 1.5f);
                RunFrames();
                for (var blow = 0; blow < n; blow++)
                {
                    Assert.True(statue.Targetable && statue.CanHit);
                    statue.Hit(1, false, HeroPosition);
                    // A second blow so soon doesn't turn it.
                    Assert.False(statue.CanHit);
                    Game.RunSeconds(0.4f);
                }
                Assert.False(statue.Targetable);
            }
            Assert.Contains(map.Id, Saved.FrostAwake);
            Assert.DoesNotContain(Statues(map), static s => s.CanHit);
            Assert.Equal(i == 1, Field.Shrines!.HeatProof);
        }
        Assert.True(Game.RunUntil(static () => SceneTree.Scene.GetInSelfOrChildren<BlessPopup>() != null, 120));
        Kill();
        Assert.True(Field.Shrines!.HeatProof);
        foreach (var map in FieldShrineMaps.Frosts)
        {
            HeroPosition = new Vector2(map.Ax, map.Ay);
            RunFrames();
            Assert.DoesNotContain(Statues(map), static s => s.CanHit || s.Targetable);
        }
    }

    [Fact]
    public void AnUnfinishedShrineStandsAsAtFirstAfterARestart()
    {
        var map = FieldShrineMaps.Frosts[0];
        var before = Statues(map).Select(static s => s.Ang).ToArray();
        HeroPosition = new Vector2(map.Ax, map.Ay);
        RunFrames();
        Statues(map).First().Hit(1, false, HeroPosition);
        Assert.NotEqual(before, Statues(map).Select(static s => s.Ang));
        Game.RunSeconds(2);
        Kill();
        Assert.Equal(before, Statues(map).Select(static s => s.Ang));
    }

    private static IEnumerable<FieldHazards.Hz> Statues(FieldShrineMaps.Map map) => Field.Hazards!.All
        .Where(h => h is { Kind: FieldHazards.K.Statue, RotOf: not null } && map.Has((int)h.HitPos.X, (int)h.HitPos.Y));
}
