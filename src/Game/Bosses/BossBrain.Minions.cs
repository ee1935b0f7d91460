using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses;

// Monsters that help it; they leave with the fight.
public abstract partial class BossBrain
{
    /// <summary>Calls one up, unless there are enough of them.</summary>
    /// <param name="template">Its kind.</param>
    /// <param name="most">How many may be there at once.</param>
    /// <param name="x">Where it appears.</param>
    /// <param name="y">The same.</param>
    protected void CallMinion(string template, int most, float x, float y)
    {
        if (B.State == "dead" || B.HeroOff || GameField.Instance is not { Spawner: { } spawner, World: { } world }) return;
        if (spawner.CountOwned(this) >= most) return;
        x = Clamp(x, Area.Left + 39, Area.Right - 39);
        y = Clamp(y, Area.Bottom + 23, Area.Top - 32);
        var at = B.Paint.U(x, y);
        var cell = CellPos.FromPoint(at);
        if (spawner.SpawnMinion(template, world.Generator.RegionAt(cell.X, cell.Y), at, this) == null) return;
        B.Puff(x, y, 97, 0.45f);
        GameSfx.Play("pop");
    }

    protected void DismissMinions() => GameField.Instance?.Spawner?.RemoveOwned(this);
}
