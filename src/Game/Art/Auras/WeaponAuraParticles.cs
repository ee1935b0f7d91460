using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Particles;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Art.Auras;

/// <summary>Emits the particles of an aura along a blade, and calculates the present colour and strength of its light.</summary>
public sealed class WeaponAuraParticles
{
    private const float PxPerUnit = GameUnits.HtmlCellPx; // Design pixels per world unit. "Html" in a name means design pixels.
    private const float MaxDistanceFromBladePx = 4.9f;

    private string? kindName;
    /// <summary>Particles that each stream still has to emit, with the fraction that remains from earlier frames.</summary>
    private float[] idleParticlesDue = [], swingParticlesDue = [];

    public ParticleCloud Cloud { get; } = new();

    public AuraKind? Current { get; private set; }

    /// <summary>The age of the aura. It controls how the light pulses.</summary>
    public Instant Clock { get; private set; }

    /// <summary>Strength of the light, which varies around its normal value.</summary>
    public float Pulse => Current switch
    {
        null => 1,
        { IsFlickering: true } => 0.7f + 0.3f * Rand.Visuals.NextFraction,
        { Pulse: var (normal, amplitude, speed) } => normal + amplitude * Clock.GetWave(speed),
    };

    public Color GlowColor
    {
        get
        {
            if (Current == null) return Color.White;
            if (Current.IsRainbow) return Hsl(MathF.Round(Clock.GetWrappedDistance(speed: 16, period: 36)) * 10 % 360, saturation: 1, lightness: 0.62f);
            if (Current.AlternatingGlow is not { } second) return Current.Glow;
            // The progress goes from 0 to 1. Turn it into a value that goes from 0 to 1 and back to 0.
            var share = 1 - MathF.Abs(2 * Clock.GetCycleProgress(Current.GlowChangesPerSecond / 2) - 1);
            return Color.Lerp(Current.Glow, second, share);
        }
    }

    public void SetKind(string? name)
    {
        if (name == kindName) return;
        kindName = name;
        Current = AuraKinds.Get(name);
        idleParticlesDue = new float[Current?.IdleParticles.Length ?? 0];
        swingParticlesDue = new float[Current?.SwingParticles.Length ?? 0];
        Cloud.Clear();
    }

    /// <summary>Moves the particles and emits new ones between two points of the blade.</summary>
    public void Tick(float dt, Vector2 hilt, Vector2 tip, bool isSwinging)
    {
        Clock += dt;
        Cloud.Advance(dt);
        if (Current == null) return;
        // The sections are the parts of the blade that emit particles: 0 is the hilt, 1 the tip.
        EmitStreams(Current.IdleParticles, idleParticlesDue, dt, hilt, tip, bladeSection: (0.3f, 0.92f), isAttacking: false);
        if (isSwinging) EmitStreams(Current.SwingParticles, swingParticlesDue, dt, hilt, tip, bladeSection: (0.6f, 0.95f), isAttacking: true);
    }

    /// <summary>Emits particles at a position where the weapon has hit something.</summary>
    public void Burst(Vector2 position)
    {
        if (Current == null) return;
        foreach (var stream in Current.SwingParticles)
        {
            // Emit as many particles as a swing does in a sixth of a second. Rate is their number per second.
            var count = Math.Clamp((int)MathF.Round(stream.Rate / 6), min: 2, max: 10);
            for (var i = 0; i < count; i++)
                EmitParticle(stream, position + Rand.Visuals.NextPointInDisc() * (14 / PxPerUnit), isAttacking: true, Rand.Visuals.NextFloat(0, 360));
        }
        foreach (var stream in Current.HitParticles)
        {
            // Particles that don't move start exactly at the hit.
            var isStill = stream.ParticleKind is { SidewaysPxPerSecond: (0, 0), DownwardPxPerSecond: (0, 0), AlongBladePxPerSecond: null };
            // In these streams, Rate is the number of particles for each hit.
            var particlesPerHit = stream.Rate;
            for (var i = 0; i < particlesPerHit; i++)
            {
                var start = isStill ? position : position + Rand.Visuals.NextPointInDisc() * (8 / PxPerUnit);
                EmitParticle(stream, start, isAttacking: true, Rand.Visuals.NextFloat(0, 360));
            }
        }
    }

    /// <summary>Converts a colour from hue (in degrees), saturation and lightness (both 0 to 1).</summary>
    public static Color Hsl(float hue, float saturation, float lightness)
    {
        // The usual formula. The colour circle has 12 steps, on which each channel rises and falls once. Green and blue are shifted.
        var amplitude = saturation * MathF.Min(lightness, 1 - lightness);
        return new Color(GetChannel(0), GetChannel(8), GetChannel(4));

        float GetChannel(int shiftInSteps)
        {
            var hueStep = (shiftInSteps + hue / 30) % 12;
            return lightness - amplitude * Math.Clamp(MathF.Min(hueStep - 3, 9 - hueStep), -1, 1);
        }
    }

    /// <summary>Returns a colour that changes with time. It takes one unit of time from each colour to the next.</summary>
    public static Color Cycle(Color[] colors, float t)
    {
        t %= colors.Length;
        var i = (int)t;
        return Color.Lerp(colors[i % colors.Length], colors[(i + 1) % colors.Length], t - i);
    }

    private void EmitStreams(AuraStream[] streams, float[] particlesDue, float dt, Vector2 hilt, Vector2 tip,
        (float FromShare, float ToShare) bladeSection, bool isAttacking)
    {
        var blade = tip - hilt;
        var bladeDegrees = MathF.Atan2(blade.Y, blade.X) * 180 / MathF.PI;
        for (var i = 0; i < streams.Length; i++)
        {
            particlesDue[i] += streams[i].Rate * dt;
            while (particlesDue[i] >= 1)
            {
                var onBlade = hilt + blade * Rand.Visuals.NextFloat(bladeSection.FromShare, bladeSection.ToShare);
                var offsetRange = (-MaxDistanceFromBladePx, MaxDistanceFromBladePx);
                var offset = new Vector2(NextInRange(offsetRange), NextInRange(offsetRange)) / PxPerUnit;
                EmitParticle(streams[i], onBlade + offset, isAttacking, bladeDegrees);
                particlesDue[i]--;
            }
        }
    }

    private void EmitParticle(AuraStream stream, Vector2 position, bool isAttacking, float bladeDegrees)
    {
        var part = stream.ParticleKind;
        var width = NextInRange(part.BaseWidthPx) * part.WidthPerBaseWidth / PxPerUnit;
        Vector2 velocity;
        float rotation; // In degrees.
        if (part.AlongBladePxPerSecond is { } speedRange)
        {
            rotation = Rand.Visuals.NextFloat(-50, 50) + bladeDegrees;
            var (sin, cos) = MathF.SinCos(rotation * MathF.PI / 180);
            velocity = NextInRange(speedRange) * new Vector2(cos, sin);
        }
        else
        {
            var (sideways, upwards) = (NextInRange(part.SidewaysPxPerSecond), -NextInRange(part.DownwardPxPerSecond));
            velocity = isAttacking ? new Vector2(sideways * 1.8f, upwards * 1.3f) : new Vector2(sideways, upwards);
            rotation = ChooseRotationDegrees(part);
        }
        Cloud.Emit(part.Look, new Particle
        {
            Position = position,
            Velocity = velocity / PxPerUnit,
            Size = new Vector2(width, width * part.HeightPerWidth),
            Color = ChooseColor(stream),
            LifetimeSeconds = NextInRange(part.LifetimeSeconds),
            RotationDegrees = rotation,
            RotationDegreesPerSecond = Rand.Visuals.NextFloat(-part.MaxSpinRadiansPerSecond, part.MaxSpinRadiansPerSecond) * 180 / MathF.PI,
            SwaySign = Rand.Visuals.RollChance(0.5f) ? 1 : -1,
        });
    }

    private static float ChooseRotationDegrees(AuraPart part)
    {
        if (part.HeightPerWidth < 1) return 0;
        return part.Look.SwayTiltDegrees > 0 ? Rand.Visuals.NextFloat(-30, 30) : Rand.Visuals.NextFloat(0, 360);
    }

    private Color ChooseColor(AuraStream stream)
    {
        var part = stream.ParticleKind;
        if (stream.Palette.Length > 0) return stream.Palette[Rand.Visuals.NextInt(0, stream.Palette.Length)].Fade(part.Alpha);
        // Particles of dust and white ones ignore the alpha and are always opaque.
        return part.ColorRule switch
        {
            AuraTint.Glow => ChooseParticleGlowColor().Fade(part.Alpha),
            AuraTint.Twinkle => Rand.Visuals.RollChance(0.4f) ? Color.White : ChooseParticleGlowColor().Fade(part.Alpha),
            AuraTint.Rainbow => GetRandomRainbowColor().Fade(part.Alpha),
            AuraTint.Mist => Color.FromBytes(215, 240, 255).Fade(part.Alpha),
            AuraTint.Dust => Rand.Visuals.RollChance(0.5f) ? Color.White : Color.FromBytes(191, 233, 255),
            _ => Color.White,
        };
    }

    private Color ChooseParticleGlowColor() => Current!.IsRainbow ? GetRandomRainbowColor() : GlowColor;

    private Color GetRandomRainbowColor() =>
        Hsl(hue: (Clock.GetWrappedDistance(speed: 220, period: 360) + Rand.Visuals.NextFloat(0, 140)) % 360, saturation: 1, lightness: 0.62f);

    private static float NextInRange((float Min, float Max) range) => Rand.Visuals.NextFloat(range.Min, range.Max);
}
