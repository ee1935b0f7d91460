using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Particles;
using Lampwarren.Game.Core;
using static Lampwarren.Game.Art.Auras.AuraShape;
using static Lampwarren.Game.Art.Auras.AuraTint;

namespace Lampwarren.Game.Art.Auras;

/// <summary>All particles of all auras.</summary>
public static class AuraParts
{
    private static readonly Ramp Glints = new(0, 0.29f, 0.5f, 1, 1, 0.29f), Shines = new(0, 0.33f, 0.5f, 1, 1, 0.33f);

    private static readonly Ramp Blinking = new(0, 1, 0.15f, 0.35f, 0.3f, 0.95f, 0.48f, 0.3f, 0.65f, 0.7f, 0.82f, 0.2f, 1, 0),
        Embering = new(0, 1, 1, 0), Flaming = new(0, 0.8f, 0.5f, 0.4f, 1, 0),
        InAndOut = new(0, 0, 0.25f, 0.71f, 0.5f, 1, 0.75f, 0.71f, 1, 0), Out = new(0, 1, 0.33f, 1, 1, 0);

    private static readonly Color[] EmberHeat = [Color.FromBytes(255, 170, 60), Color.FromBytes(255, 90, 60)],
        FlameHeat = [Color.FromBytes(255, 240, 180), Color.FromBytes(255, 135, 65), Color.FromBytes(255, 70, 40)];

    private static readonly Dictionary<string, AuraPart> All = new()
    {
        //                      shape    tint     speed across  speed down    seconds        size
        ["mist"]     = New(Soft,    Mist,    (-18, 18), (10, 26),    (1.1f, 1.6f),  (7, 11),      light: false, flat: 0.55f, alpha: 0.5f,
                           curve: new(0, 1, 1, 2.6f), height: new(0, 1, 1, 1.27f)),
        ["dust"]     = New(Diamond, Dust,    (-10, 10), (6, 22),     (0.8f, 1.4f),  (1.4f, 2.6f), times: 2.8f, fadesIn: false),
        ["glint"]    = New(Star,    Twinkle, (0, 0),    (0, 0),      (0.35f, 0.55f), (5, 8),      times: 2.8f, curve: Glints),
        ["gemdust"]  = New(Diamond, Glow,    (-14, 14), (-22, -4),   (0.6f, 1),     (1.6f, 3),    times: 3, spin: 4),
        ["flake"]    = New(Flake,   White,   (-36, 36), (13, 49),    (0.9f, 1.4f),  (4, 7.3f),    light: false, times: 2.4f, spin: 3, fadesIn: false),
        ["aura"]     = New(Soft,    Glow,    (-13, 13), (-49, -19),  (0.6f, 1),     (8, 15),      alpha: 0.35f, curve: new(0, 1, 1, 2)),
        ["twinkle"]  = New(Star,    Twinkle, (-19, 19), (-32, 6),    (0.45f, 0.8f), (4.9f, 9.7f), times: 2.8f, spin: 0.6f, curve: Glints),
        ["flame"]    = New(Soft,    Flame,   (-23, 23), (-154, -89), (0.3f, 0.5f),  (8, 13),      fadesIn: false, curve: new(0, 1, 1, 0.4f)),
        ["ember"]    = New(Dot,     Ember,   (-41, 41), (-130, -57), (0.6f, 1),     (1.9f, 3.6f), fadesIn: false, noise: 0.6f),
        ["prism"]    = New(Star,    Rainbow, (-49, 49), (-97, -16),  (0.5f, 0.9f),  (4.9f, 9.7f), times: 3, spin: 0.8f, curve: Shines),
        ["sundust"]  = New(Diamond, Glow,    (-12, 12), (-46, -18),  (0.7f, 1.1f),  (2.2f, 3.8f), times: 2.8f, spin: 4),
        ["ray"]      = New(Ray,     Glow,    (0, 0),    (20, 40),    (0.22f, 0.36f), (14, 26),    times: 1, flat: 0.14f, fadesIn: false, aims: true,
                           curve: new(0, 0.4f, 1, 1.4f), height: new(0, 1, 1, 0.5f)),
        ["stardust"] = New(Star,    Glow,    (-9, 9),   (-8, 10),    (1, 1.5f),     (4.3f, 7.4f), times: 2.8f, spin: 0.4f, fadesIn: false, blinks: true,
                           curve: new(0, 0.5f, 0.5f, 1, 1, 0.5f)),
        ["feather"]  = New(Feather, Glow,    (-6, 6),   (8, 18),     (1.6f, 2.2f),  (5, 8),       light: false, times: 2.4f, fadesIn: false, sway: 26, tilt: 25),
        ["halostar"] = New(Star,    Glow,    (-40, 40), (-80, -10),  (0.5f, 0.9f),  (4.9f, 9.7f), times: 3, spin: 0.8f, curve: Shines),
        ["halo"]     = New(Ring,    Glow,    (0, 0),    (0, 0),      (0.45f, 0.5f), (64, 68),     times: 1, fadesIn: false, curve: new(0, 0.18f, 0.4f, 0.8f, 1, 1)),
        ["halo2"]    = New(Ring,    Glow,    (0, 0),    (0, 0),      (0.5f, 0.55f), (46, 50),     times: 1, fadesIn: false, curve: new(0, 0.15f, 0.45f, 0.8f, 1, 1)),
        ["bigstar"]  = New(Star,    Glow,    (0, 0),    (0, 0),      (0.42f, 0.42f), (24, 24),    times: 2.8f, curve: new(0, 0.3f, 0.5f, 1, 1, 0.3f)),
        ["bigglow"]  = New(Soft,    Glow,    (0, 0),    (0, 0),      (0.42f, 0.42f), (26, 26),    alpha: 0.45f, curve: new(0, 0.6f, 1, 1.6f)),
    };

    public static AuraPart? Get(string name) => All.GetValueOrDefault(name);

    private static AuraPart New(AuraShape shape, AuraTint tint, (float, float) vx, (float, float) vy, (float, float) life, (float, float) size,
        bool light = true, float times = 2, float flat = 1, float alpha = 1, float spin = 0, bool fadesIn = true, bool blinks = false,
        bool aims = false, float noise = 0, float sway = 0, float tilt = 0, Ramp? curve = null, Ramp? height = null) => new()
    {
        Shape = shape, Tint = tint, Vx = vx, Vy = vy, Life = life, Size = size,
        Times = times, Flat = flat, Alpha = alpha, Spin = spin, FadesIn = fadesIn, Blinks = blinks, Aims = aims,
        Look = new ParticleLook
        {
            Picture = dots => AuraShapes.Get(shape, dots),
            Crisp = AuraShapes.Crisp(shape),
            Light = light,
            Width = curve ?? ParticleLook.Same,
            Height = height ?? curve ?? ParticleLook.Same,
            Heat = tint switch { Ember => EmberHeat, Flame => FlameHeat, _ => [] },
            Alpha = tint == Dust || blinks ? Blinking : tint == Ember ? Embering : tint == Flame ? Flaming : fadesIn ? InAndOut : Out,
            Noise = noise,
            Sway = GameUnits.HtmlPxToUnits(sway),
            SwayCycles = 1.5f,
            Tilt = tilt,
        },
    };
}
