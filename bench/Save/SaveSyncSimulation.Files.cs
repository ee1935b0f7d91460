namespace Lampwarren.Bench.Save;

// The player renames, copies and deletes files in the save folder.
internal sealed partial class SaveSyncSimulation
{
    /// <summary>The player makes some file the main file, or copies the main file.</summary>
    private void ReplaceOrCopyMainFile(int computerIndex)
    {
        foreach (var game in games.Where(game => game.ComputerIndex == computerIndex)) game.SwitchToOtherWindow();
        tool.FinishHalfCopiedFiles();
        DeleteUnneededCopies(computerIndex);
        var files = contentCache.GetFiles(folders[computerIndex]);
        var mainContent = Array.Find(files, static file => file.Name == SaveName).Content;
        var mainPath = Path.Combine(folders[computerIndex], SaveName);
        var newPathOfMainFile = $"{mainPath}{PlayerCopySuffix}{++renamedFileCount}";
        if (mainContent != null && random.Next(4) == 0)
        {
            File.Copy(mainPath, newPathOfMainFile);
            contentCache.ForgetFolder(folders[computerIndex]);
            Print($"{GetName(computerIndex)}: the player copies his save");
            return;
        }

        var others = files.Where(static file => file.Name != SaveName && file.Content.PlayedSessionBits > 0).ToArray();
        if (others.Length == 0) return;
        var (name, content) = others[random.Next(others.Length)];
        var chosenPath = Path.Combine(folders[computerIndex], name);
        // Nothing is lost if the main file contains nothing, or if another file contains the same. Otherwise the player renames it.
        var isMainFileEmpty = mainContent is not { PlayedSessionBits.Sign: > 0 };
        var canReplaceMainFile = isMainFileEmpty || others.Any(file => file.Name != name && file.Content.ContainsSessions(mainContent!.PlayedSessionBits));
        if (!canReplaceMainFile) File.Move(mainPath, newPathOfMainFile);
        if (random.Next(3) == 0) File.Copy(chosenPath, mainPath, overwrite: true);
        else File.Move(chosenPath, mainPath, overwrite: true);
        // The old main file gets the name of the chosen one, if that is free.
        if (File.Exists(newPathOfMainFile) && !File.Exists(chosenPath)) File.Move(newPathOfMainFile, chosenPath);
        contentCache.ForgetFolder(folders[computerIndex]);
        RecordHoursMentionedToPlayer(computerIndex);
        Print($"{GetName(computerIndex)}: {name} becomes the save: {content.PlayedSessionBits:x}");

        // The player looks at the result at once. If a tool changed the files before a game has seen them, no game could prevent a loss.
        if (random.Next(2) == 0) RestartGame(computerIndex);
        else if (canReplaceMainFile) LetOpenGamesNoticeNewFiles(computerIndex);
    }

    /// <summary>The player looks at each open game for a moment, or starts one. A game then writes, and notices that its files have changed.</summary>
    private void LetOpenGamesNoticeNewFiles(int computerIndex)
    {
        if (!games.Exists(game => game.ComputerIndex == computerIndex)) StartGame(computerIndex);
        foreach (var game in games.Where(game => game.ComputerIndex == computerIndex))
        {
            game.SwitchBackToGame();
            game.SwitchToOtherWindow();
        }
    }

    /// <summary>The player deletes copies that the tool made, if another file contains all that was played in them.</summary>
    private void DeleteUnneededCopies(int computerIndex)
    {
        var files = contentCache.GetFiles(folders[computerIndex]).ToList();
        foreach (var file in files.Where(static file => file.Name.Contains(ConflictSuffix)).ToArray())
        {
            if (!files.Exists(other => other != file && other.Content.ContainsSessions(file.Content.PlayedSessionBits))) continue;
            File.Delete(Path.Combine(folders[computerIndex], file.Name));
            files.Remove(file);
        }
        contentCache.ForgetFolder(folders[computerIndex]);
    }
}
