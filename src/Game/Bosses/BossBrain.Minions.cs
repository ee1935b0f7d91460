using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses;

// Monsters that help the boss. They disappear when the fight ends.
public abstract partial class BossBrain
{
    /// <summary>Creates a minion, unless this boss already has enough of them.</summary>
    protected void CallMinion(string template, int maxCount, float x, float y)
    {
        if (Boss.State == "dead" || Boss.IsIgnoringHero || GameField.Instance is not { Spawner: { } spawner, World: { } world }) return;
        if (spawner.CountOwned(this) >= maxCount) return;
        var at = Clamp(new Vector2(x, y), AreaAwayFromWalls);
        var worldPosition = Boss.ArenaToWorld(at);
        var cell = CellPos.FromPoint(worldPosition);
        if (spawner.SpawnMinion(template, world.Generator.RegionAt(cell.X, cell.Y), worldPosition, this) == null) return;
        Boss.Puff(at.X, at.Y, size: 97, life: 0.45f);
        GameSfx.Play("pop");
    }

    protected void DismissMinions() => GameField.Instance?.Spawner?.RemoveOwned(this);
}
