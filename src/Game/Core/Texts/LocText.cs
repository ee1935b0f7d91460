using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Core.Texts;

/// <summary>Sets the text of the label on the same object, and sets it again when the player changes the language.</summary>
public sealed class LocText : Component
{
    private string key = "";
    private Func<string>? getText;
    private Label? label;

    public string Key
    {
        get => key;
        set
        {
            (key, getText) = (value, null);
            Apply();
        }
    }

    /// <summary>For a text that a localisation key alone can't describe. The function is called again for each language.</summary>
    public Func<string> TextSource
    {
        set
        {
            (key, getText) = ("", value);
            Apply();
        }
    }

    /// <summary>Switches off the <see cref="LocText"/> of a label, so that it no longer overwrites a text that was set by code.</summary>
    public static void Release(Label? label)
    {
        if (label?.Object.Get<LocText>() is { IsEnabled: true } bound) bound.IsEnabled = false;
    }

    public void Apply()
    {
        // Object is null while a screen is being built and this component hasn't been added to its label yet.
        if (string.IsNullOrEmpty(key) && getText == null || Object == null) return;
        label ??= Object.Get<Label>();
        if (label != null) label.Text = getText?.Invoke() ?? Loc.Get(key);
    }

    protected override void OnEnabled()
    {
        Loc.Changed += Apply;
        Apply();
    }

    protected override void OnDisabled() => Loc.Changed -= Apply;
}
