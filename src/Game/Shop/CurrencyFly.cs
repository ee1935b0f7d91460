using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Motion;

namespace Lampwarren.Game.Shop;

/// <summary>Lets the icons of gained gems and feathers burst out of a control and fly to the counter, which increases as they arrive.</summary>
public sealed class CurrencyFly : UiElement
{
    private const int MaxIcons = 8;
    /// <summary>Seconds in which an icon moves away from its start before it flies to the counter.</summary>
    private const float BurstSec = 0.32f;
    private const float LaunchIntervalSec = 0.035f;
    /// <summary>An icon that is this close to the counter has arrived.</summary>
    private const float ArrivalDistancePx = 30;
    private const float EndScale = 5 / 7f;
    /// <summary>Seconds for which the counter's icon is enlarged when another icon arrives.</summary>
    private const float PulseSec = 0.2f;

    public Func<Image> flyIcon = null!; // Creates the image of one icon.

    private readonly List<FlyingIcon> flyingIcons = [];
    private readonly Dictionary<Label, Target> targets = [];
    private readonly Dictionary<Label, int> pendingAmounts = [];

    /// <summary>Returns the amount that a counter doesn't show yet, because its icons are still flying or haven't started.</summary>
    public int Pending(Label counter) => pendingAmounts.GetValueOrDefault(counter);

    /// <summary>Hides a gained amount from its counter, which then shows less than the balance, until <see cref="Play"/> is called for it.</summary>
    public void Hold(Label counter, int amount)
    {
        if (amount > 0) pendingAmounts[counter] = Pending(counter) + amount;
    }

    /// <summary>Lets an amount fly from a control to the icon beside its counter.</summary>
    /// <param name="getBalance">Returns the balance, which already contains the amount.</param>
    /// <param name="isHeldBackFromCounter">Whether <see cref="Hold"/> was called for this amount before.</param>
    public void Play(Sprite? icon, int amount, UiRect? from, UiRect? toIcon, Label counter, Func<int> getBalance, bool isHeldBackFromCounter)
    {
        if (amount <= 0) return;
        // Hold is called again below. So undo the earlier call first, otherwise the amount would be hidden twice, or for ever if no icons can fly.
        if (isHeldBackFromCounter) SubtractFromPending(counter, amount);
        if (icon == null || from == null || toIcon == null) return; // The caller refreshes the counter.
        if (!targets.TryGetValue(counter, out var target))
        {
            target = new Target(toIcon, counter, getBalance);
            targets[counter] = target;
        }
        // Hold the amount back from the counter until the icons arrive.
        Hold(counter, amount);
        UpdateCounter(target);
        var start = from.GetRectIn(Area).Center;
        var iconCount = Math.Min(amount, MaxIcons);
        for (var i = 0; i < iconCount; i++)
        {
            // The last icon also takes the remainder.
            var iconAmount = amount / iconCount + (i == iconCount - 1 ? amount % iconCount : 0);
            AddFlyingIcon(icon, start, i, iconCount, iconAmount, target);
        }
    }

    private void AddFlyingIcon(Sprite icon, Vector2 start, int index, int iconCount, int amount, Target target)
    {
        // Each icon first bursts out in its own direction, and then flies to the counter.
        var radius = Rand.Visuals.NextFloat(60, 140);
        var (sin, cos) = MathF.SinCos((Rand.Visuals.NextFraction * 0.6f + index) / iconCount * MathF.Tau);
        var burstEnd = start + radius * new Vector2(cos, sin);
        var image = flyIcon(); // A new image, hidden until the icon starts.
        image.Sprite = icon;
        image.IsEnabled = false;
        image.Object.SetParent(Object);
        // The icons start one after the other. Before its launch, an icon's age is negative.
        flyingIcons.Add(new FlyingIcon(image, start, burstEnd, amount, target) { IconPosition = start, AgeSeconds = -index * LaunchIntervalSec });
    }

    protected override void OnUpdate()
    {
        var dt = Clock.UnscaledDeltaSeconds;
        for (var i = flyingIcons.Count - 1; i >= 0; i--)
        {
            var fly = flyingIcons[i];
            fly.AgeSeconds += dt;
            if (fly.AgeSeconds < 0) continue; // The icon hasn't started yet.
            var isStillFlying = MoveIconUnlessArrived(fly, dt);
            if (isStillFlying) continue;
            flyingIcons.RemoveAt(i);
            fly.Image.Object.Destroy();
            fly.Target.RemainingPulseSec = PulseSec;
            SubtractFromPending(fly.Target.Counter, fly.Amount);
            UpdateCounter(fly.Target);
        }
        foreach (var target in targets.Values)
        {
            if (target.RemainingPulseSec <= 0) continue;
            target.RemainingPulseSec = MathF.Max(0, target.RemainingPulseSec - dt);
            target.Icon.Object.Scale = new Vector2(1 + 0.3f * MathF.Pow(target.RemainingPulseSec / PulseSec, 2));
        }
    }

    protected override void OnDisabled()
    {
        // A hidden shop can't move the icons any further. So remove them, and let the counters show the whole balance.
        foreach (var fly in flyingIcons) fly.Image.Object.Destroy();
        flyingIcons.Clear();
        pendingAmounts.Clear();
        foreach (var target in targets.Values)
        {
            (target.Icon.Object.Scale, target.RemainingPulseSec) = (Vector2.One, 0);
            UpdateCounter(target);
        }
    }

    /// <summary>Moves an icon. Returns false when it has reached the counter.</summary>
    private bool MoveIconUnlessArrived(FlyingIcon fly, float dt)
    {
        float scale;
        if (fly.AgeSeconds < BurstSec)
        {
            var progress = fly.AgeSeconds / BurstSec;
            fly.IconPosition = Vector2.Lerp(fly.Start, fly.BurstEnd, UiTween.EaseOut(progress));
            scale = 0.3f + 0.7f * MathF.Min(1, 1.6f * progress);
        }
        else
        {
            var toCounter = fly.Target.Icon.GetRectIn(Area).Center - fly.IconPosition;
            var distance = toCounter.Length();
            var hasArrived = distance < ArrivalDistancePx;
            if (hasArrived) return false;
            // The icon becomes faster on its way, and smaller in the last 400 design pixels.
            fly.IconPosition += toCounter / distance * MathF.Min(distance, dt * (900 + 3000 * (fly.AgeSeconds - BurstSec)));
            scale = EndScale + (1 - EndScale) * MathF.Min(1, distance / 400);
        }
        fly.Image.IsEnabled = true;
        fly.Image.Object.Scale = new Vector2(scale);
        fly.Image.Area.Position = fly.IconPosition - Area.LocalRect.Center;
        return true;
    }

    private void SubtractFromPending(Label counter, int amount)
    {
        var left = Pending(counter) - amount;
        if (left > 0) pendingAmounts[counter] = left;
        else pendingAmounts.Remove(counter);
    }

    private void UpdateCounter(Target target) =>
        target.Counter.Text = Math.Max(0, target.GetBalance() - Pending(target.Counter)).ToString("N0", CultureInfo.CurrentCulture);

    private sealed record FlyingIcon(Image Image, Vector2 Start, Vector2 BurstEnd, int Amount, Target Target)
    {
        public Vector2 IconPosition { get; set; }
        public float AgeSeconds { get; set; }
    }

    private sealed record Target(UiRect Icon, Label Counter, Func<int> GetBalance)
    {
        public float RemainingPulseSec { get; set; }
    }
}
