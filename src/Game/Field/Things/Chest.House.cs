using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Drops;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Field.Things;

// A chest inside a house asks before it's opened.
public sealed partial class Chest
{
    /// <summary>How far the hero must go before a refused chest can be hit again.</summary>
    private const float HouseAway = 2.5f;

    public bool House;

    /// <summary>The player is being asked.</summary>
    public bool Asking { get; private set; }

    /// <summary>Refused, until the hero walks away.</summary>
    public bool Wait { get; private set; }

    private void Ask()
    {
        Hp = 2;
        Wait = BossRewardPopup.Waiting;
        if (Wait || GameField.Instance is not { } field) return;
        Asking = true;
        var loot = HouseLoot.Roll(RegionHere(field));
        List<BossRewardPopup.Row> rows =
        [
            new(Art("HUD_Icon_Goods_Gem"), "×" + HouseLoot.Gems),
            new(Art("wing-feather"), "×" + HouseLoot.Feathers),
            new(PixelUi.MatSprite(loot.Wall), "×" + loot.WallN),
        ];
        if (loot.Ore != null) rows.Insert(2, new(PixelUi.MatSprite(loot.Ore), "×" + loot.OreN));
        BossRewardPopup.OpenChest(Art($"chest-{Skin}-closed-64"), Loc.Get("field_house_chest"), rows, yes =>
        {
            Asking = false;
            Wait = !yes;
            if (yes && field.IsAlive) Pay(field, loot);
        });
    }

    private void Pay(GameField field, HouseLoot loot)
    {
        Open = true;
        field.Save?.AddDone(Id);
        var haul = new Haul(field, Pos);
        haul.AddGems(HouseLoot.Gems);
        haul.AddFeathers(HouseLoot.Feathers);
        haul.Add(loot.Ore, loot.OreN);
        haul.Add(loot.Wall, loot.WallN);
        haul.Show();
        if (Root is not { IsAlive: true }) return;
        FieldFx.Instance?.Burst(Pos, Gold, 16);
        Refresh();
    }

    private void StopWaiting(GameField field) =>
        Wait = Monster.FlatDistance(field.Hero!.Object.WorldPosition, Pos) <= HouseAway;
}
