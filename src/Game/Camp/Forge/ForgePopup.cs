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
using GearCategory = Lampwarren.Game.Rules.Gear.CraftBalance.Cat;

namespace Lampwarren.Game.Camp.Forge;

/// <summary>Screen of the smith. It lists the tiers of each gear kind, shows what the selected piece costs, and makes it.</summary>
public sealed partial class ForgePopup : PixelPopup, IClickTarget
{
    private static readonly ImmutableArray<Color> TierColors =
    [
        Hex(0xA9A29A), Hex(0xE0874A), Hex(0x9AA7B5), Hex(0x3FBF7F), Hex(0xE0455A),
        Hex(0x5FB8F0), Hex(0xA874E8), Hex(0xE9C95A), Hex(0xFF7A3A), Hex(0xE87AD8),
    ];

    private static readonly Color GainColor = Hex(0x4E923F), CaptionColor = Hex(0x7A5947);
    private static readonly ImmutableArray<GearCategory> GearCategories = [GearCategory.Pick, GearCategory.Weapon, GearCategory.Armor];
    private static readonly ImmutableArray<string> CategoryNameKeys = ["gear_kind_pick", "gear_kind_weapon", "gear_kind_armor"];

    public UiRect panel = null!;
    public FlatTab[] tabs = [];
    public Image tierGlow = null!, tierBadge = null!, art = null!, auraGlow = null!;
    public ForgeWeaponPreviewFx previewFx = null!;
    public Label tierText = null!, nameText = null!, statText = null!, optionText = null!, extraText = null!, lossText = null!;
    public SceneObject optionChip = null!, wornNote = null!;
    public UiElement cells = null!, needs = null!;
    public Func<ForgeGearCell> cellTemplate = null!;
    public Func<ForgeRecipeTile> needTemplate = null!;
    public FlatButton craftButton = null!;

    private GearCategory selectedCategory = GearCategory.Pick;
    private int selectedTier;

    public static Color TierColor(int gearTier) => TierColors[Math.Clamp(gearTier, 1, TierColors.Length) - 1];

    public override void OnOpen()
    {
        revealedPiece = null;
        reveal.Hide();
        selectedTier = NextTier(selectedCategory);
        base.OnOpen();
    }

    public override void OnClose()
    {
        CloseTooltip();
        reveal.Hide();
        revealedPiece = null;
        base.OnClose();
    }

    public override void Refresh()
    {
        CloseTooltip();
        for (var i = 0; i < tabs.Length; i++)
        {
            // A dot on the tab shows that the player can make something better than the worn piece.
            var canUpgrade = UpgradeTier(GearCategories[i]) > 0;
            tabs[i].SetText(Loc.Get(CategoryNameKeys[i]));
            tabs[i].SetState(selectedCategory == GearCategories[i], hasDot: canUpgrade);
        }
        // While the reveal covers the screen, the player doesn't see what is behind it.
        if (revealedPiece != null) return;

        selectedTier = Math.Clamp(selectedTier, 1, MaxTier(selectedCategory));
        ShowSelectedPiece();
        ShowTierCells();
        ShowRecipe();
        // Block returns the reason why the piece can't be made, or null.
        var obstacle = Block(selectedCategory, selectedTier);
        craftButton.Set(obstacle ?? Loc.Get("forge_craft"), Craft, obstacle == null);
        // The note says what the player loses, because crafting uses up an older piece.
        lossText.Text = obstacle == null ? GetConsumedPieceWarning() : "";
        wornNote.IsActive = lossText.Text.Length > 0;
    }

    private void ShowTierCells()
    {
        // The smith offers the tier above the player's best piece. Higher tiers are silhouettes, except for pieces that the player owns.
        var offeredTier = NextTier(selectedCategory);
        // A dot marks the tier above the worn piece if the player can make it right now. Otherwise, UpgradeTier returns 0.
        var tierWithDot = UpgradeTier(selectedCategory);
        var tierCells = EnsureCells(cells, cellTemplate, MaxTier(selectedCategory));
        for (var i = 0; i < tierCells.Count; i++)
        {
            var cellTier = i + 1;
            var isSilhouette = cellTier > offeredTier && Owned(selectedCategory, cellTier) == 0;
            var hasDot = cellTier == tierWithDot;
            tierCells[i].Set(GamePopup.GearSprite(selectedCategory, cellTier), cellTier, cellTier == selectedTier, isSilhouette, hasDot, () =>
            {
                selectedTier = cellTier;
                Refresh();
            });
        }
    }

    /// <summary>Closes the material's tooltip when the player taps anywhere else on the screen.</summary>
    public void OnPointerClick(UiPointer pointer) => CloseTooltip();

    protected override void OnCreated()
    {
        base.OnCreated();
        materialTooltip.Object.Add(new BackKeyTarget(CloseTooltip));
        for (var i = 0; i < tabs.Length; i++)
        {
            var category = GearCategories[i];
            tabs[i].Set(Loc.Get(CategoryNameKeys[i]), () =>
            {
                selectedCategory = category;
                // The smith offers the tier above the player's best piece.
                selectedTier = NextTier(category);
                revealedPiece = null;
                Refresh();
            });
        }
    }

    private void ShowSelectedPiece()
    {
        art.Sprite = GamePopup.GearSprite(selectedCategory, selectedTier);
        art.Object.IsActive = art.Sprite != null;
        // Only weapons have an aura. Chain finds the weapon of this tier among those that the smith makes.
        var weapon = selectedCategory == GearCategory.Weapon ? Chain(selectedCategory, selectedTier) : null;
        previewFx.SetKind(weapon?.aura);
        tierGlow.Color = TierColor(selectedTier).Fade(0.45f);
        tierBadge.Color = TierColor(selectedTier);
        tierText.Text = Loc.Get("forge_tier", selectedTier);
        nameText.Text = Name(selectedCategory, selectedTier);
        statText.Text = GetSelectedPieceStatText();
        var count = OptionCount(selectedCategory, selectedTier);
        optionChip.IsActive = count > 0;
        optionText.Text = Loc.Get("forge_opt_count", count);
        // A pick mines ores up to the tier above its own.
        extraText.Object.IsActive = selectedCategory == GearCategory.Pick;
        if (selectedCategory == GearCategory.Pick)
            extraText.Text = MaterialCatalog.Ore(selectedTier + 1) is { } ore ? Loc.Get("forge_mine_until", ore.Name) : Loc.Get("forge_mine_all");
    }

    private string GetSelectedPieceStatText()
    {
        var value = Stat(selectedCategory, selectedTier);
        var gain = value - GetStatOfWornGear(selectedCategory);
        var gainText = gain > 0 ? $" <size=24><color={Html(GainColor)}>▲{gain:N0}</color></size>" : "";
        return $"<size=24><color={Html(CaptionColor)}>{StatName(selectedCategory)}</color></size> {value:N0}{gainText}";
    }

    private static int GetStatOfWornGear(GearCategory category)
    {
        var worn = List(category).Find(piece => piece.Id == On(category));
        return worn != null ? Stat(category, worn) : Stat(category, 0); // Without gear, the hero uses his bare paws.
    }
}
