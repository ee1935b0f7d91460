using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Bag;
using Lampwarren.Game.Screens.Gear;
using Lampwarren.Game.Screens.Potions;
using Lampwarren.Game.Shop;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Screens;

/// <summary>Whoever taps what he sees never hits what lies behind it.</summary>
public sealed class TapThroughTests : FieldTest
{
    /// <summary>What is tapped first on screens that show more then.</summary>
    private static readonly Dictionary<Type, Func<PopupBase, SceneObject>> Firsts = new()
    {
        [typeof(BagPopup)] = static p => ((BagPopup)p).matGrid.Object.Children[0],
        [typeof(GearPopup)] = static p => ((GearPopup)p).bagGrid.Object.Children[0],
        [typeof(ForgePopup)] = static p => ((ForgePopup)p).needs.Object.Children[0],
        [typeof(PotionBagPopup)] = static p => ((PotionBagPopup)p).potGrid.Object.Children[0],
        [typeof(ShopPopup)] = static p => ((ShopPopup)p).banners.First(static b => b.gearCards.Length > 0).gearCards[0].Object,
    };

    public static TheoryData<string> Screens => [.. typeof(PopupBase).Assembly.GetTypes()
        .Where(static t => t.IsSubclassOf(typeof(PopupBase)) && !t.IsAbstract && t.Namespace!.Contains("DevTools") == false)
        .Select(static t => t.Name).Order()];

    [Theory]
    [MemberData(nameof(Screens))]
    public void ATapOnASurfaceIsAnsweredByNothingBehindIt(string name)
    {
        LoadTablesAndAtlases();
        OpenField();
        Loc.Init("en");
        foreach (var def in MaterialCatalog.All.Take(24)) Inventory.ForceAdd(def.Key, 40);
        for (var tier = 2; tier < 7; tier++) CraftBalance.List(CraftBalance.Cat.Weapon).Add(CraftBalance.MakeGear(CraftBalance.Cat.Weapon, tier));
        foreach (var potion in TrainBalance.Potions) UserDataManager.Instance.Data.Train.Pots[potion.Id] = 2;

        var type = typeof(PopupBase).Assembly.GetTypes().Single(t => t.Name == name);
        typeof(PopupManager).GetMethod(nameof(PopupManager.OpenPopup))!.MakeGenericMethod(type).Invoke(PopupManager.Instance, [null]);
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsAnyOpen, 60));
        RunFrames(20);
        var popup = PopupManager.Instance.OpenPopups[^1];
        Assert.Empty(Leaks(popup));
        if (!Firsts.TryGetValue(type, out var first)) return;
        first(popup).Get<Button>()!.Click();
        RunFrames(20);
        Assert.Empty(Leaks(popup));
    }

    private static IEnumerable<string> Leaks(PopupBase popup)
    {
        List<SceneObject> drawn = [];
        Collect(popup.Object);
        foreach (var surface in drawn)
        {
            if (surface.Get<Graphic>() is not { IsRunning: true, Color.A: > 0.5f } graphic) continue;
            var middle = graphic.Area.ToScreen(graphic.Area.LocalRect.Center);
            if (!new Rect(0, 0, Screen.Width, Screen.Height).Contains(middle) || Hidden(surface, middle)) continue;
            var hit = Canvas.FindGraphicAt(middle)?.Object;
            while (hit != null && !hit.Components.Any(static c => c is IClickTarget)) hit = hit.Parent;
            if (hit != null && !surface.IsSelfOrDescendantOf(hit) && drawn.IndexOf(hit) < drawn.IndexOf(surface)) yield return $"{Path(surface)} -> {Path(hit)}";
        }

        void Collect(SceneObject node)
        {
            if (!node.IsActive) return;
            drawn.Add(node);
            foreach (var child in node.Children) Collect(child);
        }
    }

    /// <summary>Scrolled or cut away.</summary>
    private static bool Hidden(SceneObject node, Vector2 at)
    {
        for (var up = node.Parent; up != null; up = up.Parent)
            if (up.Get<ClipArea>() is { IsRunning: true } clip && clip.Area.TryGetLocalPoint(at, out var local) && !clip.Area.LocalRect.Contains(local)) return true;
        return false;
    }

    private static string Path(SceneObject node) => node.Parent == null ? node.Name : Path(node.Parent) + "/" + node.Name;
}
