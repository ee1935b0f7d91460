using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Shrines;

// While a cutscene runs the field stands still, and the view may be far from where the hero belongs.
public sealed partial class FieldShrines
{
    internal ShrineCutscene? Cut { get; private set; }

    /// <summary>A cutscene runs.</summary>
    public bool InCut => Cut != null;

    /// <summary>A cutscene runs and shows its gate.</summary>
    public bool CutAtGate => Cut is { IsAtGate: true };

    /// <summary>Whether the cutscene at a gate shows this cell without fog.</summary>
    public bool CutFogFree(int x, int y) => Cut is { IsAtGate: true } cut && cut.Gate.IsFogFree(x, y);

    /// <summary>While a cutscene shows its gate, where the hero really is.</summary>
    public bool CutHome(out Vector2 home)
    {
        home = Cut?.HeroHome ?? default;
        return CutAtGate;
    }

    /// <param name="gate">The gate it shows.</param>
    /// <param name="litCount">How many torches burn there with the new one.</param>
    /// <param name="torch">The new one.</param>
    internal void StartCut(ShrineGate gate, int litCount, int torch)
    {
        Cut = new ShrineCutscene(gate, litCount, torch);
        GameField.Freeze(this);
        field!.Hero!.LockInput(this);
        // On the spot: it ends whatever he was doing.
        field.Hero.Teleport(HeroPosition);
    }

    private void UpdateCutscene(float dt)
    {
        if (Cut!.Update(dt)) return;
        if (Cut.IsLastTorch) Cut.Gate.ShowOpenBanner();
        Cut = null;
        GameField.Freeze(this, false);
        field!.Hero!.LockInput(this, false);
    }

    private void DrawFade()
    {
        if (Cut is not { FadeOpacity: > 0 } cut || (field!.FieldCamera?.Camera ?? Camera.Main) is not { } camera) return;
        const float CellPx = GameUnits.HtmlCellPx;
        var view = camera.View.Grow(1);
        painter.Plane(DrawOrders.FieldFade).Rect(view.Left * CellPx, view.Bottom * CellPx, view.Width * CellPx, view.Height * CellPx, Color.Black.WithAlpha(MathF.Min(1, cut.FadeOpacity)));
    }
}
