using System.Numerics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// One open game, and what its player does there. Several games share this process, so each sets its own save folder and its player's last
/// input before it does something. After each call, all moments between two changes of the folder are checked.
/// </summary>
/// <param name="fault">
/// Called with the name of the call, a file and its content, when this game has lost a save of another run. Called without a content when a
/// game that was killed at that moment would begin a new save, though there was one.
/// </param>
internal sealed class SyncedGame(int at, string folder, SaveContents contents, DrivenClockSource clock, Action<string, string, SaveContent?> fault)
{
    /// <summary>Seconds between two regular writes of the field.</summary>
    public const int WriteInterval = 5;

    private readonly UserDataManager save = new();
    private readonly HashSet<SaveContent> written = [];
    private DateTime used;

    public int At => at;

    /// <summary>True when the player has left the window, so that the game is paused.</summary>
    public bool IsLeft { get; private set; }

    /// <summary>True while the player reads a message about the save.</summary>
    public bool IsShowingNews { get; private set; }

    /// <summary>True when the player has read a message in this game.</summary>
    public bool HasShownNews { get; private set; }

    /// <summary>True when the player has done something after the start.</summary>
    public bool HasBeenUsed { get; private set; }

    /// <summary>Number of calls that wrote a new file.</summary>
    public int Writes { get; private set; }

    public BigInteger Played => SaveContent.GetPlayed(save.Data);

    public void Start()
    {
        used = clock.UtcNow;
        CallAndCheck("Load", () => save.Load());
    }

    /// <summary>Does the regular write of the field. The player may be there or not.</summary>
    public void WriteRegularly()
    {
        // The message that was shown at the last write has been read by now.
        if (IsShowingNews) save.MarkMessageAsRead();
        CallAndCheck("SaveInBackground", save.SaveInBackground);
        IsShowingNews = save.UnreadMessages.Count > 0 && clock.UtcNow - used < TimeSpan.FromSeconds(30);
        HasShownNews |= IsShowingNews;
    }

    /// <summary>The player is there, but changes nothing.</summary>
    public void LookAround()
    {
        NoteInput();
        WriteRegularly();
    }

    /// <summary>The hero takes a step.</summary>
    public void TakeStep()
    {
        save.Data.Cave.HasHero = true;
        save.Data.Cave.HeroX++;
        LookAround();
    }

    public void BreakWall()
    {
        save.Data.Cave.Broken++;
        TakeStep();
    }

    public void SolvePuzzle(int which)
    {
        var cave = save.Data.Cave;
        List<string>[] solved = [cave.Done, cave.AltarDone, cave.FrostAwake, cave.ShrineAwake];
        solved[which % solved.Length].Add($"{which}");
        LookAround();
    }

    /// <summary>The player buys something. No messages are shown over an open screen, and each purchase is written at once.</summary>
    public void Trade()
    {
        NoteInput();
        save.Data.Currency.Gold++;
        CallAndCheck("SaveTogether", () => save.SaveTogether(save.Save));
    }

    /// <summary>The hero kills a monster while nobody is there.</summary>
    public void FightAlone()
    {
        save.Data.Cave.Kills++;
        WriteRegularly();
    }

    /// <summary>Notes that something was played, so that it can be found in the files later.</summary>
    public void AddPlayed(int thing) => SaveContent.AddPlayed(save.Data, thing);

    public void Leave()
    {
        if (!IsLeft) CallAndCheck("Rest", save.OnPlayerLeft);
        IsLeft = true;
    }

    /// <summary>The player comes back to the window. The field writes in its first frame.</summary>
    public void ComeBack()
    {
        NoteInput();
        if (IsLeft) WriteRegularly();
        IsLeft = false;
    }

    public void Close() => CallAndCheck("SaveChanges", () =>
    {
        save.PrepareLastWrite();
        save.SaveIfChanged();
    });

    /// <summary>Notes an input of the player.</summary>
    private void NoteInput()
    {
        used = clock.UtcNow;
        HasBeenUsed = true;
    }

    private void CallAndCheck(string name, Action call)
    {
        UserDataManager.SaveDirectory = folder;
        Input.LastActivity = used;
        var before = contents.GetFiles(folder);
        FolderSteps.BeginRecording(folder);
        call();
        BackgroundTasks.WaitForAll();
        save.FinishWriting();
        contents.ForgetFiles(folder);
        var after = contents.GetFiles(folder);
        var fresh = after.Select(static file => file.Content).Except(before.Select(static file => file.Content)).ToArray();
        if (before.SequenceEqual(after)) return;
        if (fresh.Length > 0) Writes++;
        written.UnionWith(fresh);
        var moments = FolderSteps.GetMoments(before, after);
        foreach (var (file, content) in before)
            if (!written.Contains(content) && moments.Exists(moment => !IsKept(moment, content))) fault(name, file, content);
        if (HasLoadableSave(before) && moments.Exists(moment => !HasLoadableSave(moment) && WouldBeginNewSave(moment))) fault(name, "", null);
    }

    private static bool IsKept((string Name, SaveContent Content)[] files, SaveContent content) =>
        // A temporary file doesn't count, because the next write replaces it.
        Array.Exists(files, file => file.Content == content || content.IsIntact && file.Content.Contains(content.Played) && !file.Name.EndsWith(".tmp"))
        || !content.IsIntact;

    /// <summary>Returns whether the main file or the backup can be loaded.</summary>
    private bool HasLoadableSave((string Name, SaveContent Content)[] files) =>
        Array.Exists(files, file => file.Name is UserDataManager.SaveFileName or UserDataManager.SaveFileName + ".bak"
            && (written.Contains(file.Content) || file.Content.IsIntact));

    /// <summary>Returns whether the game would begin a new save if it was killed at this moment and started again.</summary>
    private bool WouldBeginNewSave((string Name, SaveContent Content)[] files)
    {
        var left = Directory.CreateDirectory(folder + "-killed").FullName;
        foreach (var (name, content) in files) File.WriteAllBytes(Path.Combine(left, name), content.Bytes);
        UserDataManager.SaveDirectory = left;
        var next = new UserDataManager();
        next.Load();
        BackgroundTasks.WaitForAll();
        UserDataManager.SaveDirectory = folder;
        Directory.Delete(left, true);
        return next.IsNewData;
    }
}
