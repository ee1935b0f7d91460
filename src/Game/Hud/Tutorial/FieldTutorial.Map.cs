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
    private const float FarFromCamp = 16;

    /// <summary>Whether the last try to set a pin went well; null until there was one.</summary>
    private bool? saveTried;

    private static MapPopup? OpenMap => PopupManager.Instance.Find<MapPopup>();

    private static void StepMap(int s)
    {
        Camp.MapTutorial = s;
        UserDataManager.Instance.Save();
    }

    private static bool IsCamp3(MissionBalance.Mission? mission) => mission?.Goal is { Type: "camp", N: 3 };

    /// <summary>The mission that the map is explained in lies behind the player.</summary>
    private static bool MapMissionGone()
    {
        if (Camp.Lv > 2) return true;
        for (var i = 0; i < Camp.MissionIndex; i++)
            if (IsCamp3(MissionBalance.Get(i))) return true;
        return false;
    }

    private bool MapReady() => IsCamp3(MissionTracker.Current) && !BossFight.Fighting && game.HeroHealth is { IsDown: false }
        && MapPopup.CampDistance >= FarFromCamp && Minimap != null && !AtBoss;

    /// <summary>He is about to wake somebody, or has a reward to fetch: no moment to lead him home.</summary>
    private bool AtBoss
    {
        get
        {
            var cell = CellPos.FromPoint(HeroAt);
            if (FieldLairs.InArena(cell.X, cell.Y)) return true;
            foreach (var chest in game.Save?.Data.BossChests ?? [])
                if (game.FieldCamera?.Camera.View.Contains(new Vector2(chest.X, chest.Y)) == true) return true;
            return false;
        }
    }

    private static bool Open(MapPopup? map) => map is { IsAlive: true } && OpenMap != null;

    private void OnSaveTried(bool ok) => saveTried = ok;

    /// <summary>The player may close the map at any moment: then he is asked to open it again.</summary>
    private IEnumerator<Wait> UseMap()
    {
        Freeze(true);
        yield return Wait.For(Line(Hero, "tut_map_next", HeroHead));
        var (saved, left) = (false, false);
        while (!left)
        {
            // He may have opened it himself.
            view.OverPopups(OpenMap != null);
            if (OpenMap == null) yield return Wait.For(AskForMap());
            if (OpenMap is not { } map) continue;
            if (!saved)
            {
                yield return Wait.For(MapLine(map, "tut_map_far"));
                if (!Open(map)) continue;
                saveTried = null;
                Point(map, map.SaveButtonRect, "tut_map_save");
                while (saveTried == null && Open(map)) yield return Wait.NextFrame;
                if (!Open(map)) continue;
                saved = true;
                yield return Wait.For(saveTried == true ? MapLine(map, "tut_map_saved") : ReadRefusal());
                if (!Open(map)) continue;
            }
            MapPopup.FreeCampTrip = true;
            Point(map, map.CampButtonRect, "tut_map_camp");
            while (Open(map) && !map.CampConfirmOpen) yield return Wait.NextFrame;
            if (!Open(map)) continue;
            Point(map, map.GoButtonRect, "tut_map_go");
            while (Open(map) && map.CampConfirmOpen) yield return Wait.NextFrame;
            left = !Open(map);
        }
        view.Clear();
        view.OverPopups(false);
        while (ScreenFade.Busy) yield return Wait.NextFrame;
        MapPopup.FreeCampTrip = false;
        Freeze(false);
        StepMap(Done);
    }

    private IEnumerator<Wait> AskForMap()
    {
        if (Minimap is { } minimap) view.FocusUi(minimap, withFinger: true);
        SayBelow("tut_map_open");
        while (OpenMap == null) yield return Wait.NextFrame;
        // Until he is told what to do there, no tap of his does anything: he might pay for the journey that he is about to be given.
        view.OverPopups(true);
        view.Hold();
        // The open map stops the game's time.
        yield return Wait.UnscaledSeconds(0.35f);
    }

    /// <summary>Why no pin was set stands in a toast, which the dark of the lesson would cover.</summary>
    private IEnumerator<Wait> ReadRefusal()
    {
        view.Hold();
        while (FieldHud.Instance is { HasToast: true }) yield return Wait.NextFrame;
    }

    /// <summary>A line over the map; closing the map ends it.</summary>
    private IEnumerator<Wait> MapLine(MapPopup map, string text)
    {
        tapped = false;
        view.Unfocus();
        view.Say(Hero, text, MapTop, waitTap: true);
        while (!tapped && Open(map)) yield return Wait.NextFrame;
        tapped = false;
        view.HideBubble();
    }

    private void Point(MapPopup map, UiRect button, string text)
    {
        // Buttons hide while pins are edited, and a sheet that is open already doesn't know yet that the journey is free.
        map.Edit(false);
        view.FocusUi(button, withFinger: true);
        view.Say(Hero, text, MapTop, waitTap: false);
    }

    /// <summary>Bubbles stand over the upper part of the map.</summary>
    private Vector2 MapTop() => (game.FieldCamera?.Camera ?? Camera.Main) is { } camera
        ? camera.ScreenToWorld(new Vector2(0.5f * Screen.Width, 0.62f * Screen.Height)) : HeroHead();
}
