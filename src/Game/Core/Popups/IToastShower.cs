namespace Lampwarren.Game.Core.Popups;

/// <summary>The display that shows the messages of <see cref="Toasts"/>.</summary>
public interface IToastShower
{
    /// <param name="dur">How long the message is shown, in seconds.</param>
    void Toast(string text, float dur);

    /// <summary>Shows a message with a button.</summary>
    /// <param name="label">The text of the button.</param>
    void Toast(string text, string label, Action onButton);
}
