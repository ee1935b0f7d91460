namespace Lampwarren.Game.Core.Popups;

// Requests for popups whose templates aren't loaded yet.
public sealed partial class PopupManager
{
    private sealed class OpenRequest(Type type, Action<PopupBase>? callback, int sceneCount)
    {
        public Type Type { get; } = type;

        /// <summary>If a popup is requested again while it is loading, only the callback of the last request is called.</summary>
        public Action<PopupBase>? Callback { get; set; } = callback;

        public int SceneCountWhenRequested { get; } = sceneCount;

        public bool IsCanceled { get; set; }
    }
}
