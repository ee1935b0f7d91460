using System.Text;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Story;

/// <summary>The window that knows who the hero is, more or less: rows that are typed out, some of them disturbed.</summary>
public sealed class IntroStatWin : UiElement
{
    private const string Glitch = "■▓▒░◆?";
    private const float TypeRate = 20;
    private static readonly StringBuilder Noise = new();

    public sealed class Row
    {
        public Label? text;
        public string key = "";

        /// <summary>Seconds after the window.</summary>
        public float at;

        public bool glitch;

        /// <summary>A dotted line in place of a text.</summary>
        public UiRect? line;

        internal string Full = "";
        internal Vector2 Place;
        internal int Beat = -1;
    }

    /// <summary>Seconds into the cut.</summary>
    public float at;

    public bool shake;
    public FadeGroup group = null!;
    public Row[] rows = [];

    private bool ready;
    private Vector2 basePos;

    public void Tick(float t)
    {
        Ready();
        var a = Math.Clamp((t - at) / 0.35f, 0, 1);
        group.Alpha = Math.Clamp(3 * a, 0, 1);
        if (a <= 0) return;
        Object.Scale = new Vector2(0.5f + 0.5f * IntroLine.Back(a, 1.7f));
        var jolt = shake && t is > 2.4f and < 2.7f ? (Rand.Looks.NextShare - 0.5f) * 8 : 0;
        Area.Position = basePos + new Vector2(jolt, 0);
        foreach (var row in rows)
        {
            if (row.line != null) row.line.Object.IsActive = t > at + row.at;
            if (row.text != null) Type(row, t);
        }
    }

    protected override void OnEnabled() => Loc.Changed += Relocalize;

    protected override void OnDisabled() => Loc.Changed -= Relocalize;

    private void Type(Row row, float t)
    {
        var label = row.text!;
        var beat = row.glitch ? (int)MathF.Floor(14 * t) : 0;
        if (row.glitch) label.Color = label.Color.WithAlpha(0.75f + 0.25f * MathF.Sin(13 * t));
        label.VisibleCharacterCount = Math.Max(0, (int)MathF.Ceiling((t - at - row.at) * TypeRate));
        if (beat == row.Beat) return;
        row.Beat = beat;
        if (!row.glitch) return;
        var noise = ComicStage.Rnd(beat + 5);
        Noise.Clear();
        foreach (var letter in row.Full)
            Noise.Append(letter == '■' && noise.Next() < 0.35f ? Glitch[Math.Min(5, (int)(6 * noise.Next()))] : letter);
        label.Text = Noise.ToString();
        label.Area.Position = row.Place + new Vector2(noise.Next() < 0.18f ? (noise.Next() - 0.5f) * 18 : 0, 0);
    }

    private void Ready()
    {
        if (ready) return;
        (ready, basePos) = (true, Area.Position);
        foreach (var row in rows)
            if (row.text != null) row.Place = row.text.Area.Position;
        Relocalize();
    }

    private void Relocalize()
    {
        foreach (var row in rows)
        {
            if (row.text == null) continue;
            row.Full = row.key.Length > 0 ? Loc.Get(row.key) : row.text.Text;
            row.text.Text = row.Full;
            row.Beat = -1;
        }
    }
}
