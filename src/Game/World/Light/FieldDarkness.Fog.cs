using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Light;

// The fog over everything that the hero never saw. It is a texture with one pixel for each cell around him.
public sealed partial class FieldDarkness
{
    private const int FogSizeCells = 56;

    /// <summary>The texture follows the hero in steps of this many cells.</summary>
    private const int FogMoveStepCells = 8;

    /// <summary>Height of the fog above the ground. It lies on the tops of the walls.</summary>
    private const float WallHeightCells = GameUnits.WallHeightCells;

    private const float SecondsBetweenFogUpdates = 0.12f;
    private const float FogBlurSigmaCells = 0.5f;
    private const int FogBlurRadiusCells = 2;

    private static readonly Pixel FogColor = new(6, 4, 8);
    private static readonly float[] FogKernel = MakeKernel(FogBlurSigmaCells, FogBlurRadiusCells);

    private readonly float[] fogAlpha = new float[FogSizeCells * FogSizeCells], blurredFogRows = new float[FogSizeCells * FogSizeCells];
    private readonly Texture fogTexture = new(FogSizeCells, FogSizeCells, "FieldFog");
    private CellPos fogCorner = new(int.MinValue / 2, 0); // far away, so that the first update counts as a teleport
    private bool isFogOutdated = true, isGateCutscene;
    private float secondsUntilFogUpdate;
    private FieldLairs.Lair? fogFreeLair;

    internal Rect FogArea => new(fogCorner.X, fogCorner.Y + WallHeightCells, FogSizeCells, FogSizeCells);

    /// <summary>Returns the opacity of the fog over a cell, 0 to 255.</summary>
    internal int GetFogAlpha(int x, int y) => fogTexture[x - fogCorner.X, y - fogCorner.Y].A;

    /// <summary>Whether a fight in this lair reveals the cell, even if the hero never saw it.</summary>
    internal static bool FightFogFree(FieldLairs.Lair lair, int x, int y) => x >= lair.X - 7 && x <= lair.X + 7 && y >= lair.Y - 8 && y <= lair.Y + 13;

    /// <summary>Returns the weights of a Gaussian blur. Their sum is 1.</summary>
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
        var corner = new CellPos(SnapToFogStep(hero.X), SnapToFogStep(hero.Y));
        var lair = BossFight.Instance is { Awake: true } fight ? fight.Lair : null;
        secondsUntilFogUpdate -= Clock.DeltaSeconds;
        var hasMoved = corner != fogCorner || lair != fogFreeLair;
        var isUpdateDue = isFogOutdated && secondsUntilFogUpdate <= 0;
        if (!hasMoved && !isUpdateDue) return;
        // After a teleport, the hero's new surroundings aren't marked as seen yet. So the next update must come without the usual delay.
        var wasTeleported = Math.Max(Math.Abs(corner.X - fogCorner.X), Math.Abs(corner.Y - fogCorner.Y)) > FogMoveStepCells;
        fogCorner = corner;
        fogFreeLair = lair;
        isFogOutdated = false;
        secondsUntilFogUpdate = wasTeleported ? 0 : SecondsBetweenFogUpdates;

        for (var i = 0; i < FogSizeCells * FogSizeCells; i++) fogAlpha[i] = IsFogFree(corner.X + i % FogSizeCells, corner.Y + i / FogSizeCells) ? 0 : 255;
        BlurFog();
        var pixels = fogTexture.Pixels;
        for (var i = 0; i < FogSizeCells * FogSizeCells; i++) pixels[i] = FogColor with { A = (byte)(fogAlpha[i] + 0.5f) };
        fogTexture.MarkChanged();
    }

    private static int SnapToFogStep(float heroCoordinate) => (int)MathF.Floor((heroCoordinate - FogSizeCells / 2) / FogMoveStepCells) * FogMoveStepCells;

    private bool IsFogFree(int x, int y) =>
        fogFreeLair != null && FightFogFree(fogFreeLair, x, y)
        || isGateCutscene && field.Shrines!.CutFogFree(x, y)
        || field.Sight!.ShowAt(x, y);

    private void BlurFog()
    {
        Blur(fogAlpha, blurredFogRows, step: 1, FogSizeCells);
        Blur(blurredFogRows, fogAlpha, FogSizeCells, lineStep: 1);
    }

    private static void Blur(float[] source, float[] target, int step, int lineStep)
    {
        // The lines are the rows of cells in one call, and the columns in another. In the array, step leads to the next value of a line, and lineStep to the
        // next line. Beyond its ends, a line continues with its outermost value.
        for (var line = 0; line < FogSizeCells; line++)
        {
            for (var i = 0; i < FogSizeCells; i++)
            {
                var sum = 0f;
                for (var k = -FogBlurRadiusCells; k <= FogBlurRadiusCells; k++)
                    sum += FogKernel[k + FogBlurRadiusCells] * source[line * lineStep + Math.Clamp(i + k, 0, FogSizeCells - 1) * step];
                target[line * lineStep + i * step] = sum;
            }
        }
    }
}
