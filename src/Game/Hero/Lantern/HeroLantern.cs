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

/// <summary>The worn lantern: it floats behind the hero's shoulder and follows him a little late.</summary>
public sealed class HeroLantern : Component
{
    private const float Follow = 5.5f, Steady = 10, LeanPerSpeed = 6, MostLean = 20;
    private static readonly Vector2 Offset = new(0.3f, 1.6f);

    /// <summary>The pool of light on the ground: how far it reaches in cells, and how bright it is.</summary>
    private const float PoolReach = 2.1f, PoolAlpha = 0.5f;
    /// <summary>
    /// A pale lamp's light would swallow snow, marks and the cat's feet: on the ground it is warm and weaker. Pale is who has so
    /// much of every colour.
    /// </summary>
    private const float Pale = 0.6f, PalePoolAlpha = 0.3f;
    private static readonly Color WarmPool = Color.Parse("#ffb860");
    /// <summary>Beside ice, which is nearly white, so much of it is left, or marks on the ground would drown in it.</summary>
    private const float OnIce = 0.25f, IceFade = 6;
    /// <summary>On the red ground of hell it would hide what warns in red.</summary>
    private const float InHell = 0.4f;
    /// <summary>Seen from the hero's feet, its middle lies so much of the way towards the lamp.</summary>
    private const float PoolLean = 0.4f;
    private const float PoolLift = 0.25f, FireReach = 5;

    private HeroAnimator? animator;
    private HeroHealth? health;
    private HeroOverhead? marks;
    private FloatingLamp? lamp;
    private MeshView? pool;
    private string? shown;
    private Vector2 pos;
    private bool placed;
    private float vx, bright = 1;
    private Instant clock;
    private Color poolColor;

    /// <summary>How large it is drawn, in cells.</summary>
    public static float Size => FloatingLamp.Size;

    /// <summary>How much higher than usual it hangs now.</summary>
    public float Lift { get; private set; }

    /// <summary>Where it hangs when the hero stands still.</summary>
    public Vector2 Slot => Object.WorldPosition + Offset * new Vector2(-(animator?.Side ?? 1), 1);

    protected override void OnCreated()
    {
        animator = Object.GetInSelfOrChildren<HeroAnimator>();
        health = Object.Get<HeroHealth>();
        Object.Require<HeroController>().Carried += _ => placed = false;
    }

    protected override void OnLateUpdate()
    {
        marks ??= Object.Get<HeroOverhead>();
        lamp ??= new FloatingLamp(GameField.Instance?.UnitRoot, "Lantern");
        pool ??= GroundLight.Create(GameField.Instance?.UnitRoot, PoolReach);
        ShowWorn(lamp);
        lamp.Seen = !HeroPets.Hidden && health is not { IsDown: true };
        pool.IsEnabled = lamp.Seen;
        if (!lamp.Seen) placed = false;
        else if (!placed || !GameField.Frozen) Move(lamp);
    }

    protected override void OnDestroyed()
    {
        lamp?.Destroy();
        pool?.Object.Destroy();
    }

    private void ShowWorn(FloatingLamp lamp)
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        var worn = LanternBalance.Worn;
        if (worn?.Id == shown) return;
        shown = worn?.Id;
        var light = worn?.Color ?? default;
        var pale = Math.Clamp((MathF.Min(light.R, MathF.Min(light.G, light.B)) - WarmPool.B) / (Pale - WarmPool.B), 0, 1);
        poolColor = Color.Lerp(light, WarmPool, pale).WithAlpha(float.Lerp(PoolAlpha, PalePoolAlpha, pale));
        lamp.Show(worn == null ? null : HeroGearTable.Lantern(worn.Art), light);
    }

    private void Move(FloatingLamp lamp)
    {
        var dt = Clock.Delta;
        clock += dt;
        var feet = Object.WorldPosition;
        if (!placed) (pos, placed, bright) = (Slot + new Vector2(0, Lift), true, Brightness(feet));
        var old = pos.X;
        var nearer = 1 - MathF.Exp(-dt * Follow);
        Lift += nearer * ((marks?.Room ?? 0) - Lift);
        pos = Vector2.Lerp(pos, Slot + new Vector2(0, Lift), nearer);
        vx += (1 - MathF.Exp(-dt * Steady)) * ((pos.X - old) / MathF.Max(dt, 0.0001f) - vx);
        pool!.Object.WorldPosition = new Vector2(feet.X + PoolLean * (pos.X - feet.X), feet.Y + PoolLift);
        // Beside the campfire it hardly counts.
        var apart = Math.Clamp(Vector2.Distance(feet, CampSite.FireAt) / FireReach, 0.3f, 1);
        bright += (1 - MathF.Exp(-dt * IceFade)) * (Brightness(feet) - bright);
        pool.Color = poolColor.Fade(apart * bright * (0.95f + 0.05f * clock.GetWave(3)));
        lamp.Hang(pos, clock, Math.Clamp(LeanPerSpeed * vx, -MostLean, MostLean));
    }

    private static float Brightness(Vector2 at) =>
        NearIce(at) ? OnIce : GameField.Instance?.Region.Id == RegionId.Hell ? InHell : 1;

    private static bool NearIce(Vector2 at)
    {
        if (GameField.Instance?.World is not { } world) return false;
        var (x, y) = CellPos.FromPoint(at);
        return Is(x, y) || Is(x - 1, y) || Is(x + 1, y) || Is(x, y - 1) || Is(x, y + 1);

        bool Is(int cx, int cy) => world.Get(cx, cy) is { IsSolid: false, FloorKind: FloorKind.Ice };
    }
}
