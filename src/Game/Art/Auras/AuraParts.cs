/*
 * Builds a fixed table of particle kinds: how each one moves, how large it gets, how long it lives
 * and how it is drawn. Create turns a row into an AuraPart, whose ranges WeaponAuraParticles rolls
 * for each particle, and a ParticleLook, which it hands to the particle cloud. The look holds no
 * sprite, only a function that asks AuraShapes for one by pixel width. The table is filled during
 * static initialisation, in the order of the text, so the ramps and colours that Create reads must
 * stay above it.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Particles;
using Lampwarren.Game.Core;
using static Lampwarren.Game.Art.Auras.AuraShape;
using static Lampwarren.Game.Art.Auras.AuraTint;

namespace Lampwarren.Game.Art.Auras;

/// <summary>The kinds of particles that auras consist of, by name.</summary>
public static class AuraParts
{
    // How size, opacity and colour change over a particle's life. Ramps are pairs of a time, from 0 to 1, and a value.
    private static readonly Ramp GlintSize = new(0, 0.29f, 0.5f, 1, 1, 0.29f), ShineSize = new(0, 0.33f, 0.5f, 1, 1, 0.33f);

    /// <summary>
    /// Every ramp ends at 0, so that a particle has faded out when its life ends instead of
    /// vanishing abruptly. BlinkAlpha recovers twice on the way, to 0.95 and then to 0.7.
    /// FadeInAndOutAlpha follows half a sine wave (0.71 is about the sine of 45 degrees), and
    /// FadeOutAlpha stays full for the first third. Create checks for dust and blinking first, then
    /// for embers and flames, so shouldFadeIn only decides for the remaining kinds.
    /// </summary>
    private static readonly Ramp BlinkAlpha = new(0, 1, 0.15f, 0.35f, 0.3f, 0.95f, 0.48f, 0.3f, 0.65f, 0.7f, 0.82f, 0.2f, 1, 0),
        EmberAlpha = new(0, 1, 1, 0), FlameAlpha = new(0, 0.8f, 0.5f, 0.4f, 1, 0),
        FadeInAndOutAlpha = new(0, 0, 0.25f, 0.71f, 0.5f, 1, 0.75f, 0.71f, 1, 0), FadeOutAlpha = new(0, 1, 0.33f, 1, 1, 0);

    /// <summary>
    /// Embers and flames change colour as they age, so their colours belong to the look.
    /// WeaponAuraParticles gives them plain white when their stream has no palette. All other tints
    /// have an empty list here and get their colour when they are emitted.
    /// </summary>
    private static readonly Color[] EmberColors = [Color.FromBytes(255, 170, 60), Color.FromBytes(255, 90, 60)],
        FlameColors = [Color.FromBytes(255, 240, 180), Color.FromBytes(255, 135, 65), Color.FromBytes(255, 70, 40)];

    /// <summary>
    /// Positive y points down, so a flame with (-154, -89) rises at 89 to 154 pixels per second,
    /// and 1.3 times as fast in an attack. The size is multiplied by sizeFactor: dust is 1.4 to 2.6
    /// times 2.8, about 3.9 to 7.3 pixels wide. A kind with speedAlongBlade ignores both velocity
    /// columns. One with zero velocities and no such speed starts exactly at the hit when it is in
    /// HitParticles, which keeps halos centred. Without heightOverLife the height follows
    /// widthOverLife, so the particle keeps its proportions.
    /// </summary>
    private static readonly Dictionary<string, AuraPart> All = new()
    {
        //                    shape    tint     velocity x  velocity y   lifetime        size
        ["mist"]     = Create(Soft,    Mist,    (-18, 18),  (10, 26),    (1.1f, 1.6f),   (7, 11),
            isAdditive: false, heightFactor: 0.55f, alpha: 0.5f, widthOverLife: new(0, 1, 1, 2.6f), heightOverLife: new(0, 1, 1, 1.27f)),
        ["dust"]     = Create(Diamond, Dust,    (-10, 10),  (6, 22),     (0.8f, 1.4f),   (1.4f, 2.6f), sizeFactor: 2.8f, shouldFadeIn: false),
        ["glint"]    = Create(Star,    Twinkle, (0, 0),     (0, 0),      (0.35f, 0.55f), (5, 8), sizeFactor: 2.8f, widthOverLife: GlintSize),
        ["gemdust"]  = Create(Diamond, Glow,    (-14, 14),  (-22, -4),   (0.6f, 1),      (1.6f, 3), sizeFactor: 3, spin: 4),
        ["flake"]    = Create(Flake,   White,   (-36, 36),  (13, 49),    (0.9f, 1.4f),   (4, 7.3f),
            isAdditive: false, sizeFactor: 2.4f, spin: 3, shouldFadeIn: false),
        ["aura"]     = Create(Soft,    Glow,    (-13, 13),  (-49, -19),  (0.6f, 1),      (8, 15), alpha: 0.35f, widthOverLife: new(0, 1, 1, 2)),
        ["twinkle"]  = Create(Star,    Twinkle, (-19, 19),  (-32, 6),    (0.45f, 0.8f),  (4.9f, 9.7f), sizeFactor: 2.8f, spin: 0.6f, widthOverLife: GlintSize),
        ["flame"]    = Create(Soft,    Flame,   (-23, 23),  (-154, -89), (0.3f, 0.5f),   (8, 13), shouldFadeIn: false, widthOverLife: new(0, 1, 1, 0.4f)),
        ["ember"]    = Create(Dot,     Ember,   (-41, 41),  (-130, -57), (0.6f, 1),      (1.9f, 3.6f), shouldFadeIn: false, driftSpeed: 0.6f),
        ["prism"]    = Create(Star,    Rainbow, (-49, 49),  (-97, -16),  (0.5f, 0.9f),   (4.9f, 9.7f), sizeFactor: 3, spin: 0.8f, widthOverLife: ShineSize),
        ["sundust"]  = Create(Diamond, Glow,    (-12, 12),  (-46, -18),  (0.7f, 1.1f),   (2.2f, 3.8f), sizeFactor: 2.8f, spin: 4),
        ["ray"]      = Create(Ray,     Glow,    (0, 0),     (0, 0),      (0.22f, 0.36f), (14, 26),
            sizeFactor: 1, heightFactor: 0.14f, shouldFadeIn: false, speedAlongBlade: (20, 40),
            widthOverLife: new(0, 0.4f, 1, 1.4f), heightOverLife: new(0, 1, 1, 0.5f)),
        ["stardust"] = Create(Star,    Glow,    (-9, 9),    (-8, 10),    (1, 1.5f),      (4.3f, 7.4f),
            sizeFactor: 2.8f, spin: 0.4f, shouldFadeIn: false, isBlinking: true, widthOverLife: new(0, 0.5f, 0.5f, 1, 1, 0.5f)),
        ["feather"]  = Create(Feather, Glow,    (-6, 6),    (8, 18),     (1.6f, 2.2f),   (5, 8),
            isAdditive: false, sizeFactor: 2.4f, shouldFadeIn: false, swaySpeed: 26, swayTilt: 25),
        ["halostar"] = Create(Star,    Glow,    (-40, 40),  (-80, -10),  (0.5f, 0.9f),   (4.9f, 9.7f), sizeFactor: 3, spin: 0.8f, widthOverLife: ShineSize),
        ["halo"]     = Create(Ring,    Glow,    (0, 0),     (0, 0),      (0.45f, 0.5f),  (64, 68),
            sizeFactor: 1, shouldFadeIn: false, widthOverLife: new(0, 0.18f, 0.4f, 0.8f, 1, 1)),
        ["halo2"]    = Create(Ring,    Glow,    (0, 0),     (0, 0),      (0.5f, 0.55f),  (46, 50),
            sizeFactor: 1, shouldFadeIn: false, widthOverLife: new(0, 0.15f, 0.45f, 0.8f, 1, 1)),
        ["bigstar"]  = Create(Star,    Glow,    (0, 0),     (0, 0),      (0.42f, 0.42f), (24, 24),
            sizeFactor: 2.8f, widthOverLife: new(0, 0.3f, 0.5f, 1, 1, 0.3f)),
        ["bigglow"]  = Create(Soft,    Glow,    (0, 0),     (0, 0),      (0.42f, 0.42f), (26, 26), alpha: 0.45f, widthOverLife: new(0, 0.6f, 1, 1.6f)),
    };

    /// <summary>
    /// Returns null for an unknown name, but throws if the name itself is null. All streams that
    /// use a name share the same part and look. AuraKinds calls this while its own table is being
    /// built, so nothing in the initialisers here may read from AuraKinds, which would still be
    /// incomplete.
    /// </summary>
    public static AuraPart? Get(string name) => All.GetValueOrDefault(name);

    /// <summary>Creates a kind of particle. Units are those of <see cref="AuraPart"/>. Only driftSpeed is in world units per second.</summary>
    private static AuraPart Create(
        AuraShape shape, AuraTint tint, (float, float) velocityX, (float, float) velocityY, (float, float) lifetime, (float, float) size,
        bool isAdditive = true, float sizeFactor = 2, float heightFactor = 1, float alpha = 1, float spin = 0, bool shouldFadeIn = true,
        bool isBlinking = false, (float, float)? speedAlongBlade = null, float driftSpeed = 0, float swaySpeed = 0, float swayTilt = 0,
        Ramp? widthOverLife = null, Ramp? heightOverLife = null) => new()
    {
        ColorRule = tint, SidewaysPxPerSecond = velocityX, DownwardPxPerSecond = velocityY, AlongBladePxPerSecond = speedAlongBlade, LifetimeSeconds = lifetime,
        BaseWidthPx = size, WidthPerBaseWidth = sizeFactor, HeightPerWidth = heightFactor, Alpha = alpha, MaxSpinRadiansPerSecond = spin,
        Look = new ParticleLook
        {
            GetSpriteForPixelWidth = pixelWidth => AuraShapes.Get(shape, pixelWidth),
            IsPixelArt = AuraShapes.IsPixelArt(shape),
            IsAdditive = isAdditive,
            WidthOverLife = widthOverLife ?? ParticleLook.AlwaysOne,
            HeightOverLife = heightOverLife ?? widthOverLife ?? ParticleLook.AlwaysOne,
            ColorsOverLife = tint switch { Ember => EmberColors, Flame => FlameColors, _ => [] },
            AlphaOverLife = tint switch
            {
                Dust => BlinkAlpha,
                _ when isBlinking => BlinkAlpha,
                Ember => EmberAlpha,
                Flame => FlameAlpha,
                _ => shouldFadeIn ? FadeInAndOutAlpha : FadeOutAlpha,
            },
            TurbulentDriftSpeed = driftSpeed, PeakSidewaysSpeed = GameUnits.HtmlPxToUnits(swaySpeed), SwaysPerLife = 1.5f, SwayTiltDegrees = swayTilt,
        },
    };
}
