namespace Lampwarren.Engine.Ui;

// The other UI components on the object. They are remembered, because drawing and layout need them for each element in each frame.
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
