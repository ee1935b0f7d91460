using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>Finds the sprites that are shown inside of texts, by tags like &lt;sprite name="coin"&gt;.</summary>
public static class InlineImages
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => SetSource(null));
    private static readonly Dictionary<string, Sprite?> SpritesByName = [];
    private static Func<string, Sprite?>? spriteLookup;

    /// <summary>Sets the function that returns the sprite for a name. All texts are laid out again.</summary>
    public static void SetSource(Func<string, Sprite?>? lookup)
    {
        spriteLookup = lookup;
        SpritesByName.Clear();
        Fonts.RequestNewLayout();
    }

    internal static Sprite? FindSprite(ReadOnlySpan<char> name)
    {
        var known = SpritesByName.GetAlternateLookup<ReadOnlySpan<char>>();
        if (known.TryGetValue(name, out var sprite) && sprite is null or { IsAlive: true }) return sprite;
        return known[name] = spriteLookup?.Invoke(name.ToString());
    }
}
