using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Hud.WorldMap;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hud;

public sealed class TutorialTests : FieldTest
{
    private const int LessonDoneStep = FieldTutorial.Done;

    /// <summary>Lines of the smith's lesson that the player reads before being asked to go to the forge.</summary>
    private static readonly string[] SmithLines = ["tut_b_smith1", "tut_b_hero", "tut_b_smith2"];

    private static readonly Vector2 OutsideCamp = new(1000.5f, 1040.5f);

    public TutorialTests() => LoadTablesAndAtlases();

    private static CampData Camp => UserDataManager.Instance.Data.Camp;

    private static TutorialView View => TutorialView.Instance!;

    private static MapPopup? Map => PopupManager.Instance.FindOpen<MapPopup>();

    /// <summary>Index of the mission to bring the camp to level 3. The lesson about the map belongs to it.</summary>
    private static int MapLessonMissionIndex =>
        Enumerable.Range(0, MissionBalance.Count).First(static i => MissionBalance.Get(i)!.Goal is { Type: "camp", N: 3 });

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void PlayersWhoTapAndWalkAtRandomFinishEveryLesson(int seed)
    {
        var random = new Rand(seed);
        OpenField(new UserData(), tutorial: true);
        // The first minutes: the hero talks to the keeper, who gives him a lantern. Then he breaks a wall and learns about missions.
        PlayAtRandom(random, static () => Camp.Tutorial > FieldTutorial.Talk);
        Assert.Equal(LanternBalance.Basic, LanternBalance.WornId);
        PlayAtRandom(random, static () => Camp.Tutorial > FieldTutorial.Wall);
        PlayAtRandom(random, static () => Camp.Tutorial > FieldTutorial.Guide);
        // These materials complete the first mission. The player has to claim its reward.
        Inventory.ForceAdd("dirt", 30);
        Inventory.ForceAdd("stone", 30);
        PlayAtRandom(random, static () => Camp.Tutorial == LessonDoneStep);
        Assert.False(Hero.InputLocked && !PopupManager.Instance.IsAnyOpen);

        // The smith's lesson begins when the camp reaches the second level. It ends at his anvil.
        PopupManager.Instance.CloseAll();
        Field.Camp!.LevelUp(free: true);
        Game.RunSeconds(4);
        PlayAtRandom(random, static () => Camp.SmithTutorial == LessonDoneStep, static () => Field.Teleport(CampSite.AnvilAt - new Vector2(0, 1)));

        // The lesson after the first faint explains the lost bag on the map.
        PopupManager.Instance.CloseAll();
        Field.Teleport(new Vector2(1040.5f, 1000.5f));
        Inventory.ForceAdd("dirt", 5);
        Health.Hurt(100000, HeroPosition);
        CloseFaintPopupAndLoseBag();
        Assert.True(Game.RunUntil(static () => Camp.FaintTutorial == LessonDoneStep));
        PlayAtRandom(random, static () => !Hero.InputLocked && Map != null);

        // The lesson about travelling with the map begins outside of the camp. While it pauses the game, the hero stays where he is.
        PopupManager.Instance.CloseAll();
        MissionTracker.DebugJump(MapLessonMissionIndex);
        PlayAtRandom(random, static () => Camp.MapTutorial == LessonDoneStep, static () =>
        {
            if (!GameField.Frozen) Field.Teleport(OutsideCamp);
        });

        PopupManager.Instance.CloseAll();
        Game.RunSeconds(1);
        Assert.False(GameField.Frozen);
        Assert.False(MapPopup.FreeCampTrip);
        Assert.False(View.bubble.Object.IsActive);
    }

    [Theory]
    [InlineData(FieldTutorial.Talk, "tut_a_wake1")]
    [InlineData(FieldTutorial.Wall, "tut_a_mine")]
    [InlineData(FieldTutorial.Guide, "tut_a_guide")]
    [InlineData(FieldTutorial.Claim, "tut_a_claim")]
    [InlineData(LessonDoneStep, null)]
    public void AnUnfinishedStepBeginsAgainAfterLoading(int step, string? firstLine)
    {
        OpenField(new UserData { Camp = { Tutorial = step, MissionReady = true } }, tutorial: true);
        Game.RunSeconds(1);
        Assert.Equal(firstLine == null ? null : Loc.Get(firstLine), View.bubble.Object.IsActive ? View.body.Text : null);
    }

    [Fact]
    public void TheFirstTapShowsTheWholeLineAndTheSecondContinues()
    {
        OpenField(new UserData(), tutorial: true);
        WaitForLine("tut_a_wake1");
        // The player could steer the hero until now, so an early tap is ignored. It may still be meant for the game.
        Tap(View.tap);
        Assert.True(View.Typing);
        // Now a tap counts.
        WaitWhilePlayerReadsScreen();
        Assert.True(View.Typing);
        Tap(View.tap);
        Assert.False(View.Typing);
        Assert.Equal(Loc.Get("tut_a_wake1"), View.body.Text);
        Tap(View.tap);
        Assert.Equal(Loc.Get("tut_a_wake2"), View.body.Text);
    }

    [Theory]
    [InlineData(Key.Space)]
    [InlineData(Key.Enter)]
    public void TheKeysThatContinueComicsAlsoContinueTheFirstTalk(Key key)
    {
        OpenField(new UserData(), tutorial: true);
        WaitForLine("tut_a_wake1");
        WaitWhilePlayerReadsScreen();
        Press(key);
        // The first press only completes the line that is being typed.
        Assert.False(View.Typing);
        Assert.Equal(Loc.Get("tut_a_wake1"), View.body.Text);
        // A held key counts only once.
        Input.ReportKeyDown(key);
        RunFrames(2);
        for (var i = 0; i < 90; i++)
        {
            Input.ReportKeyDown(key, repeat: true);
            RunFrames();
        }
        Input.ReportKeyUp(key);
        Assert.False(View.Typing);
        Assert.Equal(Loc.Get("tut_a_wake2"), View.body.Text);
        // More presses lead to the end of the talk. Then the hero can walk.
        for (var presses = 0; presses < 40 && Camp.Tutorial == FieldTutorial.Talk; presses++)
        {
            Press(key);
            Game.RunSeconds(0.3f);
        }
        var start = HeroPosition;
        HoldKeys(0.2f, Key.Down);
        Assert.NotEqual(start, HeroPosition);
    }

    [Fact]
    public void AKeyPressContinuesATextOrDashesButNeverBoth()
    {
        var save = new UserData { Camp = { Tutorial = LessonDoneStep, SmithTutorial = LessonDoneStep, MapTutorial = LessonDoneStep } };
        OpenField(save, tutorial: true);
        // With this accessory, the space bar makes the hero dash.
        var bag = UserDataManager.Instance.Data.Inventory;
        bag.Accs.Add(Inventory.NewItem(AccBalance.All.First(static a => a.Fix == "dash").Idx));
        bag.AccOn2 = bag.Accs[^1].Id;
        Inventory.NotifyChanged();
        // The hero can walk and dash during some texts, for example when he talks about his lost bag.
        View.Say(speaker: default, "A", () => HeroPosition, waitTap: true);
        WaitWhilePlayerReadsScreen();
        var continued = 0;
        View.Tapped += () => continued++;
        // While a screen covers the text, the key doesn't continue it.
        PopupManager.Instance.OpenPopup<ForgePopup>();
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsAnyOpen));
        Press(Key.Space);
        Assert.Equal(0, continued);
        PopupManager.Instance.CloseAll();
        Press(Key.Space);
        Assert.Equal(1, continued);
        Assert.False(HeroDash.Dashing);

        // This text doesn't wait for the player, so now the key is for the dash.
        View.Say(speaker: default, "A", () => HeroPosition, waitTap: false);
        RunFrames(2);
        Press(Key.Space);
        Assert.Equal(1, continued);
        Assert.True(HeroDash.Dashing);
    }

    [Fact]
    public void TappingWithoutPauseContinuesTheTextAfterAMoment()
    {
        OpenField();
        var continued = 0;
        // This event isn't raised for taps that only complete the text.
        View.Tapped += () => continued++;
        View.Say(speaker: default, key: "A", getHead: () => HeroPosition, waitTap: true);
        for (var taps = 0; taps < 8; taps++)
        {
            Tap(View.root);
            RunFrames(8);
            // The first taps may still be meant for a comic that has just ended.
            if (taps < 2) Assert.Equal(0, continued);
        }
        Assert.True(continued > 0);
    }

    // A bubble is above the speaker's head. If areFeetKnown is true, it hangs below them when there is no room above or mustBeBelow is true.
    [Theory]
    // Positions are in design pixels from the lower left corner of the screen. The position of a bubble is the middle of its lower edge.
    [InlineData(375, 600, false, false, 375, 606)]
    // The speaker is near the left or the right edge.
    [InlineData(10, 600, false, false, 316, 606)]
    [InlineData(740, 600, false, false, 434, 606)]
    // The speaker is near the upper edge.
    [InlineData(375, 1200, false, false, 375, 1132)]
    [InlineData(375, 1200, true, false, 375, 908)]
    [InlineData(375, 600, true, true, 375, 308)]
    [InlineData(375, 600, false, true, 375, 606)]
    public void BubblesAreAboveTheirSpeakerAndWithinTheScreen(
        float headX, float headY, bool areFeetKnown, bool mustBeBelow, float bubbleX, float bubbleY)
    {
        OpenField();
        // The head and the feet of the speaker, which are 100 pixels apart.
        Vector2 ToWorld(float y) => Field.FieldCamera!.Camera.ScreenToWorld(new Vector2(headX, y) * Screen.PixelsPerDesignPixel);
        Vector2 GetHead() => ToWorld(headY);
        Vector2 GetFeet() => ToWorld(headY - 100);
        View.Say(speaker: default, key: "", GetHead, waitTap: true, getFeet: areFeetKnown ? GetFeet : null, isAlwaysBelow: mustBeBelow);
        // The view counts positions from the middle of the screen.
        AssertNear(new Vector2(bubbleX, bubbleY) - View.root.Size / 2, View.bubble.Position, 0.5f);
    }

    [Fact]
    public void ARenamedHeroSpeaksUnderHisNewName()
    {
        var save = CreateSaveBeforeMapLesson();
        (save.Camp.Name, save.Camp.Renames) = ("Momo", 1);
        OpenField(save, tutorial: true);
        Field.Teleport(OutsideCamp);
        WaitForLine("tut_map_next");
        Assert.Equal("Momo", View.who.Text);
    }

    [Fact]
    public void TheLessonAboutTheMapCanBeFinishedWithoutFeathersOrFreePins()
    {
        var save = CreateSaveBeforeMapLesson();
        // All pins are set. The player has no feathers, and a journey costs one, except in this lesson.
        save.Camp.Waypoints = [.. Enumerable.Range(0, 3).Select(static i => new Waypoint { Name = "There", X = 1100 + 20 * i, Y = 1100 })];
        save.Currency.Feathers = 0;
        OpenField(save, tutorial: true);
        Field.Teleport(OutsideCamp);
        WaitForLineAndContinue("tut_map_next");
        // The player closes the map in the middle of the lesson, which then asks them to open it again.
        foreach (var closesMap in (bool[])[true, false])
        {
            WaitForLine("tut_map_open");
            Tap(FieldHud.Instance!.Minimap!);
            // The trip isn't free yet, so the button must not work. Otherwise the player would pay for it.
            Tap(Map!.CampButtonRect);
            Assert.False(Map!.CampConfirmOpen);
            WaitForLineAndContinue("tut_map_far");
            WaitForLine("tut_map_save");
            if (closesMap) PopupManager.Instance.CloseAll();
        }
        Tap(Map!.SaveButtonRect);
        RunFrames(20);
        // A toast says why no pin can be set. The screen isn't dimmed, because this would hide the toast.
        Assert.Equal(1, FieldHud.Instance!.toast!.Alpha);
        Assert.False(View.dimTop.Object.IsActiveInScene);
        WaitForLine("tut_map_camp");
        Tap(Map!.CampButtonRect);
        WaitForLine("tut_map_go");
        Tap(Map!.GoButtonRect);
        Game.RunSeconds(2);
        Assert.True(MapPopup.CampDistance < 8);
        Assert.Equal(LessonDoneStep, Camp.MapTutorial);
        Assert.False(GameField.Frozen);
        Assert.False(MapPopup.FreeCampTrip);
    }

    [Fact]
    public void TheLessonContinuesOnAMapThatThePlayerHasOpened()
    {
        OpenField(CreateSaveBeforeMapLesson(), tutorial: true);
        Field.Teleport(OutsideCamp);
        WaitForLine("tut_map_next");
        WaitWhilePlayerReadsScreen();
        // The player opens the map before the lesson asks for it, and then reads the first line: one click completes it, another continues.
        PopupManager.Instance.OpenPopup<MapPopup>();
        View.tap.Click();
        View.tap.Click();
        WaitForLineAndContinue("tut_map_far");
        WaitForLine("tut_map_save");
    }

    [Fact]
    public void TheSmithSpeaksOnlyWhileTheHeroIsInTheCamp()
    {
        OpenField(CreateSaveBeforeSmithLesson(), tutorial: true);
        // The smith says nothing in the cave, because a bubble would cover too much of the view there.
        Field.Teleport(OutsideCamp);
        Game.RunSeconds(3);
        Assert.False(View.IsSpeaking);
        Field.Teleport(Field.HomeSpot);
        foreach (var line in SmithLines) WaitForLineAndContinue(line);
        // Each time the hero returns to the camp, the smith repeats his last line.
        for (var trip = 0; trip < 2; trip++)
        {
            WaitForLine("tut_b_forge");
            Field.Teleport(OutsideCamp);
            Game.RunSeconds(0.5f);
            Assert.False(View.IsSpeaking);
            Field.Teleport(Field.HomeSpot);
        }
    }

    [Theory]
    [InlineData(4.5f, 0, false)]
    [InlineData(-4.5f, -4, false)]
    [InlineData(0, 0, true)]
    public void TheSmithIsVisibleWhileHeSpeaksAndSendsNewPlayersToTheForge(float xFromFire, float yFromFire, bool wasAtForge)
    {
        OpenField(CreateSaveBeforeSmithLesson(), tutorial: true);
        HeroPosition = CampSite.FireAt + new Vector2(xFromFire, yFromFire);
        if (wasAtForge)
        {
            Game.RunSeconds(0.8f);
            PopupManager.Instance.OpenPopup<ForgePopup>();
            Game.RunSeconds(2);
            Assert.False(View.IsSpeaking);
            PopupManager.Instance.CloseAll();
        }
        WaitForLine("tut_b_smith1");
        Game.RunSeconds(1);
        Assert.True(Field.FieldCamera!.Camera.View.Grow(-1).Contains(CampSite.SmithAt));
        foreach (var line in SmithLines) WaitForLineAndContinue(line);
        Game.RunSeconds(0.5f);
        // Players who have already opened the forge aren't asked to go there.
        Assert.Equal(!wasAtForge, View.IsSpeaking);
        Assert.Equal(wasAtForge, Camp.SmithTutorial == LessonDoneStep);
    }

    [Fact]
    public void TheArrowPointsAtTheSmithsButtonWhereverTheHeroIs()
    {
        OpenField(CreateSaveBeforeSmithLesson(), tutorial: true);
        foreach (var line in SmithLines) WaitForLineAndContinue(line);
        WaitForLine("tut_b_forge");
        // The smith's button moves aside when it would cover the hero. The arrow must follow the button.
        foreach (var (x, y) in new[] { (1.2f, 0f), (0.8f, 0.4f), (0, 0.7f), (-1.2f, 0), (0, -1) })
        {
            HeroPosition = CampSite.SmithAt + new Vector2(x, y);
            Game.RunSeconds(1);
            var button = OverlayLayout.GetWorldArea(SceneTree.SceneRoot.GetInSelfOrChildren<HudAction>()!.bubble.Area);
            var arrow = OverlayLayout.GetWorldArea(View.arrow);
            Assert.InRange(arrow.Bottom - button.Top, 0, 0.5f);
            Assert.Equal(button.Center.X, arrow.Center.X, 0.1f);
        }
    }

    [Fact]
    public void TheTextAboutAWallDoesNotCoverTheArrowAboveTheWall()
    {
        OpenField(new UserData { Camp = { Tutorial = FieldTutorial.Wall } }, tutorial: true);
        var wall = CellPos.FromPoint(Field.HomeSpot);
        while (!Field.World!.IsSolid(wall.X, wall.Y)) wall += new CellPos(0, 1);
        // Here, a bubble above the hero's head would cover the arrow above the wall. So it must appear somewhere else.
        HeroPosition = wall.Center - new Vector2(0, 2.1f);
        WaitForLine("tut_a_mine");
        RunFrames(40);
        Assert.True(View.arrow.Object.IsActive);
        Assert.False(OverlayLayout.GetWorldArea(View.arrow).Overlaps(OverlayLayout.GetWorldArea(View.bubble)));
    }

    [Fact]
    public void TheArrowAboveAWallNeverCoversAButton()
    {
        OpenField(new UserData { Camp = { Tutorial = FieldTutorial.Wall } }, tutorial: true);
        WaitForLine("tut_a_mine");
        // Near the keeper of the lanterns, there is a button that the arrow might cover.
        var button = SceneTree.SceneRoot.GetInSelfOrChildren<HudAction>()!.bubble;
        for (var cellsAboveKeeper = -1f; cellsAboveKeeper <= 0.5f; cellsAboveKeeper += 0.5f)
        {
            HeroPosition = Field.Camp!.LanternNpcSpot + new Vector2(0.5f, cellsAboveKeeper);
            Game.RunSeconds(1);
            Assert.True(button.IsShown && View.arrow.Object.IsActive);
            var (arrow, buttonArea) = (OverlayLayout.GetWorldArea(View.arrow), OverlayLayout.GetWorldArea(button.Area));
            Assert.False(arrow.Overlaps(buttonArea), $"{cellsAboveKeeper} cells above the keeper");
        }
    }

    [Fact]
    public void TheLessonAboutTheMapWaitsWhileTheHeroIsNearTheChestOfABoss()
    {
        var lair = FieldLairs.All[0];
        var belowLair = new Vector2(lair.Center.X, lair.Center.Y - 11);
        var chest = new BossChestSave { Id = lair.Id, X = belowLair.X, Y = belowLair.Y + 4 };
        var save = CreateSaveBeforeMapLesson();
        save.Cave = new() { V = CaveData.Version, Seed = 7, BossDown = [lair.Id], BossChests = [chest] };
        OpenField(save, tutorial: true);
        Field.Teleport(belowLair);
        Game.RunSeconds(2);
        Assert.False(View.IsSpeaking || GameField.Frozen);
        Field.Save!.Data.BossChests.Clear();
        WaitForLine("tut_map_next");
    }

    private static UserData CreateSaveBeforeSmithLesson() =>
        new() { Camp = { Lv = 2, Tutorial = LessonDoneStep, FaintTutorial = LessonDoneStep, MapTutorial = LessonDoneStep } };

    private static UserData CreateSaveBeforeMapLesson()
    {
        var save = new UserData { Camp = { Lv = 2, Tutorial = LessonDoneStep, SmithTutorial = LessonDoneStep, FaintTutorial = LessonDoneStep } };
        save.Camp.MissionIndex = MapLessonMissionIndex;
        return save;
    }

    private void Press(Key key)
    {
        Input.ReportKeyDown(key);
        Input.ReportKeyUp(key);
        RunFrames(2);
    }

    private void WaitForLine(string key) =>
        Assert.True(Game.RunUntil(() => View.bubble.Object.IsActive && View.body.Text == Loc.Get(key)), key + " isn't said");

    private void WaitForLineAndContinue(string key)
    {
        WaitForLine(key);
        WaitWhilePlayerReadsScreen();
        // The first tap shows the whole text.
        Tap(View.tap);
        Tap(View.tap);
    }

    /// <summary>Taps and walks at random, like a player who reads nothing.</summary>
    /// <param name="isDone">Must become true within some minutes.</param>
    /// <param name="bringHeroBack">Called from time to time. It brings the hero back to where the lesson can continue.</param>
    private void PlayAtRandom(Rand random, Func<bool> isDone, Action? bringHeroBack = null)
    {
        var buttons = new List<Button>();
        for (var i = 0; i < 3000 && !isDone(); i++)
        {
            if (i % 40 == 0) bringHeroBack?.Invoke();
            // Six of ten times tap a random button, twice any point of the screen. Otherwise walk somewhere or stop, or press the back key.
            switch (random.NextInt(0, 10))
            {
                case < 6:
                    buttons.Clear();
                    SceneTree.SceneRoot.GetAllInSelfOrChildren(buttons);
                    buttons.RemoveAll(static button => !button.Object.IsActiveInScene);
                    Tap(buttons[random.NextInt(0, buttons.Count)]);
                    break;
                case < 8:
                    Tap(new Vector2(random.NextFloat(0, Screen.Width), random.NextFloat(0, Screen.Height)));
                    break;
                case 8:
                    // The small offset avoids a point at (0, 0), which has no direction.
                    Input.ReportStick(random.RollChance(0.3f) ? default : Vector2.Normalize(random.NextPointInDisc() + new Vector2(0.001f)));
                    break;
                default:
                    HoldKeys(0.05f, Key.Escape);
                    break;
            }
            RunFrames(random.NextInt(1, 10));
        }
        Input.ReportStick(default);
        Assert.True(isDone(), "it waits for ever: " + View.body.Text);
    }
}
