using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Save;

// Messages for the player about the save, and how the player chooses between two saves.
//
// While the game is open, another save may replace the main file, for example one from another computer. There are then two saves: the other
// one, and the save of this session (the time from the start of the game to its end). The player chooses between them without a dialogue:
// - If they close the game and start it again, they go on with the other save.
// - If they play on here for a minute, they have chosen this session's save.
// The minute begins
// - when the player comes back: after leaving the window, after half a minute without any input, or after the computer was asleep,
// - and again with each write while a message about the other save is unread.
// What happens to the files is explained in SaveFolder.
public sealed partial class UserDataManager
{
    /// <summary>Shorter failures aren't reported, because virus scanners and backup programs lock the file only for a moment.</summary>
    private const double SecondsUntilFailureIsReported = 1;

    /// <summary>After this time without any input, the player has left. The hero may still fight by himself.</summary>
    private static readonly TimeSpan TimeUntilPlayerIsAway = TimeSpan.FromSeconds(30);

    private static readonly TimeSpan PlayTimeUntilThisSaveReplacesOther = TimeSpan.FromMinutes(1);

    /// <summary>When the game last checked whether there is something to write.</summary>
    private DateTime lastCheckForChanges;

    /// <summary>When the minute of play began that chooses this session's save. <see cref="DateTime.MaxValue"/> in the background.</summary>
    private DateTime playerActiveSince = DateTime.MaxValue;

    /// <summary>Whether the last message was about an extra save, not the main file. Null if there was none since the player came back.</summary>
    private bool? wasExtraSaveAnnouncedLast;

    /// <summary>When the first of the failed writes began. Null while writing works.</summary>
    private double? savingFailsSince;
    private bool hasReportedSaveFailure;

    /// <summary>Localisation keys of messages about the save, the oldest first. Call <see cref="MarkMessageAsRead"/> when the player has read one.</summary>
    public Queue<string> UnreadMessages { get; } = new();

    /// <summary>True when a write has failed, but it's too early to tell the player. Try again soon.</summary>
    public bool ShouldRetrySoon => savingFailsSince != null && !hasReportedSaveFailure;

    /// <summary>Whether somebody is playing, and sees the messages.</summary>
    public static bool IsPlayerThere => Clock.UtcNow - Input.LastActivityTime < TimeUntilPlayerIsAway;

    private bool HasUnreadMessageAboutMainFile => UnreadMessages.Contains("save_came") || UnreadMessages.Contains("save_beside");

    public void MarkMessageAsRead()
    {
        FinishWriting();
        if (UnreadMessages.Dequeue() == "save_kept") Folder.MarkExtraSavesAsKnownToPlayer();
    }

    /// <summary>Restarts the minute of play that chooses this session's save, if the player was away or doesn't know about the other save.</summary>
    private void RestartActiveTimeIfNeeded(DateTime now)
    {
        // The game checks every few seconds. If it hasn't done so for a minute, the computer was asleep.
        var wasAsleep = now - lastCheckForChanges > PlayTimeUntilThisSaveReplacesOther;
        var hasLeftWindow = playerActiveSince > now; // OnPlayerLeftWindow has set it to DateTime.MaxValue.
        if (hasLeftWindow || !IsPlayerThere || wasAsleep)
        {
            playerActiveSince = now;
            // Forget which message about another save came last, so that it may be shown again.
            wasExtraSaveAnnouncedLast = null;
        }
        else if (HasUnreadMessageAboutMainFile)
        {
            // By playing on for a minute, the player chooses this save. That minute begins only when they know about the other save.
            playerActiveSince = now;
        }
    }

    /// <summary>Adds a message about another save, unless the player has got the same message since they came back.</summary>
    private void AddMessageAboutOtherSave(string message)
    {
        var isAboutExtraSave = message == "save_kept";
        var isStillUnread = isAboutExtraSave ? UnreadMessages.Contains(message) : HasUnreadMessageAboutMainFile;
        if (wasExtraSaveAnnouncedLast != isAboutExtraSave && !isStillUnread) UnreadMessages.Enqueue(message);
        wasExtraSaveAnnouncedLast = isAboutExtraSave;
    }

    /// <summary>Tells the player once when writing has failed for a while, and once when it works again.</summary>
    private void ReportWriteResult(bool hasFailed)
    {
        // Measure from the start of the first failed write to that of the last one, because a failure on the worker thread is noticed late.
        savingFailsSince = hasFailed ? savingFailsSince ?? lastWriteAttemptTime : null;
        if (hasFailed == hasReportedSaveFailure || lastWriteAttemptTime - savingFailsSince < SecondsUntilFailureIsReported) return;
        hasReportedSaveFailure = hasFailed;
        UnreadMessages.Enqueue(hasFailed ? "save_fails" : "save_works");
    }
}
