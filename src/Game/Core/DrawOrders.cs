namespace Lampwarren.Game.Core;

/// <summary>
/// What covers what in the field. Within an order, what stands farther up the screen is drawn first; whatever stands on
/// the ground is therefore a sorting group of the order <see cref="Figures"/>.
/// </summary>
public static class DrawOrders
{
    public const int FloorPlane = -101;
    public const int FloorTiles = -100;
    /// <summary>On the ground before and beside walls.</summary>
    public const int WallShadows = -99;
    /// <summary>The light of lantern and campfire on the ground.</summary>
    public const int LightPools = -98;
    /// <summary>Floors of plates that strike, up to −55: what burns or lands on them must be seen.</summary>
    public const int Plates = -57;
    /// <summary>Honey, wax and whatever else was spilled: a warning must be seen on it.</summary>
    public const int Spills = -52;
    /// <summary>Waves and glows of the lantern on the ground, up to −47.</summary>
    public const int LanternGround = -50;
    /// <summary>Where a blow will land, up to −48.</summary>
    public const int GroundWarnings = -50;
    /// <summary>The painter's floor layer, range rings and ground waves.</summary>
    public const int PaintFloor = -40;
    /// <summary>Behind every figure: pearls on their way round the hero.</summary>
    public const int BehindFigures = -2;
    /// <summary>Spore clouds and the hero's afterimages.</summary>
    public const int Clouds = 0;

    /// <summary>Hero, monsters, walls, chests, drops: sorted by their ground.</summary>
    public const int Figures = 1;

    public const int Slashes = 5;
    public const int WeaponAura = 6;
    public const int Particles = 50;
    public const int Hits = 60;
    public const int Lantern = 800;
    /// <summary>Marks over the hero, up to 852.</summary>
    public const int HeroMarks = 848;
    /// <summary>Flying lantern effects and marks on monsters, up to 864.</summary>
    public const int LanternFlying = 860;
    /// <summary>Aim lines of monsters, then their beams, up to 2002.</summary>
    public const int Lasers = 1999;

    public const int HeroXray = 2990;
    /// <summary>Dusk, the glow of camp and ores, fog and night: one picture over the field.</summary>
    public const int Darkness = 3200;
    public const int OreBreath = 3250;
    public const int HurtFlash = 3250;
    /// <summary>The glow of a lantern on its way to the hero; the lantern itself is drawn 10 higher.</summary>
    public const int Gift = 3290;
    /// <summary>Sand and sparks that a wind drives over the view.</summary>
    public const int Weather = 3300;
    /// <summary>The painter's overlay layer: spells, bars, boss marks.</summary>
    public const int PaintOver = 3500;
    /// <summary>Numbers and messages of the field can be read in the dark, and before bars.</summary>
    public const int Texts = 3600;
    /// <summary>What was won, over the numbers of the blows that won it.</summary>
    public const int Loot = 3650;
    /// <summary>The black between two views, over all of the field.</summary>
    public const int Fade = 3700;
}
