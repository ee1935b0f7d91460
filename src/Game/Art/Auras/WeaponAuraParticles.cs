using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Particles;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Art.Auras;

/// <summary>Scatters the particles of one aura along a blade, and knows its present light.</summary>
public sealed class WeaponAuraParticles
{
    private const float CellPx = GameUnits.HtmlCellPx;
    private const float Jitter = 4.9f;

    private string? kindName;
    private float[] idle = [], swing = [];

    public ParticleCloud Cloud { get; } = new();

    /// <summary>Null for none.</summary>
    public AuraKind? Current { get; private set; }

    /// <summary>The time that it has shone.</summary>
    public Instant Clock { get; private set; }

    /// <summary>The light's breath, around 1.</summary>
    public float Pulse => Current switch
    {
        null => 1,
        { Flickers: true } => 0.7f + 0.3f * Rand.Looks.NextShare,
        { Pulse: var (from, amp, speed) } => from + amp * Clock.GetWave(speed),
    };

    public Color GlowColor
    {
        get
        {
            if (Current == null) return Color.White;
            if (Current.Rainbow) return Hsl(MathF.Round(Clock.GetWrappedDistance(16, 36)) * 10 % 360, 1, 0.62f);
            if (Current.Glow2 is not { } other) return Current.Glow;
            return Color.Lerp(Current.Glow, other, 1 - MathF.Abs(2 * Clock.GetCycleProgress(Current.GlowCycle / 2) - 1));
        }
    }

    /// <summary>What flies about goes with the old kind.</summary>
    public void SetKind(string? name)
    {
        if (name == kindName) return;
        kindName = name;
        Current = AuraKinds.Get(name);
        idle = new float[Current?.Idle.Length ?? 0];
        swing = new float[Current?.Swing.Length ?? 0];
        Cloud.Clear();
    }

    public void Tick(float dt, Vector2 hilt, Vector2 tip, bool swinging)
    {
        Clock += dt;
        Cloud.Step(dt);
        if (Current == null) return;
        var along = tip - hilt;
        var aim = MathF.Atan2(along.Y, along.X) * 180 / MathF.PI;
        Stream(Current.Idle, idle, dt, hilt, along, (0.3f, 0.92f), fast: false, aim);
        if (swinging) Stream(Current.Swing, swing, dt, hilt, along, (0.6f, 0.95f), fast: true, aim);
    }

    /// <summary>Something was hit there.</summary>
    public void Burst(Vector2 p)
    {
        if (Current == null) return;
        foreach (var stream in Current.Swing)
        {
            var n = Math.Min((int)MathF.Round(stream.Rate / 6), 10);
            for (var i = n < 3 ? 2 : n; i > 0; i--) Emit(stream, p + Rand.Looks.NextPointInDisc() * (14 / CellPx), fast: true, Rand.Looks.NextFloat(0, 360));
        }
        foreach (var stream in Current.Hit)
        {
            var still = stream.Part is { Vx: (0, 0), Vy: (0, 0) };
            for (var i = 0; i < stream.Rate; i++)
                Emit(stream, still ? p : p + Rand.Looks.NextPointInDisc() * (8 / CellPx), fast: true, Rand.Looks.NextFloat(0, 360));
        }
    }

    /// <param name="h">In degrees.</param>
    public static Color Hsl(float h, float s, float l)
    {
        var a = s * MathF.Min(l, 1 - l);
        return new Color(Channel(0), Channel(8), Channel(4));

        float Channel(int n)
        {
            var k = (n + h / 30) % 12;
            return l - a * MathF.Max(-1, MathF.Min(MathF.Min(k - 3, 9 - k), 1));
        }
    }

    /// <summary>Goes through the colours, one a unit of time, and begins again.</summary>
    public static Color Cycle(Color[] colors, float t)
    {
        t %= colors.Length;
        var i = (int)t;
        return Color.Lerp(colors[i % colors.Length], colors[(i + 1) % colors.Length], t - i);
    }

    private void Stream(AuraStream[] streams, float[] due, float dt, Vector2 hilt, Vector2 along, (float From, float To) part, bool fast, float aim)
    {
        for (var i = 0; i < streams.Length; i++)
        {
            for (due[i] += streams[i].Rate * dt; due[i] >= 1; due[i]--)
            {
                var on = hilt + along * Rand.Looks.NextFloat(part.From, part.To);
                var off = new Vector2(Rand.Looks.NextFloat(-Jitter, Jitter), Rand.Looks.NextFloat(-Jitter, Jitter)) / CellPx;
                Emit(streams[i], on + off, fast, aim);
            }
        }
    }

    private void Emit(AuraStream stream, Vector2 at, bool fast, float aim)
    {
        var part = stream.Part;
        var size = Random(part.Size) * part.Times / CellPx;
        Vector2 speed;
        float turn;
        if (part.Aims)
        {
            var way = Rand.Looks.NextFloat(-50, 50) + aim;
            var (sin, cos) = MathF.SinCos(way * MathF.PI / 180);
            (speed, turn) = (Random(part.Vy) * new Vector2(cos, sin), way);
        }
        else
        {
            speed = new Vector2(Random(part.Vx) * (fast ? 1.8f : 1), -Random(part.Vy) * (fast ? 1.3f : 1));
            turn = part.Flat < 1 ? 0 : part.Look.Tilt > 0 ? Rand.Looks.NextFloat(-30, 30) : Rand.Looks.NextFloat(0, 360);
        }
        Cloud.Emit(part.Look, new Particle
        {
            At = at,
            Speed = speed / CellPx,
            Size = new Vector2(size, size * part.Flat),
            Color = StartColor(stream),
            Life = Random(part.Life),
            Turn = turn,
            Spin = Rand.Looks.NextFloat(-part.Spin, part.Spin) * 180 / MathF.PI,
            Side = Rand.Looks.RollChance(0.5f) ? 1 : -1,
        });
    }

    private Color StartColor(AuraStream stream)
    {
        var part = stream.Part;
        if (stream.Palette.Length > 0) return stream.Palette[Rand.Looks.NextInt(0, stream.Palette.Length)].Fade(part.Alpha);
        return part.Tint switch
        {
            AuraTint.Glow => Light().Fade(part.Alpha),
            AuraTint.Twinkle => Rand.Looks.RollChance(0.4f) ? Color.White : Light().Fade(part.Alpha),
            AuraTint.Rainbow => Rainbow().Fade(part.Alpha),
            AuraTint.Mist => Color.FromBytes(215, 240, 255).Fade(part.Alpha),
            AuraTint.Dust => Rand.Looks.RollChance(0.5f) ? Color.White : Color.FromBytes(191, 233, 255),
            _ => Color.White,
        };
    }

    private Color Light() => Current!.Rainbow ? Rainbow() : GlowColor;

    private Color Rainbow() => Hsl((Clock.GetWrappedDistance(220, 360) + Rand.Looks.NextFloat(0, 140)) % 360, 1, 0.62f);

    private static float Random((float Min, float Max) range) => Rand.Looks.NextFloat(range.Min, range.Max);
}
