using Lampwarren.Game.Core;

namespace Lampwarren.Tests.Shrines;

public sealed class DebugTests : ShrineTest
{
    // The gate behind the altars, and the gate of hell.
    private static readonly CellPos[] Gates = [new(1334, 1260), new(1000, 588)];

    [Fact]
    public void DebugCommandsVisitEveryShrineAndOpenAndResetBothGates()
    {
        var shrines = Field.Shrines!;
        // The ids begin with s in the forest, f in the ice, c in the crystal region, and h in hell. "h1in" is the entrance of h1. h2 has no boss.
        foreach (var id in "s1 s2 f1 f2 c1 c2 c3 c4 gate h1 h1in h1boss h2 h2in h3 h3in h3boss hgate".Split(' '))
        {
            var spot = CellPos.FromPoint(shrines.DebugSpot(id));
            Assert.False(World.IsSolid(spot.X, spot.Y), id);
        }
        // The gates can be opened again after they were reset.
        for (var round = 0; round < 2; round++)
        {
            foreach (var id in new[] { "h1", "h2", "h3" }) Solve(() => shrines.WakeHell(id));
            foreach (var id in new[] { "c1", "c2", "c3", "c4" }) Solve(() => shrines.DebugBreakAltar(id));
            Assert.All(Gates, static gate => Assert.False(World.IsSolid(gate.X, gate.Y)));
            shrines.DebugResetHell();
            shrines.DebugResetAltars();
            Assert.Equal("shrine 0 broke 0 frost 0 altar 0 gate False cut False hell 0 hgate False", shrines.DebugState());
            Assert.All(Gates, static gate => Assert.True(World.IsSolid(gate.X, gate.Y)));
        }

        // Solves a shrine and waits for the end of the cutscene that shows its gate.
        void Solve(Action solveShrine)
        {
            solveShrine();
            Assert.True(shrines.InCut);
            Assert.True(Game.RunUntil(() => !shrines.InCut, maxSeconds: 600));
        }
    }
}
