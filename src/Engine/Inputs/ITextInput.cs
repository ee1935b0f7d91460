namespace Lampwarren.Engine.Inputs;

/// <summary>Switches the system's text input on, with the place of the caret for the input method's window.</summary>
public interface ITextInput
{
    void Begin(Vector2 caret);
    void End();
}
