using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Story;

/// <summary>Words in a comic: they pop up at their time and are typed out.</summary>
public sealed class IntroLine : UiElement
{
    private const float TypeRate = 22, SfxRate = 99, NarrationDrop = 8;

    public enum Kind { Bubble, Narration, Sfx }

    public Kind kind;

    /// <summary>Seconds into the cut.</summary>
    public float at;

    public Label? text;

    /// <summary>The same letters behind, with a wider rim.</summary>
    public Label? rim;

    public FadeGroup group = null!;

    private bool shown, ready;
    private float n, pop;
    private Vector2 basePos;

    public float At => at;

    /// <summary>All of it is to be read.</summary>
    public bool Done => shown && n >= Len;

    private int Len => text?.CharacterCount ?? 0;

    /// <summary>From nothing to a little too large and back to its size.</summary>
    public static float Back(float x, float s)
    {
        var u = Math.Clamp(x, 0, 1) - 1;
        return 1 + (s + 1) * u * u * u + s * u * u;
    }

    public void ResetLine()
    {
        (shown, n, pop) = (false, 0, 0);
        Apply();
    }

    public void ShowAll()
    {
        (shown, n, pop) = (true, Len, 1);
        Apply();
    }

    /// <param name="t">Time of the cut.</param>
    /// <param name="dt">Since the last frame.</param>
    public void Tick(float t, float dt)
    {
        if (t < at) return;
        shown = true;
        pop += dt;
        n = MathF.Min(Len, n + (kind == Kind.Sfx ? SfxRate : TypeRate) * dt);
        Apply();
    }

    private void Apply()
    {
        if (!ready) (basePos, ready) = (Area.Position, true);
        var letters = shown ? (int)MathF.Ceiling(n) : 0;
        if (text != null) text.VisibleCharacterCount = letters;
        if (rim != null) rim.VisibleCharacterCount = letters;
        group.Alpha = shown ? Math.Clamp(pop / (kind switch { Kind.Bubble => 0.12f, Kind.Narration => 0.2f, _ => 0.1f }), 0, 1) : 0;
        if (!shown) return;
        if (kind == Kind.Narration) Area.Position = basePos + new Vector2(0, NarrationDrop * (1 - group.Alpha));
        else Object.Scale = new Vector2(kind == Kind.Bubble ? 0.6f + 0.4f * Back(pop / 0.18f, 2.2f) : 0.3f + 0.7f * Back(pop / 0.2f, 3));
    }
}
