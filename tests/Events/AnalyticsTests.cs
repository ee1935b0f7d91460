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
        Analytics.Add(sink);
        Analytics.Add(sink);
        LogParams.Register();
        data.Currency = new CurrencyData { Gem = 30, GemPaid = 4 };
        data.Camp.MissionIndex = 6;
    }

    [Fact]
    public void WaitingEventsKeepTheirOrderAndTheirParameters()
    {
        LogParams.MissionClear(7);
        data.Currency.Gem = 0;
        Analytics.Log("own", new() { ["gem"] = "mine" });
        Analytics.Log("install");
        Assert.Empty(sink.Sent);

        sink.SetReady();
        sink.SetReady();
        LogParams.BossKill("slime", 2);
        Assert.Equal([
            "m_mission_clear { idx=7 stage=1 gem=34 mission=7 }",
            "own { gem=mine stage=1 mission=7 }",
            "install",
            "m_boss_kill { idx=slime diff=hard stage=1 gem=4 mission=7 }",
        ], sink.Sent);
    }

    [Fact]
    public void ExceptionsDoNotStopOtherEvents()
    {
        sink.SetReady();
        Analytics.BaseParams = parameters =>
        {
            parameters["stage"] = 1;
            throw new InvalidOperationException("provoked");
        };
        Analytics.Log("bad");
        Analytics.Log("good");
        Assert.Equal(["good { stage=1 }"], sink.Sent);
        ExpectedProblems = 3;
    }

    [Fact]
    public void HeartBeatIsSentOnceForEachStayOfAtLeastTenSeconds()
    {
        sink.SetReady();
        data.Log.AdsCount = 2;
        LogParams.SendHeartBeat();
        foreach (var stay in (double[])[9.9, 10.9, 61])
        {
            LogParams.Resume();
            Calendar.Advance(stay);
            LogParams.SendHeartBeat();
            Calendar.Advance(99);
            LogParams.SendHeartBeat();
        }
        const string rest = "ads_count=2 inapp_count=0 noads_count=0 gem_free=30 gem_iap=4 stage=1 gem=34 mission=7 }";
        Assert.Equal(["heart_beat { time=10 count=0 " + rest, "heart_beat { time=61 count=1 " + rest], sink.Sent);
    }

    [Fact]
    public void FirstEcpmIsSentOnceAndEmptyEventsNever()
    {
        sink.SetReady();
        LogParams.SendFirstEcpm(0);
        LogParams.SendFirstEcpm(1234.5678);
        LogParams.SendFirstEcpm(5);
        LogParams.GemUse("reroll", 0);
        Analytics.Log("");
        Assert.Equal(["first_ecpm { ecpm=1.2345678 }"], sink.Sent);
        Assert.True(data.Log.FirstEcpmSent);
    }

    [Fact]
    public void OnlyANewSaveCountsAsAnInstall()
    {
        sink.SetReady();
        LogParams.SendStart();
        using var folder = new TestFolder();
        CheatFlags.NoSave = false;
        UserDataManager.SaveDirectory = folder.Path;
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
