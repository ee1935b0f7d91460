using System.Collections.Immutable;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Rules.Gear.CraftBalance;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Forge;

/// <summary>The smith's screen: a chain of tiers for each kind of gear, what the next piece needs, and the making of it.</summary>
public sealed partial class ForgePopup : PixelPopup, IClickTarget
{
    private static readonly ImmutableArray<Color> TierColors =
    [
        Hex(0xA9A29A), Hex(0xE0874A), Hex(0x9AA7B5), Hex(0x3FBF7F), Hex(0xE0455A),
        Hex(0x5FB8F0), Hex(0xA874E8), Hex(0xE9C95A), Hex(0xFF7A3A), Hex(0xE87AD8),
    ];

    private static readonly Color Up = Hex(0x4E923F), Caption = Hex(0x7A5947);
    private static readonly ImmutableArray<Cat> Cats = [Cat.Pick, Cat.Weapon, Cat.Armor];
    private static readonly ImmutableArray<string> CatNames = ["gear_kind_pick", "gear_kind_weapon", "gear_kind_armor"];

    public UiRect panel = null!;
    public FlatTab[] tabs = [];
    public Image tierGlow = null!, tierBadge = null!, art = null!, auraGlow = null!;
    public ForgeWeaponPreviewFx previewFx = null!;
    public Label tierText = null!, nameText = null!, statText = null!, optionText = null!, extraText = null!, wornText = null!;
    public SceneObject optionChip = null!, wornNote = null!;
    public UiElement cells = null!, needs = null!;
    public Func<ForgeGearCell> cellTemplate = null!;
    public Func<ForgeRecipeTile> needTemplate = null!;
    public FlatButton craftButton = null!;

    private Cat cat = Cat.Pick;
    private int tier;

    public static Color TierColor(int g) => TierColors[Math.Clamp(g, 1, TierColors.Length) - 1];

    public override void OnOpen()
    {
        result = null;
        reveal.Hide();
        tier = NextTier(cat);
        base.OnOpen();
    }

    public override void OnClose()
    {
        CloseTooltip();
        reveal.Hide();
        result = null;
        base.OnClose();
    }

    public override void Refresh()
    {
        CloseTooltip();
        for (var i = 0; i < tabs.Length; i++)
        {
            tabs[i].SetText(Loc.Get(CatNames[i]));
            tabs[i].SetState(cat == Cats[i], UpgradeTier(Cats[i]) > 0);
        }
        if (result != null) return;

        var max = MaxTier(cat);
        tier = Math.Clamp(tier, 1, max);
        ShowPiece();
        var (next, up) = (NextTier(cat), UpgradeTier(cat));
        var all = Sync(cells, cellTemplate, max);
        for (var i = 0; i < max; i++)
        {
            var k = i + 1;
            all[i].Set(GamePopup.GearSprite(cat, k), k, k == tier, k > next && Owned(cat, k) == 0, k == up, () =>
            {
                tier = k;
                Refresh();
            });
        }
        ShowRecipe();
        var block = Block(cat, tier);
        craftButton.Set(block ?? Loc.Get("forge_craft"), Craft, block == null);
        wornText.Text = block == null ? LossText() : "";
        wornNote.IsActive = wornText.Text.Length > 0;
    }

    /// <summary>A tap beside everything closes the bubble.</summary>
    public void OnPointerClick(UiPointer pointer) => CloseTooltip();

    protected override void OnCreated()
    {
        base.OnCreated();
        materialTooltip.Object.Add(new BackKeyTarget(CloseTooltip));
        for (var i = 0; i < tabs.Length; i++)
        {
            var c = Cats[i];
            tabs[i].Set(Loc.Get(CatNames[i]), () =>
            {
                cat = c;
                tier = NextTier(c);
                result = null;
                Refresh();
            });
        }
    }

    private void ShowPiece()
    {
        art.Sprite = GamePopup.GearSprite(cat, tier);
        art.Object.IsActive = art.Sprite != null;
        previewFx.SetKind(cat == Cat.Weapon ? Chain(cat, tier)?.aura : null);
        tierGlow.Color = TierColor(tier).Fade(0.45f);
        tierBadge.Color = TierColor(tier);
        tierText.Text = Loc.Get("forge_tier", tier);
        nameText.Text = Name(cat, tier);
        statText.Text = StatLine();
        var count = OptionCount(cat, tier);
        optionChip.IsActive = count > 0;
        optionText.Text = Loc.Get("forge_opt_count", count);
        extraText.Object.IsActive = cat == Cat.Pick;
        if (cat == Cat.Pick)
            extraText.Text = MaterialCatalog.Ore(tier + 1) is { } ore ? Loc.Get("forge_mine_until", ore.Name) : Loc.Get("forge_mine_all");
    }

    private string StatLine()
    {
        var value = Stat(cat, tier);
        var gain = value - WornStat(cat);
        var more = gain > 0 ? $" <size=24><color={Html(Up)}>▲{gain:N0}</color></size>" : "";
        return $"<size=24><color={Html(Caption)}>{StatName(cat)}</color></size> {value:N0}{more}";
    }

    /// <summary>What the worn piece gives, or bare paws.</summary>
    private static int WornStat(Cat c) => List(c).Find(x => x.Id == On(c)) is { } worn ? Stat(c, worn) : Stat(c, 0);
}
