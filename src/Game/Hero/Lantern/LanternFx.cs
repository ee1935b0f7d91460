using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>
/// Draws the effects of lantern powers. To show a sprite for one frame, call <see cref="Put"/> in OnLateUpdate. To show an
/// effect for some time, call <see cref="Spawn"/>: its <see cref="Piece"/> then calls Put in each frame.
/// </summary>
public sealed partial class LanternFx : Drawable
{
    private static readonly StaticReset Resets = new(() => instance = null);
    private static LanternFx? instance;

    private readonly List<Piece> pieces = [];
    private readonly Stack<Piece> unusedPieces = new();
    private Mark[] marks = new Mark[64];
    private int markCount;

    public override Rect LocalBounds => default;

    /// <summary>Returns the instance, and creates it if necessary. Returns null outside of the field.</summary>
    public static LanternFx? Get()
    {
        if (instance == null && GameField.Instance is { } field)
            instance = new SceneObject("LanternFx", field.FxRoot ?? field.Object).Add<LanternFx>();
        return instance;
    }

    /// <summary>Starts an effect. The caller then sets the fields that the two callbacks use.</summary>
    /// <param name="duration">In seconds.</param>
    /// <param name="paint">Draws the effect, in each frame.</param>
    /// <param name="update">Updates the effect in each frame, except while the field is frozen. It is also called once at the end.</param>
    public Piece Spawn(float duration, Action<LanternFx, Piece> paint, Action<LanternFx, Piece>? update = null)
    {
        if (!unusedPieces.TryPop(out var piece)) piece = new Piece();
        piece.Begin(duration, paint, update);
        pieces.Add(piece);
        return piece;
    }

    /// <summary>Draws a sprite in this frame.</summary>
    /// <param name="width">Width in cells. With 0, the width is calculated from the height and the sprite's proportions.</param>
    /// <param name="height">Height in cells. With 0, the height is calculated from the width.</param>
    /// <param name="isAdditive">True for additive blending.</param>
    /// <param name="degrees">Rotation, anticlockwise.</param>
    /// <param name="groundY">The y coordinate that decides which figures the sprite covers. By default, it is the sprite's own.</param>
    public void Put(Sprite sprite, Vector2 position, float width, float height, Color color, int order, bool isAdditive = false, float degrees = 0,
        bool isFlipped = false, float? groundY = null)
    {
        if (color.A <= 0) return;
        if (markCount == marks.Length) Array.Resize(ref marks, 2 * markCount);
        var (scaleX, scaleY) = (width / sprite.Size.X, height / sprite.Size.Y);
        // A missing width or height follows from the other one, so that the sprite keeps its proportions.
        if (width <= 0) scaleX = scaleY;
        else if (height <= 0) scaleY = scaleX;
        var transform = Matrix3x2.CreateScale(isFlipped ? -scaleX : scaleX, scaleY);
        if (degrees != 0) transform *= Matrix3x2.CreateRotation(degrees * (MathF.PI / 180));
        transform.Translation = position;
        marks[markCount++] = new Mark(sprite, transform, color, order, groundY ?? position.Y, isAdditive);
    }

    // All OnUpdate calls of a frame come before the OnLateUpdate calls. So this removes the old marks before the new ones are added.
    protected override void OnUpdate()
    {
        markCount = 0;
        var dt = Clock.Delta;
        for (var i = pieces.Count - 1; i >= 0; i--)
        {
            var piece = pieces[i];
            if (GameField.Frozen && !piece.IsActiveWhileFrozen) continue;
            piece.Age += dt;
            if (piece.Age > piece.Life) piece.Age = piece.Life;
            piece.Update?.Invoke(this, piece);
            if (piece.Age < piece.Life) continue;
            pieces.RemoveAt(i);
            unusedPieces.Push(piece);
        }
    }

    protected override void OnLateUpdate()
    {
        for (var i = 0; i < pieces.Count; i++) pieces[i].Paint(this, pieces[i]);
    }

    protected override void OnDestroyed()
    {
        if (instance == this) instance = null;
    }

    protected override void Collect(SortList list)
    {
        for (var i = 0; i < markCount; i++)
        {
            ref readonly var mark = ref marks[i];
            if (!list.IsVisible(mark.Sprite.Bounds.Place(mark.Transform), mark.Order)) continue;
            list.Add(this, mark.Order, list.GetSortY(mark.Transform.Translation with { Y = mark.GroundY }), i);
        }
    }

    protected override void Draw(DrawList list, int part)
    {
        ref readonly var mark = ref marks[part];
        if (mark.IsAdditive) list.Material = Material.Additive;
        list.Sprite(mark.Sprite, mark.Transform, mark.Color);
    }

    private readonly record struct Mark(Sprite Sprite, Matrix3x2 Transform, Color Color, int Order, float GroundY, bool IsAdditive);
}
