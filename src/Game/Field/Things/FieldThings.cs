using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Hud;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.Field.Things;

/// <summary>
/// The nests and chests of the cave. The world's seed decides where they stand, so the save contains only the ids of those that are gone for good.
/// </summary>
public sealed partial class FieldThings : Component
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Instance = null);

    private readonly List<Nest> nests = [];
    private readonly List<Chest> chests = [];
    private GameField? field;
    private WorldGrid world = null!;
    private SceneObject? root;

    public static FieldThings? Instance { get; private set; }

    public int NestCount => nests.Count;

    public int ChestCount => chests.Count;

    public void Init(GameField field, SceneObject? propRoot)
    {
        (this.field, world, root) = (field, field.World!, propRoot);
        if (FieldLootShow.Instance == null) Object.Add<FieldLootShow>();
        StartPlacement();
    }

    /// <summary>
    /// Puts down the chest that a beaten boss leaves, and removes an older chest of the same boss. It gives nothing itself, and stays until
    /// <see cref="RemoveBossChest"/> is called.
    /// </summary>
    /// <param name="boss">Id of the boss.</param>
    /// <param name="onOpen">Called once, with the chest's position.</param>
    public Chest AddBossChest(string boss, Vector2 pos, Action<Vector2> onOpen)
    {
        RemoveBossChest(boss);
        return Add(new Chest { Kind = Chest.DenOrBossChest, Boss = boss, OnOpen = onOpen, Pos = pos });
    }

    public void RemoveBossChest(string boss) => Remove(chests, chest => chest.Boss == boss);

    /// <summary>Removes the living nests in a place. They come back when their chunk is loaded again.</summary>
    /// <param name="isInPlace">Returns whether a position is in the place.</param>
    public void HideNests(Func<Vector2, bool> isInPlace) => Remove(nests, nest => !nest.Dead && isInPlace(nest.Pos));

    /// <summary>Finds the nearest living nest, or the nearest chest that can be opened. Returns false when there is none.</summary>
    public bool Nearest(bool nest, Vector2 from, out Vector2 pos, out string? id)
    {
        // "nest" is true to find a nest, and false to find a chest. A chest is Ready when the monsters that guard it are dead.
        BreakableObject? nearest = nest
            ? nests.Where(static n => !n.Dead).MinBy(GetDistance)
            : chests.Where(static c => !c.Open && c.Ready).MinBy(GetDistance);
        (pos, id) = (nearest?.Pos ?? from, nearest?.Id);
        return nearest != null;

        float GetDistance(BreakableObject thing) => Vector2.DistanceSquared(thing.Pos, from);
    }

    /// <summary>For developers: puts a chest that is never saved beside the hero.</summary>
    public Chest? DebugChest(Vector2 offset, char kind) => field?.Hero is not { } hero ? null
        : Add(new Chest { Kind = kind, Hp = kind == Chest.Barrel ? 1 : 2, Pos = hero.Object.WorldPosition + offset });

    /// <summary>For developers: puts a nest that is never saved beside the hero.</summary>
    public Nest? DebugNest(Vector2 offset) => field?.Hero is not { } hero ? null
        : Add(new Nest { Region = field.Region.Id, Pos = hero.Object.WorldPosition + offset });

    internal Nest Add(Nest nest)
    {
        nest.Hp = nest.Max = (int)MathF.Floor(WorldRegions.Get(nest.Region).Hp * Nest.BaseHp + 0.5f);
        return Add(nests, nest);
    }

    internal Chest Add(Chest chest)
    {
        // A chest stays hidden while monsters guard it.
        chest.Shown = chest.Ready;
        // The more valuable the contents, the more precious the chest looks.
        chest.Skin = chest switch
        {
            { Kind: Chest.DenOrBossChest, BigDen: true } => "nebula",
            { Kind: Chest.DenOrBossChest } => "royal",
            { Rich: true } => "iron",
            _ => GetRegion(chest.Pos) == RegionId.Moss ? "moss" : "wood",
        };
        return Add(chests, chest);
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnUpdate()
    {
        if (field?.Hero == null) return;
        // A chest in a house asks the player whether to open it. If this question can't be shown, it counts as refused.
        BossRewardPopup.AnswerNoIfPopupNotShown();
        PlaceThingsInNewChunks();
        var dt = Clock.DeltaSeconds;
        // While an open screen stops time, don't update nests and chests. Otherwise, a nest that is about to send a monster would go on trembling.
        if (dt <= 0) return;
        for (var i = 0; i < nests.Count; i++) nests[i].Step(field, dt);
        for (var i = 0; i < chests.Count; i++) chests[i].Step(field, dt);
    }

    protected override void OnDestroyed()
    {
        BossRewardPopup.DiscardOffer();
        StopPlacement();
        foreach (var nest in nests) FieldHittables.Remove(nest);
        foreach (var chest in chests) FieldHittables.Remove(chest);
        if (Instance == this) Instance = null;
    }

    private static CellPos GetChunk(Vector2 p)
    {
        var cell = CellPos.FromPoint(p);
        var (cx, cy) = WorldGrid.GetChunkPosition(cell.X, cell.Y);
        return new CellPos(cx, cy);
    }

    private T Add<T>(List<T> list, T thing) where T : BreakableObject
    {
        thing.Chunk = GetChunk(thing.Pos);
        thing.Pos = FieldDepth.FindVisibleSpotNear(world, thing.Pos);
        thing.CreateObject(root ?? Object);
        list.Add(thing);
        FieldHittables.Add(thing);
        return thing;
    }

    private static void Remove<T>(List<T> list, Func<T, bool> shouldRemove) where T : BreakableObject
    {
        for (var i = list.Count - 1; i >= 0; i--)
        {
            var thing = list[i];
            if (!shouldRemove(thing)) continue;
            list.RemoveAt(i);
            FieldHittables.Remove(thing);
            thing.Root?.Destroy();
        }
    }

    private RegionId GetRegion(Vector2 p)
    {
        var cell = CellPos.FromPoint(p);
        return world.Generator.RegionAt(cell.X, cell.Y);
    }
}
