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

// Builds the field when the scene starts, and cleans up when it ends.
public sealed partial class GameField
{
    protected override void OnCreated()
    {
        Instance = this;
        // The previous field may have ended while it was frozen, kept the hero from acting (HoldAct), or hid his companions. Reset that.
        FieldFreezeSwitch.TurnOffForAll();
        HoldAct = false;
        Clock.TimeScale = 1;
        HeroPets.Hidden = false;
        fieldCamera ??= SceneTree.SceneRoot.GetInSelfOrChildren<FieldCamera>();
        // "No FieldCamera was found. Please add one to the Main Camera."
        if (fieldCamera == null) Log.Warn("[GameField] FieldCamera 를 찾지 못했습니다. Main Camera 에 FieldCamera 를 붙여 주세요.");
        // Objects in the pool must not be updated.
        if (poolStorage != null) poolStorage.IsActive = false;
        PoolManager.Instance.Init(poolStorage);
    }

    protected override void OnStart()
    {
        CreateWorld();
        SpawnHero();
        // Subscribe only now. Earlier, the hero still stood at home, and a save would have overwritten his saved position.
        UserDataManager.Instance.Saving += UpdateSaveData;
        // Freeze the field until the comic ends. If other code has started the comic, don't, because nothing would unfreeze the field.
        if (IntroComic.ShouldPlay && !IntroComic.Playing)
        {
            Freeze(typeof(IntroComic));
            IntroComic.Play(static () => Freeze(typeof(IntroComic), isFrozen: false));
        }
        Object.Add<FieldTutorial>();
        StartupScreen.FieldReady();
    }

    protected override void OnDestroyed()
    {
        Monster.Killed -= OnMonsterKilled;
        Inventory.Changed -= ApplyEquippedGear;
        TrainBalance.ManaPotionDrunk -= Mana.Refill;
        if (Save != null) Inventory.Changed -= Save.MarkDirty;
        UserDataManager.Instance.Saving -= UpdateSaveData;
        // If another field has started meanwhile, the following values belong to it.
        if (Instance != this) return;
        Instance = null;
        NpcFaces.Hero = null;
        CaveData.Current = null;
        // The next field counts the seen cells again from its own save.
        ProfileBalance.SeenCellCount = 0;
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
        // The player's profile shows how many cells were seen.
        ProfileBalance.SeenCellCount = Sight.SeenCount;
        Sight.Seen += static (_, _) => ProfileBalance.SeenCellCount++;
        if (wallStreamer != null) wallStreamer.Init(World, fieldCamera, wallRoot, floorTilemap);
        // "No WallStreamer is connected."
        else Log.Error("[GameField] WallStreamer 가 연결되어 있지 않습니다.");
    }

    private void SpawnHero()
    {
        if (heroTemplate == null)
        {
            // "No template of the hero is connected."
            Log.Error("[GameField] Hero 프리팹이 연결되어 있지 않습니다.");
            return;
        }
        var heroObject = heroTemplate.Create();
        heroObject.Position = HomeSpot;
        heroObject.SetParent(unitRoot ?? Object);
        Hero = heroObject.Require<HeroController>();
        NpcFaces.Hero = Hero;
        HeroHealth = heroObject.Get<HeroHealth>();
        if (UserDataManager.Instance.IsLoaded)
        {
            Inventory.EnsureStart();
            Waypoints.RemoveOutsideWorld();
        }
        ApplyEquippedGear();
        Inventory.Changed += ApplyEquippedGear;
        TrainBalance.ManaPotionDrunk += Mana.Refill;
        heroObject.GetOrAdd<HeroStats>().Recompute(isNewHero: true);
        Object.GetOrAdd<MissionTracker>();
        Object.GetOrAdd<BossFight>();
        Object.GetOrAdd<BossLines>();
        if (drops != null)
        {
            drops.Init(dropRoot);
            drops.Changed += Save!.MarkDirty;
        }
        if (heroObject.Get<HeroMiner>() is { } miner) miner.WallBroken += OnWallBroken;
        Monster.Killed += OnMonsterKilled;
        Inventory.Changed += Save!.MarkDirty;

        Save!.RestoreHeroPositionHpAndMana(this);
        InitSystems();
        fieldCamera?.SetTarget(heroObject, snap: true);
        // While the field is frozen, OnUpdate skips these two steps. Do them once now, to show what the hero sees and play his region's music.
        Sight?.Update(heroObject.WorldPosition, 0);
        UpdateCurrentAndVisitedRegions(heroObject.WorldPosition);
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
        // The shrines have opened their gates now, so saved positions inside a gate are free.
        Save!.MoveHeroToSavedPosition(this);
        Save.PlaceDrops(this);
        Object.GetOrAdd<FieldEmissive>().Init(this);
        Object.GetOrAdd<HeroXray>().Init(this);
    }

    private void UpdateSaveData() => Save!.CopyFromField(this);
}
