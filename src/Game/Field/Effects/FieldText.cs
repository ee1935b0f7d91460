using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Field.Effects;

/// <summary>
/// Numbers and messages that pop up, rise and fade. Their size on the screen is the same at any zoom. Also creates lasting labels, such as names.
/// </summary>
public sealed partial class FieldText : Component
{
    /// <summary>Text sizes of ordinary, heavy and critical damage.</summary>
    public const float DamagePx = 26;
    public const float DamageBigPx = 34;
    public const float CritPx = 56;
    public const float CritLife = 1.3f;
    /// <summary>A critical number starts larger by this share of its size, and takes this many seconds to shrink to it.</summary>
    public const float CritPop = 1;
    public const float CritPopDur = 0.18f;
    /// <summary>How much higher than other numbers a critical one starts, in cells.</summary>
    public const float CritUp = 0.6f;

    // Colours of texts. Each is named after the occasion: a heavy hit, an enemy that wakes up, a wall that is too hard …
    public static readonly Color White = Color.White;
    public static readonly Color BigHit = Color.FromBytes(255, 216, 74);
    public static readonly Color Crit = Color.FromBytes(255, 154, 74);
    public static readonly Color Wake = Color.FromBytes(255, 107, 91);
    public static readonly Color HeroHurt = Color.FromBytes(255, 138, 122);
    public static readonly Color Web = Color.FromBytes(232, 232, 244);
    public static readonly Color Hard = Color.FromBytes(217, 210, 230);
    public static readonly Color NeedPick = Color.FromBytes(255, 207, 138);
    public static readonly Color Gold = Color.FromBytes(255, 226, 122);

    /// <summary>The usual outline of texts in the field.</summary>
    public static readonly TextOutline Outline = PaintText.Outline;
    public static readonly TextOutline CritOutline = new(Color.FromBytes(122, 31, 16));
    public static readonly TextOutline WhiteOutline = new(Color.White);

    /// <summary>Seconds for which a text stays.</summary>
    private const float BigTextSeconds = 1.2f, TextSeconds = 0.8f;

    /// <summary>A text with more letters than this stays longer, because it takes time to read.</summary>
    private const int LettersReadAtAGlance = 20;

    /// <summary>Additional time for each letter beyond <see cref="LettersReadAtAGlance"/>.</summary>
    private const float SecondsPerLetter = 0.045f;
    private const float BigTextPx = 38, TextPx = 28;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Instance = null);

    public static FieldText? Instance { get; private set; }

    /// <summary>Shows a text that rises and fades.</summary>
    /// <param name="text">May contain tags, such as those of inline images.</param>
    /// <param name="big">True for a larger text. The longer it is, the longer it stays.</param>
    /// <param name="tag">Name under which <see cref="HasTag"/> finds the text.</param>
    public static void Show(Vector2 at, string text, Color color, bool big, string? tag = null)
    {
        if (Instance?.AddItem(at, text, color, big ? BigTextSeconds : TextSeconds, big ? BigTextPx : TextPx) is not { } item) return;
        item.Tag = tag;
        if (big && item.Text.IsEnabled) item.Lifetime += GetExtraReadingSeconds(item.Text.CharacterCount);
    }

    public static void ShowDamage(Vector2 at, string text, Color color, bool big) =>
        Instance?.AddItem(at, text, color, big ? BigTextSeconds : TextSeconds, big ? DamageBigPx : DamagePx);

    public static void ShowIcon(Vector2 at, Sprite? icon, string text, Color color, bool big) =>
        Instance?.AddItem(at, text, color, big ? BigTextSeconds : TextSeconds, big ? BigTextPx : TextPx, icon: icon);

    public static void ShowCrit(Vector2 at, string text, Color color) =>
        Instance?.AddItem(at with { Y = at.Y + CritUp }, text, color, CritLife, CritPx, isCritical: true);

    /// <summary>Shows a text for a moment above the ring that spreads where a monster hits.</summary>
    public void RingText(Vector2 at, string text) => AddItem(at, text, White, lifetime: 0.3f, 30, isAboveHitRing: true);

    /// <summary>Whether a text with this tag is still visible.</summary>
    public bool HasTag(string tag)
    {
        foreach (var item in items)
            if (item.Tag == tag) return true;
        return false;
    }

    /// <summary>Creates a lasting text as a child of an object.</summary>
    public static TextView MakeLabel(SceneObject parent, string text, float sizePx, Color color) =>
        new SceneObject("Label", parent).Add<TextView>(t =>
        {
            t.Outline = Outline;
            t.DrawOrder = 5;
            t.Text = text;
            t.Color = color;
            t.FontSize = sizePx / GameUnits.HtmlCellPx * 10;
        });

    /// <summary>Returns the additional seconds that a long text needs. A Korean or Japanese letter says as much as two others.</summary>
    private static float GetExtraReadingSeconds(int letters) => SecondsPerLetter * Math.Max(0, letters * (Loc.IsWide ? 2 : 1) - LettersReadAtAGlance);

    protected override void OnCreated() => Instance = this;

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }
}
