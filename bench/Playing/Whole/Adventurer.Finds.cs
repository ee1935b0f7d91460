using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Things;

namespace Lampwarren.Bench.Playing.Whole;

// Chests that he comes by: they hold ore, and now and then gems and feathers.
internal sealed partial class Adventurer
{
    /// <summary>So far he goes out of his way for one, and how often he looks around.</summary>
    private const float Worth = 9, LookEvery = 0.5f;

    private readonly HashSet<Vector2> left = [];
    private Chest? spotted;
    private double looked = -1;

    /// <summary>The nearest chest that he sees and hasn't tried yet.</summary>
    private Chest? Spotted()
    {
        if (hands.Played < looked + LookEvery) return spotted;
        looked = hands.Played;
        spotted = null;
        var least = Worth;
        foreach (var thing in FieldHittables.All)
        {
            if (thing is not Chest { CanHit: true, Shown: true, Boss: null } chest || chest.Kind == 'J' || left.Contains(chest.Pos)) continue;
            var (away, cell) = (Vector2.Distance(chest.Pos, feet.Here), CellPos.FromPoint(chest.Pos));
            if (away < least && cave.Sight!.IsSeen(cell.X, cell.Y)) (spotted, least) = (chest, away);
        }
        return spotted;
    }

    private void Plunder(Chest chest)
    {
        diary.Tell($"opens a chest at {chest.Pos}");
        left.Add(chest.Pos);
        spotted = null;
        if (!feet.GoTo(chest.Pos, 1)) return;
        var (gems, feathers) = (Save.Currency.Get(CurrencyType.Gem), Save.Currency.Feathers);
        for (var end = hands.Played + 8; hands.Played < end && chest.CanHit && !feet.Down && !PopupManager.Instance.IsAnyOpen;) feet.Step(default);
        if (PopupManager.Instance.IsAnyOpen) Answer();
        hands.Wait(0.5f);
        diary.Tell($"finds {Save.Currency.Get(CurrencyType.Gem) - gems} gems and {Save.Currency.Feathers - feathers} feathers");
    }
}
