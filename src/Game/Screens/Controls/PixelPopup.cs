using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Faces;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The base class of nearly all popups. The close button and the backdrop close it. It refreshes after changes of language or portraits.</summary>
public abstract class PixelPopup : PopupBase
{
    public Button? closeButton;
    public Button? dimButton;

    private SecondTapConfirmation? secondTapConfirmation;

    protected static UserData Data => UserDataManager.Instance.Data;

    /// <summary>Updates everything that the popup shows, for example after the save or the language has changed.</summary>
    public abstract void Refresh();

    public override void OnOpen()
    {
        StopAutomaticRefresh();
        NpcFaces.Ready += Refresh;
        Loc.Changed += Refresh;
        Refresh();
    }

    public override void OnContentOutdated() => Refresh();

    public override void OnClose() => StopAutomaticRefresh();

    public static void Toast(string text, float seconds = 1.7f) => Toasts.Show(text, seconds);

    /// <summary>Returns a sprite from the atlases, or null while they aren't loaded.</summary>
    public static Sprite? Ui(string name) => AtlasManager.Instance.Find(name);

    /// <summary>The action whose button was tapped once and now asks for confirmation, or null.</summary>
    protected string? ActionAwaitingSecondTap => secondTapConfirmation?.PendingAction;

    protected string? Armed => ActionAwaitingSecondTap;

    /// <summary>Returns true for the second tap on an action. The first tap only asks for confirmation.</summary>
    /// <param name="action">Name of the action. Only one action at a time can wait for its second tap.</param>
    /// <param name="seconds">Time for the second tap. Afterwards the question disappears.</param>
    protected bool TryConfirmWithSecondTap(string action, float seconds = float.PositiveInfinity) =>
        (secondTapConfirmation ??= Object.Add(new SecondTapConfirmation(Refresh))).TryConfirm(action, seconds);

    protected override void OnCreated()
    {
        if (closeButton != null) closeButton.Clicked += CloseSelf;
        if (dimButton != null) dimButton.Clicked += CloseSelf;
    }

    protected override void OnDestroyed() => StopAutomaticRefresh();

    private void StopAutomaticRefresh()
    {
        NpcFaces.Ready -= Refresh;
        Loc.Changed -= Refresh;
    }
}
