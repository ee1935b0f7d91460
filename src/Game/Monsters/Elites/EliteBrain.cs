using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>
/// Controls an elite, a strong monster with two skills. The elite walks towards the hero and uses its skills in turn, with a rest after each.
/// At half of its hit points, it begins to rage: it walks faster, rests less, gives shorter warnings, and its skills become stronger.
/// </summary>
public sealed class EliteBrain : MonsterBrain
{
    private const float FirstRestSeconds = 1.2f;
    private const float MinGapToHeroCells = 30 / GameUnits.HtmlCellPx;

    private static readonly Color RageColor = Color.FromBytes(255, 90, 74);

    public EliteSkill? skillA, skillB;
    /// <summary>Template of the shots, for skills that shoot.</summary>
    public Template? shotTemplate;
    /// <summary>Seconds of rest after each skill.</summary>
    public float rest = 2;
    /// <summary>Share of the hit points at which the rage begins.</summary>
    public float rageAt = 0.5f;
    // During the rage, these factors change the duration of rests, the walking speed, and the duration of warnings.
    public float rageRest = 0.7f;
    public float rageSpeed = 1.35f;
    public float rageWarn = 0.8f;

    private EliteSkill? activeSkill;
    private int nextSkillIndex, activeSkillIndex;
    private float skillCooldownSeconds;
    private bool hasAnnouncedRage;
    private Vector2? heroPositionInLastFrame;

    /// <summary>Smoothed velocity of the hero. Skills use it to aim ahead of him.</summary>
    public Vector2 HeroVel { get; private set; }

    private float RestSeconds => rest * (Rage ? rageRest : 1);

    internal EliteSkill? Skill => activeSkill;

    public bool Rage => monster is { MaxHp: >= 1, IsDead: false } && monster.Hp <= rageAt * monster.MaxHp;

    /// <summary>Factor for the durations of windups, warnings and lobbed shots, in which the hero can escape.</summary>
    public float WarnMul => Rage ? rageWarn : 1;

    public override bool Winding => activeSkill is { Winding: true };

    public override MonsterAttackPose AttackPose => activeSkill?.Pose ?? MonsterAttackPose.None;

    public override bool BodyHits => activeSkill?.BodyHits ?? true;

    public override Vector2 RemainingChargePath => activeSkill?.RemainingChargePath ?? default;

    public override bool Dashing => activeSkill is { Dashing: true };

    public override float RollDistance => activeSkill?.RollDistance ?? 0;

    public override void Bind(Monster owner)
    {
        base.Bind(owner);
        skillA?.Bind(this, owner);
        skillB?.Bind(this, owner);
    }

    public override void ResetState()
    {
        StopSkill();
        nextSkillIndex = 0;
        hasAnnouncedRage = false;
        heroPositionInLastFrame = null;
        skillCooldownSeconds = FirstRestSeconds;
        HeroVel = default;
    }

    public override void Calm() => StopSkill();

    /// <summary>Cancels the running skill, and removes the helpers that the elite has summoned.</summary>
    public override void OnDeath()
    {
        StopSkill();
        GameField.Instance?.Spawner?.RemoveOwned(this);
    }

    public override void Tick(float dt, in MonsterSense sense)
    {
        TrackHeroVelocity(sense.HeroPos, dt);
        if (!hasAnnouncedRage && Rage) AnnounceRage();
        if (activeSkill != null)
        {
            var isOver = activeSkill.Tick(dt, sense);
            if (!isOver) return;
            StopSkill();
            nextSkillIndex = 1 - activeSkillIndex;
            skillCooldownSeconds = RestSeconds;
            return;
        }
        skillCooldownSeconds -= dt;
        if (PickSkill() is { } skill && skillCooldownSeconds <= 0 && sense.Distance < skill.range && CanSeeHero(sense)) BeginSkill(skill, sense);
        else Approach(dt, sense);
    }

    protected override void OnDisabled() => StopSkill();

    private void TrackHeroVelocity(Vector2 heroAt, float dt)
    {
        if (dt > 0 && heroPositionInLastFrame is { } before)
            // Approach the hero's real velocity gradually, so that a short step hardly changes the aim.
            HeroVel += ((heroAt - before) / dt - HeroVel) * Math.Clamp(8 * dt, 0, 1);
        heroPositionInLastFrame = heroAt;
    }

    private void AnnounceRage()
    {
        hasAnnouncedRage = true;
        FieldText.Show(monster.Position + new Vector2(0, monster.Height + 0.5f), Loc.Get("elite_rage"), RageColor, big: true);
        FieldFx.Shake(0.3f);
        GameSfx.Play("roar", volume: 0.6f);
    }

    /// <summary>Returns the skill whose turn it is, and remembers its index. An elite with a single skill always uses this one.</summary>
    private EliteSkill? PickSkill()
    {
        activeSkillIndex = nextSkillIndex;
        if ((nextSkillIndex == 0 ? skillA : skillB) is { } skill) return skill;
        activeSkillIndex = 1 - nextSkillIndex;
        return nextSkillIndex == 0 ? skillB : skillA;
    }

    private void BeginSkill(EliteSkill skill, in MonsterSense sense)
    {
        activeSkill = skill;
        monster.Animation = Monster.Anim.Skill;
        skill.Begin(sense);
    }

    private void Approach(float dt, in MonsterSense sense)
    {
        if (sense.Distance <= monster.Radius + MinGapToHeroCells)
        {
            monster.Animation = Monster.Anim.Idle;
            return;
        }
        var speed = monster.Stats.speed * (Rage ? rageSpeed : 1) * sense.MonsterSpeedFactor;
        monster.Move(sense.ToHero / sense.Distance * (speed * dt));
        monster.Animation = Monster.Anim.Move;
    }

    private void StopSkill()
    {
        activeSkill?.Stop();
        activeSkill = null;
    }
}
