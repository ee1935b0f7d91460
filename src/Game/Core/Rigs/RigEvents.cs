using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Rigs;

/// <summary>Receives the events that a rig's clips fire.</summary>
public sealed class RigEvents : Component
{
    /// <summary>The skill moment of an attack clip.</summary>
    public event Action? Skill;

    public void OnSkill() => Skill?.Invoke();

    /// <summary>Rigs make no sound of their own: whoever plays the clip does.</summary>
    public void PlaySfx(string? key)
    {
    }

    protected override void OnCreated()
    {
        if (Object.GetInSelfOrChildren<RigView>() is { } rig) rig.Player.EventPassed += Receive;
    }

    private void Receive(string name, string? text)
    {
        if (name == nameof(OnSkill)) OnSkill();
        else if (name == nameof(PlaySfx)) PlaySfx(text);
    }
}
