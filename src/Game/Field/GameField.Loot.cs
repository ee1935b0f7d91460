using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field;

// What broken walls and killed monsters give.
public sealed partial class GameField
{
    private void OnWallBroken(CellPos cell, CellData before)
    {
        Save!.Data.Broken++;
        drops?.OnWallBroken(cell, before);
    }

    private void OnMonsterKilled(Monster monster)
    {
        if (monster.NoLoot) return;
        Save!.Data.Kills++;
        Save.MarkDirty();
    }
}
