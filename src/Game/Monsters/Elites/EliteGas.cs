using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Swells and lets out a cloud of poison that stays around it.</summary>
public sealed class EliteGas : EliteSkill
{
    public float wind = 0.8f;
    public float radiusPx = 200, rageRadiusPx = 240;
    /// <summary>Seconds for which the cloud lasts.</summary>
    public float life = 3, rageLife = 4;

    private Ph ph;
    private float r;

    public EliteGas() => range = 5.5f;

    private enum Ph { Wind, Out }

    public override MonsterAttackPose Pose => ph == Ph.Wind ? MonsterAttackPose.Windup
        : t < 0.4f ? MonsterAttackPose.Strike : MonsterAttackPose.None;

    public override bool Winding => ph == Ph.Wind;

    public override void Begin(in MonsterSense s)
    {
        (ph, t, r) = (Ph.Wind, 0, Rage ? rageRadiusPx : radiusPx);
        GameSfx.Play("inflate");
    }

    public override bool Tick(float dt, in MonsterSense s)
    {
        t += dt;
        if (ph == Ph.Out)
        {
            m.Animation = Monster.Anim.Idle;
            return t >= 0.5f;
        }
        m.Animation = Monster.Anim.Skill;
        OwnWarn.ShowSmooth(m.Position, r, Math.Clamp(t / (wind * W), 0, 1));
        if (t < wind * W) return false;
        OwnWarn.Hide();
        GameField.Instance?.Hazards?.AddEliteCloud(m, r, Rage ? rageLife : life);
        (ph, t) = (Ph.Out, 0);
        FieldFx.Shake(0.15f);
        GameSfx.Play("burst");
        return false;
    }
}
