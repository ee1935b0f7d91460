using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Field.Effects;

/// <summary>
/// Texts of the field: numbers and messages that pop up, rise and fade, and lasting labels that others keep. Sizes are
/// design pixels, so a text looks the same at any zoom.
/// </summary>
public sealed partial class FieldText : Component
{
    public const float DamagePx = 26;
    public const float DamageBigPx = 34;
    public const float CritPx = 56;
    public const float CritLife = 1.3f;
    /// <summary>How much larger a critical number starts, and how long it takes to settle.</summary>
    public const float CritPop = 1;
    public const float CritPopDur = 0.18f;
    public const float CritUp = 0.6f;

    public static readonly Color White = Color.White;
    public static readonly Color BigHit = Color.FromBytes(255, 216, 74);
    public static readonly Color Crit = Color.FromBytes(255, 154, 74);
    public static readonly Color Wake = Color.FromBytes(255, 107, 91);
    public static readonly Color HeroHurt = Color.FromBytes(255, 138, 122);
    public static readonly Color Web = Color.FromBytes(232, 232, 244);
    public static readonly Color Hard = Color.FromBytes(217, 210, 230);
    public static readonly Color NeedPick = Color.FromBytes(255, 207, 138);
    public static readonly Color Gold = Color.FromBytes(255, 226, 122);

    /// <summary>Around every text of the field.</summary>
    public static readonly TextOutline Outline = PaintText.Outline;
    public static readonly TextOutline CritOutline = new(Color.FromBytes(122, 31, 16));
    public static readonly TextOutline WhiteOutline = new(Color.White);

    private const float BigLife = 1.2f, Life = 0.8f;

    /// <summary>A glance is enough for so many letters; each one more takes its time to read.</summary>
    private const int Glance = 20;
    private const float LetterSec = 0.045f;
    private const float BigPx = 38, Px = 28;

    private static readonly StaticReset Resets = new(() => Instance = null);

    public static FieldText? Instance { get; private set; }

    /// <param name="at">Above this point of the world.</param>
    /// <param name="text">May hold tags.</param>
    /// <param name="color">See the palette above.</param>
    /// <param name="big">Larger, and longer to read.</param>
    /// <param name="tag">See <see cref="HasTag"/>.</param>
    public static void Show(Vector2 at, string text, Color color, bool big, string? tag = null)
    {
        if (Instance?.Add(at, text, color, big ? BigLife : Life, big ? BigPx : Px) is not { } item) return;
        item.Tag = tag;
        if (big && item.Text.IsEnabled) item.Life += ReadingTime(item.Text.CharacterCount);
    }

    public static void ShowDamage(Vector2 at, string text, Color color, bool big) =>
        Instance?.Add(at, text, color, big ? BigLife : Life, big ? DamageBigPx : DamagePx);

    /// <summary>With a small picture in front.</summary>
    public static void ShowIcon(Vector2 at, Sprite? icon, string text, Color color, bool big) =>
        Instance?.Add(at, text, color, big ? BigLife : Life, big ? BigPx : Px, icon: icon);

    public static void ShowCrit(Vector2 at, string text, Color color) =>
        Instance?.Add(at with { Y = at.Y + CritUp }, text, color, CritLife, CritPx, crit: true);

    /// <summary>The tiny text at a monster's hit ring.</summary>
    public void RingText(Vector2 at, string text) => Add(at, text, White, 0.3f, 30, ring: true);

    /// <summary>Whether a text with this tag is still to be seen.</summary>
    public bool HasTag(string tag)
    {
        foreach (var item in live)
            if (item.Tag == tag) return true;
        return false;
    }

    /// <summary>A text that stays, under an object of the caller's.</summary>
    public static TextView MakeLabel(SceneObject parent, string text, float sizePx, Color color) =>
        new SceneObject("Label", parent).Add<TextView>(t =>
        {
            t.Outline = Outline;
            t.Order = 5;
            t.Text = text;
            t.Color = color;
            t.FontSize = sizePx / GameUnits.HtmlCellPx * 10;
        });

    /// <summary>What a whole sentence needs beyond the life of a shout. Korean and Japanese say twice as much with a letter.</summary>
    private static float ReadingTime(int letters) => LetterSec * Math.Max(0, letters * (Loc.IsWide ? 2 : 1) - Glance);

    protected override void OnCreated() => Instance = this;

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }
}
