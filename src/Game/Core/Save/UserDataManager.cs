using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Save;

// Loading the save, and the ways to ask for a write.

/// <summary>
/// Owns the player's save. The game changes the records of <see cref="Data"/> directly and then asks for a write. Nothing here throws: a
/// failed write is logged and tried again.
/// </summary>
public sealed partial class UserDataManager
{
    public const string SaveFileName = "SaveData.dat";
    public const double SaveIntervalSeconds = 3;

    private static string? saveDirectory;

    private SaveFolder? folder;

    public static UserDataManager Instance { get; private set; } = new();

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() =>
    {
        Instance.FinishWriting();
        Instance = new UserDataManager();
        saveDirectory = null;
    });

    /// <summary>Raised before each write. Listeners that keep state outside of <see cref="Data"/> must copy it there.</summary>
    public event Action? Saving;

    /// <summary>The folder of the save. Set it before <see cref="Load"/>.</summary>
    public static string SaveDirectory
    {
        get => saveDirectory ?? throw new InvalidOperationException("SaveDirectory must be set before the save is used.");
        set => saveDirectory = value;
    }

    public static string SavePath => Path.Combine(SaveDirectory, SaveFileName);
    public static string BackupPath => SavePath + ".bak";

    /// <summary>The player's save; null until <see cref="Load"/> has run.</summary>
    public UserData Data { get; internal set; } = null!;

    /// <summary>True when this session began a new save, because none could be read.</summary>
    public bool IsNewData { get; private set; }

    public bool IsLoaded => Data != null;

    private SaveFolder Folder => folder ??= new SaveFolder(SavePath);

    /// <summary>Reads the save or its backup. Begins a new save if neither can be read.</summary>
    /// <param name="canWait">True if the caller tries again when the result is false.</param>
    public bool Load(bool canWait = false)
    {
        FinishWriting();
        folder = null;
        lastCheckForChanges = Clock.UtcNow;
        var unreadable = new List<(string Path, bool IsLocked)>();
        foreach (var path in (string[])[SavePath, BackupPath])
        {
            if (Folder.Load(path, out var isLocked) is { } saved)
            {
                Data = saved;
                // "The save is loaded. It was last written at ..."
                Log.Info($"[UserDataManager] 세이브 로드 완료. 마지막 저장: {saved.Common.LastSaveTimeUtc:u}");
                PrepareFirstWrite();
                return true;
            }
            // Another program has locked the file, probably only for a moment. False tells the caller to try again.
            if (isLocked && canWait) return false;
            if (File.Exists(path)) unreadable.Add((path, isLocked));
        }
        if (unreadable.Count > 0) UnreadMessages.Enqueue("save_unreadable");
        IsNewData = true;
        ResetData();
        LogWhySaveIsNew(unreadable);
        return true;
    }

    private void LogWhySaveIsNew(List<(string Path, bool IsLocked)> unreadableFiles)
    {
        var isMainFileUnreadable = unreadableFiles.Exists(static file => file.Path == SavePath);
        if (!isMainFileUnreadable)
        {
            // "There was no save, so a new one was created."
            Log.Info("[UserDataManager] 세이브가 없어 신규 데이터를 생성했습니다.");
            return;
        }
        // ResetData has just tried to write the new save. If that worked, the damaged main file was moved aside, unless it was locked.
        var isMainFileLocked = unreadableFiles[0].IsLocked;
        var hasWritingFailed = isDirty; // It is false after a successful write.
        var wasMovedAside = !isMainFileLocked && !hasWritingFailed;
        // "The save can't be read. It was kept as ..., and the game begins with a new one."
        var kept = wasMovedAside ? $" '{SaveFileName}.crack_1' 로 보관하고" : "";
        Log.Error($"[UserDataManager] 세이브를 읽지 못해{kept} 신규 데이터로 시작합니다.");
    }

    /// <summary>Writes ordinary progress, but only if the last write is at least three seconds old. Otherwise a later call writes it.</summary>
    public void Save()
    {
        isDirty = true;
        if (writing is { IsCompleted: true }) FinishWriting();
        if (Clock.RealSecondsSinceStart - lastWriteAttemptTime >= SaveIntervalSeconds) SaveImmediate();
    }

    /// <summary>
    /// Makes changes that belong together, such as a payment and the goods, and then writes the save once, even if the changes ask for
    /// a write themselves. So no file ever contains only one of them.
    /// </summary>
    public void SaveTogether(Action changes)
    {
        writeLocks++;
        try
        {
            changes();
        }
        finally
        {
            writeLocks--;
        }
        SaveImmediate();
    }

    /// <summary>Writes changes that must not be lost. The file is complete when this returns.</summary>
    public void SaveImmediate()
    {
        isDirty = true;
        SaveIfChanged();
    }

    /// <summary>Like <see cref="SaveImmediate"/>, but writes only if something has changed.</summary>
    public void SaveIfChanged()
    {
        if (MustPostponeWrite()) return;
        FinishWriting();
        Write();
        FinishWriting();
    }

    /// <summary>Writes the save without a visible pause: this frame only converts it to text, and a worker thread writes the file.</summary>
    public void SaveOnWorkerThread()
    {
        if (MustPostponeWrite()) return;
        if (writing is { IsCompleted: false }) return;
        FinishWriting();
        Write();
    }

    /// <summary>Call this when the player leaves the window. When they come back, they again have a minute to choose between two saves.</summary>
    public void OnPlayerLeftWindow()
    {
        SaveIfChanged();
        playerActiveSince = DateTime.MaxValue;
    }

    /// <summary>Call this when the game closes. The last write may then retry a locked file for a second, because no frame is delayed.</summary>
    public void PrepareLastWrite()
    {
        isGameEnding = true;
        retryUntilMs = Environment.TickCount64 + FinalWriteRetryLimitMs;
    }

    public void SaveIfDirty()
    {
        FinishWriting();
        if (isDirty) SaveImmediate();
    }

    /// <summary>Begins a new save and writes it.</summary>
    public void ResetData()
    {
        Data = new UserData();
        Data.Common.LastSaveTimeUtc = Clock.UtcNow;
        SaveImmediate();
    }

    /// <summary>Returns the save as plain text, or null if none is loaded.</summary>
    public string? ExportForCloud() => Data == null ? null : UserDataJson.Serialize(Data);

    /// <summary>Replaces the save by one from plain text and writes it. Returns false and changes nothing if the text can't be read.</summary>
    public bool ImportFromCloud(string text)
    {
        try
        {
            if (UserDataJson.Deserialize<UserData>(text) is not { } imported) return false;
            Data = imported;
        }
        catch (Exception e)
        {
            // "The data from the cloud can't be used."
            Log.Error("[UserDataManager] 클라우드 데이터 적용 실패: " + e.Message);
            return false;
        }
        SaveImmediate();
        return true;
    }
}
