using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.Hero.Staff;

// The loose pieces of a staff: some swing when the staff moves, others beat like wings.
public sealed partial class HeroStaffHold
{
    // Angles are in radians, times in seconds.
    private const float MaxSwingRadians = 1.1f, MaxStaffAcceleration = 80, MaxStepSeconds = 0.05f;
    private const float SpringForce = 70, Friction = 4.5f, SwingForceFactor = 0.85f;

    private readonly List<LooseStaffPiece> looseStaffPieces = [];
    private float wingPhase, tiltSpeed;
    private float? previousTilt;

    private void BuildLooseStaffPieces(Spell spell)
    {
        foreach (var piece in looseStaffPieces) piece.View.Object.Destroy();
        looseStaffPieces.Clear();
        // Begin without a previous tilt, so that the change to this staff doesn't count as a movement.
        (previousTilt, tiltSpeed) = (null, 0);
        var orderBehindHero = (rig!.Player.Nodes.Min(static node => node.DrawOrder) - 1) * RigSortOrder.Step;
        foreach (var definition in spell.LooseStaffPieces)
        {
            var view = new SceneObject("Piece", staffView.Object) { Position = ConvertSpritePointToStaff(definition.X, definition.Y) }.Add<SpriteView>();
            (view.Sprite, view.DrawOrder) = (FindSprite(definition.SpriteName), orderBehindHero);
            looseStaffPieces.Add(new LooseStaffPiece(definition, view));
        }
    }

    private void MoveLooseStaffPieces(in HeroStaffPose pose, float dt)
    {
        if (looseStaffPieces.Count == 0) return;
        wingPhase = (wingPhase + dt * pose.WingBeat.Speed) % MathF.Tau;
        // Limit the step, so that the pieces don't swing too far after a long frame.
        var step = MathF.Min(dt, MaxStepSeconds);
        var swingForce = dt > 0 ? UpdateTiltAndGetSwingForce(pose.StaffTiltRadians, step) : 0;
        foreach (var piece in looseStaffPieces)
        {
            if (piece.Definition.WingSide != 0) BeatWing(piece, pose.WingBeat.Size);
            else Swing(piece, pose.StaffTiltRadians, swingForce, step);
        }
    }

    /// <summary>Remembers how fast the staff tilts. Returns the force with which its acceleration makes the loose pieces swing.</summary>
    private float UpdateTiltAndGetSwingForce(float tilt, float dt)
    {
        var newTiltSpeed = (tilt - (previousTilt ?? tilt)) / dt;
        var acceleration = (newTiltSpeed - tiltSpeed) / dt;
        (tiltSpeed, previousTilt) = (newTiltSpeed, tilt);
        return Math.Clamp(acceleration, -MaxStaffAcceleration, MaxStaffAcceleration) * SwingForceFactor;
    }

    /// <summary>Lets a piece swing like a pendulum on a spring.</summary>
    private static void Swing(LooseStaffPiece piece, float staffTilt, float swingForce, float dt)
    {
        piece.SwingRadiansPerSecond += dt * (-SpringForce * piece.SwingRadians - Friction * piece.SwingRadiansPerSecond - swingForce);
        piece.SwingRadians = Math.Clamp(piece.SwingRadians + dt * piece.SwingRadiansPerSecond, -MaxSwingRadians, MaxSwingRadians);
        // Add the tilt of the staff, so that the piece hangs straight down however the staff leans.
        piece.View.Object.RotationDegrees = ToDegrees(staffTilt - piece.SwingRadians);
    }

    private void BeatWing(LooseStaffPiece piece, float beatSize)
    {
        var closed = beatSize * (0.5f - 0.5f * MathF.Cos(wingPhase));
        piece.View.Object.RotationDegrees = ToDegrees(-0.13f * piece.Definition.WingSide * closed);
        piece.View.Object.Scale = new Vector2(1 - 0.43f * closed, 1);
    }

    private static float ToDegrees(float radians) => radians * 180 / MathF.PI;

    private sealed class LooseStaffPiece(StaffPiece definition, SpriteView view)
    {
        public readonly StaffPiece Definition = definition;
        public readonly SpriteView View = view;
        public float SwingRadians, SwingRadiansPerSecond;
    }
}
