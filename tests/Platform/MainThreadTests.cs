using Lampwarren.Game.Core.Platform;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Platform;

public sealed class MainThreadTests : GameTest
{
    [Fact]
    public void ActionsFromOtherThreadsRunInTheNextFrameEvenIfOneFails()
    {
        ExpectedProblems = 1;
        MainThread.Create();
        var ran = new List<string>();
        var elsewhere = new Thread(() =>
        {
            MainThread.Run(null);
            MainThread.Run(() => throw new InvalidOperationException("provoked"));
            MainThread.Run(() =>
            {
                ran.Add("first " + MainThread.IsMain);
                MainThread.Run(() => ran.Add("asked for meanwhile"));
            });
            MainThread.Run(() => ran.Add("second"));
            ran.Add("elsewhere " + MainThread.IsMain);
        });
        elsewhere.Start();
        elsewhere.Join();
        Assert.Equal(["elsewhere False"], ran);
        RunFrames();
        Assert.Equal(["elsewhere False", "first True", "second", "asked for meanwhile"], ran);
    }
}
