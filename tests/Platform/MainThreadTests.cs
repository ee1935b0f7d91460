/*
 * Queues actions from a second thread through MainThread.Run, and checks that they wait for the
 * next frame and then run in order on the main thread, despite a null and an exception among them.
 */
using Lampwarren.Game.Core.Platform;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Platform;

public sealed class MainThreadTests : GameTest
{
    [Fact]
    public void ActionsFromOtherThreadsRunInTheNextFrameEvenIfOneFails()
    {
        // Only the provoked exception is logged as an error, the null action isn't.
        ExpectedLoggedErrorCount = 1;
        MainThread.Create();
        var calls = new List<string>();
        var otherThread = new Thread(() =>
        {
            MainThread.Run(null);
            MainThread.Run(() => throw new InvalidOperationException("provoked"));
            MainThread.Run(() =>
            {
                calls.Add("first " + MainThread.IsMain);
                // This call is queued behind the one that adds "second".
                MainThread.Run(() => calls.Add("third"));
            });
            MainThread.Run(() => calls.Add("second"));
            calls.Add("other thread " + MainThread.IsMain);
        });
        otherThread.Start();
        // After Join, the other thread no longer uses the list, so it needs no lock.
        otherThread.Join();
        Assert.Equal(["other thread False"], calls);
        RunFrames();
        Assert.Equal(["other thread False", "first True", "second", "third"], calls);
    }
}
