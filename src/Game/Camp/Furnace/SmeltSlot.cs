using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Furnace;

/// <summary>One slot of the furnace. It is running, empty or locked.</summary>
public sealed class SmeltSlot : TappableElement
{
    public SceneObject running = null!;
    public SceneObject empty = null!;
    public SceneObject locked = null!;

    public Image edge = null!;
    public Image glow = null!;
    /// <summary>Fills the slot from the bottom up while an ingot is made.</summary>
    public UiRect fill = null!;
    public Image fillImage = null!;
    /// <summary>Sprites of the coloured fill. The first has a straight upper edge. The second is round and is used when the slot is full.</summary>
    public Sprite? fillWhileRunning, fillFull;
    public float fillRadius = 14;

    public Image icon = null!;
    public SceneObject leftPill = null!;
    public Label leftText = null!;
    public SceneObject madeBadge = null!;
    public Label madeText = null!;
    public Label? timeText;
    /// <summary>Colours of the time's text, the edge and the background while ingots are made (run) and when all are finished (done).</summary>
    public Color timeRun = new(0.5f, 0.5f, 0.5f), runEdge = new(0, 0, 0), runLight = new(0.5f, 0.5f, 0.5f);
    public Color timeDone = new(1, 0.92156863f, 0.015686275f), doneEdge = new(1, 0.92156863f, 0.015686275f), doneLight = new(1, 0.92156863f, 0.015686275f);

    public SceneObject gemPrice = null!;
    public Label priceText = null!;
    public Label lockText = null!;

    /// <param name="ingotsLeft">Ingots that aren't finished yet.</param>
    /// <param name="progress">Progress of the ingot that is being made, from 0 to 1.</param>
    /// <param name="ingotsMade">Finished ingots that the player can take out.</param>
    public void SetRunning(Sprite? sprite, int ingotsLeft, float progress, int ingotsMade, double secondsLeft, Action? onTapped)
    {
        ShowState(running, onTapped);
        var isDone = ingotsLeft <= 0;
        icon.Sprite = sprite;
        edge.Color = isDone ? doneEdge : runEdge;
        glow.Color = isDone ? doneLight : runLight;
        ShowProgress(isDone ? 1 : Math.Clamp(progress, 0, 1));
        leftPill.IsActive = !isDone;
        leftText.Text = Loc.Get("smelt_left", ingotsLeft);
        madeBadge.IsActive = ingotsMade > 0;
        madeText.Text = "×" + ingotsMade.ToString(CultureInfo.CurrentCulture);
        if (timeText == null) return;
        timeText.Text = isDone ? Loc.Get("furnace_slot_done") : Clock(secondsLeft);
        timeText.Color = isDone ? timeDone : timeRun;
    }

    public void SetEmpty() => ShowState(empty, onTapped: null);

    /// <param name="gems">Price of the slot, or 0 when it can't be bought with gems.</param>
    /// <param name="text">Says how to unlock the slot when it has no price.</param>
    public void SetLocked(int gems, string text, Action? onTapped)
    {
        ShowState(locked, onTapped);
        gemPrice.IsActive = gems > 0;
        priceText.Text = gems.ToString(CultureInfo.CurrentCulture);
        lockText.Object.IsActive = gems <= 0;
        lockText.Text = text;
    }

    /// <summary>Formats the remaining time as minutes and seconds (1:05), or from one hour on with the hours in front (1:00:05).</summary>
    internal static string Clock(double seconds)
    {
        var wholeSeconds = FurnacePopup.RoundUpToSeconds(seconds);
        return wholeSeconds < 3600
            ? string.Create(CultureInfo.CurrentCulture, $"{wholeSeconds / 60}:{wholeSeconds % 60:00}")
            : string.Create(CultureInfo.CurrentCulture, $"{wholeSeconds / 3600}:{wholeSeconds / 60 % 60:00}:{wholeSeconds % 60:00}");
    }

    private void ShowState(SceneObject state, Action? onTapped)
    {
        running.IsActive = state == running;
        empty.IsActive = state == empty;
        locked.IsActive = state == locked;
        onTap = onTapped;
    }

    private void ShowProgress(float share)
    {
        var slotHeight = fill.Parent!.Height;
        fill.Height = slotHeight * share;
        fillImage.Sprite = fill.Height > slotHeight - fillRadius ? fillFull : fillWhileRunning;
        fillImage.IsEnabled = fill.Height > 0.5f;
    }
}
