using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Bosses;

// The camera. During a fight it is nearer and looks at a point between the hero and the boss. When the hero stands in the gate of an
// arena, it shows the sleeping boss, unless monsters follow the hero: the player couldn't see them then.
public sealed partial class BossFight
{
    private const float FightZoom = 1.2f;
    // Greatest distances of the camera below and above the hero, as shares of the view's height. If the camera were farther down, the boss's health bar at
    // the upper edge of the view would cover the hero. If it were farther up, the hero's feet would be outside of the view.
    private const float MaxCameraDropInViewHeights = 0.27f, MaxCameraRiseInViewHeights = 0.39f;

    /// <summary>The camera follows this object while it doesn't look at the hero himself.</summary>
    private SceneObject cameraAnchor = null!;
    private Vector2 cameraOffsetFromHero;
    private float? zoomBeforeFight;
    private bool isHeroWatchingFromGate;

    protected override void OnLateUpdate()
    {
        if (field is not { Hero: { } hero, FieldCamera: { } camera }) return;
        var here = hero.Object.WorldPosition;
        isHeroWatchingFromGate = !Awake && Core != null && IsInGate(Lair!, here) && !IsFollowedByMonsters(here);
        var wantedOffset = GetWantedCameraOffset(here, camera.Camera.View.Height);
        // Approach the wanted offset gradually, at the same speed for every frame rate.
        cameraOffsetFromHero += (wantedOffset - cameraOffsetFromHero) * Math.Clamp(1 - MathF.Exp(-6 * Clock.DeltaSeconds), 0, 1);
        cameraAnchor.WorldPosition = here + cameraOffsetFromHero;
        var isBackAtHero = wantedOffset == Vector2.Zero && cameraOffsetFromHero.LengthSquared() <= 0.0001f;
        if (isBackAtHero && camera.Target == cameraAnchor) camera.SetTarget(hero.Object, snap: false);
        else if (!isBackAtHero && camera.Target != cameraAnchor) camera.SetTarget(cameraAnchor, snap: false);
    }

    private Vector2 GetWantedCameraOffset(Vector2 hero, float viewHeight)
    {
        if (Core is not { Over: false } boss) return Vector2.Zero;
        // A fight begins with a scene in which the boss wakes up. It lasts WakeT more seconds. The camera looks at the boss, and returns to the
        // hero shortly before the scene ends.
        const float ReturnToHeroSeconds = 0.7f;
        var isWaking = Awake && boss.WakeT > ReturnToHeroSeconds;
        var offset = (boss.HitPos + new Vector2(0, 1.2f) - hero) * GetCameraProgressFromHeroToBoss(boss, isWaking);
        // Don't move the camera so far that the hero leaves the view. Only while the boss wakes up, the hero may be below the lower edge of the view.
        offset.Y = Math.Clamp(offset.Y, -MaxCameraDropInViewHeights * viewHeight, isWaking ? float.MaxValue : MaxCameraRiseInViewHeights * viewHeight);
        return offset;
    }

    /// <summary>Returns how far the camera looks from the hero (0) towards the boss (1).</summary>
    private float GetCameraProgressFromHeroToBoss(BossCore boss, bool isWaking)
    {
        if (isHeroWatchingFromGate) return 0.7f;
        if (!Awake) return 0;
        if (isWaking) return 0.85f;
        return boss.Brain.IsBossOutOfSight() ? 0 : 0.5f;
    }

    /// <summary>Whether a point is in the gate of an arena. The closed rooms of hell have rock instead of a gate.</summary>
    private static bool IsInGate(FieldLairs.Lair lair, Vector2 p) => MathF.Abs(p.X - lair.Center.X) <= FieldLairs.GateHalf + 0.5f
        && p.Y < lair.Y - FieldLairs.Down && p.Y >= lair.Y - FieldLairs.Down - FieldLairs.RingDown && !FieldLairs.IsHell(lair);

    private static bool IsFollowedByMonsters(Vector2 hero)
    {
        const float SightSquared = Monster.Sight * Monster.Sight;
        var all = Monster.Active;
        for (var i = 0; i < all.Count; i++)
            if (all[i] is { IsDead: false, IsAsleep: false } monster && Vector2.DistanceSquared(hero, monster.Position) < SightSquared) return true;
        return false;
    }

    private void ZoomIn()
    {
        if (zoomBeforeFight != null || field?.FieldCamera is not { } camera) return;
        // Remember the zoom that the camera is moving to. Its present zoom may still be left over from the last fight.
        zoomBeforeFight = camera.ZoomTarget;
        camera.ZoomTo(Math.Clamp(camera.ZoomTarget * FightZoom, 0.3f, 2));
    }

    /// <summary>Shows the field as before the fight: the zoom, the minimap, and a hero who can move.</summary>
    private void ZoomOut()
    {
        field?.Hero?.LockInput(this, isLocked: false);
        if (zoomBeforeFight is { } zoom) field?.FieldCamera?.ZoomTo(zoom);
        zoomBeforeFight = null;
        FieldHud.Instance?.ShowMinimap(true);
    }
}
