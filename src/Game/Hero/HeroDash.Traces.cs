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
    private const float GhostLife = 0.2f, GhostEvery = 0.035f, GhostAlpha = 0.5f;

    /// <summary>Design pixels for each second from which on lines are seen, and how many more make them strongest.</summary>
    private const float LineSpeed = 487, FullLines = 1460;

    private static readonly Color GhostColor = Color.FromBytes(150, 215, 255);
    private static readonly Color LineColor = Color.FromBytes(255, 248, 230);

    /// <summary>The lines: how far beside the hero, how long, how wide, in design pixels.</summary>
    private static readonly (float C, float Len, float Width)[] Lines = [(6, 114, 6.5f), (-28, 81, 4.9f), (26, 68, 4.1f)];

    private readonly List<Ghost> ghosts = [];
    private BossPaint? paint;
    private bool painted;
    private float spawn, speed;

    protected override void OnLateUpdate()
    {
        if (Active && speed >= LineSpeed) DrawLines();
        else if (painted) paint!.Clear();
        painted = Active && speed >= LineSpeed;
    }

    private void LeaveTraces(float dt)
    {
        spawn -= dt;
        if (spawn > 0) return;
        spawn = GhostEvery;
        SpawnGhost();
        Puff(42, 65, 0.4f);
    }

    /// <summary>Dust behind the hero.</summary>
    /// <param name="back">How far behind, in design pixels.</param>
    /// <param name="size">In design pixels.</param>
    /// <param name="life">In seconds; the field's dust has its own.</param>
    private void Puff(float back, float size, float life)
    {
        var here = Object.WorldPosition;
        if (BossFight.Fighting && BossFight.Instance?.Core is { } boss)
        {
            var p = boss.Paint.Px(here) - dir * back * new Vector2(1, 0.5f);
            boss.Puff(p.X, p.Y, size, life, -65 * dir.X, -32 * dir.Y);
        }
        else FieldFx.Instance?.Puff(here - dir * back / CellPx, size / CellPx * 0.5f, 1, Color.White.WithAlpha(0.5f));
    }

    private void SpawnGhost()
    {
        if (rig == null) return;
        var ghost = ghosts.Find(static g => g.Age >= GhostLife);
        if (ghost == null) ghosts.Add(ghost = new Ghost(rig.Player));
        ghost.Show(Object.WorldPosition, rig);
    }

    private void AgeGhosts(float dt)
    {
        foreach (var ghost in ghosts)
            if (ghost.Age < GhostLife) ghost.Grow(dt);
    }

    private void DrawLines()
    {
        paint ??= BossPaint.Create("DashPaint", GameField.Instance?.Object ?? SceneTree.Scene);
        paint.BeginFrame();
        var hero = Object.WorldPosition * CellPx;
        var layer = paint.Actor(hero.X, hero.Y - 1);
        var col = LineColor.WithAlpha(MathF.Min((speed - LineSpeed) / FullLines, 1) * 0.55f);
        for (var i = 0; i < Lines.Length; i++)
        {
            var (c, len, width) = Lines[i];
            var start = hero + new Vector2(0, 49) - dir * (39 + 13 * i) + new Vector2(dir.Y, -dir.X) * c;
            var end = start - dir * len;
            layer.Line(start.X, start.Y, end.X, end.Y, width, col);
        }
        paint.EndFrame();
    }

    private void ForgetTraces()
    {
        foreach (var ghost in ghosts) ghost.Root.Destroy();
        ghosts.Clear();
        paint?.Object.Destroy();
    }

    /// <summary>The hero's figure as it was, in one pale colour, fading.</summary>
    private sealed class Ghost
    {
        private static readonly Material Fill = new("Lampwarren/SpriteFill", "DashGhost");

        // All parts are see-through: those that lie within others would only make blotches.
        private static readonly HashSet<string> Outline =
            ["Head", "Ear_L", "Ear_R", "Tail", "Tail_Tip", "Body", "Foot_L", "Foot_R", "Wear_001_B", "Item_R_Img"];

        private readonly SceneObject visual;
        private readonly RigView view;

        public Ghost(RigPlayer like)
        {
            Root = new SceneObject("DashGhost", GameField.Instance?.UnitRoot ?? SceneTree.Scene);
            Root.Add<SortGroup>(static g => g.Order = DrawOrders.CloudsAndAfterimages);
            visual = new SceneObject("Visual", Root);
            view = visual.Add<RigView>(v =>
            {
                v.Player = new RigPlayer(like.Rig, like.Skin);
                v.IsFrozen = true;
                v.Material = Fill;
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
                part.IsForcedOff |= !Outline.Contains(part.Name);
            }
            Root.IsActive = true;
            Fade();
        }

        public void Grow(float dt)
        {
            Age += dt;
            if (Age >= GhostLife) Root.IsActive = false;
            else Fade();
        }

        private void Fade() => view.Color = GhostColor.WithAlpha(MathF.Max(1 - Age / GhostLife, 0) * GhostAlpha);
    }
}
