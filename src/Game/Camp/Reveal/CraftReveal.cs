using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Reveal;

/// <summary>Short animation that presents a crafted item. A tap jumps to its end, where the buttons can be used.</summary>
public abstract class CraftReveal : UiElement
{
    public Button skipArea = null!;
    public Image flash = null!, itemImage = null!;
    public UiRect itemArea = null!;
    public FadeGroup titleGroup = null!, nameGroup = null!, statGroup = null!, actions = null!;
    public Label nameText = null!, statText = null!;

    private readonly Dictionary<FadeGroup, Vector2> finalPositions = [];
    private float? usualConfirmButtonX;
    private Action? closeAction;

    public bool IsPlaying => Object.IsActive && !IsDone;

    protected bool IsDone { get; private set; } = true;

    [Closes]
    public virtual void Hide() => Object.IsActive = false;

    public void SetButtons(FlatButton confirm, FlatButton equip, bool isWorn, Action onClose, Action onEquip)
    {
        closeAction = onClose;
        confirm.Set(Loc.Get("common_ok"), onClose);
        var area = confirm.Area;
        // If the item is worn already, there is only the confirm button, and it moves to the middle. Remember its usual position at the first call.
        usualConfirmButtonX ??= area.Position.X;
        area.Position = area.Position with { X = isWorn ? (area.Parent!.Width - area.Width) / 2 : usualConfirmButtonX.Value };
        equip.Object.IsActive = !isWorn;
        equip.Set(Loc.Get("common_equip"), onEquip);
    }

    protected override void OnCreated()
    {
        Object.Add(new BackKeyTarget(() => closeAction?.Invoke()));
        skipArea.Clicked += Skip;
    }

    protected abstract void JumpToEnd();

    protected void ShowItem(Sprite? sprite, string name)
    {
        Object.IsActive = true;
        itemImage.Sprite = sprite;
        itemImage.Object.IsActive = sprite != null;
        nameText.Text = name;
        SetDone(false);
    }

    /// <summary>Sets whether the animation is done. Before, a tap anywhere skips it. Afterwards, the buttons can be used.</summary>
    protected void SetDone(bool isDone)
    {
        IsDone = isDone;
        skipArea.IsInteractable = !isDone;
        actions.CanCatchTaps = actions.IsInteractable = isDone;
    }

    protected static float EaseOut(float progress) => 1 - MathF.Pow(1 - Math.Clamp(progress, 0, 1), 3);

    protected void SetItemPose(float scale, float degrees)
    {
        itemArea.Object.Scale = new Vector2(scale);
        itemArea.Object.RotationDegrees = degrees;
    }

    protected void FadeInAndRise(FadeGroup group, float progress)
    {
        if (!finalPositions.TryGetValue(group, out var finalPosition))
        {
            finalPosition = group.Area.Position;
            finalPositions[group] = finalPosition;
        }
        group.Alpha = progress;
        group.Area.Position = finalPosition - new Vector2(0, 10 * (1 - progress));
    }

    [MovesOn]
    private void Skip()
    {
        if (!IsDone) JumpToEnd();
    }
}
