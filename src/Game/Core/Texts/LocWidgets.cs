using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Core.Texts;

/// <summary>For writing screens: <c>Text(26, ink).Key("ui_bag_title")</c>.</summary>
public static class LocWidgets
{
    /// <summary>The label shows this text in every language.</summary>
    public static Label Key(this Label label, string key)
    {
        label.Object.GetOrAdd<LocText>().Key = key;
        return label;
    }

    /// <summary>The same with the places of the text filled.</summary>
    public static Label Key(this Label label, string key, params object?[] args) => label.Words(() => Loc.Get(key, args));

    /// <summary>The label shows what this returns, asked again for every language.</summary>
    public static Label Words(this Label label, Func<string> words)
    {
        label.Object.GetOrAdd<LocText>().Words = words;
        return label;
    }
}
