using Lampwarren.Game.World;

namespace Lampwarren.Game.Rules.Bosses;

/// <summary>Adds the order of the bosses to the lairs, which know only their location.</summary>
public static class LairOrder
{
    extension(FieldLairs)
    {
        /// <summary>Returns the lair of the next boss that the player has to beat, null when all are beaten.</summary>
        /// <param name="down">Ids of the bosses that are beaten in this world.</param>
        public static FieldLairs.Lair? Next(ICollection<string>? down)
        {
            foreach (var boss in BossBalance.All)
                if (down?.Contains(boss.Id) != true && FieldLairs.Get(boss.Id) is { } lair) return lair;
            return null;
        }
    }
}
