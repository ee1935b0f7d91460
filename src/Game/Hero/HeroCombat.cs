using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Lantern;
using Lampwarren.Game.Hero.Staff;

namespace Lampwarren.Game.Hero;

/// <summary>
/// The hero's attacks. They begin by themselves when a target is in reach, and go on blow after blow while one is left.
/// A staff casts its spells instead.
/// </summary>
public sealed partial class HeroCombat : Component
{
    private static readonly StaticReset Resets = new(() => Swung = null);

    /// <summary>What each blow makes of the attack.</summary>
    public float[] comboDamage = [1, 1.1f, 1.2f, 2.4f];
    /// <summary>How much faster the last blow of the chain is.</summary>
    public float finisherSpeed = 1 / 0.85f;
    /// <summary>How fast the hero walks during a swing.</summary>
    public float attackMove = 0.7f;

    private HeroAnimator? heroAnimator;
    private HeroGear? gear;
    private HeroStaff staff = null!;
    private HeroLanternPower? lantern;
    private bool isCastingSpell, hasHit;
    private int stage;
    private float swingTime;

    /// <summary>A swing hit a monster or a boss, at this point.</summary>
    public static event Action<HeroCombat, Vector2>? Swung;

    public int Attack { get; set => field = Math.Max(value, 1); } = 10;

    /// <summary>How far the hero reaches, up to the target's edge.</summary>
    public float Range { get; set; } = GameUnits.HtmlPxToUnits(100);

    public float AttackRate { get; set => field = MathF.Max(value, 0.1f); } = 1;

    /// <summary>Blows in a row.</summary>
    public int Combo { get; set => field = Math.Clamp(value, 1, ComboStages.Length); } = ComboStages.Length;

    /// <summary>In percent.</summary>
    public float Crit { get; set; }

    /// <summary>In percent of a plain hit.</summary>
    public float CritDamage { get; set; } = 150;

    /// <summary>Set each frame by the lantern's powers.</summary>
    public float BonusRate { get; set; } = 1;

    public float MoveRate => attackMove;

    /// <summary>A swing or a cast runs.</summary>
    public bool IsActive { get; private set; }

    public bool IsCasting => IsActive && isCastingSpell;

    /// <summary>The key of the held staff, or null.</summary>
    public string? StaffKind => staff.Kind;

    public bool HasStaff => !string.IsNullOrEmpty(staff.Kind);

    /// <summary>With nothing in his paws the hero leaves no trail.</summary>
    private bool IsBareHanded => gear is { IsBare: true };

    private bool IsLastStage => stage == ComboStages.Length - 1;

    private float StageSpeed => AttackRate * BonusRate * (IsLastStage ? finisherSpeed : 1);

    /// <summary>Begins a blow of the chain, or a spell; false when there is nothing to hit.</summary>
    public bool TryStart(int stageIndex)
    {
        if (GameField.HoldAct || GameField.Frozen || CheatFlags.NoAttack) return false;
        if (HasStaff && !MustHitBeforeCasting() && staff.TryCast(Attack))
        {
            IsActive = isCastingSpell = true;
            return true;
        }
        if (!FindAny(out var pos)) return false;
        var aside = pos.X - Object.WorldPosition.X;
        if (MathF.Abs(aside) > 0.1f) heroAnimator?.Face(aside < 0 ? Facing.Left : Facing.Right);
        stage = stageIndex;
        swingTime = 0;
        hasHit = isCastingSpell = false;
        IsActive = true;
        heroAnimator?.Attack(stage, StageSpeed);
        GameSfx.Play("swing", IsLastStage ? 1.2f : 0.8f);
        return true;
    }

    public void Tick(float dt)
    {
        if (!IsActive) return;
        if (isCastingSpell)
        {
            staff.Step(BonusRate * dt);
            if (!staff.Casting) IsActive = isCastingSpell = false;
            return;
        }
        swingTime += StageSpeed * dt;
        if (!hasHit && swingTime >= ComboStages[stage].HitTime)
        {
            hasHit = true;
            HitAllInReach();
        }
        // The hit may have ended the attack: a boss that falls does.
        if (!IsActive || swingTime < ComboStages[stage].NextStageTime) return;
        var ended = swingTime >= ComboStages[stage].Duration;
        if (!TryStart(stage + 1 < Combo ? stage + 1 : 0) && ended) IsActive = false;
    }

    public void Cancel()
    {
        if (IsCasting) staff.Cancel();
        IsActive = isCastingSpell = false;
    }

    protected override void OnCreated()
    {
        heroAnimator = Object.GetInSelfOrChildren<HeroAnimator>();
        gear = Object.Get<HeroGear>();
        staff = Object.GetOrAdd<HeroStaff>();
    }

    // The rig has its pose for this frame, so the blade is where it will be seen.
    protected override void OnLateUpdate()
    {
        var swings = IsActive && !isCastingSpell && !IsBareHanded;
        if (gear != null) gear.Aura.Swinging = swings;
        if (SlashFx.Instance is not { } fx || Clock.Delta <= 0) return;
        if (swings)
        {
            ref readonly var now = ref ComboStages[stage];
            var color = TrailColor(stage);
            if (gear != null && gear.Blade(out var mid, out var tip)) fx.Record(swingTime, now.TrailWindow, mid, tip, color);
            if (now.SpinWindow != default)
            {
                fx.Spin(Object.WorldPosition, heroAnimator?.Side ?? 1, swingTime, now.SpinWindow, color);
                return;
            }
        }
        fx.StopSpin();
    }

    private Color TrailColor(int stageIndex)
    {
        if (gear == null) return Color.White;
        return gear.Aura.Trail(out var own) ? own : gear.TrailColor(stageIndex);
    }
}
