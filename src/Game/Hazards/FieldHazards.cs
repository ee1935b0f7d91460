using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hazards;

/// <summary>
/// What is dangerous in each region besides its monsters. Places and lengths are design pixels; a hazard's place is its
/// foot on the ground.
/// </summary>
public sealed partial class FieldHazards : Component
{
    /// <summary>Design pixels for each cell.</summary>
    private const float CellPx = GameUnits.HtmlCellPx;
    private const float FY = GameUnits.GroundYScale;

    private const float NearX = 14 * CellPx, NearY = 16 * CellPx;

    private static readonly StaticReset Resets = new(() => Instance = null);

    private readonly List<Hz> list = [];
    private readonly Dictionary<string, float> ticks = [];
    private GameField? field;
    private WorldGrid world = null!;

    /// <summary>All cycles follow it.</summary>
    private Instant stT;
    /// <summary>The length of this frame.</summary>
    private float dt0 = 0.016f;
    /// <summary>The hero's place.</summary>
    private float hx, hy;
    /// <summary>What moves the hero in this frame, in pixels a second.</summary>
    private float pushX, pushY;
    /// <summary>For how long frost covers the picture's edge, and no other breath strikes.</summary>
    private float frozen;
    private bool heroDown;
    /// <summary>The hero can be harmed: he stands, and not in the camp.</summary>
    private bool inReach;

    public enum K
    {
        Vine = 0, Spore = 1, Gas = 2, Comb = 3, Honey = 4, Sand = 5, Thin = 6, Roll = 7, Statue = 8, Tower = 9, Vent = 10,
        Tiles = 11, HBeam = 12,
    }

    public static FieldHazards? Instance { get; private set; }

    public int Count => list.Count;

    internal IReadOnlyList<Hz> All => list;

    internal Instant Age
    {
        get => stT;
        set => stT = value;
    }

    /// <param name="f">The hero and the world stand by now.</param>
    /// <param name="propRoot">Hazards need none.</param>
    public void Init(GameField f, SceneObject? propRoot)
    {
        field = f;
        world = f.World!;
        InitPaint();
        InitPlacement();
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnUpdate()
    {
        if (field?.Hero == null) return;
        Wave = null;
        if (GameField.Frozen)
        {
            heat = 0;
            return;
        }
        PlaceNew();
        dt0 = Clock.Delta;
        stT += dt0;
        pushX = pushY = 0;
        frozen = MathF.Max(frozen - dt0, 0);
        heat = MathF.Max(heat - 2 * dt0, 0);
        var hero = field.Hero.Object.WorldPosition;
        (hx, hy) = (hero.X * CellPx, hero.Y * CellPx);
        heroDown = field.HeroHealth is { IsDown: true };
        inReach = !heroDown && !field.InCampArea(hero);
        for (var i = 0; i < list.Count; i++)
        {
            var h = list[i];
            if (Near(h))
            {
                h.T += dt0;
                Step(h);
            }
            else if (h is { Kind: K.Tower, Dead: > 0 }) StayOff(h);
        }
        StepWaves(hero);
        StepClouds();
        StepPoison();
        StepParts();
        if (pushX != 0 || pushY != 0) field.Hero.Push(new Vector2(pushX, pushY) / CellPx);
    }

    protected override void OnDestroyed()
    {
        if (field != null)
        {
            world.ChunkLoaded -= OnChunkLoaded;
            world.ChunkUnloaded -= OnChunkUnloaded;
        }
        foreach (var h in list) FieldHittables.Remove(h);
        if (Instance == this) Instance = null;
    }

    private void Step(Hz h)
    {
        switch (h.Kind)
        {
            case K.Vine: StepVine(h); break;
            case K.Spore: StepSpore(h); break;
            case K.Gas: StepGas(h); break;
            case K.Comb: StepComb(h); break;
            case K.Honey: StepHoney(h); break;
            case K.Sand: StepSand(h); break;
            case K.Thin: StepThin(h); break;
            case K.Roll: StepRoll(h); break;
            case K.Statue: StepStatue(h); break;
            case K.Tower: StepTower(h); break;
            case K.Vent: StepVent(h); break;
            case K.Tiles: StepTiles(h); break;
            case K.HBeam: StepHBeam(h); break;
        }
    }

    private bool Near(Hz h) => MathF.Abs(NearestX(h) - hx) <= NearX && MathF.Abs(h.Y - hy) <= NearY;

    /// <summary>Lanes, beams and floors are wide: where the part of it is that the hero is nearest to.</summary>
    private float NearestX(Hz h) => h.X1 > h.X0 ? Math.Clamp(hx, h.X0, h.X1) : h.X;

    /// <summary>From the hero to a point, along the ground.</summary>
    private float Flat(float x, float y) => GroundGeometry.GetDistance(new(hx, hy), new(x, y));

    private float Flat(Hz h) => Flat(h.X, h.Y);

    /// <summary>Harm grows with the region around the hero.</summary>
    private int Dmg(float n) => Math.Max(1, (int)MathF.Floor(field!.Region.Atk * n * 0.7f + 0.5f));

    /// <summary>One blow, which pushes him away from a point.</summary>
    /// <param name="n">Before the region counts.</param>
    /// <param name="cellX">The point, in cells.</param>
    /// <param name="cellY">The point, in cells.</param>
    internal void Hurt(float n, float cellX, float cellY) => field!.HeroHealth?.Hurt(Dmg(n), new Vector2(cellX, cellY));

    private void DotDmg(float n) => field!.HeroHealth?.Dot(Dmg(n));

    /// <summary>Whether harm that goes on strikes now. Who asks by the same key shares the pauses.</summary>
    private bool Tick(string key, float every)
    {
        var left = ticks.GetValueOrDefault(key) - dt0;
        var due = left <= 0;
        ticks[key] = due ? every : left;
        return due;
    }

    /// <summary>Changes so many times a second.</summary>
    private bool Blink(float perSec) => stT.CountCycles(perSec) % 2 == 1;
}
