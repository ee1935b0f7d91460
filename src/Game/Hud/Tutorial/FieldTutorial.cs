using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Faces;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud.WorldMap;
using Lampwarren.Game.Story;

namespace Lampwarren.Game.Hud.Tutorial;

/// <summary>Guides a new player through the first minutes. Later it explains the smith, the lost bag and the map, each when it first matters.</summary>
// The save stores which lessons are finished. A lesson that was interrupted begins again when the field is loaded the next time.
public sealed partial class FieldTutorial : Component
{
    /// <summary>The hero wakes and talks to the keeper. This and the following steps of the first minutes are stored in the save.</summary>
    public const int Talk = 0;
    /// <summary>The hero has to break a wall.</summary>
    public const int Wall = 1;
    /// <summary>The hero points out the mission panel.</summary>
    public const int Guide = 2;
    /// <summary>The player has to claim the first mission's reward.</summary>
    public const int Claim = 3;
    /// <summary>Every lesson has this value when it is finished.</summary>
    public const int Done = 99;

    private const float SecondsBetweenLessonStartChecks = 0.3f;

    private static readonly TutorialView.Speaker Hero = new(null, "hero", Color.Parse("#FFB860")),
        LanternKeeper = new("tut_name_keeper", "lanternTalk", Color.Parse("#9BD77A")),
        Smith = new("tut_name_smith", NpcFaces.SmithFace, Color.Parse("#8CC8F0"));

    private GameField game = null!;
    private TutorialView view = null!;
    private bool hasTapped, mustExplainLostBag;

    public static bool AllDone => Camp is { Tutorial: >= Done, SmithTutorial: >= Done, FaintTutorial: >= Done, MapTutorial: >= Done };

    private static CampData Camp => UserDataManager.Instance.Data.Camp;

    /// <summary>True when no screen, fade or event in the camp needs the player's attention.</summary>
    private bool IsPlayerFree => game.Camp is not { Busy: true } && !PopupManager.Instance.IsAnyOpen && !ScreenFade.Busy;

    /// <summary>True while enemies are near. The tutorial mustn't stop the hero then.</summary>
    private bool AreEnemiesNear
    {
        get
        {
            foreach (var _ in Enemies.FindWithin(HeroPosition, radius: 6)) return true;
            return false;
        }
    }

    /// <summary>Marks all lessons as finished. For developer tools and tests.</summary>
    public static void MarkAllAsDone(CampData camp) => camp.Tutorial = camp.SmithTutorial = camp.FaintTutorial = camp.MapTutorial = Done;

    protected override void OnStart()
    {
        game = Object.Require<GameField>();
        StartRoutine(RunLessons());
    }

    protected override void OnDestroyed()
    {
        if (view != null) view.Tapped -= OnBubbleTapped;
        if (game?.LostBag is { } bag) bag.Dropped -= OnBagLost;
        MapPopup.SaveTried -= OnPinSaveTried;
        MapPopup.FreeCampTrip = false;
    }

    private IEnumerator<Wait> RunLessons()
    {
        if (!UserDataManager.Instance.IsLoaded || AllDone) yield break;
        while (IntroComic.Playing || StartupScreen.IsOpen || game.Hero == null || game.Camp == null || TutorialView.Instance == null)
            yield return Wait.NextFrame;
        SubscribeToEventsAndRequestFaces(TutorialView.Instance);
        yield return Wait.Seconds(0.4f);
        if (Camp.Tutorial < Done) yield return Wait.For(TeachFirstSteps());
        while (!AllDone)
        {
            // The player may have fetched the lost bag during another lesson. It needn't be explained then.
            if (game.LostBag is not { Has: true }) mustExplainLostBag = false;
            if (mustExplainLostBag) yield return Wait.For(ExplainLostBag());
            else if (Camp.SmithTutorial < Done && CanMeetSmith) yield return Wait.For(MeetSmith());
            else if (Camp.MapTutorial < Done && IsMapMissionOver()) SaveMapLessonStep(Done);
            else if (Camp.MapTutorial < Done && IsPlayerFree && CanExplainMap()) yield return Wait.For(ExplainMap());
            else yield return Wait.Seconds(SecondsBetweenLessonStartChecks);
        }
    }

    private void SubscribeToEventsAndRequestFaces(TutorialView tutorialView)
    {
        view = tutorialView;
        // The lessons react to taps on bubbles, to the loss of the hero's bag, and to attempts to set a pin on the map.
        view.Tapped += OnBubbleTapped;
        if (game.LostBag is { } bag) bag.Dropped += OnBagLost;
        MapPopup.SaveTried += OnPinSaveTried;
        // If there is no painted image of a person's face, the game draws one from the person's body. This takes a moment, so request the faces
        // now. They are then ready when the persons speak.
        foreach (var who in (ReadOnlySpan<TutorialView.Speaker>)[Hero, LanternKeeper, Smith]) NpcFaces.Get(who.Face);
    }

    private void OnBubbleTapped() => hasTapped = true;

    private void OnBagLost() => mustExplainLostBag = Camp.FaintTutorial < Done;

    /// <summary>Shows one line and waits until the player has read it.</summary>
    private IEnumerator<Wait> SayLine(TutorialView.Speaker speaker, string textKey, Func<Vector2> getHead)
    {
        hasTapped = false;
        view.Say(speaker, textKey, getHead, waitTap: true,
            speaker == LanternKeeper ? GetPointBelowLanternTable : speaker == Smith ? GetSmithFeet : GetHeroFeet);
        while (!hasTapped) yield return Wait.NextFrame;
        hasTapped = false;
    }

    private void SetFieldAndInputFrozen(bool isFrozen)
    {
        GameField.Freeze(this, isFrozen);
        SetInputLocked(isFrozen);
    }

    private void SetInputLocked(bool isLocked) => game.Hero?.LockInput(this, isLocked);

    private static Rect Around(Vector2 center, float width, float height) => Rect.Around(center, new Vector2(width, height));

    private Vector2 HeroPosition => game.Hero!.Object.WorldPosition;

    private Vector2 GetHeroHead() => HeroPosition + new Vector2(0, 2.1f);

    private Vector2 GetHeroFeet() => HeroPosition - new Vector2(0, 0.4f);

    /// <summary>Returns the position of a bubble whose upper edge is at the hero's feet.</summary>
    private Vector2 GetBubbleSpotBelowHero() => GetHeroFeet() - new Vector2(0, view.bubble.Height * game.FieldCamera!.UnitsPerRefPx);

    private Vector2 GetLanternKeeperHead() => game.Camp!.LanternNpcSpot + new Vector2(0, 2.3f);

    private Vector2 GetPointBelowLanternTable() => game.Camp!.LanternTableSpot - new Vector2(0, 0.7f);

    private static Vector2 GetSmithHead() => CampSite.SmithAt + new Vector2(0, 1.9f);

    private static Vector2 GetSmithFeet() => CampSite.SmithAt - new Vector2(0, 0.5f);

    private Rect GetLanternKeeperArea() => Around(game.Camp!.LanternNpcSpot + new Vector2(0, 0.75f), 2.4f, 3.1f);

    private Rect GetTableArea() => Around(game.Camp!.LanternTableSpot + new Vector2(0, 0.4f), 2.4f, 1.6f);

    private static Rect GetSmithArea() => Around(CampSite.SmithAt + new Vector2(-0.5f, 0.8f), 3.2f, 2.6f);
}
