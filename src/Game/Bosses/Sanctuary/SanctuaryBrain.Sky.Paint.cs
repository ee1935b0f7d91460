using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Sanctuary;

// Paints the judgement from the sky: the floor with its nine cells, the light of the strikes, and the card that shows the safe cells.
public sealed partial class SanctuaryBrain
{
    private const float CardSizePx = 186, CardCellSizePx = 50, CardMarginPx = 18, HeroHeightPx = 118;

    private static readonly Color GridColor = new(0.9f, 0.82f, 1), NightColor = new(0.05f, 0.03f, 0.13f), ChargeColor = new(1, 0.35f, 0.47f),
        BurntCellColor = new(0.16f, 0.06f, 0.12f), CrackColor = new(1, 0.75f, 0.47f), CardBackColor = new(0.08f, 0.05f, 0.19f, 0.9f),
        CardRimColor = C("#c49bff"), CardGlowColor = C("#ffe27a"), PillarColor = new(1, 0.9f, 0.98f), PillarEdgeColor = new(0.77f, 0.61f, 1),
        RedFlashColor = new(1, 0.19f, 0.31f), CountdownColor = C("#ffe27a"), LastSecondColor = C("#ff7b6b");

    private static void PaintBurntCells(BossPaint.Layer layer, SkyState state)
    {
        ClipToFloor(layer);
        foreach (var mark in state.BurntCells)
        {
            var opacity = MathF.Max(1 - mark.Age / BurntCellSeconds, 0);
            if (opacity <= 0) continue;
            var (left, bottom) = (Area.Left + mark.BurntCell.X * CellWidth, Area.Bottom + mark.BurntCell.Y * CellHeight);
            FillRect(layer, left, bottom, CellWidth, CellHeight, BurntCellColor.Fade(0.55f * opacity));
            foreach (var crack in mark.Cracks) layer.Polyline(crack, 4, CrackColor.Fade(0.8f * opacity));
        }
        EndClip(layer);
    }

    private void PaintStrikeGrid(BossPaint.Layer layer, SkyState state)
    {
        // After the last strike, warn of the spot where the boss will land.
        if (Boss.State == "sky" && state.IsLandingPlanned && state.ElapsedSeconds >= state.BossLandingTime - LandingWarningSeconds)
            PaintWarning(layer, LandingArea, 1 - (state.BossLandingTime - state.ElapsedSeconds) / LandingWarningSeconds);
        var hasStrikesLeft = state.StrikesDone < StrikeCount;
        if (hasStrikesLeft) PaintTremblingCells(layer, state, GetSecondsBeforeStrike(state.StrikesDone) - state.ElapsedSeconds);
        var gridOpacity = hasStrikesLeft ? 1 : MathF.Max(1 - state.SecondsSinceStrike / StrikeLightSeconds, 0);
        PaintGrid(layer, Clamp(2 * state.ElapsedSeconds, 0, 1) * gridOpacity);
    }

    private void PaintTremblingCells(BossPaint.Layer layer, SkyState state, float secondsLeft)
    {
        // Shortly before a strike, the cells that it will hit tremble and light up. These are all except the safe one.
        if (secondsLeft >= StrikeChargeSeconds) return;
        var charge = 1 - secondsLeft / StrikeChargeSeconds;
        for (var x = 0; x < 3; x++)
        {
            for (var y = 0; y < 3; y++)
            {
                if ((x, y) == state.SafeCells[state.StrikesDone]) continue;
                var shift = 4 * charge * Time.GetWave(radiansPerSecond: 90, 3 * y + 7 * x);
                FillRect(layer, Area.Left + x * CellWidth + shift, Area.Bottom + y * CellHeight, CellWidth, CellHeight, ChargeColor.Fade(0.18f * charge));
            }
        }
    }

    private static void PaintGrid(BossPaint.Layer layer, float alpha)
    {
        if (alpha <= 0) return;
        var line = GridColor.Fade(alpha);
        layer.StrokeRoundRect(moveX: 0, moveY: 0, rotation: 0, Area.Left, Area.Bottom, Area.Width, Area.Height, radius: 0, lineWidth: 6, line);
        for (var i = 1; i < 3; i++)
        {
            layer.Line(Area.Left + i * CellWidth, Area.Bottom, Area.Left + i * CellWidth, Area.Top, 6, line);
            layer.Line(Area.Left, Area.Bottom + i * CellHeight, Area.Right, Area.Bottom + i * CellHeight, 6, line);
        }
    }

    private void PaintSkyForeground(BossPaint.Layer layer)
    {
        // The night already falls while the boss disappears. The field "sky" is still null then, because the safe cells are chosen afterwards.
        if (sky != null || Boss.State == "skyOut") PaintNight(layer);
        if (sky == null) return;
        if (sky.SecondsSinceStrike < StrikeLightSeconds) PaintStrike(layer, sky.SafeCells[sky.StrikesDone - 1], sky.SecondsSinceStrike);
        PaintSafeCellCard(layer, sky);
        var isCountingDown = sky.StrikesDone < StrikeCount && sky.ElapsedSeconds >= SecondsBeforeCountdown && !Boss.Over;
        if (isCountingDown) PaintCountdown(layer, GetSecondsBeforeStrike(sky.StrikesDone) - sky.ElapsedSeconds);
    }

    private void PaintNight(BossPaint.Layer layer)
    {
        var darkness = Boss.State switch
        {
            "skyOut" => 1 - StateSecondsLeft / VanishIntoSkySeconds,
            "skyIn" => MathF.Max(StateSecondsLeft / ReappearSeconds, 0),
            _ => 1,
        };
        FillView(layer, NightColor.Fade(0.42f * darkness));
    }

    private void PaintCountdown(BossPaint.Layer layer, float secondsLeft)
    {
        var number = ((int)MathF.Ceiling(secondsLeft)).ToString();
        layer.Text(number, HeroPosition.X + 64, HeroPosition.Y + 0.62f * HeroHeightPx, height: 60, secondsLeft < 1 ? LastSecondColor : CountdownColor);
    }

    private static void PaintStrike(BossPaint.Layer layer, (int X, int Y) safeCell, float age)
    {
        // A pillar of light stands on each cell that is hit. It grows quickly, and then becomes narrower and fades.
        const float HeightAboveBackOfCell = 1600;
        var height = MathF.Min(age / 0.12f, 1) * (CellHeight + HeightAboveBackOfCell);
        var widthShare = 1 - 0.25f * age / StrikeLightSeconds;
        var progress = age / StrikeLightSeconds;
        for (var x = 0; x < 3; x++)
        {
            // Paint the back row first, because the pillars in front cover it.
            for (var y = 2; y >= 0; y--)
            {
                if ((x, y) == safeCell) continue;
                var left = Area.Left + x * CellWidth + (1 - widthShare) * CellWidth / 2;
                PaintLightPillar(layer, left, Area.Bottom + y * CellHeight, widthShare * CellWidth, height, 1 - progress * progress);
            }
        }
        // At first, a white flash covers the view, and a red one that lasts longer.
        FillView(layer, Color.White.Fade(0.9f * MathF.Max(1 - age / 0.22f, 0)));
        FillView(layer, RedFlashColor.Fade(0.35f * MathF.Max(1 - 2 * age, 0)));
    }

    private static void PaintLightPillar(BossPaint.Layer layer, float left, float bottom, float width, float height, float opacity)
    {
        // The pillar has a bright lower part, and an upper part that fades out.
        float right = left + width, middle = bottom + 0.35f * height, top = bottom + height;
        var (foot, body, tip) = (Color.White.Fade(0.95f * opacity), PillarColor.Fade(0.55f * opacity), Color.White.Fade(0));
        FillGradientQuad(layer, new(left, bottom), new(right, bottom), new(right, middle), new(left, middle), foot, foot, body, body);
        FillGradientQuad(layer, new(left, middle), new(right, middle), new(right, top), new(left, top), body, body, tip, tip);
        FillRect(layer, left - 10, bottom, 10, height, PillarEdgeColor.Fade(0.35f * opacity));
        FillRect(layer, right, bottom, 10, height, PillarEdgeColor.Fade(0.35f * opacity));
    }

    private void PaintSafeCellCard(BossPaint.Layer layer, SkyState state)
    {
        // Light will strike the floor several times, and each time only one of its nine cells is safe. The card is a small picture of the floor,
        // which shows each safe cell with the number of its strike. It fades before the first strike, so the player has to remember it.
        const float FadeStart = SecondsBeforeCountdown + SafeCellCardFadeStartSeconds, FadeSeconds = SafeCellCardFadeEndSeconds - SafeCellCardFadeStartSeconds;
        var fadeIn = Clamp(2 * state.ElapsedSeconds, 0, 1);
        var fadeOut = Clamp(1 - (state.ElapsedSeconds - FadeStart) / FadeSeconds, 0, 1);
        var alpha = fadeIn * fadeOut;
        if (alpha <= 0) return;
        layer.Alpha = alpha;
        var (cardX, cardY) = (HeroPosition.X - CardSizePx / 2, HeroPosition.Y + HeroHeightPx + 34);
        FillRoundRect(layer, cardX, cardY, CardSizePx, CardSizePx, radius: 18, CardBackColor);
        layer.StrokeRoundRect(moveX: 0, moveY: 0, rotation: 0, cardX, cardY, CardSizePx, CardSizePx, radius: 18, lineWidth: 4, CardRimColor);
        var (left, bottom) = (cardX + CardMarginPx, cardY + CardMarginPx);
        for (var i = 1; i < 3; i++)
        {
            var offset = i * CardCellSizePx;
            layer.Line(left + offset, bottom, left + offset, bottom + 3 * CardCellSizePx, 2, GridColor.Fade(0.25f));
            layer.Line(left, bottom + offset, left + 3 * CardCellSizePx, bottom + offset, 2, GridColor.Fade(0.25f));
        }
        for (var i = 0; i < 9; i++)
        {
            var cell = (X: i / 3, Y: i % 3);
            var (x, y) = (left + (cell.X + 0.5f) * CardCellSizePx, bottom + (cell.Y + 0.5f) * CardCellSizePx);
            PaintCardCell(layer, x, y, Array.IndexOf(state.SafeCells, cell));
        }
        layer.Alpha = 1;
    }

    /// <param name="strikeIndex">Index of the strike for which the cell is safe, or −1 if it is never safe.</param>
    private void PaintCardCell(BossPaint.Layer layer, float x, float y, int strikeIndex)
    {
        if (strikeIndex < 0)
        {
            layer.Star(x, y, radius: 7, GridColor.Fade(0.4f), notchShare: 0.45f, tipCount: 4);
            return;
        }
        layer.RadialOval(x, y, 40, 40, CardGlowColor.Fade(0.45f + 0.15f * Time.GetWave(radiansPerSecond: 8, strikeIndex)), CardGlowColor.Fade(0));
        layer.Sprite(starSprite, x, y, 47, Color.White, anchorY: 0.5f);
        layer.Text((strikeIndex + 1).ToString(), x + 14, y + 10, 24, Color.White);
    }

    private static void FillView(BossPaint.Layer layer, Color color) => FillRect(layer, -3000, -3000, 9000, 9000, color);
}
