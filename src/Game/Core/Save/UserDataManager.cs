using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save.Json;

namespace Lampwarren.Game.Core.Save;

/// <summary>
/// The single owner of the save tree. The game edits the records of <see cref="Data"/> in place and then asks for a
/// save. Nothing here throws: a failed write is logged and the data stays dirty in memory.
/// </summary>
public sealed class UserDataManager
{
    public const string SaveFileName = "SaveData.dat";
    public const double SaveIntervalSeconds = 3;

    /// <summary>A virus scanner or a backup holds the file for a moment, and the next write makes up for it: that is no alarm.</summary>
    private const double AlarmSeconds = 1;

    private const int LastTriesMs = 1000;

    /// <summary>Who hasn't touched the game for so long has left it: the cat fights on alone.</summary>
    private static readonly TimeSpan Away = TimeSpan.FromSeconds(30);

    /// <summary>Who comes back, or is told that another save came, has so long to choose that one: he only has to close the game.</summary>
    private static readonly TimeSpan Choice = TimeSpan.FromMinutes(1);

    private static string? saveDirectory;

    private readonly JsonOutput json = new();
    /// <summary>Stands for this run in the saves that it writes.</summary>
    private readonly string run = Guid.NewGuid().ToString("N")[..12];
    private SaveFolder? folder;
    private byte[] file = [];
    private Task? writing;
    /// <summary>When the last write began, whatever came of it: while saving fails, frames don't wait for the disk at each change.</summary>
    private double lastTry = -SaveIntervalSeconds;
    private double? failsSince;
    private long triesUntil;
    private bool isDirty, alarmed;
    /// <summary>Walls, kills and rewards at the last write, and when that was.</summary>
    private (int, int, int, int) reached;
    private DateTime judged;
    /// <summary>Since when the player has been at this game, without a break or news of another save.</summary>
    private DateTime satDown = DateTime.MaxValue;
    /// <summary>Above 0 nothing is written: changes belong together, or a write gathers its data.</summary>
    private int together;

    public static UserDataManager Instance { get; private set; } = new();

    private static readonly StaticReset Resets = new(() =>
    {
        Instance.FinishWriting();
        Instance = new UserDataManager();
        saveDirectory = null;
    });

    /// <summary>Before each write: whoever keeps state outside the tree brings it in now.</summary>
    public event Action? Saving;

    /// <summary>The folder of the save. The program names it before <see cref="Load"/>.</summary>
    public static string SaveDirectory
    {
        get => saveDirectory ?? throw new InvalidOperationException("No folder was named for the save.");
        set => saveDirectory = value;
    }

    public static string SavePath => Path.Combine(SaveDirectory, SaveFileName);
    public static string BackupPath => SavePath + ".bak";

    /// <summary>The current tree; null until <see cref="Load"/> has run.</summary>
    public UserData Data { get; internal set; } = null!;

    /// <summary>What the player must learn about his save: keys of texts, the oldest first. Whoever has shown one takes it out.</summary>
    public Queue<string> News { get; } = new();

    /// <summary>No save could be read, so this run started a new one.</summary>
    public bool IsNewData { get; private set; }

    public bool IsLoaded => Data != null;

    /// <summary>A write failed, and only the next one tells whether it's an alarm: it should come soon.</summary>
    public bool InDoubt => failsSince != null && !alarmed;

    /// <summary>Somebody sits before the game and sees what it tells.</summary>
    public static bool IsPlayerThere => Clock.UtcNow - Input.LastUsed < Away;

    private SaveFolder Folder => folder ??= new SaveFolder(SavePath);

    /// <summary>Reads the save, or its backup, or starts a new one.</summary>
    /// <param name="canWait">False is the answer, and nothing has happened, while another program holds what would be read.</param>
    public bool Load(bool canWait = false)
    {
        folder = null;
        var unread = new List<(string Path, bool Held)>();
        foreach (var path in (string[])[SavePath, BackupPath])
        {
            if (Folder.Load(path, out var held) is { } saved)
            {
                Data = saved;
                // Without any, as from an older game, each write beside another save would be kept for itself.
                if (saved.Common.Runs.Count == 0) saved.Common.Change(run);
                reached = Reached();
                judged = satDown = Clock.UtcNow;
                Log.Info($"[UserDataManager] 세이브 로드 완료. 마지막 저장: {saved.Common.LastSaveTimeUtc:u}");
                Rehearse();
                return true;
            }
            if (held && canWait) return false;
            if (File.Exists(path)) unread.Add((path, held));
        }
        if (unread.Count > 0) News.Enqueue("save_unreadable");
        IsNewData = true;
        ResetData();
        if (unread.Exists(static file => file.Path == SavePath))
        {
            var kept = !unread[0].Held && !isDirty ? $" '{SaveFileName}.crack_1' 로 보관하고" : "";
            Log.Error($"[UserDataManager] 세이브를 읽지 못해{kept} 신규 데이터로 시작합니다.");
        }
        else
        {
            Log.Info("[UserDataManager] 세이브가 없어 신규 데이터를 생성했습니다.");
        }
        return true;
    }

    /// <summary>For ordinary progress: writes only when the last write is three seconds old.</summary>
    public void Save()
    {
        isDirty = true;
        if (writing is { IsCompleted: true }) FinishWriting();
        if (Clock.RealTime - lastTry >= SaveIntervalSeconds) SaveImmediate();
    }

    /// <summary>
    /// For changes that belong together, such as paying and getting: writes once at the end, so that no file ever holds
    /// the one without the other, whatever the steps between ask for.
    /// </summary>
    public void SaveTogether(Action changes)
    {
        together++;
        try
        {
            changes();
        }
        finally
        {
            together--;
        }
        SaveImmediate();
    }

    /// <summary>For what must not be lost: returns when the file stands.</summary>
    public void SaveImmediate()
    {
        if (Waits()) return;
        FinishWriting();
        Write();
        FinishWriting();
    }

    /// <summary>
    /// For the field's regular write: reads the tree at once and leaves the disk to a worker, for which every later
    /// write waits. While the disk is still busy with the one before, the data stays dirty for the next.
    /// </summary>
    public void SaveInBackground()
    {
        if (Waits()) return;
        if (writing is { IsCompleted: false })
        {
            isDirty = true;
            return;
        }
        FinishWriting();
        Write();
    }

    /// <summary>The player leaves the window, and a save that comes meanwhile may be the one that he goes on with.</summary>
    public void Rest()
    {
        SaveImmediate();
        satDown = DateTime.MaxValue;
        Folder.Yields = false;
    }

    /// <summary>The game ends, and no frame waits any more: a save that another program holds has some time to be let go.</summary>
    public void GameEnds() => triesUntil = Environment.TickCount64 + LastTriesMs;

    public void SaveIfDirty()
    {
        FinishWriting();
        if (isDirty) SaveImmediate();
    }

    /// <summary>Starts a new tree and writes it.</summary>
    public void ResetData()
    {
        Data = new UserData();
        Data.Common.LastSaveTimeUtc = Clock.UtcNow;
        SaveImmediate();
    }

    /// <summary>The tree as plain text; null when there is none.</summary>
    public string? ExportForCloud() => Data == null ? null : UserDataJson.Serialize(Data);

    /// <summary>Replaces the tree with one from plain text and writes it; false, and nothing changes, for bad text.</summary>
    public bool ImportFromCloud(string text)
    {
        try
        {
            if (UserDataJson.Deserialize<UserData>(text) is not { } imported) return false;
            Data = imported;
        }
        catch (Exception e)
        {
            Log.Error("[UserDataManager] 클라우드 데이터 적용 실패: " + e.Message);
            return false;
        }
        SaveImmediate();
        return true;
    }

    private bool Waits()
    {
        if (together == 0) return false;
        isDirty = true;
        return true;
    }

    private void Write()
    {
        // Whoever saves while he brings in his state is part of this write.
        together++;
        try
        {
            Saving?.Invoke();
        }
        catch (Exception e)
        {
            // The rest of the tree is still worth saving.
            Log.Exception(e);
        }
        together--;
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
        Data.Common.LastSaveTimeUtc = Clock.UtcNow;
        Data.Common.SaveCount++;
        var plays = Judge();
        lastTry = Clock.RealTime;
        try
        {
            json.Clear();
            UserDataJson.Write(Data, json);
            writing = Background.Run(() => WriteFile(plays));
            isDirty = false;
        }
        catch (Exception e)
        {
            Failed(e);
        }
    }

    /// <returns>The player has chosen this save by playing it: it may take the place of one that came.</returns>
    private bool Judge()
    {
        var now = Clock.UtcNow;
        if (satDown > now || !IsPlayerThere || now - judged > Choice || News.Contains("save_came") || News.Contains("save_beside")) satDown = now;
        var gotOn = Reached() != reached;
        var isUnplayed = IsNewData && Data.Common.Runs.Count == 0 && !gotOn;
        // Who only wakes the game or reads the news changes nothing; whoever buys or forges asks for the write himself.
        if (gotOn || !isUnplayed && (isDirty || Input.LastUsed > judged && satDown < now && !Folder.Yields)) Data.Common.Change(run);
        (judged, reached) = (now, Reached());
        return now - satDown >= Choice && !isUnplayed;
    }

    private (int, int, int, int) Reached() => (Data.Cave.Broken, Data.Cave.Kills, Data.Log.AdsCount + Data.Log.InappCount, Data.Currency.Gems);

    /// <summary>
    /// Does all of a save but the writing. The first one of a long game takes some frames while its code is cold: better
    /// behind the loading screen than in the field.
    /// </summary>
    private void Rehearse()
    {
        json.Clear();
        UserDataJson.Write(Data, json);
        writing = Background.Run(() =>
        {
            Encode();
            Folder.IsBackupStrange(Data.Common);
        });
    }

    private Span<byte> Encode()
    {
        var size = SaveFile.EncodedSize(json.Written.Length);
        if (file.Length < size) file = new byte[size + size / 4];
        var bytes = file.AsSpan(0, size);
        SaveFile.Encode(json.Written, bytes);
        return bytes;
    }

    private void WriteFile(bool plays)
    {
        while (true)
        {
            try
            {
                Folder.Write(Encode(), Data.Common, plays);
                return;
            }
            catch (Exception) when (Environment.TickCount64 < triesUntil)
            {
                Thread.Sleep(50);
            }
        }
    }

    /// <summary>Waits for the worker; what it couldn't write counts as never written.</summary>
    internal void FinishWriting()
    {
        if (writing == null) return;
        try
        {
            writing.GetAwaiter().GetResult();
            // Who is told that nothing could be read learns no more of the same files.
            if (Folder.News is { } news && !News.Contains(news) && !News.Contains("save_unreadable")) News.Enqueue(news);
            Folder.News = null;
            Tell(false);
        }
        catch (Exception e)
        {
            Failed(e);
        }
        writing = null;
    }

    private void Failed(Exception e)
    {
        isDirty = true;
        Log.Error($"[UserDataManager] 저장 실패: {e}");
        Tell(true);
    }

    /// <summary>
    /// Once when saving has failed for a while, and once when it works again. What counts is when writes began: a failure in the
    /// background is noticed late.
    /// </summary>
    private void Tell(bool failing)
    {
        failsSince = failing ? failsSince ?? lastTry : null;
        if (failing == alarmed || lastTry - failsSince < AlarmSeconds) return;
        alarmed = failing;
        News.Enqueue(failing ? "save_fails" : "save_works");
    }
}
