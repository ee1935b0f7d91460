using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Core.Texts;

/// <summary>Keeps the label beside it showing one text, in whatever language the player chooses.</summary>
public sealed class LocText : Component
{
    private string key = "";
    private Func<string>? words;
    private Label? label;

    public string Key
    {
        get => key;
        set
        {
            (key, words) = (value, null);
            Apply();
        }
    }

    /// <summary>For a text that is more than one key.</summary>
    public Func<string> Words
    {
        set
        {
            (key, words) = ("", value);
            Apply();
        }
    }

    /// <summary>Cuts the label loose from its key, so that a text set by code stays.</summary>
    public static void Release(Label? label)
    {
        if (label?.Object.Get<LocText>() is { IsEnabled: true } bound) bound.IsEnabled = false;
    }

    public void Apply()
    {
        // While a screen is being written, the component may not sit on its label yet.
        if (string.IsNullOrEmpty(key) && words == null || Object == null) return;
        label ??= Object.Get<Label>();
        if (label != null) label.Text = words?.Invoke() ?? Loc.Get(key);
    }

    protected override void OnEnabled()
    {
        Loc.Changed += Apply;
        Apply();
    }

    protected override void OnDisabled() => Loc.Changed -= Apply;
}
