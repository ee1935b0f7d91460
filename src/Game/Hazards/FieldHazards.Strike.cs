using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Game.Hazards;

// What the hero's attacks do to hazards.
public sealed partial class FieldHazards
{
    private const int TowerHp = 3;
    private const float TowerBrokenSeconds = 8, HitFlashSeconds = 0.15f;

    private static readonly Color[] IceSplinterColors = ParseColors("#ffffff", "#bfe8ff", "#9ad0f0"),
        BushHitColors = ParseColors("#b8e070", "#d08aff", "#5aa040"), BushClearedColors = ParseColors("#5aa040", "#3a7028", "#d08aff", "#e04a7a"),
        TowerHitSparkColors = ParseColors("#ffffff", "#c8a0ff", "#8a5ad8"), TowerBreakSparkColors = ParseColors("#c8a0ff", "#f4e8ff", "#8a5ad8", "#8a86a0");

    /// <summary>Called when attacks have cleared a shrine's bush away.</summary>
    public Action<Hazard>? OnPure { get; set; }
    /// <summary>Called when an attack hits a statue that belongs to a shrine. The listener turns the statue.</summary>
    public Action<Hazard>? OnRotate { get; set; }
    /// <summary>Returns whether a shrine's statue looks in the right direction.</summary>
    public Func<Hazard, bool>? StatueAligned { get; set; }

    /// <summary>Lets an attack hit a hazard. Returns true if the hazard reacted.</summary>
    public bool Strike(Hazard hazard, bool isStaff)
    {
        switch (hazard.Kind)
        {
            case HazardKind.Statue when hazard is { PuzzleDataOfStatue: not null, IsStatueTurningLocked: false, StatueTurnCooldownSecondsLeft: <= 0 }:
                TurnStatue(hazard);
                return true;
            case HazardKind.Spore when hazard is { ShrineBushSaveId: not null, IsBushCleared: false }:
                HitBush(hazard);
                return true;
            // A staff can't damage towers, and a broken tower can't be hit.
            case HazardKind.Tower when !isStaff && hazard.RepairSecondsLeft <= 0:
                HitTower(hazard);
                return true;
            default:
                return false;
        }
    }

    private void TurnStatue(Hazard statue)
    {
        SetState(statue, "idle");
        statue.StatueTurnCooldownSecondsLeft = FieldShrineMaps.RotCd;
        statue.HasStruck = false;
        OnRotate?.Invoke(statue);
        SpawnParticles(statue.X, statue.Y + 50, IceSplinterColors, count: 10, speed: 100, life: 0.4f);
    }

    private void HitBush(Hazard bush)
    {
        bush.Hp--;
        bush.FlashSecondsLeft = HitFlashSeconds;
        SpawnParticles(bush.X, bush.Y + 30, BushHitColors, count: 10, speed: 110, life: 0.45f, isRound: true);
        if (bush.Hp > 0) return;
        bush.IsBushCleared = true;
        SpawnParticles(bush.X, bush.Y + 30, BushClearedColors, count: 26, speed: 170, riseSpeed: 70, gravity: 300, life: 0.8f, spread: 26, isRound: true);
        OnPure?.Invoke(bush); // This notifies the shrine to which the bush belongs.
    }

    private void HitTower(Hazard tower)
    {
        tower.Hp--;
        tower.FlashSecondsLeft = HitFlashSeconds;
        SpawnParticles(tower.X, tower.Y + 50, TowerHitSparkColors, count: 8, speed: 110, life: 0.4f);
        if (tower.Hp > 0) return;
        // While it is broken, the tower does nothing. After the repair, it begins with its turning beam.
        tower.RepairSecondsLeft = TowerBrokenSeconds;
        tower.State = "spin";
        SpawnParticles(tower.X, tower.Y + 40, TowerBreakSparkColors, count: 26, speed: 180, riseSpeed: 80, gravity: 300, life: 0.8f, spread: 30);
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
