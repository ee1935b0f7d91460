using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Field.Loot;

namespace Lampwarren.Game.Hud;

/// <summary>
/// Materials on their way from the field into the bag button. Of the icons of one gain the first carries all of it; it
/// belongs to the player when that one lands.
/// </summary>
public sealed class HudMatFly : UiElement
{
    /// <summary>Where the bag is, from the lower left corner, as long as there is no button.</summary>
    public static readonly Vector2 BagAt = new(62, 184);

    private const float IconPx = 34;

    /// <summary>Seconds in which the icons burst out, before they turn to the bag.</summary>
    private const float BurstTime = 0.35f;

    private const int IconsPerGain = 3;

    /// <summary>With more than these in the air, a gain is one icon.</summary>
    private const int Crowd = 40;

    private static readonly StaticReset Resets = new(() => Instance = null);

    /// <summary>The icons fly in here; its own rectangle when not set.</summary>
    public UiRect? area;

    private readonly List<Fly> flies = [];
    private readonly Stack<Image> free = new();

    public static HudMatFly? Instance { get; private set; }

    private UiRect Sky => area ?? Area;

    /// <param name="key">A material.</param>
    /// <param name="give">How much of it was reserved.</param>
    /// <param name="world">Where in the field it comes from.</param>
    public void Launch(string key, int give, Vector2 world)
    {
        if (Camera.Main is not { } camera)
        {
            FieldDrops.Instance?.Arrive(key, give);
            return;
        }
        if (give <= 0) return;
        Sky.TryGetLocalPoint(camera.WorldToScreen(world), out var from);
        var icons = flies.Count <= Crowd ? Math.Min(give, IconsPerGain) : 1;
        for (var i = 0; i < icons; i++)
        {
            flies.Add(new Fly
            {
                Key = key,
                N = i == 0 ? give : 0,
                P = from,
                V = new Vector2(Rand.Looks.NextFloat(-200, 200), Rand.Looks.NextFloat(200, 450)),
                T = -Rand.Looks.NextFloat(0, 0.12f),
                Img = NewIcon(key, from),
            });
        }
    }

    /// <summary>Everything in the air lands now.</summary>
    public void LandAll()
    {
        for (var i = flies.Count - 1; i >= 0; i--) Land(i);
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnDisabled() => LandAll();

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }

    protected override void OnUpdate()
    {
        if (flies.Count == 0) return;
        var dt = Clock.UnscaledDelta;
        var bag = FieldHud.Instance?.BagButton is { } button ? button.GetRectIn(Sky).Center : Sky.LocalRect.Min + BagAt;
        for (var i = flies.Count - 1; i >= 0; i--)
        {
            var fly = flies[i];
            fly.T += dt;
            if (fly.T < 0) continue;
            fly.Img.Object.IsActive = true;
            if (fly.T < BurstTime)
            {
                fly.P += fly.V * dt;
                fly.V.Y -= 900 * dt;
            }
            else
            {
                var way = bag - fly.P;
                var left = way.Length();
                if (left < 28)
                {
                    Land(i);
                    continue;
                }
                fly.P += way / left * MathF.Min(left, dt * (900 + 3000 * (fly.T - BurstTime)));
            }
            Place(fly.Img, fly.P);
        }
    }

    private Image NewIcon(string key, Vector2 at)
    {
        if (!free.TryPop(out var icon))
        {
            icon = UiRect.Create("MatFly", Sky).Object.Add<Image>();
            icon.Area.SetAnchors(Align.LowerLeft);
            icon.Area.Pivot = new Vector2(0.5f);
        }
        var painted = MatIcons.Icon(key);
        icon.Sprite = painted ?? MatIcons.Get(key, MatIcons.Square.Fly);
        icon.Area.Size = painted != null ? new Vector2(IconPx) : icon.Sprite.Area.Size;
        icon.Object.IsActive = false;
        icon.Object.SiblingIndex = int.MaxValue;
        Place(icon, at);
        return icon;
    }

    private void Place(Image icon, Vector2 p) => icon.Area.Position = p - Sky.LocalRect.Min;

    private void Land(int i)
    {
        var fly = flies[i];
        flies.RemoveAt(i);
        fly.Img.Object.IsActive = false;
        free.Push(fly.Img);
        if (fly.N > 0) FieldDrops.Instance?.Arrive(fly.Key, fly.N);
    }

    private sealed class Fly
    {
        public string Key = "";
        public int N;
        public Vector2 P, V;
        public float T;
        public Image Img = null!;
    }
}
