using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Rigs;

/// <summary>Handles the events "OnSkill" and "PlaySfx" in the animation clips of a figure.</summary>
public sealed class RigEvents : Component
{
    /// <summary>Raised at the moment of an attack clip in which the skill takes effect.</summary>
    public event Action? Skill;

    public void OnSkill() => Skill?.Invoke();

    /// <summary>Ignores the sounds that clips name, because the code that plays a clip also plays its sounds.</summary>
    public void PlaySfx(string? key)
    {
    }

    protected override void OnCreated()
    {
        if (Object.GetInSelfOrChildren<RigView>() is { } rig) rig.Player.EventPassed += OnClipEvent;
    }

    private void OnClipEvent(string name, string? text)
    {
        if (name == nameof(OnSkill)) OnSkill();
        else if (name == nameof(PlaySfx)) PlaySfx(text);
    }
}
