using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core.Save;

/// <summary>
/// The save's place, its backup and what lies beside them. Sync tools and players put files there, too: what this game neither read nor
/// wrote is a stranger, and is never replaced or deleted, only moved aside.
/// </summary>
internal sealed class SaveFolder(string path)
{
    private readonly string backup = path + ".bak";

    /// <summary>Where files were moved, by the run that wrote them: of each its last is enough, since it holds all that the others do.</summary>
    private readonly Dictionary<string, (string Path, int SaveCount, Known Known)> kept = [];

    /// <summary>What this game last read or wrote in the save's place, and the backup that goes with it.</summary>
    private Known? own, ownBackup;
    private bool wasRead, isDamaged;

    /// <summary>A stranger has the place, and the last write left it there.</summary>
    public bool Yields { get; set; }

    /// <summary>What the last write has to tell the player: the key of a text.</summary>
    public string? News { get; set; }

    /// <param name="held">It's there, but another program holds it.</param>
    public UserData? Load(string file, out bool held)
    {
        (var data, held, var known) = Read(file);
        if (file == path) (own, isDamaged) = data == null ? (null, known != null) : (known, false);
        wasRead |= data != null;
        return data;
    }

    /// <param name="plays">The player has got on with this save: it takes the place from a stranger. Else it only lies down beside it.</param>
    public void Write(ReadOnlySpan<byte> file, CommonData save, bool plays)
    {
        var start = SaveFile.Mark(file);
        SaveFile.WriteAtomic(path, file, fresh => Put(fresh, new Known(start, File.GetLastWriteTimeUtc(fresh)), save, plays));
    }

    /// <summary>Whether the backup isn't what this save goes on from, as when the player has put another one in front of it.</summary>
    public bool IsBackupStrange(CommonData save)
    {
        if (ownBackup?.IsAt(backup) == true) return false;
        var (data, held, known) = Read(backup);
        if (!wasRead && data == null && known != null) Crack(backup);
        var isStrange = wasRead ? data?.Common.Runs.Count > 0 && !save.GoesOnFrom(data.Common) : held || data != null;
        if (!isStrange) ownBackup = known;
        return isStrange;
    }

    private void Put(string fresh, Known known, CommonData save, bool plays)
    {
        // A tool may only have begun to copy it then.
        if (isDamaged && Read(path) is { Data: null, Known: not null }) Crack(path);
        isDamaged = false;
        var isBackupStrange = IsBackupStrange(save);
        var stranger = File.Exists(path) && own?.IsAt(path) != true;
        if (!plays && (stranger || !wasRead && isBackupStrange))
        {
            // A save that goes on from this one holds all of it, and a new game that nobody has played is worth no file.
            var isOld = Read(path).Data?.Common.GoesOnFrom(save) == true || !wasRead && save.Runs.Count == 0;
            if (isOld) File.Delete(fresh);
            else Sort(MoveAside(fresh), known, save);
            if (!Yields) News = isOld ? "save_came" : "save_beside";
            Yields = true;
            return;
        }
        // A game that is killed while the place is empty begins anew at its next start: nothing is read until it's taken.
        var (oldBackup, old) = (isBackupStrange ? MoveAside(backup) : null, stranger ? MoveAside(path) : null);
        var replaced = File.Exists(path) ? own : ownBackup;
        SaveFile.Put(fresh, path);
        (ownBackup, own, Yields) = (replaced, known, false);
        if (oldBackup != null) Sort(oldBackup);
        if (old != null && Sort(old)) News = "save_kept";
        if (save.LastChange.Run is { } run && kept.Remove(run, out var beside) && beside.Known.IsAt(beside.Path)) Forget(beside.Path);
    }

    /// <summary>Gives a file a name that no tool can bring back with another one.</summary>
    private string MoveAside(string file)
    {
        var name = $"{path}.held_{File.GetLastWriteTime(file):yyyy-MM-dd}_{Random.Shared.Next():x8}";
        // Allowed to replace, it renames; else it may copy, and fail only afterwards, again and again.
        File.Move(file, name, true);
        return name;
    }

    /// <summary>Only where it lies aside is it certain which file that is.</summary>
    /// <returns>Whether it's the first of its run there.</returns>
    private bool Sort(string name) => Read(name) is not { Data: { } data, Known: { } known } || Sort(name, known, data.Common);

    private bool Sort(string name, Known known, CommonData save)
    {
        if (save.LastChange.Run is not { } run) return true;
        // The player may have put another file there.
        var isFirst = !kept.TryGetValue(run, out var last) || !last.Known.IsAt(last.Path);
        if (isFirst) Log.Info($"[UserDataManager] 다른 세이브를 '{Path.GetFileName(name)}' 로 보관했습니다.");
        if (!isFirst && last.SaveCount > save.SaveCount) return false;
        if (!isFirst) File.Move(name, last.Path, true);
        kept[run] = (isFirst ? name : last.Path, save.SaveCount, known);
        return isFirst;
    }

    private static void Crack(string file)
    {
        if (!SaveFile.BackupCracked(file)) throw new IOException("What couldn't be read is still in the way.");
    }

    private static void Forget(string file)
    {
        try
        {
            File.Delete(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Another program holds it, so it stays.
        }
    }

    private static (UserData? Data, bool Held, Known? Known) Read(string file)
    {
        if (!File.Exists(file)) return default;
        var name = Path.GetFileName(file);
        Known? known = null;
        try
        {
            var time = File.GetLastWriteTimeUtc(file);
            var bytes = File.ReadAllBytes(file);
            known = new Known(SaveFile.Mark(bytes), time);
            if (!SaveFile.TryDecode(bytes, out var text, out var error))
            {
                Log.Warn($"[UserDataManager] '{name}' 검증 실패: {error}");
                return (null, false, known);
            }
            var data = UserDataJson.Deserialize<UserData>(text);
            if (data == null) Log.Warn($"[UserDataManager] '{name}' 역직렬화 결과가 비었습니다.");
            return (data, false, known);
        }
        catch (Exception e)
        {
            Log.Warn($"[UserDataManager] '{file}' 로드 실패: {e}");
            return (null, e is IOException or UnauthorizedAccessException, known);
        }
    }

    /// <param name="Start">No two saves begin alike.</param>
    /// <param name="Time">All that a locked file shows.</param>
    private readonly record struct Known(UInt128 Start, DateTime Time)
    {
        public bool IsAt(string file) => SaveFile.MarkOf(file) is { } start ? start == Start : File.GetLastWriteTimeUtc(file) == Time;
    }
}
