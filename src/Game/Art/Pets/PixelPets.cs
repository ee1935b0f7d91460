using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Art.Pets;

/// <summary>
/// Sprites of the pets that follow the hero: small copies of the bosses. Each pet is painted once. The frames in which it walks, breathes
/// and attacks are made from this art when they are first needed. Pets look to the right.
/// </summary>
public static partial class PixelPets
{
    private const float PixelsPerUnit = 43.2f;
    private const int WalkFrameMilliseconds = 140, BreathFrameMilliseconds = 420;
    private const string AttackAnimation = "a", WalkAnimation = "w", IdleAnimation = "i";
    private const int UnknownPetWidthPx = 20;

    private static readonly Dictionary<string, Pet> PetsByBoss = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(PetsByBoss.Clear);

    public static bool Has(string? petId) => Get(petId) != null;

    /// <summary>Returns the width of a pet in pixels of its sprite, see <see cref="PixelsPerUnit"/>.</summary>
    public static int Width(string? petId) => Get(petId)?.ArtWidth ?? UnknownPetWidthPx;

    /// <summary>Returns true for pets that fly. They are drawn a little above the ground.</summary>
    public static bool Floats(string? petId) => Get(petId)?.Art.IsFlying ?? false;

    /// <summary>Returns the present frame of a pet, or null when there is no such pet.</summary>
    /// <param name="secondsSinceAttack">Seconds since the last attack began. Use a large number if there was none.</param>
    /// <param name="isWalking">Otherwise the pet stands and breathes.</param>
    /// <param name="timeWalked">Chooses the frame of the walk.</param>
    /// <param name="time">Chooses the frame of the breathing.</param>
    /// <param name="seed">Shifts the breathing, so that several pets don't breathe together.</param>
    public static Sprite? FrameFor(string? petId, float secondsSinceAttack, bool isWalking, Instant timeWalked, Instant time, float seed)
    {
        if (Get(petId) is not { } pet) return null;
        var msSinceAttack = secondsSinceAttack * 1000;
        if (msSinceAttack < pet.AttackDurationMs)
        {
            var frameIndex = 0;
            var frameEndMs = pet.Attack[0].DurationMs;
            while (msSinceAttack >= frameEndMs)
            {
                frameIndex++;
                frameEndMs += pet.Attack[frameIndex].DurationMs;
            }
            return GetFrame(pet, AttackAnimation, frameIndex);
        }
        // The frames of the walk and of the breathing repeat: the walk has four, the breathing two.
        const double WalkFramesPerSecond = 1000.0 / WalkFrameMilliseconds, BreathFramesPerSecond = 1000.0 / BreathFrameMilliseconds;
        if (isWalking) return GetFrame(pet, WalkAnimation, timeWalked.CountCycles(WalkFramesPerSecond) & 3);
        var breathingTime = time + seed * BreathFrameMilliseconds / 1000f;
        return GetFrame(pet, IdleAnimation, breathingTime.CountCycles(BreathFramesPerSecond) & 1);
    }

    /// <summary>Lists all frames. Their keys are "a0", "a1" … for the attack, "w0" to "w3" for the walk, and "i0" and "i1" for breathing.</summary>
    public static IEnumerable<(string PetId, string Key, string Name)> GetAllFrames() =>
        from id in LookalikeBossByPet.Keys
        let pet = Get(id)
        where pet != null
        let attackKeys = Enumerable.Range(0, pet.Attack.Length).Select(static i => "a" + i)
        from key in attackKeys.Concat(["w0", "w1", "w2", "w3", "i0", "i1"])
        select (id, key, $"px-pet-{pet.Art.Id}-{key}");

    public static Sprite? Make(string petId, string key) => Get(petId) is { } pet ? PaintFrame(pet, Compose(pet, GetPose(pet, key[..1], key[1] - '0'))) : null;

    private static Sprite GetFrame(Pet pet, string animation, int frameIndex)
    {
        // FxSprites also keeps the sprite, by its name. Look here first, because building that name in each frame would be slower.
        if (!pet.Frames.TryGetValue((animation, frameIndex), out var frame))
        {
            pet.Frames[(animation, frameIndex)] = frame = FxSprites.Get($"px-pet-{pet.Art.Id}-{animation}{frameIndex}", (pet, animation, frameIndex),
                static f => PaintFrame(f.pet, Compose(f.pet, GetPose(f.pet, f.animation, f.frameIndex))));
        }
        return frame;
    }

    private static Pet? Get(string? petId)
    {
        if (petId == null || !LookalikeBossByPet.TryGetValue(petId, out var id) || !ArtByBoss.TryGetValue(id, out var art)) return null;
        if (!PetsByBoss.TryGetValue(id, out var pet)) PetsByBoss[id] = pet = new Pet(art);
        return pet;
    }

    private static Pose GetPose(Pet pet, string animation, int frameIndex)
    {
        var wingOffset = frameIndex % 2 == 1 ? 1 : -1;
        if (animation == IdleAnimation)
            return pet.Art.IsFlying ? new() { OffsetY = frameIndex, WingOffsetY = wingOffset } : new() { RowsRemovedBySquash = frameIndex };
        var pose = animation == AttackAnimation ? pet.Attack[frameIndex] : pet.Walk[frameIndex];
        return pet.Art.IsFlying ? pose with { WingOffsetY = pose.WingOffsetY ?? wingOffset } : pose;
    }
}
