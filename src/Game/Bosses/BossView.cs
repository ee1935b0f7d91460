using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Bosses;

/// <summary>The visible body of a boss.</summary>
public sealed class BossView : Component
{
    private static readonly HashSet<string> States = ["Idle", "Move", "Skill", "Die"];

    /// <summary>The moment of an attack, told by the figure's clip.</summary>
    public event Action? Skill
    {
        add { }
        remove { }
    }

    /// <summary>The slime king shows his other face.</summary>
    public bool Angry { get; set; }

    public float Speed { get; set; } = 1;

    public static BossView Create(BossCore core, BossArt? art, SceneObject parent) =>
        new SceneObject("View", parent).Add<BossView>();

    /// <summary>Whether the body has such a motion.</summary>
    public bool HasState(string s) => States.Contains(s);

    /// <summary>From its start; "Idle" when the body has no such motion.</summary>
    public void Play(string name)
    {
    }

    public void Tick(float dt)
    {
    }

    public void Show(bool on) => Object.Active = on;

    /// <summary>Puts the body where it is in this frame.</summary>
    /// <param name="x">The ground under it, in pixels of the arena.</param>
    /// <param name="y">The same.</param>
    /// <param name="jit">How far it trembles sideways.</param>
    /// <param name="z">Above the ground.</param>
    /// <param name="sx">Stretches it.</param>
    /// <param name="sy">The same.</param>
    /// <param name="white">How strongly it flashes, 0 to 1.</param>
    /// <param name="red">The same.</param>
    /// <param name="sh">Half axes of the shadow, and how far below it lies.</param>
    /// <param name="air">Shrinks the shadow.</param>
    /// <param name="fade">How much of it is still to be seen.</param>
    public void Place(float x, float y, float jit, float z, float sx, float sy, float white, float red, Vector3 sh, float air,
        float fade)
    {
    }

    /// <summary>The head of a raging boss, where it has one.</summary>
    public void AngryFace(bool on)
    {
    }

    /// <summary>Switches all parts of that name.</summary>
    public void SetNode(string name, bool on)
    {
    }

    /// <summary>Parts that no motion may show: a name, or "parent/name".</summary>
    public void HideAlways(string name)
    {
    }
}
