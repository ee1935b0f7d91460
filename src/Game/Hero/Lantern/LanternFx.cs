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
    /// <summary>As the width or height of a sprite, this means: calculate it from the other one, so that the sprite keeps its proportions.</summary>
    public const float SizeFromAspectRatio = 0;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => instance = null);
    private static LanternFx? instance;

    private readonly List<Piece> pieces = [];
    private readonly Stack<Piece> unusedPieces = new();
    private SpriteToDraw[] spritesToDraw = new SpriteToDraw[64];
    private int spriteCount;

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
    /// <param name="width">In cells, like the height. One of the two may be <see cref="SizeFromAspectRatio"/>.</param>
    /// <param name="degrees">Rotation, anticlockwise.</param>
    /// <param name="groundY">The y coordinate that decides which figures the sprite covers. By default, it is the sprite's own.</param>
    public void Put(Sprite sprite, Vector2 position, float width, float height, Color color, int order, bool isAdditive = false, float degrees = 0,
        bool isFlipped = false, float? groundY = null)
    {
        if (color.A <= 0) return;
        if (spriteCount == spritesToDraw.Length) Array.Resize(ref spritesToDraw, 2 * spriteCount);
        var (scaleX, scaleY) = (width / sprite.Size.X, height / sprite.Size.Y);
        // With SizeFromAspectRatio, the width or height is scaled like the other one.
        if (width <= 0) scaleX = scaleY;
        else if (height <= 0) scaleY = scaleX;
        var transform = Matrix3x2.CreateScale(isFlipped ? -scaleX : scaleX, scaleY);
        if (degrees != 0) transform *= Matrix3x2.CreateRotation(degrees * (MathF.PI / 180));
        transform.Translation = position;
        spritesToDraw[spriteCount++] = new SpriteToDraw(sprite, transform, color, order, groundY ?? position.Y, isAdditive);
    }

    // All OnUpdate calls of a frame come before the OnLateUpdate calls. So this removes the sprites of the last frame before new ones are added.
    protected override void OnUpdate()
    {
        spriteCount = 0;
        var dt = Clock.DeltaSeconds;
        for (var i = pieces.Count - 1; i >= 0; i--)
        {
            var piece = pieces[i];
            // While the field is frozen, most effects stand still. OnLateUpdate draws them anyway.
            if (GameField.Frozen && !piece.IsActiveWhileFieldIsFrozen) continue;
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

    protected override void AddTo(SortList list)
    {
        for (var i = 0; i < spriteCount; i++)
        {
            ref readonly var item = ref spritesToDraw[i];
            if (!list.IsVisible(item.Sprite.Bounds.Place(item.Transform), item.Order)) continue;
            // Sort a flying sprite by the ground below it, not by its height in the air. Draw is called with the index of the sprite (part).
            list.Add(this, item.Order, list.GetSortY(item.Transform.Translation with { Y = item.GroundY }), part: i);
        }
    }

    protected override void Draw(DrawList list, int part)
    {
        ref readonly var item = ref spritesToDraw[part];
        if (item.IsAdditive) list.Material = Material.Additive;
        list.DrawSprite(item.Sprite, item.Transform, item.Color);
    }

    private readonly record struct SpriteToDraw(Sprite Sprite, Matrix3x2 Transform, Color Color, int Order, float GroundY, bool IsAdditive);
}
