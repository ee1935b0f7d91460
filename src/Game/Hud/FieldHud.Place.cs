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

// Where the hero is, and which wall is next.
public sealed partial class FieldHud
{
    private const float RegionBannerSec = 2.6f;
    /// <summary>Who fights or digs along a border isn't told its two regions at every step.</summary>
    private const float RegionBannerPauseSec = 20;

    internal static readonly Color WallOk = Color.Parse("#FFE4AC");
    internal static readonly Color WallHard = Color.Parse("#C9C0D4");

    public UiRect? minimap, mission, wallStrip;
    public Label? regionText, wallText;

    /// <summary>What is said low in the picture keeps clear of those that are there.</summary>
    public UiRect[] lowButtons = [];

    private string? shownRegionName;
    private RegionId shownRegionId;
    /// <summary>When the hero was last in a region that he left, by its id.</summary>
    private readonly Instant[] lastTimeInRegion = [.. WorldRegions.All.Select(static _ => Instant.LongAgo)];
    private (CellPos, CellData, int Tier, string? Lang) shownWall;
    private float wallHomeY;
    private HeroAvoidance wallAvoidance;
    private FadeGroup? hudGroup, joystickGroup;

    public UiRect? Minimap => minimap;

    /// <summary>
    /// What of the view's upper part lies behind the display, in design pixels: its panels reach so far down, and the button below
    /// them so far in from the left and down. The same also while they are hidden, or texts would leap when a fight begins.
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

    private void ShowRegionAndWall()
    {
        if (GameField.Instance is not { } field) return;
        if (field.RegionName != shownRegionName)
        {
            // Another language changes the name, but the hero went nowhere.
            if (shownRegionName != null && field.Region.Id != shownRegionId)
            {
                lastTimeInRegion[(int)shownRegionId] = Clock.Time;
                EndBanner(shownRegionName);
                if (!BossFight.Fighting && Clock.Time > lastTimeInRegion[(int)field.Region.Id] + RegionBannerPauseSec) Banner(field.RegionName, RegionBannerSec);
            }
            (shownRegionName, shownRegionId) = (field.RegionName, field.Region.Id);
            SetText(regionText, shownRegionName);
        }
        // Who is brought before a boss enters his region too: the boss has a name of its own to show there.
        if (BossFight.Fighting) EndBanner(shownRegionName);
        ShowWall(field.Hero?.Object);
    }

    /// <summary>Names the wall that the hero mines or would mine next.</summary>
    private void ShowWall(SceneObject? hero)
    {
        if (wallStrip == null) return;
        CellPos? cell = null;
        var (walker, miner) = (hero?.Get<HeroController>(), hero?.Get<HeroMiner>());
        if (miner is { IsRunning: true } && (miner.IsActive || walker!.MayMine)) cell = walker!.IsMoving ? miner.Target : miner.PeekWall();
        // The blow of this very frame may have opened it: the next frame names another.
        if (cell is { } target && !GameField.Instance!.World!.IsSolid(target.X, target.Y)) return;
        var appears = !wallStrip.Object.IsActive;
        wallStrip.Object.IsActive = cell != null;
        if (cell is not { } at || wallText == null) return;
        // Before a boss's gate the camera looks ahead, and he stands low in the picture.
        wallStrip.Position = wallStrip.Position with { Y = wallHomeY + GetShiftOffHero(ref wallAvoidance, wallStrip.Size, wallHomeY, appears) };
        WordRoom.Take(wallStrip);
        // Writing the label costs memory: only when something in it changed.
        var now = (at, GameField.Instance!.World!.Get(at), miner!.Tier, Loc.Lang);
        if (now == shownWall) return;
        shownWall = now;
        SetText(wallText, miner.WallLabel(at, out var hard));
        wallText.Color = hard ? WallHard : WallOk;
    }

    /// <summary>A cutscene, or a place that the tutorial shows, has the whole screen, and touches go through.</summary>
    private void HideInCutscenes()
    {
        var inCut = GameField.Instance?.Shrines is { InCut: true } || TutorialView.Instance is { IsShowingField: true };
        if (inCut && hudGroup == null)
        {
            hudGroup = Object.GetOrAdd<FadeGroup>();
            joystickGroup = SceneTree.Scene.GetInSelfOrChildren<FieldJoystick>()?.Object.GetOrAdd<FadeGroup>();
        }
        foreach (var group in (ReadOnlySpan<FadeGroup?>)[hudGroup, joystickGroup])
            if (group != null) (group.Alpha, group.CanCatchTaps) = (inCut ? 0 : 1, !inCut);
    }
}
