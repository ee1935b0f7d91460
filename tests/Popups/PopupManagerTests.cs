using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Popups;

public sealed class PopupManagerTests : GameTest
{
    // The tests give each call of OpenPopup a name. It is added here when the call's callback runs.
    private readonly List<string> calledBackCallers = [];
    private readonly MainUI ui;

    public PopupManagerTests()
    {
        RegisterTemplate<First>();
        RegisterTemplate<HudHider>();
        RegisterTemplate<EscapeBlocker>();
        ui = Widgets.Layer("MainUI").WithChildren(Widgets.Layer("Hud"), Widgets.Layer("Popup")).WithComponent(new Canvas()).AddComponent(new MainUI());
        ui.Object.SetParent(SceneTree.SceneRoot);
    }

    private static PopupManager Manager => PopupManager.Instance;

    /// <summary>The open popups from back to front, with their drawing orders, such as "First:10 HudHider:11". The lowest order is 10.</summary>
    private static string OpenPopupsWithOrders => string.Join(" ", Manager.OpenPopups.Select(p => $"{p.GetType().Name}:{p.SortingOrder}"));

    [Fact]
    public void APopupThatIsOpenedAgainComesToTheFront()
    {
        Open<First>("a");
        Open<HudHider>("b");
        RunFrames(5);
        Assert.Equal("First:10 HudHider:11", OpenPopupsWithOrders);

        var first = Manager.FindOpen<First>()!;
        Open<First>("lifted");
        Assert.Equal("HudHider:11 First:12", OpenPopupsWithOrders);
        Assert.Equal(["a", "b", "lifted"], calledBackCallers);
        // It is still the same popup. It was refreshed when it was opened for the first time, but not again.
        Assert.Same(first, Manager.FindOpen<First>());
        Assert.Equal(1, first.RefreshCount);
        // Escape closes the popup that is now in front.
        PressEscape();
        Assert.Equal("HudHider:11", OpenPopupsWithOrders);
    }

    [Fact]
    public void EscapeClosesTheTopPopupUnlessItBlocksTheKey()
    {
        Open<HudHider>("b");
        Open<First>("a");
        RunFrames(5);
        var first = Manager.FindOpen<First>()!;
        // Popups of the type HudHider hide the HUD.
        Assert.False(ui.hud!.IsActive);
        PressEscape();
        Assert.Equal("HudHider:10", OpenPopupsWithOrders);
        Assert.False(first.Object.IsAlive);

        // This popup ignores the key. The one below must stay open, too.
        Open<EscapeBlocker>("c");
        RunFrames(5);
        PressEscape();
        Assert.Equal("HudHider:10 EscapeBlocker:11", OpenPopupsWithOrders);
        Manager.ClosePopup<HudHider>();
        Assert.True(ui.hud!.IsActive);
        // The order 10 is free now, but a new popup must be in front of the others.
        Open<First>("d");
        Assert.Equal("EscapeBlocker:11 First:12", OpenPopupsWithOrders);

        Manager.CloseAll();
        Assert.False(Manager.TryCloseTopByBackKey());
        // Closing a popup that is closed already does nothing.
        Manager.ClosePopup(first);
    }

    [Fact]
    public void OnlyTheLastCallerOfALoadingPopupIsCalledBack()
    {
        Open<First>("early");
        Open<HudHider>("next");
        Open<First>("late");
        Assert.Equal("", OpenPopupsWithOrders);
        RunFrames(5);
        Assert.Equal(["late", "next"], calledBackCallers);
    }

    [Fact]
    public void APopupThatIsClosedWhileItLoadsDoesNotOpenButStaysLoaded()
    {
        Open<EscapeBlocker>(caller: "closed while loading");
        Manager.CloseAll();
        RunFrames(5);
        Assert.Equal("", OpenPopupsWithOrders);
        // The popup is still loaded, so it now opens at once. If it were loaded again, this would throw an exception.
        AssetLoader.Add("Popup/EscapeBlocker", () => throw new InvalidOperationException("loaded twice"));
        Open<EscapeBlocker>(caller: "opened later");
        Assert.Equal("EscapeBlocker:10", OpenPopupsWithOrders);
    }

    [Fact]
    public void PopupRequestedAgainAfterCloseAllStillOpens()
    {
        Open<First>("dropped");
        Manager.CloseAll();
        Open<First>("wanted");
        RunFrames(5);
        Assert.Equal(["wanted"], calledBackCallers);
    }

    [Fact]
    public void BrokenTemplatesAreLoggedAndOtherPopupsStillOpen()
    {
        ExpectedLoggedErrorCount = 3;
        AssetLoader.Add("Popup/Missing", () => throw new FileNotFoundException("provoked"));
        AssetLoader.Add("Popup/Broken", () => new Template("Popup/Broken", () => throw new InvalidOperationException("provoked")));
        AssetLoader.Add("Popup/Empty", () => new Template("Popup/Empty", () => new SceneObject("")));
        Open<Missing>("never");
        Open<Broken>("never");
        Open<Empty>("never");
        Open<First>("fine");
        RunFrames(5);
        Assert.Equal(["fine"], calledBackCallers);
    }

    [Fact]
    public void PopupRequestedInTheOldSceneDoesNotOpenInTheNewOne()
    {
        // Init begins a new scene. The popup is still loading then.
        Open<First>("old");
        Manager.Init(ui.popupRoot);
        RunFrames(5);
        Assert.Equal("", OpenPopupsWithOrders);
        Open<First>("new");
        Assert.Equal(["new"], calledBackCallers);

        // In a scene without a parent for popups, none can be opened.
        ExpectedLoggedErrorCount = 1;
        Manager.Init(null);
        Open<HudHider>("never");
    }

    [Fact]
    public void PopupRefreshesAfterALanguageChangeAndWhenThePopupAboveCloses()
    {
        Loc.Init("en");
        Open<First>("a");
        Open<HudHider>("b");
        RunFrames(5);
        var (lower, upper) = (Manager.FindOpen<First>()!, Manager.FindOpen<HudHider>()!);
        // A second call of OnOpen refreshes the popup, but must not subscribe it to changes of the language twice.
        lower.OnOpen();
        Assert.Equal((2, 1), (lower.RefreshCount, upper.RefreshCount));
        Loc.Set("ja");
        Assert.Equal((3, 2), (lower.RefreshCount, upper.RefreshCount));
        // The lower popup must refresh, because the player may have changed something in the upper one.
        Manager.ClosePopup(upper);
        Assert.Equal(4, lower.RefreshCount);
        Loc.Set("ko");
        Assert.Equal((5, 2), (lower.RefreshCount, upper.RefreshCount));
    }

    private static void RegisterTemplate<T>() where T : Page, new()
    {
        var address = PopupBase.GetAddress(typeof(T));
        AssetLoader.Add(address, () => new Template(address, static () => Widgets.Layer().AddComponent(new T()).Object));
    }

    private void Open<T>(string caller) where T : PopupBase => Manager.OpenPopup<T>(_ => calledBackCallers.Add(caller));

    private void PressEscape()
    {
        Input.ReportKeyDown(Key.Escape);
        RunFrames();
        Input.ReportKeyUp(Key.Escape);
    }

    private abstract class Page : PixelPopup
    {
        public int RefreshCount { get; private set; }

        public override void Refresh() => RefreshCount++;
    }

    private sealed class First : Page;

    private sealed class HudHider : Page
    {
        public HudHider() => hidesHud = true;
    }

    private sealed class EscapeBlocker : Page
    {
        public EscapeBlocker() => blockBackKey = true;
    }

    private sealed class Missing : Page;

    private sealed class Broken : Page;

    private sealed class Empty : Page;
}
