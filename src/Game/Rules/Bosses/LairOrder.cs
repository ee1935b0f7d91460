using Lampwarren.Game.World;

namespace Lampwarren.Game.Rules.Bosses;

/// <summary>Adds to <see cref="FieldLairs"/> the order in which the player has to beat the bosses. The lairs themselves only know where they are.</summary>
public static class LairOrder
{
    extension(FieldLairs)
    {
        /// <summary>Returns the lair of the next boss that the player has to beat, null when all are beaten.</summary>
        public static FieldLairs.Lair? FindNextLair(ICollection<string>? beatenBossIds)
        {
            foreach (var boss in BossBalance.All)
                if (beatenBossIds?.Contains(boss.Id) != true && FieldLairs.Get(boss.Id) is { } lair) return lair;
            return null;
        }
    }
}
