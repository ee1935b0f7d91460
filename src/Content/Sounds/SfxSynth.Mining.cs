/*
 * Pairs each pickaxe material with two recipes, one for a hit and one for the break.
 * GetMaterialSounds returns them as a list, and BuildRecipes turns each row into two sounds, named
 * mine_ and break_ plus the material. Stone, lava and ore share AddStoneHit and AddStoneBreak, so
 * a change to either is heard in all three. Variants returns 4 for these sounds because of their
 * short gaps, and the random changes keep repeated digging from sounding identical.
 */
namespace Lampwarren.Content.Sounds;

using Recipe = Action<SfxSynth>;

// Sounds of the pickaxe for each material. A hit is a click with a small thump. When a wall breaks, it crumbles into loose grains.
public sealed partial class SfxSynth
{
    /// <summary>
    /// The material becomes part of the sound's name, so a second row with the same material would
    /// replace the sounds of the first.
    /// </summary>
    private static (string Material, Recipe Hit, Recipe Break)[] GetMaterialSounds() =>
    [
        ("soil",
            s =>
            {
                // Only the starting frequency is random, here 1848 to 2352 Hz. The sweep ends at
                // 900 Hz in each variant.
                s.Noise(0, 0.1f, 0.65f, s.Jit(2100, 0.12f), 900, 0.8f, attack: 0.01f);
                s.Tone(0, s.Jit(120, 0.1f), 62, 0.07f, 0.35f);
                s.AddNoiseGrains(2, 0.03f, 1500, 0.03f, 0.35f);
            },
            s =>
            {
                s.Noise(0, 0.28f, 0.9f, 1500, 170, 1, "lowpass");
                s.Tone(0, s.Jit(125, 0.1f), 52, 0.2f, 0.55f);
                s.AddNoiseGrains(4, 0.04f, 900, 0.045f, 0.4f);
            }),
        ("sand",
            s =>
            {
                s.Noise(0, 0.1f, 0.5f, s.Jit(2500, 0.12f), 1300, 0.7f, attack: 0.006f);
                s.Tone(0, s.Jit(190, 0.1f), 105, 0.06f, 0.3f);
            },
            s =>
            {
                s.Noise(0, 0.4f, 0.6f, 2700, 800, 0.6f, attack: 0.012f);
                s.Tone(0, s.Jit(130, 0.1f), 62, 0.16f, 0.35f);
                // The noise above can fall silent after 0.2 s if it starts late in the random
                // table. These grains start from 0.045 to 0.27 s and keep the sand trickling.
                s.AddNoiseGrains(6, 0.045f, 2400, 0.035f, 0.2f);
            }),
        ("moss",
            s =>
            {
                s.Tone(0, s.Jit(340, 0.1f), 190, 0.09f, 0.35f, "triangle", 0.012f);
                s.Noise(0, 0.1f, 0.5f, s.Jit(700, 0.12f), 450, 1, attack: 0.015f);
                s.Noise(0.015f, 0.1f, 0.35f, s.Jit(3400, 0.12f), 2300, 1.2f, attack: 0.02f);
            },
            s =>
            {
                s.Noise(0, 0.3f, 0.6f, 1300, 280, 0.7f, attack: 0.006f);
                s.Tone(0, s.Jit(165, 0.1f), 68, 0.2f, 0.5f);
                s.AddNoiseGrains(4, 0.05f, 1500, 0.05f, 0.25f);
            }),
        ("stone", AddStoneHit, AddStoneBreak),
        ("ice",
            s =>
            {
                s.Noise(0, 0.04f, 0.45f, s.Jit(3000, 0.1f), 2000, 2);
                s.Tone(0, s.Jit(1420, 0.05f), 1380, 0.14f, 0.16f);
                s.Tone(0, s.Jit(320, 0.1f), 190, 0.06f, 0.35f, "triangle");
            },
            s =>
            {
                s.Noise(0, 0.22f, 0.5f, 2600, 480, 0.7f);
                s.Tone(0, s.Jit(180, 0.1f), 64, 0.18f, 0.45f);
                // The five tones start from 0.02 to 0.2 s, each at its own random frequency
                // between 1170 and 1830 Hz.
                s.AddSplinterTones(5, 0.02f, 0.045f, 1500, 0.14f, 0.11f);
            }),
        ("honey",
            s =>
            {
                s.Tone(0, s.Jit(250, 0.08f), 140, 0.12f, 0.5f, attack: 0.01f);
                s.Noise(0, 0.09f, 0.5f, s.Jit(1000, 0.12f), 400, 1, "lowpass", 0.008f);
                s.Tone(0.04f, s.Jit(380, 0.1f), 560, 0.07f, 0.3f, attack: 0.01f);
            },
            s =>
            {
                s.Tone(0, s.Jit(240, 0.1f), 85, 0.26f, 0.55f, attack: 0.008f);
                s.Noise(0, 0.28f, 0.7f, 1200, 260, 1, "lowpass");
                s.AddBubbles(4, 0.03f, 0.055f, 430, 0.3f);
            }),
        ("wood",
            s =>
            {
                s.Noise(0, 0.035f, 0.55f, s.Jit(1500, 0.1f), 800, 1.6f);
                s.Tone(0, s.Jit(400, 0.07f), 330, 0.08f, 0.48f, "triangle", 0.002f);
                s.Tone(0, s.Jit(930, 0.07f), 900, 0.05f, 0.16f, attack: 0.002f);
            },
            s =>
            {
                s.Noise(0, 0.2f, 0.6f, 1500, 280, 0.8f);
                s.Tone(0, s.Jit(260, 0.1f), 110, 0.15f, 0.55f, "triangle");
                // The cracks start from 0.045 to 0.18 s. A change of 25 % gives 465 to 775 Hz,
                // which stays above 420 Hz, so each crack falls in pitch.
                for (var i = 1; i <= 4; i++) s.Tone(0.045f * i, s.Jit(620, 0.25f), 420, 0.05f, 0.28f, "triangle", 0.002f);
                s.AddNoiseGrains(3, 0.05f, 1900, 0.035f, 0.3f);
            }),
        ("lava",
            s =>
            {
                AddStoneHit(s);
                // The hiss starts 0.02 s late, so that the stone click comes first.
                s.Noise(0.02f, 0.18f, 0.12f, 6000, 4000, 0.8f, "highpass");
            },
            s =>
            {
                AddStoneBreak(s);
                s.Tone(0, 95, 46, 0.32f, 0.45f);
                s.Noise(0.04f, 0.34f, 0.13f, 4600, 2600, 0.8f, "highpass", 0.02f);
            }),
        ("quartz",
            s =>
            {
                s.Noise(0, 0.035f, 0.5f, s.Jit(2800, 0.1f), 1700, 2);
                s.Tone(0, s.Jit(340, 0.1f), 200, 0.05f, 0.35f, "triangle");
                s.Tone(0, s.Jit(1175, 0.03f), 1175, 0.28f, 0.15f, "triangle", 0.002f);
                // 1762 Hz is about 1.5 times 1175 Hz, a fifth above the main tone, so the two
                // blend into one ring.
                s.Tone(0, 1762, 1762, 0.18f, 0.05f, attack: 0.002f);
            },
            s =>
            {
                s.Noise(0, 0.22f, 0.55f, 1900, 260, 0.6f);
                s.Tone(0, s.Jit(155, 0.1f), 58, 0.2f, 0.45f);
                s.AddBells(0.03f, 0.05f, 0.34f, 0.11f, "triangle", 0, 86, 81, 90, 93);
            }),
        ("ore",
            s =>
            {
                AddStoneHit(s);
                s.Tone(0.005f, s.Jit(1568, 0.01f), 1568, 0.2f, 0.1f, "triangle");
            },
            s =>
            {
                AddStoneBreak(s);
                // The tones start at 0.06, 0.12 and 0.18 s and overlap. OreTonesHz is read only
                // when the recipe runs, so it doesn't matter whether Sounds or OreTonesHz is
                // initialised first. The loop needs at least three entries and would ignore a
                // fourth.
                for (var i = 0; i < 3; i++) s.Tone(0.06f + 0.06f * i, OreTonesHz[i], OreTonesHz[i], 0.25f, 0.12f, "triangle");
            }),
    ];

    /// <summary>Frequencies of the three bright tones when ore breaks, in hertz.</summary>
    private static readonly int[] OreTonesHz = [1568, 2093, 2637];

    private static void AddStoneHit(SfxSynth s)
    {
        s.Noise(0, 0.045f, 0.6f, s.Jit(3000, 0.12f), 1200, 2.4f);
        s.Tone(0, s.Jit(380, 0.1f), 190, 0.05f, 0.4f, "triangle");
        s.Tone(0, s.Jit(1350, 0.06f), 1250, 0.08f, 0.1f);
    }

    /// <summary>
    /// The low tone is the same in each variant. The position in the noise table and the grains
    /// make the difference.
    /// </summary>
    private static void AddStoneBreak(SfxSynth s)
    {
        s.Noise(0, 0.24f, 0.6f, 1500, 160, 0.6f);
        s.Tone(0, 150, 55, 0.22f, 0.5f);
        s.AddNoiseGrains(3, 0.05f, 2600, 0.04f, 0.3f);
    }
}
