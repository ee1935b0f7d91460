using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud;

// The region's name, the wall that the hero would mine next, and hiding the HUD in cutscenes.
public sealed partial class FieldHud
{
    private const float RegionBannerSec = 2.6f;
    /// <summary>A region that the hero left more recently than this gets no banner. Otherwise one would appear at each step along a border.</summary>
    private const float MinAbsenceForRegionBannerSec = 20;

    internal static readonly Color WallOk = Color.Parse("#FFE4AC"), WallHard = Color.Parse("#C9C0D4");

    public UiRect? minimap, mission, wallStrip;
    public Label? regionText, wallText;

    /// <summary>Buttons at the bottom of the screen. Texts over the field are placed so that they don't cover these buttons.</summary>
    public UiRect[] bottomButtons = [];

    private string? shownRegionName;
    private RegionId shownRegionId;
    /// <summary>When the hero was last in each region. The index is the region's id.</summary>
    private readonly Instant[] lastTimeInRegion = [.. WorldRegions.All.Select(static _ => Instant.LongAgo)];
    private (CellPos, CellData, int Tier, string? Lang) shownWall;
    private float usualWallNameY;
    private HeroAvoidingShift wallNameShift;
    private FadeGroup? hudGroup, joystickGroup;

    public UiRect? Minimap => minimap;

    /// <summary>
    /// Distances in design pixels from the upper left corner of the view: down to the lower edge of the mission panel, and to the lower right
    /// corner of the shop button. Both count even while a boss fight hides them. Otherwise texts over the field would jump when it begins.
    /// </summary>
    public (float Panels, Vector2 Button) CoveredTopArea
    {
        get
        {
            if (mission == null || shopButton == null) return default;
            var (view, panel, button) = (Area.LocalRect, mission.GetRectIn(Area), shopButton.Area.GetRectIn(Area));
            return (view.Top - panel.Bottom, new Vector2(button.Right - view.Left, view.Top - button.Bottom));
        }
    }

    public void ShowMinimap(bool on)
    {
        if (minimap != null) minimap.Object.IsActive = on;
    }

    private void ShowRegionAndWallNames()
    {
        if (GameField.Instance is not { } field) return;
        if (field.RegionName != shownRegionName) ShowRegion(field);
        // When the hero is taken to a boss, he enters its region. Don't show the region's name then, because the boss's name is shown there.
        if (BossFight.Fighting) HideBannerWithText(shownRegionName!);
        ShowNameOfWallToMine(field.Hero?.Object);
    }

    private void ShowRegion(GameField field)
    {
        // The region where the hero starts gets no banner, because he didn't walk into it. A new language changes the region's name, but not its id.
        var isFirstRegion = shownRegionName == null;
        var hasEnteredRegion = field.Region.Id != shownRegionId;
        if (!isFirstRegion && hasEnteredRegion) ShowRegionBanner(field);
        (shownRegionName, shownRegionId) = (field.RegionName, field.Region.Id);
        SetText(regionText, shownRegionName);
    }

    private void ShowRegionBanner(GameField field)
    {
        lastTimeInRegion[(int)shownRegionId] = Clock.Time;
        HideBannerWithText(shownRegionName!);
        var wasThereRecently = Clock.Time <= lastTimeInRegion[(int)field.Region.Id] + MinAbsenceForRegionBannerSec;
        if (!BossFight.Fighting && !wasThereRecently) Banner(field.RegionName, RegionBannerSec);
    }

    /// <summary>Shows the name of the wall that the hero is mining or would mine next, on a strip at the bottom of the view.</summary>
    private void ShowNameOfWallToMine(SceneObject? hero)
    {
        if (wallStrip == null) return;
        var miner = hero?.Get<HeroMiner>();
        var wall = FindWallToMine(hero?.Get<HeroController>(), miner);
        // Keep the name of a wall that has just been broken: in the next frame, the hero turns to another wall.
        var isAlreadyBroken = wall is { } found && !GameField.Instance!.World!.IsSolid(found.X, found.Y);
        if (isAlreadyBroken) return;
        var wasStripHidden = !wallStrip.Object.IsActive;
        wallStrip.Object.IsActive = wall != null;
        if (wall is not { } cell || wallText == null) return;
        KeepWallNameOffHero(hasJustAppeared: wasStripHidden);
        WriteWallName(cell, miner!);
    }

    private void KeepWallNameOffHero(bool hasJustAppeared)
    {
        // The strip may cover the hero in front of a boss's gate: the camera looks ahead there, so he may be at the bottom of the view.
        var shift = GetShiftAwayFromHero(ref wallNameShift, wallStrip!.Size, usualWallNameY, hasJustAppeared);
        wallStrip.Position = wallStrip.Position with { Y = usualWallNameY + shift };
        OverlayLayout.Reserve(wallStrip);
    }

    private void WriteWallName(CellPos cell, HeroMiner miner)
    {
        // Setting the text allocates memory, so do it only if something has changed.
        var state = (cell, GameField.Instance!.World!.Get(cell), miner.Tier, Loc.Lang);
        if (state == shownWall) return;
        shownWall = state;
        SetText(wallText, miner.WallLabel(cell, out var isTooHard));
        wallText!.Color = isTooHard ? WallHard : WallOk;
    }

    private static CellPos? FindWallToMine(HeroController? walker, HeroMiner? miner)
    {
        if (miner is not { IsRunning: true } || !(miner.IsActive || walker!.CanStartMining)) return null;
        return walker!.IsMoving ? miner.Target : miner.PeekWall();
    }

    /// <summary>Hides the HUD during a cutscene and while the tutorial shows a spot in the field. A hidden HUD catches no taps.</summary>
    private void HideInCutscenes()
    {
        var isHudHidden = GameField.Instance?.Shrines is { InCut: true } || TutorialView.Instance is { IsFieldInFocus: true };
        if (isHudHidden && hudGroup == null)
        {
            hudGroup = Object.GetOrAdd<FadeGroup>();
            joystickGroup = SceneTree.SceneRoot.GetInSelfOrChildren<FieldJoystick>()?.Object.GetOrAdd<FadeGroup>();
        }
        foreach (var group in (ReadOnlySpan<FadeGroup?>)[hudGroup, joystickGroup])
            if (group != null) (group.Alpha, group.CanCatchTaps) = (isHudHidden ? 0 : 1, !isHudHidden);
    }
}
