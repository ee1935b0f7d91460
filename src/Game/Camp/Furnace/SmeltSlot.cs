using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Furnace;

/// <summary>One place in the furnace: at work, empty or still closed.</summary>
public sealed class SmeltSlot : TapPiece
{
    public SceneObject running = null!;
    public SceneObject empty = null!;
    public SceneObject locked = null!;

    public Image edge = null!;
    public Image glow = null!;
    /// <summary>Rises from the bottom while an ingot is made.</summary>
    public UiRect fill = null!;
    public Image fillImage = null!;
    /// <summary>The fill's picture while its top is a straight line, and once it reaches the round corners.</summary>
    public Sprite? fillBottom, fillFull;
    public float fillRadius = 14;

    public Image icon = null!;
    public SceneObject leftPill = null!;
    public Label leftText = null!;
    public SceneObject madeBadge = null!;
    public Label madeText = null!;
    public Label? timeText;
    public Color timeRun = new(0.5f, 0.5f, 0.5f);
    public Color timeDone = new(1, 0.92156863f, 0.015686275f);
    public Color runEdge = new(0, 0, 0);
    public Color runLight = new(0.5f, 0.5f, 0.5f);
    public Color doneEdge = new(1, 0.92156863f, 0.015686275f);
    public Color doneLight = new(1, 0.92156863f, 0.015686275f);

    public SceneObject gemPrice = null!;
    public Label priceText = null!;
    public Label lockText = null!;

    /// <param name="left">Ingots still to be made.</param>
    /// <param name="progress">Of the ingot in the fire, 0 to 1.</param>
    /// <param name="made">Ingots to take out.</param>
    public void SetRunning(Sprite? sprite, int left, float progress, int made, double leftSec, Action? tap)
    {
        Show(running, tap);
        var done = left <= 0;
        icon.Sprite = sprite;
        edge.Color = done ? doneEdge : runEdge;
        glow.Color = done ? doneLight : runLight;
        Fill(done ? 1 : Math.Clamp(progress, 0, 1));
        leftPill.IsActive = !done;
        leftText.Text = Loc.Get("smelt_left", left);
        madeBadge.IsActive = made > 0;
        madeText.Text = "×" + made.ToString(CultureInfo.CurrentCulture);
        if (timeText == null) return;
        timeText.Text = done ? Loc.Get("furnace_slot_done") : Clock(leftSec);
        timeText.Color = done ? timeDone : timeRun;
    }

    public void SetEmpty() => Show(empty, null);

    /// <param name="gems">Its price, 0 when it can't be had for gems.</param>
    /// <param name="text">What opens it instead.</param>
    public void SetLocked(int gems, string text, Action? tap)
    {
        Show(locked, tap);
        gemPrice.IsActive = gems > 0;
        priceText.Text = gems.ToString(CultureInfo.CurrentCulture);
        lockText.Object.IsActive = gems <= 0;
        lockText.Text = text;
    }

    /// <summary>Time left, as on a clock.</summary>
    internal static string Clock(double seconds)
    {
        var n = FurnacePopup.WholeSeconds(seconds);
        return n < 3600
            ? string.Create(CultureInfo.CurrentCulture, $"{n / 60}:{n % 60:00}")
            : string.Create(CultureInfo.CurrentCulture, $"{n / 3600}:{n / 60 % 60:00}:{n % 60:00}");
    }

    private void Show(SceneObject state, Action? tap)
    {
        running.IsActive = state == running;
        empty.IsActive = state == empty;
        locked.IsActive = state == locked;
        onTap = tap;
    }

    private void Fill(float share)
    {
        var full = fill.Parent!.Height;
        fill.Height = full * share;
        fillImage.Sprite = fill.Height > full - fillRadius ? fillFull : fillBottom;
        fillImage.IsEnabled = fill.Height > 0.5f;
    }
}
