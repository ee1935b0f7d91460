namespace Lampwarren.Engine.Ui;

// What else sits on the object, looked up once: the walks of a frame ask for it at every node.
public sealed partial class UiRect
{
    private readonly UiParts parts = new();

    internal UiParts Parts
    {
        get
        {
            parts.Refresh(Object.Components);
            return parts;
        }
    }
}
