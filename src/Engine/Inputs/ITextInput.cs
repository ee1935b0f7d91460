using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Inputs;

/// <summary>The system's text input with its input methods.</summary>
public interface ITextInput
{
    /// <summary>Switches it on, or tells it where the line now stands that the player writes on: its list of candidates keeps clear of it.</summary>
    void Begin(in Rect line);

    /// <summary>Switches it off; what was being composed is forgotten.</summary>
    void End();
}
