using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core.Popups;

/// <summary>Short messages to the player, for whoever doesn't know the display that shows them. Without one they are lost.</summary>
public static class Toasts
{
    private static readonly StaticReset Resets = new(static () => Shower = null);

    /// <summary>Set by the display while it stands.</summary>
    public static IToastShower? Shower { get; set; }

    public static void Show(string text, float dur = 1.7f) => Shower?.Toast(text, dur);

    /// <summary>With a button, which runs the action once.</summary>
    public static void Show(string text, string label, Action onButton) => Shower?.Toast(text, label, onButton);
}
