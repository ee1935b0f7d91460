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
/// Mines by itself whatever wall the hero faces or leans on. One blow is a cycle of fixed length in its own time, which
/// the pick makes run faster or slower.
/// </summary>
public sealed partial class HeroMiner : Component
{
    private const float CycleLength = HeroAnimator.MineLen;

    /// <summary>When in the cycle the pick lands.</summary>
    private const float HitTime = 0.24f;

    /// <summary>Frame times don't add up exactly, yet a blow must not wait a frame longer for that.</summary>
    private const float TimeTolerance = 1e-4f;

    /// <summary>So many clanks in a row, and the hero leaves a hard wall alone.</summary>
    private const int MaxClanks = 3;

    private const string HardWallTextTag = "hard";

    private HeroController controller = null!;
    private HeroAnimator? heroAnimator;
    private WorldGrid? world;
    private float mineSec = CycleLength;
    private bool isWalkMining, hasHit;
    private float cycleTime;
    private int clankCount;

    /// <summary>The hard wall that a standing hero leaves alone since the last of his clanks.</summary>
    private CellPos? refusedWall;

    /// <summary>A blow hit a wall; true when it broke.</summary>
    public event Action<CellPos, bool>? WallHit;

    /// <summary>A wall broke; with the cell as it was before.</summary>
    public event Action<CellPos, CellData>? WallBroken;

    /// <summary>The pick bounced off, so many times in a row.</summary>
    public event Action<CellPos, int>? Clanked;

    /// <summary>Seconds of one blow.</summary>
    public float MineSec
    {
        get => mineSec;
        set => mineSec = MathF.Max(value, 0.05f);
    }

    /// <summary>What one blow takes off a wall.</summary>
    public int Power { get; set; } = 10;

    public int Tier { get; set; }

    /// <summary>The wall chosen in this frame.</summary>
    public CellPos? Target { get; private set; }

    /// <summary>The chosen wall is too hard for the pick.</summary>
    public bool TargetHard { get; private set; }

    public bool IsActive { get; private set; }

    /// <summary>Mines while it walks.</summary>
    public bool IsWalking => IsActive && isWalkMining;

    private float CycleSpeed => CycleLength / mineSec;

    /// <param name="dt">Seconds since the last frame.</param>
    /// <param name="isMoving">The hero walks.</param>
    /// <param name="canStart">Nothing more important keeps him from mining.</param>
    public void Tick(float dt, bool isMoving, bool canStart)
    {
        if (world == null) return;
        if (isMoving) (clankCount, refusedWall) = (0, null);
        Target = canStart ? FindWall(isMoving) : null;
        TargetHard = Target is { } target && !CanMine(world.Get(target));

        if (IsActive)
        {
            SwitchPosture(isMoving);
            if (IsActive) AdvanceCycle(dt, isMoving, canStart);
        }
        else if (canStart) TryStart(isMoving);
    }

    /// <summary>
    /// Lets the hero strike again at the hard wall that he leaves alone, so that the player reads once more what it needs. Called when
    /// the player begins to steer.
    /// </summary>
    public void RetryHardWall() => refusedWall = null;

    public void Cancel()
    {
        (Target, TargetHard) = (null, false);
        if (!IsActive) return;
        IsActive = false;
        EndWalkMining();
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

    private void AdvanceCycle(float dt, bool isMoving, bool canStart)
    {
        cycleTime += CycleSpeed * dt;
        if (!hasHit && cycleTime >= HitTime - TimeTolerance)
        {
            hasHit = true;
            HitWall(isMoving);
        }
        if (cycleTime < CycleLength - TimeTolerance) return;
        IsActive = false;
        if (!canStart || !TryStart(isMoving)) EndWalkMining();
    }

    private bool TryStart(bool isMoving)
    {
        if (GameField.HoldAct || GameField.Frozen || FindWall(isMoving) is not { } wall) return false;
        (IsActive, hasHit, cycleTime) = (true, false, 0);
        if (isMoving)
        {
            isWalkMining = true;
            heroAnimator?.MineWalk(CycleSpeed, 0);
            return true;
        }
        isWalkMining = false;
        var side = wall.Center.X - Object.WorldPosition.X;
        if (MathF.Abs(side) > 0.1f) heroAnimator?.Face(side < 0 ? Facing.Left : Facing.Right);
        heroAnimator?.Mine(CycleSpeed, 0);
        return true;
    }

    /// <summary>Who sets off or stops in the middle of a blow ends it in his new posture.</summary>
    private void SwitchPosture(bool isMoving)
    {
        if (isMoving == isWalkMining) return;
        if (!isMoving)
        {
            isWalkMining = false;
            heroAnimator?.StopWalkAct();
            heroAnimator?.Mine(CycleSpeed, cycleTime);
        }
        else if (FindWall(isMoving: true) != null)
        {
            isWalkMining = true;
            heroAnimator?.MineWalk(CycleSpeed, cycleTime);
        }
        else Cancel();
    }

    private void EndWalkMining()
    {
        if (isWalkMining) heroAnimator?.StopWalkAct();
        isWalkMining = false;
    }

    /// <summary>The pick lands on whatever wall is right now, which needn't be the one it was raised for.</summary>
    private void HitWall(bool isMoving)
    {
        if (FindWall(isMoving) is not { } cell) return;
        var before = world!.Get(cell);
        if (!CanMine(before))
        {
            BounceOffWall(cell, before);
            return;
        }
        clankCount = 0;
        var broke = world.Damage(cell.X, cell.Y, Power);
        WallFx.Hit(cell, before.Type, controller.Direction);
        if (broke) WallFx.Break(cell, before.Type);
        GameSfx.Wall(before.Type, before.IsOre, broke: false);
        GameSfx.Buzz(10);
        if (broke)
        {
            GameSfx.Wall(before.Type, before.IsOre, broke: true);
            GameSfx.Buzz(25);
        }
        WallHit?.Invoke(cell, broke);
        if (broke) WallBroken?.Invoke(cell, before);
    }

    private void BounceOffWall(CellPos cell, CellData wall)
    {
        var hero = Object.WorldPosition;
        WallFx.Clank(cell, wall.Type, hero);
        GameSfx.Play("clank");
        GameSfx.Buzz(10);
        clankCount++;
        if (FieldText.Instance is { } texts && !texts.HasTag(HardWallTextTag))
            FieldText.Show(hero + new Vector2(0, 1.7f), Loc.Get("hero_wall_hard"), FieldText.Hard, big: false, HardWallTextTag);
        if (clankCount % MaxClanks == 0)
        {
            refusedWall = cell;
            ShowWhatWallNeeds(cell, wall);
        }
        Clanked?.Invoke(cell, clankCount);
    }

    private void ShowWhatWallNeeds(CellPos cell, CellData wall)
    {
        // Without this text the player might come back to a boss's walls with a better pick.
        if (!wall.IsBreakable && !FieldLairs.IsBossWall(cell.X, cell.Y)) return;
        var what = wall.IsBreakable ? Loc.Get("hero_need_pick", PickName(wall.Need)) : Loc.Get("hero_wall_unbreakable");
        FieldText.Show(Object.WorldPosition + new Vector2(0, 2.3f), what, FieldText.NeedPick, big: !wall.IsBreakable);
    }
}
