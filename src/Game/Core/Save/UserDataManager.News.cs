using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Save;

// Messages for the player about the save, and how the player chooses this game over another save.
//
// While this game is open, a save from another computer may arrive. To go on with that one, the player closes the game and starts it again.
// The player chooses this game by playing here for a minute instead. The minute begins
// - when the player comes back: after leaving the window, after half a minute without any input, or after the computer was asleep,
// - and again with each write while a message about the new save is unread.
// What happens to the files is explained in SaveFolder.
public sealed partial class UserDataManager
{
    /// <summary>
    /// The player is told that saving fails only if it has failed for this long. Virus scanners and backup programs lock the file for a
    /// moment, and the next write succeeds.
    /// </summary>
    private const double SecondsUntilFailureIsReported = 1;

    /// <summary>After this time without any input, the player has left. The hero may still fight by himself.</summary>
    private static readonly TimeSpan TimeUntilPlayerIsAway = TimeSpan.FromSeconds(30);

    /// <summary>A player who plays here for this long has chosen this game.</summary>
    private static readonly TimeSpan TimeUntilGameIsChosen = TimeSpan.FromMinutes(1);

    /// <summary>When the game last checked whether there is something to write.</summary>
    private DateTime lastCheck;

    /// <summary>When the minute began after which this game is chosen. <see cref="DateTime.MaxValue"/> while the window is left.</summary>
    private DateTime presentSince = DateTime.MaxValue;

    /// <summary>
    /// The kind of the last message about another save since the player came back: true if a save was kept, false if one has arrived, null
    /// if there was no message.
    /// </summary>
    private bool? wasLastNewsAboutKeptSave;

    /// <summary>When the first of the writes began that have failed since the last success; null if the last one succeeded.</summary>
    private double? failingSince;
    private bool hasReportedFailing;

    /// <summary>Messages for the player about the save, as localisation keys, the oldest first. Call <see cref="MarkNewsAsRead"/> when one was read.</summary>
    public Queue<string> News { get; } = new();

    /// <summary>True when a write has failed, but it's too early to tell the player. Try again soon.</summary>
    public bool ShouldRetrySoon => failingSince != null && !hasReportedFailing;

    /// <summary>Whether somebody is playing, and sees the messages.</summary>
    public static bool IsPlayerThere => Clock.UtcNow - Input.LastActivity < TimeUntilPlayerIsAway;

    private bool HasUnreadArrival => News.Contains("save_came") || News.Contains("save_beside");

    /// <summary>Call this when the player has read the oldest message.</summary>
    public void MarkNewsAsRead()
    {
        FinishWriting();
        if (News.Dequeue() == "save_kept") Folder.MarkAsRead();
    }

    /// <summary>Returns whether the player has had the time to go on with another save, but has played here instead.</summary>
    private bool HasChosenThisGame()
    {
        var now = Clock.UtcNow;
        // No check for a minute means that the game stood still: the computer was asleep.
        if (presentSince > now || !IsPlayerThere || now - lastCheck > TimeUntilGameIsChosen)
        {
            presentSince = now;
            wasLastNewsAboutKeptSave = null;
        }
        else if (HasUnreadArrival)
        {
            presentSince = now;
        }
        return now - presentSince >= TimeUntilGameIsChosen;
    }

    /// <summary>Adds a message about another save, unless the player was told the same since coming back.</summary>
    private void AddNewsAboutOtherSave(string news)
    {
        var isAboutKeptSave = news == "save_kept";
        var isStillUnread = isAboutKeptSave ? News.Contains(news) : HasUnreadArrival;
        if (wasLastNewsAboutKeptSave != isAboutKeptSave && !isStillUnread) News.Enqueue(news);
        wasLastNewsAboutKeptSave = isAboutKeptSave;
    }

    /// <summary>
    /// Tells the player once when writing has failed for a while, and once when it works again. The times at which the writes began count,
    /// because a failure on the worker thread is noticed late.
    /// </summary>
    private void ReportFailing(bool isFailing)
    {
        failingSince = isFailing ? failingSince ?? lastAttempt : null;
        if (isFailing == hasReportedFailing || lastAttempt - failingSince < SecondsUntilFailureIsReported) return;
        hasReportedFailing = isFailing;
        News.Enqueue(isFailing ? "save_fails" : "save_works");
    }
}
