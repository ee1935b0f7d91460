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
    private const float Cap = GameUnits.WallHeight;

    private const float FogPause = 0.12f;
    private const float FogBlurSigma = 0.5f;
    private const int FogBlurR = 2;

    private static readonly Pixel FogCol = new(6, 4, 8);
    private static readonly float[] FogKernel = MakeKernel(FogBlurSigma, FogBlurR);

    private readonly float[] fogA = new float[Win * Win], fogTmp = new float[Win * Win];
    private readonly Texture fogTex = new(Win, Win, "FieldFog");
    private CellPos fogAt = new(int.MinValue / 2, 0);
    private bool fogDirty = true, fogCut;
    private float fogT;
    private FieldLairs.Lair? fogFight;

    internal Rect FogArea => new(fogAt.X, fogAt.Y + Cap, Win, Win);

    /// <summary>How thick the fog over a cell is, up to 255.</summary>
    internal int FogOver(int x, int y) => fogTex[x - fogAt.X, y - fogAt.Y].A;

    /// <summary>Whether a fight in this lair shows the cell, seen or not.</summary>
    internal static bool FightFogFree(FieldLairs.Lair lair, int x, int y) =>
        x >= lair.X - 7 && x <= lair.X + 7 && y >= lair.Y - 8 && y <= lair.Y + 13;

    /// <summary>Weights that sum up to 1.</summary>
    internal static float[] MakeKernel(float sigma, int r)
    {
        var weights = new float[2 * r + 1];
        for (var i = -r; i <= r; i++) weights[i + r] = MathF.Exp(-i * i / (2 * sigma * sigma));
        var sum = weights.Sum();
        return Array.ConvertAll(weights, w => w / sum);
    }

    private void UpdateFog()
    {
        var hero = field.Hero!.Object.WorldPosition;
        var at = new CellPos(Snap(hero.X), Snap(hero.Y));
        var fight = BossFight.Instance is { Awake: true } now ? now.Lair : null;
        fogT -= Clock.Delta;
        if (at == fogAt && fight == fogFight && (!fogDirty || fogT > 0)) return;
        // After a jump he opens his eyes in the dark: what he sees there must not wait.
        var jumped = Math.Max(Math.Abs(at.X - fogAt.X), Math.Abs(at.Y - fogAt.Y)) > FogStep;
        fogAt = at;
        fogFight = fight;
        fogDirty = false;
        fogT = jumped ? 0 : FogPause;

        for (var i = 0; i < Win * Win; i++) fogA[i] = IsClear(at.X + i % Win, at.Y + i / Win) ? 0 : 255;
        BlurFog();
        var pixels = fogTex.Pixels;
        for (var i = 0; i < Win * Win; i++) pixels[i] = FogCol with { A = (byte)(fogA[i] + 0.5f) };
        fogTex.MarkChanged();
    }

    private static int Snap(float x) => (int)MathF.Floor((x - Win / 2) / FogStep) * FogStep;

    private bool IsClear(int x, int y) =>
        fogFight != null && FightFogFree(fogFight, x, y)
        || fogCut && field.Shrines!.CutFogFree(x, y)
        || field.Sight!.ShowAt(x, y);

    // Along the rows, then along the columns; the edge cells go on beyond the edge.
    private void BlurFog()
    {
        Blur(fogA, fogTmp, 1, Win);
        Blur(fogTmp, fogA, Win, 1);
    }

    private static void Blur(float[] from, float[] to, int step, int line)
    {
        for (var start = 0; start < Win; start++)
        {
            for (var i = 0; i < Win; i++)
            {
                var sum = 0f;
                for (var k = -FogBlurR; k <= FogBlurR; k++)
                    sum += FogKernel[k + FogBlurR] * from[start * line + Math.Clamp(i + k, 0, Win - 1) * step];
                to[start * line + i * step] = sum;
            }
        }
    }
}
