namespace Lampwarren.Game.Monsters.Brains;

/// <summary>What fast monsters leave in the air for a moment.</summary>
internal static class Afterimages
{
    private const float Interval = 0.03f;
    private const int MaxCount = 3;

    /// <param name="secondsSinceLast">Seconds since the last one.</param>
    public static void AddWhenDue(Monster monster, ref float secondsSinceLast, float dt)
    {
        secondsSinceLast += dt;
        if (secondsSinceLast <= Interval) return;
        secondsSinceLast = 0;
        if (monster.Ghosts.Count == MaxCount) monster.Ghosts.RemoveAt(MaxCount - 1);
        monster.Ghosts.Insert(0, new Vector3(monster.Position, monster.Z));
    }
}
