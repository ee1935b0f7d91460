using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Shrines.Blessing;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Shrines;

public sealed class FrostTests : ShrineTest
{
    [Fact]
    public void AHeartOfIceWakesForEverWhenAllStatuesFaceIt()
    {
        // In the middle of each shrine is a heart of ice. Each hit turns a statue by 90 degrees. After this many hits, the statues face the heart.
        int[][] hitsForStatues = [[1, 1, 3], [3, 3, 1, 1]];
        for (var i = 0; i < hitsForStatues.Length; i++)
        {
            var map = FieldShrineMaps.Frosts[i];
            foreach (var (statue, hitCount) in ListStatues(map).Zip(hitsForStatues[i]).ToArray())
            {
                Assert.DoesNotContain(map.Id, SavedCave.FrostAwake);
                TurnToHeart(statue, hitCount);
            }
            Assert.Contains(map.Id, SavedCave.FrostAwake);
            Assert.DoesNotContain(ListStatues(map), static s => s.CanHit);
            // The blessing protects the hero from heat waves as soon as both shrines are awake.
            Assert.Equal(i == 1, Field.Shrines!.HeatProof);
        }
        Assert.True(Game.RunUntil(static () => SceneTree.SceneRoot.GetInSelfOrChildren<BlessPopup>() != null, maxSeconds: 120));
        RestartGameFromSaveFile();
        Assert.True(Field.Shrines!.HeatProof);
        foreach (var map in FieldShrineMaps.Frosts)
        {
            HeroPosition = new Vector2(map.Ax, map.Ay);
            RunFrames();
            Assert.DoesNotContain(ListStatues(map), static s => s.CanHit || s.Targetable);
        }

        void TurnToHeart(FieldHazards.Hz statue, int hitCount)
        {
            HeroPosition = statue.HitPos + new Vector2(0, 1.5f);
            RunFrames();
            for (var hit = 0; hit < hitCount; hit++)
            {
                Assert.True(statue.Targetable);
                Assert.True(statue.CanHit);
                statue.Hit(damage: 1, big: false, HeroPosition);
                // A second hit right after the first doesn't turn the statue.
                Assert.False(statue.CanHit);
                Game.RunSeconds(0.4f);
            }
            // The statue faces the heart, so the hero no longer attacks it by himself.
            Assert.False(statue.Targetable);
        }
    }

    [Fact]
    public void AnUnfinishedShrineIsResetByARestart()
    {
        var map = FieldShrineMaps.Frosts[0];
        var before = GetAngles();
        // The hero goes to the middle of the shrine. A hit turns a statue.
        HeroPosition = new Vector2(map.Ax, map.Ay);
        RunFrames();
        ListStatues(map).First().Hit(damage: 1, big: false, HeroPosition);
        Assert.NotEqual(before, GetAngles());
        Game.RunSeconds(2);
        RestartGameFromSaveFile();
        Assert.Equal(before, GetAngles());

        float[] GetAngles() => [.. ListStatues(map).Select(static statue => statue.FacingAngle)];
    }

    private static IEnumerable<FieldHazards.Hz> ListStatues(FieldShrineMaps.Map map) => Field.Hazards!.All
        .Where(h => h is { Kind: FieldHazards.K.Statue, PuzzleDataOfStatue: not null } && map.Has((int)h.HitPos.X, (int)h.HitPos.Y));
}
