using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Hero;

// What a dash leaves behind: dust, afterimages of the hero, and lines in the air at high speed.
public sealed partial class HeroDash
{
    private const float AfterimageSeconds = 0.2f;
    private const float SecondsBetweenAfterimages = 0.035f;
    private const float AfterimageAlpha = 0.5f;

    private const float MinPxPerSecondForSpeedLines = 487;
    /// <summary>Difference between the speed at which the lines appear and the speed at which they are brightest.</summary>
    private const float ExtraPxPerSecondForBrightestLines = 1460;

    private static readonly Color AfterimageColor = Color.FromBytes(150, 215, 255);
    private static readonly Color SpeedLineColor = Color.FromBytes(255, 248, 230);

    /// <summary>Distance from the hero's path, length and width of each line, in design pixels.</summary>
    private static readonly (float Offset, float Length, float Width)[] SpeedLines = [(6, 114, 6.5f), (-28, 81, 4.9f), (26, 68, 4.1f)];

    private readonly List<Afterimage> afterimages = [];
    private BossPaint? painter;
    private bool hasSpeedLinesOnScreen;
    private float dashPxPerSecond;
    private float secondsToNextAfterimage;

    protected override void OnLateUpdate()
    {
        if (Active && dashPxPerSecond >= MinPxPerSecondForSpeedLines) DrawSpeedLines();
        else if (hasSpeedLinesOnScreen) painter!.Clear();
        hasSpeedLinesOnScreen = Active && dashPxPerSecond >= MinPxPerSecondForSpeedLines;
    }

    private void LeaveAfterimageAndDust(float dt)
    {
        secondsToNextAfterimage -= dt;
        if (secondsToNextAfterimage > 0) return;
        secondsToNextAfterimage = SecondsBetweenAfterimages;
        AddAfterimage();
        AddDust(distanceBehind: 42, size: 65, seconds: 0.4f);
    }

    /// <summary>Adds dust. Lengths are in design pixels.</summary>
    /// <param name="seconds">How long the dust is visible in a boss fight. Elsewhere, all dust lasts equally long.</param>
    private void AddDust(float distanceBehind, float size, float seconds)
    {
        var here = Object.WorldPosition;
        // Arenas have dust of their own. Elsewhere, the dust is smaller, and FieldFx.Puff expects a factor instead of a size in pixels.
        if (BossFight.Fighting && BossFight.Instance?.Core is { } boss)
        {
            var heroPx = boss.Paint.Px(here);
            var positionPx = heroPx - direction * distanceBehind * new Vector2(1, 0.5f);
            boss.Puff(positionPx.X, positionPx.Y, size, seconds, velocityX: -65 * direction.X, velocityY: -32 * direction.Y);
        }
        else
        {
            var sizeFactor = size / PxPerCell * 0.5f;
            FieldFx.Instance?.Puff(here - direction * distanceBehind / PxPerCell, sizeFactor, count: 1, Color.White.WithAlpha(0.5f));
        }
    }

    private void AddAfterimage()
    {
        if (rig == null) return;
        // Use an afterimage again that has faded out, and create one only when all are visible.
        var afterimage = afterimages.Find(static a => a.Age >= AfterimageSeconds);
        if (afterimage == null)
        {
            afterimage = new Afterimage(rig.Player);
            afterimages.Add(afterimage);
        }
        afterimage.ShowCopy(Object.WorldPosition, rig);
    }

    private void UpdateAfterimages(float dt)
    {
        foreach (var afterimage in afterimages)
            if (afterimage.Age < AfterimageSeconds) afterimage.Update(dt);
    }

    private void DrawSpeedLines()
    {
        painter ??= BossPaint.Create("DashPaint", GameField.Instance?.Object ?? SceneTree.SceneRoot);
        painter.BeginFrame();
        var hero = Object.WorldPosition * PxPerCell;
        // The lines cover the hero, so they are drawn after him.
        var layer = painter.Actor(hero.X, hero.Y - 1);
        var brightness = MathF.Min((dashPxPerSecond - MinPxPerSecondForSpeedLines) / ExtraPxPerSecondForBrightestLines, 1);
        var chest = hero + new Vector2(0, 49);
        var across = new Vector2(direction.Y, -direction.X);
        for (var i = 0; i < SpeedLines.Length; i++)
        {
            var (offset, length, width) = SpeedLines[i];
            var distanceBehindHero = 39 + 13 * i;
            var start = chest - direction * distanceBehindHero + across * offset;
            var end = start - direction * length;
            layer.Line(start.X, start.Y, end.X, end.Y, width, SpeedLineColor.WithAlpha(brightness * 0.55f));
        }
        painter.EndFrame();
    }

    private void DestroyEffects()
    {
        foreach (var afterimage in afterimages) afterimage.Root.Destroy();
        afterimages.Clear();
        painter?.Object.Destroy();
    }

    /// <summary>A copy of the hero's figure in one pale colour that fades out.</summary>
    private sealed class Afterimage
    {
        private static readonly Material FillMaterial = new("Lampwarren/SpriteFill", "DashGhost");

        // Only these parts of the figure are drawn. All parts are half transparent, so a part in front of another one, such as an eye, would
        // look like a stain.
        private static readonly HashSet<string> SilhouetteParts =
            ["Head", "Ear_L", "Ear_R", "Tail", "Tail_Tip", "Body", "Foot_L", "Foot_R", "Wear_001_B", "Item_R_Img"];

        private readonly SceneObject figureObject;
        private readonly RigView view;

        public Afterimage(RigPlayer heroRig)
        {
            Root = new SceneObject("DashGhost", GameField.Instance?.UnitRoot ?? SceneTree.SceneRoot);
            Root.Add<SortGroup>(static g => g.DrawOrder = DrawOrders.CloudsAndAfterimages);
            figureObject = new SceneObject("Visual", Root);
            view = figureObject.Add<RigView>(v =>
            {
                v.Player = new RigPlayer(heroRig.Rig, heroRig.Skin);
                v.IsFrozen = true;
                v.Material = FillMaterial;
            });
        }

        public SceneObject Root { get; }

        public float Age { get; private set; }

        public void ShowCopy(Vector2 at, RigView hero)
        {
            Age = 0;
            Root.WorldPosition = at;
            figureObject.Position = hero.Object.Position;
            figureObject.Scale = hero.Object.Scale;
            view.Player.CopyPoseFrom(hero.Player);
            for (var i = 0; i < view.Player.Nodes.Count; i++)
            {
                var part = view.Player.Nodes[i];
                if (!SilhouetteParts.Contains(part.Name)) part.IsSpriteHidden = true;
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
