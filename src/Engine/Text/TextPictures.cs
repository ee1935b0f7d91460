using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>Pictures that stand among letters, by the names in the texts' tags.</summary>
public static class TextPictures
{
    private static readonly StaticReset Resets = new(() => Use(null));
    private static readonly Dictionary<string, Sprite?> Known = [];
    private static Func<string, Sprite?>? find;

    /// <summary>Sets where pictures come from; texts that show some are laid out anew.</summary>
    public static void Use(Func<string, Sprite?>? lookup)
    {
        find = lookup;
        Known.Clear();
        Fonts.LayOutAnew();
    }

    internal static Sprite? Find(ReadOnlySpan<char> name)
    {
        var known = Known.GetAlternateLookup<ReadOnlySpan<char>>();
        if (known.TryGetValue(name, out var sprite) && sprite is null or { Alive: true }) return sprite;
        return known[name] = find?.Invoke(name.ToString());
    }
}
