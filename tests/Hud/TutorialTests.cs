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
    private const int Done = FieldTutorial.Done;

    public TutorialTests() => LoadTablesAndAtlases();

    private static CampData Camp => UserDataManager.Instance.Data.Camp;

    private static TutorialView View => TutorialView.Instance!;

    private static MapPopup? Map => PopupManager.Instance.Find<MapPopup>();

    private static int Camp3 => Enumerable.Range(0, MissionBalance.Count).First(static i => MissionBalance.Get(i)!.Goal is { Type: "camp", N: 3 });

    /// <summary>Somebody who taps whatever there is, walks anywhere and reads nothing comes through all of it.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void NoStepWaitsForEver(int seed)
    {
        var way = new Rand(seed);
        OpenField(new UserData(), tutorial: true);
        Wild(way, static () => Camp.Tutorial > FieldTutorial.Talk);
        Assert.Equal(LanternBalance.Basic, LanternBalance.WornId);
        Wild(way, static () => Camp.Tutorial > FieldTutorial.Wall);
        Wild(way, static () => Camp.Tutorial > FieldTutorial.Guide);
        Inventory.ForceAdd("dirt", 30);
        Inventory.ForceAdd("stone", 30);
        Wild(way, static () => Camp.Tutorial == Done);
        Assert.False(Hero.InputLocked && !PopupManager.Instance.IsAnyOpen);

        PopupManager.Instance.CloseAll();
        Field.Camp!.LevelUp(free: true);
        Game.RunSeconds(4);
        Wild(way, static () => Camp.SmithTutorial == Done, static () => Field.Teleport(CampSite.AnvilAt - new Vector2(0, 1)));

        PopupManager.Instance.CloseAll();
        Field.Teleport(new Vector2(1040.5f, 1000.5f));
        Inventory.ForceAdd("dirt", 5);
        Health.Hurt(100000, HeroPosition);
        DropBagAfterFaint();
        Assert.True(Game.RunUntil(static () => Camp.FaintTutorial == Done));
        Wild(way, static () => !Hero.InputLocked && Map != null);

        PopupManager.Instance.CloseAll();
        MissionTracker.DebugJump(Camp3);
        Wild(way, static () => Camp.MapTutorial == Done, static () =>
        {
            if (!GameField.Frozen) Field.Teleport(new Vector2(1000.5f, 1040.5f));
        });
        PopupManager.Instance.CloseAll();
        Game.RunSeconds(1);
        Assert.Equal((false, false, false), (GameField.Frozen, MapPopup.FreeCampTrip, View.bubble.Object.IsActive));
    }

    /// <summary>Who ended the game in the middle of a step finds himself at its beginning.</summary>
    [Theory]
    [InlineData(FieldTutorial.Talk, "tut_a_wake1")]
    [InlineData(FieldTutorial.Wall, "tut_a_mine")]
    [InlineData(FieldTutorial.Guide, "tut_a_guide")]
    [InlineData(FieldTutorial.Claim, "tut_a_claim")]
    [InlineData(Done, null)]
    public void AStepBeginsAnewAndNoOther(int step, string? first)
    {
        OpenField(new UserData { Camp = { Tutorial = step, MissionReady = true } }, tutorial: true);
        Game.RunSeconds(1);
        Assert.Equal(first == null ? null : Loc.Get(first), View.bubble.Object.IsActive ? View.body.Text : null);
    }

    [Fact]
    public void ATapFirstShowsTheWholeLine()
    {
        OpenField(new UserData(), tutorial: true);
        Until("tut_a_wake1");
        // Who could walk until now may still steer.
        Tap(View.tap);
        Assert.True(View.Typing);
        WaitBeforeTap();
        Assert.True(View.Typing);
        Tap(View.tap);
        Assert.Equal((false, Loc.Get("tut_a_wake1")), (View.Typing, View.body.Text));
        Tap(View.tap);
        Assert.Equal(Loc.Get("tut_a_wake2"), View.body.Text);
    }

    /// <summary>Who plays by keys hears the keeper out, and walks.</summary>
    [Theory]
    [InlineData(Key.Space)]
    [InlineData(Key.Enter)]
    public void TheKeysOfComicsReadTheFirstTalk(Key key)
    {
        OpenField(new UserData(), tutorial: true);
        Until("tut_a_wake1");
        Game.RunSeconds(0.7f);
        Press(key);
        Assert.Equal((false, Loc.Get("tut_a_wake1")), (View.Typing, View.body.Text));
        // Only a fresh press counts: not one that is still held.
        Input.ReportKeyDown(key);
        RunFrames(2);
        for (var i = 0; i < 90; i++)
        {
            Input.ReportKeyDown(key, repeat: true);
            RunFrames();
        }
        Input.ReportKeyUp(key);
        Assert.Equal((false, Loc.Get("tut_a_wake2")), (View.Typing, View.body.Text));

        for (var presses = 0; presses < 40 && Camp.Tutorial == FieldTutorial.Talk; presses++)
        {
            Press(key);
            Game.RunSeconds(0.3f);
        }
        var from = HeroPosition;
        HoldKeys(0.2f, Key.Down);
        Assert.NotEqual(from, HeroPosition);
    }

    /// <summary>He isn't held while he tells of his lost bag, and the key that reads it is the dash's too.</summary>
    [Fact]
    public void APressReadsOrDashes()
    {
        OpenField(new UserData { Camp = { Tutorial = Done, SmithTutorial = Done, MapTutorial = Done } }, tutorial: true);
        var bag = UserDataManager.Instance.Data.Inventory;
        bag.Accs.Add(Inventory.NewItem(AccBalance.All.First(static a => a.Fix == "dash").Idx));
        bag.AccOn2 = bag.Accs[^1].Id;
        Inventory.NotifyChanged();
        View.Say(default, "A", () => HeroPosition, waitTap: true);
        Game.RunSeconds(0.7f);
        var read = 0;
        View.Tapped += () => read++;
        PopupManager.Instance.OpenPopup<ForgePopup>();
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsAnyOpen));
        Press(Key.Space);
        Assert.Equal(0, read);
        PopupManager.Instance.CloseAll();
        Press(Key.Space);
        Assert.Equal((1, false), (read, HeroDash.Dashing));

        View.Say(default, "A", () => HeroPosition, waitTap: false);
        RunFrames(2);
        Press(Key.Space);
        Assert.Equal((1, true), (read, HeroDash.Dashing));
    }

    /// <summary>As somebody does who tapped his way through the comic.</summary>
    [Fact]
    public void WhoTapsOnReadsOn()
    {
        OpenField();
        var read = 0;
        View.Tapped += () => read++;
        View.Say(default, "A", () => HeroPosition, waitTap: true);
        for (var taps = 0; taps < 8; taps++)
        {
            Tap(View.root);
            RunFrames(8);
            if (taps < 2) Assert.Equal(0, read);
        }
        Assert.True(read > 0);
    }

    /// <summary>Points from the lower left corner of the screen, in design pixels; the bubble is placed by the middle of its lower edge.</summary>
    [Theory]
    [InlineData(375, 600, false, false, 375, 606)]
    [InlineData(10, 600, false, false, 316, 606)]   // at the side
    [InlineData(740, 600, false, false, 434, 606)]
    [InlineData(375, 1200, false, false, 375, 1132)] // at the top, with nothing to hang below
    [InlineData(375, 1200, true, false, 375, 908)]
    [InlineData(375, 600, true, true, 375, 308)]
    [InlineData(375, 600, false, true, 375, 606)]
    public void BubblesStandAboveTheirSpeakerAndWithinTheScreen(float x, float y, bool under, bool below, float left, float bottom)
    {
        OpenField();
        Vector2 At(float height) => Field.FieldCamera!.Camera.ScreenToWorld(new Vector2(x, height) * Screen.Scale);
        View.Say(default, "", () => At(y), true, under ? () => At(y - 100) : null, below);
        AssertNear(new Vector2(left, bottom) - View.root.Size / 2, View.bubble.Position, 0.5f);
    }

    [Fact]
    public void WhoRenamedTheCatReadsThatNameOverHisBubbles()
    {
        OpenField(new UserData
        {
            Camp = { Lv = 2, Name = "Momo", Renames = 1, Tutorial = Done, SmithTutorial = Done, FaintTutorial = Done, MissionIndex = Camp3 },
        }, tutorial: true);
        Field.Teleport(new Vector2(1000.5f, 1040.5f));
        Until("tut_map_next");
        Assert.Equal("Momo", View.who.Text);
    }

    /// <summary>Neither full pins nor an empty purse nor a closed map keep him from home.</summary>
    [Fact]
    public void TheMapLeadsHomeEvenWhereNoPinCanBeSet()
    {
        var full = Enumerable.Range(0, 3).Select(static i => new Waypoint { Name = "There", X = 1100 + 20 * i, Y = 1100 }).ToList<Waypoint?>();
        OpenField(new UserData
        {
            Currency = { Feathers = 0 },
            Camp = { Lv = 2, Tutorial = Done, SmithTutorial = Done, FaintTutorial = Done, MissionIndex = Camp3, Waypoints = full },
        }, tutorial: true);
        Field.Teleport(new Vector2(1000.5f, 1040.5f));
        Read("tut_map_next");
        for (var again = 0; again < 2; again++)
        {
            Until("tut_map_open");
            Tap(FieldHud.Instance!.Minimap!);
            // Too early: he would pay for the journey.
            Tap(Map!.CampButtonRect);
            Assert.False(Map!.CampConfirmOpen);
            Read("tut_map_far");
            Until("tut_map_save");
            if (again == 0) PopupManager.Instance.CloseAll();
        }
        Tap(Map!.SaveButtonRect);
        RunFrames(20);
        // It says why, and nothing lies over it.
        Assert.Equal((1, false), (FieldHud.Instance!.toast!.Alpha, View.dimTop.Object.IsActiveInScene));
        Until("tut_map_camp");
        Tap(Map!.CampButtonRect);
        Until("tut_map_go");
        Tap(Map!.GoButtonRect);
        Game.RunSeconds(2);
        Assert.True(MapPopup.CampDistance < 8);
        Assert.Equal((Done, false, false), (Camp.MapTutorial, GameField.Frozen, MapPopup.FreeCampTrip));
    }

    [Fact]
    public void WhoOpenedTheMapHimselfReadsItsLessonAboveIt()
    {
        OpenField(new UserData
        {
            Camp = { Lv = 2, Tutorial = Done, SmithTutorial = Done, FaintTutorial = Done, MissionIndex = Camp3 },
        }, tutorial: true);
        Field.Teleport(new Vector2(1000.5f, 1040.5f));
        Until("tut_map_next");
        WaitBeforeTap();
        PopupManager.Instance.OpenPopup<MapPopup>();
        View.tap.Click();
        View.tap.Click();
        Read("tut_map_far");
        Until("tut_map_save");
    }

    /// <summary>He needs his view in the cave, whatever waits for him at home.</summary>
    [Fact]
    public void TheSmithIsHeardAtTheCampOnly()
    {
        OpenField(new UserData { Camp = { Lv = 2, Tutorial = Done, FaintTutorial = Done, MapTutorial = Done } }, tutorial: true);
        var outside = new Vector2(1000.5f, 1040.5f);
        Field.Teleport(outside);
        Game.RunSeconds(3);
        Assert.False(View.IsSpeaking);
        Field.Teleport(Field.HomeSpot);
        foreach (var line in (ReadOnlySpan<string>)["tut_b_smith1", "tut_b_hero", "tut_b_smith2"]) Read(line);
        for (var times = 0; times < 2; times++)
        {
            Until("tut_b_forge");
            Field.Teleport(outside);
            Game.RunSeconds(0.5f);
            Assert.False(View.IsSpeaking);
            Field.Teleport(Field.HomeSpot);
        }
    }

    /// <summary>He comes into the picture, however far the hero has gone, and sends nobody to the forge who was there.</summary>
    [Theory]
    [InlineData(4.5f, 0, false)]
    [InlineData(-4.5f, -4, false)]
    [InlineData(0, 0, true)]
    public void TheSmithIsSeenWhenHeSpeaks(float x, float y, bool atForge)
    {
        OpenField(new UserData { Camp = { Lv = 2, Tutorial = Done, FaintTutorial = Done, MapTutorial = Done } }, tutorial: true);
        HeroPosition = CampSite.FireAt + new Vector2(x, y);
        if (atForge)
        {
            Game.RunSeconds(0.8f);
            PopupManager.Instance.OpenPopup<ForgePopup>();
            Game.RunSeconds(2);
            Assert.False(View.IsSpeaking);
            PopupManager.Instance.CloseAll();
        }
        Until("tut_b_smith1");
        Game.RunSeconds(1);
        Assert.True(Field.FieldCamera!.Camera.View.Grow(-1).Contains(CampSite.SmithAt));
        foreach (var line in (ReadOnlySpan<string>)["tut_b_smith1", "tut_b_hero", "tut_b_smith2"]) Read(line);
        Game.RunSeconds(0.5f);
        Assert.Equal((!atForge, atForge), (View.IsSpeaking, Camp.SmithTutorial == Done));
    }

    /// <summary>The button there moves aside for the cat.</summary>
    [Fact]
    public void TheArrowStandsOverTheSmithsButtonWhereverTheCatIs()
    {
        OpenField(new UserData { Camp = { Lv = 2, Tutorial = Done, FaintTutorial = Done, MapTutorial = Done } }, tutorial: true);
        foreach (var line in (ReadOnlySpan<string>)["tut_b_smith1", "tut_b_hero", "tut_b_smith2"]) Read(line);
        Until("tut_b_forge");
        foreach (var (x, y) in new[] { (1.2f, 0f), (0.8f, 0.4f), (0, 0.7f), (-1.2f, 0), (0, -1) })
        {
            HeroPosition = CampSite.SmithAt + new Vector2(x, y);
            Game.RunSeconds(1);
            var (arrow, button) = (OverlayLayout.GetWorldArea(View.arrow), OverlayLayout.GetWorldArea(SceneTree.Scene.GetInSelfOrChildren<HudAction>()!.bubble.Area));
            Assert.InRange(arrow.Bottom - button.Top, 0, 0.5f);
            Assert.Equal(button.Center.X, arrow.Center.X, 0.1f);
        }
    }

    [Fact]
    public void WhatIsSaidOfAWallLeavesTheArrowOverItFree()
    {
        OpenField(new UserData { Camp = { Tutorial = FieldTutorial.Wall } }, tutorial: true);
        var wall = CellPos.FromPoint(Field.HomeSpot);
        while (!Field.World!.IsSolid(wall.X, wall.Y)) wall += new CellPos(0, 1);
        HeroPosition = wall.Center - new Vector2(0, 2.1f);
        Until("tut_a_mine");
        RunFrames(40);
        Assert.True(View.arrow.Object.IsActive);
        Assert.False(OverlayLayout.GetWorldArea(View.arrow).Overlaps(OverlayLayout.GetWorldArea(View.bubble)));
    }

    /// <summary>Whoever walks up past the keeper is offered his lanterns there.</summary>
    [Fact]
    public void TheArrowOverAWallLiesOnNoButton()
    {
        OpenField(new UserData { Camp = { Tutorial = FieldTutorial.Wall } }, tutorial: true);
        Until("tut_a_mine");
        var button = SceneTree.Scene.GetInSelfOrChildren<HudAction>()!.bubble;
        for (var up = -1f; up <= 0.5f; up += 0.5f)
        {
            HeroPosition = Field.Camp!.LanternNpcSpot + new Vector2(0.5f, up);
            Game.RunSeconds(1);
            Assert.True(button.IsShown && View.arrow.Object.IsActive);
            Assert.False(OverlayLayout.GetWorldArea(View.arrow).Overlaps(OverlayLayout.GetWorldArea(button.Area)), $"{up} cells above him");
        }
    }

    [Fact]
    public void NobodyIsLedHomeFromTheChestOfABoss()
    {
        var lair = FieldLairs.All[0];
        var before = new Vector2(lair.Center.X, lair.Center.Y - 11);
        OpenField(new UserData
        {
            Camp = { Lv = 2, Tutorial = Done, SmithTutorial = Done, FaintTutorial = Done, MissionIndex = Camp3 },
            Cave = new() { V = CaveData.Version, Seed = 7, BossDown = [lair.Id], BossChests = [new BossChestSave { Id = lair.Id, X = before.X, Y = before.Y + 4 }] },
        }, tutorial: true);
        Field.Teleport(before);
        Game.RunSeconds(2);
        Assert.False(View.IsSpeaking || GameField.Frozen);
        Field.Save!.Data.BossChests.Clear();
        Until("tut_map_next");
    }

    private void Press(Key key)
    {
        Input.ReportKeyDown(key);
        Input.ReportKeyUp(key);
        RunFrames(2);
    }

    private void Until(string line) =>
        Assert.True(Game.RunUntil(() => View.bubble.Object.IsActive && View.body.Text == Loc.Get(line)), line + " isn't said");

    private void Read(string line)
    {
        Until(line);
        WaitBeforeTap();
        Tap(View.tap);
        Tap(View.tap);
    }

    /// <param name="way">What he does next.</param>
    /// <param name="until">Must come true within some minutes.</param>
    /// <param name="help">Brings him back now and then to where it can go on.</param>
    private void Wild(Rand way, Func<bool> until, Action? help = null)
    {
        var buttons = new List<Button>();
        for (var i = 0; i < 3000 && !until(); i++)
        {
            if (i % 40 == 0) help?.Invoke();
            switch (way.NextInt(0, 10))
            {
                case < 6:
                    buttons.Clear();
                    SceneTree.Scene.GetAllInSelfOrChildren(buttons);
                    buttons.RemoveAll(static b => !b.Object.IsActiveInScene);
                    Tap(buttons[way.NextInt(0, buttons.Count)]);
                    break;
                case < 8:
                    Tap(new Vector2(way.NextFloat(0, Screen.Width), way.NextFloat(0, Screen.Height)));
                    break;
                case 8:
                    Input.ReportStick(way.RollChance(0.3f) ? default : Vector2.Normalize(way.NextPointInDisc() + new Vector2(0.001f)));
                    break;
                default:
                    HoldKeys(0.05f, Key.Escape);
                    break;
            }
            RunFrames(way.NextInt(1, 10));
        }
        Input.ReportStick(default);
        Assert.True(until(), "it waits for ever: " + View.body.Text);
    }
}
