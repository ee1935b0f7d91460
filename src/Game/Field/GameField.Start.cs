using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Faces;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Pools;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Field.Paths;
using Lampwarren.Game.Field.Sight;
using Lampwarren.Game.Field.Things;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Pets;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Profile;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Rules.Travel;
using Lampwarren.Game.Shrines;
using Lampwarren.Game.Story;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Light;

namespace Lampwarren.Game.Field;

// Building the field, and taking it down.
public sealed partial class GameField
{
    protected override void OnCreated()
    {
        Instance = this;
        Freezers.Clear();
        HoldAct = false;
        Clock.TimeScale = 1;
        HeroPets.Hidden = false;
        fieldCamera ??= SceneTree.Scene.GetInSelfOrChildren<FieldCamera>();
        if (fieldCamera == null)
            Log.Warn("[GameField] FieldCamera 를 찾지 못했습니다. Main Camera 에 FieldCamera 를 붙여 주세요.");
        if (poolStorage != null) poolStorage.IsActive = false;
        PoolManager.Instance.Init(poolStorage);
    }

    protected override void OnStart()
    {
        CreateWorld();
        SpawnHero();
        // Not before: the record must not be overwritten by a hero who still stands at home.
        UserDataManager.Instance.Saving += TakeState;
        // The comic tells nobody twice: a field that waits for one that plays already would stand still for ever.
        if (IntroComic.ShouldPlay && !IntroComic.Playing)
        {
            Freeze(typeof(IntroComic));
            IntroComic.Play(static () => Freeze(typeof(IntroComic), false));
        }
        Object.Add<FieldTutorial>();
        StartupScreen.FieldReady();
    }

    protected override void OnDestroyed()
    {
        Monster.Killed -= OnMonsterKilled;
        Inventory.Changed -= SyncGear;
        TrainBalance.ManaDrunk -= Mana.Refill;
        if (Save != null) Inventory.Changed -= Save.MarkDirty;
        UserDataManager.Instance.Saving -= TakeState;
        if (Instance != this) return;
        Instance = null;
        NpcFaces.Hero = null;
        CaveData.Current = null;
        ProfileBalance.SeenCells = 0;
        HoldAct = false;
        Clock.TimeScale = 1;
    }

    private void CreateWorld()
    {
        Save = CaveSave.Open(debugSeed);
        CaveData.Current = Save.Data;
        Log.Info($"Cave {Save.Data.Seed}");
        var size = UserDataManager.Instance.IsLoaded ? CampLevels.Size(UserDataManager.Instance.Data.Camp.Lv) : campSize;
        var generator = new WorldGenerator(Save.Data.Seed, CellPos.FromPoint(WorldGenerator.CampCenter), size);
        World = new WorldGrid(generator, Save.Data.Broke);
        Flow = new FlowField(World);
        World.CellChanged += (_, _) =>
        {
            Flow.MarkDirty();
            Save.MarkDirty();
        };
        Sight = new FieldSight(World, Save.Data.Seen);
        ProfileBalance.SeenCells = Sight.SeenCount;
        Sight.Seen += static (_, _) => ProfileBalance.SeenCells++;
        if (wallStreamer != null) wallStreamer.Init(World, fieldCamera, wallRoot, floorTilemap);
        else Log.Error("[GameField] WallStreamer 가 연결되어 있지 않습니다.");
    }

    private void SpawnHero()
    {
        if (heroTemplate == null)
        {
            Log.Error("[GameField] Hero 프리팹이 연결되어 있지 않습니다.");
            return;
        }
        var made = heroTemplate.Create();
        made.Position = HomeSpot;
        made.SetParent(unitRoot ?? Object);
        Hero = made.Require<HeroController>();
        NpcFaces.Hero = Hero;
        HeroHealth = made.Get<HeroHealth>();
        if (UserDataManager.Instance.IsLoaded)
        {
            Inventory.EnsureStart();
            Waypoints.DropStrays();
        }
        SyncGear();
        Inventory.Changed += SyncGear;
        TrainBalance.ManaDrunk += Mana.Refill;
        made.GetOrAdd<HeroStats>().Recompute(first: true);
        Object.GetOrAdd<MissionTracker>();
        Object.GetOrAdd<BossFight>();
        Object.GetOrAdd<BossLines>();
        if (drops != null)
        {
            drops.Init(dropRoot);
            drops.Changed += Save!.MarkDirty;
        }
        if (made.Get<HeroMiner>() is { } miner) miner.WallBroken += OnWallBroken;
        Monster.Killed += OnMonsterKilled;
        Inventory.Changed += Save!.MarkDirty;

        Save!.RestoreHero(this);
        InitSystems();
        fieldCamera?.SetTarget(made, snap: true);
        // A field that begins frozen looks around no more before it goes on; and its first song is that of the place.
        Sight?.Update(made.WorldPosition, 0);
        TrackRegion(made.WorldPosition);
    }

    private void InitSystems()
    {
        LostBag = Object.GetOrAdd<FieldLostBag>();
        LostBag.Init(this, dropRoot);
        camp?.Init(this, propRoot);
        darkness?.Init(this);
        monsterSpawner?.Init(World!, unitRoot);
        things ??= Object.GetInSelfOrChildren<FieldThings>() ?? Object.Add<FieldThings>();
        things.Init(this, propRoot);
        hazards ??= Object.GetInSelfOrChildren<FieldHazards>() ?? Object.Add<FieldHazards>();
        hazards.Init(this, propRoot);
        Shrines = Object.GetOrAdd<FieldShrines>();
        Shrines.Init(this);
        Save!.PlaceHero(this);
        Save.PlaceDrops(this);
        Object.GetOrAdd<FieldEmissive>().Init(this);
        Object.GetOrAdd<HeroXray>().Init(this);
    }

    private void TakeState() => Save!.Take(this);
}
