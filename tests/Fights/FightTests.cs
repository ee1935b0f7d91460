using Lampwarren.Content.Bosses;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Story;
using Lampwarren.Game.World;
using Lampwarren.Tests.Fights.Ring;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

/// <summary>Lets the hero beat each boss, and leave or faint in further fights. "Fights" in bench/ interrupts fights at more moments.</summary>
public sealed class FightTests : FieldTest
{
    [Theory]
    [InlineData("slime")]
    [InlineData("mine")]
    [InlineData("moss")]
    [InlineData("queen")]
    [InlineData("crystal")]
    [InlineData("penguin")]
    [InlineData("sanctuary")]
    [InlineData("twins")]
    [InlineData("hellbat")]
    [InlineData("helldragon")]
    public void EachBossCanBeBeatenAndNothingIsLeftBehindHoweverTheFightEnds(string id)
    {
        LoadTablesAndAtlases();
        OpenField();
        var faults = new List<string>();
        var ring = new FightRing(Game, Field);
        // The hero wins the first fight. In three more fights, he leaves, faints or is teleported away, 9.3 seconds after the start (39.1 on hard).
        ring.PlayFightsAndSummarizeFirst(id, diff: 1, faults, interruptionTimes: 9.3f);
        // The bosses of hell exist only on normal.
        if (!id.StartsWith("hell", StringComparison.Ordinal)) ring.PlayFightsAndSummarizeFirst(id, diff: 2, faults, interruptionTimes: 39.1f);
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    [Fact]
    public void EveryBossHasABrainALairAStoryAndArt()
    {
        var problems = new Problems();
        foreach (var id in BossBalance.All.Select(static b => b.Id))
        {
            var brain = BossDef.MakeBrain(id);
            problems.AddUnless(brain != null, $"{id}: BossDef.MakeBrain has no brain for it");
            // The rig is null for bosses whose body consists of sprites or of several rigs.
            var rig = brain?.Def().Rig;
            var hasArt = rig == null || Bosses.FindByRig(rig) != null;
            problems.AddUnless(hasArt, $"{id}: it isn't painted, see Bosses.All");
            problems.AddUnless(BossDef.Has(id), $"{id}: nobody can fight it, because BossDef.Has doesn't contain it");
            problems.AddUnless(FieldLairs.Get(id) != null, $"{id}: it has no lair, see FieldLairs.All");
            problems.AddUnless(BossStory.Has(id), $"{id}: it has no story, see BossStory.Episodes");
        }
        problems.AssertNone();
    }

    [Fact]
    public void OnlyKnownBossesHaveABrain()
    {
        string?[] ids = ["slime", "hellbat", "helldragon", "Slime", "bat", "", null];
        Assert.Equal([true, true, true, false, false, false, false], ids.Select(BossDef.Has));
        Assert.Equal(ids.Select(BossDef.Has), ids.Select(static id => BossDef.MakeBrain(id) != null));
    }
}
