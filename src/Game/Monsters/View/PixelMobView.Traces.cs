using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Monsters.View;

// What it leaves behind: afterimages, and heaps of earth where it digs.
public sealed partial class PixelMobView
{
    private readonly List<SpriteView> afterimages = [];
    private SpriteView? mound, moundFront, aimMound, aimMoundFront, aimPeek;
    private SceneObject? aimRoot;

    /// <summary>A heap of earth where it stands.</summary>
    /// <param name="isShown">Off hides it.</param>
    /// <param name="height">How high it is.</param>
    /// <param name="earthColor">The earth, for those without a painted heap.</param>
    /// <param name="topColor">Its cap.</param>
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

    /// <summary>A heap of earth where it will come up.</summary>
    /// <param name="isShown">Off hides it.</param>
    /// <param name="position">In the world.</param>
    /// <param name="height">How high it is.</param>
    /// <param name="earthColor">The earth, for those without a painted heap.</param>
    /// <param name="topColor">Its cap.</param>
    /// <param name="isShaking">It's about to break open.</param>
    /// <param name="peek">How far a head looks out, 0 to 1.</param>
    public void SetAimMound(bool isShown, Vector2 position, float height, Color earthColor, Color topColor, bool isShaking, float peek)
    {
        if (!isShown)
        {
            HideAimMound();
            return;
        }
        if (isShaking) position.X += (Clock.Time.CountCycles(30) % 2 == 1 ? ShiverPx : -ShiverPx) * Px;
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
        var q = Math.Clamp(peek, 0, 1);
        var e = q * q * (3 - 2 * q);
        aimPeek.Object.Scale = new Vector2(1, e + (1 - e) * 0.15f);
    }

    public void HideAimMound()
    {
        if (aimRoot != null) aimRoot.IsActive = false;
    }

    /// <summary>It rises under the hero: a figure of its own that stands before his feet.</summary>
    private static SceneObject CreateAimRoot()
    {
        var made = new SceneObject("AimMound");
        made.Add<SortGroup>(static g => (g.Order, g.ForwardOffset) = (DrawOrders.Figures, 0.1f));
        made.SetParent(GameField.Instance?.FxRoot ?? SceneTree.Scene);
        return made;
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
        var painted = art?.illustratedMound;
        sprite.IsEnabled = true;
        sprite.Sprite = painted ?? PixelSprites.Mound(height, earthColor, topColor);
        sprite.Order = painted == null ? 1 : art!.illustratedMoundFront != null ? body!.Order - 1 : body!.Order + 1;
        sprite.Object.Scale = new Vector2(1, painted == null ? 1 : height);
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
