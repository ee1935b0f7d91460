namespace Lampwarren.Tests.Fights;

public sealed class FightGarbageTests : ArenaTest
{
    [Theory]
    [InlineData("queen")]
    [InlineData("penguin")]
    [InlineData("twins")]
    public void MostFramesOfAFightAllocateNoMemory(string id)
    {
        StartFight(id, diff: 2);
        var allocatingFrames = 0;
        for (var frame = 0; frame < 600; frame++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            RunFrames();
            if (GC.GetAllocatedBytesForCurrentThread() > before) allocatingFrames++;
        }
        // Attacks may allocate memory when they appear for the first time, so allow it in a third of the frames.
        Assert.InRange(allocatingFrames, 0, 200);
    }
}
