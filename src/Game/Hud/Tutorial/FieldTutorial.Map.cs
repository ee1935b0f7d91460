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

// The map, when the camp is far and the next mission waits there: a pin, and a free journey home.
public sealed partial class FieldTutorial
{
    /// <summary>From here the way home is worth a journey.</summary>
    private const float MinCampDistance = 16;

    /// <summary>Whether the last try to set a pin went well; null until there was one.</summary>
    private bool? pinWasSaved;

    private static MapPopup? CurrentMap => PopupManager.Instance.Find<MapPopup>();

    private static void SaveMapStep(int s)
    {
        Camp.MapTutorial = s;
        UserDataManager.Instance.Save();
    }

    private static bool IsCampLevel3Mission(MissionBalance.Mission? mission) => mission?.Goal is { Type: "camp", N: 3 };

    /// <summary>The mission that the map is explained in lies behind the player.</summary>
    private static bool IsMapMissionOver()
    {
        if (Camp.Lv > 2) return true;
        for (var i = 0; i < Camp.MissionIndex; i++)
            if (IsCampLevel3Mission(MissionBalance.Get(i))) return true;
        return false;
    }

    private bool CanExplainMap() => IsCampLevel3Mission(MissionTracker.Current) && !BossFight.Fighting && game.HeroHealth is { IsDown: false }
        && MapPopup.CampDistance >= MinCampDistance && Minimap != null && !IsAtBossOrChest;

    /// <summary>He is about to wake somebody, or has a reward to fetch: no moment to lead him home.</summary>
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

    private void OnSaveTried(bool ok) => pinWasSaved = ok;

    /// <summary>The player may close the map at any moment: then he is asked to open it again.</summary>
    private IEnumerator<Wait> ExplainMap()
    {
        Freeze(true);
        yield return Wait.For(SayLine(Hero, "tut_map_next", HeroHead));
        var (saved, left) = (false, false);
        while (!left)
        {
            // He may have opened it himself.
            view.OverPopups(CurrentMap != null);
            if (CurrentMap == null) yield return Wait.For(AskForMap());
            if (CurrentMap is not { } map) continue;
            if (!saved)
            {
                yield return Wait.For(SayOverMap(map, "tut_map_far"));
                if (!IsOpen(map)) continue;
                pinWasSaved = null;
                PointAtButton(map, map.SaveButtonRect, "tut_map_save");
                while (pinWasSaved == null && IsOpen(map)) yield return Wait.NextFrame;
                if (!IsOpen(map)) continue;
                saved = true;
                yield return Wait.For(pinWasSaved == true ? SayOverMap(map, "tut_map_saved") : WaitForRefusalToast());
                if (!IsOpen(map)) continue;
            }
            MapPopup.FreeCampTrip = true;
            PointAtButton(map, map.CampButtonRect, "tut_map_camp");
            while (IsOpen(map) && !map.CampConfirmOpen) yield return Wait.NextFrame;
            if (!IsOpen(map)) continue;
            PointAtButton(map, map.GoButtonRect, "tut_map_go");
            while (IsOpen(map) && map.CampConfirmOpen) yield return Wait.NextFrame;
            left = !IsOpen(map);
        }
        view.Clear();
        view.OverPopups(false);
        while (ScreenFade.Busy) yield return Wait.NextFrame;
        MapPopup.FreeCampTrip = false;
        Freeze(false);
        SaveMapStep(Done);
    }

    private IEnumerator<Wait> AskForMap()
    {
        if (Minimap is { } minimap) view.FocusUi(minimap, withFinger: true);
        SayBelow("tut_map_open");
        while (CurrentMap == null) yield return Wait.NextFrame;
        // Until he is told what to do there, no tap of his does anything: he might pay for the journey that he is about to be given.
        view.OverPopups(true);
        view.BlockTaps();
        // The open map stops the game's time.
        yield return Wait.UnscaledSeconds(0.35f);
    }

    /// <summary>Why no pin was set stands in a toast, which the dark of the lesson would cover.</summary>
    private IEnumerator<Wait> WaitForRefusalToast()
    {
        view.BlockTaps();
        while (FieldHud.Instance is { HasToast: true }) yield return Wait.NextFrame;
    }

    /// <summary>A line over the map; closing the map ends it.</summary>
    private IEnumerator<Wait> SayOverMap(MapPopup map, string text)
    {
        hasTapped = false;
        view.Unfocus();
        view.Say(Hero, text, GetMapTop, waitTap: true);
        while (!hasTapped && IsOpen(map)) yield return Wait.NextFrame;
        hasTapped = false;
        view.HideBubble();
    }

    private void PointAtButton(MapPopup map, UiRect button, string text)
    {
        // Buttons hide while pins are edited, and a sheet that is open already doesn't know yet that the journey is free.
        map.SetEditing(false);
        view.FocusUi(button, withFinger: true);
        view.Say(Hero, text, GetMapTop, waitTap: false);
    }

    /// <summary>Bubbles stand over the upper part of the map.</summary>
    private Vector2 GetMapTop() => (game.FieldCamera?.Camera ?? Camera.Main) is { } camera
        ? camera.ScreenToWorld(new Vector2(0.5f * Screen.Width, 0.62f * Screen.Height)) : HeroHead();
}
