using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Game.Hazards;

/// <summary>Everything that is dangerous in the cave besides monsters: hazards on the ground, sandstorms and heat waves.</summary>
public sealed partial class FieldHazards : Component
{
    // Coordinates and lengths are design pixels (86.4 per cell), times are seconds and angles are radians, unless a comment says otherwise.
    // The position of a hazard is the point where it touches the ground.
    //
    // Every kind of hazard has an Update and a Draw method. They are in the file of its region: Forest, Ice, Hive (also for the desert) or
    // Crystal (also for hell). The other files are:
    //   Placement: creates the hazards of a chunk when the chunk is loaded
    //   Strike: what the hero's attacks do to hazards
    //   Waves, Screen: sandstorms, heat waves and poison, and their effects on the whole view
    //   Paint, Parts, Art: drawing tools, particles and sprites
    //
    // Many kinds have states, for example "idle", "swell", "cloud" and "regrow". Change them with SetState.

    private const float PxPerCell = GameUnits.HtmlCellPx;
    private const float GroundYScale = GameUnits.GroundYScale;

    /// <summary>Hazards act only while their horizontal and vertical distances from the hero are smaller than these.</summary>
    private const float ActiveRangeX = 14 * PxPerCell, ActiveRangeY = 16 * PxPerCell;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Instance = null);

    private readonly List<Hazard> hazards = [];
    /// <summary>For each source of continuous damage, such as "gas" or "poison", the seconds until it damages the hero again.</summary>
    private readonly Dictionary<string, float> damageCooldowns = [];
    private GameField? field;
    private WorldGrid world = null!;

    /// <summary>The clock that all cycles follow. It stops while the game is paused.</summary>
    private Instant time;
    private float frameSeconds = 0.016f;
    /// <summary>Position of the hero's feet.</summary>
    private float heroX, heroY;
    /// <summary>Velocity with which hazards push the hero in this frame, in design pixels per second.</summary>
    private float heroPushSpeedX, heroPushSpeedY;
    /// <summary>Seconds until the frost at the edges of the view disappears. Until then, no statue can freeze the hero again.</summary>
    private float frostSecondsLeft;
    private bool isHeroDown;
    /// <summary>True when hazards can affect the hero: he is on his feet and outside of the camp.</summary>
    private bool isHeroVulnerable;

    /// <summary>
    /// The kinds of hazards. Less obvious ones: Comb is a honeycomb full of bees, Thin is ice that breaks, Roll is a lane with snowballs, Tiles
    /// is a floor that strikes in patterns, and HBeam is a horizontal beam of light.
    /// </summary>
    public enum K
    {
        Vine = 0, Spore = 1, Gas = 2, Comb = 3, Honey = 4, Sand = 5, Thin = 6, Roll = 7, Statue = 8, Tower = 9, Vent = 10,
        Tiles = 11, HBeam = 12,
    }

    public static FieldHazards? Instance { get; private set; }

    public int Count => hazards.Count;

    internal IReadOnlyList<Hazard> All => hazards;

    internal Instant Time
    {
        get => time;
        set => time = value;
    }

    /// <param name="gameField">The field. Its hero and its world must exist already.</param>
    /// <param name="propRoot">Not used, because hazards have no scene objects of their own.</param>
    public void Init(GameField gameField, SceneObject? propRoot)
    {
        field = gameField;
        world = gameField.World!;
        InitDrawing();
        StartPlacingHazards();
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnUpdate()
    {
        if (field?.Hero == null) return;
        // UpdateWeather sets the wave again in each frame.
        Wave = null;
        if (GameField.Frozen)
        {
            heatVignetteOpacity = 0;
            return;
        }
        AddHazardsToNewChunks();
        frameSeconds = Clock.DeltaSeconds;
        time += frameSeconds;
        heroPushSpeedX = heroPushSpeedY = 0;
        frostSecondsLeft = MathF.Max(frostSecondsLeft - frameSeconds, 0);
        heatVignetteOpacity = MathF.Max(heatVignetteOpacity - 2 * frameSeconds, 0);
        var hero = field.Hero.Object.WorldPosition;
        (heroX, heroY) = (hero.X * PxPerCell, hero.Y * PxPerCell);
        isHeroDown = field.HeroHealth is { IsDown: true };
        isHeroVulnerable = !isHeroDown && !field.InCampArea(hero);
        for (var i = 0; i < hazards.Count; i++)
        {
            var hazard = hazards[i];
            if (IsNearHero(hazard))
            {
                hazard.SecondsInState += frameSeconds;
                UpdateHazard(hazard);
            }
            // A broken tower is repaired even while the hero is far away.
            else if (hazard is { Kind: HazardKind.Tower, RepairSecondsLeft: > 0 }) UpdateBrokenTower(hazard);
        }
        UpdateWeather(hero);
        UpdatePoisonClouds();
        UpdatePoison();
        UpdateParticles();
        if (heroPushSpeedX != 0 || heroPushSpeedY != 0) field.Hero.Push(new Vector2(heroPushSpeedX, heroPushSpeedY) / PxPerCell);
    }

    protected override void OnDestroyed()
    {
        // Without a field, Init wasn't called, and there is no world either.
        if (field != null)
        {
            world.ChunkLoaded -= OnChunkLoaded;
            world.ChunkUnloaded -= OnChunkUnloaded;
        }
        foreach (var hazard in hazards) FieldHittables.Remove(hazard);
        if (Instance == this) Instance = null;
    }

    private void UpdateHazard(Hazard hazard)
    {
        switch (hazard.Kind)
        {
            case HazardKind.Vine: UpdateVine(hazard); break;
            case HazardKind.Spore: UpdateSporeBush(hazard); break;
            case HazardKind.Gas: UpdateGas(hazard); break;
            case HazardKind.Comb: UpdateHoneycomb(hazard); break;
            case HazardKind.Honey: UpdateHoney(hazard); break;
            case HazardKind.Sand: UpdateSandWhirl(hazard); break;
            case HazardKind.Thin: UpdateThinIce(hazard); break;
            case HazardKind.Roll: UpdateSnowballLane(hazard); break;
            case HazardKind.Statue: UpdateStatue(hazard); break;
            case HazardKind.Tower: UpdateTower(hazard); break;
            case HazardKind.Vent: UpdateVent(hazard); break;
            case HazardKind.Tiles: UpdateTrapTiles(hazard); break;
            case HazardKind.HBeam: UpdateBeam(hazard); break;
        }
    }

    private bool IsNearHero(Hazard hazard) => MathF.Abs(GetXNearestToHero(hazard) - heroX) <= ActiveRangeX && MathF.Abs(hazard.Y - heroY) <= ActiveRangeY;

    /// <summary>Returns the X coordinate of the hazard's part that is nearest to the hero. Lanes, beams and floors are wide.</summary>
    private float GetXNearestToHero(Hazard hazard) =>
        hazard.HazardRightX > hazard.HazardLeftX ? Math.Clamp(heroX, hazard.HazardLeftX, hazard.HazardRightX) : hazard.X;

    /// <summary>Returns the distance between the hero and a point, measured along the ground.</summary>
    private float GetDistanceToHero(float x, float y) => GroundGeometry.GetDistance(new(heroX, heroY), new(x, y));

    private float GetDistanceToHero(Hazard hazard) => GetDistanceToHero(hazard.X, hazard.Y);

    /// <summary>Returns the damage in the region where the hero is. Enemies and hazards get stronger from region to region.</summary>
    private int ScaleDamageToRegion(float baseDamage) => Math.Max(1, (int)MathF.Floor(field!.Region.Atk * baseDamage * 0.7f + 0.5f));

    /// <summary>Damages the hero once and pushes him away from a point.</summary>
    internal void Hurt(float baseDamage, float cellX, float cellY) => field!.HeroHealth?.Hurt(ScaleDamageToRegion(baseDamage), new Vector2(cellX, cellY));

    private void HurtHeroOverTime(float baseDamage) => field!.HeroHealth?.Dot(ScaleDamageToRegion(baseDamage));

    /// <summary>Returns true once per interval, so that continuous damage isn't dealt in every frame. Hazards with the same key share the interval.</summary>
    private bool TryStartCooldown(string key, float seconds)
    {
        var left = damageCooldowns.GetValueOrDefault(key) - frameSeconds;
        var isDue = left <= 0;
        damageCooldowns[key] = isDue ? seconds : left;
        return isDue;
    }

    /// <summary>Returns true and false in turn, so that a mark blinks.</summary>
    private bool IsBlinkOn(float changesPerSecond) => time.CountCycles(changesPerSecond) % 2 == 1;
}
