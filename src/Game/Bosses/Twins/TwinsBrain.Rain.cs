using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Twins;

// The rain of fire of the enraged dragon. It flies up, and drops of fire fall everywhere except on a few green spots, where the hero is safe. Then
// the dragon lands and sends out two shock waves.
public sealed partial class TwinsBrain
{
    private const float DragonHeightInRainPx = 341;
    private const float SafeSpotRadiusPx = 127;
    private const float RainDropIntervalSeconds = 0.1f;
    private const float RainWarningSeconds = 0.7f;
    private const float RainDropHitRadiusPx = 91;
    private const float RainDamageFactor = 0.8f;
    private const float RainFallSeconds = 0.3f;
    private const float ShockDamageFactor = 1;

    /// <summary>Radii of the two shock waves. The first hits the area around the dragon, the second everything outside of it.</summary>
    private static readonly (float R0, float R1)[] ShockRadii = [(0, 308), (308, 3245)];

    private static readonly Color SafeFillColor = SafeColor.WithAlpha(0.4f), SafeEdgeColor = C("#bff5c6"),
        ShockColor = C("#ff9a5a"), WaveColor = C("#fff1d6");

    private float secondsUntilNextRainDrop;
    private int nextShockIndex;

    private void BeginFireRain()
    {
        Dragon.SetState("rainUp", seconds: 0.6f);
        Dragon.Play("Move", speed: 1.6f);
        GameSfx.Play("bigFlap");
        // The safe spots are at least this far away from the edges of the arena and from each other.
        const float MarginPx = 97, LowerMarginPx = 65, MinGapPx = 357;
        attacks.SafeSpots.Clear();
        AddRandomSpots(attacks.SafeSpots, Tuning.SafeSpotCount, MinGapPx, tries: 200, static () =>
            new Vector2(Rand(Area.Left + MarginPx, Area.Right - MarginPx), Rand(Area.Bottom + LowerMarginPx, Area.Top - MarginPx)));
    }

    private void RaiseDragonForRain(float dt)
    {
        MoveToHeight(Dragon, DragonHeightInRainPx, dt);
        Dragon.Position = Vector2.Lerp(Dragon.Position, ArenaCenter, MathF.Min(4 * dt, 1));
        if (Dragon.StateSecondsLeft > 0) return;
        Dragon.SetState("rain", Tuning.RainSeconds);
        secondsUntilNextRainDrop = 0;
    }

    private void UpdateFireRain(float dt)
    {
        Dragon.Z = DragonHeightInRainPx;
        // The safe spots disappear when the dragon lands, GlideSeconds after the end of this state. Begin no drop that would land later.
        const float MinSecondsLeftForDrop = RainWarningSeconds - GlideSeconds;
        secondsUntilNextRainDrop -= dt;
        while (secondsUntilNextRainDrop <= 0 && Dragon.StateSecondsLeft > MinSecondsLeftForDrop)
        {
            secondsUntilNextRainDrop += RainDropIntervalSeconds;
            AddRainDrop();
        }
        if (Dragon.StateSecondsLeft <= 0) BeginGlide("rainDown");
    }

    private void AddRainDrop()
    {
        for (var tries = 0; tries < 20; tries++)
        {
            var spot = PickSpotInside(Area, edgeX: 0, edgeY: 0);
            // A drop may cover the edge of a safe spot, because it doesn't hit a hero who is there.
            if (!IsFarFromAll(attacks.SafeSpots, spot, 0.6f * RainDropHitRadiusPx + SafeSpotRadiusPx)) continue;
            attacks.RainDrops.Add(new RainDrop { Position = spot });
            return;
        }
    }

    private void UpdateRainDrops(float dt)
    {
        foreach (ref var drop in CollectionsMarshal.AsSpan(attacks.RainDrops))
        {
            drop.Age += dt;
            if (drop.HasLanded || drop.Age < RainWarningSeconds) continue;
            drop.HasLanded = true;
            if (RandForVisuals(0, 1) < 0.3f) Boss.Puff(drop.Position.X, drop.Position.Y, size: 81, life: 0.35f);
            GameSfx.Play("fireDrop", volume: 0.7f);
            if (!IsHeroOnSafeSpot()) HitHero(Dragon, drop.ImpactArea, RainDamageFactor);
        }
        attacks.RainDrops.RemoveAll(static d => d.HasLanded);
    }

    private bool IsHeroOnSafeSpot()
    {
        foreach (var spot in attacks.SafeSpots)
            if (IsHeroIn(GetSafeArea(spot))) return true;
        return false;
    }

    private static Ring GetSafeArea(Vector2 spot) => new(spot, 0, SafeSpotRadiusPx - HalfHeroFootRadiusPx);

    private void BeginShockWaves()
    {
        attacks.SafeSpots.Clear();
        Dragon.SetState("shock", Tuning.ShockWarningSeconds);
        nextShockIndex = 0;
        Dragon.Play("Idle");
    }

    private Ring NextShockArea => new(Dragon.Position, ShockRadii[nextShockIndex].R0, ShockRadii[nextShockIndex].R1);

    private void SendShockWaveWhenDue()
    {
        const float MaxPaintedRadius = 1136;
        if (Dragon.StateSecondsLeft > 0) return;
        var area = NextShockArea;
        Boss.Shake(strength: 0.3f);
        GameSfx.Play("shockwave");
        groundEffects.Rings.Add(new RingEffect
        {
            Position = Dragon.Position, LifetimeSeconds = 0.45f, InnerRadiusPx = area.R0, OuterRadiusPx = MathF.Min(area.R1, MaxPaintedRadius),
                Color = ShockColor,
            IsOnGround = true,
        });
        HitHero(Dragon, area, ShockDamageFactor);
        nextShockIndex++;
        if (nextShockIndex < ShockRadii.Length) Dragon.StateSecondsLeft = Tuning.ShockWarningSeconds;
        else BeginDragonRest(1.4f);
    }

    private void PaintSafeSpots(BossPaint.Layer layer)
    {
        foreach (var spot in attacks.SafeSpots)
        {
            GetSafeArea(spot).Fill(layer, SafeFillColor);
            GetSafeArea(spot).DashOutline(layer, 4.9f, SafeEdgeColor);
        }
    }

    private void PaintRainWarnings(BossPaint.Layer layer)
    {
        foreach (var drop in attacks.RainDrops) PaintImpactWarning(layer, drop.ImpactArea, drop.Age / RainWarningSeconds);
    }

    private void PaintShockWarning(BossPaint.Layer layer)
    {
        if (!Dragon.Dead && Dragon.State == "shock") PaintWarning(layer, NextShockArea, 1 - Dragon.StateSecondsLeft / Tuning.ShockWarningSeconds);
    }

    private struct RainDrop
    {
        public Vector2 Position;
        public float Age;
        public bool HasLanded;

        public readonly Disc ImpactArea => new(Position, RainDropHitRadiusPx);
    }
}
