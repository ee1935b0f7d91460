/*
 * Collects the recipes in two tables: Loops for continuous sounds and Sounds for those that play
 * once. BuildRecipes fills Sounds when the class is initialised. The combat, material, boss and
 * camp groups write into one dictionary in turn, so the last group to use a name wins. The recipes
 * themselves run later, on a synth passed to them.
 */
namespace Lampwarren.Content.Sounds;

using Recipe = Action<SfxSynth>;

// All recipes of sound effects.
public sealed partial class SfxSynth
{
    /// <summary>Continuous sounds. The loop in the sound bank lasts a multiple of Length, which is in seconds.</summary>
    public static readonly IReadOnlyDictionary<string, (Recipe Recipe, float Length)> Loops =
        new Dictionary<string, (Recipe Recipe, float Length)>
        {
            // The noise lasts 0.9 s but Length is 0.8 s. RenderLoop mixes what goes beyond the
            // loop into its beginning, where the slow attack leaves room for it.
            ["wind"] = (s => s.Noise(0, 0.9f, 0.3f, s.Jit(700, 0.3f), s.Jit(1400, 0.3f), 1.4f, attack: 0.2f), 0.8f),
            ["fireFloor"] = (s =>
            {
                s.Noise(0, 0.5f, 0.12f, 5000, 4000, 0.6f, "highpass", 0.05f);
                for (var i = 0; i < 3; i++) s.AddCrackle(0.4f, 3000, 0.03f, 3);
            }, 0.5f),
            ["fireBreath"] = (s =>
            {
                s.Noise(0, 0.5f, 0.45f, 900, 700, 0.5f, "lowpass", 0.05f);
                s.Noise(0, 0.45f, 0.12f, 5500, 5500, 0.7f, "highpass", 0.05f);
            }, 0.4f),
            ["eclipseHum"] = (s =>
            {
                s.Tone(0, 110, 110, 1.1f, 0.18f, attack: 0.3f);
                // This is 0.77 Hz above the first tone, so the hum swells and fades about every
                // 1.3 s.
                s.Tone(0, 110.77f, 110.77f, 1.1f, 0.14f, attack: 0.3f);
                s.Tone(0, 330, 330, 1.1f, 0.05f, "triangle", 0.3f);
            }, 1),
            ["blizzard"] = (s =>
            {
                s.Noise(0, 0.7f, 0.35f, s.Jit(1500, 0.3f), s.Jit(2500, 0.3f), 1, attack: 0.15f);
                s.Noise(0, 0.7f, 0.12f, 6000, 6000, 0.8f, "highpass", 0.15f);
            }, 0.6f),
            ["burrow"] = (s =>
            {
                s.Noise(0, 0.55f, 0.35f, s.Jit(400, 0.2f), 250, 0.6f, "lowpass", 0.1f);
                s.Tone(0, 60, 60, 0.5f, 0.2f, attack: 0.1f);
            }, 0.5f),
            ["fuse"] = (s =>
            {
                for (var i = 0; i < 6; i++) s.AddCrackle(0.3f, 5000, 0.025f, 2);
                s.Noise(0, 0.32f, 0.06f, 7000, 7000, 0.7f, "highpass");
            }, 0.3f),
        };

    /// <summary>The sounds that play once, by name. The gap is the number of seconds after which a sound may play again.</summary>
    public static readonly IReadOnlyDictionary<string, (Recipe Recipe, float Gap)> Sounds = BuildRecipes();

    /// <summary>
    /// C# matches tuples by position, not by name, so MinSecondsBetweenPlays is the same second
    /// item that Sounds calls Gap.
    /// </summary>
    private static Dictionary<string, (Recipe Recipe, float MinSecondsBetweenPlays)> BuildRecipes()
    {
        var recipes = new Dictionary<string, (Recipe Recipe, float MinSecondsBetweenPlays)>();
        AddCombatSounds(recipes);
        foreach (var (material, hit, breaking) in GetMaterialSounds())
        {
            // The result is a name such as mine_soil. Both gaps are below QuickRepeatMaxSeconds,
            // so Variants returns 4.
            recipes["mine_" + material] = (hit, MinSecondsBetweenPlays: 0.04f);
            recipes["break_" + material] = (breaking, MinSecondsBetweenPlays: 0.05f);
        }
        AddBossSounds(recipes);
        AddCampSounds(recipes);
        return recipes;
    }

    private static void AddBossSounds(Dictionary<string, (Recipe Recipe, float MinSecondsBetweenPlays)> recipes)
    {
        AddImpactSounds(recipes);
        AddFireSounds(recipes);
        AddLightBeamSounds(recipes);
        AddIceSounds(recipes);
        AddCreatureSounds(recipes);
    }
}
