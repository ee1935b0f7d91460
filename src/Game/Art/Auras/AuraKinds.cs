/*
 * Defines what each weapon aura looks like: the colour and rhythm of its light, and the streams of
 * particles it emits at rest, while swinging and on a hit. The table is built once, and each
 * stream takes its particle kind from AuraParts at that time. WeaponAuraParticles fetches an entry
 * through Get when the name of its aura changes, then reads the rates and colours from it as it
 * emits.
 */
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Auras;

/// <summary>All auras of weapons. Their names are those in the gear table.</summary>
public static class AuraKinds
{
    /// <summary>
    /// Must stay above the table, because static fields are initialised in the order of the text
    /// and the table reads this one.
    /// </summary>
    private static readonly Color White = Color.White;

    /// <summary>
    /// Swing streams are emitted on top of the idle ones. Their rates also set the burst on a hit:
    /// a sixth of the rate, rounded and kept within 2 to 10. So the dragon's 50 flames per second
    /// give 8 per hit, and frost's 6 mists give 2 instead of 1.
    /// </summary>
    private static readonly Dictionary<string, AuraKind> All = new()
    {
        ["frost"] = new()
        {
            Glow = Rgb(170, 225, 255), GlowOpacity = 0.35f,
            IdleParticles = [CreateStream("mist", 3), CreateStream("dust", 6), CreateStream("flake", 2)],
            SwingParticles = [CreateStream("flake", 22), CreateStream("dust", 28), CreateStream("mist", 6)],
        },
        ["amethyst"] = new()
        {
            Glow = Rgb(200, 150, 255), GlowOpacity = 0.4f,
            IdleParticles = [CreateStream("glint", 3), CreateStream("gemdust", 5)],
            SwingParticles = [CreateStream("gemdust", 30), CreateStream("glint", 10)],
        },
        ["moon"] = new()
        {
            Glow = Rgb(185, 130, 255), GlowOpacity = 0.55f,
            IdleParticles = [CreateStream("aura", 7), CreateStream("twinkle", 4)],
            SwingParticles = [CreateStream("twinkle", 30), CreateStream("aura", 10)],
        },
        ["dragon"] = new()
        {
            Glow = Rgb(255, 110, 50), GlowOpacity = 0.6f, IsFlickering = true,
            IdleParticles = [CreateStream("flame", 18), CreateStream("ember", 4)],
            SwingParticles = [CreateStream("flame", 50), CreateStream("ember", 18)],
        },
        ["creation"] = new()
        {
            IsRainbow = true, GlowOpacity = 0.7f,
            IdleParticles = [CreateStream("prism", 14), CreateStream("twinkle", 7), CreateStream("aura", 6)],
            SwingParticles = [CreateStream("prism", 60), CreateStream("twinkle", 26)],
        },
        ["sun"] = new()
        {
            Glow = Rgb(255, 200, 90), GlowOpacity = 0.4f, Pulse = (0.75f, 0.25f, 2.2f),
            IdleParticles = [SunDust(6), CreateStream("glint", 2, White, Rgb(255, 210, 100), Rgb(255, 210, 100))],
            SwingParticles = [SunDust(24), CreateStream("ray", 10, Rgb(255, 225, 130))],
            HitParticles = [CreateStream("halo", 1, Rgb(255, 215, 110))],
        },
        ["starlight"] = new()
        {
            Glow = Rgb(150, 170, 255), GlowOpacity = 0.55f, OrbitingStarCount = 3,
            IdleParticles = [CreateStream("aura", 6), StarTwinkle(5)],
            SwingParticles = [StarTwinkle(22), CreateStream("stardust", 18, White, Rgb(200, 215, 255), Rgb(150, 175, 255))],
            HitParticles = [CreateStream("bigglow", 1, Rgb(200, 215, 255)), CreateStream("bigstar", 1, White)],
        },
        ["dawn"] = new()
        {
            Glow = Rgb(255, 180, 210), AlternatingGlow = Rgb(255, 225, 160), GlowChangesPerSecond = 0.35f,
            GlowOpacity = 0.7f, Pulse = (0.8f, 0.2f, 3),
            IdleParticles = [DawnStar(12), CreateStream("aura", 6, Rgb(255, 170, 205), Rgb(255, 215, 150)), DawnFeather(4), DawnDust(5)],
            SwingParticles = [DawnStar(46), DawnFeather(22), DawnDust(18)],
            HitParticles = [CreateStream("halo", 1, Rgb(255, 180, 210)), CreateStream("halo2", 1, Rgb(255, 225, 160)), DawnFeather(5)],
            SlashColors = [Rgb(255, 180, 210), Rgb(255, 235, 200), Rgb(255, 210, 120)],
        },
    };

    /// <summary>
    /// A dictionary throws on a null key, so null is handled first. Null and unknown names both
    /// return null, which means no aura. Names are case-sensitive.
    /// </summary>
    public static AuraKind? Get(string? name) => name == null ? null : All.GetValueOrDefault(name);

    private static AuraStream SunDust(float rate) => CreateStream("sundust", rate, Rgb(255, 215, 110), Rgb(255, 240, 190));

    /// <summary>
    /// White is listed twice to raise its chance: colours are picked evenly from four entries, so
    /// half of these stars are white.
    /// </summary>
    private static AuraStream StarTwinkle(float rate) => CreateStream("twinkle", rate, White, White, Rgb(150, 170, 255), Rgb(200, 215, 255));

    private static AuraStream DawnStar(float rate) => CreateStream("halostar", rate, White, Rgb(255, 170, 205), Rgb(255, 215, 140), Rgb(255, 190, 225));

    /// <summary>
    /// In HitParticles the argument is a count. A hit with dawn gives 5 feathers from there and 4
    /// from the swing stream (22 / 6, rounded).
    /// </summary>
    private static AuraStream DawnFeather(float rate) => CreateStream("feather", rate, Rgb(255, 236, 244), Rgb(255, 248, 232));

    private static AuraStream DawnDust(float rate) => CreateStream("sundust", rate, Rgb(255, 235, 200), Rgb(255, 200, 220));

    /// <summary>
    /// The part must be a key of AuraParts. The ! only silences the compiler, so a misspelt name
    /// would fail later, when the stream emits. Without colours the palette is empty, and the tint
    /// of the part decides.
    /// </summary>
    private static AuraStream CreateStream(string part, float rate, params Color[] palette) => new(AuraParts.Get(part)!, rate, palette);

    private static Color Rgb(int r, int g, int b) => Color.FromBytes(r, g, b);
}
