using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.DevTools;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Events;

public sealed class AnalyticsTests : GameTest
{
    private readonly Recorder sink = new();
    private readonly UserData data;

    public AnalyticsTests()
    {
        data = TestSave.CreateInMemory();
        // Added twice on purpose: each event must still be sent only once.
        Analytics.Add(sink);
        Analytics.Add(sink);
        LogParams.Register();
        // Events contain the number of gems and the present mission.
        data.Currency = new CurrencyData { Gem = 30, GemPaid = 4 };
        data.Camp.MissionIndex = 6;
    }

    [Fact]
    public void EventsWaitUntouchedUntilTheServiceIsReady()
    {
        LogParams.MissionClear(7);
        // The player has spent the 30 free gems. The 4 gems that they had bought are left.
        data.Currency.Gem = 0;
        Analytics.Log("own", new() { ["gem"] = "mine" });
        Analytics.Log("install");
        Assert.Empty(sink.Sent);

        sink.SetReady();
        // Further calls must not send the events again.
        sink.SetReady();
        sink.SetReady();
        LogParams.BossKill("slime", diff: 2);
        Assert.Equal([
            "m_mission_clear { idx=7 stage=1 gem=34 mission=7 }", // Logged before the gems were spent.
            "own { gem=mine stage=1 mission=7 }", // Keeps its own value for "gem".
            "install", // Never has parameters.
            "m_boss_kill { idx=slime diff=hard stage=1 gem=4 mission=7 }",
        ], sink.Sent);
    }

    [Fact]
    public void ExceptionsDoNotStopOtherEvents()
    {
        sink.SetReady();
        // BaseParams adds parameters to each event. Here it fails after the first one, and the event is still sent with that parameter.
        Analytics.BaseParams = parameters =>
        {
            parameters["stage"] = 1;
            throw new InvalidOperationException("provoked");
        };
        // The sink throws an exception for the event "bad".
        Analytics.Log("bad");
        Analytics.Log("good");
        Assert.Equal(["good { stage=1 }"], sink.Sent);
        // BaseParams failed twice, the sink once.
        ExpectedLoggedErrorCount = 3;
    }

    [Fact]
    public void HeartBeatIsSentOnceForEachStayInTheForegroundOfAtLeastTenSeconds()
    {
        sink.SetReady();
        data.Log.AdsCount = 2;
        // No heartbeat is sent before the game has come to the foreground.
        LogParams.SendHeartBeat();
        foreach (var secondsInForeground in (double[])[9.9, 10.9, 61])
        {
            LogParams.Resume();
            ClockSource.Advance(secondsInForeground);
            LogParams.SendHeartBeat();
            // The game is in the background now. This time doesn't count.
            ClockSource.Advance(99);
            LogParams.SendHeartBeat();
        }
        // The constructor has set the numbers of gems and the mission.
        const string rest = "ads_count=2 inapp_count=0 noads_count=0 gem_free=30 gem_iap=4 stage=1 gem=34 mission=7 }";
        Assert.Equal(["heart_beat { time=10 count=0 " + rest, "heart_beat { time=61 count=1 " + rest], sink.Sent);
    }

    [Fact]
    public void TheValueOfTheFirstAdIsSentOnlyOnce()
    {
        sink.SetReady();
        // The values are for a thousand ads, the event contains the value of one. Only the first value above 0 is sent.
        LogParams.SendFirstEcpm(0);
        LogParams.SendFirstEcpm(1234.5678);
        LogParams.SendFirstEcpm(5);
        Assert.Equal(["first_ecpm { ecpm=1.2345678 }"], sink.Sent);
        Assert.True(data.Log.FirstEcpmSent);

        // An event about no gems and an event without a name aren't sent.
        LogParams.GemUse("reroll", amount: 0);
        Analytics.Log("");
        Assert.Single(sink.Sent);
    }

    [Fact]
    public void OnlyANewSaveCountsAsAnInstall()
    {
        sink.SetReady();
        // The save in memory isn't new, so this only counts as a launch.
        LogParams.SendStart();
        using var folder = new TestFolder();
        CheatFlags.NoSave = false;
        UserDataManager.SaveDirectory = folder.Path;
        // There is no file yet, so the game starts a new save.
        UserDataManager.Instance.Load();
        LogParams.SendStart();
        LogParams.SendStart();
        Assert.Equal(["launch", "install", "launch", "launch"], sink.Sent.Select(sent => sent.Split(' ')[0]));
    }

    private sealed class Recorder : Analytics.Sink
    {
        public List<string> Sent { get; } = [];

        protected override void Send(string name, Dictionary<string, object>? parameters)
        {
            if (name == "bad") throw new InvalidOperationException("provoked");
            Sent.Add(name + Analytics.Dump(parameters));
        }
    }
}
