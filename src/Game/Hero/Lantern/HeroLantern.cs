using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Pets;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Light;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>Shows the worn lantern. It floats behind the hero's shoulder, follows him with a delay, and lights the ground around him.</summary>
public sealed class HeroLantern : Component
{
    private const float FollowRatePerSecond = 5.5f;
    private const float LeanFollowRatePerSecond = 10;
    /// <summary>A moving lamp leans by LeanDegreesPerSpeed times its speed in cells per second, but never by more than MaxLeanDegrees.</summary>
    private const float LeanDegreesPerSpeed = 6, MaxLeanDegrees = 20;
    private static readonly Vector2 ShoulderOffset = new(0.3f, 1.6f);

    private const float GroundLightRadiusCells = 2.1f, GroundLightAlpha = 0.5f, GroundLightOffsetY = 0.25f;
    /// <summary>Position of the light's centre between the hero's feet (0) and the lamp (1).</summary>
    private const float LightShiftTowardsLampShare = 0.4f;
    private const float PaleGroundLightAlpha = 0.3f, MinChannelOfPaleColor = 0.6f;
    private static readonly Color WarmLight = Color.Parse("#ffb860");

    /// <summary>Brighter light would hide warnings of hazards: ice is nearly white, and in hell, both the ground and the warnings are red.</summary>
    private const float BrightnessOnIce = 0.25f, BrightnessInHell = 0.4f;
    private const float BrightnessFadeRatePerSecond = 6;
    private const float CampfireLightRadiusCells = 5;

    private HeroAnimator? animator;
    private HeroHealth? health;
    private HeroOverhead? barsAboveHead;
    private FloatingLamp? lamp;
    private MeshView? groundLight;
    private string? shownLanternId;
    private Vector2 position;
    private bool hasPosition;
    private float lampSpeedX, brightness = 1;
    private Instant animationTime;
    private Color groundLightColor;

    public static float Size => FloatingLamp.LongerSideCells;

    /// <summary>Distance by which the lantern floats higher than usual, so that it doesn't cover the bars over the hero's head.</summary>
    public float CellsAboveShoulder { get; private set; }

    /// <summary>The position behind the hero's shoulder where the lantern floats when he stands still.</summary>
    public Vector2 Slot => Object.WorldPosition + ShoulderOffset * new Vector2(-(animator?.Side ?? 1), 1);

    private Vector2 PositionAboveShoulder => Slot + new Vector2(0, CellsAboveShoulder);

    protected override void OnCreated()
    {
        animator = Object.GetInSelfOrChildren<HeroAnimator>();
        health = Object.Get<HeroHealth>();
        Object.Require<HeroController>().TeleportedByOffset += _ => hasPosition = false;
    }

    protected override void OnLateUpdate()
    {
        lamp ??= new FloatingLamp(GameField.Instance?.UnitRoot, "Lantern");
        groundLight ??= GroundLight.Create(GameField.Instance?.UnitRoot, GroundLightRadiusCells);
        ShowWornLantern(lamp);
        // HeroPets.Hidden is true while a cutscene hides everything around the hero.
        lamp.IsVisible = !HeroPets.Hidden && health is not { IsDown: true };
        groundLight.IsEnabled = lamp.IsVisible;
        if (!lamp.IsVisible) hasPosition = false;
        else if (!hasPosition || !GameField.Frozen) MoveLampAndLight(lamp);
    }

    protected override void OnDestroyed()
    {
        lamp?.Destroy();
        groundLight?.Object.Destroy();
    }

    private void ShowWornLantern(FloatingLamp lamp)
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        var worn = LanternBalance.Worn;
        if (worn?.Id == shownLanternId) return;
        shownLanternId = worn?.Id;
        var light = worn?.Color ?? default;
        // Pale light would hide snow, the warnings of hazards and the hero's feet, so pale lamps light the ground with a warm colour.
        var paleness = GetPaleness(light);
        groundLightColor = Color.Lerp(light, WarmLight, paleness).WithAlpha(float.Lerp(GroundLightAlpha, PaleGroundLightAlpha, paleness));
        lamp.SetSprite(worn == null ? null : HeroGearTable.GetLanternSprite(worn.Art), light);
    }

    /// <summary>Returns 0 for a strong colour, such as that of the warm light, and 1 for a pale one.</summary>
    private static float GetPaleness(Color color)
    {
        // A pale colour has much of all three channels, so look at the weakest one. In the warm light, that is blue.
        var weakestChannel = MathF.Min(color.R, MathF.Min(color.G, color.B));
        return Math.Clamp((weakestChannel - WarmLight.B) / (MinChannelOfPaleColor - WarmLight.B), 0, 1);
    }

    private void MoveLampAndLight(FloatingLamp lamp)
    {
        var dt = Clock.DeltaSeconds;
        animationTime += dt;
        var feet = Object.WorldPosition;
        if (!hasPosition) (position, hasPosition, brightness) = (PositionAboveShoulder, true, GetBrightnessAt(feet));
        MoveLamp(lamp, dt);
        UpdateGroundLight(feet, dt);
    }

    private void MoveLamp(FloatingLamp lamp, float dt)
    {
        var previousX = position.X;
        var followShare = GetFollowShare(dt, FollowRatePerSecond);
        barsAboveHead ??= Object.Get<HeroOverhead>();
        var barsHeight = barsAboveHead?.BarsAndMessageHeightCells ?? 0;
        CellsAboveShoulder += followShare * (barsHeight - CellsAboveShoulder);
        position = Vector2.Lerp(position, PositionAboveShoulder, followShare);
        // Smooth the speed, so that the lamp doesn't tremble when the hero stops.
        var newSpeedX = (position.X - previousX) / MathF.Max(dt, 0.0001f);
        lampSpeedX += GetFollowShare(dt, LeanFollowRatePerSecond) * (newSpeedX - lampSpeedX);
        lamp.MoveTo(position, animationTime, Math.Clamp(LeanDegreesPerSpeed * lampSpeedX, -MaxLeanDegrees, MaxLeanDegrees));
    }

    private void UpdateGroundLight(Vector2 feet, float dt)
    {
        groundLight!.Object.WorldPosition = new Vector2(feet.X + LightShiftTowardsLampShare * (position.X - feet.X), feet.Y + GroundLightOffsetY);
        brightness += GetFollowShare(dt, BrightnessFadeRatePerSecond) * (GetBrightnessAt(feet) - brightness);
        // Weaken the light beside the campfire, because the fire lights the ground there.
        var campfireFactor = Math.Clamp(Vector2.Distance(feet, CampSite.FireAt) / CampfireLightRadiusCells, 0.3f, 1);
        groundLight.Color = groundLightColor.Fade(campfireFactor * brightness * (0.95f + 0.05f * animationTime.GetWave(3)));
    }

    /// <summary>For smooth changes: returns which share of the gap between a value and its goal is closed in this frame.</summary>
    private static float GetFollowShare(float dt, float rate) => 1 - MathF.Exp(-dt * rate);

    private static float GetBrightnessAt(Vector2 position)
    {
        if (IsNearIce(position)) return BrightnessOnIce;
        return GameField.Instance?.Region.Id == RegionId.Hell ? BrightnessInHell : 1;
    }

    private static bool IsNearIce(Vector2 position)
    {
        if (GameField.Instance?.World is not { } world) return false;
        var (x, y) = CellPos.FromPoint(position);
        return IsIce(x, y) || IsIce(x - 1, y) || IsIce(x + 1, y) || IsIce(x, y - 1) || IsIce(x, y + 1);

        bool IsIce(int cellX, int cellY) => world.Get(cellX, cellY) is { IsSolid: false, FloorKind: FloorKind.Ice };
    }
}
