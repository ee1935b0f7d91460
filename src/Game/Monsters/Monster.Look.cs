/*
 * Render runs near the end of OnUpdate, after the timers and, for a living monster, the brain have
 * advanced, and before a fully faded monster goes back to the pool. It combines the monster's own
 * fields with what the brain reports into one MobVisual.
 */
using Lampwarren.Game.Monsters.Brains;
using Lampwarren.Game.Monsters.View;

namespace Lampwarren.Game.Monsters;

// Passes the state of the monster to its view.
public sealed partial class Monster
{
    private void Render()
    {
        if (view == null || brain == null) return;
        // The brain isn't ticked during sleep or death, so its poses, dashes and marks are ignored
        // then. Stun and freeze don't count here.
        var isActing = !IsDead && !IsAsleep;
        var slime = brain.Slime(out var slimeProgress);
        // A slime that sleeps or dies stops hopping.
        if (!isActing && slime != SlimeAct.None) slime = SlimeAct.Idle;
        var isDashing = isActing && brain.Dashing;
        // 0 means that the attack sets no direction. Dir then falls back to Face.
        var attackFacing = isActing ? brain.AttackFacing : 0;
        var isShaking = isActing && brain.Shivering && !IsUnderground;
        var hasExclamationMark = isActing && brain.Winding && !IsUnderground;
        // Some monsters grow out of the ground. All others have their full size from the beginning.
        var grownShare = secondsGrowingFromGround is { } seconds ? Math.Clamp(2 * seconds, 0.05f, 1) : 1;
        // Alpha reaches 0 after 0.5 seconds, exactly DieTime: 0.25 seconds after death it is 0.5.
        // Hp can drop below 0 on the last hit, so HpShare cuts it off at 0.
        view.Render(new MobVisual
        {
            Age = Age,
            Flash = flashStrength,
            Squash = squashStrength,
            Alpha = IsDead ? MathF.Max(0, 1 - 2 * secondsDead) : 1,
            Z = Z,
            BuriedShare = IsUnderground ? 1 : BuriedShare,
            HpShare = MaxHp > 0 ? MathF.Max(Hp, 0) / MaxHp : 0,
            TrailingHpShare = MaxHp > 0 ? shownHp / MaxHp : 0,
            Slime = slime,
            SlimeMoveOrAttackProgress = slimeProgress,
            RollDistance = isDashing ? brain.RollDistance : 0,
            AttackPose = isActing ? brain.AttackPose : MonsterAttackPose.None,
            Spawn = grownShare,
            Dir = attackFacing != 0 ? attackFacing : Face,
            IsMoving = Animation == Anim.Move,
            IsShaking = isShaking,
            HasExclamationMark = hasExclamationMark,
            Sleep = IsAsleep,
            ShowHp = isActing && !IsUnderground && Hp < MaxHp,
            Elite = grade == Grade.Elite,
            Dashing = isDashing,
            Emerging = isActing && brain.Emerging,
        }, AfterimagePositionsWithHeight);
    }
}
