using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Ui;

// The frames of the regions, and the golden one.
public static partial class ProfileFrames
{
    private static readonly Color[]
        FireStops = Stops("#ffd36a", "#ff8a2a", "#c4471c"), IceStops = Stops("#eaffff", "#a9dcf0", "#5a90b4"),
        HellStops = Stops("#8a4048", "#4f2a34", "#24141c"), MossStops = Stops("#a6cc72", "#6f9a4c", "#3f5f2c"),
        DesertStops = Stops("#f2dcaa", "#d9b77a", "#a8814c"), HiveStops = Stops("#ffd77a", "#e8a83e", "#a8661c"),
        CrystalStops = Stops("#eedcff", "#c08cff", "#6a3fa0"), GoldStops = Stops("#fff2b0", "#ffcf3a", "#b8820f"),
        Gems = Stops("#7cc8ff", "#c08cff", "#ffd25a", "#c08cff");

    private static void Fire(Place p)
    {
        p.Ring(7, FireStops);
        p.Ring(2, "#7a2e14");
        for (var j = 0; j < 6; j++)
        {
            var s = Swing(p.T.GetAngle(6) + j);
            p.Dot(p.At(-MathF.PI / 2 + 0.32f * (j - 2.5f), 8 + 4 * s), 2.6f, Rgba(255, 150 + 60 * s, 60, 0.6f + 0.4f * s));
        }
    }

    private static void Ice(Place p)
    {
        p.Ring(7, IceStops);
        for (var k = 0; k < 4; k++)
        {
            var (x, y) = p.At(k * MathF.PI / 2 - MathF.PI / 4, 4);
            var q = 2 * p.T.GetCycleProgress(0.45f, 0.3f * k);
            var a = (2 + 6 * (q < 1 ? MathF.Sin(MathF.PI * q) : 0)) * p.U;
            var b = a / 4;
            p.G.Fill([new(x, y - a), new(x + b, y - b), new(x + a, y), new(x + b, y + b), new(x, y + a), new(x - b, y + b), new(x - a, y), new(x - b, y - b)],
                Color.White);
        }
    }

    private static void Hell(Place p)
    {
        p.Ring(7, HellStops);
        var s = Swing(p.T.GetAngle(2.4f));
        Span<Vector2> flame = stackalloc Vector2[4];
        for (var k = 0; k < 5; k++)
        {
            for (var l = 0; l < 4; l++) flame[l] = p.At(TAU * k / 5 + 0.3f + 0.12f * l, l % 2 == 0 ? 1.5f : 5.5f);
            p.G.Stroke(flame, 2 * p.U, Rgba(255, 120 + 80 * s, 50, 0.7f + 0.3f * s));
        }
    }

    private static void Moss(Place p)
    {
        p.Ring(7, MossStops);
        Leaf(-2.3f, -0.6f);
        Leaf(-0.85f, 0.6f);
        Leaf(2.6f, 2.2f);

        void Leaf(float angle, float tilt) => p.Ellipse(p.At(angle, 5), 9, 4.5f, tilt, "#86b85a", "#3f5f2c", 1.5f);
    }

    private static void Desert(Place p)
    {
        p.Ring(7, DesertStops);
        Span<Vector2> dune = stackalloc Vector2[64];
        for (var k = 0; k < 64; k++) dune[k] = p.At(TAU * k / 64, 3.5f + 1.6f * MathF.Sin(10 * TAU * k / 64));
        p.G.Stroke(dune, 1.6f * p.U, H("#fff1c8"), closed: true);
    }

    private static void Hive(Place p)
    {
        p.Ring(7, HiveStops);
        Span<Vector2> cell = stackalloc Vector2[6];
        for (var k = 0; k < 8; k++)
        {
            p.Around(cell, p.At(TAU * k / 8, 3.5f), 4.2f, 4.2f, MathF.PI / 6);
            p.G.Fill(cell, H("#ffe8a0"));
            p.G.Stroke(cell, 1.2f * p.U, H("#a8661c"), closed: true);
        }
    }

    private static void Crystal(Place p)
    {
        p.Ring(7, CrystalStops);
        for (var k = 0; k < 4; k++)
        {
            var (x, y) = p.At(k * MathF.PI / 2 - MathF.PI / 2, 3.5f);
            var (h, w) = (7 * p.U, 4.55f * p.U);
            ReadOnlySpan<Vector2> gem = [new(x, y - h), new(x + w, y), new(x, y + h), new(x - w, y)];
            p.G.Fill(gem, Gems[k]);
            p.G.Stroke(gem, 1.4f * p.U, H("#4a2a70"), closed: true);
        }
    }

    private static void Gold(Place p)
    {
        p.Ring(8, GoldStops);
        p.Ring(1.6f, "#7a5208");
        var (x, y, u) = (p.X, p.Y - p.R - 6 * p.U, p.U);
        ReadOnlySpan<Vector2> crown =
        [
            new(x - 14 * u, y + 6 * u), new(x - 14 * u, y - 4 * u), new(x - 7 * u, y + u), new(x, y - 8 * u),
            new(x + 7 * u, y + u), new(x + 14 * u, y - 4 * u), new(x + 14 * u, y + 6 * u),
        ];
        p.G.Fill(crown, H("#ffd54a"), new Vector2(x, y + 4 * u));
        p.G.Stroke(crown, 1.6f * u, H("#7a5208"), closed: true);
        p.Dot(new Vector2(x, y + u), 2.2f, H("#ff6a8a"));
    }

    private static void Deconstruct(this Vector2 v, out float x, out float y) => (x, y) = (v.X, v.Y);
}
