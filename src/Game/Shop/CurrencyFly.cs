using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Motion;

namespace Lampwarren.Game.Shop;

/// <summary>
/// Gained gems and feathers burst out of where they were gained and fly home into their counter, which counts up as they land.
/// Its own rectangle is their sky.
/// </summary>
public sealed class CurrencyFly : UiElement
{
    private const int MaxFlies = 8;
    private const float BurstDur = 0.32f, Stagger = 0.035f, HitPx = 30, ArriveScale = 5 / 7f, PulseDur = 0.2f;

    public Func<Image> flyIcon = null!;

    private readonly List<Fly> flies = [];
    private readonly Dictionary<Label, Target> targets = [];
    private readonly Dictionary<Label, int> pending = [];

    /// <summary>Held back or still on its way to a counter.</summary>
    public int Pending(Label counter) => pending.GetValueOrDefault(counter);

    /// <summary>The counter shows so much less until it's sent off.</summary>
    public void Hold(Label counter, int n)
    {
        if (n > 0) pending[counter] = Pending(counter) + n;
    }

    /// <param name="icon">What flies.</param>
    /// <param name="n">All of them together.</param>
    /// <param name="from">Where they were gained.</param>
    /// <param name="toIcon">Beside the counter.</param>
    /// <param name="counter">Shows the balance.</param>
    /// <param name="real">The balance, with these already in it.</param>
    /// <param name="held">They were held back before.</param>
    public void Play(Sprite? icon, int n, UiRect? from, UiRect? toIcon, Label counter, Func<int> real, bool held)
    {
        if (n <= 0) return;
        if (held) Release(counter, n);
        if (icon == null || from == null || toIcon == null) return;
        if (!targets.TryGetValue(counter, out var target)) targets[counter] = target = new Target(toIcon, counter, real);
        Hold(counter, n);
        Show(target);
        var start = from.GetRectIn(Area).Center;
        var count = Math.Min(n, MaxFlies);
        for (var i = 0; i < count; i++)
        {
            var radius = Rand.Looks.NextFloat(60, 140);
            var (sin, cos) = MathF.SinCos((Rand.Looks.NextShare * 0.6f + i) / count * MathF.Tau);
            var image = flyIcon();
            image.Sprite = icon;
            image.IsEnabled = false;
            image.Object.SetParent(Object);
            flies.Add(new Fly(image, start, start + radius * new Vector2(cos, sin), n / count + (i == count - 1 ? n % count : 0), target) { P = start, T = -i * Stagger });
        }
    }

    protected override void OnUpdate()
    {
        var dt = Clock.UnscaledDelta;
        for (var i = flies.Count - 1; i >= 0; i--)
        {
            var fly = flies[i];
            fly.T += dt;
            if (fly.T < 0) continue;
            if (Move(fly, dt)) continue;
            flies.RemoveAt(i);
            fly.Img.Object.Destroy();
            fly.To.Pulse = PulseDur;
            Release(fly.To.Counter, fly.Share);
            Show(fly.To);
        }
        foreach (var target in targets.Values)
        {
            if (target.Pulse <= 0) continue;
            target.Pulse = MathF.Max(0, target.Pulse - dt);
            target.Icon.Object.Scale = new Vector2(1 + 0.3f * MathF.Pow(target.Pulse / PulseDur, 2));
        }
    }

    protected override void OnDisabled()
    {
        foreach (var fly in flies) fly.Img.Object.Destroy();
        flies.Clear();
        pending.Clear();
        foreach (var target in targets.Values)
        {
            (target.Icon.Object.Scale, target.Pulse) = (Vector2.One, 0);
            Show(target);
        }
    }

    /// <summary>False once it is home.</summary>
    private bool Move(Fly fly, float dt)
    {
        float scale;
        if (fly.T < BurstDur)
        {
            var u = fly.T / BurstDur;
            fly.P = Vector2.Lerp(fly.Start, fly.Burst, UiTween.Out(u));
            scale = 0.3f + 0.7f * MathF.Min(1, 1.6f * u);
        }
        else
        {
            var way = fly.To.Icon.GetRectIn(Area).Center - fly.P;
            var left = way.Length();
            if (left < HitPx) return false;
            fly.P += way / left * MathF.Min(left, dt * (900 + 3000 * (fly.T - BurstDur)));
            scale = ArriveScale + (1 - ArriveScale) * MathF.Min(1, left / 400);
        }
        fly.Img.IsEnabled = true;
        fly.Img.Object.Scale = new Vector2(scale);
        fly.Img.Area.Position = fly.P - Area.LocalRect.Center;
        return true;
    }

    private void Release(Label counter, int n)
    {
        var left = Pending(counter) - n;
        if (left > 0) pending[counter] = left;
        else pending.Remove(counter);
    }

    private void Show(Target target) =>
        target.Counter.Text = Math.Max(0, target.Real() - Pending(target.Counter)).ToString("N0", CultureInfo.CurrentCulture);

    private sealed record Fly(Image Img, Vector2 Start, Vector2 Burst, int Share, Target To)
    {
        public Vector2 P { get; set; }

        /// <summary>Since its launch, below 0 before.</summary>
        public float T { get; set; }
    }

    private sealed record Target(UiRect Icon, Label Counter, Func<int> Real)
    {
        public float Pulse { get; set; }
    }
}
