using Lampwarren.Game.Bosses.Twins;

namespace Lampwarren.Tests.Fights;

public sealed class UnknownStateTests : ArenaTest
{
    [Fact]
    public void AnUnknownStateIsReportedAndEndsThePattern()
    {
        string[] ids = ["slime", "mine", "moss", "queen", "crystal", "penguin", "sanctuary"];
        foreach (var id in ids)
        {
            StartFight(id, diff: 1);
            (Boss.State, Boss.StateSecondsLeft) = ("no such state", 0.1f);
            // "breath" is the pause after a pattern.
            Assert.True(Game.RunUntil(static () => Boss.State == "breath", maxSeconds: 1), id);
        }

        // Each of the twins has a state of its own.
        StartFight("twins", diff: 1);
        // Begin a round, so that both of them act.
        Boss.BeginNextNormalRound();
        var twins = (TwinsBrain)Boss.Brain;
        foreach (var twin in (Twin[])[twins.Bat, twins.Dragon])
        {
            twin.State = "no such state";
            Assert.True(Game.RunUntil(() => twin.State == "rest", maxSeconds: 1), twin.HealthBarTitle);
        }
        ExpectedLoggedErrorCount = ids.Length + 2;
    }
}
