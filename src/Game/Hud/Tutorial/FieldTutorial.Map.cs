using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Hud.WorldMap;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud.Tutorial;

// The lesson about the map: set a pin and travel to the camp for free. It begins when the next mission needs the camp and the hero is far away.
public sealed partial class FieldTutorial
{
    /// <summary>The lesson begins only at this distance from the camp or farther.</summary>
    private const float MinCampDistanceForMapLessonCells = 16;

    /// <summary>Whether the player's last attempt to set a pin succeeded. Null before the first attempt.</summary>
    private bool? wasPinSaved;
    private bool hasTriedToSavePin, isTravelLessonOver;

    private static MapPopup? CurrentMap => PopupManager.Instance.FindOpen<MapPopup>();

    private static void SaveMapLessonStep(int step)
    {
        Camp.MapTutorial = step;
        UserDataManager.Instance.Save();
    }

    private static bool IsCampLevel3Mission(MissionBalance.Mission? mission) => mission?.Goal is { Type: "camp", N: 3 };

    /// <summary>Returns whether the mission to reach camp level 3 is over. The map is explained during this mission, and never later.</summary>
    private static bool IsMapMissionOver()
    {
        if (Camp.Lv > 2) return true;
        for (var i = 0; i < Camp.MissionIndex; i++)
            if (IsCampLevel3Mission(MissionBalance.Get(i))) return true;
        return false;
    }

    private bool CanExplainMap() => IsCampLevel3Mission(MissionTracker.Current) && !BossFight.Fighting && game.HeroHealth is { IsDown: false }
        && MapPopup.CampDistance >= MinCampDistanceForMapLessonCells && Minimap != null && !IsAtBossOrChest;

    /// <summary>True when the hero is in a boss's arena or near the chest of a beaten boss. The lesson would take him away from there.</summary>
    private bool IsAtBossOrChest
    {
        get
        {
            var cell = CellPos.FromPoint(HeroPosition);
            if (FieldLairs.InArena(cell.X, cell.Y)) return true;
            foreach (var chest in game.Save?.Data.BossChests ?? [])
                if (game.FieldCamera?.Camera.View.Contains(new Vector2(chest.X, chest.Y)) == true) return true;
            return false;
        }
    }

    private static bool IsOpen(MapPopup? map) => map is { IsAlive: true } && CurrentMap != null;

    private void OnPinSaveTried(bool ok) => wasPinSaved = ok;

    /// <summary>Explains the map. Whenever the player closes it, the hero asks them to open it again, and goes on with what isn't done yet.</summary>
    private IEnumerator<Wait> ExplainMap()
    {
        SetFieldAndInputFrozen(true);
        yield return Wait.For(SayLine(Hero, "tut_map_next", GetHeroHead));
        (hasTriedToSavePin, isTravelLessonOver) = (false, false);
        while (!isTravelLessonOver)
        {
            // If the player has opened the map already, show the tutorial above it.
            view.OverPopups(isAbove: CurrentMap != null);
            if (CurrentMap == null) yield return Wait.For(AskPlayerToOpenMap());
            if (CurrentMap is not { } map) continue;
            if (!hasTriedToSavePin)
            {
                yield return Wait.For(TeachToSavePin(map));
                if (!IsOpen(map)) continue;
            }
            yield return Wait.For(TeachToTravel(map));
        }
        view.Clear();
        view.OverPopups(isAbove: false);
        while (ScreenFade.Busy) yield return Wait.NextFrame;
        MapPopup.FreeCampTrip = false;
        SetFieldAndInputFrozen(false);
        SaveMapLessonStep(Done);
    }

    /// <summary>Lets the player try to set a pin. Ends early if they close the map.</summary>
    private IEnumerator<Wait> TeachToSavePin(MapPopup map)
    {
        // First the hero says why a pin is useful: the way back to this place is long, but he can travel to a pin at once.
        yield return Wait.For(SayOverMap(map, "tut_map_far"));
        if (!IsOpen(map)) yield break;
        wasPinSaved = null;
        PointAtButton(map, map.SaveButtonRect, "tut_map_save");
        while (wasPinSaved == null && IsOpen(map)) yield return Wait.NextFrame;
        if (!IsOpen(map)) yield break;
        hasTriedToSavePin = true;
        yield return Wait.For(wasPinSaved == true ? SayOverMap(map, "tut_map_saved") : WaitWhilePinErrorShown());
    }

    /// <summary>Lets the player travel to the camp. Ends early if they close the map.</summary>
    private IEnumerator<Wait> TeachToTravel(MapPopup map)
    {
        MapPopup.FreeCampTrip = true;
        PointAtButton(map, map.CampButtonRect, "tut_map_camp");
        while (IsOpen(map) && !map.CampConfirmOpen) yield return Wait.NextFrame;
        if (!IsOpen(map)) yield break;
        PointAtButton(map, map.GoButtonRect, "tut_map_go");
        while (IsOpen(map) && map.CampConfirmOpen) yield return Wait.NextFrame;
        // The journey closes the map. If the map is still open, the player has only cancelled the journey, and the lesson is repeated.
        isTravelLessonOver = !IsOpen(map);
    }

    private IEnumerator<Wait> AskPlayerToOpenMap()
    {
        if (Minimap is { } minimap) view.FocusUi(minimap, withFinger: true);
        SayBelowHero("tut_map_open");
        while (CurrentMap == null) yield return Wait.NextFrame;
        // Block taps until the player is told what to do. Otherwise they might pay for the travel that they are about to get for free.
        view.OverPopups(isAbove: true);
        view.BlockTaps();
        // Use real time, because the open map pauses the game.
        yield return Wait.UnscaledSeconds(0.35f);
    }

    /// <summary>Waits until the toast that says why no pin could be set has disappeared. The next text would dim the screen and hide it.</summary>
    private IEnumerator<Wait> WaitWhilePinErrorShown()
    {
        view.BlockTaps();
        while (FieldHud.Instance is { HasToast: true }) yield return Wait.NextFrame;
    }

    /// <summary>Shows a line over the map until the player taps or closes the map.</summary>
    private IEnumerator<Wait> SayOverMap(MapPopup map, string text)
    {
        hasTapped = false;
        view.Unfocus();
        view.Say(Hero, text, GetBubbleSpotOverMap, waitTap: true);
        while (!hasTapped && IsOpen(map)) yield return Wait.NextFrame;
        hasTapped = false;
        view.HideBubble();
    }

    private void PointAtButton(MapPopup map, UiRect button, string text)
    {
        // Edit mode would hide the button. SetPinEditing also refreshes the travel confirmation, which then says that the journey is free.
        map.SetPinEditing(false);
        view.FocusUi(button, withFinger: true);
        view.Say(Hero, text, GetBubbleSpotOverMap, waitTap: false);
    }

    /// <summary>Returns a point in the upper part of the view. Bubbles are shown there while the map is open.</summary>
    private Vector2 GetBubbleSpotOverMap() => (game.FieldCamera?.Camera ?? Camera.Main) is { } camera
        ? camera.ScreenToWorld(new Vector2(0.5f * Screen.Width, 0.62f * Screen.Height)) : GetHeroHead();
}
