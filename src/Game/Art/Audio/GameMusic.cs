using Lampwarren.Game.World;

namespace Lampwarren.Game.Art.Audio;

/// <summary>One track at a time. Callers say which one they wish for, as often as they like.</summary>
public sealed class GameMusic
{
    /// <summary>Wishes for the track of a key, or for silence.</summary>
    public static void Want(string? key)
    {
    }

    /// <summary>The track that fits the place, or the fight while a boss is awake; null for silence.</summary>
    public static string? Pick(RegionId region, string? bossId, bool awake, bool hard)
    {
        if (awake && !string.IsNullOrEmpty(bossId)) return bossId switch
        {
            "queen" => "bossQueen",
            "twins" when hard => "bossTwinsHard",
            _ => "boss",
        };
        return region switch
        {
            RegionId.Camp => "camp",
            RegionId.Moss => "moss",
            RegionId.Hive => "hive",
            RegionId.Desert => "desert",
            RegionId.Ice => "ice",
            RegionId.Crystal => "crystal",
            RegionId.Hell => "hell",
            _ => null,
        };
    }
}
