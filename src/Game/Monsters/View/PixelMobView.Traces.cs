using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Monsters.View;

// What it leaves behind: afterimages, and heaps of earth where it digs.
public sealed partial class PixelMobView
{
    private readonly List<SpriteView> ghosts = [];
    private SpriteView? mound, moundFront, aimMound, aimMoundFront, aimPeek;
    private SceneObject? aim;

    /// <summary>A heap of earth where it stands.</summary>
    /// <param name="on">Off hides it.</param>
    /// <param name="k">How high it is.</param>
    /// <param name="c1">The earth, for those without a painted heap.</param>
    /// <param name="c2">Its cap.</param>
    public void SetMound(bool on, float k, Color c1, Color c2)
    {
        if (!on)
        {
            Hide(mound);
            Hide(moundFront);
            return;
        }
        mound ??= Part("Mound", Object);
        ShowMound(mound, k, c1, c2);
        if (art?.illustratedMoundFront == null) return;
        moundFront ??= Part("MoundFront", Object);
        ShowFront(moundFront, mound);
    }

    /// <summary>A heap of earth where it will come up.</summary>
    /// <param name="on">Off hides it.</param>
    /// <param name="pos">In the world.</param>
    /// <param name="k">How high it is.</param>
    /// <param name="c1">The earth, for those without a painted heap.</param>
    /// <param name="c2">Its cap.</param>
    /// <param name="shake">It's about to break open.</param>
    /// <param name="peek">How far a head looks out, 0 to 1.</param>
    public void SetAimMound(bool on, Vector2 pos, float k, Color c1, Color c2, bool shake, float peek)
    {
        if (!on)
        {
            HideAimMound();
            return;
        }
        if (shake) pos.X += (Clock.Time.CountCycles(30) % 2 == 1 ? ShiverPx : -ShiverPx) * Px;
        aim ??= MakeAim();
        aim.IsActive = true;
        aim.WorldPosition = pos;
        aimMound ??= Part("Mound", aim);
        ShowMound(aimMound, k, c1, c2);
        if (art?.illustratedMoundFront != null)
        {
            aimMoundFront ??= Part("MoundFront", aim);
            ShowFront(aimMoundFront, aimMound);
        }
        aimPeek ??= Part("Peek", aim);
        aimPeek.IsEnabled = peek > 0;
        aimPeek.Sprite = art?.illustratedPeek;
        var q = Math.Clamp(peek, 0, 1);
        var e = q * q * (3 - 2 * q);
        aimPeek.Object.Scale = new Vector2(1, e + (1 - e) * 0.15f);
    }

    public void HideAimMound()
    {
        if (aim != null) aim.IsActive = false;
    }

    /// <summary>It rises under the hero: a figure of its own that stands before his feet.</summary>
    private static SceneObject MakeAim()
    {
        var made = new SceneObject("AimMound");
        made.Add<SortGroup>(static g => (g.Order, g.ForwardOffset) = (DrawOrders.Figures, 0.1f));
        made.SetParent(GameField.Instance?.FxRoot ?? SceneTree.Scene);
        return made;
    }

    private static void Hide(SpriteView? part)
    {
        if (part != null) part.IsEnabled = false;
    }

    private void ShowFront(SpriteView front, SpriteView back)
    {
        front.IsEnabled = true;
        front.Sprite = art!.illustratedMoundFront;
        front.Order = body!.Order + 1;
        front.Color = back.Color;
        front.Object.Position = back.Object.Position;
        front.Object.Scale = back.Object.Scale;
    }

    private static SpriteView Part(string name, SceneObject parent) => new SceneObject(name, parent).Add<SpriteView>();

    private void ShowMound(SpriteView at, float k, Color c1, Color c2)
    {
        var painted = art?.illustratedMound;
        at.IsEnabled = true;
        at.Sprite = painted ?? PixelSprites.Mound(k, c1, c2);
        at.Order = painted == null ? 1 : art!.illustratedMoundFront != null ? body!.Order - 1 : body!.Order + 1;
        at.Object.Scale = new Vector2(1, painted == null ? 1 : k);
        at.Object.Position = default;
    }

    private void FadeMound(float alpha)
    {
        if (mound != null) mound.Color = Color.White.WithAlpha(alpha);
        if (moundFront != null) moundFront.Color = Color.White.WithAlpha(alpha);
    }

    private void ShowGhosts(List<Vector3> points, Vector2 shift)
    {
        for (var i = ghosts.Count; i < points.Count; i++)
            ghosts.Add(new SceneObject("Ghost", Object).Add<SpriteView>(g => g.Order = body!.Order - 1));
        for (var i = 0; i < ghosts.Count; i++)
        {
            var ghost = ghosts[i];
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
