using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Summons helpers out of the ground. They drop nothing, and disappear when the elite dies.</summary>
public sealed class EliteSummon : EliteSkill
{
    private const float MinionRadiusCells = 0.3f;

    /// <summary>Name of the helpers' template.</summary>
    public string minion = "Monster_Bug";
    public int count = 2, rageCount = 3;
    /// <summary>Largest number of helpers at the same time.</summary>
    public int max = 4;
    public float wind = 0.6f;
    public Color dust = Color.FromBytes(168, 152, 120);

    private Phase phase;
    private float strikePoseSecondsLeft;

    public EliteSummon() => range = 11;

    private enum Phase { Windup, AfterSummon }

    public override MonsterAttackPose Pose => phase switch
    {
        Phase.Windup => MonsterAttackPose.Windup,
        _ when strikePoseSecondsLeft > 0 => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    public override bool Winding => phase == Phase.Windup;

    private int MinionsPerSummon => Rage ? rageCount : count;

    private int MaxMinionsAlive => max;

    public override void Begin(in MonsterSense sense)
    {
        (phase, SecondsInPhase, strikePoseSecondsLeft) = (Phase.Windup, 0, 0);
        GameSfx.Play("chargeUp", volume: 0.5f);
    }

    public override bool Tick(float dt, in MonsterSense sense)
    {
        // Returns true when the skill is over: the helpers have appeared, and the elite has paused for a moment.
        SecondsInPhase += dt;
        strikePoseSecondsLeft -= dt;
        if (phase == Phase.AfterSummon)
        {
            monster.Animation = Monster.Anim.Idle;
            return SecondsInPhase >= 0.6f;
        }
        monster.Animation = Monster.Anim.Skill;
        if (Rand.Visuals.RollChance(20 * dt))
        {
            var dustPosition = monster.Position + new Vector2(Rand.Visuals.NextFloat(-0.8f, 0.8f), Rand.Visuals.NextFloat(-0.1f, 0.1f));
            FieldFx.Instance?.Dot(dustPosition, new Vector2(0, Rand.Visuals.NextFloat(0.7f, 1.6f)), gravity: 0, life: 0.5f, dust, artPixels: 2);
        }
        if (SecondsInPhase < wind) return false;
        SummonMinions();
        (phase, SecondsInPhase, strikePoseSecondsLeft) = (Phase.AfterSummon, 0, 0.35f);
        return false;
    }

    private void SummonMinions()
    {
        if (GameField.Instance is not { Spawner: { } spawner, World: { } world }) return;
        // The helpers belong to the elite's brain. Those that are still alive count towards MaxMinionsAlive.
        var summonCount = Math.Min(MinionsPerSummon, MaxMinionsAlive - spawner.CountOwned(owner: brain));
        var hasSummoned = false;
        for (var i = 0; i < summonCount; i++)
        {
            // Divide the circle around the elite evenly among the helpers, with a small random deviation.
            var angle = (float)i / summonCount * MathF.Tau + Rand.Gameplay.NextFloat(-0.5f, 0.5f);
            var position = monster.Position + GetScreenDirection(angle) * (Rand.Gameplay.NextFloat(110, 170) * CellsPerPx);
            if (world.IsBodyBlocked(position, MinionRadiusCells)) position = monster.Position;
            var cell = CellPos.FromPoint(position);
            if (spawner.SpawnMinion(minion, world.Generator.RegionAt(cell.X, cell.Y), position, owner: brain) is not { } helper) continue;
            hasSummoned = true;
            helper.StartSpawn();
            FieldFx.Instance?.Splash(helper.Position, [dust, Color.White], count: 8);
        }
        if (hasSummoned) GameSfx.Play("pop");
    }
}
