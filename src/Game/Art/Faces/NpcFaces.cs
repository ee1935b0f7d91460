using Lampwarren.Content.Cat;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.Art.Faces;

/// <summary>
/// The faces of the hero and of the people in the camp. If an atlas contains a painted face, that one is used. Otherwise a photo of the
/// figure is taken, which needs a few frames.
/// </summary>
public static partial class NpcFaces
{
    /// <summary>Names of painted faces in the atlas start with this.</summary>
    public const string BakedPrefix = "face-";
    public const string SmithFace = "smithTalk";

    /// <summary>Width and height of a finished face in pixels.</summary>
    public const int OutSize = 192;

    private const float PixelsPerUnit = 100;

    // Fit explains the columns. With these values, each pixel of a figure's art covers 4 × 4 pixels of the finished face, as in painted
    // faces. The upper edge of the photo is higher for "potion" than for "trainer", because of the tall hat.
    private static readonly Dictionary<string, Fit> PhotoCropsById = new()
    {
        //                            foot  canvas  ppu
        ["hero"]        = new("hero",    118,   96, 86.4f),
        ["trainer"]     = new("trainer", 354,  288, 259.2f),
        ["potion"]      = new("potion",  390,  288, 259.2f),
        ["lanternTalk"] = new("lantern", 118,   96, 86.4f),
        [SmithFace]     = new("smith",   118,   96, 86.4f),
    };

    private static readonly Dictionary<string, Sprite> Cache = [];
    /// <summary>The routines that are taking photos at the moment, by the ids of the figures.</summary>
    private static readonly Dictionary<string, Routine> PhotoRoutinesById = [];

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() =>
    {
        Cache.Clear();
        PhotoRoutinesById.Clear();
        Ready = null;
        Hero = null;
    });

    /// <summary>Raised when a new face is available. Screens that show faces should then update them.</summary>
    public static event Action? Ready;

    /// <summary>The hero in the field. Photos can only be taken while he exists, because he runs their routines.</summary>
    public static Component? Hero { get; set; }

    public static IReadOnlyCollection<string> Ids => PhotoCropsById.Keys;

    /// <summary>
    /// Returns the face of a character. If it has to be photographed first, this starts the photo and returns null: ask again after
    /// <see cref="Ready"/>. Null is also returned if there is no such character.
    /// </summary>
    public static Sprite? Get(string? id)
    {
        if (id == null) return null;
        id = ResolveAlias(id);
        if (Cache.TryGetValue(id, out var known) && known.IsAlive) return known;
        if (FindPaintedFace(id) is { } painted) return Cache[id] = painted;
        // Characters without a painted face get a photo: their figure is drawn into a texture. PhotoCropsById says which part of the figure it shows.
        // This takes a few frames, so return null until then.
        if (PhotoRoutinesById.TryGetValue(id, out var photoRoutine) && !photoRoutine.IsDone) return null;
        // The routine runs on the hero, so it ends without a photo when the field is unloaded. The next call then takes another photo.
        if (Hero is { } hero && GetFigure(id) is { } rig)
            PhotoRoutinesById[id] = hero.StartRoutine(TakePhoto(id, rig, PhotoCropsById[id], face => StoreFace(id, face)));
        return null;
    }

    /// <summary>Photographs a character for a developer tool, even if there is a painted face. <see cref="Get"/> doesn't use this photo.</summary>
    public static IEnumerator<Wait> Bake(string id, Action<Texture?> onDone)
    {
        if (GetFigure(id) is { } rig) return TakePhoto(id, rig, PhotoCropsById[id], onDone);
        onDone(null);
        return Enumerable.Empty<Wait>().GetEnumerator();
    }

    private static string ResolveAlias(string id) => id is "smith" or "smithIcon" ? SmithFace : id;

    private static Sprite? FindPaintedFace(string id) => AtlasManager.Instance.Find(BakedPrefix + id);

    private static void StoreFace(string id, Texture face)
    {
        Cache[id] = new Sprite(BakedPrefix + id, face, new Vector2(0.5f), PixelsPerUnit);
        Ready?.Invoke();
    }

    /// <summary>Returns the figure to photograph. The hero wears his present clothes, the others always look the same.</summary>
    private static RigPlayer? GetFigure(string id)
    {
        if (!PhotoCropsById.TryGetValue(id, out var crop)) return null;
        return id == "hero"
            ? Hero?.Object.GetInSelfOrChildren<RigView>()?.Player
            : new RigPlayer(CatRig.Rig, RigSkins.GetCat(crop.Look));
    }

    /// <summary>Which part of a figure a photo shows. Lengths are in pixels.</summary>
    /// <param name="Look">Name of the figure's skin.</param>
    /// <param name="FootY">Distance from the feet up to the upper edge of the photo.</param>
    /// <param name="Canvas">Width and height of the photo.</param>
    /// <param name="Ppu">Pixels per world unit.</param>
    public readonly record struct Fit(string Look, float FootY, float Canvas, float Ppu);
}
