namespace Lampwarren.Game.Core.Popups;

public sealed partial class PopupManager
{
    /// <summary>A popup that somebody asked for and that waits for its template.</summary>
    private sealed class OpenRequest(Type type, Action<PopupBase>? callback, int generation)
    {
        public Type Type { get; } = type;

        /// <summary>Only the latest caller is called back.</summary>
        public Action<PopupBase>? Callback { get; set; } = callback;

        public int Generation { get; } = generation;

        public bool IsCanceled { get; set; }
    }
}
