using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Hero.Staff.Curves;
using Shape = Lampwarren.Game.Hero.Staff.SpellParticle.Shape;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>Creates a whirlwind that follows the nearest enemy and hits everything that it touches.</summary>
public sealed class QuillSpell() : Spell("quill", 1.05f, 52, "#a58fd8", "#efe8ff", "#6b5aa8")
{
    private const float ReleaseTime = 0.46f;

    public override SpellHit MainHit { get; } = new(0.55f);

    public override CastMotion Motion { get; } = new()
    {
        // Each point of a curve is (seconds, value). The hero raises the staff, throws a whirlwind with it, and lowers it from second 0.75 on.
        StaffTiltRadiansAtSecond = CreateCurve((0.1f, 0.1f), (0.3f, -0.35f), (0.38f, -0.35f), (ReleaseTime, 1), (0.75f, 0.95f), (1.05f, 0.1f)),
        PawXCellsAtSecond = CreateCurve((0.38f, -0.02f), (ReleaseTime, 0.09f), (0.75f, 0.08f), (1.05f, 0)),
        PawYCellsAtSecond = CreateCurve((0.1f, 0), (0.3f, 0.12f), (0.38f, 0.12f), (ReleaseTime, 0.03f), (0.75f, 0.03f), (1.05f, 0)),
        BodyDegreesAtSecond = CreateCurve((0.1f, 0), (0.3f, 6), (0.38f, 6), (ReleaseTime, -9), (0.75f, -7), (1.05f, 0)),
        EyeScaleXAtSecond = CreateCurve((0.44f, 1), (0.47f, 0.45f), (0.75f, 0.45f), (0.85f, 1)),
        TailDegreesAtSecond = CreateCurve((0.1f, 0), (0.3f, 14), (ReleaseTime, -22), (0.75f, -18), (1.05f, 0)),
    };

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        if (!cast.HasJustReached(ReleaseTime)) return;
        // Measure y between the feet, not from the staff's tip, because the whirlwind moves along the ground.
        var heroPosition = staff.HeroPx;
        var toTarget = new Vector2(cast.AimPoint.X - cast.StaffTip.X, cast.TargetFeet.Y - heroPosition.Y);
        // Shorten toTarget to a length of 1. If it is shorter already, it stays as it is, which also avoids a division by 0.
        var direction = toTarget / MathF.Max(1, toTarget.Length());
        var start = heroPosition + direction * new Vector2(40, 20) * SpellScale;
        var whirlwind = staff.Spawn<Whirlwind>(this, start, cast.AttackValue, cast.TargetEnemyOrNest);
        (whirlwind.Velocity, whirlwind.AgeAtLastHitOnHazards) = (direction * 300 * SpellScale, Whirlwind.InitialAgeAtLastHitOnHazards);
        // Spawn may return an old whirlwind that is used again, so forget whom it has hit.
        whirlwind.AgeAtLastHitOfTarget.Clear();
    }

    public override void Draw(SpellCast cast, BossPaint.Layer layer)
    {
        var strength = RiseAndFall(cast.Time, riseStart: 0.22f, riseEnd: 0.4f, ReleaseTime, fallEnd: 0.48f);
        if (strength > 0) layer.Glow(cast.StaffTip, 14 + 20 * strength, LightColor, 0.7f);
    }

    public override SpellParticle CreateParticle(Vector2 position, float scale) => RandomBool
        ? new SpellParticle(Shape.Leaf, position, LightColor) { SizePx = GetRandom(4, 7) * scale, RotationSpeed = GetRandom(-3, 3), Gravity = 30 }
        : new SpellParticle(Shape.Dot, position, AccentColor) { SizePx = GetRandom(2, 4) * scale, Gravity = 120 };

    private sealed class Whirlwind : SpellEntity
    {
        public const float InitialAgeAtLastHitOnHazards = -99;

        private const float LifeSeconds = 3;
        private const float SecondsBetweenHits = 0.5f;
        private const float SidewaysDrag = 3;
        private const float RadiusPx = 30 * SpellScale, HazardHitRadiusPx = 30;
        private const float Acceleration = 700 * SpellScale, MaxPxPerSecond = 340 * SpellScale, TargetSearchRadiusPx = 600 * SpellScale;

        private static readonly string[] WhirlwindSpriteNames = GetSpriteNames("spell-tornado/", count: 4);
        private static readonly Color PaleColor = BossPaint.C("#d9cff5");

        public readonly Dictionary<object, float> AgeAtLastHitOfTarget = [];
        public Vector2 Velocity;
        public float AgeAtLastHitOnHazards;

        protected override void Update(float dt)
        {
            IsDone = Age > LifeSeconds;
            if (IsDone) return;
            FollowTarget(dt);
            HitTouchedEnemies();
            if (Age - AgeAtLastHitOnHazards > SecondsBetweenHits)
            {
                AgeAtLastHitOnHazards = Age;
                HitBushesAndOtherHazards(Position, HazardHitRadiusPx);
            }
            if (GetRandom(0, 1) < 0.35f) EmitLeaf();
        }

        public override void DrawGround(BossPaint.Layer floor) => floor.Oval(Position.X, Position.Y, 22, 8, Color.Black.WithAlpha(0.22f));

        public override void Draw(BossPaint paint)
        {
            var opacity = Math.Clamp(Age / 0.2f, 0, 1) * (1 - SmoothStep(Age, 2.65f, LifeSeconds));
            if (opacity <= 0) return;
            var layer = paint.Actor(Position.X, Position.Y);
            layer.Glow(Position + new Vector2(0, 36), radius: 52, Spell.LightColor, 0.35f * opacity);
            DrawSprite(layer, WhirlwindSpriteNames[(int)(12 * Age) % WhirlwindSpriteNames.Length], Position, alpha: opacity);
            var sway = 5 * MathF.Sin(9 * Age);
            for (var i = 0; i < 2; i++)
            {
                var angle = 7 * Age + i * MathF.PI;
                var (sin, cos) = MathF.SinCos(angle);
                layer.Leaf(Position + new Vector2(sway + 32 * cos, 68 + 7 * sin), 6, angle, (i == 0 ? PaleColor : Spell.LightColor).Fade(opacity));
            }
        }

        /// <summary>Accelerates the whirlwind towards its target. When the target is gone, it follows the nearest enemy.</summary>
        private void FollowTarget(float dt)
        {
            var target = SpellTarget.TryCreate(TargetEnemyOrNest) ?? Staff.Nearest(Position, TargetSearchRadiusPx);
            TargetEnemyOrNest = target?.Hittable;
            if (target is { } current && current.Feet != Position)
            {
                var direction = Vector2.Normalize(current.Feet - Position);
                // Slow down the movement past the enemy. Otherwise the whirlwind would circle around an enemy that stands still.
                var sideways = Velocity - Vector2.Dot(Velocity, direction) * direction;
                Velocity += direction * (Acceleration * dt) - sideways * (1 - MathF.Exp(-SidewaysDrag * dt));
            }
            var speed = Velocity.Length();
            if (speed > MaxPxPerSecond) Velocity *= MaxPxPerSecond / speed;
            Staff.MoveAndBounce(ref Position, ref Velocity, bounceFactor: 0.6f, dt);
        }

        private void HitTouchedEnemies()
        {
            for (var i = 0; i < Staff.Targets.Count; i++)
            {
                var enemy = Staff.Targets[i];
                if (Vector2.Distance(enemy.Feet, Position) > enemy.Radius + RadiusPx) continue;
                if (AgeAtLastHitOfTarget.TryGetValue(enemy.Hittable, out var lastHitAge) && Age - lastHitAge < SecondsBetweenHits) continue;
                AgeAtLastHitOfTarget[enemy.Hittable] = Age;
                HitTarget(enemy.Hittable, Spell.MainHit);
            }
        }

        private void EmitLeaf()
        {
            var start = Position + new Vector2(GetRandom(-14, 14), GetRandom(16, 56));
            // The leaves fly a little against the direction of the whirlwind, so they stay behind it.
            var backwardSpeed = 0.2f * Velocity.X;
            Staff.Emit(new SpellParticle(Shape.Leaf, start, GetRandom(0, 1) < 0.5f ? Spell.LightColor : PaleColor)
            {
                Velocity = new Vector2(GetRandom(-30, 30) - backwardSpeed, GetRandom(-20, 20)), Life = 0.5f, SizePx = GetRandom(3.5f, 5.5f),
                RotationSpeed = GetRandom(-8, 8),
            });
        }
    }
}
