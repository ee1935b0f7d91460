using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Inputs;

/// <summary>The operating system's text input, including its input methods for Korean and Japanese.</summary>
public interface ITextInput
{
    /// <summary>Starts text input, or updates the position of the line of text. The input method keeps its list of candidates away from it.</summary>
    void Begin(in Rect line);

    /// <summary>Ends text input. Text that an input method is still composing is dropped.</summary>
    void End();
}
