using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Bosses;

// In a fight the camera is nearer and looks between hero and boss. From the gate it shows who sleeps there, unless monsters
// follow the hero: they would be off the picture.
public sealed partial class BossFight
{
    private const float FightZoom = 1.2f, GateLook = 0.7f;

    /// <summary>
    /// The hero stands at most so far above and below the middle, as shares of the picture's height: there the boss's bar begins,
    /// and here his feet would leave the picture.
    /// </summary>
    private const float HeroHighest = 0.27f, HeroLowest = 0.39f;

    private SceneObject camAnchor = null!;
    private Vector2 camOff;
    private float? baseZoom;
    private bool looks;

    protected override void OnLateUpdate()
    {
        if (field is not { Hero: { } hero, FieldCamera: { } camera }) return;
        var here = hero.Object.WorldPosition;
        var target = Vector2.Zero;
        looks = !Awake && Core != null && InGate(Lair!, here) && !Followed(here);
        if (Core is { Over: false } boss)
        {
            // When he wakes all eyes are on him.
            var wakes = Awake && boss.WakeT > 0.7f;
            var share = looks ? GateLook : !Awake ? 0 : wakes ? 0.85f : boss.Brain.Away() ? 0 : 0.5f;
            target = (boss.HitPos + new Vector2(0, 1.2f) - here) * share;
            var height = camera.Camera.View.Height;
            target.Y = Math.Clamp(target.Y, -HeroHighest * height, wakes ? float.MaxValue : HeroLowest * height);
        }
        camOff += (target - camOff) * Math.Clamp(1 - MathF.Exp(-6 * Clock.Delta), 0, 1);
        camAnchor.WorldPosition = here + camOff;
        var back = target == Vector2.Zero && camOff.LengthSquared() <= 0.0001f;
        if (back && camera.Target == camAnchor) camera.SetTarget(hero.Object, snap: false);
        else if (!back && camera.Target != camAnchor) camera.SetTarget(camAnchor, snap: false);
    }

    /// <summary>The closed rooms of hell have no gate: there is rock.</summary>
    private static bool InGate(FieldLairs.Lair lair, Vector2 p) => MathF.Abs(p.X - lair.Center.X) <= FieldLairs.GateHalf + 0.5f
        && p.Y < lair.Y - FieldLairs.Down && p.Y >= lair.Y - FieldLairs.Down - FieldLairs.RingDown && !FieldLairs.IsHell(lair);

    private static bool Followed(Vector2 here)
    {
        var all = Monster.Active;
        for (var i = 0; i < all.Count; i++)
            if (all[i] is { IsDead: false, IsAsleep: false } one && Vector2.DistanceSquared(here, one.Position) < Monster.Sight * Monster.Sight) return true;
        return false;
    }

    private void ZoomIn()
    {
        if (baseZoom != null || field?.FieldCamera is not { } camera) return;
        // Who steps out and in again finds the view still on its way back.
        baseZoom = camera.ZoomTarget;
        camera.ZoomTo(Math.Clamp(camera.ZoomTarget * FightZoom, 0.3f, 2));
    }

    private void ZoomOut()
    {
        field?.Hero?.LockInput(this, false);
        if (baseZoom is { } zoom) field?.FieldCamera?.ZoomTo(zoom);
        baseZoom = null;
        FieldHud.Instance?.ShowMinimap(true);
    }
}
