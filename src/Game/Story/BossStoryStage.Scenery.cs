using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Pets;

namespace Lampwarren.Game.Story;

// Places that several boss stories use.
public abstract partial class BossStoryStage
{
    protected static readonly Color Purple = new(0.7f, 0.42f, 1);

    private static readonly float[] ViewerPositionsX = [148, 278, 408, 538, 668];
    private static readonly string[] ViewerNames = ["crowd0", "crowd1", "crowd2", "crowd3", "crowd4"];
    private static readonly string[] CompanionNames = ["sprout", "carrot", "sandwing", "thorn", "frostcrown", "horn"];

    /// <summary>Draws the floor of the boss's lair, usually with its back wall.</summary>
    protected void FloorBg(bool hasBackWall = true) => DrawFloor(lairBossId, hasBackWall);

    /// <summary>Draws the palace hall. Its crystal ball shows the cats what the hero does in the cave.</summary>
    /// <param name="dust">How dusty the ball is, 0 to 1. While it is between 0 and 1, a cloth wipes the ball.</param>
    protected void Hall(float dust = 0)
    {
        Temple(glow: 0.1f);
        Shade(Hex("#120a20"), 0.25f);
        DrawCrystalBall(dust);
        // A cloth wipes the dust off the ball. It moves to the right and back until the ball is clean.
        if (dust is <= 0 or >= 1) return;
        const float ClothLeft = 194, ClothTravel = 168;
        var distanceInCycle = 600 * SecondsInPanel % (2 * ClothTravel);
        var clothX = ClothLeft + ClothTravel - MathF.Abs(distanceInCycle - ClothTravel);
        Ellipse(clothX, 716, 40, 30, Hex("#d8cfe6"));
    }

    /// <summary>Draws five cats that watch the crystal ball.</summary>
    /// <param name="y">Position of their feet.</param>
    /// <param name="waving">How wildly they wave their arms, 0 to 1.</param>
    protected void Viewers(float y, float size, float hop, float speed, Mood? mood = null, float waving = 0)
    {
        for (var i = 0; i < ViewerNames.Length; i++)
            Npc(ViewerNames[i], ViewerPositionsX[i], y, size, bob: -hop * MathF.Abs(MathF.Sin(1.3f * i + speed * SecondsInPanel)), mood: mood, waving: waving);
    }

    /// <summary>Draws the camp at night, where the hero and his friends have supper by the fire.</summary>
    protected void CampNight()
    {
        DrawFloor("camp", hasBackWall: true);
        Shade(Hex("#0a0614"), 0.3f);
        var warm = 0.5f + 0.06f * MathF.Sin(9 * SecondsInPanel) + 0.04f * MathF.Sin(23 * SecondsInPanel);
        Quad(Game.Art.Sprites.FxSprites.SoftGlow, 355, 1086, 640, 640, new Color(1, 0.75f, 0.4f, 0.55f * warm), additive: true);
        Npc("crowd1", 228, 1086, size: 250, flip: true, dark: 0.2f, mood: Mood.Glad);
        Npc("crowd4", 498, 1086, size: 250, dark: 0.2f, mood: Mood.Glad);
        Img(FindSprite("story-big-campfire"), 355, 1176);
        Img(FindSprite(FireFrames[(int)MathF.Floor(9 * SecondsInPanel) % FireFrames.Length]), 355, 1140);
        // The knight speaks after four seconds. From then on, he and the hero look happy.
        Npc(Knight, 148, 1206, size: 330, flip: true, mood: SecondsInPanel > 4 ? Mood.Proud : Mood.Calm);
        Hero(588, 1206, size: 380, mood: SecondsInPanel > 4 ? Mood.Glad : null);
    }

    /// <summary>Draws the ceiling of the hot cave.</summary>
    /// <param name="crackOpenShare">How far the crack in the ceiling is open: 0 is closed, 1 is fully open.</param>
    protected void Ceiling(float crackOpenShare)
    {
        // The roof has three pieces, and its glowing front edge six. They overlap by half a pixel: otherwise thin gaps could appear between them.
        const float RoofSpacing = 231.333f, RoofWidth = 231.833f, FrontSpacing = 115.667f, FrontWidth = 116.167f;
        const float FrontMiddleY = 371.279f, FrontHeight = 88.557f, FrontLowerEdge = 415.557f;
        for (var i = 0; i < 3; i++) Quad(FindSprite("story-roof"), PictureLeft + RoofSpacing * (i + 0.5f), 211.5f, RoofWidth, 231, Color.White);
        VGradTop(PictureLeft, PictureTop, PictureWidth, 120, Hex("#0a040899"));
        for (var i = 0; i < 6; i++)
        {
            var x = PictureLeft + FrontSpacing * (i + 0.5f);
            Quad(FindSprite(RoofFrontSpriteNames[i % 3]), x, FrontMiddleY, FrontWidth, FrontHeight, Color.White);
            var glow = Hex("#de474d").WithAlpha(0.5f + 0.15f * MathF.Sin(1.7f * i + 2.2f * SecondsInPanel));
            Quad(FindSprite(RoofGlowSpriteNames[i % 3]), x, FrontMiddleY, FrontWidth, FrontHeight, glow, additive: true);
        }
        // The front edge casts a shadow on what is below it.
        VGradTop(PictureLeft, FrontLowerEdge, PictureWidth, 70, Hex("#000000a0"));
        if (crackOpenShare > 0) DrawCracks(crackOpenShare);
    }

    /// <summary>Draws specks of light that sink from the crack in the ceiling.</summary>
    protected void Falling(int count, int seed, float opacity)
    {
        const float CrackMiddleX = 375, SpreadWidth = 320, CeilingY = 386;
        var random = Rnd(seed);
        for (; count > 0; count--)
        {
            // Each speck of light has four random numbers. They are the same in each frame, because the sequence starts with the same seed.
            float column = random.Next(), speed = random.Next(), sizeShare = random.Next(), start = random.Next();
            // After 800 design pixels, a speck begins again at the ceiling.
            var fallen = ((120 + 160 * speed) * SecondsInPanel + 800 * start) % 800;
            var size = 4 + 5 * sizeShare;
            Rect(CrackMiddleX + SpreadWidth * (column - 0.5f), CeilingY + fallen, size, size, Hex("#d6a8ff").WithAlpha(0.9f * opacity * (1 - fallen / 800)));
        }
    }

    /// <summary>Draws the hole in the ceiling: it is full of stars, and two eyes look out of it.</summary>
    protected void Hole()
    {
        Rect(PictureLeft, PictureTop, PictureWidth, PictureHeight, Hex("#1c0f0c"));
        VGrad(PictureLeft, 796, PictureWidth, 430, Hex("#1c0f0c"), Hex("#3a1a14"));
        // The dark rim of the hole, and the purple sky in it with a pink and a blue mist.
        Ellipse(375, 576, 330, 260, Hex("#120806"));
        Glow(375, 566, 380, 320, Purple, 0.45f + 0.05f * MathF.Sin(2 * SecondsInPanel));
        Ellipse(375, 566, 290, 220, Hex("#1a0b33"));
        Glow(435, 526, 220, 160, Hex("#ff7ad9"), 0.18f);
        Glow(295, 616, 200, 140, Hex("#5fb8ff"), 0.16f);
        // Each star has a random direction and distance from the centre of the hole.
        var random = Rnd(seed: 19);
        for (var i = 0; i < 46; i++)
        {
            float turn = MathF.Tau * random.Next(), distance = MathF.Sqrt(random.Next()), size = 2 + 4 * random.Next(), twinkleSpeed = 1.5f + 2 * random.Next();
            Rect(375 + 270 * distance * MathF.Cos(turn), 566 + 200 * distance * MathF.Sin(turn), size, size,
                Color.White.WithAlpha(0.4f + 0.6f * MathF.Abs(MathF.Sin(twinkleSpeed * SecondsInPanel + i))));
        }
        DrawConstellation(Clamp((SecondsInPanel - 3) / 2));
        Sparkles(count: 10, seed: 23, 375, 566, spread: 240, rise: 180, Hex("#e8d4ff"));
        Falling(count: 16, seed: 41, opacity: 1);
        DrawEyesInHole();
    }

    /// <summary>Draws two eyes that look out of the hole. They appear after 0.4 seconds and blink now and then.</summary>
    private void DrawEyesInHole()
    {
        var eyeOpacity = Ease((SecondsInPanel - 0.4f) / 0.8f);
        if (eyeOpacity <= 0) return;
        var y = 516 + 3 * MathF.Sin(1.3f * SecondsInPanel);
        // From 1.9 seconds on, the eyes blink every 2.2 seconds.
        var isBlinking = SecondsInPanel > 1.9f && (SecondsInPanel - 1.9f) % 2.2f < 0.14f;
        var openness = isBlinking ? 0.1f : 1;
        foreach (var x in (ReadOnlySpan<float>)[415, 475])
        {
            Glow(x, y, 60, 46, Hex("#ffd86a"), 0.5f * eyeOpacity);
            Ellipse(x, y, 16, 11 * eyeOpacity * openness, Hex("#fff3b0").WithAlpha(eyeOpacity));
            if (openness > 0.5f) Ellipse(x, y + 4, 6, 6 * eyeOpacity, Hex("#2a1640").WithAlpha(eyeOpacity));
        }
    }

    /// <summary>Draws all companions. They stand in two rows and hop, but don't attack.</summary>
    /// <param name="y">Position of the feet in the back row.</param>
    protected void Companions(float y, float pixelSize)
    {
        const int EmptyRowsBelowFeet = 6; // Rows of art pixels in each sprite
        for (var i = 0; i < CompanionNames.Length; i++)
        {
            var found = PixelPets.FrameFor(CompanionNames[i], secondsSinceAttack: 99, isWalking: false, timeWalked: default, new(SecondsInPanel), seed: i);
            if (found is not { } frame) continue;
            // Every second companion stands in the front row, between two others.
            const int FirstX = 103, Spacing = 125, FrontRowShift = 62;
            var (column, row) = (i / 2, i % 2);
            float x = FirstX + Spacing * column + FrontRowShift * row, footY = y + 90 * row, width = pixelSize * PixelPets.Width(CompanionNames[i]);
            Ellipse(x, footY + 2, 0.38f * width, 0.12f * width, Color.Black.WithAlpha(0.3f));
            var (w, h) = (pixelSize * frame.Area.Width, pixelSize * frame.Area.Height);
            var hop = 6 * MathF.Abs(MathF.Sin(5 * SecondsInPanel + i));
            var heightAboveGround = (PixelPets.Floats(CompanionNames[i]) ? 3 * pixelSize : 0) + hop;
            var centerY = footY - heightAboveGround + EmptyRowsBelowFeet * pixelSize - h / 2;
            Quad(frame, x, centerY, w, h, Color.White);
        }
    }

    private static readonly string[] FireFrames = [.. Enumerable.Range(0, 6).Select(i => "comic-fire/" + i)];
    private static readonly string[] RoofFrontSpriteNames = ["story-roof-front-0", "story-roof-front-1", "story-roof-front-2"];
    private static readonly string[] RoofGlowSpriteNames = ["story-roof-glow-0", "story-roof-glow-1", "story-roof-glow-2"];
    /// <summary>Points of a constellation in the shape of the great lamp. Whoever looks out of the hole has taken the lamp's light.</summary>
    private static readonly Vector2[] StarOffsetsFormingLamp =
        [new(-48, -52), new(-20, -36), new(20, -36), new(48, -52), new(46, 8), new(22, 36), new(0, 56), new(-22, 36), new(-46, 8)];

    private void DrawConstellation(float visibleShare)
    {
        if (visibleShare <= 0) return;
        var centre = new Vector2(265, 600);
        for (var i = 0; i < StarOffsetsFormingLamp.Length; i++)
        {
            // The lines appear one after another.
            var drawnShare = Clamp(visibleShare * StarOffsetsFormingLamp.Length - i);
            var (from, to) = (centre + StarOffsetsFormingLamp[i], centre + StarOffsetsFormingLamp[(i + 1) % StarOffsetsFormingLamp.Length]);
            DrawLine(from, Vector2.Lerp(from, to, drawnShare), 2, Hex("#a9c4ff").WithAlpha(0.6f));
            Ellipse(from.X, from.Y, 4, 4, Hex("#fff3d0").WithAlpha(drawnShare));
        }
        Glow(centre.X, centre.Y, 46, 46, Hex("#ffd86a"), 0.7f * visibleShare);
    }

    private void DrawFloor(string place, bool hasBackWall)
    {
        if (FindSprite("story-floor-" + place) is { } tile)
        {
            // Fill the picture with 8 rows of 5 tiles, from its upper left corner. The tiles overlap by half a pixel.
            for (var row = 0; row < 8; row++)
                for (var column = 0; column < 5; column++)
                    Quad(tile, PictureLeft + 138.8f * (column + 0.5f), PictureTop + 141.25f * (row + 0.5f), 139.3f, 141.75f, Color.White);
            VGradTop(PictureLeft, PictureTop, PictureWidth, 520, Hex("#0d1a12").WithAlpha(place == "camp" ? 0.75f : 0.55f));
        }
        else Rect(PictureLeft, PictureTop, PictureWidth, PictureHeight, Hex("#2c4a38"));
        // The back wall covers the upper part of the floor.
        if (!hasBackWall || FindSprite("comic-lair-" + place) is not { } backWall) return;
        var height = backWall.Size.Y * PxPerWorldUnit;
        Quad(backWall, MidX, PictureTop + height / 2, PictureWidth, height, Color.White);
    }

    private void DrawCracks(float crackOpenShare)
    {
        // A purple glow, the dark hole with ten stars in it, and cracks. The hole's centre (cx, cy) is on the front edge of the ceiling.
        const float cx = 375, cy = 375.707f;
        Glow(cx, cy - 10, 300 * crackOpenShare, 200 * crackOpenShare, Purple, 0.55f * crackOpenShare);
        Ellipse(cx, cy, 110 * crackOpenShare, 40 * crackOpenShare, Hex("#1a0b33"));
        var random = Rnd(seed: 5);
        for (var i = 0; i < 10; i++)
            Rect(cx + 180 * crackOpenShare * (random.Next() - 0.5f), cy + 60 * crackOpenShare * (random.Next() - 0.5f), 4, 4,
                Color.White.WithAlpha((0.5f + 0.5f * MathF.Sin(4 * SecondsInPanel + i)) * crackOpenShare));
        // Six jagged cracks run outwards from the hole.
        random = Rnd(seed: 13);
        for (var i = 0; i < 6; i++)
        {
            var from = new Vector2(cx, cy);
            var lean = 0.5f * (random.Next() - 0.5f);
            for (var step = 0; step < 4; step++)
            {
                var length = (26 + 30 * random.Next()) * crackOpenShare;
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / 6 + lean + 1.2f * (random.Next() - 0.5f));
                var to = from + length * new Vector2(cos, -0.8f * sin);
                DrawLine(from, to, 5, Hex("#e8d4ff").WithAlpha(crackOpenShare));
                from = to;
            }
        }
    }

    /// <param name="dustOpacity">How dusty the ball is, 0 to 1. The dust hides what the ball shows.</param>
    private void DrawCrystalBall(float dustOpacity)
    {
        const float cx = 278, cy = 736, r = 140;
        // The stand with its shadow, then the ball.
        Ellipse(cx, cy + 1.14f * r, 0.78f * r, 0.2f * r, Hex("#1a1030").WithAlpha(0.6f));
        Rect(cx - 0.5f * r, cy + 0.78f * r, r, 0.3f * r, Hex("#6a4a2e"));
        Rect(cx - 0.62f * r, cy + 1.02f * r, 1.24f * r, 0.16f * r, Hex("#4e3420"));
        Rect(cx - 0.62f * r, cy + 1.02f * r, 1.24f * r, 4, Hex("#8a6440"));
        Glow(cx, cy, 1.5f * r, 1.5f * r, Hex("#7fd8ff"), 0.35f + 0.05f * MathF.Sin(3 * SecondsInPanel));
        Ellipse(cx, cy, r + 6, r + 6, Hex("#4a2a3c"));
        Ellipse(cx, cy, r, r, Hex("#1d3a5a"));
        Ellipse(cx, cy + 0.25f * r, 0.9f * r, 0.7f * r, Hex("#2c5a7a"));
        // The ball shows the hero and his reward. In the story of the slime king, it shows a puddle of slime instead of the reward.
        Hero(283, 816, size: 150, mood: Mood.Glad);
        if (episode == "slime") Ellipse(223, 810, 34, 9, Hex("#7fd0a8").WithAlpha(0.9f));
        else Quad(Reward, 214, 790, 54, 54, Color.White);
        Ellipse(cx, cy, r, r, Hex("#bfe8ff").WithAlpha(0.18f));
        if (dustOpacity > 0)
        {
            Ellipse(cx, cy, r, r, Hex("#8a8090").WithAlpha(0.85f * dustOpacity));
            var random = Rnd(seed: 31);
            for (var i = 0; i < 14; i++)
                Rect(cx + 1.3f * r * (random.Next() - 0.5f), cy + 1.3f * r * (random.Next() - 0.5f), 6, 6, Hex("#5a5060").WithAlpha(dustOpacity));
        }
        // Reflections on the glass.
        Ellipse(cx - 0.38f * r, cy - 0.52f * r, 0.2f * r, 0.12f * r, Color.White.WithAlpha(0.75f));
        Ellipse(cx + 0.62f * r, cy + 0.3f * r, 0.07f * r, 0.07f * r, Color.White.WithAlpha(0.5f));
    }
}
