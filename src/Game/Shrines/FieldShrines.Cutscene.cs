using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Shrines;

// The cutscenes at the gates. Each one freezes the field, and moves the hero to a gate for a few seconds.
public sealed partial class FieldShrines
{
    internal ShrineCutscene? Cut { get; private set; }

    public bool InCut => Cut != null;

    public bool CutAtGate => Cut is { IsShowingGate: true };

    /// <summary>Returns true if a cutscene shows this cell without fog.</summary>
    public bool CutFogFree(int x, int y) => Cut is { IsShowingGate: true } cut && cut.Gate.IsFogFree(x, y);

    /// <summary>Returns whether a cutscene has moved the hero to a gate. If so, <paramref name="home"/> is the position to which he will return.</summary>
    public bool CutHome(out Vector2 home)
    {
        home = Cut?.HeroReturnPosition ?? default;
        return CutAtGate;
    }

    /// <param name="litTorchCount">Number of burning torches, the new one included.</param>
    internal void StartCut(ShrineGate gate, int litTorchCount, int newTorchIndex)
    {
        Cut = new ShrineCutscene(gate, litTorchCount, newTorchIndex);
        GameField.Freeze(this);
        field!.Hero!.LockInput(this);
        // A teleport to his own position ends whatever the hero is doing.
        field.Hero.Teleport(HeroPosition);
    }

    private void UpdateCutscene(float dt)
    {
        if (Cut!.UpdateAndCheckIfRunning(dt)) return;
        if (Cut.IsLightingLastTorch) Cut.Gate.ShowOpenBanner();
        Cut = null;
        GameField.Freeze(this, isFrozen: false);
        field!.Hero!.LockInput(this, isLocked: false);
    }

    private void DrawCutsceneFade()
    {
        if (Cut is not { FadeOpacity: > 0 } cut || (field!.FieldCamera?.Camera ?? Camera.Main) is not { } camera) return;
        const float CellPx = GameUnits.HtmlCellPx;
        var view = camera.View.Grow(1);
        var black = Color.Black.WithAlpha(MathF.Min(1, cut.FadeOpacity));
        painter.AddLayer(DrawOrders.CutsceneBlackout).DrawRect(view.Left * CellPx, view.Bottom * CellPx, view.Width * CellPx, view.Height * CellPx, black);
    }
}
