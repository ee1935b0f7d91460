using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Story;

// Places and effects that the opening comic and the boss stories share.
public abstract partial class ComicStage
{
    private static readonly Color BeamEdgeColor = Hex("#5fd0ff66"), BeamCoreColor = Hex("#e8fbffdd"), GloomColor = Hex("#05030a"), Moonlight = Hex("#cfe0ff");

    private readonly List<Crumb> crumbs = [];

    /// <summary>Whether the great lamp in the palace hall is burning.</summary>
    protected bool IsLampLit;

    private struct Crumb
    {
        public float X, Y, SpeedX, SpeedY, Size, SecondsLeft;
    }

    /// <summary>Draws the beam of light that summons heroes.</summary>
    protected void LightPillar(float opacity)
    {
        // The beam stands on the magic circle, whose centre is (CX, CY). It is brightest in the middle and fades out to both sides.
        if (opacity <= 0) return;
        opacity = Clamp(opacity);
        const float width = 440, height = 930;
        Color edge = BeamEdgeColor.Fade(opacity), core = BeamCoreColor.Fade(opacity);
        mesh.Clear();
        Column(0, 0.35f * width, edge.WithAlpha(0), edge);
        Column(0.35f * width, 0.5f * width, edge, core);
        Column(0.5f * width, 0.65f * width, core, edge);
        Column(0.65f * width, width, edge, edge.WithAlpha(0));
        DrawFilledMesh(CX - width / 2, PictureTop, additive: true);

        void Column(float x0, float x1, Color left, Color right) =>
            AddQuad(new(x0, 0), left, new(x1, 0), right, new(x1, height), right, new(x0, height), left);
    }

    /// <summary>Darkens everything except a soft round area.</summary>
    protected void Spot(float x, float y, float radius)
    {
        mesh.Clear();
        AddRing(radius, radius, innerShare: 0.35f, outerShare: 0.55f, GloomColor.WithAlpha(0), GloomColor.WithAlpha(0.6f), steps: 64);
        AddRing(radius, radius, innerShare: 0.55f, outerShare: 1, GloomColor.WithAlpha(0.6f), GloomColor.WithAlpha(0.95f), steps: 64);
        AddRing(radius, radius, innerShare: 1, outerShare: 5, GloomColor.WithAlpha(0.95f), GloomColor.WithAlpha(0.95f), steps: 64);
        DrawFilledMesh(x, y);
    }

    /// <summary>Draws the slowly turning magic circle on the floor.</summary>
    /// <param name="glow">How strongly the circle glows, 0 to 1.</param>
    protected void MagicCircle(float glow)
    {
        if (FindSprite("comic-circle") is not { } circle) return;
        var size = circle.Size * PxPerWorldUnit * (1 + 0.07f * glow);
        Quad(circle, CX, CY, size.X, size.Y, Color.White.WithAlpha(0.55f + 0.45f * glow), rot: 0.25f * SecondsInPanel, yScale: 0.34f);
        if (glow > 0) Quad(circle, CX, CY, size.X, size.Y, Color.White.WithAlpha(0.6f * glow), additive: true, 0.25f * SecondsInPanel, yScale: 0.34f);
    }

    protected void Temple(float glow)
    {
        // The palace hall, with a lamp, moonlight, pillars and candles. On its floor is the magic circle with which heroes are summoned.
        Img(FindSprite("comic-hall"), MidX, PictureTop + 776);
        var swing = 1.5f * MathF.Sin(1.1f * SecondsInPanel);
        Quad(FindSprite(IsLampLit ? "comic-lamp-lit" : "comic-lamp"), MidX + swing, 376, 132, 152, Color.White);
        if (IsLampLit) Glow(MidX, 376, 330, 330, Hex("#ffd45a"), 0.5f + 0.05f * MathF.Sin(3 * SecondsInPanel));
        DrawMoonBeam(x: 258, side: 1);
        DrawMoonBeam(x: 492, side: -1);
        // The floor is a gradient with lines on it. Towards the viewer, the lines are farther apart.
        VGrad(PictureLeft, 866, PictureWidth, 360, Hex("#5a4a78"), Hex("#3a2e52"));
        for (var j = 0; j < 6; j++) Rect(PictureLeft, 896 + 14 * j * j, PictureWidth, 3, Hex("#00000030"));
        var pillar = FindSprite("comic-pillar");
        Img(pillar, 68, 896);
        Img(pillar, 682, 896, flip: true);
        DrawCandles(148);
        DrawCandles(602);
        MagicCircle(glow);
    }

    /// <summary>Draws a candlestick with three flickering flames.</summary>
    private void DrawCandles(float x)
    {
        Img(FindSprite("comic-candles"), x, 936);
        for (var i = -1; i <= 1; i++)
        {
            // Add the position to the phase so that the flames don't flicker in step.
            var height = 40 + 4 * MathF.Sin(11 * SecondsInPanel + 2.1f * i + x);
            // The candle in the middle is taller.
            var foot = i == 0 ? 752 : 768;
            Quad(FindSprite("comic-flame"), x + 42 * i + MathF.Sin(7 * SecondsInPanel + 3 * i + x), foot - height / 2, 24, height, Color.White);
        }
        Glow(x, 740, 130, 130, Hex("#ffb45a"), 0.26f + 0.05f * MathF.Sin(x + 9 * SecondsInPanel));
    }

    private void DrawMoonBeam(float x, int side)
    {
        Color light = Moonlight.WithAlpha(0.16f), none = Moonlight.WithAlpha(0);
        // "top" and "low" are the ends of the bright line in the middle of the beam. It leans to the right if "side" is 1, and to the left if it is −1.
        Vector2 top = default, low = new(120 * side, 560);
        mesh.Clear();
        // The beam consists of a left and a right half. They meet at the bright line, and fade out towards the sides.
        AddQuad(new(-55, 0), none, top, light, low, none, low - new Vector2(80, 0), none);
        AddQuad(top, light, new(55, 0), none, low + new Vector2(80, 0), none, low, none);
        DrawFilledMesh(x, 380);
    }

    protected void CaveBare()
    {
        FillPicture(Hex("#2b2442"), Hex("#3d3560"));
        Ellipse(CX, 1096, 560, 230, Hex("#4a4170"));
        Ellipse(CX, 1086, 330, 120, Hex("#5a5185"));
    }

    /// <summary>Draws sparks that rise from a point, flare up and begin again.</summary>
    /// <param name="spread">How far the sparks are spread to each side.</param>
    protected void Sparkles(int count, int seed, float cx, float cy, float spread, float rise, Color col)
    {
        var random = Rnd(seed);
        for (var i = 0; i < count; i++)
        {
            // Each spark rises at its own speed. "age" goes from 0 to 1 and begins again.
            float speed = random.Next(), phase = random.Next(), side = random.Next();
            var age = SecondsInPanel * (0.3f + 0.3f * speed) + phase;
            age -= MathF.Floor(age);
            Rect(cx + (side - 0.5f) * 2 * spread, cy - age * rise, 5, 5, col.WithAlpha(0.9f * MathF.Sin(MathF.PI * age)));
        }
    }

    /// <summary>Throws crumbs of dirt into the air.</summary>
    /// <param name="spread">Width of the area where the crumbs start.</param>
    /// <param name="speedY">Vertical speed, in design pixels per second. Negative speeds go up. Up to 80 is added at random.</param>
    protected void Dirt(float x, float y, int count, float spread, float speedY)
    {
        for (; count > 0; count--)
        {
            crumbs.Add(new Crumb
            {
                X = x + (NextRandom - 0.5f) * spread, Y = y, SpeedX = 60 * (NextRandom - 0.5f), SpeedY = speedY + 80 * NextRandom,
                Size = 4 + 9 * NextRandom, SecondsLeft = 1.5f + NextRandom,
            });
        }
    }

    protected void ThrowCrumb(float x, float y, float speedX, float speedY, float size, float life) =>
        crumbs.Add(new Crumb { X = x, Y = y, SpeedX = speedX, SpeedY = speedY, Size = size, SecondsLeft = life });

    /// <summary>Moves all crumbs and draws them.</summary>
    /// <param name="gravity">Gravity, in design pixels per second squared.</param>
    protected void DrawDust(float dt, Color col, float gravity)
    {
        for (var i = crumbs.Count - 1; i >= 0; i--)
        {
            var crumb = crumbs[i];
            crumb.SecondsLeft -= dt;
            crumb.SpeedY += gravity * dt;
            crumb.X += crumb.SpeedX * dt;
            crumb.Y += crumb.SpeedY * dt;
            var isBelowPicture = crumb.Y >= PictureTop + PictureHeight + 40;
            if (crumb.SecondsLeft <= 0 || isBelowPicture) crumbs.RemoveAt(i);
            else crumbs[i] = crumb;
        }
        foreach (var crumb in crumbs) Rect(crumb.X, crumb.Y, crumb.Size, crumb.Size, col.WithAlpha(Clamp(crumb.SecondsLeft)));
    }

    /// <summary>A random number from 0 to 1, for effects that needn't be repeatable.</summary>
    protected static float NextRandom => Rand.Visuals.NextFraction;
}
