using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hud.WorldMap;

namespace Lampwarren.Game.Hud.Tutorial;

// Later lessons: the smith and the lost bag.
public sealed partial class FieldTutorial
{
    /// <summary>Smallest distance of a speaker to the edge of the view, in cells, so that his face isn't cut off.</summary>
    private const float SpeakerMarginToEdgeCells = 2.5f;

    /// <summary>True when the player has opened the forge before being asked to.</summary>
    private bool hasOpenedForge;

    private bool CanMeetSmith => IsPlayerFree && Camp.Lv > 1 && game.InCampArea(HeroPosition);

    private static UiRect? Minimap => FieldHud.Instance?.Minimap is { Object.IsActiveInScene: true } map ? map : null;

    private IEnumerator<Wait> MeetSmith()
    {
        // Wait a moment. If the player opens the forge in this time, the tutorial needn't ask for it.
        for (var t = 0f; t < 1.2f; t += Clock.DeltaSeconds)
        {
            hasOpenedForge |= PopupManager.Instance.IsOpen<ForgePopup>();
            yield return Wait.NextFrame;
        }
        // The player may have left the camp or opened a screen in the meantime.
        if (!CanMeetSmith) yield break;
        SetFieldAndInputFrozen(true);
        BringIntoView(CampSite.SmithAt);
        view.FocusWorld(GetSmithArea);
        yield return Wait.For(SayLine(Smith, "tut_b_smith1", GetSmithHead));
        yield return Wait.For(SayLine(Hero, "tut_b_hero", GetHeroHead));
        yield return Wait.For(SayLine(Smith, "tut_b_smith2", GetSmithHead));
        view.Clear();
        game.FieldCamera?.Look(null);
        SetFieldAndInputFrozen(false);
        // Unless the player has already opened the forge, ask for it. An arrow points at the smith, or at the bubble over him while the hero is near.
        var actions = SceneTree.SceneRoot.GetInSelfOrChildren<HudAction>()!;
        if (!hasOpenedForge) view.Arrow(() => actions.TopOfSmithBubble ?? GetSmithHead());
        var isRequestShown = false;
        while (!hasOpenedForge && !PopupManager.Instance.IsOpen<ForgePopup>())
        {
            // The request to open the forge is shown only while the hero is in the camp. Outside, the player needs the view.
            var isInCamp = game.InCampArea(HeroPosition);
            if (isInCamp && !isRequestShown) SayBelowHero("tut_b_forge");
            if (!isInCamp && isRequestShown) view.HideBubble();
            isRequestShown = isInCamp;
            yield return Wait.NextFrame;
        }
        view.Clear();
        Camp.SmithTutorial = Done;
        UserDataManager.Instance.Save();
    }

    /// <summary>If a speaker is outside the view, moves the camera to the middle between the speaker and the hero.</summary>
    private void BringIntoView(Vector2 speaker)
    {
        if (game.FieldCamera is not { } camera) return;
        var middle = (speaker + HeroPosition) / 2;
        if (!camera.Camera.View.Grow(-SpeakerMarginToEdgeCells).Contains(speaker)) camera.Look(() => middle);
    }

    private IEnumerator<Wait> ExplainLostBag()
    {
        mustExplainLostBag = false;
        // Save this first, so that the lesson is given only once, even if it is interrupted.
        Camp.FaintTutorial = Done;
        UserDataManager.Instance.Save();
        // If the hero has just fainted, he says what happens now. If he is up again, he only says that his bag is gone.
        if (game.HeroHealth is { IsDown: true } health)
        {
            yield return Wait.Seconds(0.6f);
            SetFieldAndInputFrozen(true);
            yield return Wait.For(SayLine(Hero, "tut_faint1", GetHeroHead));
            yield return Wait.For(SayLine(Hero, "tut_faint2", GetHeroHead));
            view.HideBubble();
            SetFieldAndInputFrozen(false);
            while (health.IsDown) yield return Wait.NextFrame;
        }
        else
        {
            yield return Wait.For(SayLine(Hero, "tut_faint3", GetHeroHead));
            view.HideBubble();
        }
        yield return Wait.Seconds(0.8f);
        // Wait for a quiet moment. Then the hero asks the player to open the map, which shows where the bag is.
        while (PopupManager.Instance.IsAnyOpen || ScreenFade.Busy || Minimap == null || AreEnemiesNear) yield return Wait.NextFrame;
        SetInputLocked(true);
        view.FocusUi(Minimap, withFinger: true);
        SayBelowHero("tut_faint_map");
        while (!PopupManager.Instance.IsOpen<MapPopup>()) yield return Wait.NextFrame;
        view.Clear();
        SetInputLocked(false);
    }

    /// <summary>Shows a request of the hero in a bubble below him, so that the area above him stays free.</summary>
    private void SayBelowHero(string text) => view.Say(Hero, text, GetHeroHead, waitTap: false, GetHeroFeet, isAlwaysBelow: true);
}
