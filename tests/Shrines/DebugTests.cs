using Lampwarren.Game.Core;

namespace Lampwarren.Tests.Shrines;

public sealed class DebugTests : ShrineTest
{
    private static readonly CellPos AltarGate = new(1334, 1260), HellGate = new(1000, 588);

    [Fact]
    public void DebugCommandsVisitEveryShrineAndOpenAndResetBothGates()
    {
        var shrines = Field.Shrines!;
        // The shrines and gates: s in the forest, f in the ice, c in the crystal region, and h in hell. Sites in hell also have an entrance ("in") and a boss.
        foreach (var id in "s1 s2 f1 f2 c1 c2 c3 c4 gate h1 h1in h1boss h2 h2in h3 h3in h3boss hgate".Split(' '))
        {
            var spot = CellPos.FromPoint(shrines.DebugSpot(id));
            Assert.False(World.IsSolid(spot.X, spot.Y), id);
        }
        // The gates can be opened again after they were reset.
        for (var round = 0; round < 2; round++)
        {
            foreach (var id in new[] { "h1", "h2", "h3" })
            {
                shrines.WakeHell(id);
                WaitForCutscene();
            }
            foreach (var id in new[] { "c1", "c2", "c3", "c4" })
            {
                shrines.DebugBreakAltar(id);
                WaitForCutscene();
            }
            Assert.False(World.IsSolid(HellGate.X, HellGate.Y));
            Assert.False(World.IsSolid(AltarGate.X, AltarGate.Y));
            shrines.DebugResetHell();
            shrines.DebugResetAltars();
            Assert.Equal("shrine 0 broke 0 frost 0 altar 0 gate False cut False hell 0 hgate False", shrines.DebugState());
            Assert.True(World.IsSolid(HellGate.X, HellGate.Y));
            Assert.True(World.IsSolid(AltarGate.X, AltarGate.Y));
        }

        // Whenever a shrine is solved, a cutscene shows the gate to which it belongs.
        void WaitForCutscene()
        {
            Assert.True(shrines.InCut);
            Assert.True(Game.RunUntil(() => !shrines.InCut, maxSeconds: 600));
        }
    }
}
