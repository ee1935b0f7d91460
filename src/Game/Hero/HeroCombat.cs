using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Lantern;
using Lampwarren.Game.Hero.Staff;

namespace Lampwarren.Game.Hero;

/// <summary>The hero's attacks. They start when a target is in reach, and continue as a combo. With a staff, the hero casts spells instead.</summary>
public sealed partial class HeroCombat : Component
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Swung = null);

    /// <summary>Damage of each stage of the combo, as a factor of <see cref="Attack"/>.</summary>
    public float[] comboDamage = [1, 1.1f, 1.2f, 2.4f];
    public float finisherSpeed = 1 / 0.85f;
    /// <summary>Factor for the hero's walking speed during an attack.</summary>
    public float attackMove = 0.7f;

    private HeroAnimator? heroAnimator;
    private HeroGear? gear;
    private HeroStaff staff = null!;
    private HeroLanternPower? lantern;
    private bool isCastingSpell, hasReachedHitTime;
    private int comboStage;
    private float timeIntoSwing;

    /// <summary>Raised when an attack hits monsters or a boss, with the position of the nearest one.</summary>
    public static event Action<HeroCombat, Vector2>? Swung;

    /// <summary>Damage of a normal hit.</summary>
    public int Attack { get; set => field = Math.Max(value, 1); } = 10;

    /// <summary>Greatest distance from the hero to the edge of a target, in cells.</summary>
    public float Range { get; set; } = GameUnits.HtmlPxToUnits(100);

    /// <summary>Speed factor of the attacks.</summary>
    public float AttackRate { get; set => field = MathF.Max(value, 0.1f); } = 1;

    /// <summary>Number of stages that the hero's combo has.</summary>
    public int Combo { get; set => field = Math.Clamp(value, 1, ComboStages.Length); } = ComboStages.Length;

    /// <summary>Chance of a critical hit, in percent.</summary>
    public float Crit { get; set; }

    /// <summary>Damage of a critical hit, in percent of a normal hit.</summary>
    public float CritDamage { get; set; } = 150;

    /// <summary>Factor for the speed of the hero's attacks and spells. The power of the worn lantern sets it in each frame.</summary>
    public float BonusRate { get; set; } = 1;

    /// <summary>Factor for the hero's walking speed during an attack.</summary>
    public float MoveRate => attackMove;

    /// <summary>True during an attack or a spell.</summary>
    public bool IsActive { get; private set; }

    public bool IsCasting => IsActive && isCastingSpell;

    /// <summary>Key of the held staff, or null.</summary>
    public string? StaffKind => staff.Kind;

    public bool HasStaff => !string.IsNullOrEmpty(staff.Kind);

    /// <summary>True when the hero holds nothing. His attacks then leave no trail.</summary>
    private bool IsBareHanded => gear is { IsBare: true };

    private bool IsLastStage => comboStage == ComboStages.Length - 1;

    private float ComboStageSpeed => AttackRate * BonusRate * (IsLastStage ? finisherSpeed : 1);

    /// <summary>Starts a stage of the combo, or a spell. Returns false when there is no target or the hero may not attack.</summary>
    public bool TryStart(int comboStageIndex)
    {
        // HoldAct: while a screen is open in the camp, the hero starts no action.
        if (GameField.HoldAct || GameField.Frozen || CheatFlags.NoAttack) return false;
        // With a staff, the hero casts a spell, unless he must strike something with the staff itself, such as an ice crystal that locks him in.
        if (HasStaff && !HasObjectToHitWithStaff() && staff.TryCast(Attack))
        {
            IsActive = true;
            isCastingSpell = true;
            return true;
        }
        if (!FindAny(out var nearestTarget)) return false;
        var offsetX = nearestTarget.X - Object.WorldPosition.X;
        if (MathF.Abs(offsetX) > 0.1f) heroAnimator?.Face(offsetX < 0 ? Facing.Left : Facing.Right);
        comboStage = comboStageIndex;
        timeIntoSwing = 0;
        hasReachedHitTime = false;
        isCastingSpell = false;
        IsActive = true;
        heroAnimator?.Attack(comboStage, ComboStageSpeed);
        GameSfx.Play("swing", volume: IsLastStage ? 1.2f : 0.8f);
        return true;
    }

    /// <summary>Continues the attack or the spell. In an attack, it also starts the next stage of the combo.</summary>
    public void Tick(float dt)
    {
        if (!IsActive) return;
        if (isCastingSpell)
        {
            staff.Step(BonusRate * dt);
            if (!staff.Casting) IsActive = isCastingSpell = false;
            return;
        }
        timeIntoSwing += ComboStageSpeed * dt;
        if (!hasReachedHitTime && timeIntoSwing >= ComboStages[comboStage].HitTime)
        {
            hasReachedHitTime = true;
            HitAllInReach();
        }
        // The hit may have ended the attack, for example by defeating a boss.
        if (!IsActive || timeIntoSwing < ComboStages[comboStage].NextStageTime) return;
        // From now on, try in each frame to start the next stage of the combo. Without a target, this attack ends when its clip is over.
        var isOver = timeIntoSwing >= ComboStages[comboStage].Duration;
        // After the last stage that he has learned, the hero begins again with the first.
        var nextStage = comboStage + 1 < Combo ? comboStage + 1 : 0;
        if (!TryStart(nextStage) && isOver) IsActive = false;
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

    // In the late update, the rig already has its pose for this frame, so the trail follows the blade that the player sees.
    protected override void OnLateUpdate()
    {
        var isSwinging = IsActive && !isCastingSpell && !IsBareHanded;
        if (gear != null) gear.Aura.Swinging = isSwinging;
        if (SlashFx.Instance is not { } fx || Clock.DeltaSeconds <= 0) return;
        var isSpinning = false;
        if (isSwinging)
        {
            ref readonly var attack = ref ComboStages[comboStage];
            var color = GetTrailColor(comboStage);
            // Record only adds to the trail between the TrailTimes.
            if (gear != null && gear.Blade(out var innerEnd, out var tip)) fx.Record(timeIntoSwing, attack.TrailTimes, innerEnd, tip, color);
            // In some stages, the blade also circles the hero.
            isSpinning = attack.SpinTimes != default;
            if (isSpinning) fx.Spin(Object.WorldPosition, heroAnimator?.Side ?? 1, timeIntoSwing, attack.SpinTimes, color);
        }
        if (!isSpinning) fx.StopSpin();
    }

    private Color GetTrailColor(int stageIndex)
    {
        if (gear == null) return Color.White;
        return gear.Aura.Trail(out var own) ? own : gear.TrailColor(stageIndex);
    }
}
