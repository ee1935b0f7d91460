namespace Lampwarren.Game.Monsters.Brains;

/// <summary>Creates the afterimages of fast monsters.</summary>
internal static class Afterimages
{
    private const float IntervalSeconds = 0.03f;
    private const int MaxCount = 3;

    /// <summary>Adds an afterimage at the monster's position, unless the last one is too recent. Call this in every frame.</summary>
    public static void AddWhenDue(Monster monster, ref float secondsSinceLast, float dt)
    {
        secondsSinceLast += dt;
        if (secondsSinceLast <= IntervalSeconds) return;
        secondsSinceLast = 0;
        if (monster.AfterimagePositionsWithHeight.Count == MaxCount) monster.AfterimagePositionsWithHeight.RemoveAt(MaxCount - 1);
        monster.AfterimagePositionsWithHeight.Insert(0, new Vector3(monster.Position, monster.Z));
    }
}
