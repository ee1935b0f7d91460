using Lampwarren.Game.Core;

namespace Lampwarren.Tests.Shrines;

public sealed class DebugTests : ShrineTest
{
    [Fact]
    public void DebugCommandsVisitEveryShrineAndOpenAndResetBothGates()
    {
        var shrines = Field.Shrines!;
        foreach (var id in "s1 s2 f1 f2 c1 c2 c3 c4 gate h1 h1in h1boss h2 h2in h3 h3in h3boss hgate".Split(' '))
        {
            var spot = CellPos.FromPoint(shrines.DebugSpot(id));
            Assert.False(World.IsSolid(spot.X, spot.Y), id);
        }
        for (var round = 0; round < 2; round++)
        {
            foreach (var id in new[] { "h1", "h2", "h3" })
            {
                shrines.WakeHell(id);
                Assert.True(shrines.InCut && Game.RunUntil(() => !shrines.InCut, 600));
            }
            foreach (var id in new[] { "c1", "c2", "c3", "c4" })
            {
                shrines.DebugBreakAltar(id);
                Assert.True(shrines.InCut && Game.RunUntil(() => !shrines.InCut, 600));
            }
            Assert.False(World.IsSolid(1000, 588) || World.IsSolid(1334, 1260));
            shrines.DebugResetHell();
            shrines.DebugResetAltars();
            Assert.Equal("shrine 0 broke 0 frost 0 altar 0 gate False cut False hell 0 hgate False", shrines.DebugState());
            Assert.True(World.IsSolid(1000, 588) && World.IsSolid(1334, 1260));
        }
    }
}
