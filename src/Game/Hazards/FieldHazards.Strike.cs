using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hazards;

// What the hero's attacks do to hazards.
public sealed partial class FieldHazards
{
    private const int TowerHp = 3;
    private const float TowerBrokenSeconds = 8;
    private const float HitFlashSeconds = 0.15f;

    private static readonly Color[] IceSplinterColors = ParseColors("#ffffff", "#bfe8ff", "#9ad0f0"),
        BushHitColors = ParseColors("#b8e070", "#d08aff", "#5aa040"), BushClearedColors = ParseColors("#5aa040", "#3a7028", "#d08aff", "#e04a7a"),
        TowerHitColors = ParseColors("#ffffff", "#c8a0ff", "#8a5ad8"), TowerBrokenColors = ParseColors("#c8a0ff", "#f4e8ff", "#8a5ad8", "#8a86a0");

    /// <summary>Called when attacks have cleared a shrine's bush away.</summary>
    public Action<Hz>? OnPure { get; set; }

    /// <summary>Called when an attack hits a statue that belongs to a shrine. The listener turns the statue.</summary>
    public Action<Hz>? OnRotate { get; set; }

    /// <summary>Returns whether a shrine's statue looks in the right direction.</summary>
    public Func<Hz, bool>? StatueAligned { get; set; }

    /// <summary>Lets an attack hit a hazard. Returns true if the hazard reacted.</summary>
    /// <param name="hazard">The hazard.</param>
    /// <param name="isStaff">True for a staff's attack, which can't damage towers.</param>
    public bool Strike(Hz hazard, bool isStaff)
    {
        switch (hazard.Kind)
        {
            case K.Statue when hazard is { RotOf: not null, Lock: false, RotCd: <= 0 }:
                hazard.St = "idle";
                hazard.RotCd = FieldShrineMaps.RotCd;
                hazard.T = 0;
                hazard.Struck = false;
                OnRotate?.Invoke(hazard);
                SpawnParticles(hazard.X, hazard.Y + 50, IceSplinterColors, 10, 100, life: 0.4f);
                return true;
            case K.Spore when hazard is { Pure: not null, Gone: false }:
                hazard.Hp--;
                hazard.Flash = HitFlashSeconds;
                SpawnParticles(hazard.X, hazard.Y + 30, BushHitColors, 10, 110, life: 0.45f, isRound: true);
                if (hazard.Hp > 0) return true;
                hazard.Gone = true;
                SpawnParticles(hazard.X, hazard.Y + 30, BushClearedColors, 26, 170, riseSpeed: 70, gravity: 300, life: 0.8f, spread: 26, isRound: true);
                OnPure?.Invoke(hazard);
                return true;
            case K.Tower when !isStaff && hazard.Dead <= 0:
                hazard.Hp--;
                hazard.Flash = HitFlashSeconds;
                SpawnParticles(hazard.X, hazard.Y + 50, TowerHitColors, 8, 110, life: 0.4f);
                if (hazard.Hp > 0) return true;
                (hazard.St, hazard.Dead) = ("spin", TowerBrokenSeconds);
                SpawnParticles(hazard.X, hazard.Y + 40, TowerBrokenColors, 26, 180, riseSpeed: 80, gravity: 300, life: 0.8f, spread: 30);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Hits every hazard within a radius. Returns true if one of them reacted.</summary>
    public bool StrikeAt(float x, float y, float radius, bool isStaff)
    {
        var any = false;
        for (var i = hazards.Count - 1; i >= 0; i--)
        {
            var hazard = hazards[i];
            if (!hazard.CanHit || GroundGeometry.GetDistance(new(x, y), new(hazard.X, hazard.Y)) >= radius) continue;
            any |= Strike(hazard, isStaff);
        }
        return any;
    }
}
