namespace Lampwarren.Engine.Ui;

// The other UI components on the object.
public sealed partial class UiRect
{
    private readonly UiParts cachedParts = new();

    internal UiParts Parts
    {
        get
        {
            cachedParts.Refresh(Object.Components);
            return cachedParts;
        }
    }
}
