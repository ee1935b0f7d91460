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
    private SpriteView? mound, moundFront, surfacingMound, surfacingMoundFront, peekingHead;
    private SceneObject? surfacingMoundRoot;

    /// <summary>Shows or hides a heap of earth at the monster's position.</summary>
    public void SetMound(bool isShown, float height, Color earthColor, Color topColor)
    {
        if (!isShown)
        {
            HideMound();
            return;
        }
        mound ??= AddSprite("Mound", Object);
        ShowMound(mound, height, earthColor, topColor);
        if (art?.illustratedMoundFront == null) return;
        moundFront ??= AddSprite("MoundFront", Object);
        ShowMoundFront(moundFront, mound);
    }

    public void HideMound()
    {
        HideSprite(mound);
        HideSprite(moundFront);
    }

    /// <summary>Shows or hides a heap of earth where the monster will come up. It can tremble as a warning.</summary>
    public void SetAimMound(bool isShown, Vector2 surfacingPosition, float height, Color earthColor, Color topColor, bool isShaking, float headShare)
    {
        if (!isShown)
        {
            HideAimMound();
            return;
        }
        if (isShaking) surfacingPosition.X += GetShiverOffsetCells(Clock.Time);
        surfacingMoundRoot ??= CreateSurfacingMoundRoot();
        surfacingMoundRoot.IsActive = true;
        surfacingMoundRoot.WorldPosition = surfacingPosition;
        surfacingMound ??= AddSprite("Mound", surfacingMoundRoot);
        ShowMound(surfacingMound, height, earthColor, topColor);
        if (art?.illustratedMoundFront != null)
        {
            surfacingMoundFront ??= AddSprite("MoundFront", surfacingMoundRoot);
            ShowMoundFront(surfacingMoundFront, surfacingMound);
        }
        peekingHead ??= AddSprite("Peek", surfacingMoundRoot);
        peekingHead.IsEnabled = headShare > 0;
        peekingHead.Sprite = art?.illustratedPeek;
        // The head rises slowly at first and at the end.
        var progress = Math.Clamp(headShare, 0, 1);
        var eased = progress * progress * (3 - 2 * progress);
        peekingHead.Object.Scale = new Vector2(1, eased + (1 - eased) * 0.15f);
    }

    public void HideAimMound()
    {
        if (surfacingMoundRoot != null) surfacingMoundRoot.IsActive = false;
    }

    /// <summary>Creates the parent of the heap that marks where the monster will come up. It is drawn slightly in front of the hero.</summary>
    private static SceneObject CreateSurfacingMoundRoot()
    {
        var root = new SceneObject("AimMound");
        root.Add<SortGroup>(static g => (g.DrawOrder, g.SortOffsetToFront) = (DrawOrders.Figures, 0.1f));
        root.SetParent(GameField.Instance?.FxRoot ?? SceneTree.SceneRoot);
        return root;
    }

    private static void HideSprite(SpriteView? part)
    {
        if (part != null) part.IsEnabled = false;
    }

    private void ShowMoundFront(SpriteView front, SpriteView moundBehind)
    {
        // The front part of a heap of earth covers the monster's feet. The back part is behind the monster.
        front.IsEnabled = true;
        front.Sprite = art!.illustratedMoundFront;
        front.DrawOrder = body!.DrawOrder + 1;
        front.Color = moundBehind.Color;
        front.Object.Position = moundBehind.Object.Position;
        front.Object.Scale = moundBehind.Object.Scale;
    }

    private static SpriteView AddSprite(string name, SceneObject parent) => new SceneObject(name, parent).Add<SpriteView>();

    private void ShowMound(SpriteView sprite, float height, Color earthColor, Color topColor)
    {
        sprite.IsEnabled = true;
        sprite.Object.Position = default;
        if (art?.illustratedMound is not { } paintedMound)
        {
            // The monster's art has no heap of earth. Show a simple one in these colours, in front of the body.
            sprite.Sprite = PixelSprites.Mound(height, earthColor, topColor);
            sprite.DrawOrder = 1;
            sprite.Object.Scale = Vector2.One;
            return;
        }
        sprite.Sprite = paintedMound;
        // The whole heap is in front of the body, unless it has a separate front part (see ShowMoundFront). Then this sprite is the part behind the body.
        var hasFrontPart = art.illustratedMoundFront != null;
        sprite.DrawOrder = body!.DrawOrder + (hasFrontPart ? -1 : 1);
        sprite.Object.Scale = new Vector2(1, height);
    }

    private void FadeMound(float alpha)
    {
        if (mound != null) mound.Color = Color.White.WithAlpha(alpha);
        if (moundFront != null) moundFront.Color = Color.White.WithAlpha(alpha);
    }

    /// <param name="positionsWithHeight">Feet on the ground (X, Y) and their height above it (Z), newest first. Older ones are paler.</param>
    /// <param name="spriteOffset">Shift of the sprite away from the feet's position, while the body rolls or hovers.</param>
    private void ShowAfterimages(List<Vector3> positionsWithHeight, Vector2 spriteOffset)
    {
        for (var i = afterimages.Count; i < positionsWithHeight.Count; i++)
            afterimages.Add(new SceneObject("Ghost", Object).Add<SpriteView>(g => g.DrawOrder = body!.DrawOrder - 1));
        for (var i = 0; i < afterimages.Count; i++)
        {
            var ghost = afterimages[i];
            ghost.IsEnabled = i < positionsWithHeight.Count;
            if (!ghost.IsEnabled) continue;
            ghost.Sprite = body!.Sprite;
            ghost.IsFlippedX = body.IsFlippedX;
            ghost.OverlayColor = Color.White;
            ghost.Color = Color.White.WithAlpha(MathF.Max(0, 0.42f - 0.11f * (i + 1)));
            ghost.Object.Scale = body.Object.Scale;
            ghost.Object.RotationDegrees = body.Object.RotationDegrees;
            var heightAboveGround = positionsWithHeight[i].Z;
            ghost.Object.WorldPosition = new Vector2(positionsWithHeight[i].X, positionsWithHeight[i].Y + heightAboveGround) + spriteOffset;
        }
    }
}
