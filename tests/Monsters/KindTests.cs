/*
 * Checks in both directions that the painted monsters and the balance tables agree, since they
 * refer to each other by name and a mistyped name would still compile.
 */
using Lampwarren.Content.Monsters;
using Lampwarren.Game.Monsters.Kinds;
using Lampwarren.Game.Rules.Drops;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Monsters;

public sealed class KindTests
{
    [Fact]
    public void EveryMonsterHasStatsSpritesARegionAndDrops()
    {
        // Mismatches are gathered here and reported together by AssertNone at the end, so one run
        // shows them all.
        var problems = new Problems();
        var paintedKinds = Content.Monsters.Monsters.All;
        foreach (var kind in paintedKinds)
        {
            problems.AddUnless(MonsterTable.FindRow(kind.Name, elite: false) != null, $"{kind.Name}: no row in MonsterTable.OrdinaryMonsters");
            // A kind whose Elite is null passes without a row among the elites.
            problems.AddUnless(kind.Elite == null || MonsterTable.FindRow(kind.Name, elite: true) != null, $"{kind.Name}: no row in MonsterTable.Elites");
            problems.AddUnless(WorldRegions.All.Any(r => r.Key == kind.Region), $"{kind.Name}: there is no region {kind.Region}");
            // All slimes drop jelly, so they aren't in this table.
            problems.AddUnless(kind.Name.StartsWith("Slime", StringComparison.Ordinal) || MobDropBalance.ByMob.ContainsKey(kind.Name),
                $"{kind.Name}: drops nothing, see MobDropBalance.ByMob");
        }
        // The loop above starts from painted kinds, so it can't notice a row whose kind was
        // renamed or removed. This one starts from the rows.
        foreach (var row in MonsterTable.OrdinaryMonsters.Concat(MonsterTable.Elites))
        {
            problems.AddUnless(paintedKinds.Any(k => k.Name == row.Kind), $"{row.Kind}: has a row but isn't painted, see Monsters.All");
            // A null ShotName passes, and any other must match a shot's name exactly, including
            // case.
            problems.AddUnless(row.ShotName == null || MonsterEffects.Shots.Any(s => s.Name == row.ShotName),
                $"{row.Kind}: throws {row.ShotName}, which MonsterEffects.Shots doesn't have");
        }
        problems.AssertNone();
    }
}
