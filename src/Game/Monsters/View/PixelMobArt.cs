using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.Monsters.Attacks;

namespace Lampwarren.Game.Monsters.View;

/// <summary>The pictures of a monster and how they are used. Lengths are those before an elite is enlarged.</summary>
public sealed class PixelMobArt
{
    /// <summary>In <see cref="bodyDots"/> and <see cref="widthDots"/> a dot is five design pixels.</summary>
    public const float DotHtmlPx = 5, DotUnits = DotHtmlPx / GameUnits.HtmlCellPx;
    public const float EliteScale = 1.6f;

    private const float FlyHeight = 50 / GameUnits.HtmlCellPx;

    public string key = "";
    public Sprite? illustratedBody, illustratedMove, illustratedWindup, illustratedAttack;
    /// <summary>The heap of earth it digs up, the part of it before the body, and its head looking out.</summary>
    public Sprite? illustratedMound, illustratedMoundFront, illustratedPeek;
    /// <summary>Standing, moving, drawing back, attacking.</summary>
    public Vector4 crownHeightByPose;
    public float crownX;
    /// <summary>It rolls like a wheel while it charges.</summary>
    public bool illustratedRoll;
    public float illustratedHeight;
    /// <summary>Of its shadow.</summary>
    public int widthDots = 14;
    public int bodyDots = 12;
    public bool fly;
    /// <summary>The word that says how it attacks.</summary>
    public string attack = "";
    /// <summary>Seconds from drawing back to the attack.</summary>
    public float tell = 0.55f;
    /// <summary>It never leaves its place.</summary>
    public bool still;
    /// <summary>What it throws, how long the feet of the hit stick, and how many walls it springs back from.</summary>
    public PixelShotArt? shot;
    public float shotSlow;
    public int shotBounce;
    /// <summary>Of throws in an arc.</summary>
    public float lobHeightDots = 30, lobDuration = 0.8f;
    public bool lobBig;
    public Color[] lobDust = [];
    /// <summary>Where the pictures look: 1 right, −1 left, 0 for those that are never mirrored.</summary>
    public int face = 1;

    private float BodyHeight => bodyDots * DotUnits;

    public float Height(bool elite) => GetScale(elite) * ((fly ? 10 : 0) + bodyDots) * DotUnits;

    /// <summary>Up to the top of the picture.</summary>
    public float VisualHeight(bool elite) => GetScale(elite) * (MathF.Max(BodyHeight, illustratedHeight) + (fly ? FlyHeight : 0));

    /// <summary>Where shots leave it.</summary>
    public float LaunchZ(bool elite) => GetScale(elite) * (bodyDots * 0.55f + (fly ? 9 : 0)) * DotUnits;

    /// <summary>Where the crown rests on this picture.</summary>
    public float CrownHeight(Sprite? pose)
    {
        var height = pose == null || pose == illustratedBody ? crownHeightByPose.X
            : pose == illustratedMove ? crownHeightByPose.Y
            : pose == illustratedWindup ? crownHeightByPose.Z
            : pose == illustratedAttack ? crownHeightByPose.W : crownHeightByPose.X;
        return height > 0 ? height : BodyHeight;
    }

    private static float GetScale(bool elite) => elite ? EliteScale : 1;
}
