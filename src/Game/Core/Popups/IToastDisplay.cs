namespace Lampwarren.Game.Core.Popups;

/// <summary>The part of the screen that shows the messages of <see cref="Toasts"/>.</summary>
public interface IToastDisplay
{
    void Toast(string text, float seconds);

    void Toast(string text, string buttonText, Action onButton);
}
