/*
 * Holds a row's description label, which the row's builder must set.
 */
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.DevTools.Gallery;

internal sealed class ListRow : UiElement
{
    public Label description = null!;
}
