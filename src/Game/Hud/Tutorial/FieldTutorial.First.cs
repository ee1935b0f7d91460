using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Hero;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud.Tutorial;

// The first minutes: the hero gets a lantern from the keeper, breaks a wall and claims the first mission's reward.
public sealed partial class FieldTutorial
{
    /// <summary>Walls are searched up to this distance from the hero in each direction.</summary>
    private const int WallSearchRadiusCells = 9;
    /// <summary>Added to the squared distance of stone walls, so that the arrow prefers a dirt wall that is a little farther away.</summary>
    private const int StoneWallDistancePenalty = 6;
    private const float WallAndArrowHeightCells = 2.2f;

    private IEnumerator<Wait> TeachFirstSteps()
    {
        if (Camp.Tutorial <= Talk) yield return Wait.For(TalkToLanternKeeper());
        if (Camp.Tutorial < Guide) yield return Wait.For(TeachToBreakWall());
        if (Camp.Tutorial < Claim) yield return Wait.For(ShowMissionPanel());
        if (Camp.Tutorial <= Claim) yield return Wait.For(TeachToClaimReward());
        view.Clear();
    }

    private static void SaveStep(int nextStep)
    {
        Camp.Tutorial = nextStep;
        UserDataManager.Instance.Save();
    }

    private IEnumerator<Wait> TalkToLanternKeeper()
    {
        SetFieldAndInputFrozen(true);
        yield return Wait.For(SayLine(Hero, "tut_a_wake1", GetHeroHead));
        yield return Wait.For(SayLine(Hero, "tut_a_wake2", GetHeroHead));
        view.FocusWorld(GetLanternKeeperArea);
        yield return Wait.For(SayLine(LanternKeeper, "tut_a_keeper1", GetLanternKeeperHead));
        yield return Wait.For(SayLine(Hero, "tut_a_who", GetHeroHead));
        yield return Wait.For(SayLine(LanternKeeper, "tut_a_keeper2", GetLanternKeeperHead));
        yield return Wait.For(SayLine(LanternKeeper, "tut_a_keeper3", GetLanternKeeperHead));
        yield return Wait.For(SayLine(LanternKeeper, "tut_a_keeper4", GetLanternKeeperHead));
        view.HideBubble();
        view.Unfocus();
        yield return Wait.For(GiveLantern());
        yield return Wait.For(SayLine(Hero, "tut_a_bright", GetHeroHead));
        // GiveLantern has zoomed in. Zoom out again.
        if (zoomBeforeGift > 0) game.FieldCamera?.ZoomTo(zoomBeforeGift);
        view.FocusWorld(GetTableArea);
        yield return Wait.For(SayLine(LanternKeeper, "tut_a_keeper5", GetLanternKeeperHead));
        view.Unfocus();
        yield return Wait.For(SayLine(Hero, "tut_a_go", GetHeroHead));
        view.HideBubble();
        SetFieldAndInputFrozen(false);
        SaveStep(nextStep: Wall);
    }

    private IEnumerator<Wait> TeachToBreakWall()
    {
        var miner = game.Hero!.Object.Require<HeroMiner>();
        var hasBrokenWall = false;
        void OnBroken(CellPos cell, CellData before) => hasBrokenWall = true;
        miner.WallBroken += OnBroken;
        // The position of the bubble depends on the wall, so the wall must be known before the hero speaks.
        var wall = FindWallToPointAt();
        view.Say(Hero, "tut_a_mine", GetBubbleSpot, waitTap: false);
        // Until the player has broken a wall, an arrow points at the nearest one.
        for (var secondsToNextSearch = 0f; !hasBrokenWall; secondsToNextSearch -= Clock.DeltaSeconds)
        {
            if (secondsToNextSearch <= 0)
            {
                secondsToNextSearch = 0.5f;
                wall = FindWallToPointAt(); // Null if there is none. Then there is no arrow, either.
                view.Arrow(wall is { } at ? () => at : null);
            }
            yield return Wait.NextFrame;
        }
        miner.WallBroken -= OnBroken;
        view.Arrow(null);
        // The hero says that something came out of the wall: his first treasure.
        view.Say(Hero, "tut_a_dirt", GetHeroHead, waitTap: false);
        SaveStep(nextStep: Guide);
        yield return Wait.Seconds(1.2f);

        // If the wall is above the hero, the bubble is below him. Otherwise it would hide the arrow.
        Vector2 GetBubbleSpot()
        {
            const float MinHeightAboveFeetCells = 1.25f;
            var isWallAboveHero = wall?.Y > HeroPosition.Y + MinHeightAboveFeetCells;
            return isWallAboveHero ? GetBubbleSpotBelowHero() : GetHeroHead();
        }
    }

    /// <summary>Returns a point above the nearest visible wall that the hero can reach and break with any pickaxe. Null if there is none.</summary>
    private Vector2? FindWallToPointAt()
    {
        var world = game.World!;
        var heroCell = CellPos.FromPoint(HeroPosition);
        var actions = SceneTree.SceneRoot.GetInSelfOrChildren<HudAction>()!;
        // The bubble over a station of the camp, such as the forge, would hide a wall and its arrow.
        var areaBehindStationBubble = actions.bubble is { IsShown: true } shown ? OverlayLayout.GetWorldArea(shown.Area) : default;
        Vector2? found = null;
        var lowestScore = int.MaxValue;
        for (var dy = -WallSearchRadiusCells; dy <= WallSearchRadiusCells; dy++)
        {
            for (var dx = -WallSearchRadiusCells; dx <= WallSearchRadiusCells; dx++)
            {
                var (x, y) = (heroCell.X + dx, heroCell.Y + dy);
                // "Need: 0" means that every pickaxe can break the wall.
                if (!world.TryPeek(x, y, out var cell) || cell is not { Type: WallType.Dirt or WallType.Stone, Need: 0, IsOre: false }) continue;
                // The hero can reach only a wall with an open neighbour. Prefer earth to stone.
                var score = dx * dx + dy * dy + (cell.Type == WallType.Stone ? StoneWallDistancePenalty : 0);
                if (score >= lowestScore || !HasOpenNeighbor(x, y)) continue;
                if (areaBehindStationBubble.Overlaps(new Rect(x, y, 1, WallAndArrowHeightCells))) continue;
                // The arrow is a little above the upper edge of the wall.
                (lowestScore, found) = (score, new Vector2(x + 0.5f, y + 1.2f));
            }
        }
        return found;

        bool HasOpenNeighbor(int x, int y) => IsOpen(x - 1, y) || IsOpen(x + 1, y) || IsOpen(x, y - 1) || IsOpen(x, y + 1);

        bool IsOpen(int x, int y) => world.TryPeek(x, y, out var cell) && !cell.IsSolid;
    }

    private IEnumerator<Wait> ShowMissionPanel()
    {
        while (HudMission.Panel == null || PopupManager.Instance.IsAnyOpen) yield return Wait.NextFrame;
        SetFieldAndInputFrozen(true);
        view.FocusUi(HudMission.Panel, withFinger: true, heightOfTabOnTop: HudMission.TabHeightAbovePanel);
        yield return Wait.For(SayLine(Hero, "tut_a_guide", GetHeroHead));
        view.Unfocus();
        view.HideBubble();
        SetFieldAndInputFrozen(false);
        SaveStep(nextStep: Claim);
    }

    private static bool IsFirstMissionOpen => Camp.MissionIndex == 0;

    private IEnumerator<Wait> TeachToClaimReward()
    {
        // The player may claim the reward at any time, without help. Then the mission is over, and nothing has to be explained.
        while (IsFirstMissionOpen && !MissionTracker.Ready) yield return Wait.Seconds(SecondsBetweenLessonStartChecks);
        while (IsFirstMissionOpen && (HudMission.Panel == null || PopupManager.Instance.IsAnyOpen || AreEnemiesNear)) yield return Wait.NextFrame;
        if (IsFirstMissionOpen)
        {
            SetInputLocked(true);
            view.FocusUi(HudMission.Panel!, withFinger: true, heightOfTabOnTop: HudMission.TabHeightAbovePanel);
            view.Say(Hero, "tut_a_claim", GetHeroHead, waitTap: false, GetHeroFeet);
            while (IsFirstMissionOpen) yield return Wait.NextFrame;
            view.Unfocus();
            view.HideBubble();
            SetInputLocked(false);
        }
        SaveStep(Done);
    }
}
