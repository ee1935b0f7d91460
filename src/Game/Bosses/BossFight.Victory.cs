using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Field.Things;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Story;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Bosses;

// The end of a fight. These steps follow a win, in this order:
//
//   1. The last hit saves the win and the chest.
//   2. When the boss is gone, the chest appears.
//   3. The boss's story is told, if the player hasn't seen it.
//   4. The player can open the chest, and decides whether to double its contents.
//
// If the player leaves in between, the chest is there at the next start and can be opened at once. An untold story follows after that.
public sealed partial class BossFight
{
    /// <summary>Chest of the win that was just saved. It appears when the boss is gone.</summary>
    private BossChestSave? wonChest;

    private void OnFightEnded(bool isWon)
    {
        if (isWon) SaveWin();
        // Copy these values, because DetachBossFromFight clears them.
        var (isTest, lair, chest) = (Test, Lair, wonChest);
        if (DetachBossFromFight() is not { } boss) return;
        if (isWon && lair != null)
        {
            // A beaten boss of hell flees through a door, which stays open. All others leave a chest, except in a developer's test fight. There are no
            // test fights in hell.
            if (FieldLairs.IsHell(lair)) field!.Shrines?.HellBossFled(lair.Id);
            else if (isTest) FieldText.Show(boss.HitPos + new Vector2(0, 1.6f), Loc.Get("bossfx_test_end"), FieldText.Gold, big: true);
            else if (chest != null) StartRoutine(ShowChestAndStory(chest));
        }
        boss.Object.Destroy();
    }

    private void SaveWin()
    {
        // Each win is saved only once. Test fights and the bosses of hell leave no chest, so there is nothing to save.
        if (wonChest != null || Test || FieldLairs.IsHell(Lair)) return;
        if (Core is not { Won: true } boss || Lair is not { } lair || field?.Save is not { } save) return;
        // The chest appears where the boss was beaten, but at least this many cells away from the walls of the arena, so that the hero can reach it.
        const float DistanceFromWalls = 0.6f, DistanceFromUpperWall = 1.5f;
        // The position of a lair is the lower left corner of its middle cell. So the right and the upper wall are one cell farther away.
        var lowerLeft = new Vector2(lair.X - (FieldLairs.Left - DistanceFromWalls), lair.Y - (FieldLairs.Down - DistanceFromWalls));
        var upperRight = new Vector2(lair.X + (FieldLairs.Right + 1 - DistanceFromWalls), lair.Y + (FieldLairs.Up + 1 - DistanceFromUpperWall));
        var chestPosition = Vector2.Clamp(boss.HitPos, lowerLeft, upperRight);
        UserDataManager.Instance.SaveTogether(() =>
        {
            if (!save.Data.BossDown.Contains(lair.Id)) save.Data.BossDown.Add(lair.Id);
            wonChest = new BossChestSave
            {
                Id = lair.Id, X = RoundToHundredths(chestPosition.X), Y = RoundToHundredths(chestPosition.Y),
                Loot = BossRewards.RecordWinAndRollLoot(lair.Battle, boss.Diff),
            };
            save.Data.BossChests.RemoveAll(old => old.Id == lair.Id);
            save.Data.BossChests.Add(wonChest);
        });
        LogParams.BossKill(lair.Battle, boss.Diff);

        static float RoundToHundredths(float value) => MathF.Round(value * 100) / 100;
    }

    private IEnumerator<Wait> ShowChestAndStory(BossChestSave won)
    {
        if (ShowChest(won) is not { } chest) yield break;
        FieldFx.Instance?.Burst(chest.Pos + new Vector2(0, 0.4f), FieldText.Gold, count: 26);
        FieldFx.Shake(0.2f);
        // Lock the chest, because the player must not open it before the story is over.
        chest.IsLocked = true;
        yield return Wait.For(PlayStory(won.Loot.Battle, won.Loot.Diff));
        chest.IsLocked = false;
    }

    private IEnumerator<Wait> PlayStory(string bossId, int difficulty)
    {
        // Each boss has a story. The win over the twins on hard has another one, which is the last of the game.
        var isLastStory = bossId == "twins" && difficulty == BossDef.Hard;
        var story = isLastStory ? BossStory.Deep : bossId;
        if (!BossStory.Has(story) || BossStory.Seen(story)) yield break;
        yield return Wait.UnscaledSeconds(1.2f);
        yield return Wait.Until(CanStoryBegin);
        GameField.Freeze(this);
        var wasShown = false;
        // The second argument is called at the end of the story.
        BossStory.Play(story, isShown =>
        {
            GameField.Freeze(this, isFrozen: false);
            wasShown = isShown;
        });
        yield return Wait.Until(static () => !BossStory.Playing);
        // If the story couldn't be shown now, this method is called again when the player opens the boss's chest, and after the next win.
        if (!wasShown) yield break;
        // Save this only now, so that a player who leaves in the middle of the story sees it again.
        BossStory.MarkSeen(story);
        UserDataManager.Instance.SaveImmediate();
    }

    /// <summary>True when nothing else needs the player's attention: no screen, journey, cutscene, fight or other story.</summary>
    private bool CanStoryBegin() => field is { Hero.InputLocked: false, HeroHealth: not { IsDown: true } } && !GameField.Frozen && !Fighting
        && !ScreenFade.Busy && !PopupManager.Instance.IsAnyOpen && !BossRewardPopup.Waiting;

    private void ShowSavedChests()
    {
        if (field?.Save is not { } save) return;
        foreach (var chest in save.Data.BossChests)
            if (chest.Loot != null) ShowChest(chest);
    }

    /// <summary>Puts a chest into the field. When the player opens it, a screen asks whether to double the loot.</summary>
    private Chest? ShowChest(BossChestSave chest) => field!.Things?.AddBossChest(chest.Id, new Vector2(chest.X, chest.Y),
        at => BossRewardPopup.Open(chest, isDoubled => PayOutChest(chest, at, isDoubled)));

    private void PayOutChest(BossChestSave chest, Vector2 at, bool isDoubled)
    {
        // If the field is already gone, the chest stays in the save.
        if (!IsAlive || field?.Save is not { } save) return;
        // Remove the chest and hand out its loot in the same save, so that no save contains the loot twice or not at all.
        UserDataManager.Instance.SaveTogether(() =>
        {
            save.Data.BossChests.Remove(chest);
            GiveLoot(isDoubled ? BossRewards.CreateDoubledLoot(chest) : chest.Loot, new LootBundle(field, at));
        });
        FieldFx.Instance?.Burst(at + new Vector2(0, 0.4f), FieldText.Gold, count: 28);
        FieldFx.Shake(0.18f);
        // PlayStory does nothing if the player saw the story right after the win. It plays the story if they closed the game at that time.
        StartRoutine(PlayStory(chest.Loot.Battle, chest.Loot.Diff));
    }

    private static void GiveLoot(BossLoot loot, LootBundle bundleForBag)
    {
        if (loot.Gems > 0) bundleForBag.AddGems(loot.Gems);
        const string BossTokenKey = "b_token";
        bundleForBag.Add(BossTokenKey, loot.Token);
        foreach (var (key, count) in loot.Mats) bundleForBag.Add(key, count);
        // If the player has doubled the loot, there are a second staff and a second accessory.
        bundleForBag.Add(loot.Staff);
        bundleForBag.Add(loot.Acc);
        bundleForBag.Add(loot.Staff2);
        bundleForBag.Add(loot.Acc2);
        bundleForBag.SendToBag();
    }
}
