using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Story;

/// <summary>The comics that follow a beaten boss.</summary>
public sealed class BossStory : ComicPlayer
{
    public const string AddressPrefix = "Story/Boss_", Deep = "b100";

    public static readonly string[] Episodes = ["slime", "mine", "moss", "queen", "crystal", "penguin", "sanctuary", "twins", Deep];

    private static readonly StaticReset Resets = new(static () => (Playing, PlayingId) = (false, null));

    public static bool Playing { get; private set; }

    /// <summary>The boss whose story plays.</summary>
    public static string? PlayingId { get; private set; }

    private static List<string> SeenOnes => UserDataManager.Instance.Data.Camp.StorySeen ??= [];

    public static bool Has(string? id) => Array.IndexOf(Episodes, id) >= 0;

    public static bool Seen(string id) => SeenOnes.Contains(id);

    /// <summary>True the first time; saving is up to the caller.</summary>
    public static bool MarkSeen(string id)
    {
        if (Seen(id)) return false;
        SeenOnes.Add(id);
        return true;
    }

    /// <summary>Shows a story, and tells the caller at its end whether it was shown; at once when it can't be now.</summary>
    public static void Play(string id, Action<bool>? done)
    {
        if (Playing || !Has(id))
        {
            done?.Invoke(false);
            return;
        }
        // The last story belongs to the twins, too.
        (Playing, PlayingId) = (true, id == Deep ? "twins" : id);
        var address = AddressPrefix + id;
        AssetLoader.Load<Template>(address, loaded =>
        {
            if (Spawn<BossStory>(loaded, () => done?.Invoke(true), address) != null) return;
            Playing = false;
            done?.Invoke(false);
        });
    }

    protected override void OnOver() => Playing = false;
}
