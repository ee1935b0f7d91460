using Lampwarren.Game.Monsters.Brains;
using Lampwarren.Game.Monsters.View;

namespace Lampwarren.Game.Monsters;

// What its view is told.
public sealed partial class Monster
{
    private void Render()
    {
        if (view == null || brain == null) return;
        var acts = !IsDead && !IsAsleep;
        var slime = brain.Slime(out var slimeT);
        if (!acts && slime != SlimeAct.None) slime = SlimeAct.Idle;
        var dashing = acts && brain.Dashing;
        view.Render(new MobVisual
        {
            Age = Age,
            Flash = flash,
            Squash = squash,
            Alpha = IsDead ? MathF.Max(0, 1 - 2 * secondsDead) : 1,
            Z = Z,
            Hide = Under ? 1 : Hide,
            Hp01 = MaxHp > 0 ? MathF.Max(Hp, 0) / MaxHp : 0,
            Lag01 = MaxHp > 0 ? shownHp / MaxHp : 0,
            Slime = slime,
            SlimeT = slimeT,
            RollDistance = dashing ? brain.RollDistance : 0,
            AttackPose = acts ? brain.AttackPose : MonsterAttackPose.None,
            Spawn = secondsSinceSpawn < 0 ? 1 : Math.Clamp(2 * secondsSinceSpawn, 0.05f, 1),
            Dir = acts && brain.AttackFacing is not 0 and var side ? side : Face,
            IsMoving = Animation == Anim.Move,
            Tell = acts && brain.Shivering && !Under,
            Alert = acts && brain.Winding && !Under,
            Sleep = IsAsleep,
            ShowHp = acts && !Under && Hp < MaxHp,
            Elite = grade == Grade.Elite,
            Dashing = dashing,
            Emerging = acts && brain.Emerging,
        }, Ghosts);
    }
}
