using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Assets;

/// <summary>A class that builds one kind of object tree, for example a screen, a scene or a monster. It needs a <see cref="TemplateAttribute"/>.</summary>
public interface ITemplate
{
    static abstract SceneObject Build();
}
