using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core.Save;

/// <summary>
/// The save, its backup and what lies beside them. A tool that keeps two computers alike and the player put files there, too: whatever
/// this game neither read nor wrote is a stranger, and moves aside before anything takes its place.
/// </summary>
internal sealed class SaveFolder(string path)
{
    private readonly string backup = path + ".bak";

    /// <summary>The strangers that were moved aside.</summary>
    private readonly List<(string Path, CommonData Save)> kept = [];

    /// <summary>What this game last read or wrote as the save, and as its backup.</summary>
    private Known? own, older;
    private bool wasRead, wasDamaged;

    /// <summary>Where this game's own save lies while a stranger has the place.</summary>
    private string? beside;

    /// <summary>A stranger that goes on from this game's last change.</summary>
    private (UInt128?, (string?, int))? heir;

    /// <summary>The stranger of which the player was told.</summary>
    private UInt128? toldOf;

    /// <summary>A stranger has the place, and the last write left it there.</summary>
    public bool Yields { get; set; }

    /// <summary>What the last write has to tell the player: the key of a text.</summary>
    public string? News { get; set; }

    /// <param name="held">It's there, but another program holds it.</param>
    public UserData? Load(string file, out bool held)
    {
        (var data, held, var start) = Read(file);
        if (file == path) wasDamaged = data == null && !held && File.Exists(file);
        if (data == null) return null;
        wasRead = true;
        var known = new Known(start, File.GetLastWriteTimeUtc(file));
        if (file == path) own = known;
        else older = known;
        return data;
    }

    /// <param name="plays">The player has got on with this save: it takes the place from a stranger. Else it only lies down beside it.</param>
    public void Write(ReadOnlySpan<byte> file, CommonData save, bool plays)
    {
        var start = SaveFile.Mark(file);
        SaveFile.WriteAtomic(path, file, fresh => Put(fresh, new Known(start, File.GetLastWriteTimeUtc(fresh)), save, plays));
    }

    /// <summary>Another file goes on from the backup, which may be replaced. Else the player has put some other save in front of it.</summary>
    public bool IsBackupOld(CommonData save)
    {
        if (!File.Exists(backup) || older?.IsAt(backup) == true) return true;
        var (data, held, start) = Read(backup);
        if (data == null) return !held && SaveFile.BackupCracked(backup);
        var isOld = wasRead && data.Common.Runs.Count == 0 || save.GoesOnFrom(data.Common)
            || Directory.GetFiles(Path.GetDirectoryName(path)!, Path.GetFileName(path) + "*")
                .Any(other => other != backup && Read(other).Data?.Common.GoesOnFrom(data.Common) == true);
        if (isOld) older = new Known(start, File.GetLastWriteTimeUtc(backup));
        return isOld;
    }

    private void Put(string fresh, Known known, CommonData save, bool plays)
    {
        var stranger = File.Exists(path) && own?.IsAt(path) != true;
        if (stranger && wasDamaged && Read(path) is { Data: null, Held: false })
        {
            if (!SaveFile.BackupCracked(path)) throw new IOException("The damaged save is still in the way.");
            stranger = false;
        }
        wasDamaged = false;
        var leaves = stranger && !plays;
        if (leaves && !Yields && SaveFile.MarkOf(path) is var start && start != toldOf) (News, toldOf) = ("save_came", start);
        // A new game that nobody has played yet is worth no file where there are others.
        if (!wasRead && save.Runs.Count == 0 && (stranger || !IsBackupOld(save))) File.Delete(fresh);
        else if (leaves) LieBeside(fresh, save);
        else TakePlace(fresh, known, save, stranger);
        Yields = leaves;
    }

    private void LieBeside(string fresh, CommonData save)
    {
        var found = (SaveFile.MarkOf(path), save.LastChange);
        if (found != heir && Read(path).Data?.Common.GoesOnFrom(save) != true)
        {
            File.Move(fresh, beside ??= NewName(fresh), true);
            if (News != null) News = "save_beside";
            return;
        }
        heir = found;
        File.Delete(fresh);
    }

    private void TakePlace(string fresh, Known known, CommonData save, bool stranger)
    {
        var hasBackup = IsBackupOld(save) || Try(() => Keep(backup));
        if (stranger) Keep(path);
        if (hasBackup) SaveFile.Put(fresh, path);
        else File.Move(fresh, path, true);
        // Another program may have held the old backup, or brought a save at this very moment.
        if (own?.IsAt(backup) == true) older = own;
        (own, toldOf) = (known, null);
        if (beside is { } mine) Try(() => File.Delete(mine));
        beside = null;
    }

    /// <summary>Moves a stranger aside. Of those that go on from one another, as from a game that is open elsewhere, the last is enough.</summary>
    private void Keep(string file)
    {
        var name = NewName(file);
        // Allowed to replace, it renames; else it may copy, and fail only afterwards, again and again.
        File.Move(file, name, true);
        Log.Info($"[UserDataManager] 다른 곳에서 온 세이브를 '{Path.GetFileName(name)}' 로 보관했습니다.");
        var save = Read(name).Data?.Common;
        var older = save == null ? -1 : kept.FindIndex(one => save.SaveCount > one.Save.SaveCount && save.GoesOnFrom(one.Save));
        if (older < 0) News = "save_kept";
        if (older >= 0)
        {
            Try(() => File.Delete(kept[older].Path));
            kept.RemoveAt(older);
        }
        if (save != null) kept.Add((name, save));
    }

    /// <summary>No tool can bring it back with another file.</summary>
    private string NewName(string file) => $"{path}.held_{File.GetLastWriteTime(file):yyyy-MM-dd}_{Random.Shared.Next():x8}";

    /// <summary>False where another program holds the file.</summary>
    private static bool Try(Action change)
    {
        try
        {
            change();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    private static (UserData? Data, bool Held, UInt128 Start) Read(string file)
    {
        if (!File.Exists(file)) return default;
        var name = Path.GetFileName(file);
        try
        {
            var bytes = File.ReadAllBytes(file);
            if (!SaveFile.TryDecode(bytes, out var text, out var error))
            {
                Log.Warn($"[UserDataManager] '{name}' 검증 실패: {error}");
                return default;
            }
            var data = UserDataJson.Deserialize<UserData>(text);
            if (data == null) Log.Warn($"[UserDataManager] '{name}' 역직렬화 결과가 비었습니다.");
            return (data, false, SaveFile.Mark(bytes));
        }
        catch (Exception e)
        {
            Log.Warn($"[UserDataManager] '{file}' 로드 실패: {e}");
            return (null, e is IOException or UnauthorizedAccessException, default);
        }
    }

    /// <param name="Start">No two saves begin alike.</param>
    /// <param name="Time">All that a locked file shows.</param>
    private readonly record struct Known(UInt128 Start, DateTime Time)
    {
        public bool IsAt(string file) => SaveFile.MarkOf(file) is { } start ? start == Start : File.GetLastWriteTimeUtc(file) == Time;
    }
}
