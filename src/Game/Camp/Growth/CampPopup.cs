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

/// <summary>What the camp gives now, what its next level brings, and what that takes.</summary>
public sealed class CampPopup : PixelPopup
{
    /// <summary>Inside the sheet's margins.</summary>
    private const float GridWidth = 586;

    private static readonly Color Ok = PixelUi.Hex(0x4E923F), Soft = PixelUi.Hex(0xA88D78);

    public Label lvText = null!, nextText = null!, newTitle = null!, condCount = null!;
    public Gauge lvBar = null!;
    public SceneObject nextBox = null!, newCard = null!, condCard = null!, maxBox = null!;
    public UiNode effectGrid, newRows, needRows;
    public GridLayout matGrid = null!;
    public Func<CampEffectChip> effectTemplate = null!;
    public Func<CampNewRow> newTemplate = null!;
    public Func<CampNeedRow> needTemplate = null!;
    public Func<CampMatCell> matTemplate = null!;
    public FlatButton levelButton = null!;

    /// <summary>By <see cref="CampLevels.Fx"/>.</summary>
    public IReadOnlyList<Sprite?> icons = [];

    public override void Refresh()
    {
        var camp = Data.Camp;
        var (lv, max) = (camp.Lv, CampLevels.Max);
        var last = lv >= max;
        lvText.Text = string.Create(CultureInfo.InvariantCulture, $"Lv. {lv}");
        nextText.Text = (lv + 1).ToString(CultureInfo.InvariantCulture);
        nextBox.IsActive = !last;
        lvBar.Set((float)lv / max, $"{lv} / {max}");
        ShowEffects(CampLevels.Effects(lv));
        ShowChanges(last ? [] : CampLevels.Changes(lv), lv + 1);
        condCard.IsActive = levelButton.Object.IsActive = !last;
        maxBox.IsActive = last;
        if (!last) ShowRequirements(camp, CampLevels.Get(lv + 1));
    }

    private void ShowEffects(List<CampLevels.Effect> effects)
    {
        var chips = PixelUi.Sync(effectGrid, effectTemplate, effects.Count);
        for (var i = 0; i < effects.Count; i++) chips[i].Set(Icon(effects[i].Kind), effects[i].Name, effects[i].Cur ?? "");
        effectGrid.Object.IsActive = effects.Count > 0;
    }

    private void ShowChanges(List<CampLevels.Effect> changes, int next)
    {
        newCard.IsActive = changes.Count > 0;
        newTitle.Text = Loc.Get("camppop_new_title", next);
        var rows = PixelUi.Sync(newRows, newTemplate, changes.Count);
        for (var i = 0; i < changes.Count; i++)
        {
            var change = changes[i];
            rows[i].Set(Icon(change.Kind), change.Name, change.Sub, change.IsNew, change.Cur, change.Next);
        }
    }

    private void ShowRequirements(CampData camp, CampLevels.Level next)
    {
        var missing = ShowNeeds(camp, next) + ShowMaterials(next);
        var all = next.Needs.Length + next.Cost.Count;
        condCount.Text = $"{all - missing} / {all}";
        condCount.Color = missing > 0 ? Soft : Ok;
        levelButton.Set(Loc.Get("camppop_levelup", next.Lv), Grow, missing == 0);
        levelButton.SetSub(missing > 0 ? Loc.Get("camppop_left", missing) : null);
    }

    /// <summary>Returns how many aren't met.</summary>
    private int ShowNeeds(CampData camp, CampLevels.Level next)
    {
        var missing = 0;
        var rows = PixelUi.Sync(needRows, needTemplate, next.Needs.Length);
        for (var i = 0; i < next.Needs.Length; i++)
        {
            var need = next.Needs[i];
            var met = CampLevels.NeedOk(need, camp);
            if (!met) missing++;
            if (need.Region is { } region)
                rows[i].Set(Ui("icon-mission-map"), false, CampLevels.RegionNames.GetValueOrDefault(region, region), Loc.Get("camppop_discover"), met);
            else
                rows[i].Set(Ui(BossBalance.Get(need.Boss)?.Icon is { Length: > 0 } icon ? icon : "icon-status-crown"), true,
                    CampLevels.BossNames.GetValueOrDefault(need.Boss!, need.Boss!),
                    Loc.Get("camppop_kill_diff", CampLevels.DifficultyName(need.Diff)), met);
        }
        needRows.Object.IsActive = next.Needs.Length > 0;
        return missing;
    }

    /// <summary>Returns how many materials are short.</summary>
    private int ShowMaterials(CampLevels.Level next)
    {
        var missing = 0;
        var columns = next.Cost.Count < 4 ? 3 : 4;
        matGrid.Columns = columns;
        matGrid.CellSize = matGrid.CellSize with { X = (GridWidth - matGrid.Spacing.X * (columns - 1)) / columns };
        var cells = PixelUi.Sync(matGrid, matTemplate, next.Cost.Count);
        foreach (var ((key, need), cell) in next.Cost.Zip(cells))
        {
            var have = Inventory.Total(key);
            if (have < need) missing++;
            cell.Set(PixelUi.MatSprite(key), MaterialCatalog.Get(key)?.Name ?? key, have, need);
        }
        matGrid.Object.IsActive = next.Cost.Count > 0;
        return missing;
    }

    private Sprite? Icon(CampLevels.Fx kind) => (int)kind < icons.Count ? icons[(int)kind] : null;

    [Pays]
    private void Grow()
    {
        CloseSelf();
        GameField.Instance?.Camp?.LevelUp(false);
    }
}
