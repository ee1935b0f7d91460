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
    private bool isDirty, alarmed, isEnding;
    /// <summary>Of what was last read or written: the same while nobody plays.</summary>
    private int sum;
    /// <summary>The hero's hit points in the save that was last read or written.</summary>
    private float savedHp;
    /// <summary>When it was last looked at whether there is something to write.</summary>
    private DateTime looked;
    /// <summary>Since when the player has been at this game, without a break or unread news.</summary>
    private DateTime satDown = DateTime.MaxValue;
    /// <summary>The last that he was told since then of another save: whether one is kept, or has come.</summary>
    private bool? toldKept;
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

    /// <summary>What the player must learn about his save: keys of texts, the oldest first. Whoever has shown one calls <see cref="TakeNews"/>.</summary>
    public Queue<string> News { get; } = new();

    /// <summary>No save could be read, so this run started a new one.</summary>
    public bool IsNewData { get; private set; }

    public bool IsLoaded => Data != null;

    /// <summary>A write failed, and only the next one tells whether it's an alarm: it should come soon.</summary>
    public bool InDoubt => failsSince != null && !alarmed;

    /// <summary>Somebody sits before the game and sees what it tells.</summary>
    public static bool IsPlayerThere => Clock.UtcNow - Input.LastUsed < Away;

    /// <summary>The player hasn't read yet that a save came.</summary>
    private bool TellsOfGuest => News.Contains("save_came") || News.Contains("save_beside");

    private SaveFolder Folder => folder ??= new SaveFolder(SavePath);

    /// <summary>Reads the save, or its backup, or starts a new one.</summary>
    /// <param name="canWait">False is the answer, and nothing has happened, while another program holds what would be read.</param>
    public bool Load(bool canWait = false)
    {
        FinishWriting();
        folder = null;
        looked = Clock.UtcNow;
        var unread = new List<(string Path, bool Held)>();
        foreach (var path in (string[])[SavePath, BackupPath])
        {
            if (Folder.Load(path, out var held) is { } saved)
            {
                Data = saved;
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
        isDirty = true;
        SaveChanges();
    }

    /// <summary>The same for who can't tell whether there is anything to write.</summary>
    public void SaveChanges()
    {
        if (Waits()) return;
        FinishWriting();
        Write();
        FinishWriting();
    }

    /// <summary>
    /// For the field's regular write: reads the tree at once and leaves the disk to a worker, for which every later
    /// write waits; while the disk is still busy with the one before, it's left to the next. Nothing is written while nobody plays: a
    /// tool that keeps two computers alike would take the file for the newer one.
    /// </summary>
    public void SaveInBackground()
    {
        if (Waits()) return;
        if (writing is { IsCompleted: false }) return;
        FinishWriting();
        Write();
    }

    /// <summary>The player leaves the window, and a save that comes meanwhile may be the one that he goes on with.</summary>
    public void Rest()
    {
        SaveChanges();
        satDown = DateTime.MaxValue;
    }

    /// <summary>
    /// Call this before the last write. No frame waits for that write, so a file that another program has locked is tried again for a
    /// moment. The hero's health is written even if nothing else has changed.
    /// </summary>
    public void GameEnds()
    {
        isEnding = true;
        triesUntil = Environment.TickCount64 + LastTriesMs;
    }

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

    /// <summary>The player has read the oldest news.</summary>
    public void TakeNews()
    {
        FinishWriting();
        if (News.Dequeue() == "save_kept") Folder.HasRead();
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
        var isAsked = isDirty || Input.LastUsed > looked || (isEnding && HasHealthChanged);
        var hasChosen = HasChosen();
        Data.Common.LastSaveTimeUtc = looked = Clock.UtcNow;
        Data.Common.SaveCount++;
        lastTry = Clock.RealTime;
        try
        {
            var newSum = WriteText();
            var change = isAsked || newSum != sum ? SaveChange.Passing : SaveChange.None;
            if (newSum != sum && !Data.IsWorthless) change = hasChosen ? SaveChange.Chosen : SaveChange.Played;
            if (change != SaveChange.None) savedHp = Data.Cave.Hp;
            writing = Background.Run(() => WriteFile(change, newSum));
            isDirty = false;
        }
        catch (Exception e)
        {
            Failed(e);
        }
    }

    /// <summary>
    /// True when the hero has recovered or was hurt since the last write. He also recovers while the player only waits, and the click
    /// that closes the window is no input.
    /// </summary>
    private bool HasHealthChanged => savedHp > 0 && MathF.Abs(Data.Cave.Hp - savedHp) >= 1;

    /// <summary>
    /// Writes the tree as text. This run is listed in <see cref="CommonData.Runs"/> only with writes that contain something played.
    /// Otherwise a save that was played elsewhere would seem to lack something, only because the hero took a step here.
    /// </summary>
    /// <returns>The checksum of everything that counts as played.</returns>
    private int WriteText()
    {
        var common = Data.Common;
        var runsBefore = common.Runs;
        if (!Data.IsWorthless)
        {
            common.Runs = new(runsBefore);
            common.Enter((run, common.SaveCount));
        }
        json.Clear();
        UserDataJson.Write(Data, json);
        var newSum = json.Sum();
        if (newSum != sum || runsBefore.Count == 0) return newSum;
        common.Runs = runsBefore;
        json.Clear();
        UserDataJson.Write(Data, json);
        return newSum;
    }

    /// <summary>
    /// The player has been at this game for a minute, since he sat down or read the news: he had time to go on with a save that came by
    /// starting the game again.
    /// </summary>
    private bool HasChosen()
    {
        var now = Clock.UtcNow;
        if (satDown > now || !IsPlayerThere || now - looked > Choice) (satDown, toldKept) = (now, null);
        else if (TellsOfGuest) satDown = now;
        return now - satDown >= Choice;
    }

    /// <summary>
    /// Does all of a save but the writing. The first one of a long game takes some frames while its code is cold: better
    /// behind the loading screen than in the field.
    /// </summary>
    private void Rehearse()
    {
        savedHp = Data.Cave.Hp;
        json.Clear();
        UserDataJson.Write(Data, json);
        writing = Background.Run(() =>
        {
            sum = json.Sum();
            Encode();
            Folder.LookAround(Data.Common);
        });
    }

    private ReadOnlySpan<byte> Encode()
    {
        var size = SaveFile.EncodedSize(json.Written.Length);
        if (file.Length < size) file = new byte[size + size / 4];
        var bytes = file.AsSpan(0, size);
        SaveFile.Encode(json.Written, bytes);
        return bytes;
    }

    private void WriteFile(SaveChange change, int newSum)
    {
        while (true)
        {
            try
            {
                Folder.Write(change, Data.Common, Encode);
                sum = newSum;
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
            if (Folder.News is { } news)
            {
                var isKept = news == "save_kept";
                if (toldKept != isKept && !(isKept ? News.Contains(news) : TellsOfGuest)) News.Enqueue(news);
                toldKept = isKept;
            }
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
