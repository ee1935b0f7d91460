using Lampwarren.Engine.Platform;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Platform;

public sealed class BackgroundTests : GameTest
{
    /// <summary>The end of the game waits for as long: a save may be half written.</summary>
    [Fact]
    public void ItIsBusyUntilAllWorkHasEndedAlsoWhereItFails()
    {
        using var slow = new ManualResetEventSlim();
        Background.Run(slow.Wait);
        Background.Run(static () => throw new IOException());
        var before = Background.IsBusy;
        slow.Set();
        Background.Finish();
        Assert.Equal((true, false), (before, Background.IsBusy));
    }
}
