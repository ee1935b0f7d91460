using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Popups;

/// <summary>
/// Put this on something that lies on a popup for a while, such as a bubble, a question or an open list. While its object is shown, the
/// back key closes it instead of the popup. If there are several, the back key closes the newest one.
/// </summary>
public sealed class BackKeyTarget(Action close) : Component
{
    private PopupBase? popup;

    public void Close() => close();

    protected override void OnEnabled()
    {
        popup = Object.GetInSelfOrParents<PopupBase>();
        popup?.BackKeyTargets.Add(this);
    }

    protected override void OnDisabled() => popup?.BackKeyTargets.Remove(this);
}
