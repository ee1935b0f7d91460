using Lampwarren.Engine.Scenes;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hero;

/// <summary>Mines the wall before the hero.</summary>
public sealed class HeroMiner : Component
{
    /// <summary>A blow hit a wall; true when it broke.</summary>
    public event Action<CellPos, bool>? WallHit;

    /// <summary>A wall broke; with the cell as it was before.</summary>
    public event Action<CellPos, CellData>? WallBroken;

    /// <summary>The pick bounced off, so many times in a row.</summary>
    public event Action<CellPos, int>? Clanked;

    /// <summary>Seconds of one blow.</summary>
    public float MineSec { get; set; } = 0.4f;

    public int Power { get; set; } = 10;

    public int Tier { get; set; }

    /// <summary>The wall chosen in this frame.</summary>
    public CellPos? Target => null;

    /// <summary>The chosen wall is too hard for the pick.</summary>
    public bool TargetHard => false;

    public bool IsActive => false;

    /// <summary>Mines while it walks.</summary>
    public bool IsWalking => false;

    public void Tick(float dt, bool moving, bool allowStart)
    {
    }

    public void Cancel()
    {
    }

    public void CancelWalk()
    {
    }

    internal void TellHit(CellPos cell, bool broke) => WallHit?.Invoke(cell, broke);

    internal void TellBroken(CellPos cell, CellData before) => WallBroken?.Invoke(cell, before);

    internal void TellClanked(CellPos cell, int count) => Clanked?.Invoke(cell, count);
}
