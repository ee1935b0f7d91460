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
        "SkillRow.upButton", "PotionRow.buy", "ExchangeRow.tradeButton", "ShopPopup.featherButtons", "ShopPopup.adButton", "ShopPopup.adFeatherButton", "HudMission.panel",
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
    private static string save = "";
    private static DateTime startTime;
    private static int clicks;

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
            clicks = 0;
            var tried = new HashSet<string>();
            foreach (var screen in Monkey.Screens.Where(static s => !s.Namespace!.Contains(nameof(Game.DevTools))).Prepend(null))
                if (args.Length < 2 || args[1] == (screen?.Name ?? "Hud")) problems += TryControls(state, screen, [], tried);
            Console.WriteLine($"{state}: tried {clicks / ClickGaps.Length} controls with {clicks} double clicks");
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
        if (save.Length > 0) UserDataManager.Instance.Data = UserDataJson.Deserialize<UserData>(save)!;
    }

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
            data.Camp.Furnace.Add(new SmeltJob { Ingot = "i_copper", Count = 9, Seconds = 600, Ratio = 3, StartUtc = Inventory.NowMs - 1_300_000 });
            data.Camp.Furnace.Add(new SmeltJob { Ingot = "i_iron", Count = 9, Seconds = 900, Ratio = 3, StartUtc = Inventory.NowMs });
            data.Camp.Waypoints = [.. Enumerable.Range(0, 2).Select(static _ => new Waypoint { Name = "There", X = 1000, Y = 998 })];
        }
        if (state == "full")
            foreach (var def in MaterialCatalog.All) Inventory.ForceAdd(def.Key, 500);
        game.RunSeconds(1);
        save = UserDataJson.Serialize(data);
    }

    /// <summary>Tries all controls that are visible after these clicks. Then it clicks each and goes on with what that opens.</summary>
    /// <param name="path">Positions of the clicks.</param>
    /// <param name="tried">Controls that needn't be tried again.</param>
    /// <returns>The number of problems.</returns>
    private static int TryControls(string state, Type? screen, Vector2[] path, HashSet<string> tried)
    {
        var problems = 0;
        var before = TryClicks(screen, path);
        // Try every cell of a list, because a click may move only some cells under the pointer. What a cell opens is tried only once for
        // cells that look alike.
        foreach (var control in FindControls(path).Where(c => tried.Add($"{c.Name}{c.Look} {c.Position / SamePlacePixels:0}")).ToList())
        {
            clicks += ClickGaps.Length;
            var once = TryClicks(screen, path, control.Position);
            foreach (var problem in FindProblems(screen, path, control, before, once))
            {
                problems++;
                Console.WriteLine($"{state,-8}{string.Concat(Enumerable.Repeat("> ", path.Length))}{control.Name}, {problem}");
            }
            if (once != before && path.Length < MaxDepth && tried.Add(control.Name + control.Look)) problems += TryControls(state, screen, [.. path, control.Position], tried);
        }
        return problems;
    }

    /// <summary>Clicks a control in all the ways that must not do more than a single click.</summary>
    /// <param name="before">The result without a click.</param>
    /// <param name="once">The result of a single click.</param>
    private static IEnumerable<string> FindProblems(Type? screen, Vector2[] path, Control control, Result before, Result once)
    {
        var (name, at) = (control.Name, control.Position);
        var shortClick = TryClicks(screen, path, at, held: 0);
        if (shortClick != once) yield return $"click of one frame: {DescribeDifference(once, shortClick)}";
        if (!control.MayTake && !KnownLosses.Contains(name) && FindLoss(before.Save, once.Save) is { } taken)
            yield return $"one click: takes {taken} but isn't marked with [NeedsTimeToRead]";
        if (WantedRepeats.Contains(name)) yield break;

        for (var i = 0; i < ClickGaps.Length; i++)
        {
            var twice = TryClicks(screen, path, at, ClickGaps[i].Frames, again: control.SecondClicks[i]);
            if (twice != once) yield return $"second click after {ClickGaps[i].Frames * 1000 / 60} ms: {DescribeDifference(once, twice)}";
        }
        // Skipping an animation is allowed, so only a changed save counts.
        var many = TryClicks(screen, path, at, SteadyTapFrames, again: at, times: 8);
        if (many != once && (many.Save != once.Save || many == before)) yield return $"eight quick taps: {DescribeDifference(once, many)}";
        if (KnownLosses.Contains(name)) yield break;

        var choices = GetLastingChoices(once.Save);
        foreach (var end in control.Ends)
        {
            foreach (var gap in SlowTapFrames)
            {
                var slowChoices = GetLastingChoices(TryClicks(screen, path, end, gap, again: end, times: 9).Save);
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
        var all = new Dictionary<string, int>(data.Inventory.Mats.Concat(data.Train.Pots)) { ["gems"] = data.Currency.Gems, ["feathers"] = data.Currency.Feathers };
        foreach (var (key, n) in data.Camp.StoreMats) all[key] = all.GetValueOrDefault(key) + n;
        return all;
    }

    /// <summary>Returns everything that was paid for, made, earned or chosen. Other changes are easily undone by the player.</summary>
    private static string GetLastingChoices(string save)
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

    private static string DescribeDifference(Result a, Result b) => a.Save != b.Save ? DescribeDifference(a.Save, b.Save) : DescribeDifference(a.Texts, b.Texts);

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
            GearOptionPopup.Open(UserDataManager.Instance.Data.Inventory.Weapons.Find(static w => w.Opts?.Count > 0) ?? new GearItem(), null, "", "");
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
    /// <param name="at">The click. Null doesn't click.</param>
    /// <param name="gap">Frames from one click to the next. 0 clicks only once.</param>
    /// <param name="held">Frames for which the first click is held.</param>
    /// <param name="again">Position of the other clicks.</param>
    /// <param name="times">Number of the other clicks.</param>
    private static Result TryClicks(Type? screen, Vector2[] path, Vector2? at = null, int gap = 0, int held = PressFrames, Vector2 again = default, int times = 1)
    {
        OpenScreen(screen, path);
        var begin = Clock.FrameCount;
        if (at is { } place)
        {
            game.RunFrames(PressFrames - held);
            Tap(place, held);
            for (var i = 1; i <= times && gap > 0; i++)
            {
                while (Clock.FrameCount - begin < i * gap) game.RunFrames();
                Tap(again);
            }
        }
        while (Clock.FrameCount - begin < WatchedFrames) game.RunFrames();
        var texts = Loc.Lang + string.Concat(PopupManager.Instance.OpenPopups.Select(static p => p.GetType().Name + GetVisibleTexts(p.Object)));
        // Remove fractions of milliseconds from times, because they depend on the frame.
        return new Result(Regex.Replace(UserDataJson.Serialize(UserDataManager.Instance.Data), @"(\d{12,})\.\d+", "$1"), texts);
    }

    private static void Tap(Vector2 at, int held = PressFrames)
    {
        Input.ReportPointer(0, PointerAction.Press, at);
        if (held > 0) game.RunFrames(held);
        // Make random results the same each time.
        Rand.SeedAll(1);
        Input.ReportPointer(0, PointerAction.Release, at);
        game.RunFrames();
    }

    private static string GetVisibleTexts(SceneObject node) => !node.IsActive ? "" :
        (node.Get<Label>() is { IsEnabled: true } label ? label.Text + " " : "") + string.Concat(node.Children.Select(GetVisibleTexts));

    /// <summary>Returns all controls that can be clicked on the topmost screen.</summary>
    private static List<Control> FindControls(Vector2[] path)
    {
        var root = Top?.Object ?? MainUI.Instance!.Object;
        var controls = new List<Control>();
        foreach (var one in GetAllBelow(root).Where(static o => o.IsActiveInScene && o.Components.Any(static c => c is IClickTarget { ClickAction: not null } && c.IsRunning)))
        {
            foreach (var at in GetCandidatePoints(one.Get<UiRect>()!).Where(at => FindControlAt(at) == one).Take(1))
            {
                var secondClicks = Array.ConvertAll(ClickGaps, gap => FindControlAt(at + gap.Stray) == one ? at + gap.Stray : at);
                var isMarked = one.Get<Button>()?.Clicked?.Method.IsDefined(typeof(NeedsTimeToReadAttribute)) == true;
                // The player was asked if this control appeared where he clicked last.
                var wasAsked = path.Length > 0 && FindControlAt(path[^1]) == one;
                controls.Add(new Control(GetFieldName(one), GetAppearance(one), at, secondClicks, GetEndPoints(one, at), isMarked || wasAsked));
            }
        }
        return controls;
    }

    /// <summary>Returns one position, or two for a wide control, because two other controls may appear where it was.</summary>
    private static Vector2[] GetEndPoints(SceneObject control, Vector2 at)
    {
        var aside = new Vector2(control.Get<UiRect>()!.Width / 4 * Screen.Scale, 0);
        return control.Get<UiRect>()!.Width > WideControlPixels && FindControlAt(at - aside) == control && FindControlAt(at + aside) == control ? [at - aside, at + aside] : [at];
    }

    private static IEnumerable<SceneObject> GetAllBelow(SceneObject node) => node.Children.SelectMany(GetAllBelow).Prepend(node);

    private static IEnumerable<Vector2> GetCandidatePoints(UiRect area) =>
        ((Vector2[])[new(0.5f), new(0.97f, 0.97f), new(0.03f, 0.03f), new(0.5f, 0.03f), new(0.5f, 0.97f)])
        .Select(share => area.ToScreen(area.LocalRect.Min + share * area.LocalRect.Size))
        .Where(static at => new Rect(0, 0, Screen.Width, Screen.Height).Contains(at));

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
    private static string GetAppearance(SceneObject control) => control.Get<Button>()?.IsInteractable + string.Concat(GetAllBelow(control).Select(static o => o.IsActive ? '1' : '0'));

    /// <summary>Returns the name of the field that contains the control or its list.</summary>
    private static string GetFieldName(SceneObject control)
    {
        for (var part = control; part != null; part = part.Parent)
            for (var at = part.Parent; at != null; at = at.Parent)
                foreach (var holder in at.Components)
                    foreach (var field in holder.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
                        if (GetHeldObjects(field.GetValue(holder)).Contains(part)) return $"{holder.GetType().Name}.{field.Name}";
        return control.ToString();
    }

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

    /// <param name="Save">The save after the clicks.</param>
    /// <param name="Texts">All texts on the screens.</param>
    private readonly record struct Result(string Save, string Texts);
}
