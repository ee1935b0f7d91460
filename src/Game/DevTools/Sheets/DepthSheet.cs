using Lampwarren.Content.Cat;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.DevTools.Sheets;

/// <summary>Shows whether a painted rock covers a cat at the right time.</summary>
internal sealed class DepthSheet : ArtSheet
{
    private static readonly Vector2 RockPosition = new(WidthPx / 2, HeightPx / 2);
    private SceneObject? cat;

    /// <summary>Position of the cat's feet, in design pixels.</summary>
    public Vector2 CatFeetPosition { get; private set; }

    protected override void Paint(BossPaint paint, float time)
    {
        // The cat walks around the rock. The rock should cover it only while its feet are higher than the rock's ground point.
        var (sin, cos) = MathF.SinCos(time);
        CatFeetPosition = RockPosition + new Vector2(cos * 95, sin * 95 * BossPaint.FloorY);
        cat ??= CreateWalkingCat();
        cat.Position = paint.U(CatFeetPosition.X, CatFeetPosition.Y);
        var isWalkingLeft = sin > 0;
        cat.Scale = new Vector2(isWalkingLeft ? -1 : 1, 1);

        // A dashed circle shows where the cat walks. The disc inside it is the rock's shadow.
        paint.Floor.StrokeZone(RockPosition.X, RockPosition.Y, radius: 95, width: 3, BossPaint.C("#ffffff50"), dash: 12, gap: 8);
        paint.Floor.Zone(RockPosition.X, RockPosition.Y, innerRadius: 0, outerRadius: 62, BossPaint.C("#00000060"));
        PaintRock(paint.Actor(RockPosition.X, RockPosition.Y));
        // Mark the two points whose heights decide whether the cat or the rock is in front, and write down where the cat should be.
        paint.Over.Oval(RockPosition.X, RockPosition.Y, 4, 4, BossPaint.C("#ff4a4a"));
        paint.Over.Oval(CatFeetPosition.X, CatFeetPosition.Y, 4, 4, BossPaint.C("#4affff"));
        paint.Over.Text(CatFeetPosition.Y > RockPosition.Y ? "behind" : "in front", RockPosition.X, RockPosition.Y - 150, 26, Color.White);
    }

    private static void PaintRock(BossPaint.Layer layer)
    {
        layer.Poly(
            [
                RelativeToRock(-58, -6), RelativeToRock(40, -12), RelativeToRock(60, 14),
                RelativeToRock(44, 96), RelativeToRock(-10, 124), RelativeToRock(-52, 70),
            ],
            BossPaint.C("#7d7488"));
        layer.Poly([RelativeToRock(-52, 70), RelativeToRock(-10, 124), RelativeToRock(44, 96), RelativeToRock(14, 74)], BossPaint.C("#a79db2"));
        layer.Sprite(MatIcons.Icon("jade"), RockPosition.X + 4, RockPosition.Y + 30, 56, Color.White);
        layer.Oval(RockPosition.X - 34, RockPosition.Y + 4, 20, 10, BossPaint.C("#5f9a4a"));
        layer.Oval(RockPosition.X + 26, RockPosition.Y, 26, 12, BossPaint.C("#6fae55"));
    }

    private static Vector2 RelativeToRock(float x, float y) => RockPosition + new Vector2(x, y);

    private SceneObject CreateWalkingCat()
    {
        var made = new SceneObject("Cat", Object);
        made.Add<SortGroup>(static g => g.DrawOrder = DrawOrders.Figures);
        var player = new RigPlayer(CatRig.Rig, RigSkins.GetCat("hero"));
        player.Play("Run");
        made.Add<RigView>(v => v.Player = player);
        return made;
    }
}
