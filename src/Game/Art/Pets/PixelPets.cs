using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Art.Pets;

/// <summary>
/// The pets that follow the hero: small bosses of crisp dots that walk, breathe and strike. Each frame is put together
/// from one picture and a keyframe, once. They look to the right.
/// </summary>
public static partial class PixelPets
{
    private const float Ppu = 43.2f;
    private const int WalkMs = 140, BreathMs = 420;
    private const int UsualWidth = 20;

    private static readonly Dictionary<string, Prep> Preps = [];
    private static readonly StaticReset Resets = new(Preps.Clear);

    public static bool Has(string? petId) => Get(petId) != null;

    /// <summary>In dots; two design pixels each.</summary>
    public static int Width(string? petId) => Get(petId)?.W0 ?? UsualWidth;

    /// <summary>It flies, and is drawn a little above the ground.</summary>
    public static bool Floats(string? petId) => Get(petId)?.Art.Float ?? false;

    /// <summary>What the pet shows at a moment; null when there is no such pet.</summary>
    /// <param name="petId">"sprout", "carrot" …</param>
    /// <param name="actT">Seconds since its last blow began; large when there was none.</param>
    /// <param name="moving">Whether it walks.</param>
    /// <param name="walked">How long it has walked.</param>
    /// <param name="time">On any clock.</param>
    /// <param name="seed">Different ones don't breathe in step.</param>
    public static Sprite? FrameFor(string? petId, float actT, bool moving, Instant walked, Instant time, float seed)
    {
        if (Get(petId) is not { } pet) return null;
        if (actT * 1000 < pet.AtkLen)
        {
            var i = 0;
            for (var end = pet.Atk[0].D; actT * 1000 >= end; end += pet.Atk[i].D) i++;
            return Frame(pet, "a", i);
        }
        return moving
            ? Frame(pet, "w", walked.CountCycles(1000.0 / WalkMs) & 3)
            : Frame(pet, "i", (time + seed * BreathMs / 1000f).CountCycles(1000.0 / BreathMs) & 1);
    }

    /// <summary>Every frame there is: the blows "a0", "a1" …, the steps "w0" to "w3", the breaths "i0" and "i1".</summary>
    public static IEnumerable<(string PetId, string Key, string Name)> AllFrames() =>
        from id in Map.Keys
        let pet = Get(id)
        where pet != null
        let blows = Enumerable.Range(0, pet.Atk.Length).Select(static i => "a" + i)
        from key in blows.Concat(["w0", "w1", "w2", "w3", "i0", "i1"])
        select (id, key, $"px-pet-{pet.Art.Id}-{key}");

    /// <summary>Makes one frame anew; null when there is no such pet.</summary>
    public static Sprite? Make(string petId, string key) =>
        Get(petId) is { } pet ? Paint(pet, Compose(pet, KeyOf(pet, key[..1], key[1] - '0'))) : null;

    private static Sprite Frame(Prep pet, string kind, int i)
    {
        // In every picture: no name is put together twice.
        if (!pet.Frames.TryGetValue((kind, i), out var frame))
        {
            pet.Frames[(kind, i)] = frame = FxSprites.Get($"px-pet-{pet.Art.Id}-{kind}{i}", (pet, kind, i),
                static f => Paint(f.pet, Compose(f.pet, KeyOf(f.pet, f.kind, f.i))));
        }
        return frame;
    }

    private static Prep? Get(string? petId)
    {
        if (petId == null || !Map.TryGetValue(petId, out var id) || !Bosses.TryGetValue(id, out var art)) return null;
        if (!Preps.TryGetValue(id, out var pet)) Preps[id] = pet = new Prep(art);
        return pet;
    }

    private static Key KeyOf(Prep pet, string kind, int i)
    {
        var flaps = i % 2 == 1 ? 1 : -1;
        if (kind == "i")
            return pet.Art.Float ? new Key { Dy = i, Wing = flaps } : new Key { Sq = i };
        var key = kind == "a" ? pet.Atk[i] : pet.Walk[i];
        return pet.Art.Float ? key with { Wing = key.Wing ?? flaps } : key;
    }
}
