using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core.Save;

/// <summary>
/// The save's place, its backup, and what lies aside. Sync tools and players put files there, too, so one rule holds for all: a save goes
/// only where another one that lies there holds all that was played in it. Everything else is only renamed.
/// </summary>
internal sealed class SaveFolder(string path)
{
    /// <summary>In the name of a save that was laid aside, until the player has read of it.</summary>
    private const string Unread = "new_";

    private readonly string backup = path + ".bak";

    /// <summary>What this game wrote last, or read from the save's place: how the file begins, and which write of which run it is.</summary>
    private (UInt128? Mark, (string? Run, int) Stamp) last;

    /// <summary>How the backup begins, where it's known to be in this game's save: it needn't be read again.</summary>
    private UInt128? replaceable;

    /// <summary>What the player must learn after the last write: the key of a text.</summary>
    public string? News { get; private set; }

    /// <summary>Where the last write lies aside.</summary>
    private string? Own => Aside().FirstOrDefault(file => Is(file, last.Mark));

    /// <param name="held">It's there, but another program holds it.</param>
    public UserData? Load(string file, out bool held)
    {
        (var data, held, var mark) = SaveFile.Read(file);
        if (data == null) return null;
        // Older games named no runs, and wrote the backup just before.
        if (file == path && data.Common.IsOld && SaveFile.Read(backup).Data?.Common is { IsOld: true } older && older.SaveCount == data.Common.SaveCount - 1)
            data.Common.Enter(older.Stamp);
        last = (file == path ? mark : null, data.Common.Stamp);
        return data;
    }

    /// <summary>At the start: a save that was pushed out lies aside from now on, and the player learns what he hasn't read yet.</summary>
    public void LookAround(CommonData loaded) => Try(() =>
    {
        if (last.Mark != null) ClearBackup(loaded);
        // A tool may have brought one back that he has read of.
        if (Aside(Unread).Any(static file => !File.Exists(Known(file)) && SaveFile.Read(file).Data != null)) News = "save_kept";
    });

    /// <summary>The player knows what lies aside; but this game's own state still grows there, and the next start tells of it.</summary>
    public void HasRead() => Try(() =>
    {
        foreach (var file in Aside(Unread))
            if (!Is(file, last.Mark)) Try(() => File.Move(file, Known(file)));
    });

    /// <summary>Writes what there is to write. A save that came keeps the place until the player has chosen this one.</summary>
    public void Write(SaveChange change, CommonData save, Func<ReadOnlySpan<byte>> encode)
    {
        News = null;
        // What couldn't be read at the start is damaged, unless a tool had only begun to copy it then.
        if (last.Mark == null) CrackIfDamaged(path);
        // The next start would load the backup, so it may be the guest.
        if (!File.Exists(path) && SaveFile.Read(backup).Data is { } next && !save.Holds(next.Common.Stamp)) File.Move(backup, path);
        var hasGuest = HasGuest(out var guest);
        if (hasGuest && change < SaveChange.Played && TellOfGuest(guest)) return;
        if (!hasGuest && change == SaveChange.None && File.Exists(path)) return;
        var file = encode();
        var mark = SaveFile.Mark(file);
        SaveFile.WriteAtomic(path, file, fresh =>
        {
            if (hasGuest) LayBeside(fresh, save, change == SaveChange.Chosen);
            else if (ClearBackup(save)) SaveFile.Put(fresh, path);
            else File.Move(fresh, path, true);
        });
        (replaceable, last) = (last.Mark, (mark, save.Stamp));
    }

    /// <summary>Returns whether the save's place has another save than this game's own.</summary>
    /// <param name="guest">That save; null if it can't be read.</param>
    private bool HasGuest(out CommonData? guest)
    {
        guest = null;
        if (!File.Exists(path)) return false;
        var mark = SaveFile.MarkOf(path);
        if (last.Mark != null && mark == null) throw new IOException("Another program holds the save.");
        if (last.Mark != null && mark == last.Mark) return false;
        guest = SaveFile.Read(path).Data?.Common;
        if (last.Mark == null || guest == null || guest.Stamp != last.Stamp) return true;
        // Elsewhere, the hero only took a few steps in the save that this game wrote last: that is still this game's own.
        last.Mark = mark;
        return false;
    }

    /// <returns>Whether what this game wrote last is in the guest, too, or lies aside.</returns>
    private bool TellOfGuest(CommonData? guest)
    {
        var isIn = last.Stamp.Run == null || guest?.Holds(last.Stamp) == true;
        if (guest != null) News = isIn ? "save_came" : "save_beside";
        return isIn || Own != null;
    }

    /// <summary>The guest has the place, so this game's state lies aside; once the player has chosen, they change places.</summary>
    private void LayBeside(string fresh, CommonData save, bool takesPlace)
    {
        // Under one name: a tool that carries no deletions would gather the others.
        var own = Own;
        if (own == null || !Try(() => File.Move(fresh, own, true)))
        {
            Sort(own = LayAside(fresh));
            News = SaveFile.Read(path).Data == null ? null : "save_beside";
        }
        if (!takesPlace) return;
        // Whoever is killed between two of these steps finds a save at the next start.
        CrackIfDamaged(backup);
        if (!File.Exists(backup)) File.Copy(own, backup);
        var guest = LayAside(path);
        File.Move(own, path);
        ClearBackup(save);
        Sort(guest);
    }

    /// <summary>The next write replaces the backup: what is in no other save lies aside from now on.</summary>
    /// <returns>False while another program holds it: then nobody knows what is in it.</returns>
    private bool ClearBackup(CommonData save)
    {
        if (!File.Exists(backup) || Is(backup, replaceable)) return true;
        var (data, held, mark) = SaveFile.Read(backup);
        if (data == null) CrackIfDamaged(backup);
        else if (save.Holds(data.Common.Stamp)) replaceable = mark;
        else if (!Aside().Any(file => SaveFile.Read(file).Data?.Common.Holds(data.Common.Stamp) == true)) Sort(LayAside(backup));
        return !held;
    }

    /// <summary>Gives a save a name that no tool brings back with another one.</summary>
    private string LayAside(string file)
    {
        var name = $"{path}.held_{Unread}{File.GetLastWriteTime(file):yyyy-MM-dd}_{Random.Shared.Next():x8}";
        // Allowed to replace, it renames; else it may copy, and fail only afterwards, again and again.
        File.Move(file, name, true);
        return name;
    }

    /// <summary>Of what lies aside, what this one holds goes. Nothing else ever does.</summary>
    private void Sort(string name)
    {
        Log.Info($"[UserDataManager] 다른 세이브를 '{Path.GetFileName(name)}' 로 보관했습니다.");
        if (SaveFile.Read(name).Data is not { } save) return;
        News = "save_kept";
        foreach (var older in Aside())
            if (older != name && SaveFile.Read(older).Data is { } data && save.Common.Holds(data.Common.Stamp)) Try(() => File.Delete(older));
    }

    private string[] Aside(string which = "") => Directory.GetFiles(Path.GetDirectoryName(path)!, $"{Path.GetFileName(path)}.held_{which}*");

    private static string Known(string file) => Path.Combine(Path.GetDirectoryName(file)!, Path.GetFileName(file).Replace(Unread, ""));

    private static bool Is(string file, UInt128? mark) => SaveFile.MarkOf(file) is { } start && start == mark;

    private static void CrackIfDamaged(string file)
    {
        if (SaveFile.Read(file) is { Data: null, Held: false } && !SaveFile.BackupCracked(file)) throw new IOException("What couldn't be read is still in the way.");
    }

    /// <summary>Another program may hold the file: then it stays as it is until the next time.</summary>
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
}
