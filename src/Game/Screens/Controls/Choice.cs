using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>
/// What the player tapped in a screen's lists, and the bubble beside its cell. It knows the thing, not its place: a list may
/// have changed when it is drawn again.
/// </summary>
/// <param name="same">Whether both are one thing, though there may be more of it now.</param>
/// <param name="lists">Scrolling one of them lets go: the bubble would point at another cell.</param>
public sealed class Choice<T>(InfoBubble bubble, UiRect panel, Action redraw, Func<T, T, bool> same, params ScrollView[] lists)
    : Component where T : struct
{
    private const float Gap = 14, Rim = 16, Head = 110;
    private const float GrowSec = 0.16f, Small = 0.94f;

    private T? chosen;
    private UiRect? cell;
    private bool isNew;
    private float age, scrolled;
    private (float Row, float Foot)? placed;

    /// <summary>Call it before the cells are drawn.</summary>
    public void Begin() => cell = null;

    /// <summary>True for the chosen thing, whose cell this is.</summary>
    public bool IsIn(UiElement place, in T thing)
    {
        if (chosen is not { } before || !same(before, thing)) return false;
        chosen = thing;
        cell ??= place.Area;
        return true;
    }

    /// <summary>Call it when all cells are drawn.</summary>
    /// <param name="tell">Fills the bubble; false when there is nothing to tell.</param>
    public void End(Func<T, bool> tell)
    {
        isNew = cell != null && tell(chosen!.Value);
        if (isNew) return;
        (chosen, cell, placed) = (null, null, null);
        bubble.Hide();
    }

    /// <summary>A second tap lets go.</summary>
    public void Tap(in T thing)
    {
        chosen = chosen is { } before && same(before, thing) ? null : thing;
        placed = null;
        // A double click shows the bubble, and leaves it.
        QuickClicks.MarkControlAsChanged();
        redraw();
    }

    [Closes]
    public void LetGo()
    {
        if (chosen == null) return;
        chosen = null;
        redraw();
    }

    /// <summary>For who draws the screen anew anyway.</summary>
    public void Forget() => chosen = null;

    protected override void OnCreated() => bubble.Object.Add(new BackKeyTarget(LetGo));

    protected override void OnLateUpdate()
    {
        if (cell == null) return;
        if (isNew) Place();
        else if (Scrolled() != scrolled)
        {
            LetGo();
            return;
        }
        age += Clock.UnscaledDelta;
        bubble.Object.Scale = new Vector2(Small + (1 - Small) * Math.Min(age / GrowSec, 1));
    }

    private void Place()
    {
        (isNew, age) = (false, 0);
        panel.UpdateLayout();
        foreach (var list in lists) list.Stop();
        scrolled = Scrolled();
        var area = panel.LocalRect;
        var at = cell!.GetRectIn(panel);
        // A bubble that grows by a question does so upwards: the button that asks stays under the finger.
        var lowest = placed is { } before && before.Row == at.Y ? before.Foot : float.MinValue;
        placed = (at.Y, bubble.Place(at, new Rect(area.X + Rim, area.Y + Rim, area.Width - 2 * Rim, area.Height - Head), Gap, lowest));
    }

    private float Scrolled()
    {
        var sum = 0f;
        foreach (var list in lists) sum += list.Offset;
        return sum;
    }
}
