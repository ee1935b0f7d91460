namespace Lampwarren.Bench.Save;

// The player renames, copies and deletes files in the save folder.
internal sealed partial class SyncedHistory
{
    /// <summary>The player makes some file the main file, or copies the main file.</summary>
    private void ChangeMainFile(int computer)
    {
        foreach (var game in games.Where(game => game.Computer == computer)) game.LeaveWindow();
        tool.FinishCopying();
        DeleteNeedlessCopies(computer);
        var files = contents.GetFiles(folders[computer]);
        var mainContent = Array.Find(files, static file => file.Name == SaveName).Content;
        var mainPath = Path.Combine(folders[computer], SaveName);
        var newPathOfMainFile = $"{mainPath}{OwnCopySuffix}{++renamedFileCount}";
        if (mainContent != null && random.Next(4) == 0)
        {
            File.Copy(mainPath, newPathOfMainFile);
            contents.ForgetFiles(folders[computer]);
            Print($"{GetName(computer)}: the player copies his save");
            return;
        }

        var others = files.Where(static file => file.Name != SaveName && file.Content.PlayedBits > 0).ToArray();
        if (others.Length == 0) return;
        var (name, content) = others[random.Next(others.Length)];
        var chosenPath = Path.Combine(folders[computer], name);
        // Nothing is lost if the main file contains nothing, or if another file contains the same. Otherwise the player renames it.
        var isMainFileEmpty = mainContent is not { PlayedBits.Sign: > 0 };
        var canReplaceMainFile = isMainFileEmpty || others.Any(file => file.Name != name && file.Content.ContainsBits(mainContent!.PlayedBits));
        if (!canReplaceMainFile) File.Move(mainPath, newPathOfMainFile);
        if (random.Next(3) == 0) File.Copy(chosenPath, mainPath, overwrite: true);
        else File.Move(chosenPath, mainPath, overwrite: true);
        // The old main file gets the name of the chosen one, if that is free.
        if (File.Exists(newPathOfMainFile) && !File.Exists(chosenPath)) File.Move(newPathOfMainFile, chosenPath);
        contents.ForgetFiles(folders[computer]);
        NoteHoursToldToPlayer(computer);
        Print($"{GetName(computer)}: {name} becomes the save: {content.PlayedBits:x}");

        // After replacing the main file, the player looks at the result at once. If a tool changed the files before that, no game could prevent a loss.
        if (random.Next(2) == 0) Restart(computer);
        else if (canReplaceMainFile) LookAtOpenGames(computer);
    }

    /// <summary>The player looks at each open game for a moment, or starts one. A game then writes, and notices that its files have changed.</summary>
    private void LookAtOpenGames(int computer)
    {
        if (!games.Exists(game => game.Computer == computer)) Start(computer);
        foreach (var game in games.Where(game => game.Computer == computer))
        {
            game.ReturnToWindow();
            game.LeaveWindow();
        }
    }

    /// <summary>The player deletes copies that the tool made, if another file contains the same.</summary>
    private void DeleteNeedlessCopies(int computer)
    {
        var files = contents.GetFiles(folders[computer]).ToList();
        foreach (var file in files.Where(static file => file.Name.Contains(ConflictSuffix)).ToArray())
        {
            if (!files.Exists(other => other != file && other.Content.ContainsBits(file.Content.PlayedBits))) continue;
            File.Delete(Path.Combine(folders[computer], file.Name));
            files.Remove(file);
        }
        contents.ForgetFiles(folders[computer]);
    }
}
