using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Story;

/// <summary>The comics that are shown after the first win over each boss.</summary>
public sealed class BossStory : ComicPlayer
{
    public const string AddressPrefix = "Story/Boss_";
    /// <summary>Name of the last story, which is shown after the first win over the twins on hard difficulty.</summary>
    public const string Deep = "b100";

    /// <summary>The names of all stories. All but the last are also the names of their bosses.</summary>
    public static readonly string[] Episodes = ["slime", "mine", "moss", "queen", "crystal", "penguin", "sanctuary", "twins", Deep];

    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => (Playing, PlayingId) = (false, null));

    public static bool Playing { get; private set; }

    /// <summary>Name of the boss whose story was started last.</summary>
    public static string? PlayingId { get; private set; }

    private static List<string> SeenStories => UserDataManager.Instance.Data.Camp.StorySeen ??= [];

    public static bool Has(string? id) => Array.IndexOf(Episodes, id) >= 0;

    public static bool Seen(string id) => SeenStories.Contains(id);

    /// <summary>Marks a story as seen. Returns false if it already was. The caller has to save.</summary>
    public static bool MarkSeen(string id)
    {
        if (Seen(id)) return false;
        SeenStories.Add(id);
        return true;
    }

    /// <summary>Shows a story, and calls back with true when it is over. If it can't be shown, calls back immediately with false.</summary>
    public static void Play(string id, Action<bool>? onFinished)
    {
        if (Playing || !Has(id))
        {
            onFinished?.Invoke(false);
            return;
        }
        // PlayingId is the name of a boss. The twins have two stories, and the last one is called Deep.
        (Playing, PlayingId) = (true, id == Deep ? "twins" : id);
        var address = AddressPrefix + id;
        AssetLoader.Load<Template>(address, loaded =>
        {
            if (Spawn<BossStory>(loaded, () => onFinished?.Invoke(true), address) != null) return;
            Playing = false;
            onFinished?.Invoke(false);
        });
    }

    protected override void OnOver() => Playing = false;
}
