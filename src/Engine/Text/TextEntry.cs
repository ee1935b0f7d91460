namespace Lampwarren.Engine.Text;

/// <summary>
/// What a player types into one line: text, caret, selection and what an input method still composes. It reads this
/// frame's keys and typed text.
/// </summary>
public sealed class TextEntry
{
    /// <summary>The text changed, by typing or by composing.</summary>
    public event Action? Changed;

    /// <summary>Enter was pressed.</summary>
    public event Action? Submitted;

    /// <summary>In 16-bit units.</summary>
    public int Limit { get; set; } = int.MaxValue;

    /// <summary>With what is being composed.</summary>
    public string Text { get; set; } = "";

    /// <summary>Before which character of <see cref="Text"/> the caret stands.</summary>
    public int Caret { get; private set; }

    /// <summary>The selection, empty when both are the same.</summary>
    public int SelectionStart { get; private set; }

    public int SelectionEnd { get; private set; }

    /// <summary>The part that an input method still composes, to be underlined.</summary>
    public int CompositionStart { get; private set; }

    public int CompositionEnd { get; private set; }

    /// <summary>Takes in this frame's input; call it each frame while the field has the focus.</summary>
    public void Update()
    {
    }

    public void SelectAll()
    {
    }

    /// <summary>A pointer went down before this character, or moved there while held.</summary>
    public void MoveCaret(int index, bool select)
    {
    }

    /// <summary>The field loses the focus: what was being composed stays as it is.</summary>
    public void Leave()
    {
    }

    private void Announce()
    {
        Changed?.Invoke();
        Submitted?.Invoke();
    }
}
