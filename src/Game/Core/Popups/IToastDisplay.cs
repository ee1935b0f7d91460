namespace Lampwarren.Game.Core.Popups;

/// <summary>The part of the screen that shows the messages of <see cref="Toasts"/>.</summary>
public interface IToastDisplay
{
    /// <param name="seconds">How long the message is shown, in seconds.</param>
    void Toast(string text, float seconds);

    /// <summary>Shows a message with a button.</summary>
    /// <param name="buttonText">The text of the button.</param>
    void Toast(string text, string buttonText, Action onButton);
}
