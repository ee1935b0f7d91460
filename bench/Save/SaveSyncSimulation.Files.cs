namespace Lampwarren.Bench.Save;

// The player renames, copies and deletes files in the save folder.
internal sealed partial class SaveSyncSimulation
{
    /// <summary>The player copies the main file, or makes another file the main file.</summary>
    private void RenameOrCopySaveFilesAtRandom(int computerIndex)
    {
        foreach (var game in games.Where(game => game.ComputerIndex == computerIndex)) game.SwitchToOtherWindow();
        syncTool.FinishHalfCopiedFiles();
        DeleteUnneededCopies(computerIndex);
        var files = contentCache.GetFiles(folders[computerIndex]);
        var mainContent = Array.Find(files, static file => file.Name == SaveName).Content;
        var mainPath = Path.Combine(folders[computerIndex], SaveName);
        var pathForCopy = $"{mainPath}{PlayerCopySuffix}{++renamedFileCount}";
        if (mainContent == null || random.Next(4) > 0)
        {
            ReplaceMainFileByRandomOther(computerIndex, files, mainContent, pathForOldMainFile: pathForCopy);
            return;
        }
        File.Copy(mainPath, pathForCopy);
        contentCache.ForgetFolder(folders[computerIndex]);
        Print($"{GetFolderName(computerIndex)}: the player copies his save");
    }

    private void ReplaceMainFileByRandomOther(int computerIndex, SavedFile[] files, SaveContent? mainContent, string pathForOldMainFile)
    {
        var others = files.Where(static file => file.Name != SaveName && file.Content.PlayedSessionBits > 0).ToArray();
        if (others.Length == 0) return;
        var chosen = others[random.Next(others.Length)];
        // The player overwrites the main file only if nothing is lost: it contains nothing, or a third file contains the same.
        var canOverwriteMainFile = mainContent is not { PlayedSessionBits.Sign: > 0 }
            || others.Any(file => file.Name != chosen.Name && file.Content.ContainsSessions(mainContent.PlayedSessionBits));
        MakeMainFile(computerIndex, chosen, canOverwriteMainFile ? null : pathForOldMainFile);
        // The player may restart the game to go on with the new main file. Otherwise, if the old one was overwritten, let a game see the new one
        // before the synchronisation tool can replace it. A game can only protect progress that it has seen.
        if (random.Next(2) == 0) RestartGame(computerIndex);
        else if (canOverwriteMainFile) LetOpenGamesNoticeNewFiles(computerIndex);
    }

    /// <summary>The player renames or copies a file, so that it becomes the main file.</summary>
    /// <param name="pathForOldMainFile">Where the old main file is moved first; null if it can be overwritten.</param>
    private void MakeMainFile(int computerIndex, SavedFile chosen, string? pathForOldMainFile)
    {
        var (chosenPath, mainPath) = (Path.Combine(folders[computerIndex], chosen.Name), Path.Combine(folders[computerIndex], SaveName));
        if (pathForOldMainFile != null) File.Move(mainPath, pathForOldMainFile);
        if (random.Next(3) == 0) File.Copy(chosenPath, mainPath, overwrite: true);
        else File.Move(chosenPath, mainPath, overwrite: true);
        // The old main file gets the name of the chosen one, if that is free.
        if (pathForOldMainFile != null && !File.Exists(chosenPath)) File.Move(pathForOldMainFile, chosenPath);
        contentCache.ForgetFolder(folders[computerIndex]);
        RecordFilesMentionedToPlayer(computerIndex);
        Print($"{GetFolderName(computerIndex)}: {chosen.Name} becomes the save: {chosen.Content.PlayedSessionBits:x}");
    }

    /// <summary>The player switches to each open game for a moment, or starts one if none is open. Games then notice that their files have changed.</summary>
    private void LetOpenGamesNoticeNewFiles(int computerIndex)
    {
        if (!games.Exists(game => game.ComputerIndex == computerIndex)) StartGame(computerIndex);
        foreach (var game in games.Where(game => game.ComputerIndex == computerIndex))
        {
            game.SwitchBackToGame();
            game.SwitchToOtherWindow();
        }
    }

    /// <summary>The player deletes the copies that the tool made after conflicts, if another file contains everything that was played in them.</summary>
    private void DeleteUnneededCopies(int computerIndex)
    {
        var files = contentCache.GetFiles(folders[computerIndex]).ToList();
        foreach (var file in files.Where(static file => file.Name.Contains(ConflictSuffix)).ToArray())
        {
            var isUnneeded = files.Exists(other => other != file && other.Content.ContainsSessions(file.Content.PlayedSessionBits));
            if (!isUnneeded) continue;
            File.Delete(Path.Combine(folders[computerIndex], file.Name));
            files.Remove(file);
        }
        contentCache.ForgetFolder(folders[computerIndex]);
    }
}
