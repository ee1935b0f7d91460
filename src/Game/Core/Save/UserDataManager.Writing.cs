using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save.Json;

namespace Lampwarren.Game.Core.Save;

// Writing the save. The main thread converts it to text, and a worker thread encrypts and writes the file.
//
// Nothing is written while nobody plays: tools that synchronise two computers prefer the youngest file, which would then replace the one
// that was played on the other computer.
public sealed partial class UserDataManager
{
    /// <summary>For how long the last write is tried again while another program has locked the file.</summary>
    private const int LastWriteRetryMs = 1000;

    private readonly JsonOutput json = new();
    /// <summary>Identifies this run of the game in the saves that it writes.</summary>
    private readonly string run = Guid.NewGuid().ToString("N")[..12];
    private byte[] encodedFile = [];
    private Task? writing;
    /// <summary>
    /// When the last write began, whether it succeeded or not. Otherwise, while writing fails, each <see cref="Save"/> would hold up a frame.
    /// </summary>
    private double lastAttempt = -SaveIntervalSeconds;
    /// <summary>A value of <see cref="Environment.TickCount64"/>. Until then, a failed write is tried again.</summary>
    private long retryUntil;
    /// <summary>True when somebody has asked for a write that hasn't succeeded yet.</summary>
    private bool isDirty;
    private bool isEnding;
    /// <summary>Checksum of what was played, in the save that was last read or written.</summary>
    private int savedSum;
    /// <summary>Whether something was played between the last two writes.</summary>
    private bool hasPlayed;
    /// <summary>The hero's hit points in the save that was last read or written.</summary>
    private float savedHp;
    /// <summary>While this isn't 0, nothing is written, because the data is only half changed.</summary>
    private int writeLocks;

    /// <summary>
    /// True when the hero has recovered or was hurt since the last write. He also recovers while the player only waits, and the click
    /// that closes the window is no input.
    /// </summary>
    private bool HasHealthChanged => savedHp > 0 && MathF.Abs(Data.Cave.Hp - savedHp) >= 1;

    /// <summary>Returns true if nothing may be written now. The write then happens later.</summary>
    private bool MustWait()
    {
        if (writeLocks == 0) return false;
        isDirty = true;
        return true;
    }

    private void Write()
    {
        CollectState();
        if (CheatFlags.NoSave)
        {
            isDirty = false;
            return;
        }
        if (Data == null)
        {
            Log.Warn("[UserDataManager] 저장할 데이터가 없습니다. 먼저 Load() 를 호출하세요.");
            return;
        }
        var isAsked = isDirty || Input.LastActivity > lastCheck || (isEnding && HasHealthChanged);
        var hasChosen = HasChosenThisGame();
        Data.Common.LastSaveTimeUtc = lastCheck = Clock.UtcNow;
        Data.Common.SaveCount++;
        lastAttempt = Clock.RealTime;
        try
        {
            var sum = ConvertToText();
            var change = isAsked || sum != savedSum ? SaveChange.Minor : SaveChange.None;
            if (sum != savedSum && !Data.IsWorthless) change = hasChosen ? SaveChange.Chosen : SaveChange.Played;
            if (change != SaveChange.None) savedHp = Data.Cave.Hp;
            writing = Background.Run(() => WriteFile(change, sum));
            isDirty = false;
        }
        catch (Exception e)
        {
            OnWriteFailed(e);
        }
    }

    /// <summary>Lets the listeners of <see cref="Saving"/> copy their state into <see cref="Data"/>.</summary>
    private void CollectState()
    {
        // If a listener asks for a write, its changes are part of this one.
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

    /// <summary>
    /// Converts the save to text. This run is listed in <see cref="CommonData.Runs"/> only if something was played since the last write.
    /// Otherwise a save that was played elsewhere would seem to lack something, only because the hero took a step here.
    /// </summary>
    /// <returns>The checksum of everything that counts as played.</returns>
    private int ConvertToText()
    {
        var common = Data.Common;
        var runsBefore = common.Runs;
        var isWorthless = Data.IsWorthless;
        // Only the text shows whether something was played. So guess that it is as before the last write, and convert again if it isn't.
        var guess = hasPlayed && !isWorthless;
        var sum = Convert(guess);
        hasPlayed = !isWorthless && (sum != savedSum || runsBefore.Count == 0);
        if (hasPlayed != guess) Convert(hasPlayed);
        return sum;

        int Convert(bool isRunListed)
        {
            common.Runs = runsBefore;
            if (isRunListed)
            {
                common.Runs = new(runsBefore);
                common.AddWrite((run, common.SaveCount));
            }
            json.Clear();
            UserDataJson.Write(Data, json);
            return json.GetSum();
        }
    }

    /// <summary>
    /// Does everything that belongs to a write, except for writing. For a long save, this takes some frames at the first time, because the
    /// code isn't compiled yet. Here it happens behind the loading screen.
    /// </summary>
    private void PrepareWriting()
    {
        savedHp = Data.Cave.Hp;
        json.Clear();
        UserDataJson.Write(Data, json);
        writing = Background.Run(() =>
        {
            savedSum = json.GetSum();
            Encode();
            Folder.CheckOtherSaves(Data.Common);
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

    /// <summary>Writes the file, on the worker thread.</summary>
    private void WriteFile(SaveChange change, int sum)
    {
        while (true)
        {
            try
            {
                Folder.Write(change, Data.Common, Encode);
                savedSum = sum;
                return;
            }
            catch (Exception) when (Environment.TickCount64 < retryUntil)
            {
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
            writing.GetAwaiter().GetResult();
            if (Folder.News is { } news) AddNewsAboutOtherSave(news);
            ReportFailing(false);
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
        Log.Error($"[UserDataManager] 저장 실패: {e}");
        ReportFailing(true);
    }
}
