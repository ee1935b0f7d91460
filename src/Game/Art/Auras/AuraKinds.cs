using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Auras;

/// <summary>The auras that weapons can have, by the name in the gear table.</summary>
public static class AuraKinds
{
    private static readonly Color White = Color.White;

    private static readonly Dictionary<string, AuraKind> All = new()
    {
        ["frost"] = new()
        {
            Glow = Rgb(170, 225, 255), Strength = 0.35f,
            Idle = [Of("mist", 3), Of("dust", 6), Of("flake", 2)],
            Swing = [Of("flake", 22), Of("dust", 28), Of("mist", 6)],
        },
        ["amethyst"] = new()
        {
            Glow = Rgb(200, 150, 255), Strength = 0.4f,
            Idle = [Of("glint", 3), Of("gemdust", 5)],
            Swing = [Of("gemdust", 30), Of("glint", 10)],
        },
        ["moon"] = new()
        {
            Glow = Rgb(185, 130, 255), Strength = 0.55f,
            Idle = [Of("aura", 7), Of("twinkle", 4)],
            Swing = [Of("twinkle", 30), Of("aura", 10)],
        },
        ["dragon"] = new()
        {
            Glow = Rgb(255, 110, 50), Strength = 0.6f, Flickers = true,
            Idle = [Of("flame", 18), Of("ember", 4)],
            Swing = [Of("flame", 50), Of("ember", 18)],
        },
        ["creation"] = new()
        {
            Rainbow = true, Strength = 0.7f,
            Idle = [Of("prism", 14), Of("twinkle", 7), Of("aura", 6)],
            Swing = [Of("prism", 60), Of("twinkle", 26)],
        },
        ["sun"] = new()
        {
            Glow = Rgb(255, 200, 90), Strength = 0.4f, Pulse = (0.75f, 0.25f, 2.2f),
            Idle = [SunDust(6), Of("glint", 2, White, Rgb(255, 210, 100), Rgb(255, 210, 100))],
            Swing = [SunDust(24), Of("ray", 10, Rgb(255, 225, 130))],
            Hit = [Of("halo", 1, Rgb(255, 215, 110))],
        },
        ["starlight"] = new()
        {
            Glow = Rgb(150, 170, 255), Strength = 0.55f, Orbit = 3,
            Idle = [Of("aura", 6), StarTwinkle(5)],
            Swing = [StarTwinkle(22), Of("stardust", 18, White, Rgb(200, 215, 255), Rgb(150, 175, 255))],
            Hit = [Of("bigglow", 1, Rgb(200, 215, 255)), Of("bigstar", 1, White)],
        },
        ["dawn"] = new()
        {
            Glow = Rgb(255, 180, 210), Glow2 = Rgb(255, 225, 160), GlowCycle = 0.35f, Strength = 0.7f, Pulse = (0.8f, 0.2f, 3),
            Idle = [DawnStar(12), Of("aura", 6, Rgb(255, 170, 205), Rgb(255, 215, 150)), DawnFeather(4), DawnDust(5)],
            Swing = [DawnStar(46), DawnFeather(22), DawnDust(18)],
            Hit = [Of("halo", 1, Rgb(255, 180, 210)), Of("halo2", 1, Rgb(255, 225, 160)), DawnFeather(5)],
            Trail = [Rgb(255, 180, 210), Rgb(255, 235, 200), Rgb(255, 210, 120)],
        },
    };

    public static AuraKind? Get(string? name) => name == null ? null : All.GetValueOrDefault(name);

    private static AuraStream SunDust(float rate) => Of("sundust", rate, Rgb(255, 215, 110), Rgb(255, 240, 190));

    private static AuraStream StarTwinkle(float rate) =>
        Of("twinkle", rate, White, White, Rgb(150, 170, 255), Rgb(200, 215, 255));

    private static AuraStream DawnStar(float rate) =>
        Of("halostar", rate, White, Rgb(255, 170, 205), Rgb(255, 215, 140), Rgb(255, 190, 225));

    private static AuraStream DawnFeather(float rate) => Of("feather", rate, Rgb(255, 236, 244), Rgb(255, 248, 232));

    private static AuraStream DawnDust(float rate) => Of("sundust", rate, Rgb(255, 235, 200), Rgb(255, 200, 220));

    private static AuraStream Of(string part, float rate, params Color[] palette) => new(AuraParts.Get(part)!, rate, palette);

    private static Color Rgb(int r, int g, int b) => Color.FromBytes(r, g, b);
}
