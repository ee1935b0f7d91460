using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Hud.WorldMap;

namespace Lampwarren.Game.Hud.Tutorial;

// Smith and lost bag, each when it first matters.
public sealed partial class FieldTutorial
{
    /// <summary>The map of the heads-up display; null while it is hidden.</summary>
    private static UiRect? Minimap => FieldHud.Instance?.Minimap is { Object.ActiveInTree: true } map ? map : null;

    private IEnumerator<Wait> MeetSmith()
    {
        yield return Wait.Seconds(1.2f);
        Freeze(true);
        view.FocusWorld(SmithRect);
        yield return Wait.For(Line(Smith, "tut_b_smith1", SmithHead));
        yield return Wait.For(Line(Hero, "tut_b_hero", HeroHead));
        yield return Wait.For(Line(Smith, "tut_b_smith2", SmithHead));
        view.Unfocus();
        Freeze(false);
        view.Arrow(AtSmith);
        for (var said = false; !PopupManager.Instance.IsOpen<ForgePopup>();)
        {
            // Who goes out first needs his view; he hears it again when he comes home.
            if (game.InCampArea(HeroAt) != said)
            {
                said = !said;
                if (said) SayBelow("tut_b_forge");
                else view.HideBubble();
            }
            yield return Wait.Frame;
        }
        view.Clear();
        Camp.SmithTutorial = Done;
        UserDataManager.Instance.Save();
    }

    private IEnumerator<Wait> FindBag()
    {
        faintPending = false;
        Camp.FaintTutorial = Done;
        UserDataManager.Instance.Save();
        if (game.HeroHealth is { IsDown: true } health)
        {
            yield return Wait.Seconds(0.6f);
            Freeze(true);
            yield return Wait.For(Line(Hero, "tut_faint1", HeroHead));
            yield return Wait.For(Line(Hero, "tut_faint2", HeroHead));
            view.HideBubble();
            Freeze(false);
            while (health.IsDown) yield return Wait.Frame;
        }
        else
        {
            yield return Wait.For(Line(Hero, "tut_faint3", HeroHead));
            view.HideBubble();
        }
        yield return Wait.Seconds(0.8f);
        while (PopupManager.Instance.IsAnyOpen || ScreenFade.Busy || Minimap == null || Fighting) yield return Wait.Frame;
        LockInput(true);
        view.FocusUi(Minimap, withFinger: true);
        SayBelow("tut_faint_map");
        while (!PopupManager.Instance.IsOpen<MapPopup>()) yield return Wait.Frame;
        view.Clear();
        LockInput(false);
    }

    /// <summary>Above him, or above the button that shows when the hero stands by.</summary>
    private Vector2 AtSmith() => SmithHead() + new Vector2(0, game.Camp!.CurrentAct() == CampSite.Act.Smith ? 1.6f : 0);

    /// <summary>The hero asks for something and leaves the view above him free.</summary>
    private void SayBelow(string text) => view.Say(Hero, Loc.Get(text), HeroHead, waitTap: false, HeroFeet, below: true);
}
