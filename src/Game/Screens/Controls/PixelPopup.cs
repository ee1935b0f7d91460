using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Faces;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The base of all screens: it closes by its button or the dimmed backdrop, and redraws itself when the language or a face changes.</summary>
public abstract class PixelPopup : PopupBase
{
    public Button? closeButton;
    public Button? dimButton;

    private SecondTap? secondTap;

    protected static UserData Data => UserDataManager.Instance.Data;

    /// <summary>Draws the whole screen from the save and the tables.</summary>
    public abstract void Refresh();

    public override void OnOpen()
    {
        Unsubscribe();
        NpcFaces.Ready += Refresh;
        Loc.Changed += Refresh;
        Refresh();
    }

    public override void OnContentOutdated() => Refresh();

    public override void OnClose() => Unsubscribe();

    public static void Toast(string text, float dur = 1.7f) => Toasts.Show(text, dur);

    /// <summary>A sprite of the atlases, null while they aren't loaded.</summary>
    public static Sprite? Ui(string name) => AtlasManager.Instance.Find(name);

    /// <summary>The action that waits for its second tap.</summary>
    protected string? Armed => secondTap?.Waits;

    /// <summary>The first tap only asks; true for the second.</summary>
    /// <param name="seconds">For how long it asks.</param>
    protected bool Sure(string action, float seconds = float.PositiveInfinity) =>
        (secondTap ??= Object.Add(new SecondTap(Refresh))).Sure(action, seconds);

    protected override void OnCreated()
    {
        if (closeButton != null) closeButton.Clicked += CloseSelf;
        if (dimButton != null) dimButton.Clicked += CloseSelf;
    }

    protected override void OnDestroyed() => Unsubscribe();

    private void Unsubscribe()
    {
        NpcFaces.Ready -= Refresh;
        Loc.Changed -= Refresh;
    }
}
