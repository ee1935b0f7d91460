using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Field.Loot;

namespace Lampwarren.Game.Hud;

/// <summary>
/// Lets icons of collected materials fly from the field to the bag button. An amount that is collected at once may have several icons. The
/// first one carries the whole amount, and the player gets it when this icon lands.
/// </summary>
public sealed class HudMatFly : UiElement
{
    /// <summary>Where the icons fly while there is no bag button, in design pixels from the lower left corner of the flight area.</summary>
    public static readonly Vector2 BagAt = new(62, 184);

    private const float IconSizePx = 34;
    /// <summary>An icon that is this close to the centre of the bag button has landed.</summary>
    private const float LandingDistancePx = 28;

    /// <summary>Seconds in which the icons burst apart before they fly to the bag.</summary>
    private const float BurstSec = 0.35f;

    private const int MaxIconsPerPickup = 3;

    /// <summary>When more icons than this are flying, each new amount gets only one.</summary>
    private const int FlyingIconSoftLimit = 40;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Instance = null);

    /// <summary>The area in which the icons fly. If it isn't set, this object's own area is used.</summary>
    public UiRect? area;

    private readonly List<FlyingIcon> flyingIcons = [];
    private readonly Stack<Image> unusedIcons = new();

    public static HudMatFly? Instance { get; private set; }

    private UiRect FlightArea => area ?? base.Area;

    /// <summary>Lets icons fly to the bag, because the hero has collected a material. Without a camera, the player gets it at once.</summary>
    /// <param name="amount">The collected amount. The bag already keeps room for it.</param>
    /// <param name="world">Position in the world where the icons start.</param>
    public void Launch(string key, int amount, Vector2 world)
    {
        if (Camera.Main is not { } camera)
        {
            FieldDrops.Instance?.Arrive(key, amount);
            return;
        }
        if (amount <= 0) return;
        FlightArea.TryGetLocalPoint(camera.WorldToScreen(world), out var from);
        var iconCount = flyingIcons.Count <= FlyingIconSoftLimit ? Math.Min(amount, MaxIconsPerPickup) : 1;
        for (var i = 0; i < iconCount; i++)
        {
            flyingIcons.Add(new FlyingIcon
            {
                Key = key,
                MaterialAmount = i == 0 ? amount : 0,
                IconPosition = from,
                Velocity = new Vector2(Rand.Visuals.NextFloat(-200, 200), Rand.Visuals.NextFloat(200, 450)),
                // A negative age delays the icon, so that not all of them start in the same frame.
                AgeSeconds = -Rand.Visuals.NextFloat(0, 0.12f),
                Icon = TakeIcon(key, from),
            });
        }
    }

    /// <summary>Lets all flying icons land at once, so that the player gets their materials.</summary>
    public void LandAll()
    {
        for (var i = flyingIcons.Count - 1; i >= 0; i--) LandIcon(i);
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnDisabled() => LandAll();

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }

    protected override void OnUpdate()
    {
        if (flyingIcons.Count == 0) return;
        var dt = Clock.UnscaledDeltaSeconds;
        // If there is no bag button, the icons fly to where it usually is.
        var bag = FieldHud.Instance?.BagButton is { } button ? button.GetRectIn(FlightArea).Center : FlightArea.LocalRect.Min + BagAt;
        for (var i = flyingIcons.Count - 1; i >= 0; i--)
        {
            var fly = flyingIcons[i];
            fly.AgeSeconds += dt;
            var hasStarted = fly.AgeSeconds >= 0;
            if (!hasStarted) continue;
            fly.Icon.Object.IsActive = true;
            if (fly.AgeSeconds < BurstSec)
            {
                fly.IconPosition += fly.Velocity * dt;
                // Gravity, in design pixels per second squared.
                fly.Velocity.Y -= 900 * dt;
            }
            else
            {
                var toBag = bag - fly.IconPosition;
                var distance = toBag.Length();
                if (distance < LandingDistancePx)
                {
                    LandIcon(i);
                    continue;
                }
                // The icon becomes faster on its way to the bag.
                fly.IconPosition += toBag / distance * MathF.Min(distance, dt * (900 + 3000 * (fly.AgeSeconds - BurstSec)));
            }
            SetIconPosition(fly.Icon, fly.IconPosition);
        }
    }

    private Image TakeIcon(string key, Vector2 at)
    {
        if (!unusedIcons.TryPop(out var icon))
        {
            icon = UiRect.Create("MatFly", FlightArea).Object.Add<Image>();
            icon.Area.SetAnchors(Align.LowerLeft);
            icon.Area.Pivot = new Vector2(0.5f);
        }
        // All painted icons are shown in the same size. A material without a painted icon is shown as a coloured square, which keeps its own size.
        var paintedIcon = MatIcons.Icon(key);
        icon.Sprite = paintedIcon ?? MatIcons.Get(key, MatIcons.Square.Fly);
        icon.Area.Size = paintedIcon != null ? new Vector2(IconSizePx) : icon.Sprite.Area.Size;
        icon.Object.IsActive = false; // It appears when its flight begins.
        icon.Object.SiblingIndex = int.MaxValue; // In front of the other icons.
        SetIconPosition(icon, at);
        return icon;
    }

    private void SetIconPosition(Image icon, Vector2 p) => icon.Area.Position = p - FlightArea.LocalRect.Min;

    private void LandIcon(int i)
    {
        var fly = flyingIcons[i];
        flyingIcons.RemoveAt(i);
        fly.Icon.Object.IsActive = false;
        unusedIcons.Push(fly.Icon);
        if (fly.MaterialAmount > 0) FieldDrops.Instance?.Arrive(fly.Key, fly.MaterialAmount);
    }

    /// <summary>A flying icon. Positions are relative to the flight area, in design pixels.</summary>
    private sealed class FlyingIcon
    {
        public string Key = "";
        /// <summary>The amount that the player gets when this icon lands.</summary>
        public int MaterialAmount;
        public Vector2 IconPosition;
        /// <summary>Velocity while the icons burst apart, in design pixels per second.</summary>
        public Vector2 Velocity;
        /// <summary>Negative while the icon still waits.</summary>
        public float AgeSeconds;
        public Image Icon = null!;
    }
}
