using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>A row of <see cref="ListScreen"/>.</summary>
internal sealed class ListRow : UiElement
{
    public Label description = null!;
}
