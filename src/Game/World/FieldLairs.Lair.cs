using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.World;

public static partial class FieldLairs
{
    /// <summary>The place where a boss waits, at the cell (X, Y).</summary>
    /// <param name="Id">Id of the lair. In a hell site it is the site's id, everywhere else the same as <paramref name="Battle"/>.</param>
    /// <param name="Battle">Id of the boss.</param>
    public sealed record Lair(string Id, string NameKey, string Battle, RegionId Region, int X, int Y)
    {
        public string Name => Loc.Get(NameKey);
        public Vector2 Center => new(X + 0.5f, Y + 0.5f);
    }
}
