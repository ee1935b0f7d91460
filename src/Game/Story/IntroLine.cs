using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Story;

/// <summary>A text in a comic. Its letters appear one by one.</summary>
public sealed class IntroLine : UiElement
{
    private const float LettersPerSecond = 22;
    /// <summary>A sound word, such as a crash, appears nearly at once.</summary>
    private const float SoundWordLettersPerSecond = 99;
    private const float NarrationStartOffsetPx = 8;

    public enum Kind { Bubble, Narration, Sfx }

    public Kind kind;

    /// <summary>When the text appears, in seconds after the panel appeared.</summary>
    public float at;

    public Label? text;

    /// <summary>The same text again, drawn behind the first one and with a wider outline.</summary>
    public Label? outlineText;

    public FadeGroup group = null!;

    private bool isShown, hasBasePosition;
    private float visibleLetters, secondsShown;
    private Vector2 basePosition;

    public float At => at;

    public bool Done => isShown && visibleLetters >= LetterCount;

    private int LetterCount => text?.CharacterCount ?? 0;

    /// <summary>Easing curve from 0 to 1 that goes beyond 1 before it settles.</summary>
    public static float Back(float progress, float overshoot)
    {
        var u = Math.Clamp(progress, 0, 1) - 1;
        return 1 + (overshoot + 1) * u * u * u + overshoot * u * u;
    }

    public void ResetLine()
    {
        (isShown, visibleLetters, secondsShown) = (false, 0, 0);
        UpdateTextAppearance();
    }

    public void ShowAll()
    {
        (isShown, visibleLetters, secondsShown) = (true, LetterCount, 1);
        UpdateTextAppearance();
    }

    public void Tick(float panelSeconds, float dt)
    {
        if (panelSeconds < at) return;
        isShown = true;
        secondsShown += dt;
        visibleLetters = MathF.Min(LetterCount, visibleLetters + (kind == Kind.Sfx ? SoundWordLettersPerSecond : LettersPerSecond) * dt);
        UpdateTextAppearance();
    }

    /// <summary>Shows the letters that have appeared so far. Captions sink into their place, and other texts pop up.</summary>
    private void UpdateTextAppearance()
    {
        if (!hasBasePosition) (basePosition, hasBasePosition) = (Area.Position, true);
        var letters = isShown ? (int)MathF.Ceiling(visibleLetters) : 0;
        if (text != null) text.VisibleCharacterCount = letters;
        if (outlineText != null) outlineText.VisibleCharacterCount = letters;
        var fadeSeconds = kind switch { Kind.Bubble => 0.12f, Kind.Narration => 0.2f, _ => 0.1f };
        group.Alpha = isShown ? Math.Clamp(secondsShown / fadeSeconds, 0, 1) : 0;
        if (!isShown) return;
        if (kind == Kind.Narration)
        {
            Area.Position = basePosition + new Vector2(0, NarrationStartOffsetPx * (1 - group.Alpha));
            return;
        }
        // "Back" goes beyond 1, so the text is a little too large for a moment.
        var scale = kind == Kind.Bubble
            ? 0.6f + 0.4f * Back(secondsShown / 0.18f, overshoot: 2.2f)
            : 0.3f + 0.7f * Back(secondsShown / 0.2f, overshoot: 3);
        Object.Scale = new Vector2(scale);
    }
}
