using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.World;

public static partial class FieldLairs
{
    /// <summary>The place where a boss waits.</summary>
    /// <param name="Id">The boss's id; for a lair in a hell site the site's id.</param>
    /// <param name="Battle">The boss fought here.</param>
    public sealed record Lair(string Id, string NameKey, string Battle, RegionId Region, int X, int Y)
    {
        public string Name => Loc.Get(NameKey);
        public Vector2 Center => new(X + 0.5f, Y + 0.5f);
    }
}
