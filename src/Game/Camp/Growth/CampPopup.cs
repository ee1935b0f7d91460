/*
 * Fills the camp's popup from the saved camp level and the level tables. Refresh reads the level
 * once and passes it to a helper for each section, which gets its cells from a template and sets
 * their contents. The requirement helpers draw their rows and also return how many requirements
 * are unmet, and this sum decides whether the button can be used. A tap on the button closes the
 * popup and hands the level-up to the camp in the game field. The elements, templates and icons
 * have to be assigned before the first Refresh, which CampScreen does.
 */
using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Growth;

/// <summary>Screen of the camp. It shows the camp's effects, what the next level brings and needs, and raises the level.</summary>
public sealed class CampPopup : PixelPopup
{
    /// <summary>
    /// Equals the width of the grid of effects: two cells of 287 and a gap of 12.
    /// </summary>
    private const float MaterialGridWidthPx = 586;

    private static readonly Color RequirementsMetColor = PixelUi.Hex(0x4E923F), RequirementsMissingColor = PixelUi.Hex(0xA88D78);

    public Label lvText = null!, nextText = null!, newTitle = null!, condCount = null!;
    public Gauge progressToMaxLevel = null!;
    /// <summary>The next level's number, its improvements (newCard) and requirements (condCard), and the note at the last level (maxBox).</summary>
    public SceneObject nextLevelBox = null!, newCard = null!, condCard = null!, maxBox = null!;
    public UiNode effectGrid, newRows, needRows;
    public GridLayout matGrid = null!;
    public Func<CampEffectChip> effectTemplate = null!;
    public Func<CampNewRow> newTemplate = null!;
    public Func<CampNeedRow> needTemplate = null!;
    public Func<CampMatCell> matTemplate = null!;
    public FlatButton levelButton = null!;
    /// <summary>
    /// Indexed by the numeric value of CampLevels.Fx, so the order has to follow that enum.
    /// </summary>
    public IReadOnlyList<Sprite?> icons = [];

    /// <summary>
    /// Sets the visibility of both the next level's parts and the note on each call, so the popup
    /// is right whichever state it showed before.
    /// </summary>
    public override void Refresh()
    {
        var camp = Data.Camp;
        var (level, maxLevel) = (camp.Lv, CampLevels.Max);
        var isLastLevel = level >= maxLevel;
        lvText.Text = string.Create(CultureInfo.InvariantCulture, $"Lv. {level}");
        nextText.Text = (level + 1).ToString(CultureInfo.InvariantCulture);
        nextLevelBox.IsActive = !isLastLevel;
        // The cast keeps the fraction. Without it, the integer division would give 0 at each level
        // below the last.
        progressToMaxLevel.Set((float)level / maxLevel, $"{level} / {maxLevel}");
        ShowEffects(CampLevels.Effects(level));
        // The last level has no changes to look up. The empty list makes ShowChanges hide the
        // card.
        ShowChanges(isLastLevel ? [] : CampLevels.Changes(level), level + 1);
        // At the last level, a note replaces the requirements of the next one.
        condCard.IsActive = levelButton.Object.IsActive = !isLastLevel;
        maxBox.IsActive = isLastLevel;
        // Skipped at the last level, because there is no entry for level + 1. The old rows may
        // stay, since their card is hidden above.
        if (!isLastLevel) ShowRequirements(camp, CampLevels.Get(level + 1));
    }

    private void ShowEffects(List<CampLevels.Effect> effects)
    {
        var chips = PixelUi.EnsureCells(effectGrid, effectTemplate, effects.Count);
        for (var i = 0; i < effects.Count; i++) chips[i].Set(GetEffectIcon(effects[i].Kind), effects[i].Name, effects[i].Cur ?? "");
        effectGrid.Object.IsActive = effects.Count > 0;
    }

    private void ShowChanges(List<CampLevels.Effect> changes, int nextLevel)
    {
        newCard.IsActive = changes.Count > 0;
        newTitle.Text = Loc.Get("camppop_new_title", nextLevel);
        var rows = PixelUi.EnsureCells(newRows, newTemplate, changes.Count);
        for (var i = 0; i < changes.Count; i++)
        {
            var change = changes[i];
            rows[i].Set(GetEffectIcon(change.Kind), change.Name, change.Sub, change.IsNew, change.Cur, change.Next);
        }
    }

    private void ShowRequirements(CampData camp, CampLevels.Level next)
    {
        // Both helpers have to run even if the first finds something missing, because they also
        // fill the rows and cells. The sum evaluates both.
        var missing = ShowRegionAndBossNeedsAndCountUnmet(camp, next) + ShowMaterialsAndCountMissing(next);
        var total = next.Needs.Length + next.Cost.Count;
        // Counts what is met. With 2 needs and 3 materials, of which one is short, it says 4 / 5.
        condCount.Text = $"{total - missing} / {total}";
        condCount.Color = missing > 0 ? RequirementsMissingColor : RequirementsMetColor;
        levelButton.Set(Loc.Get("camppop_levelup", next.Lv), LevelUp, missing == 0);
        levelButton.SetSub(missing > 0 ? Loc.Get("camppop_left", missing) : null);
    }

    /// <summary>
    /// Fills one row for each need and returns the number of unmet ones. A need with a region is a
    /// discovery; otherwise its boss has to be set.
    /// </summary>
    private int ShowRegionAndBossNeedsAndCountUnmet(CampData camp, CampLevels.Level next)
    {
        var missing = 0;
        var rows = PixelUi.EnsureCells(needRows, needTemplate, next.Needs.Length);
        for (var i = 0; i < next.Needs.Length; i++)
        {
            // The player has to discover a region, or to beat a boss.
            var need = next.Needs[i];
            var isMet = CampLevels.NeedOk(need, camp);
            if (!isMet) missing++;
            if (need.Region is { } region)
            {
                // An unlisted region shows its key instead of a name.
                var regionName = CampLevels.RegionNames.GetValueOrDefault(region, region);
                rows[i].Set(Ui("icon-mission-map"), isBoss: false, regionName, Loc.Get("camppop_discover"), isMet);
            }
            else
            {
                // The pattern covers an unknown boss, a boss without an icon and an empty icon
                // name. In these cases the crown is shown.
                var icon = BossBalance.Get(need.Boss)?.Icon is { Length: > 0 } bossIcon ? bossIcon : "icon-status-crown";
                var bossName = CampLevels.BossNames.GetValueOrDefault(need.Boss!, need.Boss!);
                rows[i].Set(Ui(icon), isBoss: true, bossName, Loc.Get("camppop_kill_diff", CampLevels.DifficultyName(need.Diff)), isMet);
            }
        }
        needRows.Object.IsActive = next.Needs.Length > 0;
        return missing;
    }

    /// <summary>
    /// Fills one cell for each material and returns how many materials are short. A material counts
    /// once, however many pieces of it are missing.
    /// </summary>
    private int ShowMaterialsAndCountMissing(CampLevels.Level next)
    {
        var missing = 0;
        // The cells share the width of the grid evenly.
        var columns = next.Cost.Count < 4 ? 3 : 4;
        matGrid.ColumnCount = columns;
        // With 3 columns and a spacing of 12, a cell is (586 - 24) / 3, about 187.3 wide. With 4
        // columns it is (586 - 36) / 4 = 137.5. The height is kept.
        matGrid.CellSize = matGrid.CellSize with { X = (MaterialGridWidthPx - matGrid.Spacing.X * (columns - 1)) / columns };
        var cells = PixelUi.EnsureCells(matGrid, matTemplate, next.Cost.Count);
        foreach (var ((key, need), cell) in next.Cost.Zip(cells))
        {
            var have = Inventory.Total(key);
            // Has to agree with the comparison in CampMatCell.Set, or a green cell could count as
            // missing.
            if (have < need) missing++;
            cell.Set(PixelUi.MatSprite(key), MaterialCatalog.Get(key)?.Name ?? key, have, need);
        }
        matGrid.Object.IsActive = next.Cost.Count > 0;
        return missing;
    }

    /// <summary>
    /// A kind beyond the end of the list gives null, and the chip or row then hides its icon.
    /// </summary>
    private Sprite? GetEffectIcon(CampLevels.Fx kind) => (int)kind < icons.Count ? icons[(int)kind] : null;

    /// <summary>
    /// Closes the popup before the level-up starts. Without a game field or a camp in it, the tap
    /// only closes the popup.
    /// </summary>
    [NeedsTimeToRead]
    private void LevelUp()
    {
        CloseSelf();
        GameField.Instance?.Camp?.LevelUp(false);
    }
}
