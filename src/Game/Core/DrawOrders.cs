namespace Lampwarren.Game.Core;

/// <summary>
/// The drawing orders of everything in the field. A higher order covers a lower one. Within the same order, an object farther down the
/// screen covers those above it. Everything that stands on the ground therefore has the order <see cref="Figures"/>.
/// </summary>
public static class DrawOrders
{
    public const int FloorPlane = -101;
    public const int FloorTiles = -100;
    public const int WallShadows = -99;
    /// <summary>Light of the lantern and the campfire on the ground.</summary>
    public const int GroundLights = -98;
    /// <summary>
    /// Floor tiles that attack the hero. They use the orders from this one to −55. Fires and projectiles that land on them have higher orders,
    /// so that they stay visible.
    /// </summary>
    public const int HazardTiles = -57;
    /// <summary>Honey, wax and other spilled liquids. They are below the warnings, so that a warning is visible on them.</summary>
    public const int SpilledLiquids = -52;
    /// <summary>Waves and glows of the lantern on the ground. They use the orders from this one to −47. Warnings also use −50 to −48.</summary>
    public const int LanternGroundEffects = -50;
    /// <summary>Marked areas that announce attacks. They use the orders from this one to −48.</summary>
    public const int GroundWarnings = -50;
    /// <summary>Shapes that bosses paint on the floor, range rings and ground waves.</summary>
    public const int EffectsOnFloor = -40;
    /// <summary>Pearls that circle the hero, while they are behind him.</summary>
    public const int BehindFigures = -2;
    /// <summary>Spore clouds and the hero's afterimages.</summary>
    public const int CloudsAndAfterimages = 0;

    /// <summary>Hero, monsters, walls, chests and drops, sorted by the point where they touch the ground.</summary>
    public const int Figures = 1;

    public const int Slashes = 5;
    public const int WeaponAura = 6;
    public const int Particles = 50;
    public const int HitEffects = 60;
    public const int Lantern = 800;
    /// <summary>Lantern effects around the hero, such as snowflakes, leaves and a bee. They use the orders from this one to 852.</summary>
    public const int LanternEffectsOnHero = 848;
    /// <summary>Flying lantern effects and symbols on monsters. They use the orders from this one to 864.</summary>
    public const int FlyingLanternEffects = 860;
    /// <summary>Aim lines of monsters. Their laser beams use the orders above this one, up to 2002.</summary>
    public const int Lasers = 1999;

    /// <summary>The hero where something covers him. He is drawn faintly over it.</summary>
    public const int HeroXray = 2990;
    /// <summary>Dusk, fog, night and the steady glow of camp and ores. All of them are combined in one texture that covers the field.</summary>
    public const int Darkness = 3200;
    public const int PulsingOreGlows = 3250;
    public const int HurtFlash = 3250;
    /// <summary>The glow of a lantern that flies to the hero as a gift. The lantern itself has this order plus 10, so it covers the glow.</summary>
    public const int LanternGivenToHero = 3290;
    /// <summary>Sand and sparks that the wind blows across the view.</summary>
    public const int Weather = 3300;
    /// <summary>Shapes that bosses paint above the field: spells, health bars and marks.</summary>
    public const int EffectsAboveField = 3500;
    /// <summary>Numbers and messages in the field. They stay readable in the dark and in front of health bars.</summary>
    public const int FieldTexts = 3600;
    /// <summary>Loot that has just been won. It covers the damage numbers of the hits that won it.</summary>
    public const int CollectedLoot = 3650;
    /// <summary>The black that covers the whole field while a cutscene moves the view to a gate or back to the hero's old position.</summary>
    public const int CutsceneBlackout = 3700;
}
