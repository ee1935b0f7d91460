using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Hud;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.Field.Things;

/// <summary>
/// The nests and chests of the cave. Where they stand follows from the world's seed; the save only knows which are gone
/// for good.
/// </summary>
public sealed partial class FieldThings : Component
{
    private static readonly StaticReset Resets = new(() => Instance = null);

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
        InitPlacement();
    }

    /// <summary>
    /// Puts down what a beaten boss left, in place of an older chest of the same boss. It pays nothing itself and stays
    /// until it's removed.
    /// </summary>
    /// <param name="boss">Its id.</param>
    /// <param name="pos">Where it stands.</param>
    /// <param name="onOpen">Told once, with its place.</param>
    public Chest AddBossChest(string boss, Vector2 pos, Action<Vector2> onOpen)
    {
        RemoveBossChest(boss);
        return Add(new Chest { Kind = 'B', Boss = boss, OnOpen = onOpen, Pos = pos });
    }

    public void RemoveBossChest(string boss) => Remove(chests, chest => chest.Boss == boss);

    /// <summary>Clears a place of living nests. They are back when their chunk is loaded again.</summary>
    public void HideNests(Func<Vector2, bool> near) => Remove(nests, nest => !nest.Dead && near(nest.Pos));

    /// <summary>The nearest living nest, or the nearest chest that can be opened.</summary>
    public bool Nearest(bool nest, Vector2 from, out Vector2 pos, out string? id)
    {
        Thing? nearest = nest
            ? nests.Where(static n => !n.Dead).MinBy(Away)
            : chests.Where(static c => !c.Open && c.Ready).MinBy(Away);
        (pos, id) = (nearest?.Pos ?? from, nearest?.Id);
        return nearest != null;

        float Away(Thing thing) => Vector2.DistanceSquared(thing.Pos, from);
    }

    /// <summary>For developers: a chest beside the hero that is never saved.</summary>
    public Chest? DebugChest(Vector2 offset, char kind) => field?.Hero is not { } hero ? null
        : Add(new Chest { Kind = kind, Hp = kind == 'J' ? 1 : 2, Pos = hero.Object.WorldPosition + offset });

    /// <summary>For developers: a nest beside the hero that is never saved.</summary>
    public Nest? DebugNest(Vector2 offset) => field?.Hero is not { } hero ? null
        : Add(new Nest { Region = field.Region.Id, Pos = hero.Object.WorldPosition + offset });

    internal Nest Add(Nest nest)
    {
        nest.Hp = nest.Max = (int)MathF.Floor(WorldRegions.Get(nest.Region).Hp * Nest.BaseHp + 0.5f);
        return Add(nests, nest);
    }

    internal Chest Add(Chest chest)
    {
        chest.Shown = chest.Ready;
        chest.Skin = chest switch
        {
            { Kind: 'B', BigDen: true } => "nebula",
            { Kind: 'B' } => "royal",
            { Rich: true } => "iron",
            _ => RegionAt(chest.Pos) == RegionId.Moss ? "moss" : "wood",
        };
        return Add(chests, chest);
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnUpdate()
    {
        if (field?.Hero == null) return;
        BossRewardPopup.RefuseIfNotShown();
        PlaceNew();
        var dt = Clock.Delta;
        // Behind an open screen a nest that is about to open would tremble.
        if (dt <= 0) return;
        for (var i = 0; i < nests.Count; i++) nests[i].Step(field, dt);
        for (var i = 0; i < chests.Count; i++) chests[i].Step(field, dt);
    }

    protected override void OnDestroyed()
    {
        BossRewardPopup.Forget();
        EndPlacement();
        foreach (var nest in nests) FieldHittables.Remove(nest);
        foreach (var chest in chests) FieldHittables.Remove(chest);
        if (Instance == this) Instance = null;
    }

    private static CellPos ChunkOf(Vector2 p)
    {
        var cell = CellPos.FromPoint(p);
        var (cx, cy) = WorldGrid.ChunkOf(cell.X, cell.Y);
        return new CellPos(cx, cy);
    }

    private T Add<T>(List<T> list, T thing) where T : Thing
    {
        thing.Chunk = ChunkOf(thing.Pos);
        thing.Pos = FieldDepth.SeenAt(world, thing.Pos);
        thing.Build(root ?? Object);
        list.Add(thing);
        FieldHittables.Add(thing);
        return thing;
    }

    private static void Remove<T>(List<T> list, Func<T, bool> which) where T : Thing
    {
        for (var i = list.Count - 1; i >= 0; i--)
        {
            var thing = list[i];
            if (!which(thing)) continue;
            list.RemoveAt(i);
            FieldHittables.Remove(thing);
            thing.Root?.Destroy();
        }
    }

    private RegionId RegionAt(Vector2 p)
    {
        var cell = CellPos.FromPoint(p);
        return world.Generator.RegionAt(cell.X, cell.Y);
    }
}
