using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save.Json;

namespace Lampwarren.Game.Core.Save;

// Writing the save. The main thread converts it to JSON text, and a worker thread encrypts and writes the file.
//
// Nothing is written while nobody plays: tools that synchronise two computers prefer the youngest file, which would then replace the one
// that was played on the other computer.
public sealed partial class UserDataManager
{
    /// <summary>For how long the last write is tried again while another program has locked the file.</summary>
    private const int FinalWriteRetryLimitMs = 1000;

    private readonly JsonOutput json = new();
    /// <summary>Identifies this session in the saves that it writes.</summary>
    private readonly string sessionId = Guid.NewGuid().ToString("N")[..12];
    private byte[] encodedFile = [];
    private Task? writing;
    /// <summary>When the last write began, even if it failed. So <see cref="Save"/> doesn't try again at once, which would hold up a frame.</summary>
    private double lastWriteAttemptTime = -SaveIntervalSeconds;
    /// <summary>When the worker thread stops repeating a failed write, in milliseconds of <see cref="Environment.TickCount64"/>.</summary>
    private long retryUntilMs;
    /// <summary>True when somebody has asked for a write that hasn't succeeded yet.</summary>
    private bool isDirty;
    private bool isGameEnding;
    /// <summary>Checksum of the player's progress in the save that was last read or written. It leaves out minor fields such as the hero's position.</summary>
    private int savedChecksum;
    private bool hadProgressBetweenLastTwoWrites;
    /// <summary>The hero's hit points in the save. The checksum leaves them out, because they also change while the player only waits.</summary>
    private float savedHp;
    /// <summary>While this isn't 0, nothing is written, because the data is only half changed.</summary>
    private int writeLocks;

    // Usually, small changes are written only after input. The last write of the game includes the hero's health even without any, because he
    // recovers while the player only waits, and the click that closes the window doesn't count as input.
    private bool HasHealthChanged => savedHp > 0 && MathF.Abs(Data.Cave.Hp - savedHp) >= 1;

    private bool MustPostponeWrite()
    {
        if (writeLocks == 0) return false;
        isDirty = true;
        return true;
    }

    private void Write()
    {
        CopyStateIntoData();
        if (CheatFlags.NoSave)
        {
            isDirty = false;
            return;
        }
        if (Data == null)
        {
            // "There is nothing to save. Call Load() first."
            Log.Warn("[UserDataManager] 저장할 데이터가 없습니다. 먼저 Load() 를 호출하세요.");
            return;
        }
        // Progress is always written. Smaller changes, such as the hero's position, are written only if a caller has asked for it or there was
        // input since the last check.
        var areSmallChangesWanted = isDirty || Input.LastActivityTime > lastCheckForChanges || (isGameEnding && HasHealthChanged);
        // If another computer's save has replaced the main file, the player can choose this session's save by playing for a minute.
        var hasChosenSave = HasPlayerChosenThisSave();
        lastCheckForChanges = Clock.UtcNow; // Not earlier, because both values above depend on the previous check.
        Data.Common.LastSaveTimeUtc = lastCheckForChanges;
        Data.Common.SaveCount++;
        lastWriteAttemptTime = Clock.RealSecondsSinceStart;
        try
        {
            var checksum = ConvertToJsonAndGetChecksum();
            var change = GetChangeSinceLastWrite(checksum, areSmallChangesWanted, hasChosenSave);
            if (change != SaveChange.None) savedHp = Data.Cave.Hp;
            writing = BackgroundTasks.Run(() => WriteFile(change, checksum));
            isDirty = false;
        }
        catch (Exception e)
        {
            OnWriteFailed(e);
        }
    }

    private bool HasPlayerChosenThisSave()
    {
        var now = Clock.UtcNow;
        RestartActiveTimeIfNeeded(now);
        return now - playerActiveSince >= PlayTimeUntilThisSaveReplacesOther;
    }

    private SaveChange GetChangeSinceLastWrite(int checksum, bool areSmallChangesWanted, bool hasChosenSave)
    {
        if (checksum == savedChecksum) return areSmallChangesWanted ? SaveChange.Minor : SaveChange.None;
        if (Data.IsWorthless) return SaveChange.Minor;
        return hasChosenSave ? SaveChange.ProgressInChosenSave : SaveChange.Progress;
    }

    private void CopyStateIntoData()
    {
        // The listeners may ask for another write. "writeLocks" prevents it, because this write already contains their changes.
        writeLocks++;
        try
        {
            Saving?.Invoke();
        }
        catch (Exception e)
        {
            // The rest of the data is still worth saving.
            Log.Exception(e);
        }
        writeLocks--;
    }

    private int ConvertToJsonAndGetChecksum()
    {
        // The save lists the sessions that made progress (Runs, see CommonData). Add this one only if there was progress since the last write.
        var common = Data.Common;
        var sessionsBefore = common.Runs;
        var isWorthless = Data.IsWorthless;
        // Only the checksum tells whether there was progress, and it is known after the slow conversion. So first guess that there was some if the
        // last write had some. If that was wrong, convert the save again. The checksum stays the same, because it leaves out the list of sessions.
        var expectsProgress = hadProgressBetweenLastTwoWrites && !isWorthless;
        var checksum = Convert(listsThisSession: expectsProgress);
        // A save that is worth keeping must list at least one session. If it lists none yet, add this one even without progress.
        hadProgressBetweenLastTwoWrites = !isWorthless && (checksum != savedChecksum || sessionsBefore.Count == 0);
        if (hadProgressBetweenLastTwoWrites != expectsProgress) Convert(listsThisSession: hadProgressBetweenLastTwoWrites);
        return checksum;

        int Convert(bool listsThisSession)
        {
            common.Runs = sessionsBefore;
            if (listsThisSession)
            {
                common.Runs = new(sessionsBefore);
                common.MarkSessionProgressAsIncluded((sessionId, common.SaveCount));
            }
            json.Clear();
            UserDataJson.Write(Data, json);
            return json.GetChecksum();
        }
    }

    /// <summary>Call this after loading, while the loading screen is visible.</summary>
    private void PrepareFirstWrite()
    {
        // The first write is slow, because the code isn't compiled yet. So do everything except for writing the file now, and not in the middle of a fight.
        // This also remembers what was loaded, so that the next write can skip the file if nothing has changed.
        savedHp = Data.Cave.Hp;
        json.Clear();
        UserDataJson.Write(Data, json);
        writing = BackgroundTasks.Run(() =>
        {
            savedChecksum = json.GetChecksum();
            Encode();
            // If the backup has progress that the loaded save lacks, it must be renamed before the next write replaces it.
            Folder.KeepBackupAsExtraSaveIfNeeded(Data.Common);
        });
    }

    private ReadOnlySpan<byte> Encode()
    {
        var size = SaveFile.GetEncodedSize(json.Written.Length);
        if (encodedFile.Length < size) encodedFile = new byte[size + size / 4];
        var bytes = encodedFile.AsSpan(0, size);
        SaveFile.Encode(json.Written, bytes);
        return bytes;
    }

    /// <summary>Runs on the worker thread.</summary>
    private void WriteFile(SaveChange change, int checksum)
    {
        while (true)
        {
            try
            {
                Folder.Write(change, Data.Common, Encode);
                savedChecksum = checksum;
                return;
            }
            catch (Exception) when (Environment.TickCount64 < retryUntilMs)
            {
                // Another program, such as a virus scanner, may have locked the file for a moment. "retryUntilMs" is only in the future while the game ends:
                // then there is no later chance to save, so try again.
                Thread.Sleep(50);
            }
        }
    }

    /// <summary>Waits until the worker thread has written the file, and deals with the result.</summary>
    internal void FinishWriting()
    {
        if (writing == null) return;
        try
        {
            // This waits for the worker thread, and throws if writing has failed there.
            writing.GetAwaiter().GetResult();
            if (Folder.OtherSaveMessageKey is { } message) AddMessageAboutOtherSave(message);
            ReportWriteResult(hasFailed: false);
        }
        catch (Exception e)
        {
            OnWriteFailed(e);
        }
        writing = null;
    }

    private void OnWriteFailed(Exception e)
    {
        isDirty = true;
        // "Writing the save has failed."
        Log.Error($"[UserDataManager] 저장 실패: {e}");
        ReportWriteResult(hasFailed: true);
    }
}
