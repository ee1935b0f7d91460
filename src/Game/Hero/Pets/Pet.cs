using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Pets;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Hero.Pets;

/// <summary>One companion: it hops after the hero, idles around him and jumps when its skill works. Each has traits of its own.</summary>
internal sealed class Pet
{
    private const float CellPx = GameUnits.HtmlCellPx;
    /// <summary>Scales all distances from the hero.</summary>
    private const float Dist = 0.95f;
    private const float WalkSpeed = 0.57f, Apart = 0.75f * Dist, Lost = 9 * Dist, ActSec = 0.55f, ActHeight = 22;

    private static readonly Color Shade = Color.Black.Fade(0.3f);

    private readonly float speed = Rnd(3.2f, 6), delay = Rnd(0.1f, 0.4f), leash = Rnd(1.5f, 2.2f), near = Rnd(0.8f, 1.15f);
    private readonly float hopRate = Rnd(2.2f, 3.1f), hopHeight = Rnd(9, 14), phase = Rnd(0, MathF.Tau), sway = Rnd(0.6f, 1.1f);
    private readonly float side;
    private readonly int seed = Rand.Looks.NextInt(0, 2);
    private readonly SceneObject go;
    private readonly SpriteView body;

    private Vector2? heroBefore;
    private Vector2 rest;
    private Instant time = new(Rnd(0, 3)), walked;
    private bool moving, chasing;
    private float face = 1, hop, z, acting, walk, actT = 9, wait = Rnd(0.5f, 1.5f), look, idleHop, timer;

    /// <param name="info">What it is and can do.</param>
    /// <param name="slot">0 or 1.</param>
    /// <param name="root">Where it stands in the scene.</param>
    public Pet(AccBalance.PetInfo info, int slot, SceneObject? root)
    {
        Info = info;
        side = slot == 0 ? -1 : 1;
        timer = info.Every;
        go = new SceneObject("Pet_" + info.Id, root) { IsActive = false };
        go.Add(new SortGroup { Order = DrawOrders.Figures });
        var width = PixelPets.Width(info.Id) / CellPx;
        var shadow = new SceneObject("Shadow", go) { Position = new Vector2(0, -2 / CellPx) };
        shadow.Scale = new Vector2(1.52f * width, 0.48f * width) / FxSprites.Circle.Size;
        shadow.Add(new SpriteView { Sprite = FxSprites.Circle, Color = Shade, Order = -1 });
        body = new SceneObject("Body", go).Add(new SpriteView());
    }

    public AccBalance.PetInfo Info { get; }

    /// <summary>Null until it first appears.</summary>
    public Vector2? At { get; private set; }

    /// <summary>Seconds of rest after a skill that answers a blow.</summary>
    public float Cd { get; set; }

    /// <summary>Whether its regular skill is due now.</summary>
    public bool Due(float dt)
    {
        if (Info.Every <= 0 || (timer -= dt) > 0) return false;
        timer = Info.Every;
        return true;
    }

    /// <summary>It had nothing to do: it asks again in so many seconds.</summary>
    public void Retry(float seconds) => timer = seconds;

    /// <summary>Jumps and strikes.</summary>
    public void Act() => (actT, acting) = (0, ActSec);

    public void Destroy() => go.Destroy();

    /// <summary>It was put somewhere else together with the hero.</summary>
    public void Carry(Vector2 way) => (At, heroBefore) = (At + way, heroBefore + way);

    /// <param name="dt">Seconds since the last frame.</param>
    /// <param name="hero">Where he stands.</param>
    /// <param name="heroFace">−1 when he looks left, else 1.</param>
    /// <param name="all">All companions: they keep apart.</param>
    public void Follow(float dt, Vector2 hero, float heroFace, List<Pet> all)
    {
        Age(dt);
        var walking = dt > 0 && heroBefore is { } before && Vector2.Distance(before, hero) / dt > WalkSpeed;
        heroBefore = hero;
        var (target, rate) = walking ? Chase(dt, hero, heroFace) : Idle(dt, hero);
        foreach (var other in all)
        {
            if (other == this || At is not { } mine || other.At is not { } theirs) continue;
            var off = mine - theirs;
            var away = off.Length();
            if (away >= Apart) continue;
            var dir = away > 0 ? off / away : Vector2.UnitX;
            target += dir * Dist * new Vector2(0.6f, 0.3f) * ((Apart - away) / Apart);
        }
        if (At is not { } at || Vector2.Distance(target, at) > Lost) at = target;
        At = Go(at, target, rate, dt, hero);
        Hop(dt);
    }

    /// <summary>Puts its picture where it is.</summary>
    public void Show(bool hidden)
    {
        var shown = !hidden && At != null && PixelPets.Has(Info.Id);
        go.IsActive = shown;
        if (!shown) return;
        go.WorldPosition = At!.Value;
        body.Sprite = PixelPets.FrameFor(Info.Id, actT, moving, walked, Clock.Time, seed);
        body.FlipX = face < 0;
        body.Object.Position = new Vector2(0, ((PixelPets.Floats(Info.Id) ? 6 : 0) + MathF.Round(z / 2)) / CellPx);
    }

    private static float Rnd(float from, float to) => Rand.Looks.NextFloat(from, to);

    private void Age(float dt)
    {
        actT += dt;
        time += dt;
        if (moving) walked += dt;
        acting = MathF.Max(acting - dt, 0);
        Cd = MathF.Max(Cd - dt, 0);
        look = MathF.Max(look - dt, 0);
    }

    /// <summary>The hero walks: it lets him go a little, then comes after him and circles him slowly.</summary>
    private (Vector2 Target, float Rate) Chase(float dt, Vector2 hero, float heroFace)
    {
        walk += dt;
        wait = Rnd(0.4f, 1);
        var off = At is { } at ? (at - hero) * new Vector2(1, 2) : new Vector2(-heroFace, 0.3f * side);
        var away = off.Length();
        if (away == 0) away = 1;
        if (away > Dist * leash) chasing = true;
        else if (away < Dist * 1.05f * near) chasing = false;
        var target = At ?? hero;
        if (chasing && walk >= delay)
        {
            var turn = 0.25f * side + 0.35f * time.GetWave(1.3f * sway, phase);
            var (sin, cos) = MathF.SinCos(MathF.Atan2(off.Y, off.X) + 2 * dt * turn);
            target = hero + Dist * near * new Vector2(cos, 0.5f * sin);
        }
        rest = target - hero;
        return (target, 1.15f * speed);
    }

    /// <summary>The hero stands: now and then it finds another place, looks away or hops.</summary>
    private (Vector2 Target, float Rate) Idle(float dt, Vector2 hero)
    {
        walk = 0;
        if ((wait -= dt) <= 0)
        {
            wait = Rnd(2, 4);
            var choice = Rand.Looks.NextShare;
            if (choice < 0.6f)
            {
                var (sin, cos) = MathF.SinCos(Rnd(0, MathF.Tau));
                rest = Dist * Rnd(0.8f, 1.7f) * new Vector2(cos, 0.45f * sin);
            }
            else if (choice < 0.85f) look = Rnd(0.6f, 1.2f);
            else idleHop = 1;
        }
        return (hero + rest, 0.55f * speed);
    }

    private Vector2 Go(Vector2 at, Vector2 target, float rate, float dt, Vector2 hero)
    {
        var way = target - at;
        moving = way.Length() > 0.22f * Dist;
        if (moving)
        {
            if (MathF.Abs(way.X) > 0.05f * Dist) face = way.X < 0 ? -1 : 1;
            return at + way * (1 - MathF.Exp(-rate * dt));
        }
        face = at.X > hero.X ? -1 : 1;
        if (look > 0) face = -face;
        return at;
    }

    private void Hop(float dt)
    {
        var step = hopRate * dt;
        if (moving || idleHop > 0) hop += step;
        else hop = MathF.Min(MathF.Ceiling(hop), hop + step);
        if (!moving && idleHop > 0 && (idleHop -= step) <= 0) hop = MathF.Ceiling(hop);
        hop -= MathF.Floor(hop);
        z = hopHeight * MathF.Max(0, MathF.Sin(MathF.PI * hop));
        if (acting > 0) z += ActHeight * MathF.Sin(MathF.PI * (1 - acting / ActSec));
    }
}
