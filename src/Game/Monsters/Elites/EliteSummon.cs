using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Calls helpers out of the ground. They give nothing, and fall with it.</summary>
public sealed class EliteSummon : EliteSkill
{
    private const float MinionRadius = 0.3f;

    /// <summary>The name of their template.</summary>
    public string minion = "Monster_Bug";
    public int count = 2, rageCount = 3;
    /// <summary>So many at a time.</summary>
    public int max = 4;
    public float wind = 0.6f;
    public Color dust = Color.FromBytes(168, 152, 120);

    private Phase phase;
    private float strikePoseTime;

    public EliteSummon() => range = 11;

    private enum Phase { Windup, AfterSummon }

    public override MonsterAttackPose Pose => phase == Phase.Windup ? MonsterAttackPose.Windup
        : strikePoseTime > 0 ? MonsterAttackPose.Strike : MonsterAttackPose.None;

    public override bool Winding => phase == Phase.Windup;

    public override void Begin(in MonsterSense sense)
    {
        (phase, t, strikePoseTime) = (Phase.Windup, 0, 0);
        GameSfx.Play("chargeUp", 0.5f);
    }

    public override bool Tick(float dt, in MonsterSense sense)
    {
        t += dt;
        strikePoseTime -= dt;
        if (phase == Phase.AfterSummon)
        {
            m.Animation = Monster.Anim.Idle;
            return t >= 0.6f;
        }
        m.Animation = Monster.Anim.Skill;
        if (Rand.Looks.RollChance(20 * dt))
        {
            var at = m.Position + new Vector2(Rand.Looks.NextFloat(-0.8f, 0.8f), Rand.Looks.NextFloat(-0.1f, 0.1f));
            FieldFx.Instance?.Dot(at, new Vector2(0, Rand.Looks.NextFloat(0.7f, 1.6f)), 0, 0.5f, dust, 2);
        }
        if (t < wind) return false;
        SummonMinions();
        (phase, t, strikePoseTime) = (Phase.AfterSummon, 0, 0.35f);
        return false;
    }

    private void SummonMinions()
    {
        if (GameField.Instance is not { Spawner: { } spawner, World: { } world }) return;
        var k = Math.Min(Rage ? rageCount : count, max - spawner.CountOwned(brain));
        var came = false;
        for (var i = 0; i < k; i++)
        {
            var angle = (float)i / k * MathF.Tau + Rand.Rules.NextFloat(-0.5f, 0.5f);
            var at = m.Position + GetGroundDirection(angle) * (Rand.Rules.NextFloat(110, 170) * Px);
            if (world.Touches(at, MinionRadius)) at = m.Position;
            var cell = CellPos.FromPoint(at);
            if (spawner.SpawnMinion(minion, world.Generator.RegionAt(cell.X, cell.Y), at, brain) is not { } one) continue;
            came = true;
            one.StartSpawn();
            FieldFx.Instance?.Splash(one.Position, [dust, Color.White], 8);
        }
        if (came) GameSfx.Play("pop");
    }
}
