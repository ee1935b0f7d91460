using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Growth;

/// <summary>A material of a recipe, with the amounts that the player has and needs. No screen uses this cell at the moment.</summary>
public sealed class NeedCell : UiElement
{
    private static readonly Color FlatStyleEdgeColor = Color.FromBytes(237, 219, 198);

    public Label nameText = null!, countText = null!;
    public Image? edge, icon;
    public SceneObject? check;
    public bool flatRecipe;

    public void Set(Sprite? sprite, string name, int have, int need)
    {
        var enough = have >= need;
        icon?.Object.IsActive = sprite != null;
        icon?.Sprite = sprite;
        nameText.Text = name;
        countText.Text = string.Format(CultureInfo.CurrentCulture, "{0:N0} / {1:N0}", have, need);
        // A cell in the flat style (flatRecipe) shows a sufficient amount in green.
        var (enoughTextColor, enoughEdgeColor) = flatRecipe ? (PixelUi.Good, FlatStyleEdgeColor) : (PixelUi.Ink, PixelUi.BoxEdge);
        countText.Color = enough ? enoughTextColor : PixelUi.Lack;
        edge?.Color = enough ? enoughEdgeColor : PixelUi.Lack;
        check?.IsActive = enough;
    }
}
