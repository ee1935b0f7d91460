using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hud;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Shrines.Crystal;

/// <summary>
/// A crystal altar in a room of its own. It wakes when the hero comes in, calls monsters once, and fights back in its own way,
/// which is a class for each. Every blow takes one hit point, however strong it is; broken, it lights a torch at the gate.
/// </summary>
internal abstract partial class Altar : ShrineChain, IFieldHittable
{
    /// <summary>How far the hero goes before it falls asleep.</summary>
    private const float LeaveR = 9;

    protected static readonly Color Shard = Color.Parse("#c8a0ff"), Spark = Color.Parse("#e2ccff"), Pale = Color.Parse("#f0d8ff");
    protected static readonly Color[] Chips = [Shard, Color.Parse("#8a5ad8"), Color.Parse("#f4e8ff")];

    private static readonly Color BrokenText = Color.Parse("#e2b8ff"), Dust = Color.FromBytes(220, 190, 255);

    private readonly object escKey = new();
    private readonly List<Vector2> scratch = [];
    private bool escDone;

    protected Altar(FieldShrines shrines, GameField field, FieldShrineMaps.Map map, int hp) : base(shrines, field)
    {
        M = map;
        Anchor = new Vector2(map.Ax, map.Ay);
        Max = Hp = hp;
        FieldHittables.Add(this);
    }

    public FieldShrineMaps.Map M { get; }

    public int Max { get; }
    public int Hp { get; protected set; }

    /// <summary>The hero is in its fight.</summary>
    public bool On { get; private set; }

    public bool Broken => Data.AltarDone.Contains(M.Id);

    public Vector2 HitPos => Pos;
    public float HitRadius => 40 / CellPx;
    public virtual bool CanHit => On && !Broken;
    public bool Targetable => CanHit;

    /// <summary>The middle of its room.</summary>
    protected Vector2 Anchor { get; }

    protected virtual Vector2 Pos => Anchor;

    /// <summary>How long it still shines from a blow.</summary>
    protected float Flash { get; set; }

    /// <summary>Who comes to its help, and where, from the room's corner.</summary>
    protected virtual (string Rig, Vector2[] At) Escort => ("", []);

    /// <summary>Owns its monsters besides the escort.</summary>
    protected virtual object? Guards => null;

    private bool HeroInside => InRoom(Hero, new Vector2(6.6f, 5.3f));

    public void Hit(int damage, bool big, Vector2 from)
    {
        Hp--;
        Flash = 0.18f;
        Burst(Pos + new Vector2(0, 1.3f), Spark, 6);
        if (Hp < 1) Break();
        else OnHit();
    }

    public override void Step(float dt)
    {
        Flash = MathF.Max(0, Flash - dt);
        if (Broken) return;
        if (!On)
        {
            if (HeroDown || !HeroInside) return;
            Enter();
        }
        else if (Vector2.Distance(Hero, Anchor) > LeaveR)
        {
            On = false;
            Rest();
            return;
        }
        Fight(dt);
    }

    public override void End() => FieldHittables.Remove(this);

    public override void Reset()
    {
        Rest();
        Field.Spawner?.RemoveOwned(escKey);
        Hp = Max;
        On = false;
        escDone = false;
        brokeAt = Instant.LongAgo;
    }

    /// <summary>Breaks it for good.</summary>
    public void Break()
    {
        Data.AltarDone.Add(M.Id);
        On = false;
        brokeAt = Time;
        Rest();
        Save();
        Burst(Pos + new Vector2(0, 1.2f), Spark, 34);
        FieldFx.Shake(0.35f);
        GameSfx.Play("shrine");
        GameSfx.Buzz(70);
        SendAway(escKey);
        if (Guards is { } guards) SendAway(guards);
        Say(Pos + new Vector2(0, 3.4f), TextIcon.Magic + Loc.Get("shrine_altar_broken"), BrokenText);
        var gate = Shrines.CrystalGate;
        if (!gate.IsOpen) Shrines.StartCut(gate, gate.DoneCount, gate.DoneCount - 1);
    }

    /// <summary>A blow that didn't break it.</summary>
    protected virtual void OnHit()
    {
    }

    /// <summary>The hero came in.</summary>
    protected virtual void Wake()
    {
    }

    /// <summary>Once a frame while the hero is in its fight.</summary>
    protected abstract void Fight(float dt);

    /// <summary>The fight is over, or the hero has left.</summary>
    protected abstract void Rest();

    /// <summary>Within an oval of this size around the room's middle.</summary>
    protected bool InRoom(Vector2 p, Vector2 size) => ((p - Anchor + new Vector2(0, 0.2f)) / size).LengthSquared() < 1;

    /// <summary>Harms the hero if he stands within a circle on the ground.</summary>
    protected void HurtWithin(Vector2 at, float r, float harm)
    {
        if (!HeroDown && GroundGeometry.GetDistance(Hero, at) < r) Hazards.Hurt(harm, at.X, at.Y);
    }

    private void Enter()
    {
        On = true;
        FieldHud.Instance?.Banner(Loc.Get("shrine_altar_" + M.Kind) + " · " + Loc.Get($"shrine_altar_{M.Kind}_tip"), 2.6f);
        Wake();
        if (escDone) return;
        escDone = true;
        foreach (var at in Escort.At) Field.Spawner?.SpawnRig(Escort.Rig, false, RegionId.Crystal, M.P(at), escKey);
    }

    /// <summary>Its monsters vanish with it.</summary>
    private void SendAway(object key)
    {
        if (Field.Spawner is not { } spawner) return;
        spawner.OwnedPositions(key, scratch);
        foreach (var at in scratch)
        {
            Burst(at + new Vector2(0, 0.4f), Spark, 12);
            FieldFx.Instance?.Puff(at + new Vector2(0, 0.3f), 0.7f, 2, Dust);
        }
        spawner.RemoveOwned(key);
    }
}
