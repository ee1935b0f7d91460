using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.View;

/// <summary>The visible state of a monster in one frame. <see cref="Monster"/> explains the values that have the same names there.</summary>
public struct MobVisual
{
    public Instant Age;
    public float Flash, Squash, Alpha, Z, RollDistance;
    public SlimeAct Slime;
    public MonsterAttackPose AttackPose;
    /// <summary>Size of a monster that is just appearing. It grows from 0 to 1.</summary>
    public float Spawn;
    public int Dir;
    public bool IsMoving, Sleep, ShowHp, Elite, Dashing, Emerging;
    // These values have two names: a short one, which callers such as ViewTests still use, and a clear one below it.
    public float Hide, Hp01, Lag01, SlimeT;
    public bool Tell, Alert;

    public float BuriedShare { readonly get => Hide; set => Hide = value; }

    public float HpShare { readonly get => Hp01; set => Hp01 = value; }

    /// <summary>Share of the hit points that the pale part of the health bar still shows, 0 to 1. It follows <see cref="HpShare"/> slowly.</summary>
    public float TrailingHpShare { readonly get => Lag01; set => Lag01 = value; }

    /// <summary>Progress of what a slime is doing. See <see cref="MonsterBrain.Slime"/>.</summary>
    public float SlimeMoveOrAttackProgress { readonly get => SlimeT; set => SlimeT = value; }

    public bool IsShaking { readonly get => Tell; set => Tell = value; }

    public bool HasExclamationMark { readonly get => Alert; set => Alert = value; }
}
