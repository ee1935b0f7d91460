using Lampwarren.Engine.Inputs;

namespace Lampwarren.Engine.Text;

/// <summary>
/// Editing of a single line: text, caret, selection, and the text that an input method is still composing. It reads the keys and the
/// typed text of each frame from <see cref="Input"/>. All positions are indices of <see cref="Text"/>.
/// </summary>
public sealed class TextEntry
{
    /// <summary>Keys that were reported while a word was still being composed. They are handled once the word is finished.</summary>
    private readonly List<KeyPress> keysDuringUnfinishedWord = [];

    private string text = "";

    // The selection is the text between caret and anchor. Only the caret moves while the player extends it.
    private int caret, anchor;

    public event Action? Changed;

    /// <summary>Raised when Enter was pressed.</summary>
    public event Action? Submitted;

    /// <summary>Raised when Escape was pressed.</summary>
    public event Action? Cancelled;

    /// <summary>Longest text, in 16-bit units. It may be longer while an input method is composing, because the finished word is often shorter.</summary>
    public int MaxLength { get; set; } = int.MaxValue;

    /// <summary>The text, including what is being composed. Setting it ends any composition and moves the caret to the end.</summary>
    public string Text
    {
        get => text;
        set
        {
            text = value;
            caret = anchor = value.Length;
            UnfinishedWordStart = UnfinishedWordEnd = 0;
        }
    }

    public int Caret => caret;

    /// <summary>The selection is empty when start and end are the same.</summary>
    public int SelectionStart => Math.Min(caret, anchor);

    public int SelectionEnd => Math.Max(caret, anchor);

    /// <summary>The part that an input method is still composing. Underline it. It is empty when start and end are the same.</summary>
    public int UnfinishedWordStart { get; private set; }

    public int UnfinishedWordEnd { get; private set; }

    private bool HasUnfinishedWord => UnfinishedWordEnd > UnfinishedWordStart;

    /// <summary>Handles the input of this frame. Call it in each frame while the field has the keyboard.</summary>
    public void Update()
    {
        var textBefore = text;
        var isSubmitted = false;
        var isCancelled = false;
        // Whether an input method finished some text in this frame, and whether that was Korean.
        var hasComposed = false;
        var wasKorean = false;
        for (var i = 0; i < Input.Keystrokes.Count; i++)
        {
            var stroke = Input.Keystrokes[i];
            if (stroke.Press != null || stroke.UnfinishedWord is { Length: > 0 }) HandleEarlyKeys();
            if (stroke.Press is not { } press)
            {
                if (HasUnfinishedWord)
                {
                    hasComposed = true;
                    wasKorean = WritingSystems.IsHangul(text[UnfinishedWordEnd - 1]);
                }
                ApplyText(stroke);
            }
            else if (HasUnfinishedWord) keysDuringUnfinishedWord.Add(press);
            else HandleKey(press);
        }
        HandleEarlyKeys();
        keysDuringUnfinishedWord.Clear();
        if (text != textBefore) Changed?.Invoke();
        if (isSubmitted) Submitted?.Invoke();
        if (isCancelled) Cancelled?.Invoke();

        void HandleEarlyKeys()
        {
            if (HasUnfinishedWord) return;
            foreach (var press in keysDuringUnfinishedWord) HandleKey(press);
            keysDuringUnfinishedWord.Clear();
        }

        void HandleKey(KeyPress press)
        {
            // Keys that are pressed while composing belong to the input method, even if the system reports them. The exception is
            // Korean: there, a key like Enter or an arrow finishes the syllable and then does its own work.
            if (hasComposed && (!wasKorean || press.Key == Key.Backspace)) return;
            if (press.Key == Key.Enter) isSubmitted |= !press.Repeat;
            else if (press.Key == Key.Escape) isCancelled = true;
            else ApplyKey(press);
        }
    }

    public void SelectAll()
    {
        anchor = 0;
        caret = text.Length;
    }

    /// <summary>Moves the caret before a character. With <paramref name="select"/>, extends the selection up to there. Otherwise clears it.</summary>
    public void MoveCaret(int index, bool select = false)
    {
        if (HasUnfinishedWord) return;
        caret = Math.Clamp(index, 0, text.Length);
        if (!select) anchor = caret;
    }

    /// <summary>Keeps the text that is being composed as typed text. Returns false when nothing was being composed.</summary>
    public bool AcceptUnfinishedWord()
    {
        if (!HasUnfinishedWord) return false;
        var textBefore = text;
        // Insert the word as if it had been typed, so that it is cut off at the maximum length.
        var unfinishedWord = text[UnfinishedWordStart..UnfinishedWordEnd];
        RemoveUnfinishedWord();
        Insert(unfinishedWord);
        if (text != textBefore) Changed?.Invoke();
        return true;
    }

    private void ApplyText(in Keystroke stroke)
    {
        // A keystroke can contain typed text, the unfinished word of an input method, or both. The input method sends the whole unfinished word
        // again after each change.
        RemoveUnfinishedWord();
        Insert(stroke.Typed ?? "");
        if (stroke.UnfinishedWord is not { Length: > 0 } unfinishedWord) return;
        // Show the unfinished word in place of the selected text, with the caret behind it.
        RemoveSelection();
        if (text.Length >= MaxLength) return;
        UnfinishedWordStart = caret;
        text = text.Insert(caret, unfinishedWord);
        UnfinishedWordEnd = caret = anchor = caret + unfinishedWord.Length;
    }

    private void ApplyKey(KeyPress press)
    {
        var selected = caret != anchor;
        switch (press.Key)
        {
            case Key.Left:
                MoveCaret(selected && !press.Shift ? SelectionStart : GetPreviousCharacterIndex(caret), press.Shift);
                break;
            case Key.Right:
                MoveCaret(selected && !press.Shift ? SelectionEnd : GetNextCharacterIndex(caret), press.Shift);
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
                // Without a selection, select the character beside the caret. Then remove what is selected.
                if (!selected) caret = press.Key == Key.Backspace ? GetPreviousCharacterIndex(caret) : GetNextCharacterIndex(caret);
                RemoveSelection();
                break;
        }
    }

    private void Insert(string typed)
    {
        if (typed.Length == 0) return;
        RemoveSelection();
        var length = Math.Min(typed.Length, Math.Max(MaxLength - text.Length, 0));
        // Don't cut a character that consists of two 16-bit units.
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

    private void RemoveUnfinishedWord()
    {
        if (!HasUnfinishedWord) return;
        text = text.Remove(UnfinishedWordStart, UnfinishedWordEnd - UnfinishedWordStart);
        caret = anchor = UnfinishedWordStart;
        UnfinishedWordStart = UnfinishedWordEnd = 0;
    }

    private int GetPreviousCharacterIndex(int index) =>
        index > 1 && char.IsSurrogatePair(text[index - 2], text[index - 1]) ? index - 2 : Math.Max(index - 1, 0);

    private int GetNextCharacterIndex(int index) =>
        index + 1 < text.Length && char.IsSurrogatePair(text[index], text[index + 1]) ? index + 2 : Math.Min(index + 1, text.Length);
}
