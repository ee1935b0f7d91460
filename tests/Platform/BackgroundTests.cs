using Lampwarren.Engine.Platform;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Platform;

public sealed class BackgroundTests : GameTest
{
    /// <summary>The game doesn't end while IsBusy is true, because a save may be half written.</summary>
    [Fact]
    public void IsBusyUntilAllWorkHasEndedEvenIfSomeFails()
    {
        using var slow = new ManualResetEventSlim();
        BackgroundTasks.Run(slow.Wait);
        BackgroundTasks.Run(static () => throw new IOException());
        Assert.True(BackgroundTasks.IsBusy);
        slow.Set();
        BackgroundTasks.WaitForAll();
        Assert.False(BackgroundTasks.IsBusy);
    }
}
