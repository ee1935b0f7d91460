using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.Hero;

/// <summary>
/// Makes the hero mine the wall that he faces or leans against, without a command from the player. Each hit of the pick is one cycle.
/// Times within a cycle are in seconds at normal speed. With a better pick, a cycle is shorter.
/// </summary>
public sealed partial class HeroMiner : Component
{
    private const float NormalSwingSeconds = HeroAnimator.MineLen;
    private const float HitAtSeconds = 0.24f;

    /// <summary>Tolerance for rounding errors in the sum of frame times. Without it, a hit could come one frame too late.</summary>
    private const float TimeTolerance = 1e-4f;
    private const int FailedHitsUntilGivingUp = 3;
    private const string HardWallTextTag = "hard";

    private HeroController controller = null!;
    private HeroAnimator? heroAnimator;
    private WorldGrid? world;
    private float swingSeconds = NormalSwingSeconds;
    private bool isMiningWhileWalking, hasReachedHitTime;
    private float timeIntoSwing;
    private int failedHitsInARow;

    /// <summary>The wall that the hero has given up on because it is too hard.</summary>
    private CellPos? abandonedWall;

    /// <summary>Raised when the pick hits a wall. The second value is true when the wall broke.</summary>
    public event Action<CellPos, bool>? WallHit;

    /// <summary>Raised when a wall has broken. The second value describes the wall as it was before.</summary>
    public event Action<CellPos, CellData>? WallBroken;

    /// <summary>Raised when the pick bounces off a wall that is too hard, with the number of failed hits in a row.</summary>
    public event Action<CellPos, int>? Clanked;

    /// <summary>Duration of one cycle, in seconds.</summary>
    public float MineSec
    {
        get => swingSeconds;
        set => swingSeconds = MathF.Max(value, 0.05f);
    }

    /// <summary>Hit points that one hit takes from a wall.</summary>
    public int Power { get; set; } = 10;

    /// <summary>Tier of the pick. Walls that need a higher tier are too hard for it.</summary>
    public int Tier { get; set; }

    /// <summary>The wall that the hero mines or could mine in this frame.</summary>
    public CellPos? Target { get; private set; }

    /// <summary>True when <see cref="Target"/> is too hard for the pick.</summary>
    public bool TargetHard { get; private set; }

    /// <summary>True while the hero swings his pick.</summary>
    public bool IsActive { get; private set; }

    /// <summary>True while the hero mines and walks at the same time.</summary>
    public bool IsWalking => IsActive && isMiningWhileWalking;

    private float SwingSpeedFactor => NormalSwingSeconds / swingSeconds;

    /// <param name="canStart">Whether the hero may start to mine. False when he has something more important to do.</param>
    public void Tick(float dt, bool isMoving, bool canStart)
    {
        if (world == null) return;
        if (isMoving)
        {
            // Once the hero has walked, he may try again to mine a wall that was too hard.
            failedHitsInARow = 0;
            abandonedWall = null;
        }
        Target = canStart ? FindWall(isMoving) : null;
        TargetHard = Target is { } target && !CanMine(world.Get(target));

        if (IsActive)
        {
            AdaptSwingToWalking(isMoving);
            // AdaptSwingToWalking may have ended the swing.
            if (IsActive) AdvanceSwing(dt, isMoving, canStart);
        }
        else if (canStart) TryStartSwing(isMoving);
    }

    /// <summary>Makes the hero hit a wall again that he has given up on, so that the player sees once more which pick it needs.</summary>
    public void ForgetAbandonedWall() => abandonedWall = null;

    public void Cancel()
    {
        (Target, TargetHard) = (null, false);
        if (!IsActive) return;
        IsActive = false;
        EndMiningWhileWalking();
    }

    public void CancelWalk()
    {
        if (IsWalking) Cancel();
    }

    protected override void OnCreated()
    {
        controller = Object.Require<HeroController>();
        heroAnimator = Object.GetInSelfOrChildren<HeroAnimator>();
    }

    protected override void OnStart() => world = GameField.Instance?.World;

    private void AdvanceSwing(float dt, bool isMoving, bool canStart)
    {
        timeIntoSwing += SwingSpeedFactor * dt;
        if (!hasReachedHitTime && timeIntoSwing >= HitAtSeconds - TimeTolerance)
        {
            hasReachedHitTime = true;
            HitWall(isMoving);
        }
        if (timeIntoSwing < NormalSwingSeconds - TimeTolerance) return;
        IsActive = false;
        // Swing again if possible. Otherwise, the arm of a walking hero moves with his body again.
        if (!canStart || !TryStartSwing(isMoving)) EndMiningWhileWalking();
    }

    private bool TryStartSwing(bool isMoving)
    {
        // The hero starts nothing while a screen is open in the camp (HoldAct), or while a cutscene stops the field (Frozen).
        if (GameField.HoldAct || GameField.Frozen || FindWall(isMoving) is not { } wall) return false;
        IsActive = true;
        hasReachedHitTime = false;
        timeIntoSwing = 0;
        if (isMoving)
        {
            isMiningWhileWalking = true;
            heroAnimator?.MineWalk(SwingSpeedFactor, elapsed: 0);
            return true;
        }
        isMiningWhileWalking = false;
        var offsetX = wall.Center.X - Object.WorldPosition.X;
        if (MathF.Abs(offsetX) > 0.1f) heroAnimator?.Face(offsetX < 0 ? Facing.Left : Facing.Right);
        heroAnimator?.Mine(SwingSpeedFactor, elapsed: 0);
        return true;
    }

    /// <summary>Changes the clip of the swing when the hero starts or stops walking. Ends the swing if he can't mine a wall while he walks.</summary>
    private void AdaptSwingToWalking(bool isMoving)
    {
        if (isMoving == isMiningWhileWalking) return;
        if (!isMoving)
        {
            isMiningWhileWalking = false;
            heroAnimator?.StopWalkAct();
            heroAnimator?.Mine(SwingSpeedFactor, timeIntoSwing);
        }
        else if (FindWall(isMoving: true) != null)
        {
            isMiningWhileWalking = true;
            heroAnimator?.MineWalk(SwingSpeedFactor, timeIntoSwing);
        }
        else Cancel();
    }

    private void EndMiningWhileWalking()
    {
        if (isMiningWhileWalking) heroAnimator?.StopWalkAct();
        isMiningWhileWalking = false;
    }

    /// <summary>Hits the wall that is the target now. It may be a different one than at the start of the cycle.</summary>
    private void HitWall(bool isMoving)
    {
        if (FindWall(isMoving) is not { } cell) return;
        var before = world!.Get(cell);
        if (!CanMine(before))
        {
            BounceOffWall(cell, before);
            return;
        }
        failedHitsInARow = 0;
        var broke = world.Damage(cell.X, cell.Y, Power);
        PlayHitEffects(cell, before, broke);
        WallHit?.Invoke(cell, broke);
        if (broke) WallBroken?.Invoke(cell, before);
    }

    private void PlayHitEffects(CellPos cell, CellData wall, bool broke)
    {
        WallFx.Hit(cell, wall.Type, controller.Direction);
        if (broke) WallFx.Break(cell, wall.Type);
        GameSfx.Wall(wall.Type, wall.IsOre, isBroken: false);
        GameSfx.Buzz(milliseconds: 10);
        if (!broke) return;
        GameSfx.Wall(wall.Type, wall.IsOre, isBroken: true);
        GameSfx.Buzz(milliseconds: 25);
    }

    private void BounceOffWall(CellPos cell, CellData wall)
    {
        var hero = Object.WorldPosition;
        WallFx.Clank(cell, wall.Type, hero);
        GameSfx.Play("clank");
        GameSfx.Buzz(milliseconds: 10);
        failedHitsInARow++;
        if (FieldText.Instance is { } texts && !texts.HasTag(HardWallTextTag))
            FieldText.Show(hero + new Vector2(0, 1.7f), Loc.Get("hero_wall_hard"), FieldText.Hard, big: false, HardWallTextTag);
        if (failedHitsInARow % FailedHitsUntilGivingUp == 0)
        {
            abandonedWall = cell;
            ShowWhatWallNeeds(cell, wall);
        }
        Clanked?.Invoke(cell, failedHitsInARow);
    }

    private void ShowWhatWallNeeds(CellPos cell, CellData wall)
    {
        // Of the unbreakable walls, only those around a boss get a text: it tells the player not to come back with a better pick.
        if (!wall.IsBreakable && !FieldLairs.IsWallAroundBoss(cell.X, cell.Y)) return;
        var what = wall.IsBreakable ? Loc.Get("hero_need_pick", PickName(wall.Need)) : Loc.Get("hero_wall_unbreakable");
        FieldText.Show(Object.WorldPosition + new Vector2(0, 2.3f), what, FieldText.NeedPick, big: !wall.IsBreakable);
    }
}
