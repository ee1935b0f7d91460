using Lampwarren.Game.World;

namespace Lampwarren.Game.Rules.Bosses;

/// <summary>Lairs in the order in which their bosses are to be beaten.</summary>
public static class LairOrder
{
    extension(FieldLairs)
    {
        /// <summary>The lair of the first boss that isn't down yet, or null when all are.</summary>
        public static FieldLairs.Lair? Next(ICollection<string>? down)
        {
            foreach (var boss in BossBalance.All)
                if (down?.Contains(boss.Id) != true && FieldLairs.Get(boss.Id) is { } lair) return lair;
            return null;
        }
    }
}
