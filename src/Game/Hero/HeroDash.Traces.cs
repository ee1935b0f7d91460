using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Hero;

// What a dash leaves behind: dust, afterimages, and lines in the air while it is fast.
public sealed partial class HeroDash
{
    private const float AfterimageSeconds = 0.2f, TraceInterval = 0.035f, AfterimageAlpha = 0.5f;

    /// <summary>Design pixels for each second from which on lines are seen, and how many more make them strongest.</summary>
    private const float MinLineSpeed = 487, LineSpeedRange = 1460;

    private static readonly Color AfterimageColor = Color.FromBytes(150, 215, 255);
    private static readonly Color LineColor = Color.FromBytes(255, 248, 230);

    /// <summary>The lines: how far beside the hero, how long, how wide, in design pixels.</summary>
    private static readonly (float C, float Len, float Width)[] SpeedLines = [(6, 114, 6.5f), (-28, 81, 4.9f), (26, 68, 4.1f)];

    private readonly List<Afterimage> afterimages = [];
    private BossPaint? paint;
    private bool hasPainted;
    private float nextTraceIn, speed;

    protected override void OnLateUpdate()
    {
        if (Active && speed >= MinLineSpeed) DrawSpeedLines();
        else if (hasPainted) paint!.Clear();
        hasPainted = Active && speed >= MinLineSpeed;
    }

    private void LeaveTraces(float dt)
    {
        nextTraceIn -= dt;
        if (nextTraceIn > 0) return;
        nextTraceIn = TraceInterval;
        AddAfterimage();
        AddDust(42, 65, 0.4f);
    }

    /// <summary>Dust behind the hero.</summary>
    /// <param name="distanceBehind">How far behind, in design pixels.</param>
    /// <param name="size">In design pixels.</param>
    /// <param name="seconds">In seconds; the field's dust has its own.</param>
    private void AddDust(float distanceBehind, float size, float seconds)
    {
        var here = Object.WorldPosition;
        if (BossFight.Fighting && BossFight.Instance?.Core is { } boss)
        {
            var p = boss.Paint.Px(here) - direction * distanceBehind * new Vector2(1, 0.5f);
            boss.Puff(p.X, p.Y, size, seconds, -65 * direction.X, -32 * direction.Y);
        }
        else FieldFx.Instance?.Puff(here - direction * distanceBehind / CellPx, size / CellPx * 0.5f, 1, Color.White.WithAlpha(0.5f));
    }

    private void AddAfterimage()
    {
        if (rig == null) return;
        var ghost = afterimages.Find(static g => g.Age >= AfterimageSeconds);
        if (ghost == null) afterimages.Add(ghost = new Afterimage(rig.Player));
        ghost.Show(Object.WorldPosition, rig);
    }

    private void UpdateAfterimages(float dt)
    {
        foreach (var ghost in afterimages)
            if (ghost.Age < AfterimageSeconds) ghost.Update(dt);
    }

    private void DrawSpeedLines()
    {
        paint ??= BossPaint.Create("DashPaint", GameField.Instance?.Object ?? SceneTree.Scene);
        paint.BeginFrame();
        var hero = Object.WorldPosition * CellPx;
        var layer = paint.Actor(hero.X, hero.Y - 1);
        var col = LineColor.WithAlpha(MathF.Min((speed - MinLineSpeed) / LineSpeedRange, 1) * 0.55f);
        for (var i = 0; i < SpeedLines.Length; i++)
        {
            var (c, len, width) = SpeedLines[i];
            var start = hero + new Vector2(0, 49) - direction * (39 + 13 * i) + new Vector2(direction.Y, -direction.X) * c;
            var end = start - direction * len;
            layer.Line(start.X, start.Y, end.X, end.Y, width, col);
        }
        paint.EndFrame();
    }

    private void DestroyTraces()
    {
        foreach (var ghost in afterimages) ghost.Root.Destroy();
        afterimages.Clear();
        paint?.Object.Destroy();
    }

    /// <summary>The hero's figure as it was, in one pale colour, fading.</summary>
    private sealed class Afterimage
    {
        private static readonly Material FillMaterial = new("Lampwarren/SpriteFill", "DashGhost");

        // All parts are see-through: those that lie within others would only make blotches.
        private static readonly HashSet<string> OutlineParts =
            ["Head", "Ear_L", "Ear_R", "Tail", "Tail_Tip", "Body", "Foot_L", "Foot_R", "Wear_001_B", "Item_R_Img"];

        private readonly SceneObject visual;
        private readonly RigView view;

        public Afterimage(RigPlayer like)
        {
            Root = new SceneObject("DashGhost", GameField.Instance?.UnitRoot ?? SceneTree.Scene);
            Root.Add<SortGroup>(static g => g.Order = DrawOrders.CloudsAndAfterimages);
            visual = new SceneObject("Visual", Root);
            view = visual.Add<RigView>(v =>
            {
                v.Player = new RigPlayer(like.Rig, like.Skin);
                v.IsFrozen = true;
                v.Material = FillMaterial;
            });
        }

        public SceneObject Root { get; }

        public float Age { get; private set; }

        public void Show(Vector2 at, RigView hero)
        {
            Age = 0;
            Root.WorldPosition = at;
            visual.Position = hero.Object.Position;
            visual.Scale = hero.Object.Scale;
            view.Player.CopyPose(hero.Player);
            for (var i = 0; i < view.Player.Nodes.Count; i++)
            {
                var part = view.Player.Nodes[i];
                part.IsForcedOff |= !OutlineParts.Contains(part.Name);
            }
            Root.IsActive = true;
            ApplyFade();
        }

        public void Update(float dt)
        {
            Age += dt;
            if (Age >= AfterimageSeconds) Root.IsActive = false;
            else ApplyFade();
        }

        private void ApplyFade() => view.Color = AfterimageColor.WithAlpha(MathF.Max(1 - Age / AfterimageSeconds, 0) * AfterimageAlpha);
    }
}
