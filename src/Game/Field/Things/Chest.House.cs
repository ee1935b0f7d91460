using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Drops;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Field.Things;

// A chest in a house shows its contents, and asks the player before it opens.
public sealed partial class Chest
{
    /// <summary>After a refusal, the hero must go this far away before he can hit the chest again.</summary>
    private const float MinDistanceToAskAgainCells = 2.5f;

    public bool House;

    public bool Asking { get; private set; }

    /// <summary>True after the player has refused to open the chest, until the hero has gone away from it.</summary>
    public bool Wait { get; private set; }

    private void AskWhetherToOpen()
    {
        // After a refusal, the hero must go away from the chest, and then hit it twice before it asks again.
        Hp = 2;
        // Only one question can be open. While there is another, this one counts as refused.
        IsWaitingForHeroToLeave = BossRewardPopup.Waiting;
        if (IsWaitingForHeroToLeave || GameField.Instance is not { } field) return;
        Asking = true;
        var loot = HouseLoot.Roll(GetRegion(field));
        List<BossRewardPopup.Row> rows =
        [
            new(FindSprite("HUD_Icon_Goods_Gem"), "×" + HouseLoot.Gems),
            new(FindSprite("wing-feather"), "×" + HouseLoot.Feathers),
            new(PixelUi.MatSprite(loot.Wall), "×" + loot.WallN),
        ];
        if (loot.Ore != null) rows.Insert(2, new(PixelUi.MatSprite(loot.Ore), "×" + loot.OreN)); // Before the wall's material.
        BossRewardPopup.OpenChest(FindSprite($"chest-{Skin}-closed-64"), Loc.Get("field_house_chest"), rows, yes =>
        {
            Asking = false;
            IsWaitingForHeroToLeave = !yes;
            if (yes && field.IsAlive) GiveHouseLoot(field, loot);
        });
    }

    private void GiveHouseLoot(GameField field, HouseLoot loot)
    {
        Open = true;
        field.Save?.AddDone(Id);
        var rewards = new LootBundle(field, Pos);
        rewards.AddGems(HouseLoot.Gems);
        rewards.AddFeathers(HouseLoot.Feathers);
        rewards.Add(loot.Ore, loot.OreN);
        rewards.Add(loot.Wall, loot.WallN);
        rewards.SendToBag();
        // While the player was being asked, the chest may have been removed together with its part of the cave. Then there is nothing to show.
        if (Root is not { IsAlive: true }) return;
        FieldFx.Instance?.Burst(Pos, Gold, count: 16);
        ShowOpenOrClosed();
    }

    private void StopWaitingIfHeroHasLeft(GameField field) =>
        IsWaitingForHeroToLeave = Monster.FlatDistance(field.Hero!.Object.WorldPosition, Pos) <= MinDistanceToAskAgainCells;
}
