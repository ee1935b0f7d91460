using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.Monsters.Attacks;

namespace Lampwarren.Game.Monsters.View;

/// <summary>The sprites of a monster, and how it moves and attacks. Lengths are those of a normal monster; elites are larger.</summary>
public sealed class PixelMobArt
{
    /// <summary>Size of an art pixel, which is called a dot in names. In design pixels.</summary>
    public const float DotHtmlPx = 5;
    /// <summary>Size of an art pixel in world units.</summary>
    public const float DotUnits = DotHtmlPx / GameUnits.HtmlCellPx;
    public const float EliteScale = 1.6f;

    private const float MaxFlyHeightCells = 50 / GameUnits.HtmlCellPx;

    public string key = "";
    public Sprite? illustratedBody, illustratedMove, illustratedWindup, illustratedAttack;
    /// <summary>For monsters that dig: the heap of earth, the part of it that is in front of the body, and the head that looks out of it.</summary>
    public Sprite? illustratedMound, illustratedMoundFront, illustratedPeek;
    /// <summary>Where an elite wears its crown, above the feet: X while it stands, Y while it moves, Z while it winds up, W while it attacks.</summary>
    public Vector4 crownHeightByPose;
    /// <summary>Horizontal distance between the crown and the middle of the body.</summary>
    public float crownX;
    /// <summary>Whether the body rolls like a wheel during a charge.</summary>
    public bool illustratedRoll;
    public float illustratedHeight;
    public int widthDots = 14;
    public int bodyDots = 12;
    public bool fly;
    /// <summary>Selects the attack of a <see cref="Brains.RangedBrain"/>.</summary>
    public string attack = "";
    /// <summary>Seconds of warning before an attack.</summary>
    public float tell = 0.55f;
    /// <summary>True for monsters that never leave their place.</summary>
    public bool still;
    public PixelShotArt? shot;
    /// <summary>Seconds for which the hero's feet stick to the ground when the shot hits him.</summary>
    public float shotSlow;
    /// <summary>Number of walls from which the shot bounces off.</summary>
    public int shotBounce;
    public float lobHeightDots = 30;
    public float lobDuration = 0.8f;
    public bool lobBig;
    public Color[] lobDust = [];
    /// <summary>Direction in which the sprites look: 1 right, −1 left. 0 for sprites that are never mirrored.</summary>
    public int face = 1;

    /// <summary>Height of the sprite, which can be higher than the body.</summary>
    public float SpriteHeightCells => MathF.Max(BodyHeightCells, illustratedHeight);

    private float BodyHeightCells => bodyDots * DotUnits;

    public float Height(bool elite) => GetScale(elite) * ((fly ? 10 : 0) + bodyDots) * DotUnits;

    /// <summary>Largest height above the ground that the top of the sprite reaches, also while the monster flies. In cells.</summary>
    public float VisualHeight(bool elite) => GetScale(elite) * (SpriteHeightCells + (fly ? MaxFlyHeightCells : 0));

    /// <summary>Height above the ground at which shots begin.</summary>
    public float LaunchZ(bool elite) => GetScale(elite) * (bodyDots * 0.55f + (fly ? 9 : 0)) * DotUnits;

    /// <summary>Returns the height of the crown that an elite wears, for one of its sprites.</summary>
    public float CrownHeight(Sprite? pose)
    {
        var (standing, moving, windingUp, attacking) = (crownHeightByPose.X, crownHeightByPose.Y, crownHeightByPose.Z, crownHeightByPose.W);
        var height = standing;
        if (pose != null && pose != illustratedBody)
        {
            if (pose == illustratedMove) height = moving;
            else if (pose == illustratedWindup) height = windingUp;
            else if (pose == illustratedAttack) height = attacking;
        }
        return height > 0 ? height : BodyHeightCells;
    }

    private static float GetScale(bool elite) => elite ? EliteScale : 1;
}
