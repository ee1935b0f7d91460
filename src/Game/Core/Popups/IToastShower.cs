namespace Lampwarren.Game.Core.Popups;

public interface IToastShower
{
    void Toast(string text, float dur);

    void Toast(string text, string label, Action onButton);
}
