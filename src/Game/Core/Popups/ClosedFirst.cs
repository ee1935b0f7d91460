using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Popups;

/// <summary>
/// Sits on what lies on a popup for a while: a bubble, a question, an open list. As long as its object shows, the back key
/// closes this and not the popup; of several, what came last.
/// </summary>
public sealed class ClosedFirst(Action close) : Component
{
    private PopupBase? popup;

    public void Close() => close();

    protected override void OnEnabled()
    {
        popup = Object.GetInSelfOrParents<PopupBase>();
        popup?.Covers.Add(this);
    }

    protected override void OnDisabled() => popup?.Covers.Remove(this);
}
