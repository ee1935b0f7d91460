namespace Lampwarren.Game.World;

// The parts of the puzzles. Their positions are relative to the lower left corner of the map. Where there are two layouts, the
// first is for maps of kind "A" and the second for kind "B".
public static partial class FieldShrineMaps
{
    /// <param name="QuarterTurnsFromRight">Direction of the statue before the hero turns it: 0 right, 1 down, 2 left, 3 up.</param>
    public readonly record struct StatueSpot(float X, float Y, int QuarterTurnsFromRight);

    /// <summary>The lane on which a snowball rolls, from X0 to X1 at the height Y.</summary>
    public readonly record struct SnowballLane(float X0, float X1, float Y);

    /// <summary>Distance from which the hero wakes a shrine, in cells.</summary>
    public const float WakeR = 1.7f;
    public const int BushHits = 3;
    /// <summary>Seconds until a statue can be turned again.</summary>
    public const float RotCd = 0.35f;

    public static readonly Vector2[][] ShrineBushes =
    [
        [new(3.6f, 16.4f), new(10.4f, 16.4f), new(7, 11.55f)],
        [new(5.55f, 12.45f), new(8.45f, 12.45f)],
    ];

    public static readonly Vector2[][] ShrineVines =
    [
        [],
        [new(7, 9.5f), new(3, 17.5f), new(11, 17.5f)],
    ];

    public static readonly StatueSpot[][] FrostStatues =
    [
        [new(3.2f, 11.3f, 3), new(10.8f, 11.3f, 1), new(7, 8.7f, 0)],
        [new(3, 11.4f, 1), new(11, 11.4f, 3), new(7, 8.7f, 2), new(7, 14.7f, 0)],
    ];

    public static readonly SnowballLane[][] FrostRolls =
    [
        [],
        [new(1.2f, 12.8f, 7.6f)],
    ];

    public static readonly Vector2 AltarAt = new(7.5f, 9.4f);

    /// <summary>The altar that jumps stands on one of these pedestals. Relative to the lower left corner of its map.</summary>
    public static readonly Vector2[] AltarPeds = [new(7.5f, 9.6f), new(3.9f, 11.1f), new(11.1f, 11.1f), new(4.6f, 6.7f), new(10.4f, 6.7f)];

    /// <summary>Torches of the crystal plaza, relative to its lower left corner.</summary>
    public static readonly Vector2[] Torches = [new(4.6f, 8), new(10.4f, 8), new(3.2f, 5), new(11.8f, 5)];
    public static readonly Vector2[] HellTorches = [new(4.8f, 7.2f), new(12.2f, 7.2f), new(8.5f, 2.5f)];
    public static int HellTorchCount => HellTorches.Length;

    public static Vector2 TorchAt(int i) => Plaza.P(Torches[i]);
    public static Vector2 HellTorchAt(int i) => HellPlaza.P(HellTorches[i]);
}
