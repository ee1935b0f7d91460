using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.Hero.Staff;

// What hangs loose on a staff swings with it, or beats like wings.
public sealed partial class HeroStaffHold
{
    private const float MostSwing = 1.1f, Spring = 70, Friction = 4.5f, MostPull = 80, Pull = 0.85f, LongestStep = 0.05f;

    private readonly List<Piece> pieces = [];
    private float flap, tiltV;
    private float? tilt0;

    private void BuildPieces(Spell spell)
    {
        foreach (var piece in pieces) piece.View.Object.Destroy();
        pieces.Clear();
        (tilt0, tiltV) = (null, 0);
        // Behind all of him.
        var order = (rig!.Player.Nodes.Min(static n => n.Order) - 1) * RigSortOrder.Step;
        foreach (var def in spell.Pieces)
        {
            var view = new SceneObject("Piece", staffR.Object) { Position = At(def.X, def.Y) }.Add<SpriteView>();
            (view.Sprite, view.Order) = (Art(def.Sprite), order);
            pieces.Add(new Piece(def, view));
        }
    }

    private void MovePieces(in StaffPose pose, float dt)
    {
        if (pieces.Count == 0) return;
        flap = (flap + dt * pose.Flap.Speed) % MathF.Tau;
        var pull = 0f;
        var step = MathF.Min(dt, LongestStep);
        if (dt > 0)
        {
            var speed = (pose.Tilt - (tilt0 ?? pose.Tilt)) / step;
            pull = Math.Clamp((speed - tiltV) / step, -MostPull, MostPull) * Pull;
            (tiltV, tilt0) = (speed, pose.Tilt);
        }
        foreach (var piece in pieces)
        {
            if (piece.Def.Wing == 0)
            {
                piece.V += step * (-Spring * piece.A - Friction * piece.V - pull);
                piece.A = Math.Clamp(piece.A + step * piece.V, -MostSwing, MostSwing);
                // It hangs down, however the staff leans.
                piece.View.Object.Rotation = Degrees(pose.Tilt - piece.A);
                continue;
            }
            var shut = pose.Flap.Far * (0.5f - 0.5f * MathF.Cos(flap));
            piece.View.Object.Rotation = Degrees(-0.13f * piece.Def.Wing * shut);
            piece.View.Object.Scale = new Vector2(1 - 0.43f * shut, 1);
        }

        static float Degrees(float radians) => radians * 180 / MathF.PI;
    }

    private sealed class Piece(StaffPiece def, SpriteView view)
    {
        public readonly StaffPiece Def = def;
        public readonly SpriteView View = view;
        /// <summary>Its angle and how fast it swings, in radians.</summary>
        public float A, V;
    }
}
