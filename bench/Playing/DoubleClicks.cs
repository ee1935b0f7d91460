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
/// "DoubleClicks [poor|rich|working|full] [SCREEN]" clicks everything on all screens once, and twice at one place 80, 180 and 300 ms
/// apart, and tells where the second click does more: only quick taps that people want may. A click as short as can be must do the same.
/// Who taps on five times a second changes nothing more than with the first, nor does he undo it; and who taps on slowly, without
/// reading, pays, makes, loses and chooses nothing more. Whatever takes something from him must be marked as paying, or ask first; a few
/// things are known so well that neither is needed.
/// </summary>
public static class DoubleClicks
{
    private const int Calm = 45, After = 60, PressFrames = 2, Deepest = 3, OnePlace = 10, Steady = 12, Wide = 150;

    /// <summary>Frames from one click to the next, and how far a hand strays meanwhile.</summary>
    private static readonly (int Frames, Vector2 Stray)[] Apart = [(5, new(15, 15)), (11, new(-15, -15)), (18, default)];

    /// <summary>Frames between the taps of somebody who goes on without reading.</summary>
    private static readonly int[] Slow = [18, 24, 30, 36];

    /// <summary>What people tap quickly in a row: each second tap means the same again.</summary>
    private static readonly HashSet<string> Wanted =
    [
        "SkillRow.upButton", "PotionRow.buy", "ExchangeRow.tradeButton", "ShopPopup.featherButtons", "ShopPopup.adButton", "ShopPopup.adFeatherButton", "HudMission.panel",
        "StoragePopup.storeGrid", "StoragePopup.bagGrid", "FurnacePopup.minusButton", "FurnacePopup.plusButton", "FurnacePopup.goButton",
        "BossPopup.leftArrow", "BossPopup.rightArrow", "MapPopup.zoomIn", "MapPopup.zoomOut",
        "OptionPopup.bgm", "OptionPopup.sfx", "OptionPopup.vibration", "HudPotions.slots",
    ];

    /// <summary>Whoever taps these knows what he loses, and may be in a hurry: who taps slowly again means it.</summary>
    private static readonly HashSet<string> Known =
    [
        "HudPotions.slots", "BagInfoBubble.dropButton", "BagInfoBubble.delButton", "GearInfoBubble.dropButton", "GearInfoBubble.delButton", "MapPopup.trash",
        "GearOptionPopup.keepButton", "GearOptionPopup.applyButton",
    ];

    private static HeadlessGame game = null!;
    private static string save = "";
    private static DateTime began;

    private static PopupBase? Top => PopupManager.Instance.OpenPopups.LastOrDefault();

    public static void Run(string[] args)
    {
        DataFolder.Use(Directory.CreateTempSubdirectory().FullName);
        Start();
        var bad = 0;
        foreach (var state in (string[])["poor", "rich", "working", "full"])
        {
            if (args.Length > 0 && args[0] != state) continue;
            Prepare(state);
            var (seen, clicks) = (new HashSet<string>(), 0);
            foreach (var screen in Monkey.Screens.Where(static s => !s.Namespace!.Contains(nameof(Game.DevTools))).Prepend(null))
                if (args.Length < 2 || args[1] == (screen?.Name ?? "Hud")) bad += Try(state, screen, [], seen, ref clicks);
            Console.WriteLine($"{state}: {clicks / Apart.Length} controls, {clicks} double clicks");
        }
        game.Dispose();
        Console.WriteLine($"{bad} clicks did what nobody meant");
        Environment.ExitCode = bad > 0 ? 1 : 0;
    }

    private static void Start()
    {
        game = new HeadlessGame();
        GameStart.Run();
        game.RunUntil(static () => UserDataManager.Instance.IsLoaded);
        Game.Hud.Tutorial.FieldTutorial.Skip(UserDataManager.Instance.Data.Camp);
        game.RunUntil(static () => GameField.Instance is { Hero: not null });
        Pictures.Comics.Skip(game);
        CheatFlags.NoSave = true;
        began = game.ClockSource.UtcNow;
        if (save.Length > 0) UserDataManager.Instance.Data = UserDataJson.Deserialize<UserData>(save)!;
    }

    private static void Prepare(string state)
    {
        var data = UserDataManager.Instance.Data = new UserData();
        Game.Hud.Tutorial.FieldTutorial.Skip(data.Camp);
        data.Camp.Lv = 3;
        if (state != "poor")
        {
            Pictures.Popups.GetRich();
            data.Currency.Add(CurrencyType.Gem, 20000);
            foreach (var gear in data.Inventory.Weapons.Where(static w => w.Grade > 3)) gear.Opts = [new GearOption { Id = "crit", V = 1 }];
        }
        // After the last free help at the furnace, the next one costs gems.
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

    /// <summary>Tries what shows after these clicks, and goes on with what each of them brings.</summary>
    private static int Try(string state, Type? screen, Vector2[] way, HashSet<string> seen, ref int clicks)
    {
        var bad = 0;
        var before = Click(screen, way);
        // Each cell of a list, since it may be only some whose neighbour moves under the pointer. What follows is alike for those that look alike.
        foreach (var (name, look, at, again, ends, pays) in Controls(way).Where(c => seen.Add($"{c.Name}{c.Look} {c.At / OnePlace:0}")).ToList())
        {
            var once = Click(screen, way, at);
            Compare("in an instant", Click(screen, way, at, held: 0));
            if (!pays && !Known.Contains(name) && Purse(before.Save) is var had && Purse(once.Save) is var left
                && had.Keys.FirstOrDefault(key => left.GetValueOrDefault(key) < had[key]) is { } taken)
                Tell("once", $"takes {taken}, and isn't marked [Pays]");
            clicks += Apart.Length;
            if (!Wanted.Contains(name))
            {
                for (var i = 0; i < Apart.Length; i++) Compare($"{Apart[i].Frames * 1000 / 60} ms", Click(screen, way, at, Apart[i].Frames, again: again[i]));
                // He may skip what it shows.
                var many = Click(screen, way, at, Steady, again: at, times: 8);
                if (many.Save != once.Save || many == before) Compare("tapped on", many);
                foreach (var end in Known.Contains(name) ? [] : ends)
                    foreach (var apart in Slow)
                        if (Goods(Click(screen, way, end, apart, again: end, times: 9).Save) is var more && more != Goods(once.Save))
                            Tell($"every {apart * 1000 / 60} ms", Told(Goods(once.Save), more));
            }
            if (once != before && way.Length < Deepest && seen.Add(name + look)) bad += Try(state, screen, [.. way, at], seen, ref clicks);

            void Compare(string how, (string Save, string View) other)
            {
                if (other != once) Tell(how, other.Save != once.Save ? Told(once.Save, other.Save) : Told(once.View, other.View));
            }

            void Tell(string how, string what)
            {
                bad++;
                Console.WriteLine($"{state,-8}{string.Concat(Enumerable.Repeat("> ", way.Length))}{name}, {how}: {what}");
            }
        }
        return bad;
    }

    private static Dictionary<string, int> Purse(string save)
    {
        var data = UserDataJson.Deserialize<UserData>(save)!;
        var all = new Dictionary<string, int>(data.Inventory.Mats.Concat(data.Train.Pots)) { ["gems"] = data.Currency.Gems, ["feathers"] = data.Currency.Feathers };
        foreach (var (key, n) in data.Camp.StoreMats) all[key] = all.GetValueOrDefault(key) + n;
        return all;
    }

    /// <summary>What was paid for, made, earned or chosen; anything else is soon changed back.</summary>
    private static string Goods(string save)
    {
        var data = UserDataJson.Deserialize<UserData>(save)!;
        var (camp, bag) = (data.Camp, data.Inventory);
        // It costs nothing to take things out of the storage and to put them back.
        foreach (var (key, n) in camp.StoreMats) bag.Mats[key] = bag.Mats.GetValueOrDefault(key) + n;
        var gear = ((List<GearItem>[])[bag.Weapons, bag.Armors, bag.Picks, bag.Accs, bag.Lanterns, camp.StoreGear]).SelectMany(static list => list);
        object[] all =
        [
            data.Currency, bag.Mats.OrderBy(static m => m.Key, StringComparer.Ordinal).Select(static m => m.ToString()).ToList(),
            gear.OrderBy(static x => x.Id).ThenBy(static x => x.Lantern, StringComparer.Ordinal).ToList(),
            new List<int> { bag.WeaponOn, bag.ArmorOn, bag.PickOn, bag.AccOn, bag.AccOn2, camp.Lv, camp.FurnaceSlots, camp.StoreRows, camp.Renames },
            camp.Furnace.Where(static job => job != null).ToList(), camp.Waypoints.Where(static place => place != null).ToList(), camp.Bought,
            data.Train.Lv, data.Train.Pots, data.Shop, data.Ad,
        ];
        return string.Join('\n', all.Select(UserDataJson.Serialize));
    }

    private static string Told(string a, string b)
    {
        var i = 0;
        while (i < a.Length && i < b.Length && a[i] == b[i]) i++;
        return $"…{Cut(a)}… becomes …{Cut(b)}…";

        string Cut(string s) => s[Math.Min(Math.Max(i - 20, 0), s.Length)..Math.Min(i + 25, s.Length)].ReplaceLineEndings(" ");
    }

    private static void Go(Type? screen, Vector2[] way)
    {
        PopupManager.Instance.CloseAll();
        // What went on in the field would go on.
        if (BossFight.Fighting || ScreenFade.Busy || GameField.Frozen || GameField.Instance is not { Camp.Busy: false, HeroHealth.IsDown: false })
        {
            game.Dispose();
            Start();
        }
        UserDataManager.Instance.Data = UserDataJson.Deserialize<UserData>(save)!;
        game.ClockSource.SetUtcNow(began);
        // One of the clicks chose another.
        Loc.Set(null);
        Inventory.NotifyChanged();
        GameField.Instance!.Teleport(GameField.Instance.HomeSpot);
        if (screen == typeof(GearOptionPopup))
            GearOptionPopup.Open(UserDataManager.Instance.Data.Inventory.Weapons.Find(static w => w.Opts?.Count > 0) ?? new GearItem(), null, "", "");
        else if (screen != null)
            Monkey.OpenPopup.MakeGenericMethod(screen).Invoke(PopupManager.Instance, [null]);
        game.RunFrames(Calm);
        foreach (var at in way)
        {
            Tap(at);
            game.RunFrames(Calm);
        }
    }

    /// <returns>The save, and what the screens show.</returns>
    private static (string Save, string View) Click(Type? screen, Vector2[] way, Vector2? at = null, int apart = 0, int held = PressFrames, Vector2 again = default, int times = 1)
    {
        Go(screen, way);
        var begin = Clock.FrameCount;
        if (at is { } place)
        {
            game.RunFrames(PressFrames - held);
            Tap(place, held);
            for (var i = 1; i <= times && apart > 0; i++)
            {
                while (Clock.FrameCount - begin < i * apart) game.RunFrames();
                Tap(again);
            }
        }
        while (Clock.FrameCount - begin < After) game.RunFrames();
        var view = Loc.Lang + string.Concat(PopupManager.Instance.OpenPopups.Select(static p => p.GetType().Name + View(p.Object)));
        // Times are as exact as the clock of a frame.
        return (Regex.Replace(UserDataJson.Serialize(UserDataManager.Instance.Data), @"(\d{12,})\.\d+", "$1"), view);
    }

    private static void Tap(Vector2 at, int held = PressFrames)
    {
        Input.ReportPointer(0, PointerAction.Press, at);
        if (held > 0) game.RunFrames(held);
        // What it decides by chance is the same each time.
        Rand.SeedAll(1);
        Input.ReportPointer(0, PointerAction.Release, at);
        game.RunFrames();
    }

    private static string View(SceneObject node) => !node.IsActive ? "" :
        (node.Get<Label>() is { IsEnabled: true } label ? label.Text + " " : "") + string.Concat(node.Children.Select(View));

    private static IEnumerable<(string Name, string Look, Vector2 At, Vector2[] Again, Vector2[] Ends, bool Pays)> Controls(Vector2[] way)
    {
        var root = Top?.Object ?? MainUI.Instance!.Object;
        return All(root).Where(static o => o.IsActiveInScene && o.Components.Any(static c => c is IClickTarget { ClickAction: not null } && c.IsRunning))
            .SelectMany(control => Points(control.Get<UiRect>()!).Where(at => Hit(at) == control).Take(1)
                .Select(at => (Name(control), Look(control), at, Array.ConvertAll(Apart, a => Hit(at + a.Stray) == control ? at + a.Stray : at), Ends(control, at), Pays(control) || Asked(control)))).ToList();

        static bool Pays(SceneObject control) => control.Get<Button>()?.Clicked?.Method.IsDefined(typeof(PaysAttribute)) == true;

        // It lies where the last click was.
        bool Asked(SceneObject control) => way.Length > 0 && Hit(way[^1]) == control;
    }

    /// <summary>Two others may come to lie where a wide one was.</summary>
    private static Vector2[] Ends(SceneObject control, Vector2 at)
    {
        var aside = new Vector2(control.Get<UiRect>()!.Width / 4 * Screen.Scale, 0);
        return control.Get<UiRect>()!.Width > Wide && Hit(at - aside) == control && Hit(at + aside) == control ? [at - aside, at + aside] : [at];
    }

    private static IEnumerable<SceneObject> All(SceneObject node) => node.Children.SelectMany(All).Prepend(node);

    private static IEnumerable<Vector2> Points(UiRect area) =>
        ((Vector2[])[new(0.5f), new(0.97f, 0.97f), new(0.03f, 0.03f), new(0.5f, 0.03f), new(0.5f, 0.97f)])
        .Select(share => area.ToScreen(area.LocalRect.Min + share * area.LocalRect.Size))
        .Where(static at => new Rect(0, 0, Screen.Width, Screen.Height).Contains(at));

    private static SceneObject? Hit(Vector2 at)
    {
        var hit = Canvas.FindGraphicAt(at)?.Object;
        while (hit != null && !hit.Components.Any(static c => c is IClickTarget)) hit = hit.Parent;
        return hit;
    }

    /// <summary>Cells of one kind look different when they mean something else.</summary>
    private static string Look(SceneObject control) => control.Get<Button>()?.IsInteractable + string.Concat(All(control).Select(static o => o.IsActive ? '1' : '0'));

    /// <summary>By the field that holds it, or its list.</summary>
    private static string Name(SceneObject control)
    {
        for (var part = control; part != null; part = part.Parent)
            for (var at = part.Parent; at != null; at = at.Parent)
                foreach (var holder in at.Components)
                    foreach (var field in holder.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
                        if (Held(field.GetValue(holder)).Contains(part)) return $"{holder.GetType().Name}.{field.Name}";
        return control.ToString();
    }

    private static IEnumerable<SceneObject?> Held(object? value) => value switch
    {
        Component part => [part.Object],
        SceneObject one => [one],
        UiNode node => [node.Object],
        IEnumerable<object> all => all.SelectMany(Held),
        _ => [],
    };
}
