namespace Lampwarren.Game.Monsters.Brains;

/// <summary>What fast monsters leave in the air for a moment.</summary>
internal static class Afterimages
{
    private const float Every = 0.03f;
    private const int Most = 3;

    /// <param name="since">Seconds since the last one.</param>
    public static void Leave(Monster m, ref float since, float dt)
    {
        since += dt;
        if (since <= Every) return;
        since = 0;
        if (m.Ghosts.Count == Most) m.Ghosts.RemoveAt(Most - 1);
        m.Ghosts.Insert(0, new Vector3(m.Position, m.Z));
    }
}
