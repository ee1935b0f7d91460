namespace Lampwarren.Bench.Save;

// The player renames, copies and deletes files in the save folder.
internal sealed partial class SyncedHistory
{
    /// <summary>
    /// The player makes some file the main file, or copies the main file. If another file contains the same, the player replaces the main file,
    /// and then starts the game at once to look at the result. If a tool changed the files before that, no game could prevent a loss.
    /// </summary>
    private void ChangeMainFile(int at)
    {
        foreach (var open in games.Where(game => game.At == at)) open.Leave();
        tool.FinishCopying();
        DeleteNeedlessCopies(at);
        var files = contents.GetFiles(folders[at]);
        var others = files.Where(static file => file.Name != Save && file.Content.Played > 0).ToArray();
        var path = Path.Combine(folders[at], Save);
        var mine = $"{path}{Mine}{++renamed}";
        var now = Array.Find(files, static file => file.Name == Save).Content;
        if (now != null && random.Next(4) == 0)
        {
            File.Copy(path, mine);
            contents.ForgetFiles(folders[at]);
            Print($"{GetName(at)}: the player copies his save");
            return;
        }
        if (others.Length == 0) return;
        var (name, content) = others[random.Next(others.Length)];
        var chosen = Path.Combine(folders[at], name);
        var replaces = now is not { Played: { Sign: > 0 } played } || others.Any(file => file.Name != name && file.Content.Contains(played));
        if (!replaces) File.Move(path, mine);
        if (random.Next(3) == 0) File.Copy(chosen, path, true);
        else File.Move(chosen, path, true);
        // The old main file gets the name of the chosen one, if that is free.
        if (File.Exists(mine) && !File.Exists(chosen)) File.Move(mine, chosen);
        contents.ForgetFiles(folders[at]);
        NoteKnownSaves(at);
        Print($"{GetName(at)}: {name} becomes the save: {content.Played:x}");
        if (random.Next(2) == 0)
        {
            Restart(at);
            return;
        }
        if (!replaces) return;
        if (!games.Exists(game => game.At == at)) Start(at);
        foreach (var open in games.Where(game => game.At == at))
        {
            open.ComeBack();
            open.Leave();
        }
    }

    /// <summary>The player deletes copies that the tool made, if another file contains the same.</summary>
    private void DeleteNeedlessCopies(int at)
    {
        var files = contents.GetFiles(folders[at]).ToList();
        foreach (var file in files.Where(static file => file.Name.Contains(Conflict)).ToArray())
        {
            if (!files.Exists(other => other != file && other.Content.Contains(file.Content.Played))) continue;
            File.Delete(Path.Combine(folders[at], file.Name));
            files.Remove(file);
        }
        contents.ForgetFiles(folders[at]);
    }
}
