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
public static class DoubleClicks
{
    /// <summary>Frames after a click until everything that it started has finished moving.</summary>
    private const int SettleFrames = 45;

    /// <summary>Frames after the first click until the result is read.</summary>
    private const int WatchedFrames = 60;

    /// <summary>Frames for which a normal click is held, and frames between the taps of a player in a hurry.</summary>
    private const int PressFrames = 2, SteadyTapFrames = 12;

    /// <summary>Only screens that are at most this many clicks away are tried.</summary>
    private const int MaxDepth = 3;

    /// <summary>Controls whose positions differ by less than this aren't tried twice. In pixels.</summary>
    private const int SamePlacePixels = 10;

    /// <summary>A control that is wider than this gets slow taps on both of its halves. In design pixels.</summary>
    private const int WideControlPixels = 150;

    /// <summary>Frames between two clicks, and how far the hand moves meanwhile. In pixels.</summary>
    private static readonly (int Frames, Vector2 Stray)[] ClickGaps = [(5, new(15, 15)), (11, new(-15, -15)), (18, default)];

    /// <summary>Frames between the taps of a player who goes on without reading.</summary>
    private static readonly int[] SlowTapFrames = [18, 24, 30, 36];

    /// <summary>Controls that people tap quickly in a row, because each tap does the same again.</summary>
    private static readonly HashSet<string> WantedRepeats =
    [
        "SkillRow.upButton", "PotionRow.buy", "ExchangeRow.tradeButton",
        "ShopPopup.featherButtons", "ShopPopup.adButton", "ShopPopup.adFeatherButton", "HudMission.panel",
        "StoragePopup.storeGrid", "StoragePopup.bagGrid", "FurnacePopup.minusButton", "FurnacePopup.plusButton", "FurnacePopup.goButton",
        "BossPopup.leftArrow", "BossPopup.rightArrow", "MapPopup.zoomIn", "MapPopup.zoomOut",
        "OptionPopup.bgm", "OptionPopup.sfx", "OptionPopup.vibration", "HudPotions.slots",
    ];

    /// <summary>Controls that take something, but that every player knows. Slow repeated taps on them are intended.</summary>
    private static readonly HashSet<string> KnownLosses =
    [
        "HudPotions.slots", "BagInfoBubble.dropButton", "BagInfoBubble.delButton", "GearInfoBubble.dropButton", "GearInfoBubble.delButton", "MapPopup.trash",
        "GearOptionPopup.keepButton", "GearOptionPopup.applyButton",
    ];

    private static HeadlessGame game = null!;

    /// <summary>The save with which each control is tried.</summary>
    private static string save = "";
    private static DateTime startTime;
    private static int triedControls;

    /// <summary>
    /// Controls that needn't be tried again, and controls that needn't be opened again. A list has many cells that look alike. All of them are
    /// tried, because a click may move only some of them under the pointer, but only one of them is opened.
    /// </summary>
    private static readonly HashSet<string> TriedPlaces = [], OpenedLooks = [];

    private static PopupBase? Top => PopupManager.Instance.OpenPopups.LastOrDefault();

    public static void Run(string[] args)
    {
        DataFolder.Use(Directory.CreateTempSubdirectory().FullName);
        StartGame();
        var problems = 0;
        foreach (var state in (string[])["poor", "rich", "working", "full"])
        {
            if (args.Length > 0 && args[0] != state) continue;
            PrepareSave(state);
            triedControls = 0;
            TriedPlaces.Clear();
            OpenedLooks.Clear();
            // Null stands for the field without a screen.
            foreach (var screen in Monkey.Screens.Where(static s => !s.Namespace!.Contains(nameof(Game.DevTools))).Prepend(null))
                if (args.Length < 2 || args[1] == (screen?.Name ?? "Hud")) problems += TryControls(state, screen, path: []);
            Console.WriteLine($"{state}: tried {triedControls} controls with {triedControls * ClickGaps.Length} double clicks");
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
        Pictures.Comics.SkipIntro(game);
        CheatFlags.NoSave = true;
        startTime = game.ClockSource.UtcNow;
    }

    /// <summary>Makes the save with which the controls are tried.</summary>
    /// <param name="state">
    /// "poor" owns nothing, "rich" has something of everything, "working" also uses the furnace and the map, and "full" has a full bag.
    /// </param>
    private static void PrepareSave(string state)
    {
        var data = UserDataManager.Instance.Data = new UserData();
        Game.Hud.Tutorial.FieldTutorial.MarkAllAsDone(data.Camp);
        data.Camp.Lv = 3;
        if (state != "poor")
        {
            Pictures.Popups.GiveRiches();
            data.Currency.Add(CurrencyType.Gem, 20000);
            foreach (var gear in data.Inventory.Weapons.Where(static w => w.Grade > 3)) gear.Opts = [new GearOption { Id = "crit", V = 1 }];
        }
        // Use up all free helps at the furnace except for the last one. After it the next help costs gems.
        for (var i = 1; i < AdService.FurnacePerDay; i++) AdService.Show(AdService.Furnace, static _ => { });
        if (state == "working")
        {
            // Some ingots of the first job are finished, the second has just begun.
            data.Camp.Furnace.Add(new SmeltJob { Ingot = "i_copper", Count = 9, Seconds = 600, Ratio = 3, StartUtc = Inventory.NowMs - 1_300_000 });
            data.Camp.Furnace.Add(new SmeltJob { Ingot = "i_iron", Count = 9, Seconds = 900, Ratio = 3, StartUtc = Inventory.NowMs });
            data.Camp.Waypoints = [.. Enumerable.Range(0, 2).Select(static _ => new Waypoint { Name = "There", X = 1000, Y = 998 })];
        }
        if (state == "full")
            foreach (var def in MaterialCatalog.All) Inventory.ForceAdd(def.Key, 500);
        game.RunSeconds(1);
        save = UserDataJson.Serialize(data);
    }

    /// <summary>
    /// Tries single and double clicks on all controls of a screen. Then it clicks each control once, and goes on with what that opens.
    /// </summary>
    /// <param name="path">Positions of the clicks that lead from the screen to the controls.</param>
    /// <returns>The number of problems.</returns>
    private static int TryControls(string state, Type? screen, Vector2[] path)
    {
        var problems = 0;
        var withoutClick = TryClicks(screen, path);
        foreach (var control in FindControls(path).Where(c => TriedPlaces.Add($"{c.Name}{c.Look} {c.Position / SamePlacePixels:0}")).ToList())
        {
            triedControls++;
            var afterClick = TryClicks(screen, path, new Clicks(control.Position));
            foreach (var problem in FindProblems(screen, path, control, withoutClick, afterClick))
            {
                problems++;
                Console.WriteLine($"{state,-8}{string.Concat(Enumerable.Repeat("> ", path.Length))}{control.Name}, {problem}");
            }
            var mayOpenMore = afterClick != withoutClick && path.Length < MaxDepth;
            if (mayOpenMore && OpenedLooks.Add(control.Name + control.Look)) problems += TryControls(state, screen, [.. path, control.Position]);
        }
        return problems;
    }

    /// <summary>Clicks a control in all the ways that must not do more than a single click.</summary>
    /// <param name="withoutClick">The result without a click.</param>
    /// <param name="once">The result of a single click.</param>
    private static IEnumerable<string> FindProblems(Type? screen, Vector2[] path, Control control, Result withoutClick, Result once)
    {
        var (name, at) = (control.Name, control.Position);

        // A very short click must do the same as a normal one.
        var shortClick = TryClicks(screen, path, new Clicks(at) { HeldFrames = 0 });
        if (shortClick != once) yield return $"click of one frame: {DescribeDifference(once, shortClick)}";

        // A single click must not take anything, unless the player had time to read what it does.
        if (!control.MayTake && !KnownLosses.Contains(name) && FindLoss(withoutClick.Save, once.Save) is { } taken)
            yield return $"one click: takes {taken} but isn't marked with [NeedsTimeToRead]";

        if (WantedRepeats.Contains(name)) yield break;

        // A double click must do the same as a single one.
        for (var i = 0; i < ClickGaps.Length; i++)
        {
            var twice = TryClicks(screen, path, new Clicks(at) { MoreClicks = 1, MorePosition = control.SecondClicks[i], FramesBetween = ClickGaps[i].Frames });
            if (twice != once) yield return $"second click after {ClickGaps[i].Frames * 1000 / 60} ms: {DescribeDifference(once, twice)}";
        }

        // Quick taps must not change the save any further, or undo the first tap. They may skip an animation, so other texts are allowed.
        var many = TryClicks(screen, path, new Clicks(at) { MoreClicks = 8, MorePosition = at, FramesBetween = SteadyTapFrames });
        if (many != once && (many.Save != once.Save || many == withoutClick)) yield return $"eight quick taps: {DescribeDifference(once, many)}";

        if (KnownLosses.Contains(name)) yield break;

        // Slow taps may change the save, for example open another tab, but nothing that lasts.
        var choices = DescribeLastingChoices(once.Save);
        foreach (var end in control.Ends)
        {
            foreach (var gap in SlowTapFrames)
            {
                var slowTaps = TryClicks(screen, path, new Clicks(end) { MoreClicks = 9, MorePosition = end, FramesBetween = gap });
                var slowChoices = DescribeLastingChoices(slowTaps.Save);
                if (slowChoices != choices) yield return $"a tap every {gap * 1000 / 60} ms: {DescribeDifference(choices, slowChoices)}";
            }
        }
    }

    /// <summary>Returns something of which the player has less than before, or null.</summary>
    private static string? FindLoss(string saveBefore, string saveAfter)
    {
        var (had, has) = (GetPossessions(saveBefore), GetPossessions(saveAfter));
        return had.Keys.FirstOrDefault(key => has.GetValueOrDefault(key) < had[key]);
    }

    /// <summary>Returns the number of each material and potion, and of gems and feathers.</summary>
    private static Dictionary<string, int> GetPossessions(string save)
    {
        var data = UserDataJson.Deserialize<UserData>(save)!;
        var all = new Dictionary<string, int>(data.Inventory.Mats.Concat(data.Train.Pots))
        {
            ["gems"] = data.Currency.Gems, ["feathers"] = data.Currency.Feathers,
        };
        foreach (var (key, n) in data.Camp.StoreMats) all[key] = all.GetValueOrDefault(key) + n;
        return all;
    }

    /// <summary>
    /// Returns everything that was paid for, made, earned or chosen as one text, so that it can be compared before and after clicks. Other
    /// changes are left out, because the player easily undoes them.
    /// </summary>
    private static string DescribeLastingChoices(string save)
    {
        var data = UserDataJson.Deserialize<UserData>(save)!;
        var (camp, bag) = (data.Camp, data.Inventory);
        // Count stored materials as if they were in the bag, because moving them costs nothing.
        foreach (var (key, n) in camp.StoreMats) bag.Mats[key] = bag.Mats.GetValueOrDefault(key) + n;
        var gear = ((List<GearItem>[])[bag.Weapons, bag.Armors, bag.Picks, bag.Accs, bag.Lanterns, camp.StoreGear]).SelectMany(static list => list);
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

    private static string DescribeDifference(Result a, Result b) =>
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
    private static void OpenScreen(Type? screen, Vector2[] path)
    {
        PopupManager.Instance.CloseAll();
        // Start a new game if something still goes on in the field.
        if (BossFight.Fighting || ScreenFade.Busy || GameField.Frozen || GameField.Instance is not { Camp.Busy: false, HeroHealth.IsDown: false })
        {
            game.Dispose();
            StartGame();
        }
        UserDataManager.Instance.Data = UserDataJson.Deserialize<UserData>(save)!;
        game.ClockSource.SetUtcNow(startTime);
        // Restore the language, because one of the clicks may have changed it.
        Loc.Set(null);
        Inventory.NotifyChanged();
        GameField.Instance!.Teleport(GameField.Instance.HomeSpot);
        if (screen == typeof(GearOptionPopup))
        {
            var weapon = UserDataManager.Instance.Data.Inventory.Weapons.Find(static w => w.Opts?.Count > 0) ?? new GearItem();
            GearOptionPopup.Open(weapon, sprite: null, kind: "", name: "");
        }
        else if (screen != null)
            Monkey.OpenPopup.MakeGenericMethod(screen).Invoke(PopupManager.Instance, [null]);
        game.RunFrames(SettleFrames);
        foreach (var at in path)
        {
            Tap(at);
            game.RunFrames(SettleFrames);
        }
    }

    /// <summary>Opens a screen, clicks, and waits for the result.</summary>
    /// <param name="path">Clicks that lead to the control.</param>
    /// <param name="clicks">Null doesn't click, to find out what happens by itself.</param>
    private static Result TryClicks(Type? screen, Vector2[] path, Clicks? clicks = null)
    {
        OpenScreen(screen, path);
        var firstFrame = Clock.FrameCount;
        if (clicks != null)
        {
            // Wait, so that the button is released in the same frame, however long it is held.
            game.RunFrames(PressFrames - clicks.HeldFrames);
            Tap(clicks.Position, clicks.HeldFrames);
            for (var i = 1; i <= clicks.MoreClicks; i++)
            {
                while (Clock.FrameCount - firstFrame < i * clicks.FramesBetween) game.RunFrames();
                Tap(clicks.MorePosition);
            }
        }
        while (Clock.FrameCount - firstFrame < WatchedFrames) game.RunFrames();
        var texts = Loc.Lang + string.Concat(PopupManager.Instance.OpenPopups.Select(static p => p.GetType().Name + GetVisibleTexts(p.Object)));
        // Remove fractions of milliseconds from times, because they depend on the frame.
        return new Result(Regex.Replace(UserDataJson.Serialize(UserDataManager.Instance.Data), @"(\d{12,})\.\d+", "$1"), texts);
    }

    /// <param name="heldFrames">Frames until the button is released.</param>
    private static void Tap(Vector2 at, int heldFrames = PressFrames)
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
    /// <param name="path">The clicks that led there.</param>
    private static List<Control> FindControls(Vector2[] path)
    {
        var root = Top?.Object ?? MainUI.Instance!.Object;
        var controls = new List<Control>();
        foreach (var one in GetAllBelow(root).Where(CanBeClicked))
        {
            if (FindPointOn(one) is not { } at) continue;
            // The hand moves a little before the second click. If that misses the control, click the same point again.
            var secondClicks = Array.ConvertAll(ClickGaps, gap => FindControlAt(at + gap.Stray) == one ? at + gap.Stray : at);
            var isMarked = one.Get<Button>()?.Clicked?.Method.IsDefined(typeof(NeedsTimeToReadAttribute)) == true;
            // The player was asked if this control appeared where he clicked last.
            var wasAsked = path.Length > 0 && FindControlAt(path[^1]) == one;
            controls.Add(new Control(GetFieldName(one), GetAppearance(one), at, secondClicks, GetEndPoints(one, at), MayTake: isMarked || wasAsked));
        }
        return controls;

        static bool CanBeClicked(SceneObject o) =>
            o.IsActiveInScene && o.Components.Any(static c => c is IClickTarget { ClickAction: not null } && c.IsRunning);
    }

    /// <summary>Returns one position, or two for a wide control, because two other controls may appear where it was.</summary>
    private static Vector2[] GetEndPoints(SceneObject control, Vector2 at)
    {
        var width = control.Get<UiRect>()!.Width;
        var aside = new Vector2(width / 4 * Screen.Scale, 0);
        var hasTwoEnds = width > WideControlPixels && FindControlAt(at - aside) == control && FindControlAt(at + aside) == control;
        return hasTwoEnds ? [at - aside, at + aside] : [at];
    }

    private static IEnumerable<SceneObject> GetAllBelow(SceneObject node) => node.Children.SelectMany(GetAllBelow).Prepend(node);

    /// <summary>Returns a point where a click reaches this control, or null if other controls cover it.</summary>
    private static Vector2? FindPointOn(SceneObject control)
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

    /// <summary>Returns the control that a click at this position would reach.</summary>
    private static SceneObject? FindControlAt(Vector2 at)
    {
        var hit = Canvas.FindGraphicAt(at)?.Object;
        while (hit != null && !hit.Components.Any(static c => c is IClickTarget)) hit = hit.Parent;
        return hit;
    }

    /// <summary>
    /// Describes which parts of a control are visible, because cells of a list look different when they do different things.
    /// </summary>
    private static string GetAppearance(SceneObject control) =>
        control.Get<Button>()?.IsInteractable + string.Concat(GetAllBelow(control).Select(static o => o.IsActive ? '1' : '0'));

    /// <summary>
    /// Returns a readable name for a control, such as "ShopPopup.adButton". It is the field of a component above it that contains the control,
    /// or else one of its parents, for example the list of a cell.
    /// </summary>
    private static string GetFieldName(SceneObject control)
    {
        for (var part = control; part != null; part = part.Parent)
            for (var ancestor = part.Parent; ancestor != null; ancestor = ancestor.Parent)
                foreach (var component in ancestor.Components)
                    foreach (var field in component.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
                        if (GetHeldObjects(field.GetValue(component)).Contains(part)) return $"{component.GetType().Name}.{field.Name}";
        return control.ToString();
    }

    /// <summary>Returns the scene objects that the value of a field stands for.</summary>
    private static IEnumerable<SceneObject?> GetHeldObjects(object? value) => value switch
    {
        Component part => [part.Object],
        SceneObject one => [one],
        UiNode node => [node.Object],
        IEnumerable<object> all => all.SelectMany(GetHeldObjects),
        _ => [],
    };

    /// <param name="Name">Name of the field that contains it.</param>
    /// <param name="Look">Describes its appearance.</param>
    /// <param name="Position">Where to click it.</param>
    /// <param name="SecondClicks">For each of the <see cref="ClickGaps"/>, where the second click is.</param>
    /// <param name="Ends">Where to tap slowly.</param>
    /// <param name="MayTake">True when it is marked with [NeedsTimeToRead], or when it asks before it takes something.</param>
    private sealed record Control(string Name, string Look, Vector2 Position, Vector2[] SecondClicks, Vector2[] Ends, bool MayTake);

    /// <summary>One click on a control, and further ones that may follow.</summary>
    /// <param name="Position">Where the first click is.</param>
    private sealed record Clicks(Vector2 Position)
    {
        /// <summary>Frames for which the first click is held.</summary>
        public int HeldFrames { get; init; } = PressFrames;

        /// <summary>Number of further clicks.</summary>
        public int MoreClicks { get; init; }

        /// <summary>Where the further clicks are.</summary>
        public Vector2 MorePosition { get; init; }

        /// <summary>Frames from one click to the next.</summary>
        public int FramesBetween { get; init; }
    }

    /// <param name="Save">The save after the clicks.</param>
    /// <param name="Texts">All texts on the screens.</param>
    private readonly record struct Result(string Save, string Texts);
}
