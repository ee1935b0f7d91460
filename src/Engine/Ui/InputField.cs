using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;

namespace Lampwarren.Engine.Ui;

/// <summary>
/// A line of text that the player can edit. A label on its object or below shows the text. Korean and Japanese are composed directly
/// in the line.
/// </summary>
public sealed class InputField : UiElement, IPressTarget, IDragTarget
{
    private const float BlinkTime = 0.53f;

    // How far caret and selection reach below the baseline, in ems.
    private const float Descent = 0.22f;

    private static readonly StaticReset Resets = new(() => typing = null);

    /// <summary>The field that has the keyboard, or null.</summary>
    private static InputField? typing;

    private readonly TextEntry entry = new();
    private Image? selection, composition, caret;
    private Label? label;
    private Vector2 writesAt;
    private float blink;
    private int tookAt;
    private bool submitted, cancelled;

    public InputField()
    {
        entry.Changed += () => Changed?.Invoke(entry.Text);
        entry.Submitted += () => submitted = true;
        entry.Cancelled += () => cancelled = true;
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
            Show();
        }
    }

    public int CharacterLimit { get => entry.MaxLength; set => entry.MaxLength = value; }

    /// <summary>True while the field has the keyboard.</summary>
    public bool Active => typing == this;

    private Label Line => label ??= Object.GetBelow<Label>() ?? throw new InvalidOperationException(Object + " has no label");

    /// <summary>Gives the keyboard to this field.</summary>
    public void Activate()
    {
        if (!Running) return;
        if (!Active) typing?.Deactivate();
        typing = this;
        tookAt = Clock.FrameCount;
        blink = 0;
        writesAt = new Vector2(float.NaN);
        Show();
    }

    public void SelectAll()
    {
        entry.SelectAll();
        Show();
    }

    /// <summary>Gives up the keyboard. The typed text stays.</summary>
    public void Deactivate()
    {
        if (!Active) return;
        typing = null;
        entry.AcceptComposition();
        Input.EndTyping();
        Show();
    }

    void IPressTarget.OnPointerDown(UiPointer pointer)
    {
        if (!Active) Activate();
        MoveCaret(pointer, false);
    }

    void IDragTarget.OnDrag(UiPointer pointer) => MoveCaret(pointer, true);

    protected override void OnCreated()
    {
        this.Tappable();
        Show();
    }

    protected override void OnUpdate()
    {
        if (!Active) return;
        if (PressedBeside())
        {
            Deactivate();
            return;
        }
        entry.Update();
        // When the line is full, the input method may still be composing text that isn't shown. Restart it, because it would also get the
        // next Backspace.
        if (Input.Composition.Length > 0 && entry.CompositionEnd == entry.CompositionStart) ForgetComposed();
        blink = Input.Keystrokes.Count > 0 ? 0 : (blink + Clock.UnscaledDelta) % (2 * BlinkTime);
        if (submitted || cancelled) Deactivate();
        Show();
        var (submits, cancels) = (submitted, cancelled);
        submitted = cancelled = false;
        if (submits) Submitted?.Invoke(entry.Text);
        if (cancels) Cancelled?.Invoke();
    }

    protected override void OnDisabled() => Deactivate();

    /// <summary>When the player turns to another window, the word that is being composed stays as typed text.</summary>
    protected override void OnPause(bool paused)
    {
        if (paused) TakeComposed();
    }

    /// <summary>
    /// True when the player pressed outside of the field. Presses in the frame that activated the field don't count, because they are the
    /// reason for it, for example a short click on a button.
    /// </summary>
    private bool PressedBeside()
    {
        if (tookAt == Clock.FrameCount) return false;
        for (var i = 0; i < Input.PointerEvents.Count; i++)
            if (Input.PointerEvents[i] is { Action: PointerAction.Press } press && !Area.IsAt(press.Position)) return true;
        return false;
    }

    private void MoveCaret(UiPointer pointer, bool select)
    {
        if (!Line.Area.FromScreen(pointer.Position, out var point)) return;
        TakeComposed();
        entry.MoveCaret(Line.Block.GetIndexAt(point - Line.Inner.Min), select);
        blink = 0;
        Show();
    }

    private void TakeComposed()
    {
        if (entry.AcceptComposition()) ForgetComposed();
    }

    private void ForgetComposed()
    {
        Input.EndTyping();
        writesAt = new Vector2(float.NaN);
    }

    /// <summary>Updates the label, the caret and the marks, and tells the input method where the caret is.</summary>
    private void Show()
    {
        if (Object == null) return;
        Line.Text = entry.Text;
        if (caret == null)
        {
            if (!Active) return;
            selection = Mark("Selection", 0.3f);
            composition = Mark("Composition", 1);
            caret = Mark("Caret", 1);
        }
        var at = Line.Block.GetCaretPosition(entry.Caret);
        var height = Line.Size * TextBlock.NaturalLineHeight;
        Place(selection!, Active && entry.SelectionEnd > entry.SelectionStart, entry.SelectionStart, entry.SelectionEnd, -Descent, height);
        Place(composition!, Active && entry.CompositionEnd > entry.CompositionStart, entry.CompositionStart, entry.CompositionEnd, -0.2f, 2);
        Place(caret, Active && blink < BlinkTime, entry.Caret, entry.Caret, -Descent, height);
        if (!Active) return;
        // The input method lists its candidates below the first character that is being composed.
        if (entry.CompositionEnd > entry.CompositionStart) at = Line.Block.GetCaretPosition(entry.CompositionStart);
        if (at == writesAt) return;
        writesAt = at;
        var corner = Line.Inner.Min + at + new Vector2(0, -Descent * Line.Size);
        var (low, high) = (Line.Area.ToScreen(corner), Line.Area.ToScreen(corner + new Vector2(2, height)));
        Input.BeginTyping(Rect.FromEdges(low.X, low.Y, high.X, high.Y));
    }

    private Image Mark(string name, float alpha)
    {
        var mark = UiRect.New(name).Object.Add(new Image { Color = Line.Color.Fade(alpha) });
        mark.Area.Hold(Vector2.Zero, Vector2.Zero, Vector2.Zero);
        mark.Object.SetParent(Line.Object);
        return mark;
    }

    private void Place(Image mark, bool shown, int from, int to, float below, float height)
    {
        mark.Object.Active = shown;
        if (!shown) return;
        var (start, end) = (Line.Block.GetCaretPosition(from), Line.Block.GetCaretPosition(to));
        var corner = Line.Inner.Min - Line.Area.Local.Min;
        mark.Area.Position = corner + start + new Vector2(0, below * Line.Size);
        mark.Area.Size = new Vector2(MathF.Max(end.X - start.X, 2), height);
    }
}
