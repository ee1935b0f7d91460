using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Light;

// The fog over what was never seen: a texture of one pixel for each cell around the hero.
public sealed partial class FieldDarkness
{
    /// <summary>Pixels along each side.</summary>
    private const int Win = 56;

    /// <summary>The texture moves in steps of so many cells.</summary>
    private const int FogStep = 8;

    /// <summary>The fog lies on the tops of the walls.</summary>
    private const float WallHeight = GameUnits.WallHeight;

    private const float FogUpdateInterval = 0.12f;
    private const float FogBlurSigma = 0.5f;
    private const int FogBlurRadius = 2;

    private static readonly Pixel FogColor = new(6, 4, 8);
    private static readonly float[] FogKernel = MakeKernel(FogBlurSigma, FogBlurRadius);

    private readonly float[] fogAlpha = new float[Win * Win], blurredFogRows = new float[Win * Win];
    private readonly Texture fogTexture = new(Win, Win, "FieldFog");
    private CellPos fogCorner = new(int.MinValue / 2, 0);
    private bool isFogOutdated = true, isGateCutscene;
    private float fogUpdateDelay;
    private FieldLairs.Lair? fogLair;

    internal Rect FogArea => new(fogCorner.X, fogCorner.Y + WallHeight, Win, Win);

    /// <summary>How thick the fog over a cell is, up to 255.</summary>
    internal int GetFogAlpha(int x, int y) => fogTexture[x - fogCorner.X, y - fogCorner.Y].A;

    /// <summary>Whether a fight in this lair shows the cell, seen or not.</summary>
    internal static bool FightFogFree(FieldLairs.Lair lair, int x, int y) =>
        x >= lair.X - 7 && x <= lair.X + 7 && y >= lair.Y - 8 && y <= lair.Y + 13;

    /// <summary>Weights that sum up to 1.</summary>
    internal static float[] MakeKernel(float sigma, int radius)
    {
        var weights = new float[2 * radius + 1];
        for (var i = -radius; i <= radius; i++) weights[i + radius] = MathF.Exp(-i * i / (2 * sigma * sigma));
        var sum = weights.Sum();
        return Array.ConvertAll(weights, w => w / sum);
    }

    private void UpdateFog()
    {
        var hero = field.Hero!.Object.WorldPosition;
        var at = new CellPos(SnapToFogStep(hero.X), SnapToFogStep(hero.Y));
        var fight = BossFight.Instance is { Awake: true } now ? now.Lair : null;
        fogUpdateDelay -= Clock.Delta;
        if (at == fogCorner && fight == fogLair && (!isFogOutdated || fogUpdateDelay > 0)) return;
        // After a jump he opens his eyes in the dark: what he sees there must not wait.
        var jumped = Math.Max(Math.Abs(at.X - fogCorner.X), Math.Abs(at.Y - fogCorner.Y)) > FogStep;
        fogCorner = at;
        fogLair = fight;
        isFogOutdated = false;
        fogUpdateDelay = jumped ? 0 : FogUpdateInterval;

        for (var i = 0; i < Win * Win; i++) fogAlpha[i] = IsFogFree(at.X + i % Win, at.Y + i / Win) ? 0 : 255;
        BlurFog();
        var pixels = fogTexture.Pixels;
        for (var i = 0; i < Win * Win; i++) pixels[i] = FogColor with { A = (byte)(fogAlpha[i] + 0.5f) };
        fogTexture.MarkChanged();
    }

    private static int SnapToFogStep(float heroCoordinate) => (int)MathF.Floor((heroCoordinate - Win / 2) / FogStep) * FogStep;

    private bool IsFogFree(int x, int y) =>
        fogLair != null && FightFogFree(fogLair, x, y)
        || isGateCutscene && field.Shrines!.CutFogFree(x, y)
        || field.Sight!.ShowAt(x, y);

    // Along the rows, then along the columns; the edge cells go on beyond the edge.
    private void BlurFog()
    {
        Blur(fogAlpha, blurredFogRows, 1, Win);
        Blur(blurredFogRows, fogAlpha, Win, 1);
    }

    private static void Blur(float[] from, float[] to, int step, int line)
    {
        for (var start = 0; start < Win; start++)
        {
            for (var i = 0; i < Win; i++)
            {
                var sum = 0f;
                for (var k = -FogBlurRadius; k <= FogBlurRadius; k++)
                    sum += FogKernel[k + FogBlurRadius] * from[start * line + Math.Clamp(i + k, 0, Win - 1) * step];
                to[start * line + i * step] = sum;
            }
        }
    }
}
