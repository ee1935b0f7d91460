namespace Lampwarren.Game.Monsters.Brains;

/// <summary>Creates the afterimages of fast monsters.</summary>
internal static class Afterimages
{
    private const float IntervalSeconds = 0.03f;
    private const int MaxCount = 3;

    /// <summary>Adds an afterimage at the monster's position, unless the last one is too recent. Call this in every frame.</summary>
    /// <param name="monster">The monster that moves fast.</param>
    /// <param name="secondsSinceLast">Seconds since the last afterimage. This method updates the value.</param>
    /// <param name="dt">Seconds since the last frame.</param>
    public static void AddWhenDue(Monster monster, ref float secondsSinceLast, float dt)
    {
        secondsSinceLast += dt;
        if (secondsSinceLast <= IntervalSeconds) return;
        secondsSinceLast = 0;
        if (monster.Afterimages.Count == MaxCount) monster.Afterimages.RemoveAt(MaxCount - 1);
        monster.Afterimages.Insert(0, new Vector3(monster.Position, monster.Z));
    }
}
