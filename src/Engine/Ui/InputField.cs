using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;

namespace Lampwarren.Engine.Ui;

/// <summary>An editable line of text. Needs a label on its object or a child. Supports input methods, for example for Korean.</summary>
public sealed class InputField : UiElement, IPressTarget, IDragTarget
{
    private const float CaretVisibleSeconds = 0.53f;
    private const float CaretDescentInEms = 0.22f;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => activeField = null);

    /// <summary>The field that has the keyboard, or null.</summary>
    private static InputField? activeField;

    private readonly TextEntry entry = new();
    private Image? selection, unfinishedWordUnderline, caret;
    private Label? label;
    private Vector2 caretPositionSentToSystem;
    private float secondsInBlinkCycle;
    private int activatedInFrame;
    private bool isSubmitted, isCancelled;

    public InputField()
    {
        entry.Changed += () => Changed?.Invoke(entry.Text);
        entry.Submitted += () => isSubmitted = true;
        entry.Cancelled += () => isCancelled = true;
    }

    /// <summary>Raised after every change, even while an input method is still composing.</summary>
    public event Action<string>? Changed;

    /// <summary>Raised after Enter was pressed and the field gave up the keyboard.</summary>
    public event Action<string>? Submitted;

    /// <summary>Raised after Escape was pressed and the field gave up the keyboard.</summary>
    public event Action? Cancelled;

    public string Text
    {
        get => entry.Text;
        set
        {
            entry.Text = value;
            UpdateView();
        }
    }

    public int CharacterLimit { get => entry.MaxLength; set => entry.MaxLength = value; }

    /// <summary>True while the field has the keyboard.</summary>
    public bool IsActive => activeField == this;

    private Label TextLabel => label ??= Object.GetInSelfOrChildren<Label>() ?? throw new InvalidOperationException(Object + " has no label");

    /// <summary>Gives the keyboard to this field.</summary>
    public void Activate()
    {
        if (!IsRunning) return;
        if (!IsActive) activeField?.Deactivate();
        activeField = this;
        activatedInFrame = Clock.FrameCount;
        secondsInBlinkCycle = 0;
        caretPositionSentToSystem = new Vector2(float.NaN); // The system needs the new position.
        UpdateView();
    }

    public void SelectAll()
    {
        entry.SelectAll();
        UpdateView();
    }

    /// <summary>Gives up the keyboard. The typed text stays.</summary>
    public void Deactivate()
    {
        if (!IsActive) return;
        activeField = null;
        entry.AcceptUnfinishedWord();
        Input.EndTyping();
        UpdateView();
    }

    void IPressTarget.OnPointerDown(UiPointer pointer)
    {
        if (!IsActive) Activate();
        MoveCaret(pointer, false);
    }

    void IDragTarget.OnDrag(UiPointer pointer) => MoveCaret(pointer, true);

    protected override void OnCreated()
    {
        this.MakeTappable();
        UpdateView();
    }

    protected override void OnUpdate()
    {
        if (!IsActive) return;
        // A click beside the field ends the input.
        if (IsPressedOutside())
        {
            Deactivate();
            return;
        }
        entry.Update();
        DiscardInvisibleUnfinishedWord();
        secondsInBlinkCycle = Input.Keystrokes.Count > 0 ? 0 : (secondsInBlinkCycle + Clock.UnscaledDeltaSeconds) % (2 * CaretVisibleSeconds);
        if (isSubmitted || isCancelled) Deactivate();
        UpdateView();
        // Reset the fields before the events are raised, because a listener may activate this field again.
        var (submits, cancels) = (isSubmitted, isCancelled);
        isSubmitted = isCancelled = false;
        if (submits) Submitted?.Invoke(entry.Text);
        if (cancels) Cancelled?.Invoke();
    }

    private void DiscardInvisibleUnfinishedWord()
    {
        // Korean and Japanese words, for example, are composed from several key presses. The unfinished word isn't shown if the text already has its
        // maximum length. Then discard it by restarting the input method. Otherwise the next Backspace would change this word, not the visible text.
        var isWordInvisible = Input.UnfinishedWord.Length > 0 && entry.UnfinishedWordEnd == entry.UnfinishedWordStart;
        if (isWordInvisible) RestartTextInput();
    }

    protected override void OnDisabled() => Deactivate();

    /// <summary>When the player turns to another window, the word that is being composed stays as typed text.</summary>
    protected override void OnPause(bool paused)
    {
        if (paused) AcceptUnfinishedWord();
    }

    private bool IsPressedOutside()
    {
        // After a short click on a button that activates the field, the press is still among the events of this frame. It mustn't end the input.
        if (activatedInFrame == Clock.FrameCount) return false;
        for (var i = 0; i < Input.PointerEvents.Count; i++)
            if (Input.PointerEvents[i] is { Action: PointerAction.Press } press && !Area.ContainsScreenPoint(press.Position)) return true;
        return false;
    }

    private void MoveCaret(UiPointer pointer, bool select)
    {
        if (!TextLabel.Area.TryGetLocalPoint(pointer.Position, out var point)) return;
        AcceptUnfinishedWord();
        entry.MoveCaret(TextLabel.Block.GetTextIndexAt(point - TextLabel.Inner.Min), select);
        secondsInBlinkCycle = 0;
        UpdateView();
    }

    private void AcceptUnfinishedWord()
    {
        if (entry.AcceptUnfinishedWord()) RestartTextInput();
    }

    private void RestartTextInput()
    {
        Input.EndTyping();
        caretPositionSentToSystem = new Vector2(float.NaN); // The system needs the position again.
    }

    private void UpdateView()
    {
        if (Object == null) return;
        TextLabel.Text = entry.Text;
        if (caret == null)
        {
            if (!IsActive) return;
            selection = CreateCaretOrHighlight("Selection", 0.3f);
            unfinishedWordUnderline = CreateCaretOrHighlight("Composition", 1);
            caret = CreateCaretOrHighlight("Caret", 1);
        }
        // The composition is a word that the input method hasn't finished yet.
        var (wordStart, wordEnd) = (entry.UnfinishedWordStart, entry.UnfinishedWordEnd);
        var isComposing = wordEnd > wordStart;
        // Caret and highlight reach from below the baseline to the height of a line. An unfinished word is underlined.
        var caretHeight = TextLabel.Size * TextBlock.NaturalLineHeightInEms;
        var hasSelection = entry.SelectionEnd > entry.SelectionStart;
        PlaceCaretOrHighlight(selection!, IsActive && hasSelection, entry.SelectionStart, entry.SelectionEnd, -CaretDescentInEms, caretHeight);
        PlaceCaretOrHighlight(unfinishedWordUnderline!, IsActive && isComposing, wordStart, wordEnd, bottomInEms: -0.2f, heightPx: 2);
        PlaceCaretOrHighlight(caret, IsActive && secondsInBlinkCycle < CaretVisibleSeconds, entry.Caret, entry.Caret, -CaretDescentInEms, caretHeight);
        // The input method shows its list of suggested words below the first character that is being composed.
        if (IsActive) ReportCaretToSystem(isComposing ? wordStart : entry.Caret, caretHeight);
    }

    private void ReportCaretToSystem(int index, float caretHeight)
    {
        var position = TextLabel.Block.GetCaretPosition(index);
        if (position == caretPositionSentToSystem) return;
        caretPositionSentToSystem = position;
        var corner = TextLabel.Inner.Min + position + new Vector2(0, -CaretDescentInEms * TextLabel.Size);
        var low = TextLabel.Area.ToScreen(corner);
        var high = TextLabel.Area.ToScreen(corner + new Vector2(2, caretHeight));
        // If the player is already typing, this call only tells the system where the next characters will appear now.
        Input.BeginTyping(Rect.FromEdges(low.X, low.Y, high.X, high.Y));
    }

    private Image CreateCaretOrHighlight(string name, float alpha)
    {
        var mark = UiRect.Create(name).Object.Add(new Image { Color = TextLabel.Color.Fade(alpha) });
        mark.Area.SetAnchors(Vector2.Zero, Vector2.Zero, Vector2.Zero);
        mark.Object.SetParent(TextLabel.Object);
        return mark;
    }

    private void PlaceCaretOrHighlight(Image mark, bool isVisible, int from, int to, float bottomInEms, float heightPx)
    {
        mark.Object.IsActive = isVisible;
        if (!isVisible) return;
        // A caret begins and ends at the same index.
        var (start, end) = (TextLabel.Block.GetCaretPosition(from), TextLabel.Block.GetCaretPosition(to));
        // Both are relative to the corner of the text. But the mark's position is relative to the corner of the label, which may have margins.
        var textCorner = TextLabel.Inner.Min - TextLabel.Area.LocalRect.Min;
        mark.Area.Position = textCorner + start + new Vector2(0, bottomInEms * TextLabel.Size);
        mark.Area.Size = new Vector2(MathF.Max(end.X - start.X, 2), heightPx);
    }
}
