using System.Numerics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// One open game and what its player does. They share this process, so each brings its own folder and player along. After each single
/// thing that it does, <paramref name="letGo"/> hears of saves that another run wrote and that no file there holds any more.
/// </summary>
internal sealed class SyncedGame(int at, string folder, SaveContents contents, DrivenClockSource clock, Action<string, string, SaveContent> letGo)
{
    /// <summary>The field writes so often.</summary>
    public const int Gap = 5;

    private readonly UserDataManager save = new();
    private readonly HashSet<SaveContent> written = [];
    private DateTime used;
    private bool isShown;

    public int At => at;

    /// <summary>The window isn't in front, and the game stands still.</summary>
    public bool IsLeft { get; private set; }

    /// <summary>The player has read something about his save.</summary>
    public bool IsTold { get; private set; }

    /// <summary>Somebody was there after the start.</summary>
    public bool IsPlayed { get; private set; }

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
        if (isShown) save.News.TryDequeue(out _);
        Do("SaveInBackground", save.SaveInBackground);
        isShown = save.News.Count > 0 && clock.UtcNow - used < TimeSpan.FromSeconds(30);
        IsTold |= isShown;
    }

    public void LookAround()
    {
        used = clock.UtcNow;
        IsPlayed = true;
    }

    public void Stroll()
    {
        LookAround();
        save.Data.Cave.HasHero = true;
        save.Data.Cave.HeroX++;
    }

    public void BreakWall()
    {
        Stroll();
        save.Data.Cave.Broken++;
    }

    /// <summary>Over open screens no news is shown, and each change asks for its write.</summary>
    public void Trade()
    {
        LookAround();
        Do("SaveTogether", () => save.SaveTogether(save.Save));
    }

    /// <summary>Whoever plays or fights leaves a mark that tells later which files hold it.</summary>
    public void Mark(int thing) => save.Data.Cave.Done.Add($"{thing}");

    /// <summary>The cat goes on while nobody is there.</summary>
    public void Kill() => save.Data.Cave.Kills++;

    public void Leave()
    {
        if (!IsLeft) Do("Rest", save.Rest);
        IsLeft = true;
    }

    /// <summary>The field saves in its first frame.</summary>
    public void ComeBack()
    {
        LookAround();
        if (IsLeft) GoOn();
        IsLeft = false;
    }

    public void Close() => Do("SaveImmediate", () =>
    {
        save.GameEnds();
        save.SaveImmediate();
    });

    private void Do(string name, Action what)
    {
        UserDataManager.SaveDirectory = folder;
        Input.LastUsed = used;
        var before = contents.In(folder);
        what();
        Background.Finish();
        save.FinishWriting();
        var after = contents.In(folder);
        var fresh = after.Select(static file => file.Content).Except(before.Select(static file => file.Content)).ToArray();
        if (fresh.Length > 0) Writes++;
        written.UnionWith(fresh);
        foreach (var (file, content) in before)
        {
            if (written.Contains(content) || Array.Exists(after, one => one.Content == content) || !content.IsWhole) continue;
            if (!Array.Exists(after, one => one.Content.Holds(content.Played))) letGo(name, file, content);
        }
    }
}
