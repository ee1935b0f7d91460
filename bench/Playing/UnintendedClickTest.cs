using System.Reflection;
using System.Text.RegularExpressions;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Screens.Gear;
using Lampwarren.Game.Start;

namespace Lampwarren.Bench.Playing;

/// <summary>
/// "DoubleClicks [poor|rich|working|full] [SCREEN]" finds controls on which an unintended second click does harm. It tries every control
/// of all screens with different saves:
/// - two clicks at one position, 80, 180 or 300 ms apart, must do the same as one, except where people want to tap quickly;
/// - a click of a single frame must do the same as a longer one;
/// - five taps a second must change nothing more than the first tap, and must not undo it;
/// - slow taps by somebody who doesn't read must not pay, make, lose or choose anything more;
/// - a control that takes something from the player must be marked with [NeedsTimeToRead] or ask first, except for a few well-known ones.
/// </summary>
[Command("DoubleClicks")]
public static class UnintendedClickTest
{
    // A screen has settled when nothing moves any more after it was opened or clicked. The frames until the result count from the first click.
    private const int FramesUntilScreenSettles = 45, FramesUntilResultIsRead = 60;

    private const int FramesPerPress = 2, FramesBetweenQuickTaps = 12;

    private const int MaxClicksToReachControl = 3;

    /// <summary>Frames between two clicks, and how far the hand moves meanwhile. In pixels.</summary>
    private static readonly (int Frames, Vector2 HandOffset)[] SecondClicks = [(5, new(15, 15)), (11, new(-15, -15)), (18, default)];

    /// <summary>Frames between the taps of a player who goes on without reading.</summary>
    private static readonly int[] FramesBetweenSlowTaps = [18, 24, 30, 36];

    /// <summary>Controls that people tap quickly in a row, because each tap does the same again.</summary>
    private static readonly HashSet<string> ControlsMeantForQuickTaps =
    [
        "SkillRow.upButton", "PotionRow.buy", "ExchangeRow.tradeButton",
        "ShopPopup.featherButtons", "ShopPopup.adButton", "ShopPopup.adFeatherButton", "HudMission.panel",
        "StoragePopup.storeGrid", "StoragePopup.bagGrid", "FurnacePopup.minusButton", "FurnacePopup.plusButton", "FurnacePopup.goButton",
        "BossPopup.leftArrow", "BossPopup.rightArrow", "MapPopup.zoomIn", "MapPopup.zoomOut",
        "OptionPopup.bgm", "OptionPopup.sfx", "OptionPopup.vibration", "HudPotions.slots",
    ];

    /// <summary>Controls that use up or delete something of the player's. Every player knows that, so slow repeated taps on them are intended.</summary>
    private static readonly HashSet<string> ControlsKnownToCostSomething =
    [
        "HudPotions.slots", "BagInfoBubble.dropButton", "BagInfoBubble.delButton", "GearInfoBubble.dropButton", "GearInfoBubble.delButton", "MapPopup.trash",
        "GearOptionPopup.keepButton", "GearOptionPopup.applyButton",
    ];

    private static HeadlessGame game = null!;
    private static string savedGameJson = "";
    private static DateTime gameClockToRestore;
    private static int triedControlCount;

    /// <summary>Cells that look alike are all tried, because a second click may hit something else at each position.</summary>
    private static readonly HashSet<string> TriedControls = [];
    /// <summary>Controls after whose click the test tried the next screen, too. Of several cells that look alike, one is enough for this.</summary>
    private static readonly HashSet<string> ControlsThatOpenedMoreControls = [];

    private static PopupBase? TopPopup => PopupManager.Instance.OpenPopups.LastOrDefault();

    public static void Run(string[] args)
    {
        DataFolder.UseWithoutLocking(Directory.CreateTempSubdirectory().FullName);
        StartGame();
        var problems = 0;
        foreach (var state in (string[])["poor", "rich", "working", "full"])
        {
            if (args.Length > 0 && args[0] != state) continue;
            PrepareSave(state);
            triedControlCount = 0;
            TriedControls.Clear();
            ControlsThatOpenedMoreControls.Clear();
            // The second argument may choose one screen. Null, or "Hud" as an argument, is the game without an open screen.
            foreach (var screen in RandomInputTest.ScreenTypes.Where(static s => !s.Namespace!.Contains(nameof(Game.DevTools))).Prepend(null))
                if (args.Length < 2 || args[1] == (screen?.Name ?? "Hud")) problems += CountProblemsOfControls(state, screen, clicksToGetThere: []);
            Console.WriteLine($"{state}: tried {triedControlCount} controls with {triedControlCount * SecondClicks.Length} double clicks");
        }
        game.Dispose();
        Console.WriteLine($"{problems} unintended effects of clicks");
        Environment.ExitCode = problems > 0 ? 1 : 0;
    }

    private static void StartGame()
    {
        game = new HeadlessGame();
        GameStart.Run();
        game.RunUntil(static () => UserDataManager.Instance.IsLoaded);
        Game.Hud.Tutorial.FieldTutorial.MarkAllAsDone(UserDataManager.Instance.Data.Camp);
        game.RunUntil(static () => GameField.Instance is { Hero: not null });
        ComicPictures.SkipIntro(game);
        CheatFlags.NoSave = true;
        gameClockToRestore = game.ClockSource.UtcNow;
    }

    /// <summary>
    /// Makes the save with which the controls are tried. "poor" owns nothing, "rich" has something of everything, "working" also uses the furnace
    /// and the map, and "full" has a full bag.
    /// </summary>
    private static void PrepareSave(string saveKind)
    {
        var data = UserDataManager.Instance.Data = new UserData();
        Game.Hud.Tutorial.FieldTutorial.MarkAllAsDone(data.Camp);
        data.Camp.Lv = 3;
        if (saveKind != "poor")
        {
            PopupPictures.GivePlayerRiches();
            data.Currency.Add(CurrencyType.Gem, 20000);
            // Valuable weapons have an option, so that the screen for rolling a new one can be tried.
            foreach (var gear in data.Inventory.Weapons.Where(static w => w.Grade > 3)) gear.Opts = [new GearOption { Id = "crit", V = 1 }];
        }
        // Watch all but one of the day's ads that speed up the furnace. After the last one, speeding it up costs gems.
        for (var i = 1; i < AdService.FurnacePerDay; i++) AdService.Show(AdService.Furnace, static _ => { });
        if (saveKind == "working")
        {
            // Two of the nine copper ingots are finished, and the iron ingots have just begun.
            data.Camp.Furnace.Add(new SmeltJob { Ingot = "i_copper", Count = 9, Seconds = 600, Ratio = 3, StartUtc = Inventory.NowMs - 1_300_000 });
            data.Camp.Furnace.Add(new SmeltJob { Ingot = "i_iron", Count = 9, Seconds = 900, Ratio = 3, StartUtc = Inventory.NowMs });
            data.Camp.Waypoints = [.. Enumerable.Range(0, 2).Select(static _ => new Waypoint { Name = "There", X = 1000, Y = 998 })];
        }
        if (saveKind == "full")
            foreach (var def in MaterialCatalog.All) Inventory.ForceAdd(def.Key, 500);
        game.RunSeconds(1);
        savedGameJson = UserDataJson.Serialize(data);
    }

    /// <summary>Tries all controls of a screen, and those that are visible after a click on one of them. Returns the number of problems.</summary>
    /// <param name="clicksToGetThere">Positions of the clicks that lead from the screen to the controls.</param>
    private static int CountProblemsOfControls(string saveKind, Type? screen, Vector2[] clicksToGetThere)
    {
        var problems = 0;
        var resultWithoutClick = ClickAndGetResult(screen, clicksToGetThere);
        foreach (var control in FindControls(clicksToGetThere).FindAll(IsTriedFirstTime))
        {
            triedControlCount++;
            var resultOfClick = ClickAndGetResult(screen, clicksToGetThere, new Clicks(control.Position));
            foreach (var problem in FindClickProblems(screen, clicksToGetThere, control, resultWithoutClick, resultOfClick))
            {
                problems++;
                Console.WriteLine($"{saveKind,-8}{string.Concat(Enumerable.Repeat("> ", clicksToGetThere.Length))}{control.Name}, {problem}");
            }
            var mayOpenMore = resultOfClick != resultWithoutClick && clicksToGetThere.Length < MaxClicksToReachControl;
            if (mayOpenMore && ControlsThatOpenedMoreControls.Add(control.Name + control.Appearance))
                problems += CountProblemsOfControls(saveKind, screen, [.. clicksToGetThere, control.Position]);
        }
        return problems;

        // Positions that differ by less than 10 pixels count as the same.
        static bool IsTriedFirstTime(Control one) => TriedControls.Add($"{one.Name}{one.Appearance} {one.Position / 10:0}");
    }

    /// <summary>Clicks a control in all the ways that must not do more than a single click.</summary>
    private static IEnumerable<string> FindClickProblems(
        Type? screen, Vector2[] clicksToGetThere, Control control, ClickResult afterNoClick, ClickResult afterOneClick)
    {
        var (name, at) = (control.Name, control.Position);

        var shortClick = ClickAndGetResult(screen, clicksToGetThere, new Clicks(at, FramesHeld: 0));
        if (shortClick != afterOneClick) yield return $"click of one frame: {DescribeDifference(afterOneClick, shortClick)}";

        // A single click must not take anything, unless the player had time to read what it does.
        if (!control.MayCostSomething && !ControlsKnownToCostSomething.Contains(name) && FindLostPossession(afterNoClick.Save, afterOneClick.Save) is { } taken)
            yield return $"one click: takes {taken} but isn't marked with [NeedsTimeToRead]";

        if (ControlsMeantForQuickTaps.Contains(name)) yield break;

        for (var i = 0; i < SecondClicks.Length; i++)
        {
            var (secondAt, frames) = (control.SecondClickPositions[i], SecondClicks[i].Frames);
            var doubleClick = new Clicks(at, NumberOfLaterClicks: 1, PositionOfLaterClicks: secondAt, FramesBetween: frames);
            var twice = ClickAndGetResult(screen, clicksToGetThere, doubleClick);
            if (twice != afterOneClick) yield return $"second click after {frames * 1000 / 60} ms: {DescribeDifference(afterOneClick, twice)}";
        }

        // Quick taps must not change the save any further, or undo the first tap. They may skip an animation, so other texts are allowed.
        var quickTaps = new Clicks(at, NumberOfLaterClicks: 8, PositionOfLaterClicks: at, FramesBetween: FramesBetweenQuickTaps);
        var afterQuickTaps = ClickAndGetResult(screen, clicksToGetThere, quickTaps);
        var hasChangedMore = afterQuickTaps.Save != afterOneClick.Save;
        var hasUndoneFirstTap = afterQuickTaps == afterNoClick && afterQuickTaps != afterOneClick;
        if (hasChangedMore || hasUndoneFirstTap) yield return $"eight quick taps: {DescribeDifference(afterOneClick, afterQuickTaps)}";

        if (ControlsKnownToCostSomething.Contains(name)) yield break;

        // Slow taps may do harmless things, for example open another tab. They must not pay, make, lose or choose anything more than one click.
        var possessions = DescribePossessionsAndWornGear(afterOneClick.Save);
        foreach (var position in control.PositionsToTapSlowly)
        {
            foreach (var gap in FramesBetweenSlowTaps)
            {
                var slowTaps = new Clicks(position, NumberOfLaterClicks: 9, PositionOfLaterClicks: position, FramesBetween: gap);
                var afterSlowTaps = DescribePossessionsAndWornGear(ClickAndGetResult(screen, clicksToGetThere, slowTaps).Save);
                if (afterSlowTaps != possessions) yield return $"a tap every {gap * 1000 / 60} ms: {DescribeDifference(possessions, afterSlowTaps)}";
            }
        }
    }

    /// <summary>Returns something of which the player has less than before, or null.</summary>
    private static string? FindLostPossession(string saveBefore, string saveAfter)
    {
        var (had, has) = (CountPossessions(saveBefore), CountPossessions(saveAfter));
        return had.Keys.FirstOrDefault(key => has.GetValueOrDefault(key) < had[key]);
    }

    /// <summary>Returns the number of each material and potion, and of gems and feathers.</summary>
    private static Dictionary<string, int> CountPossessions(string save)
    {
        var data = UserDataJson.Deserialize<UserData>(save)!;
        var all = new Dictionary<string, int>(data.Inventory.Mats.Concat(data.Train.Pots))
        {
            ["gems"] = data.Currency.Gems, ["feathers"] = data.Currency.Feathers,
        };
        foreach (var (key, n) in data.Camp.StoreMats) all[key] = all.GetValueOrDefault(key) + n;
        return all;
    }

    /// <summary>Describes all that was paid for, made, earned or chosen. Other changes are left out, because the player easily undoes them.</summary>
    private static string DescribePossessionsAndWornGear(string save)
    {
        var data = UserDataJson.Deserialize<UserData>(save)!;
        var (camp, bag) = (data.Camp, data.Inventory);
        // Count stored materials as if they were in the bag, because moving them costs nothing.
        foreach (var (key, n) in camp.StoreMats) bag.Mats[key] = bag.Mats.GetValueOrDefault(key) + n;
        var gear = ((List<GearItem>[])[bag.Weapons, bag.Armors, bag.Picks, bag.Accs, bag.Lanterns, camp.StoreGear]).SelectMany(static list => list);
        // Lists are sorted, because their order doesn't matter.
        object[] all =
        [
            data.Currency, bag.Mats.OrderBy(static m => m.Key, StringComparer.Ordinal).Select(static m => m.ToString()).ToList(),
            gear.OrderBy(static x => x.Id).ThenBy(static x => x.LanternKey, StringComparer.Ordinal).ToList(),
            new List<int> { bag.WeaponOn, bag.ArmorOn, bag.PickOn, bag.AccOn, bag.AccOn2, camp.Lv, camp.FurnaceSlots, camp.StoreRows, camp.Renames },
            camp.Furnace.Where(static job => job != null).ToList(), camp.Waypoints.Where(static place => place != null).ToList(), camp.Bought,
            data.Train.Lv, data.Train.Pots, data.Shop, data.Ad,
        ];
        return string.Join('\n', all.Select(UserDataJson.Serialize));
    }

    private static string DescribeDifference(ClickResult a, ClickResult b) =>
        a.Save != b.Save ? DescribeDifference(a.Save, b.Save) : DescribeDifference(a.Texts, b.Texts);

    /// <summary>Returns the texts around the first difference.</summary>
    private static string DescribeDifference(string a, string b)
    {
        var i = 0;
        while (i < a.Length && i < b.Length && a[i] == b[i]) i++;
        return $"…{Cut(a)}… becomes …{Cut(b)}…";

        string Cut(string s) => s[Math.Min(Math.Max(i - 20, 0), s.Length)..Math.Min(i + 25, s.Length)].ReplaceLineEndings(" ");
    }

    /// <summary>Restores the save, opens a screen and clicks through it.</summary>
    private static void OpenScreen(Type? screen, Vector2[] clicksToGetThere)
    {
        PopupManager.Instance.CloseAll();
        // Start a new game if something still goes on in the field.
        if (BossFight.Fighting || ScreenFade.Busy || GameField.Frozen || GameField.Instance is not { Camp.Busy: false, HeroHealth.IsDown: false })
        {
            game.Dispose();
            StartGame();
        }
        UserDataManager.Instance.Data = UserDataJson.Deserialize<UserData>(savedGameJson)!;
        game.ClockSource.SetUtcNow(gameClockToRestore);
        // Null is the language of the save. Restore it, because one of the clicks may have changed it.
        Loc.Set(null);
        Inventory.NotifyChanged();
        GameField.Instance!.Teleport(GameField.Instance.HomeSpot);
        if (screen == typeof(GearOptionPopup))
        {
            var weapon = UserDataManager.Instance.Data.Inventory.Weapons.Find(static w => w.Opts?.Count > 0) ?? new GearItem();
            GearOptionPopup.Open(weapon, sprite: null, kind: "", name: "");
        }
        else if (screen != null)
            RandomInputTest.OpenPopupMethod.MakeGenericMethod(screen).Invoke(PopupManager.Instance, [null]);
        game.RunFrames(FramesUntilScreenSettles);
        foreach (var at in clicksToGetThere)
        {
            Tap(at);
            game.RunFrames(FramesUntilScreenSettles);
        }
    }

    /// <summary>Opens a screen, clicks, and returns what the player has and sees afterwards. Different clicks are compared by their results.</summary>
    /// <param name="clicks">Null doesn't click, to find out what happens by itself.</param>
    private static ClickResult ClickAndGetResult(Type? screen, Vector2[] clicksToGetThere, Clicks? clicks = null)
    {
        OpenScreen(screen, clicksToGetThere);
        var firstFrame = Clock.FrameCount;
        if (clicks != null)
        {
            // A shorter click begins later, so that all are released in the same frame. Otherwise their results couldn't be compared.
            game.RunFrames(FramesPerPress - clicks.FramesHeld);
            Tap(clicks.Position, clicks.FramesHeld);
            for (var i = 1; i <= clicks.NumberOfLaterClicks; i++)
            {
                while (Clock.FrameCount - firstFrame < i * clicks.FramesBetween) game.RunFrames();
                Tap(clicks.PositionOfLaterClicks);
            }
        }
        while (Clock.FrameCount - firstFrame < FramesUntilResultIsRead) game.RunFrames();
        var texts = Loc.Lang + string.Concat(PopupManager.Instance.OpenPopups.Select(static p => p.GetType().Name + GetVisibleTexts(p.Object)));
        // Numbers with 12 digits or more are times in milliseconds. Remove their fractions, because they depend on the frame.
        return new ClickResult(Regex.Replace(UserDataJson.Serialize(UserDataManager.Instance.Data), @"(\d{12,})\.\d+", "$1"), texts);
    }

    private static void Tap(Vector2 at, int heldFrames = FramesPerPress)
    {
        Input.ReportPointer(0, PointerAction.Press, at);
        if (heldFrames > 0) game.RunFrames(heldFrames);
        // Make random results the same each time.
        Rand.SeedAll(1);
        Input.ReportPointer(0, PointerAction.Release, at);
        game.RunFrames();
    }

    private static string GetVisibleTexts(SceneObject node) => !node.IsActive ? "" :
        (node.Get<Label>() is { IsEnabled: true } label ? label.Text + " " : "") + string.Concat(node.Children.Select(GetVisibleTexts));

    /// <summary>Returns all controls that can be clicked on the topmost screen.</summary>
    private static List<Control> FindControls(Vector2[] clicksToGetThere)
    {
        var root = TopPopup?.Object ?? MainUI.Instance!.Object;
        var controls = new List<Control>();
        foreach (var one in GetSelfAndDescendants(root).Where(CanBeClicked))
        {
            if (FindClickablePointOn(one) is not { } at) continue;
            // The hand moves a little before the second click. If that misses the control, click the same point again.
            var secondClicks = Array.ConvertAll(SecondClicks, second => FindControlAt(at + second.HandOffset) == one ? at + second.HandOffset : at);
            controls.Add(new(GetReadableName(one), GetAppearance(one), at, secondClicks, GetPositionsToTapSlowly(one, at), MayCostSomething(one)));
        }
        return controls;

        // True for controls with [NeedsTimeToRead], and for one that appeared where the last click was, for example to ask "Really delete?".
        bool MayCostSomething(SceneObject control) => control.Get<Button>()?.Clicked?.Method.IsDefined(typeof(NeedsTimeToReadAttribute)) == true
            || (clicksToGetThere.Length > 0 && FindControlAt(clicksToGetThere[^1]) == control);

        static bool CanBeClicked(SceneObject o) =>
            o.IsActiveInScene && o.Components.Any(static c => c is IClickTarget { ClickHandler: not null } && c.IsRunning);
    }

    /// <summary>Returns the position of the control. For a wide one it returns two, because the first tap may replace it by two others, side by side.</summary>
    private static Vector2[] GetPositionsToTapSlowly(SceneObject control, Vector2 clickPosition)
    {
        const int WideControlDesignPixels = 150;
        var width = control.Get<UiRect>()!.Width;
        var aside = new Vector2(width / 4 * Screen.PixelsPerDesignPixel, 0);
        var hasTwoEnds = width > WideControlDesignPixels && FindControlAt(clickPosition - aside) == control && FindControlAt(clickPosition + aside) == control;
        return hasTwoEnds ? [clickPosition - aside, clickPosition + aside] : [clickPosition];
    }

    private static IEnumerable<SceneObject> GetSelfAndDescendants(SceneObject node) => node.Children.SelectMany(GetSelfAndDescendants).Prepend(node);

    /// <summary>Returns a point where a click reaches this control, or null if other controls cover it.</summary>
    private static Vector2? FindClickablePointOn(SceneObject control)
    {
        var area = control.Get<UiRect>()!;
        // The middle first, then points near two corners and near the lower and the upper edge.
        foreach (var share in (Vector2[])[new(0.5f), new(0.97f, 0.97f), new(0.03f, 0.03f), new(0.5f, 0.03f), new(0.5f, 0.97f)])
        {
            var point = area.ToScreen(area.LocalRect.Min + share * area.LocalRect.Size);
            if (new Rect(0, 0, Screen.Width, Screen.Height).Contains(point) && FindControlAt(point) == control) return point;
        }
        return null;
    }

    private static SceneObject? FindControlAt(Vector2 at)
    {
        var hit = Canvas.FindGraphicAt(at)?.Object;
        while (hit != null && !hit.Components.Any(static c => c is IClickTarget)) hit = hit.Parent;
        return hit;
    }

    /// <summary>Describes which parts of a control are visible, because cells of a list look different when they do different things.</summary>
    private static string GetAppearance(SceneObject control) =>
        control.Get<Button>()?.IsInteractable + string.Concat(GetSelfAndDescendants(control).Select(static o => o.IsActive ? '1' : '0'));

    /// <summary>
    /// Returns a readable name for a control, such as "ShopPopup.adButton": the field in which a component of the screen stores it. If no field
    /// does, the control is named after the nearest parent that is in a field. For example, a cell is named after its list.
    /// </summary>
    private static string GetReadableName(SceneObject control)
    {
        for (var part = control; part != null; part = part.Parent)
            for (var ancestor = part.Parent; ancestor != null; ancestor = ancestor.Parent)
                foreach (var component in ancestor.Components)
                    if (FindFieldThatStores(part, component) is { } field) return $"{component.GetType().Name}.{field.Name}";
        return control.ToString();
    }

    private static FieldInfo? FindFieldThatStores(SceneObject part, Component owner) =>
        Array.Find(owner.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance), f => GetSceneObjectsIn(f.GetValue(owner)).Contains(part));

    private static IEnumerable<SceneObject?> GetSceneObjectsIn(object? value) => value switch
    {
        Component part => [part.Object],
        SceneObject one => [one],
        UiNode node => [node.Object],
        IEnumerable<object> all => all.SelectMany(GetSceneObjectsIn),
        _ => [],
    };

    /// <param name="SecondClickPositions">For each of the <see cref="SecondClicks"/>, where the second click is.</param>
    /// <param name="MayCostSomething">True when the control is marked with [NeedsTimeToRead], or asks before it takes something.</param>
    private sealed record Control(
        string Name, string Appearance, Vector2 Position, Vector2[] SecondClickPositions, Vector2[] PositionsToTapSlowly, bool MayCostSomething);

    /// <summary>One click on a control, which is held for some frames, and further ones that may follow.</summary>
    private sealed record Clicks(
        Vector2 Position, int FramesHeld = FramesPerPress, int NumberOfLaterClicks = 0, Vector2 PositionOfLaterClicks = default, int FramesBetween = 0);

    /// <summary>The save after the clicks, and all texts on the screens.</summary>
    private readonly record struct ClickResult(string Save, string Texts);
}
