using Lampwarren.Engine.Inputs;

namespace Lampwarren.Engine.Text;

/// <summary>
/// What a player types into one line: text, caret, selection and what an input method still composes. It reads this
/// frame's keys and typed text. All places are indices of <see cref="Text"/>.
/// </summary>
public sealed class TextEntry
{
    /// <summary>Reported before the text that they finished.</summary>
    private readonly List<KeyPress> early = [];

    private string text = "";
    private int caret, anchor;

    /// <summary>The text changed, by typing or by composing.</summary>
    public event Action? Changed;

    /// <summary>Enter was pressed.</summary>
    public event Action? Submitted;

    /// <summary>Escape was pressed.</summary>
    public event Action? Cancelled;

    /// <summary>
    /// How long the text may get, in 16-bit units. What is being composed may be longer: it often shrinks when finished.
    /// </summary>
    public int Limit { get; set; } = int.MaxValue;

    /// <summary>With what is being composed. Setting it ends any composing and puts the caret at the end.</summary>
    public string Text
    {
        get => text;
        set
        {
            text = value;
            caret = anchor = value.Length;
            CompositionStart = CompositionEnd = 0;
        }
    }

    public int Caret => caret;

    /// <summary>The selection; empty when start and end are the same.</summary>
    public int SelectionStart => Math.Min(caret, anchor);

    public int SelectionEnd => Math.Max(caret, anchor);

    /// <summary>What an input method still composes, to be underlined; empty when start and end are the same.</summary>
    public int CompositionStart { get; private set; }

    public int CompositionEnd { get; private set; }

    private bool Composing => CompositionEnd > CompositionStart;

    /// <summary>Takes in this frame's input; call it each frame while the field has the focus.</summary>
    public void Update()
    {
        var before = text;
        var (submitted, cancelled) = (false, false);
        var (composed, hangul) = (false, false);
        for (var i = 0; i < Input.Keystrokes.Count; i++)
        {
            var stroke = Input.Keystrokes[i];
            if (stroke.Press != null || stroke.Composed is { Length: > 0 }) TakeEarly();
            if (stroke.Press is not { } press)
            {
                if (Composing) (composed, hangul) = (true, Scripts.IsHangul(text[CompositionEnd - 1]));
                TakeText(stroke);
            }
            else if (Composing) early.Add(press);
            else Take(press);
        }
        TakeEarly();
        early.Clear();
        if (text != before) Changed?.Invoke();
        if (submitted) Submitted?.Invoke();
        if (cancelled) Cancelled?.Invoke();

        void TakeEarly()
        {
            if (Composing) return;
            foreach (var press in early) Take(press);
            early.Clear();
        }

        void Take(KeyPress press)
        {
            // Keys pressed while composing belong to the input method, even where the system reports them. Only a
            // Korean syllable is finished by the very key that then does its own work: Enter, an arrow.
            if (composed && (!hangul || press.Key == Key.Backspace)) return;
            if (press.Key == Key.Enter) submitted |= !press.Repeat;
            else if (press.Key == Key.Escape) cancelled = true;
            else TakeKey(press);
        }
    }

    public void SelectAll()
    {
        anchor = 0;
        caret = text.Length;
    }

    /// <summary>Puts the caret before a character; the selection stays open from where it began, or ends.</summary>
    public void MoveCaret(int index, bool select = false)
    {
        if (Composing) return;
        caret = Math.Clamp(index, 0, text.Length);
        if (!select) anchor = caret;
    }

    /// <summary>The player goes elsewhere: what was being composed counts as typed. False when nothing was.</summary>
    public bool Leave()
    {
        if (!Composing) return false;
        var before = text;
        var composed = text[CompositionStart..CompositionEnd];
        RemoveComposition();
        Insert(composed);
        if (text != before) Changed?.Invoke();
        return true;
    }

    private void TakeText(in Keystroke stroke)
    {
        RemoveComposition();
        Insert(stroke.Typed ?? "");
        if (stroke.Composed is not { Length: > 0 } composed) return;
        RemoveSelection();
        if (text.Length >= Limit) return;
        CompositionStart = caret;
        text = text.Insert(caret, composed);
        CompositionEnd = caret = anchor = caret + composed.Length;
    }

    private void TakeKey(KeyPress press)
    {
        var selected = caret != anchor;
        switch (press.Key)
        {
            case Key.Left:
                MoveCaret(selected && !press.Shift ? SelectionStart : Before(caret), press.Shift);
                break;
            case Key.Right:
                MoveCaret(selected && !press.Shift ? SelectionEnd : After(caret), press.Shift);
                break;
            case Key.Home:
                MoveCaret(0, press.Shift);
                break;
            case Key.End:
                MoveCaret(text.Length, press.Shift);
                break;
            case Key.A when press.Control:
                SelectAll();
                break;
            case Key.Backspace or Key.Delete:
                if (!selected) caret = press.Key == Key.Backspace ? Before(caret) : After(caret);
                RemoveSelection();
                break;
        }
    }

    private void Insert(string typed)
    {
        if (typed.Length == 0) return;
        RemoveSelection();
        var length = Math.Min(typed.Length, Math.Max(Limit - text.Length, 0));
        if (length > 0 && length < typed.Length && char.IsHighSurrogate(typed[length - 1])) length--;
        text = text.Insert(caret, typed[..length]);
        caret = anchor = caret + length;
    }

    private void RemoveSelection()
    {
        var start = SelectionStart;
        text = text.Remove(start, SelectionEnd - start);
        caret = anchor = start;
    }

    private void RemoveComposition()
    {
        if (!Composing) return;
        text = text.Remove(CompositionStart, CompositionEnd - CompositionStart);
        caret = anchor = CompositionStart;
        CompositionStart = CompositionEnd = 0;
    }

    private int Before(int index) =>
        index > 1 && char.IsSurrogatePair(text[index - 2], text[index - 1]) ? index - 2 : Math.Max(index - 1, 0);

    private int After(int index) =>
        index + 1 < text.Length && char.IsSurrogatePair(text[index], text[index + 1]) ? index + 2 : Math.Min(index + 1, text.Length);
}
