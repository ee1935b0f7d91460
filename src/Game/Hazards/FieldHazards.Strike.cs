using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hazards;

// What the hero's blows do to hazards.
public sealed partial class FieldHazards
{
    private const int TowerHp = 3;
    private const float TowerOff = 8, HitFlash = 0.15f;

    private static readonly Color[] Ice = Cols("#ffffff", "#bfe8ff", "#9ad0f0"),
        BushHit = Cols("#b8e070", "#d08aff", "#5aa040"), BushPure = Cols("#5aa040", "#3a7028", "#d08aff", "#e04a7a"),
        TowerHit = Cols("#ffffff", "#c8a0ff", "#8a5ad8"), TowerFall = Cols("#c8a0ff", "#f4e8ff", "#8a5ad8", "#8a86a0");

    /// <summary>A shrine's bush became pure.</summary>
    public Action<Hz>? OnPure { get; set; }

    /// <summary>A shrine's statue was turned.</summary>
    public Action<Hz>? OnRotate { get; set; }

    /// <summary>Whether a shrine's statue looks where it must.</summary>
    public Func<Hz, bool>? StatueAligned { get; set; }

    /// <summary>A blow at one hazard; whether it did anything.</summary>
    /// <param name="h">The hazard.</param>
    /// <param name="staff">Struck with a staff, which towers don't feel.</param>
    public bool Strike(Hz h, bool staff)
    {
        switch (h.Kind)
        {
            case K.Statue when h is { RotOf: not null, Lock: false, RotCd: <= 0 }:
                h.St = "idle";
                h.RotCd = FieldShrineMaps.RotCd;
                h.T = 0;
                h.Struck = false;
                OnRotate?.Invoke(h);
                PuffPx(h.X, h.Y + 50, Ice, 10, 100, life: 0.4f);
                return true;
            case K.Spore when h is { Pure: not null, Gone: false }:
                h.Hp--;
                h.Flash = HitFlash;
                PuffPx(h.X, h.Y + 30, BushHit, 10, 110, life: 0.45f, soft: true);
                if (h.Hp > 0) return true;
                h.Gone = true;
                PuffPx(h.X, h.Y + 30, BushPure, 26, 170, up: 70, g: 300, life: 0.8f, spread: 26, soft: true);
                OnPure?.Invoke(h);
                return true;
            case K.Tower when !staff && h.Dead <= 0:
                h.Hp--;
                h.Flash = HitFlash;
                PuffPx(h.X, h.Y + 50, TowerHit, 8, 110, life: 0.4f);
                if (h.Hp > 0) return true;
                (h.St, h.Dead) = ("spin", TowerOff);
                PuffPx(h.X, h.Y + 40, TowerFall, 26, 180, up: 80, g: 300, life: 0.8f, spread: 30);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Strikes every hazard around a point; whether any of them felt it.</summary>
    public bool StrikeAt(float x, float y, float r, bool staff)
    {
        var any = false;
        for (var i = list.Count - 1; i >= 0; i--)
        {
            var h = list[i];
            if (!h.CanHit || GroundGeometry.GetDistance(new(x, y), new(h.X, h.Y)) >= r) continue;
            any |= Strike(h, staff);
        }
        return any;
    }
}
