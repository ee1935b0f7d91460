using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Bosses;

// A boss sleeps in its arena when the hero comes near. It wakes when he enters the arena, and walks home when he leaves it. When he is
// far away, the boss is removed. There is only one boss at a time: Core is null if there is none, and Awake is true during a fight.

/// <summary>Creates the bosses of the arenas, and starts and ends their fights.</summary>
public sealed partial class BossFight : Component
{
    /// <summary>When a fight begins, monsters are removed up to this distance from the arena. In cells.</summary>
    public const int ArenaClear = 4;

    private const float PxPerCell = GameUnits.HtmlCellPx;

    /// <summary>The boss is created when the hero is nearer to the middle of the arena than this, in cells.</summary>
    private const float BossCreationDistanceCellsX = 24;
    private const float BossCreationDistanceCellsY = 26;

    /// <summary>The boss is removed when the hero is farther away from the middle of the arena than this, in cells.</summary>
    private const float BossRemovalDistanceCellsX = 30;
    private const float BossRemovalDistanceCellsY = 32;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() =>
    {
        Instance = null;
        AllowMine = false;
    });

    private GameField? field;
    private bool isArenaMarkedAsSeen;

    public static BossFight? Instance { get; private set; }

    /// <summary>True when there is a boss, awake or asleep.</summary>
    public static bool Active => Instance?.Core != null;

    /// <summary>
    /// True while the boss is awake, and also after it was beaten until it is gone. Read <see cref="BossCore.Over"/> to find out whether the fight is decided.
    /// </summary>
    public static bool Fighting => Instance is { Core: not null, Awake: true };

    /// <summary>True while the camera shows the boss: during a fight, and while the hero looks at it from the gate.</summary>
    public static bool IsBossInView => Fighting || Instance is { Core: not null, isHeroWatchingFromGate: true };

    /// <summary>True when the hero can mine during the fight, because the boss has raised walls.</summary>
    public static bool AllowMine { get; set; }

    public BossArt? Art { get; private set; }
    public BossCore? Core { get; internal set; }
    public FieldLairs.Lair? Lair { get; internal set; }

    /// <summary>True from the moment the boss wakes until it is sent home or removed.</summary>
    public bool Awake { get; internal set; }

    /// <summary>True during a developer's fight, which gives no reward.</summary>
    public bool Test { get; private set; }

    /// <summary>Id of the boss whose music is played, or null.</summary>
    public string? MusicBossId => Core?.Def.Id;

    public bool MusicHard => Core is { Diff: BossDef.Hard };

    protected override int UpdateOrder => UpdateOrders.BossFight;

    /// <summary>Whether a position is in the arena of a running fight or in the border around it.</summary>
    public static bool NearAwakeArena(Vector2 p) => Fighting && Instance!.Lair is { } lair && IsInArena(lair, p, margin: ArenaClear);

    /// <summary>Returns the position of an arena's pixel (0, 0), in pixels of the world.</summary>
    public static Vector2 Org(FieldLairs.Lair lair) => lair.Center * PxPerCell - BossBrain.ArenaCenter;

    /// <summary>Starts a rematch that the player chose in the camp. Returns false if there is no such boss.</summary>
    public bool Challenge(string id, int difficulty)
    {
        if (FieldLairs.Get(id) is not { } lair || !CanStartFight(lair)) return false;
        field!.Things?.RemoveBossChest(lair.Id);
        field.Save?.Data.BossChests.RemoveAll(chest => chest.Id == lair.Id);
        return TryStartFight(lair, difficulty);
    }

    /// <summary>For developers: starts a fight that doesn't change the save.</summary>
    internal bool TestFight(string id, int difficulty)
    {
        if (FieldLairs.Get(id) is not { } lair || !CanStartFight(lair)) return false;
        CheatFlags.NoSave = true;
        Test = TryStartFight(lair, difficulty);
        return Test;
    }

    /// <summary>For developers: kills the boss.</summary>
    internal void DebugKill()
    {
        if (Fighting) Core!.Damage((int)MathF.Ceiling(Core.Hp), isComboEnd: true, isCritical: false, isMinor: false);
    }

    protected override void OnEnabled() => Instance = this;

    protected override void OnDisabled()
    {
        if (Instance != this) return;
        Instance = null;
        AllowMine = false;
    }

    /// <summary>Saves a win if the player closes the game before the chest has appeared.</summary>
    protected override void OnQuit()
    {
        if (Core is not { Won: true }) return;
        OnFightEnded(isWon: true);
        UserDataManager.Instance.SaveImmediate();
    }

    protected override void OnStart()
    {
        field = GameField.Instance;
        Art ??= new BossArt();
        cameraAnchor = new SceneObject("BossCamAnchor", Object);
        // After a teleport, the camera begins directly above the hero.
        if (field is { Hero: { } hero }) hero.TeleportedByOffset += _ => cameraOffsetFromHero = default;
        ShowSavedChests();
    }

    protected override void OnUpdate()
    {
        if (field is not { Hero: { } hero, World: not null }) return;
        var (here, isHeroDown) = (hero.Object.WorldPosition, field.HeroHealth is { IsDown: true });
        if (Core == null)
        {
            if (!isHeroDown) CreateNearbyBoss(here);
        }
        else if (Awake) UpdateFight(Core, hero, isHeroDown);
        else UpdateSleepingBoss(here, isHeroDown);
    }

    private void UpdateSleepingBoss(Vector2 hero, bool isHeroDown)
    {
        if (isHeroDown || Math.Abs(hero.X - Lair!.X) > BossRemovalDistanceCellsX || Math.Abs(hero.Y - Lair.Y) > BossRemovalDistanceCellsY) RemoveBoss();
        else if (IsInArena(Lair, hero))
        {
            // While the field is frozen, for example by a cutscene, nothing in it may change. So the boss sleeps on: the start of a fight would remove
            // monsters from the field.
            if (!GameField.Frozen) WakeBoss();
        }
        else if (IsInGate(Lair, hero)) MarkArenaAsSeen();
    }

    private void UpdateFight(BossCore boss, HeroController hero, bool isHeroDown)
    {
        hero.LockInput(this, isLocked: boss.IsWakingUp);
        if (boss.Won) SaveWin();
        if (isHeroDown) boss.HeroDown();
        else if (!boss.Over && !IsInArena(Lair!, hero.Object.WorldPosition)) SendBossHome();
    }

    /// <summary>Whether a position is in an arena, or in a border of this many cells around it.</summary>
    private static bool IsInArena(FieldLairs.Lair lair, Vector2 p, int margin = 0)
    {
        // A hero who stands exactly on the right or upper edge of the arena is already outside of it. The comparison below would include
        // him, so move these edges inwards a little.
        var inset = margin > 0 ? 0 : 0.001f;
        return p.X >= lair.X - FieldLairs.Left - margin && p.X <= lair.X + FieldLairs.Right + 1 + margin - inset
            && p.Y >= lair.Y - FieldLairs.Down - margin && p.Y <= lair.Y + FieldLairs.Up + 1 + margin - inset;
    }

    private bool CanStartFight(FieldLairs.Lair lair) => field != null && BossDef.Has(lair.Battle);

    private void CreateNearbyBoss(Vector2 hero)
    {
        var nearbyLair = FindNearbyLair(FieldLairs.All, hero) ?? FindNearbyLair(FieldLairs.Hell, hero);
        if (nearbyLair != null) TryCreateBoss(nearbyLair, BossDef.Normal);
    }

    /// <summary>Returns a lair near the hero whose boss he hasn't beaten, or null.</summary>
    private FieldLairs.Lair? FindNearbyLair(FieldLairs.Lair[] lairs, Vector2 hero)
    {
        foreach (var lair in lairs)
        {
            var isNear = Math.Abs(hero.X - lair.X) < BossCreationDistanceCellsX && Math.Abs(hero.Y - lair.Y) < BossCreationDistanceCellsY;
            if (isNear && !IsBossBeaten(lair) && BossDef.Has(lair.Battle)) return lair;
        }
        return null;
    }

    private bool IsBossBeaten(FieldLairs.Lair lair) =>
        FieldLairs.IsHell(lair) ? IsBossInHellBeaten(lair) : field!.Save?.Data.BossDown.Contains(lair.Id) == true;

    /// <summary>Whether a boss of hell was beaten. The door that it guards is open then.</summary>
    private bool IsBossInHellBeaten(FieldLairs.Lair lair) =>
        FieldShrineMaps.HellGet(lair.Id) is not { } site || field!.Shrines?.IsHellDoorOpen(site.Id, site.BossDoor) != false;

    /// <summary>Creates a sleeping boss in its arena. Returns false if that isn't possible.</summary>
    private bool TryCreateBoss(FieldLairs.Lair lair, int difficulty)
    {
        if (Core != null) return false;
        var arenaOrigin = Org(lair);
        Core = BossCore.Create(lair.Battle, difficulty, arenaOrigin, Art, SlashFx.Instance?.VertexMaterial, field!.UnitRoot, isAsleep: true);
        if (Core == null) return false;
        Lair = lair;
        Awake = false;
        // For a developer's fight, TestFight sets Test to true afterwards.
        Test = false;
        isArenaMarkedAsSeen = false;
        Core.Ended += OnFightEnded;
        return true;
    }

    /// <summary>Heals the hero, moves him into the arena and wakes the boss.</summary>
    private bool TryStartFight(FieldLairs.Lair lair, int difficulty)
    {
        RemoveBoss();
        if (field!.HeroHealth is { } health) health.SetMax(health.MaxHp, fill: true);
        // Put the hero into the lowest row of the arena, in front of the gate.
        field.Teleport(new Vector2(lair.X + 0.5f, lair.Y - FieldLairs.Down + 0.5f));
        if (!TryCreateBoss(lair, difficulty)) return false;
        WakeBoss();
        return true;
    }

    private void WakeBoss()
    {
        Awake = true;
        CancelHeroAttack();
        Core!.Resume();
        field!.Hero!.LockInput(this, isLocked: Core.IsWakingUp);
        MarkArenaAsSeen();
        field.Spawner?.ClearNear(IsClose);
        field.Things?.HideNests(IsClose);
        ZoomIn();
        FieldHud.Instance?.ShowMinimap(false);

        bool IsClose(Vector2 p) => IsInArena(Lair!, p, margin: ArenaClear);
    }

    private void MarkArenaAsSeen()
    {
        if (isArenaMarkedAsSeen) return;
        isArenaMarkedAsSeen = true;
        for (var y = Lair!.Y - FieldLairs.Down - 1; y <= Lair.Y + FieldLairs.Up + 1; y++)
            for (var x = Lair.X - FieldLairs.Left - 1; x <= Lair.X + FieldLairs.Right + 1; x++) field!.Sight?.MarkSeen(x, y);
    }

    private void SendBossHome()
    {
        Awake = false;
        Core!.Retreat();
        CancelHeroAttack();
        ZoomOut();
        // The text contains the boss's name and, in Korean, the particle after it, which depends on the last sound of the name.
        var name = Core.Def.Name;
        FieldHud.Instance?.Banner(Loc.Get("bossfx_retreat", BossBalance.GetNameInSentence(name), TrainBalance.Josa(name, "이", "가")), seconds: 2.4f);
    }

    private void CancelHeroAttack() => field?.Hero?.Object.Get<HeroCombat>()?.Cancel();

    private void RemoveBoss() => DetachBossFromFight()?.Object.Destroy();

    private BossCore? DetachBossFromFight()
    {
        // Forget the whole fight, also whether the hero may mine in it. The boss itself stays in the arena until the caller removes it.
        var boss = Core;
        AllowMine = false;
        Core = null;
        Lair = null;
        Awake = false;
        Test = false;
        wonChest = null;
        ZoomOut();
        return boss;
    }
}
