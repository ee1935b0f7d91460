using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Core.Texts;

/// <summary>Gives labels texts that follow the player's language, for example <c>Text(26, ink).WithKey("ui_bag_title")</c>.</summary>
public static class LocWidgets
{
    public static Label WithKey(this Label label, string key)
    {
        label.Object.GetOrAdd<LocText>().Key = key;
        return label;
    }

    public static Label WithKey(this Label label, string key, params object?[] args) => label.WithText(() => Loc.Get(key, args));

    /// <summary>Shows the text that the function returns. The function is called again for each language.</summary>
    public static Label WithText(this Label label, Func<string> words)
    {
        label.Object.GetOrAdd<LocText>().TextSource = words;
        return label;
    }
}
