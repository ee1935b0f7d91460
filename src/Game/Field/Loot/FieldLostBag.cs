using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.Field.Loot;

/// <summary>
/// The bag that the hero leaves where he fainted, until he comes back for it. There is only one: when he leaves another, the first one is lost for good.
/// </summary>
public sealed partial class FieldLostBag : Component
{
    /// <summary>The hero takes the bag back when he is nearer than this.</summary>
    private const float PickUpDistancePx = 70;

    private const float BannerSeconds = 2.6f;

    private static readonly Color TakenTextColor = Color.FromBytes(154, 230, 160);
    private static readonly Color BurstColor = Color.FromBytes(255, 226, 122);

    private GameField? field;
    private HeroHealth? health;
    private LostBagSave? bag;

    /// <summary>Raised when the hero has fainted and left a bag that isn't empty.</summary>
    public event Action? Dropped;

    public bool Has => bag != null;

    public Vector2 Pos => bag == null ? default : new Vector2(bag.X, bag.Y);

    public void Init(GameField field, SceneObject? root)
    {
        (this.field, parent) = (field, root);
        if (field.Save is { } save)
        {
            // Ignore a damaged record without materials.
            bag = save.Data.LostBag is { Mats: not null } lost ? lost : null;
            if (bag != null) bag.Gear ??= [];
            // If the bag is outside the world, where the hero could never fetch it, move it home.
            if (bag != null && !WorldGenerator.InWorld(Pos)) (bag.X, bag.Y) = (field.HomeSpot.X, field.HomeSpot.Y);
            save.Data.LostBag = bag;
        }
        health = field.HeroHealth;
        if (health != null) health.Fainted += OnFainted;
    }

    protected override void OnUpdate()
    {
        FaintPopup.DropBagIfPopupNotShown();
        if (bag != null && health is { IsDown: false } && !GameField.Frozen
            && Monster.FlatDistance(health.Object.WorldPosition, Pos) * GameUnits.HtmlCellPx < PickUpDistancePx) TakeBack(bag);
        UpdateView();
    }

    protected override void OnDestroyed()
    {
        if (health != null) health.Fainted -= OnFainted;
        FaintPopup.DiscardRequest();
    }

    private static void ShowBanner(string key) => FieldHud.Instance?.Banner(Loc.Get(key), BannerSeconds);

    private static float RoundToHundredths(float v) => MathF.Round(v * 100) / 100;

    private void OnFainted()
    {
        if (!UserDataManager.Instance.IsLoaded || field?.Hero == null) return;
        // Losing a boss fight never costs the bag, so don't ask the player about it. The hero wakes by the campfire.
        if (BossFight.Fighting)
        {
            ShowBanner("lostbag_faint_camp");
            return;
        }
        // FaintPopup still asks the player about an earlier faint, which shouldn't happen. Don't ask twice, but leave the bag here.
        if (FaintPopup.Waiting)
        {
            DropBag();
            return;
        }
        var mats = new Dictionary<string, int>();
        var gear = new List<GearItem>();
        Inventory.PeekBag(mats, gear);
        var olderBag = bag;
        FaintPopup.Open(mats, gear, olderBag, choice =>
        {
            if (!IsAlive) return;
            switch (choice)
            {
                // The player has paid with gems, so the hero gets up where he fainted.
                case FaintPopup.Choice.Here:
                    health!.ReviveHere(FaintPopup.ReviveInvincible);
                    ShowBanner("lostbag_revived");
                    break;
                // The player has watched an ad. HeroHealth wakes the hero in the camp, and he still has his bag.
                case FaintPopup.Choice.Keep:
                    ShowBanner(olderBag != null ? "lostbag_kept_old" : "lostbag_kept");
                    break;
                // HeroHealth wakes the hero in the camp, but his bag stays here.
                default:
                    DropBag();
                    break;
            }
        });
    }

    /// <summary>Leaves the hero's bag where he fainted. An older bag that he hasn't fetched is lost.</summary>
    private void DropBag()
    {
        if (field is not { Hero: { } hero, Save: { } save }) return;
        var olderBag = bag;
        var position = FieldDepth.FindVisibleSpotNear(field.World!, hero.Object.WorldPosition);
        // Put the new bag into the save record before it is filled, because filling it may write the save.
        bag = save.Data.LostBag = new LostBagSave { X = RoundToHundredths(position.X), Y = RoundToHundredths(position.Y) };
        Inventory.LoseBag(bag.Mats, bag.Gear);
        var hasContents = bag.Mats.Count > 0 || bag.Gear.Count > 0;
        if (!hasContents) bag = save.Data.LostBag = null;
        if (hasContents || olderBag != null) save.Write(field);
        if (hasContents) Dropped?.Invoke();
        ShowBanner((hasLostOldBag: olderBag != null, hasContents) switch
        {
            (true, true) => "lostbag_faint_lost_new",
            (true, false) => "lostbag_faint_lost",
            (false, true) => "lostbag_faint_drop",
            _ => "lostbag_faint_camp",
        });
    }

    private void TakeBack(LostBagSave found)
    {
        // Everything flies into the hero's bag, and is added when it arrives.
        var position = Pos;
        if (field!.Drops is { } drops)
        {
            // Remove each thing before it flies: a save that is written meanwhile must contain it only once.
            foreach (var key in found.Mats.Keys.ToArray())
                if (found.Mats.Remove(key, out var count)) drops.MatFly(key, count, position);
            while (found.Gear.Count > 0)
            {
                var item = found.Gear[0];
                found.Gear.RemoveAt(0);
                drops.GiveGear(item, position);
            }
        }
        bag = null;
        if (field.Save is { } save) save.Data.LostBag = null;
        FieldText.Show(position + new Vector2(0, 1.6f), TextIcon.Bag + Loc.Get("lostbag_taken"), TakenTextColor, big: true);
        FieldFx.Instance?.Burst(position + new Vector2(0, 0.4f), BurstColor, count: 16);
        // The bag has no sound of its own, so use that of a large monster's death.
        GameSfx.Play("killBig", volume: 0.6f);
        field.Save?.Write(field);
    }
}
