using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Crystal;

/// <summary>An altar that jumps to another pedestal after every third hit. Crystals burst from the ground where it stood.</summary>
internal sealed class JumpAltar(FieldShrines shrines, GameField field, FieldShrineMaps.Map map) : Altar(shrines, field, map, 9)
{
    private const int HitsUntilJump = 3;
    /// <summary>Seconds from the start of a jump until the altar appears on its new pedestal, and until it can be hit again.</summary>
    private const float AppearSeconds = 0.8f, JumpSeconds = 1.1f;
    /// <summary>When crystals burst out of the ground, and when they are gone. In seconds since their warning appeared.</summary>
    private const float SpikeWarnSeconds = 0.6f, SpikeLifetimeSeconds = 1.8f;
    private const float SpikeRadiusCells = 1.6f;
    private const float SpikeDamage = 12;

    private static readonly Color SpikeFillColor = new(0.863f, 0.627f, 1), SpikeRimColor = new(1, 0.784f, 1),
        JumpLightColor = new(0.902f, 0.784f, 1);

    /// <summary>Positions of the crystals in one burst, from back to front.</summary>
    private static readonly (Vector2 Offset, bool Flip)[] CrystalOffsetsFromSpikeCenter =
        [.. CreateCrystalRing(count: 9, radius: 65, firstAngle: 0).Concat(CreateCrystalRing(count: 15, 125, 0.2f)).OrderByDescending(static c => c.Offset.Y)];

    private readonly List<Spike> spikes = [];
    private int pedestalIndex, hitsSinceJump;
    private Jump? jump;

    public override bool CanHit => base.CanHit && jump == null;

    protected override Vector2 Position => Map.P(FieldShrineMaps.AltarPeds[pedestalIndex]);

    public override void RestartFromBeginning()
    {
        base.RestartFromBeginning();
        (pedestalIndex, hitsSinceJump) = (0, 0);
    }

    protected override (string Monster, Vector2[] Positions) Escort => ("Crayfish", [new(3.2f, 8.2f), new(11.8f, 8.2f)]);

    protected override void OnHit()
    {
        hitsSinceJump++;
        if (hitsSinceJump < HitsUntilJump) return;
        hitsSinceJump = 0;
        // Choose any pedestal except the present one.
        var targetPedestal = (pedestalIndex + Rand.Gameplay.NextInt(1, FieldShrineMaps.AltarPeds.Length)) % FieldShrineMaps.AltarPeds.Length;
        jump = new Jump(Position, targetPedestal);
        spikes.Add(new Spike(Position)); // Crystals burst from the ground where the altar stood.
        GameSfx.Play("magic", volume: 0.8f);
    }

    protected override void UpdateFight(float dt)
    {
        if (jump != null) UpdateJump(jump, dt);
        UpdateSpikes(dt);
    }

    private void UpdateJump(Jump currentJump, float dt)
    {
        currentJump.SecondsSinceJumpBegan += dt;
        // In the middle of the jump, the altar disappears from its old pedestal and appears on the new one with a flash.
        if (currentJump.SecondsSinceJumpBegan >= AppearSeconds && pedestalIndex != currentJump.TargetPedestalIndex)
        {
            pedestalIndex = currentJump.TargetPedestalIndex;
            FlashSecondsLeft = 0.2f;
        }
        if (currentJump.SecondsSinceJumpBegan >= JumpSeconds) jump = null;
    }

    private void UpdateSpikes(float dt)
    {
        for (var i = spikes.Count - 1; i >= 0; i--)
        {
            var spike = spikes[i];
            spike.SecondsSinceWarning += dt;
            if (spike.SecondsSinceWarning >= SpikeWarnSeconds && !spike.HasErupted)
            {
                spike.HasErupted = true;
                FieldFx.Shake(seconds: 0.12f);
                SpawnBurst(spike.Position + new Vector2(0, 0.3f), SparkColor, count: 12);
                HurtHeroWithin(spike.Position, SpikeRadiusCells, SpikeDamage);
            }
            if (spike.SecondsSinceWarning >= SpikeLifetimeSeconds) spikes.RemoveAt(i);
        }
    }

    protected override void EndFight()
    {
        spikes.Clear();
        jump = null;
    }

    /// <summary>Each square shows a hit point. Those that are left until the next jump are bright.</summary>
    protected override bool IsHpSquareLostBeforeJump(int squareIndex) => squareIndex / HitsUntilJump == (Hp - 1) / HitsUntilJump;

    protected override void DrawGround(BossPaint painter)
    {
        for (var i = 0; i < FieldShrineMaps.AltarPeds.Length; i++)
        {
            // DrawBody draws the pedestal on which the altar stands.
            if (i == pedestalIndex) continue;
            // P converts a spot of the altar's map to a position in the world.
            var at = Map.P(FieldShrineMaps.AltarPeds[i]) * PxPerCell;
            var layer = painter.Actor(at.X, at.Y);
            DrawPedestal(layer, at.X, at.Y);
            // Light marks the pedestal to which the altar is jumping.
            if (jump?.TargetPedestalIndex == i) layer.DrawGlow(at.X, at.Y + 30, radius: 90, JumpLightColor, 0.5f);
        }
        // Violet circles warn of the places where spikes will grow out of the ground.
        foreach (var spike in spikes)
        {
            if (spike.HasErupted) continue;
            var (x, y, r) = (spike.Position.X * PxPerCell, spike.Position.Y * PxPerCell, SpikeRadiusCells * PxPerCell);
            painter.Floor.Zone(x, y, innerRadius: 0, r, SpikeFillColor.WithAlpha(0.15f + 0.25f * spike.SecondsSinceWarning / SpikeWarnSeconds));
            painter.Floor.StrokeZone(x, y, r, 5, SpikeRimColor.WithAlpha(0.5f + 0.4f * Time.GetWave(radiansPerSecond: 30)));
        }
    }

    protected override void DrawBody(BossPaint.Layer layer, float x, float y)
    {
        // Before and after a jump, and as soon as the altar has appeared on its new pedestal, it looks like the other altars.
        if (jump == null || pedestalIndex == jump.TargetPedestalIndex)
        {
            base.DrawBody(layer, x, y);
            return;
        }
        // The altar fades out on its old pedestal until it appears on the new one.
        var opacity = 1 - jump.SecondsSinceJumpBegan / AppearSeconds;
        DrawPedestal(layer, x, y);
        layer.DrawStandingSprite(SpriteName, fallback: "altar", x, y, opacity);
        layer.DrawGlow(x, y + 0.52f * SpriteHeightPx, radius: 160, PaleColor, 0.6f * opacity);
    }

    protected override void DrawFightOverlay(BossPaint.Layer over)
    {
        foreach (var spike in spikes)
        {
            // After the warning, the crystals grow to their full size within a seventh of a second. They fade in their last half second.
            var grown = MathF.Min(1, 7 * (spike.SecondsSinceWarning - SpikeWarnSeconds));
            if (grown <= 0.05f) continue;
            var opacity = 2 * (SpikeLifetimeSeconds - spike.SecondsSinceWarning);
            foreach (var (offset, flip) in CrystalOffsetsFromSpikeCenter)
            {
                var (x, y) = (spike.Position.X * PxPerCell + offset.X, spike.Position.Y * PxPerCell + offset.Y);
                over.DrawStandingSprite("Field/crystal-altar-spike", fallback: "cspike", x, y, opacity, scale: grown, flip: flip);
            }
        }
        // During half a second of the altar's jump to another pedestal, a light flies there ahead of it, in an arc.
        if (jump is not { SecondsSinceJumpBegan: >= 0.5f and < 1 }) return;
        var progress = 2 * (jump.SecondsSinceJumpBegan - 0.5f);
        var at = (Vector2.Lerp(jump.StartPosition, Map.P(FieldShrineMaps.AltarPeds[jump.TargetPedestalIndex]), progress) + new Vector2(0, 1.2f)) * PxPerCell;
        at.Y += 120 * MathF.Sin(MathF.PI * progress);
        over.DrawGlow(at.X, at.Y, radius: 110, JumpLightColor, 0.7f);
        over.DrawRect(SnapToArtPixel(at.X) - 10, SnapToArtPixel(at.Y) - 10, 20, 20, Color.White);
    }

    private static void DrawPedestal(BossPaint.Layer layer, float x, float y) =>
        layer.DrawStandingSprite("Field/crystal-altar-ped", fallback: "altar-ped", x, y);

    /// <summary>Returns positions around a point. The radius is in design pixels, and the first angle is in radians.</summary>
    private static IEnumerable<(Vector2 Offset, bool Flip)> CreateCrystalRing(int count, float radius, float firstAngle)
    {
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(firstAngle + MathF.Tau * i / count);
            yield return (new Vector2(radius * cos, radius * GameUnits.GroundYScale * sin), i % 2 == 1);
        }
    }

    private sealed class Jump(Vector2 from, int targetPedestal)
    {
        public float SecondsSinceJumpBegan;
        public Vector2 StartPosition => from;
        public int TargetPedestalIndex => targetPedestal;
    }

    private sealed class Spike(Vector2 at)
    {
        public float SecondsSinceWarning;
        public bool HasErupted;
        public Vector2 Position => at;
    }
}
