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
/// The bag that stays where the hero fainted, until he comes back for it. There is only one: who loses another loses the
/// first for good.
/// </summary>
public sealed partial class FieldLostBag : Component
{
    /// <summary>How near the hero must come, in design pixels.</summary>
    private const float TakePx = 70;

    private const float BannerTime = 2.6f;

    private static readonly Color TakeColor = Color.FromBytes(154, 230, 160);
    private static readonly Color BurstColor = Color.FromBytes(255, 226, 122);

    private GameField? field;
    private HeroHealth? health;
    private LostBagSave? bag;

    /// <summary>The hero fainted and left a bag that wasn't empty.</summary>
    public event Action? Dropped;

    public bool Has => bag != null;

    public Vector2 Pos => bag == null ? default : new Vector2(bag.X, bag.Y);

    public void Init(GameField field, SceneObject? root)
    {
        (this.field, parent) = (field, root);
        if (field.Save is { } save)
        {
            bag = save.Data.LostBag is { Mats: not null } lost ? lost : null;
            if (bag != null) bag.Gear ??= [];
            // Nobody could fetch it from outside the world.
            if (bag != null && !WorldGenerator.InWorld(Pos)) (bag.X, bag.Y) = (field.HomeSpot.X, field.HomeSpot.Y);
            save.Data.LostBag = bag;
        }
        health = field.HeroHealth;
        if (health != null) health.Fainted += OnFainted;
    }

    protected override void OnUpdate()
    {
        FaintPopup.DropIfNotShown();
        if (bag != null && health is { IsDown: false } && !GameField.Frozen
            && Monster.FlatDistance(health.Object.WorldPosition, Pos) * GameUnits.HtmlCellPx < TakePx) TakeBack(bag);
        Draw();
    }

    protected override void OnDestroyed()
    {
        if (health != null) health.Fainted -= OnFainted;
        FaintPopup.Forget();
    }

    private static void Say(string key) => FieldHud.Instance?.Banner(Loc.Get(key), BannerTime);

    private static float Round(float v) => MathF.Round(v * 100) / 100;

    private void OnFainted()
    {
        if (!UserDataManager.Instance.IsLoaded || field?.Hero == null) return;
        if (BossFight.Fighting)
        {
            Say("lostbag_faint_camp");
            return;
        }
        if (FaintPopup.Waiting)
        {
            Drop();
            return;
        }
        var mats = new Dictionary<string, int>();
        var gear = new List<GearItem>();
        Inventory.PeekBag(mats, gear);
        var old = bag;
        FaintPopup.Open(mats, gear, old, choice =>
        {
            if (!IsAlive) return;
            if (choice == FaintPopup.Choice.Here)
            {
                health!.ReviveHere(FaintPopup.ReviveInvincible);
                Say("lostbag_revived");
            }
            else if (choice == FaintPopup.Choice.Keep) Say(old != null ? "lostbag_kept_old" : "lostbag_kept");
            else Drop();
        });
    }

    private void Drop()
    {
        if (field is not { Hero: { } hero, Save: { } save }) return;
        var old = bag;
        var at = FieldDepth.SeenAt(field.World!, hero.Object.WorldPosition);
        // The new bag lies in the record before the old one is emptied into it: that may write the save.
        bag = save.Data.LostBag = new LostBagSave { X = Round(at.X), Y = Round(at.Y) };
        Inventory.LoseBag(bag.Mats, bag.Gear);
        var had = bag.Mats.Count > 0 || bag.Gear.Count > 0;
        if (!had) bag = save.Data.LostBag = null;
        if (had || old != null) save.Write(field);
        if (had) Dropped?.Invoke();
        Say((old != null, had) switch
        {
            (true, true) => "lostbag_faint_lost_new",
            (true, false) => "lostbag_faint_lost",
            (false, true) => "lostbag_faint_drop",
            _ => "lostbag_faint_camp",
        });
    }

    /// <summary>Piece by piece, so that a save in between holds each in one place.</summary>
    private void TakeBack(LostBagSave found)
    {
        var at = Pos;
        if (field!.Drops is { } drops)
        {
            foreach (var key in found.Mats.Keys.ToArray())
                if (found.Mats.Remove(key, out var n)) drops.MatFly(key, n, at);
            while (found.Gear.Count > 0)
            {
                var item = found.Gear[0];
                found.Gear.RemoveAt(0);
                drops.GiveGear(item, at);
            }
        }
        bag = null;
        if (field.Save is { } save) save.Data.LostBag = null;
        FieldText.Show(at + new Vector2(0, 1.6f), TextIcon.Bag + Loc.Get("lostbag_taken"), TakeColor, big: true);
        FieldFx.Instance?.Burst(at + new Vector2(0, 0.4f), BurstColor, 16);
        GameSfx.Play("killBig", 0.6f);
        field.Save?.Write(field);
    }
}
