using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Story;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Bosses;

// The end of a fight, and the chest that a beaten boss leaves. It stands there until the hero opens it.
public sealed partial class BossFight
{
    private void End(bool win)
    {
        var (test, lair) = (Test, Lair);
        if (Forget() is not { } core) return;
        if (win && lair != null)
        {
            if (FieldLairs.IsHell(lair)) field!.Shrines?.HellBossFled(lair.Id);
            else if (test) FieldText.Show(core.HitPos + new Vector2(0, 1.6f), Loc.Get("bossfx_test_end"), FieldText.Gold, true);
            else Reward(lair, core);
        }
        core.Object.Destroy();
    }

    private void Reward(FieldLairs.Lair lair, BossCore core)
    {
        if (field!.Save is not { } save) return;
        if (!save.Data.BossDown.Contains(lair.Id)) save.Data.BossDown.Add(lair.Id);
        save.MarkDirty();
        // Each boss has a story of his own; the last one follows the twins on hard.
        var story = lair.Battle == "twins" && core.Diff == 2 ? BossStory.Deep : lair.Battle;
        var loot = BossRewards.Make(lair.Battle, core.Diff);
        LogParams.BossKill(lair.Battle, core.Diff);

        var at = Vector2.Clamp(core.HitPos, new(lair.X - 5.4f, lair.Y - 6.4f), new(lair.X + 6.4f, lair.Y + 7.5f));
        PutChest(lair.Id, at, loot);
        FieldFx.Instance?.Burst(at + new Vector2(0, 0.4f), FieldText.Gold, 26);
        FieldFx.Shake(0.2f);
        UserDataManager.Instance.Save();
        if (BossStory.Has(story) && !BossStory.Seen(story)) StartRoutine(Tell(story));
    }

    private void PutChest(string id, Vector2 at, BossLoot loot)
    {
        var save = field!.Save!;
        var chest = new BossChestSave { Id = id, X = Cents(at.X), Y = Cents(at.Y), Loot = loot };
        save.Data.BossChests.RemoveAll(old => old.Id == id);
        save.Data.BossChests.Add(chest);
        save.MarkDirty();
        ShowChest(chest, at);

        static float Cents(float v) => MathF.Round(v * 100) / 100;
    }

    private void RestoreChests()
    {
        if (field?.Save is not { } save) return;
        foreach (var chest in save.Data.BossChests)
            if (chest.Loot != null) ShowChest(chest, new Vector2(chest.X, chest.Y));
    }

    private void ShowChest(BossChestSave chest, Vector2 at) => field!.Things?.AddBossChest(chest.Id, at, p => Open(chest, p));

    private void Open(BossChestSave chest, Vector2 at)
    {
        if (chest.Loot == null || BossRewardPopup.Waiting) Pay(chest, at, doubled: false);
        else BossRewardPopup.Open(chest, doubled => Pay(chest, at, doubled));
    }

    private void Pay(BossChestSave chest, Vector2 at, bool doubled)
    {
        // The answer may come when the field is gone; the chest then waits in the save.
        if (!Alive || field?.Save is not { } save) return;
        // The chest gives first: the save may be written at any moment.
        save.Data.BossChests.Remove(chest);
        save.MarkDirty();
        if (chest.Loot is not { } loot) return;
        if (doubled) loot = BossRewards.Doubled(chest);
        var haul = new Haul(field, at);
        if (loot.Gems > 0) haul.AddGems(loot.Gems);
        haul.Add("b_token", loot.Token);
        foreach (var (key, n) in loot.Mats) haul.Add(key, n);
        haul.Add(loot.Staff);
        haul.Add(loot.Acc);
        haul.Add(loot.Staff2);
        haul.Add(loot.Acc2);
        haul.Show();
        FieldFx.Instance?.Burst(at + new Vector2(0, 0.4f), FieldText.Gold, 28);
        FieldFx.Shake(0.18f);
        UserDataManager.Instance.Save();
    }

    private IEnumerator<Wait> Tell(string story)
    {
        yield return Wait.RealSeconds(1.2f);
        yield return Wait.Until(static () => !IntroComic.Playing && !BossStory.Playing);
        // Only now: who left before it began hears it after his next win.
        if (!BossStory.MarkSeen(story)) yield break;
        UserDataManager.Instance.Save();
        GameField.Freeze(this);
        BossStory.Play(story, () => GameField.Freeze(this, false));
    }
}
