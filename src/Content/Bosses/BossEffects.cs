using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

/// <summary>Paints effects of the fights, such as smoke, rocks and fireballs.</summary>
public static class BossEffects
{
    private static readonly SKColor Ember = Hex("#ff7a34");

    public static IEnumerable<AtlasSprite> PaintAll() =>
    [
        .. Enumerable.Range(0, 12).Select(f => new AtlasSprite($"boss-smoke-{f}", Picture.PivotInMiddle(PaintSmoke(f)))),
        new("boss-dust", Picture.PivotAtFoot(PaintDust())),
        new("boss-hit", Picture.PivotInMiddle(PaintHitSpark())),
        new("boss-rock-tall", Picture.PivotAtFoot(PaintRock(54, 62))),
        new("boss-rock-flat", Picture.PivotAtFoot(PaintRock(58, 42))),
        new("Boss/Dragon/dragon-fireball", PaintFireball()),
        .. Enumerable.Range(0, 4).Select(f => new AtlasSprite($"Boss/Dragon/dragon-fire-animation/impact-{f}", PaintFireballImpact(f))),
    ];

    /// <summary>Paints one of the twelve steps in which a cloud of smoke grows, breaks up and gets thinner. It is white, because the game tints it.</summary>
    private static Dots PaintSmoke(int step)
    {
        var d = new Dots(48, 48);
        d.Canvas.Translate(24, 24);
        // Eight puffs form a ring. They have three sizes in turn. They move apart and shrink.
        const float lastStep = 11;
        float progress = step / lastStep, distance = 7 + 11 * MathF.Sqrt(progress), size = 10.5f * (1 - progress * progress * .85f);
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8 + progress * .7f);
            var r = size * (.74f + .26f * ((i * 5) % 3) / 2);
            d.Oval(cos * distance, sin * distance * .92f, r, r, White);
        }
        // At first, the ring is filled.
        if (progress < .45f) d.Oval(0, 0, 12, 11, White);
        return d.Shade(width: 3, light: 0, dark: .16f);
    }

    private static Dots PaintDust()
    {
        var d = new Dots(72, 30);
        (float X, float R)[] puffs = [(9, 6), (20, 9), (34, 12), (49, 10), (61, 7)];
        foreach (var (x, r) in puffs) d.PaintLayer(o => o.Oval(x, 28 - r, r + 2, r, Hex("#efe3d6")), shadeWidth: 2, edgeDarkness: .25f);
        return d;
    }

    /// <summary>Paints a white spark, which the game rotates and tints.</summary>
    private static Dots PaintHitSpark() => new Dots(41, 41).Star(20.5f, 20.5f, 20, White.WithAlpha(150), points: 4, innerShare: .3f)
        .Star(20.5f, 20.5f, 17, White, points: 4, innerShare: .24f).Star(20.5f, 20.5f, 11, White, 4, .4f, 45);

    /// <summary>Paints a rock in pale colours, because the fight tints it.</summary>
    private static Dots PaintRock(int width, int height)
    {
        var d = new Dots(width, height);
        d.Canvas.Scale(width / 54f, height / 62f);
        var stone = Hex("#d8d0d4");
        d.PaintLayer(o =>
        {
            o.Path(stone, "M3 44 L8 20 L22 5 L38 3 L50 22 L51 46 L41 59 L14 60 Z");
            // Lit top, and the right side in shadow
            o.PaintOnPainted(m => m.Path(stone.Lighten(.6f), "M9 20 L22 6 L37 4 L31 18 L17 26 Z")
                .Path(stone.Darken(.3f), "M38 4 L50 22 L52 48 L42 60 L33 60 L40 36 Z")
                .Path(stone.Darken(.14f), "M31 18 L38 4 L42 34 L34 60 L24 60 Z"));
            // Cracks
            o.PaintOnPainted(m => m.Line(stone.Darken(.45f), 1.6f, 17, 26, 21, 38, 15, 48).Line(stone.Darken(.45f), 1.6f, 21, 38, 28, 42));
        }, shadeWidth: 2);
        return d.Outline();
    }

    /// <summary>Paints a fireball with its head at the bottom. The pivot is the middle of the head.</summary>
    private static Picture PaintFireball()
    {
        var d = new Dots(62, 94);
        d.Canvas.Translate(30.5f, 68);
        // Outer flames, with their tips at the top
        d.Path(Fire.Ember.Rim,
            "M-28 0 Q-30 -22 -15 -34 Q-17 -46 -10 -58 Q-6 -46 0 -44 Q2 -58 11 -67 Q10 -52 16 -42 Q22 -48 23 -56 Q30 -38 27 -20 Q31 -8 28 3 "
            + "Q22 24 0 24 Q-24 24 -28 0 Z");
        // Brighter flames inside, down to the white-hot heart
        d.PaintOnPainted(o => o.Path(Fire.Ember.Body,
                "M-22 0 Q-22 -18 -10 -28 Q-8 -38 -4 -32 Q2 -34 8 -44 Q10 -32 15 -26 Q22 -12 22 2 Q18 19 0 19 Q-18 19 -22 0 Z")
            .Path(Fire.Ember.Warm, "M-15 2 Q-14 -12 -4 -18 Q4 -20 8 -26 Q16 -10 15 3 Q12 14 0 14 Q-12 14 -15 2 Z")
            .Oval(0, 3, 8, 7.6f, Fire.Ember.Heart));
        // Three splinters of rock in the head
        d.PaintOnPainted(o => o.Path(Hex("#5c3a44"), "M-21 8 L-13 10 L-16 16 Z M13 12 L21 9 L17 16 Z M-3 17 L6 17 L2 22 Z"));
        return new Picture(d.Outline(Fire.Ember.Rim.Darken(.4f)), 30.5f, 68);
    }

    private static Picture PaintFireballImpact(int step)
    {
        var d = new Dots(88, 64);
        d.Canvas.Translate(44, 58);
        // The fireball bursts in four steps. 0: flash. 1: high flames. 2: flames and smoke. 3: embers and smoke.
        var middleFlameHeight = new[] { 20, 48, 40, 10 }[step];
        // Five puffs of smoke. The middle one is the highest.
        if (step > 1)
            for (var i = -2; i < 3; i++)
            {
                var y = -10 - (step == 2 ? 7 : 3.5f) * (2 - Math.Abs(i));
                d.PaintLayer(o => o.Oval(i * 15, y, 12 - step, 10 - step, Hex("#8a6a70")), shadeWidth: 2, edgeDarkness: .3f);
            }
        // Burning ground
        d.Oval(0, -1, 40, 5.5f, Hex("#8a3a34")).Oval(0, -1.4f, 33 - step * 5, 3.8f, step < 3 ? Ember : Hex("#c0503a"));
        // Seven flames that fan out. Each shows another moment of the flame animation, so that they don't all look alike.
        for (var i = -3; i < 4; i++)
        {
            var height = middleFlameHeight * (1 - MathF.Abs(i) * .2f);
            var degreesBetweenFlames = step == 0 ? 16 : 9;
            d.PaintAt(i * 10.5f, -2, degrees: i * degreesBetweenFlames,
                o => o.Flames(0, 0, width: 15 - step * 2, height, loopPosition: .13f * (i + 3) + step * .2f, Fire.Ember, phase: i));
        }
        // Flash
        if (step == 0) d.Star(0, -10, 25, Fire.Ember.Warm, points: 9, innerShare: .5f).Star(0, -10, 17, Fire.Ember.Heart, 9, .55f, 20);
        return new Picture(d.Outline(Fire.Ember.Rim.Darken(.45f)), 44, 58);
    }
}
