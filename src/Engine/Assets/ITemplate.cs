using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Assets;

/// <summary>A class that builds one kind of object tree: a screen, a scene, a monster, a cell. It carries a <see cref="TemplateAttribute"/>.</summary>
public interface ITemplate
{
    static abstract SceneObject Build();
}
