using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hud;

namespace Lampwarren.Game.Bosses;

// In a fight the camera is nearer and looks between hero and boss.
public sealed partial class BossFight
{
    private const float FightZoom = 1.2f;

    private SceneObject camAnchor = null!;
    private Vector2 camOff;
    private float? baseZoom;

    protected override void OnLateUpdate()
    {
        if (field is not { Hero: { } hero, FieldCamera: { } camera }) return;
        var here = hero.Object.WorldPosition;
        var target = Vector2.Zero;
        if (Fighting && !Core!.Over)
            target = (Core.HitPos + new Vector2(0, 1.2f) - here) * (Core.WakeT > 0.7f ? 0.85f : 0.5f);
        camOff += (target - camOff) * Math.Clamp(1 - MathF.Exp(-6 * Clock.Delta), 0, 1);
        camAnchor.WorldPosition = here + camOff;
        var back = target == Vector2.Zero && camOff.LengthSquared() <= 0.0001f;
        if (back && camera.Target == camAnchor) camera.SetTarget(hero.Object, snap: false);
        else if (!back && camera.Target != camAnchor) camera.SetTarget(camAnchor, snap: false);
    }

    private void ZoomIn()
    {
        if (baseZoom != null || field?.FieldCamera is not { } camera) return;
        baseZoom = camera.Zoom;
        camera.ZoomTo(Math.Clamp(camera.Zoom * FightZoom, 0.3f, 2));
    }

    private void ZoomOut()
    {
        field?.Hero?.LockInput(this, false);
        if (baseZoom is { } zoom) field?.FieldCamera?.ZoomTo(zoom);
        baseZoom = null;
        FieldHud.Instance?.ShowMinimap(true);
    }
}
