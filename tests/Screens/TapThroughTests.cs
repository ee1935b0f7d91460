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

/// <summary>Checks that a tap on something visible never reaches a control behind it.</summary>
public sealed class TapThroughTests : FieldTest
{
    /// <summary>On some screens, a tap on an item shows more, such as its details with buttons. This returns the item that the test taps there.</summary>
    private static readonly Dictionary<Type, Func<PopupBase, SceneObject>> ItemsThatOpenDetails = new()
    {
        [typeof(BagPopup)] = static popup => ((BagPopup)popup).matGrid.Object.Children[0],
        [typeof(GearPopup)] = static popup => ((GearPopup)popup).bagGrid.Object.Children[0],
        [typeof(ForgePopup)] = static popup => ((ForgePopup)popup).needs.Object.Children[0],
        [typeof(PotionBagPopup)] = static popup => ((PotionBagPopup)popup).potGrid.Object.Children[0],
        [typeof(ShopPopup)] = static popup => ((ShopPopup)popup).banners.First(static banner => banner.gearCards.Length > 0).gearCards[0].Object,
    };

    /// <summary>The names of all screens, without those for developers.</summary>
    public static TheoryData<string> Screens => [.. typeof(PopupBase).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(PopupBase)) && !type.IsAbstract && !type.Namespace!.Contains("DevTools"))
        .Select(static type => type.Name).Order()];

    [Theory]
    [MemberData(nameof(Screens))]
    public void ATapNeverReachesAControlBehindTheTappedElement(string popupName)
    {
        LoadTablesAndAtlases();
        OpenField();
        Loc.Init("en");
        // Fill the bag, so that the screens have something to show.
        foreach (var material in MaterialCatalog.All.Take(24)) Inventory.ForceAdd(material.Key, 40);
        for (var tier = 2; tier < 7; tier++) CraftBalance.List(CraftBalance.Cat.Weapon).Add(CraftBalance.MakeGear(CraftBalance.Cat.Weapon, tier));
        foreach (var potion in TrainBalance.Potions) UserDataManager.Instance.Data.Train.Pots[potion.Id] = 2;

        var type = typeof(PopupBase).Assembly.GetTypes().Single(type => type.Name == popupName);
        typeof(PopupManager).GetMethod(nameof(PopupManager.OpenPopup))!.MakeGenericMethod(type).Invoke(PopupManager.Instance, [null]);
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsAnyOpen, maxSeconds: 60));
        RunFrames(20);
        var popup = PopupManager.Instance.OpenPopups[^1];
        Assert.Empty(FindMisdirectedTaps(popup));
        // On some screens, a tap on an item shows more. Check that, too.
        if (!ItemsThatOpenDetails.TryGetValue(type, out var getItem)) return;
        getItem(popup).Get<Button>()!.Click();
        RunFrames(20);
        Assert.Empty(FindMisdirectedTaps(popup));
    }

    /// <summary>Finds visible elements where a tap would reach a control that is behind them. Each is returned as "element -> control".</summary>
    private static IEnumerable<string> FindMisdirectedTaps(PopupBase popup)
    {
        List<SceneObject> drawOrder = [];
        AddVisible(popup.Object);
        foreach (var element in drawOrder)
        {
            if (element.Get<Graphic>() is not { IsRunning: true, Color.A: > 0.5f } graphic) continue;
            var middle = graphic.Area.ToScreen(graphic.Area.LocalRect.Center);
            var isVisible = new Rect(0, 0, Screen.Width, Screen.Height).Contains(middle) && !IsClipped(element, middle);
            if (!isVisible) continue;
            // Find the control that a tap on the middle of the element would click. It may be the element itself or one of its parents.
            var control = Canvas.FindGraphicAt(middle)?.Object;
            while (control != null && !control.Components.Any(static component => component is IClickTarget)) control = control.Parent;
            if (control == null) continue;
            var isOwnControl = element.IsSelfOrDescendantOf(control);
            var isBehind = drawOrder.IndexOf(control) < drawOrder.IndexOf(element);
            if (isBehind && !isOwnControl) yield return $"{GetPath(element)} -> {GetPath(control)}";
        }

        void AddVisible(SceneObject node)
        {
            if (!node.IsActive) return;
            drawOrder.Add(node);
            foreach (var child in node.Children) AddVisible(child);
        }
    }

    /// <summary>Returns whether a point of an object is scrolled out of view or cut off in another way.</summary>
    private static bool IsClipped(SceneObject node, Vector2 screenPoint)
    {
        for (var parent = node.Parent; parent != null; parent = parent.Parent)
        {
            if (parent.Get<ClipArea>() is not { IsRunning: true } clip) continue;
            if (clip.Area.TryGetLocalPoint(screenPoint, out var localPoint) && !clip.Area.LocalRect.Contains(localPoint)) return true;
        }
        return false;
    }

    private static string GetPath(SceneObject node) => node.Parent == null ? node.Name : GetPath(node.Parent) + "/" + node.Name;
}
