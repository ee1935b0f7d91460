namespace Lampwarren.Bench.Save;

// The player as the keeper of his files.
internal sealed partial class SyncedHistory
{
    /// <summary>
    /// The player puts some file in the save's place, or keeps a copy of his own. Where he sees elsewhere what stands there he replaces it,
    /// and then looks at once what he has got: no game could help if a tool were quicker.
    /// </summary>
    private void MoveFile(int at)
    {
        foreach (var open in games.Where(game => game.At == at)) open.Leave();
        tool.Finish();
        TidyUp(at);
        var files = contents.In(folders[at]);
        var others = files.Where(static file => file.Name != Save && file.Content.Played > 0).ToArray();
        var path = Path.Combine(folders[at], Save);
        var mine = $"{path}{Mine}{++renamed}";
        var now = Array.Find(files, static file => file.Name == Save).Content;
        if (now != null && random.Next(4) == 0)
        {
            File.Copy(path, mine);
            contents.Touched(folders[at]);
            Tell($"{Name(at)}: the player copies his save");
            return;
        }
        if (others.Length == 0) return;
        var (name, content) = others[random.Next(others.Length)];
        var chosen = Path.Combine(folders[at], name);
        var replaces = now is not { Played: { Sign: > 0 } played } || others.Any(file => file.Name != name && file.Content.Holds(played));
        if (!replaces) File.Move(path, mine);
        if (random.Next(3) == 0) File.Copy(chosen, path, true);
        else File.Move(chosen, path, true);
        // Who is tidy swaps the names.
        if (File.Exists(mine) && !File.Exists(chosen)) File.Move(mine, chosen);
        contents.Touched(folders[at]);
        Learn(at);
        Tell($"{Name(at)}: {name} becomes the save: {content.Played:x}");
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

    /// <summary>The player throws away what the tool kept twice.</summary>
    private void TidyUp(int at)
    {
        var files = contents.In(folders[at]).ToList();
        foreach (var file in files.Where(static file => file.Name.Contains(Conflict)).ToArray())
        {
            if (!files.Exists(other => other != file && other.Content.Holds(file.Content.Played))) continue;
            File.Delete(Path.Combine(folders[at], file.Name));
            files.Remove(file);
        }
        contents.Touched(folders[at]);
    }
}
