using System.Numerics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// One open game and what its player does. They share this process, so each brings its own folder and player along. After each single
/// thing that it does, <paramref name="fault"/> hears of saves that another run wrote and that no file there held at some moment, and of
/// nothing where a game that was killed then would begin anew.
/// </summary>
internal sealed class SyncedGame(int at, string folder, SaveContents contents, DrivenClockSource clock, Action<string, string, SaveContent?> fault)
{
    /// <summary>The field writes so often.</summary>
    public const int Gap = 5;

    private readonly UserDataManager save = new();
    private readonly HashSet<SaveContent> written = [];
    private DateTime used;

    public int At => at;

    /// <summary>The window isn't in front, and the game stands still.</summary>
    public bool IsLeft { get; private set; }

    /// <summary>The player reads something about his save.</summary>
    public bool Tells { get; private set; }

    public bool HasTold { get; private set; }

    /// <summary>Somebody was there after the start.</summary>
    public bool IsSeen { get; private set; }

    /// <summary>How many of its calls left something new in the folder.</summary>
    public int Writes { get; private set; }

    public BigInteger Played => SaveContent.PlayedIn(save.Data);

    public void Start()
    {
        used = clock.UtcNow;
        Do("Load", () => save.Load());
    }

    /// <summary>The field's regular write, whoever sits before it.</summary>
    public void GoOn()
    {
        // What was shown since the last write has been read by now.
        if (Tells) save.TakeNews();
        Do("SaveInBackground", save.SaveInBackground);
        Tells = save.News.Count > 0 && clock.UtcNow - used < TimeSpan.FromSeconds(30);
        HasTold |= Tells;
    }

    /// <summary>He is there, but only looks at his bag.</summary>
    public void Look()
    {
        Touch();
        GoOn();
    }

    public void Stroll()
    {
        save.Data.Cave.HasHero = true;
        save.Data.Cave.HeroX++;
        Look();
    }

    public void BreakWall()
    {
        save.Data.Cave.Broken++;
        Stroll();
    }

    public void SolvePuzzle(int which)
    {
        var cave = save.Data.Cave;
        List<string>[] solved = [cave.Done, cave.AltarDone, cave.FrostAwake, cave.ShrineAwake];
        solved[which % solved.Length].Add($"{which}");
        Look();
    }

    /// <summary>Over open screens no news is shown, and each change asks for its write.</summary>
    public void Trade()
    {
        Touch();
        save.Data.Currency.Gold++;
        Do("SaveTogether", () => save.SaveTogether(save.Save));
    }

    /// <summary>The cat goes on while nobody is there.</summary>
    public void FightAlone()
    {
        save.Data.Cave.Kills++;
        GoOn();
    }

    /// <summary>Whoever plays or fights leaves a mark that tells later which files hold it.</summary>
    public void Mark(int thing) => SaveContent.Mark(save.Data, thing);

    public void Leave()
    {
        if (!IsLeft) Do("Rest", save.Rest);
        IsLeft = true;
    }

    /// <summary>The field saves in its first frame.</summary>
    public void ComeBack()
    {
        Touch();
        if (IsLeft) GoOn();
        IsLeft = false;
    }

    public void Close() => Do("SaveChanges", () =>
    {
        save.GameEnds();
        save.SaveChanges();
    });

    private void Touch()
    {
        used = clock.UtcNow;
        IsSeen = true;
    }

    private void Do(string name, Action what)
    {
        UserDataManager.SaveDirectory = folder;
        Input.LastUsed = used;
        var before = contents.In(folder);
        FolderSteps.Follow(folder);
        what();
        Background.WaitForAll();
        save.FinishWriting();
        contents.Touched(folder);
        var after = contents.In(folder);
        var fresh = after.Select(static file => file.Content).Except(before.Select(static file => file.Content)).ToArray();
        if (before.SequenceEqual(after)) return;
        if (fresh.Length > 0) Writes++;
        written.UnionWith(fresh);
        var moments = FolderSteps.Moments(before, after);
        foreach (var (file, content) in before)
            if (!written.Contains(content) && moments.Exists(moment => !Holds(moment, content))) fault(name, file, content);
        if (CanStart(before) && moments.Exists(moment => !CanStart(moment) && BeginsAnew(moment))) fault(name, "", null);
    }

    private static bool Holds((string Name, SaveContent Content)[] files, SaveContent content) =>
        // The next write replaces what was never put in place.
        Array.Exists(files, file => file.Content == content || content.IsWhole && file.Content.Holds(content.Played) && !file.Name.EndsWith(".tmp"))
        || !content.IsWhole;

    private bool CanStart((string Name, SaveContent Content)[] files) =>
        Array.Exists(files, file => file.Name is UserDataManager.SaveFileName or UserDataManager.SaveFileName + ".bak"
            && (written.Contains(file.Content) || file.Content.IsWhole));

    /// <summary>A game that is killed at this moment leaves nothing that its next start finds.</summary>
    private bool BeginsAnew((string Name, SaveContent Content)[] files)
    {
        var left = Directory.CreateDirectory(folder + "-killed").FullName;
        foreach (var (name, content) in files) File.WriteAllBytes(Path.Combine(left, name), content.Bytes);
        UserDataManager.SaveDirectory = left;
        var next = new UserDataManager();
        next.Load();
        Background.WaitForAll();
        UserDataManager.SaveDirectory = folder;
        Directory.Delete(left, true);
        return next.IsNewData;
    }
}
