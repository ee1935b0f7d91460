using Lampwarren.Content.Cat;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.Art.Faces;

/// <summary>
/// The faces of the hero and of the people of the camp. A painted one is there at once; else the figure is photographed,
/// which takes a few frames.
/// </summary>
public static partial class NpcFaces
{
    public const string BakedPrefix = "face-";
    public const string SmithFace = "smithTalk";

    /// <summary>Pixels across a finished face.</summary>
    public const int OutSize = 192;

    private const float PixelsPerUnit = 100;

    // Each dot of a figure becomes four pixels, as in the painted faces. Who wears something tall sits lower.
    private static readonly Dictionary<string, Fit> Fits = new()
    {
        //                            foot  canvas  ppu
        ["hero"]        = new("hero",    118,   96, 86.4f),
        ["trainer"]     = new("trainer", 354,  288, 259.2f),
        ["potion"]      = new("potion",  390,  288, 259.2f),
        ["lanternTalk"] = new("lantern", 118,   96, 86.4f),
        [SmithFace]     = new("smith",   118,   96, 86.4f),
    };

    private static readonly Dictionary<string, Sprite> Cache = [];
    private static readonly Dictionary<string, Routine> Busy = [];

    private static readonly StaticReset Resets = new(() =>
    {
        Cache.Clear();
        Busy.Clear();
        Ready = null;
        Hero = null;
    });

    /// <summary>A face became available: screens that show faces draw themselves again.</summary>
    public static event Action? Ready;

    /// <summary>The hero as he walks around; without him nobody is photographed.</summary>
    public static Component? Hero { get; set; }

    /// <summary>All who can be photographed.</summary>
    public static IReadOnlyCollection<string> Ids => Fits.Keys;

    /// <summary>Null for who has no face, and while it is being made: <see cref="Ready"/> tells when to ask again.</summary>
    public static Sprite? Get(string? id)
    {
        if (id == null) return null;
        id = Alias(id);
        if (Cache.TryGetValue(id, out var known) && known.IsAlive) return known;
        if (Baked(id) is { } baked) return Cache[id] = baked;
        // A photograph whose field went away is never finished.
        if (Busy.TryGetValue(id, out var making) && !making.IsDone) return null;
        if (Hero is { } hero && Source(id) is { } rig)
            Busy[id] = hero.StartRoutine(Snap(id, rig, Fits[id], face => Keep(id, face)));
        return null;
    }

    /// <summary>Photographs a face even where a painted one exists, and keeps nothing: for tools.</summary>
    public static IEnumerator<Wait> Bake(string id, Action<Texture?> done)
    {
        if (Source(id) is { } rig) return Snap(id, rig, Fits[id], done);
        done(null);
        return Enumerable.Empty<Wait>().GetEnumerator();
    }

    private static string Alias(string id) => id is "smith" or "smithIcon" ? SmithFace : id;

    private static Sprite? Baked(string id) => AtlasManager.Instance.Find(BakedPrefix + id);

    private static void Keep(string id, Texture face)
    {
        Cache[id] = new Sprite(BakedPrefix + id, face, new Vector2(0.5f), PixelsPerUnit);
        Ready?.Invoke();
    }

    /// <summary>The hero as he is dressed now; the others as they always are.</summary>
    private static RigPlayer? Source(string id)
    {
        if (!Fits.TryGetValue(id, out var fit)) return null;
        return id == "hero"
            ? Hero?.Object.GetInSelfOrChildren<RigView>()?.Player
            : new RigPlayer(CatRig.Rig, RigSkins.GetCat(fit.Look));
    }

    /// <summary>How a face is framed, in pixels of the canvas.</summary>
    /// <param name="Look">Whose figure it is.</param>
    /// <param name="FootY">From the feet up to the picture's upper edge.</param>
    /// <param name="Canvas">The side of the picture.</param>
    /// <param name="Ppu">Pixels for each world unit.</param>
    public readonly record struct Fit(string Look, float FootY, float Canvas, float Ppu);
}
