using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Shrines.Blessing;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Shrines;

public sealed class ForestTests : ShrineTest
{
    [Fact]
    public void ClearingAndWakingBothShrinesGivesTheBlessing()
    {
        foreach (var map in FieldShrineMaps.Shrines)
        {
            GoToShrine(map);
            // The hero can't wake the shrine while there are bushes around it.
            Assert.False(Field.Shrines!.NearShrine);
            AttackAll(ListBushes(map));
            // To clear the bushes away, the hero has gone to each of them. Now he returns to the shrine.
            GoToShrine(map);
            var camp = Field.Camp!;
            // Now a button appears, 2.37 cells above the position of the shrine.
            Assert.Equal(CampSite.Act.Shrine, camp.CurrentAct());
            AssertNear(new Vector2(map.Ax, map.Ay + 2.37f), camp.Spot(CampSite.Act.Shrine), 0.01f);
            // The blessing protects the hero from sandstorms only when both shrines are awake.
            Assert.False(Field.Shrines.SandProof);
            camp.Press(CampSite.Act.Shrine);
            Assert.Equal(CampSite.Act.None, camp.CurrentAct());
        }
        Assert.True(Field.Shrines!.SandProof);
        // The popup that tells of the blessing comes a moment later.
        Assert.False(PopupManager.Instance.IsAnyOpen);
        Assert.True(Game.RunUntil(static () => SceneTree.SceneRoot.GetInSelfOrChildren<BlessPopup>() != null, maxSeconds: 120));
        RestartGameFromSaveFile();
        Assert.True(Field.Shrines.SandProof);
    }

    [Fact]
    public void ClearedBushesStayClearedAfterARestartAndTheOthersRemain()
    {
        var map = FieldShrineMaps.Shrines[0];
        // Clear all bushes but the first.
        AttackAll(ListBushes(map).Skip(1));
        Game.RunSeconds(2);
        RestartGameFromSaveFile();
        Assert.Single(ListBushes(map), static bush => bush.Targetable);
        GoToShrine(map);
        // NearShrine is true only when he can wake the shrine. The last bush still prevents that.
        Assert.False(Field.Shrines!.NearShrine);
        AttackAll(ListBushes(map).Take(1));
        GoToShrine(map);
        Assert.True(Field.Shrines.NearShrine);
    }

    private void GoToShrine(FieldShrineMaps.Map map)
    {
        HeroPosition = new Vector2(map.Ax, map.Ay - 1.4f);
        RunFrames();
    }

    private static IEnumerable<IFieldHittable> ListBushes(FieldShrineMaps.Map map) =>
        FieldHittables.All.Where(h => h is FieldHazards.Hz { Shrine: { } shrine } && shrine == map.Id);
}
