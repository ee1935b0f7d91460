using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Reveal;

/// <summary>
/// The small feast for a new thing, as each workbench holds it in its own way: words rise into their places, buttons
/// wake up at the end, and a tap before that shows everything at once.
/// </summary>
public abstract class CraftReveal : UiElement
{
    public Button skipArea = null!;
    public Image flash = null!, art = null!;
    public UiRect stage = null!;
    public FadeGroup doneGroup = null!, nameGroup = null!, statGroup = null!, actions = null!;
    public Label nameText = null!, statText = null!;

    private readonly Dictionary<FadeGroup, Vector2> baseY = [];
    private float? confirmX;
    private Action? close;

    public bool Playing => Object.IsActive && !Done;

    protected bool Done { get; private set; } = true;

    [Closes]
    public virtual void Hide() => Object.IsActive = false;

    /// <summary>Sets the buttons below: a thing that is worn already needs only the first, in the middle.</summary>
    public void Offer(FlatButton confirm, FlatButton equip, bool worn, Action close, Action wear)
    {
        this.close = close;
        confirm.Set(Loc.Get("common_ok"), close);
        var place = confirm.Area;
        confirmX ??= place.Position.X;
        place.Position = place.Position with { X = worn ? (place.Parent!.Width - place.Width) / 2 : confirmX.Value };
        equip.Object.IsActive = !worn;
        equip.Set(Loc.Get("common_equip"), wear);
    }

    protected override void OnCreated()
    {
        Object.Add(new BackKeyTarget(() => close?.Invoke()));
        skipArea.Clicked += Skip;
    }

    /// <summary>Jumps to the last moment.</summary>
    protected abstract void ShowEnd();

    protected void Begin(Sprite? sprite, string name)
    {
        Object.IsActive = true;
        art.Sprite = sprite;
        art.Object.IsActive = sprite != null;
        nameText.Text = name;
        Settle(false);
    }

    /// <summary>Taps go to the whole picture until it's done, then to the buttons.</summary>
    protected void Settle(bool done)
    {
        Done = done;
        skipArea.IsInteractable = !done;
        actions.CanCatchTaps = actions.IsInteractable = done;
    }

    protected static float Ease(float k) => 1 - MathF.Pow(1 - Math.Clamp(k, 0, 1), 3);

    protected void Pose(float scale, float degrees)
    {
        stage.Object.Scale = new Vector2(scale);
        stage.Object.Rotation = degrees;
    }

    /// <summary>Fades a group in while it rises into its place.</summary>
    protected void Lift(FadeGroup group, float k)
    {
        if (!baseY.TryGetValue(group, out var rest)) baseY[group] = rest = group.Area.Position;
        group.Alpha = k;
        group.Area.Position = rest - new Vector2(0, 10 * (1 - k));
    }

    [MovesOn]
    private void Skip()
    {
        if (!Done) ShowEnd();
    }
}
