using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Monsters.View;

// Afterimages, and the heaps of earth of monsters that dig.
public sealed partial class PixelMobView
{
    private readonly List<SpriteView> afterimages = [];
    private SpriteView? mound, moundFront, aimMound, aimMoundFront, aimPeek;
    private SceneObject? aimRoot;

    /// <summary>Shows or hides a heap of earth at the monster's position.</summary>
    /// <param name="isShown">False hides the heap.</param>
    /// <param name="height">Height of the heap. 1 is normal.</param>
    /// <param name="earthColor">Colour of the heap if the monster's art contains none.</param>
    /// <param name="topColor">Colour of the top of the heap.</param>
    public void SetMound(bool isShown, float height, Color earthColor, Color topColor)
    {
        if (!isShown)
        {
            HideSprite(mound);
            HideSprite(moundFront);
            return;
        }
        mound ??= AddSprite("Mound", Object);
        ShowMound(mound, height, earthColor, topColor);
        if (art?.illustratedMoundFront == null) return;
        moundFront ??= AddSprite("MoundFront", Object);
        ShowMoundFront(moundFront, mound);
    }

    /// <summary>Shows or hides a heap of earth where the monster will come up.</summary>
    /// <param name="isShown">False hides the heap.</param>
    /// <param name="position">Position in the world.</param>
    /// <param name="height">Height of the heap. 1 is normal.</param>
    /// <param name="earthColor">Colour of the heap if the monster's art contains none.</param>
    /// <param name="topColor">Colour of the top of the heap.</param>
    /// <param name="isShaking">Whether the heap shakes.</param>
    /// <param name="peek">How far the monster's head looks out, 0 to 1.</param>
    public void SetAimMound(bool isShown, Vector2 position, float height, Color earthColor, Color topColor, bool isShaking, float peek)
    {
        if (!isShown)
        {
            HideAimMound();
            return;
        }
        if (isShaking) position.X += GetShiverOffset(Clock.Time);
        aimRoot ??= CreateAimRoot();
        aimRoot.IsActive = true;
        aimRoot.WorldPosition = position;
        aimMound ??= AddSprite("Mound", aimRoot);
        ShowMound(aimMound, height, earthColor, topColor);
        if (art?.illustratedMoundFront != null)
        {
            aimMoundFront ??= AddSprite("MoundFront", aimRoot);
            ShowMoundFront(aimMoundFront, aimMound);
        }
        aimPeek ??= AddSprite("Peek", aimRoot);
        aimPeek.IsEnabled = peek > 0;
        aimPeek.Sprite = art?.illustratedPeek;
        var progress = Math.Clamp(peek, 0, 1);
        var eased = progress * progress * (3 - 2 * progress);
        aimPeek.Object.Scale = new Vector2(1, eased + (1 - eased) * 0.15f);
    }

    public void HideAimMound()
    {
        if (aimRoot != null) aimRoot.IsActive = false;
    }

    /// <summary>Creates the parent of the heap under the hero. It is sorted as a figure that is slightly in front of him.</summary>
    private static SceneObject CreateAimRoot()
    {
        var root = new SceneObject("AimMound");
        root.Add<SortGroup>(static g => (g.Order, g.ForwardOffset) = (DrawOrders.Figures, 0.1f));
        root.SetParent(GameField.Instance?.FxRoot ?? SceneTree.Scene);
        return root;
    }

    private static void HideSprite(SpriteView? part)
    {
        if (part != null) part.IsEnabled = false;
    }

    private void ShowMoundFront(SpriteView front, SpriteView back)
    {
        front.IsEnabled = true;
        front.Sprite = art!.illustratedMoundFront;
        front.Order = body!.Order + 1;
        front.Color = back.Color;
        front.Object.Position = back.Object.Position;
        front.Object.Scale = back.Object.Scale;
    }

    private static SpriteView AddSprite(string name, SceneObject parent) => new SceneObject(name, parent).Add<SpriteView>();

    private void ShowMound(SpriteView sprite, float height, Color earthColor, Color topColor)
    {
        var paintedMound = art?.illustratedMound;
        var hasFront = art?.illustratedMoundFront != null;
        sprite.IsEnabled = true;
        sprite.Sprite = paintedMound ?? PixelSprites.Mound(height, earthColor, topColor);
        // A heap in two parts has the body between them.
        sprite.Order = paintedMound == null ? 1 : body!.Order + (hasFront ? -1 : 1);
        sprite.Object.Scale = new Vector2(1, paintedMound == null ? 1 : height);
        sprite.Object.Position = default;
    }

    private void FadeMound(float alpha)
    {
        if (mound != null) mound.Color = Color.White.WithAlpha(alpha);
        if (moundFront != null) moundFront.Color = Color.White.WithAlpha(alpha);
    }

    private void ShowAfterimages(List<Vector3> points, Vector2 shift)
    {
        for (var i = afterimages.Count; i < points.Count; i++)
            afterimages.Add(new SceneObject("Ghost", Object).Add<SpriteView>(g => g.Order = body!.Order - 1));
        for (var i = 0; i < afterimages.Count; i++)
        {
            var ghost = afterimages[i];
            ghost.IsEnabled = i < points.Count;
            if (!ghost.IsEnabled) continue;
            ghost.Sprite = body!.Sprite;
            ghost.FlipX = body.FlipX;
            ghost.Fill = Color.White;
            ghost.Color = Color.White.WithAlpha(MathF.Max(0, 0.42f - 0.11f * (i + 1)));
            ghost.Object.Scale = body.Object.Scale;
            ghost.Object.Rotation = body.Object.Rotation;
            ghost.Object.WorldPosition = new Vector2(points[i].X, points[i].Y + points[i].Z) + shift;
        }
    }
}
