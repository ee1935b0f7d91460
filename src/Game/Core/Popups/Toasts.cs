using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core.Popups;

/// <summary>Shows short messages to the player. They are dropped while no scene is open that can show them.</summary>
public static class Toasts
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => Display = null);

    /// <summary>Shows the messages. It registers itself here while it exists.</summary>
    public static IToastDisplay? Display { get; set; }

    public static void Show(string text, float seconds = 1.7f) => Display?.Toast(text, seconds);

    /// <summary>Shows a message with a button, which runs the action once.</summary>
    public static void Show(string text, string label, Action onButton) => Display?.Toast(text, label, onButton);
}
