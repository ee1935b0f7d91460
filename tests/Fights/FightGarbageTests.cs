namespace Lampwarren.Tests.Fights;

public sealed class FightGarbageTests : ArenaTest
{
    [Theory]
    [InlineData("queen")]
    [InlineData("penguin")]
    [InlineData("twins")]
    public void MostFramesOfAFightLeaveNoGarbage(string id)
    {
        Fight(id, 2);
        var dirty = 0;
        for (var frame = 0; frame < 600; frame++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            RunFrames();
            if (GC.GetAllocatedBytesForCurrentThread() > before) dirty++;
        }
        // Only what an attack shows for the first time may ask for memory.
        Assert.InRange(dirty, 0, 200);
    }
}
