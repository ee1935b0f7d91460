using System.Text;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Story;

/// <summary>The window of the opening comic that describes the hero. Its texts appear letter by letter, and noise distorts some of them.</summary>
public sealed class IntroStatWin : UiElement
{
    /// <summary>Characters that replace the "■" of a distorted text.</summary>
    private const string NoiseLetters = "■▓▒░◆?";

    private const float LettersPerSecond = 20;

    private const int NoDistortionYet = -1;

    private static readonly StringBuilder DistortedText = new();

    /// <summary>A row of the window: either a text, or a dotted line that separates two texts.</summary>
    public sealed class Row
    {
        public Label? text;
        public string key = "";

        /// <summary>When the row appears, in seconds after the window has appeared.</summary>
        public float at;

        public bool glitch;

        /// <summary>A dotted line instead of a text.</summary>
        public UiRect? line;

        internal string FullText = "";
        internal Vector2 TextRestPosition;

        internal int ShownDistortionNumber = NoDistortionYet;
    }

    /// <summary>When the window appears, in seconds after the panel appeared.</summary>
    public float at;

    /// <summary>Whether the window jolts once after it has opened.</summary>
    public bool shake;

    public FadeGroup group = null!;
    public Row[] rows = [];

    private bool arePositionsKnown;
    private Vector2 windowRestPosition;

    public void Tick(float panelSeconds)
    {
        RememberPositionsAndLoadTexts();
        var opening = Math.Clamp((panelSeconds - at) / 0.35f, 0, 1);
        group.Alpha = Math.Clamp(3 * opening, 0, 1);
        if (opening <= 0) return;
        // The window grows from half its size, and is a little too large for a moment.
        Object.Scale = new Vector2(0.5f + 0.5f * IntroLine.Back(opening, overshoot: 1.7f));
        var isJolting = shake && panelSeconds is > 2.4f and < 2.7f; // The distorted text appears at this time.
        var jolt = isJolting ? (Rand.Visuals.NextFraction - 0.5f) * 8 : 0;
        Area.Position = windowRestPosition + new Vector2(jolt, 0);
        foreach (var row in rows)
        {
            if (row.line != null) row.line.Object.IsActive = panelSeconds > at + row.at;
            if (row.text != null) UpdateText(row, panelSeconds);
        }
    }

    protected override void OnEnabled() => Loc.Changed += ReloadTexts;

    protected override void OnDisabled() => Loc.Changed -= ReloadTexts;

    private void UpdateText(Row row, float panelSeconds)
    {
        var (label, windowTime, rowDelay) = (row.text!, at, row.at);
        label.VisibleCharacterCount = Math.Max(0, (int)MathF.Ceiling((panelSeconds - windowTime - rowDelay) * LettersPerSecond));
        var isDistorted = row.glitch;
        if (!isDistorted) return;
        // A distorted text flickers. Its "■" change into other signs now and then, and sometimes the whole text jumps to the side.
        label.Color = label.Color.WithAlpha(0.75f + 0.25f * MathF.Sin(13 * panelSeconds));
        // The distortion changes 14 times per second. Its number is part of the seed, so that the random signs differ each time.
        var distortionNumber = (int)MathF.Floor(14 * panelSeconds);
        if (distortionNumber == row.ShownDistortionNumber) return;
        row.ShownDistortionNumber = distortionNumber;
        var noise = ComicStage.Rnd(seed: distortionNumber + 5);
        DistortedText.Clear();
        foreach (var letter in row.FullText)
            DistortedText.Append(letter == '■' && noise.Next() < 0.35f ? NoiseLetters[Math.Min(5, (int)(6 * noise.Next()))] : letter);
        label.Text = DistortedText.ToString();
        label.Area.Position = row.TextRestPosition + new Vector2(noise.Next() < 0.18f ? (noise.Next() - 0.5f) * 18 : 0, 0);
    }

    private void RememberPositionsAndLoadTexts()
    {
        if (arePositionsKnown) return;
        (arePositionsKnown, windowRestPosition) = (true, Area.Position);
        foreach (var row in rows)
            if (row.text != null) row.TextRestPosition = row.text.Area.Position;
        ReloadTexts();
    }

    private void ReloadTexts()
    {
        foreach (var row in rows)
        {
            if (row.text == null) continue;
            row.FullText = row.key.Length > 0 ? Loc.Get(row.key) : row.text.Text;
            row.text.Text = row.FullText;
            // The new text isn't distorted yet. Make UpdateText distort it in the next frame.
            row.ShownDistortionNumber = NoDistortionYet;
        }
    }
}
