using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>
/// Draws what the lanterns' powers show. A mark lasts one picture: whoever wants it puts it again in each late update. A
/// <see cref="Piece"/> lives for a moment and puts itself.
/// </summary>
public sealed partial class LanternFx : Drawable
{
    private static readonly StaticReset Resets = new(() => instance = null);
    private static LanternFx? instance;

    private readonly List<Piece> live = [];
    private readonly Stack<Piece> free = new();
    private Mark[] marks = new Mark[64];
    private int used;

    public override Rect LocalBounds => default;

    /// <summary>Null where there is no field.</summary>
    public static LanternFx? Get()
    {
        if (instance == null && GameField.Instance is { } field)
            instance = new SceneObject("LanternFx", field.FxRoot ?? field.Object).Add<LanternFx>();
        return instance;
    }

    /// <summary>Something that lasts a while; the caller fills in what its two methods read.</summary>
    /// <param name="paint">Puts it, in each picture.</param>
    /// <param name="step">Moves it on while the field isn't frozen, the last time when its life is over.</param>
    public Piece Spawn(float life, Action<LanternFx, Piece> paint, Action<LanternFx, Piece>? step = null)
    {
        if (!free.TryPop(out var piece)) piece = new Piece();
        piece.Begin(life, paint, step);
        live.Add(piece);
        return piece;
    }

    /// <summary>Shows a sprite in this picture.</summary>
    /// <param name="w">In cells; 0 keeps the picture's proportions.</param>
    /// <param name="h">As the width.</param>
    /// <param name="light">Adds itself to what lies below.</param>
    /// <param name="degrees">Anticlockwise.</param>
    /// <param name="groundY">Where it stands, when that isn't its own place.</param>
    public void Put(Sprite s, Vector2 at, float w, float h, Color c, int order, bool light = false, float degrees = 0,
        bool flip = false, float? groundY = null)
    {
        if (c.A <= 0) return;
        if (used == marks.Length) Array.Resize(ref marks, 2 * used);
        var (x, y) = (w / s.Size.X, h / s.Size.Y);
        if (w <= 0) x = y;
        else if (h <= 0) y = x;
        var place = Matrix3x2.CreateScale(flip ? -x : x, y);
        if (degrees != 0) place *= Matrix3x2.CreateRotation(degrees * (MathF.PI / 180));
        place.Translation = at;
        marks[used++] = new Mark(s, place, c, order, groundY ?? at.Y, light);
    }

    // All updates come before the late ones, in which the marks are put.
    protected override void OnUpdate()
    {
        used = 0;
        var dt = Clock.Delta;
        for (var i = live.Count - 1; i >= 0; i--)
        {
            var piece = live[i];
            if (GameField.Frozen && !piece.Always) continue;
            piece.T += dt;
            if (piece.T > piece.Life) piece.T = piece.Life;
            piece.Step?.Invoke(this, piece);
            if (piece.T < piece.Life) continue;
            live.RemoveAt(i);
            free.Push(piece);
        }
    }

    protected override void OnLateUpdate()
    {
        for (var i = 0; i < live.Count; i++) live[i].Paint(this, live[i]);
    }

    protected override void OnDestroyed()
    {
        if (instance == this) instance = null;
    }

    protected override void Collect(SortList list)
    {
        for (var i = 0; i < used; i++)
        {
            ref readonly var mark = ref marks[i];
            if (!list.IsVisible(mark.Sprite.Bounds.Place(mark.Place), mark.Order)) continue;
            list.Add(this, mark.Order, list.GetSortY(mark.Place.Translation with { Y = mark.GroundY }), i);
        }
    }

    protected override void Draw(DrawList list, int part)
    {
        ref readonly var mark = ref marks[part];
        if (mark.Light) list.Material = Material.Additive;
        list.Sprite(mark.Sprite, mark.Place, mark.Color);
    }

    private readonly record struct Mark(Sprite Sprite, Matrix3x2 Place, Color Color, int Order, float GroundY, bool Light);
}
