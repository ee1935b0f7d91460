using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Field.Loot;

// How it lies there.
public sealed partial class FieldLostBag
{
    /// <summary>Of its mark on the map.</summary>
    public static readonly Color MapColor = Color.FromBytes(255, 90, 122);

    private const float Px = 1 / GameUnits.HtmlCellPx;

    private static readonly Color Glow = MapColor.WithAlpha(0.45f);
    private static readonly Color ShadowColor = Color.FromBytes(20, 10, 16).WithAlpha(0.32f);
    private static readonly Color LabelColor = Color.FromBytes(255, 208, 218);

    private SceneObject? parent, go;
    private SpriteView iconR = null!;
    private TextView label = null!;

    private void Draw()
    {
        var near = bag != null && field?.Hero is { } hero && IsNear(hero.Object.WorldPosition - Pos);
        if (go != null) go.IsActive = near;
        if (!near) return;
        go ??= Build();
        go.WorldPosition = Pos;
        var bob = 5 * Clock.Time.GetWave(3);
        var middle = (iconR.Sprite?.Bounds.Center.Y ?? 0) * iconR.Object.Scale.Y;
        iconR.Object.Position = new Vector2(0, (38 - bob) * Px - middle);
        label.Object.Position = new Vector2(0, (84 - bob) * Px);
        label.Text = Loc.Get("lostbag_label");
    }

    private static bool IsNear(Vector2 away) =>
        MathF.Abs(away.X) <= FieldDrops.ViewX && MathF.Abs(away.Y) <= FieldDrops.ViewY;

    private SceneObject Build()
    {
        var made = new SceneObject("LostBag", parent ?? Object);
        made.Add<SortGroup>(static g => g.Order = DrawOrders.Figures);
        Part("Glow", 0, FxSprites.SoftGlow, Glow, new Vector2(140)).Object.Position = new Vector2(0, 30 * Px);
        Part("Shadow", 1, FxSprites.Circle, ShadowColor, new Vector2(52, 18));
        var art = AtlasManager.Instance.Find("Dynamic_Icon_FruitBag");
        var size = art?.Size ?? Vector2.One;
        iconR = Part("Icon", 2, art, Color.White, 64 * size / MathF.Max(size.X, size.Y));
        label = FieldText.MakeLabel(made, "", 20, LabelColor);
        return made;

        SpriteView Part(string name, int order, Sprite? sprite, Color color, Vector2 px)
        {
            var part = new SceneObject(name, made) { Scale = px * Px / (sprite?.Size ?? Vector2.One) };
            return part.Add<SpriteView>(v => (v.Order, v.Sprite, v.Color) = (order, sprite, color));
        }
    }
}
