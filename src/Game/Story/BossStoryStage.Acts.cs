using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Story;

// What happens in the boss stories: bosses fall over or burst, rewards drop, the picture flashes and shakes.
// "startTime" is in seconds after the panel appeared.
public abstract partial class BossStoryStage
{
    /// <summary>Covers the picture with a short white flash.</summary>
    protected void Flash(float startTime)
    {
        if (SecondsInPanel >= startTime && SecondsInPanel < startTime + 0.2f) Shade(Color.White, 0.6f * (1 - (SecondsInPanel - startTime) / 0.2f));
    }

    /// <summary>Returns a value that jumps to 1 at startTime and then falls to 0. It is 0 before and after.</summary>
    protected float Pulse(float startTime, float duration) =>
        SecondsInPanel >= startTime && SecondsInPanel < startTime + duration ? 1 - (SecondsInPanel - startTime) / duration : 0;

    /// <summary>Shakes everything that is drawn after this call in the frame.</summary>
    protected void Shake(float amount) => offset = new Vector2(amount * MathF.Sin(90 * SecondsInPanel), 0.5f * amount * MathF.Cos(77 * SecondsInPanel));

    /// <summary>Draws a boss that trembles in the last half second before dieAt, then turns round and falls on its back.</summary>
    protected void DrawBoss(StageFigure? figure, ref bool isDown, float x, float y, float size, float dieAt)
    {
        if (figure == null) return;
        // isDown remembers for the next frames that the boss has fallen.
        if (!isDown && SecondsInPanel >= dieAt)
        {
            isDown = true;
            figure.Player.SpeedFactor = 0;
        }
        if (!isDown)
        {
            var tremble = SecondsInPanel > dieAt - 0.5f ? MathF.Sin(70 * SecondsInPanel) * (2 + 4 * Clamp((SecondsInPanel - dieAt + 0.5f) * 2)) : 0;
            // The boss looks at the hero, who stands on the right.
            DrawRig(figure, x + tremble, y, size, flip: !figure.IsFacingRight);
            return;
        }
        // "fall" goes from 0 to 1 while the boss falls to the right. It looks to the left now, so it lands on its back. Then it bounces once.
        var (sinceDeath, fall) = (SecondsInPanel - dieAt, Ease((SecondsInPanel - dieAt) / 0.35f));
        var bounce = sinceDeath is > 0.3f and < 0.5f ? -14 * MathF.Sin(MathF.PI * (sinceDeath - 0.3f) / 0.2f) : 0;
        // DrawRig turns the boss around its centre. Draw the fallen boss lower: otherwise it would float above the ground.
        var (fallingX, fallingY) = (x + 0.28f * size * fall, y + 0.36f * size * fall + bounce);
        Ellipse(fallingX, y + 4 + 0.1f * size * fall, 0.45f * size, 24, Color.Black.WithAlpha(0.28f * fall));
        DrawRig(figure, fallingX, fallingY, size, flip: figure.IsFacingRight, dark: 0.25f * fall, rot: 1.45f * fall);
    }

    /// <summary>Draws a boss that swells, turns red and vanishes in a burst of smoke at popAt.</summary>
    protected void DrawBossPop(StageFigure? figure, float x, float y, float size, float popAt)
    {
        if (figure == null) return;
        if (SecondsInPanel >= popAt)
        {
            DrawSmokeBurst(x, y - 0.42f * size, size, popAt);
            return;
        }
        // "anger" goes from 0 to 1 in the last 0.9 seconds before the burst.
        var anger = Clamp((SecondsInPanel - (popAt - 0.9f)) / 0.9f);
        var tremble = anger > 0 ? MathF.Sin(70 * SecondsInPanel) * (1.5f + 7 * anger * anger) : 0;
        var swell = 0.02f * anger * MathF.Sin(22 * SecondsInPanel);
        figure.Player.SpeedFactor = 1 + 1.5f * anger;
        DrawRig(figure, x + tremble, y, size * (1 + 0.12f * anger * anger + swell), !figure.IsFacingRight, 0.75f * anger, tintTo: Hex("#ff4a3a"));
        if (anger > 0.3f) Glow(x, y - 0.45f * size, 0.55f * size, 0.5f * size, Hex("#ff6a4a"), 0.35f * anger);
    }

    /// <summary>Draws a reward that falls to (x, y), bounces and shines.</summary>
    /// <param name="size">Side of the square that it fits into.</param>
    /// <param name="emptyShareAtBottom">Empty space below the reward in its sprite, as a fraction of its size.</param>
    protected void DropItem(Sprite? sprite, float x, float y, float size, float startTime, float emptyShareAtBottom, int seed)
    {
        if (sprite == null || SecondsInPanel < startTime) return;
        var seconds = SecondsInPanel - startTime;
        // The reward falls faster and faster, is squashed for a moment when it lands, and bounces a few times, lower and lower. Y points down.
        const float DropHeight = 420, FallSeconds = 0.3f, SquashSeconds = 0.12f, SquashEndTime = 0.42f;
        var (fallProgress, sinceLanding) = (Clamp(seconds / FallSeconds), seconds - FallSeconds);
        var lowerEdgeY = y - DropHeight + DropHeight * fallProgress * fallProgress;
        var bounceStrength = MathF.Max(0, 1 - 2.2f * sinceLanding);
        var bounceHeight = sinceLanding > 0 ? 40 * MathF.Abs(MathF.Sin(12 * sinceLanding)) * bounceStrength : 0;
        var isSquashed = sinceLanding > 0 && seconds < SquashEndTime;
        var yScale = isSquashed ? 1 - 0.18f * MathF.Sin(MathF.PI * sinceLanding / SquashSeconds) : 1;
        // Draw the light and the shadow. Their sizes are for a reward of 200 design pixels, so "scale" adapts them.
        var (scale, shine) = (size / 200, Clamp(3 * sinceLanding));
        if (shine > 0) Glow(x, y - 70 * scale, 210 * scale, 170 * scale, Hex("#ffe58a"), shine * (0.42f + 0.05f * MathF.Sin(3 * SecondsInPanel)));
        Ellipse(x, y + 4, 95 * scale * fallProgress, 18 * scale * fallProgress, Color.Black.WithAlpha(0.3f));
        // Draw the sprite lower by the empty space at its bottom, so that the reward touches the ground.
        var centerY = lowerEdgeY - bounceHeight - yScale * size / 2 + size * emptyShareAtBottom;
        DrawInSquare(sprite, x, centerY, size, yScale);
        if (shine > 0) Sparkles(count: 14, seed, x, y - 40 * scale, spread: 120 * scale, rise: 200 * scale, Hex("#ffe58a"));
    }

    /// <summary>Draws a sprite that flies in an arc from (x0, y0) to (x1, y1).</summary>
    protected void FlyTo(Sprite? sprite, float x0, float y0, float x1, float y1, float size, float startTime, float duration, float rot = 0)
    {
        var progress = Ease((SecondsInPanel - startTime) / duration);
        var arcHeight = 140 * MathF.Sin(MathF.PI * progress);
        DrawInSquare(sprite, x0 + (x1 - x0) * progress, y0 + (y1 - y0) * progress - arcHeight, size, yScale: 1, progress * rot);
    }

    /// <summary>Draws a sprite as large as fits into a square. A yScale below 1 squashes the sprite: it becomes lower and wider.</summary>
    private void DrawInSquare(Sprite? sprite, float x, float y, float size, float yScale, float rot = 0)
    {
        if (sprite == null) return;
        var shape = sprite.Size / MathF.Max(sprite.Size.X, sprite.Size.Y) * size;
        Quad(sprite, x, y + (size - shape.Y) / 2 * yScale, shape.X / yScale, shape.Y * yScale, Color.White, rot: rot);
    }

    private void DrawSmokeBurst(float centerX, float centerY, float size, float startTime)
    {
        // A flash of light, sparks, and ten puffs of smoke that fly apart, rise and shrink. "spread" is how far they have flown, and "age" how old
        // they are, both from 0 to 1.
        var seconds = SecondsInPanel - startTime;
        if (seconds is < 0 or > 0.9f) return;
        var (spread, age) = (Ease(seconds / 0.45f), seconds / 0.9f);
        Ellipse(centerX, centerY, (0.15f + 0.3f * spread) * size, (0.12f + 0.24f * spread) * size, new Color(1, 0.9f, 0.8f, 0.22f * (1 - age)));
        Glow(centerX, centerY, 0.55f * size, 0.45f * size, Hex("#ffb070"), 0.55f * (1 - age));
        // The position is the seed, so that each burst looks different.
        var random = Rnd(seed: (int)MathF.Round(centerX));
        var smoke = Color.Lerp(Hex("#ffe2c4"), Hex("#9a8a9a"), age).WithAlpha(0.9f * (1 - age * age));
        for (var i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / 10 + 0.4f * random.Next());
            var distance = spread * (0.12f + 0.26f * random.Next()) * size;
            var radius = (1 - 0.6f * age) * (0.045f + 0.035f * random.Next()) * size;
            Ellipse(centerX + cos * distance, centerY + 0.8f * sin * distance - 60 * seconds, radius, radius, smoke);
        }
        Sparkles(count: 14, seed: (int)MathF.Round(centerY), centerX, centerY,
            spread: 0.5f * size * spread + 20, rise: 0.4f * size * spread + 20, Hex("#ffd27a"));
    }
}
